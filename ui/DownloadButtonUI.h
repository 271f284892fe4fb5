#pragma once

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

// The download button of a row or cell, which owns it and shows it only while there is something to download.
class DownloadButtonUI : public Component {
public:
    Ref<Object> iconLoading;  // shown while the download waits or runs
};

}  // namespace game
