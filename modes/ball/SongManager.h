#pragma once

#include <vector>

#include "engine/storage/Template.h"
#include "modes/ball/SongHolder.h"

namespace game {

// A shelf with all songs of assets/Songs.
class SongManager : public Component {
public:
    Shared<Template> songHolderPrefab;  // with a SongHolder
    Ref<Object> contentHolder;          // of the entries
    std::vector<Shared<SongSkylane>> songs;

protected:
    void OnCreate() override;
};

}  // namespace game
