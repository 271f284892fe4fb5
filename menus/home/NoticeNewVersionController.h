#pragma once

#include <string>

#include "content/songs/Song.h"
#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Before a song is played that has come out anew in another edition of the game, the player can go there instead. The
// constants name the weeks of these songs.
class NoticeNewVersionController : public Component {
public:
    static inline Ref<NoticeNewVersionController> ins;  // in scenes that look out for it

    bool HasNewVersionOfSong(const Song& song) const { return HasNewVersionOfWeek(song.weekId); }
    bool HasNewVersionOfWeek(std::string_view weekId) const;

    // Goes on at once, or when the player doesn't want to see the new version. The song may be nothing.
    void CheckAndShowNewGameVersionPopup(Shared<Song> song, std::string newGameUrl, Action onDone);

protected:
    void OnCreate() override { ins = this; }
};

}  // namespace game
