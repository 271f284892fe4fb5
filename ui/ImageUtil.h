#pragma once

#include "core/Game.h"
#include "engine/interface/Image.h"

namespace game {

class ImageUtil {
public:
    // Gives the image the height that its sprite has at its width. Without a sprite it stays as it is.
    static void FitHeightToSprite(Image& image);
};

}  // namespace game
