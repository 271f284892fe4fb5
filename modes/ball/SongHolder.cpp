#include "modes/ball/SongHolder.h"

#include "engine/objects/Describe.h"

namespace game {

void SongHolder::SetSong(Shared<SongSkylane> shown) {
    song = std::move(shown);
    UpdateInfo();
}

void SongHolder::UpdateInfo() {
    song->LoadStars();
    for (int i = 0; i < std::ssize(stars); ++i) {
        stars[static_cast<std::size_t>(i)]->color = i < song->stars ? activeStars : inactiveStars;
    }
    songName->text = song->name;
}

DESCRIBE(SongHolder, BASE(Component) FIELDS(song, songName, stars, activeStars, inactiveStars))

}  // namespace game
