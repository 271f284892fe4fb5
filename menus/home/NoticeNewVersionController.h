#pragma once

#include <string>

#include "content/songs/Song.h"
#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// Tells the player when a song has come out anew in another version of the game. So far only how it is asked.
class NoticeNewVersionController : public Component {
public:
    static inline Ref<NoticeNewVersionController> ins;  // in scenes that look out for it

    // Goes on at once, or when the player doesn't want to see the new version. The song may be nothing.
    virtual void CheckAndShowNewGameVersionPopup(Shared<Song> song, std::string newGameUrl, Action onDone) = 0;
};

}  // namespace game
