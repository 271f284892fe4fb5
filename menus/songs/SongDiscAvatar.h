#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"
#include "engine/draw/Sprite.h"
#include "engine/objects/Component.h"

namespace game {

// The pictures of the songs, for a panel that shows a single one.
class SongDiscAvatar : public Component {
public:
    static inline Ref<SongDiscAvatar> ins;  // in scenes that have one

    std::vector<std::string> listId;  // parts of song ids, each with the picture at its place
    std::vector<Shared<Sprite>> listAvatar;

    Shared<Sprite> getAvatar(std::string_view songId) const;  // the first one for any other song

protected:
    void OnCreate() override { ins = this; }
};

}  // namespace game
