#include "modes/ball/SongManager.h"

#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"

namespace game {

void SongManager::OnCreate() {
    songs = Resources::LoadAll<SongSkylane>("Songs");
    for (const auto& song : songs) {
        Instantiate(songHolderPrefab->Root(), contentHolder.Get()).Get<SongHolder>()->SetSong(song);
    }
}

DESCRIBE(SongManager, BASE(Component) FIELDS(songHolderPrefab, contentHolder))

}  // namespace game
