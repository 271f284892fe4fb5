#pragma once

#include "content/songs/Song.h"
#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// The options of a single play. So far only how it is opened.
class SongOptionPopup : public Component {
public:
    static inline Ref<SongOptionPopup> ins;  // in scenes that have one

    virtual void Show(Shared<Song> song, GameMode gameMode) = 0;
};

}  // namespace game
