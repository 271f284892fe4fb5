#pragma once

#include "engine/interface/Image.h"

namespace game {

class ImageUtil {
public:
    // Gives the image the height that its sprite has at its width. Without a sprite it stays as it is.
    static void FitHeightToSprite(engine::Image& image);
};

}  // namespace game
