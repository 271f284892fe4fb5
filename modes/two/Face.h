#pragma once

#include "core/Game.h"
#include "engine/interface/Image.h"
#include "engine/objects/Object.h"

namespace game {

// Shows a singer; nothing for one without a picture.
inline void ShowFace(Image& image, const Shared<Sprite>& face) {
    image.sprite = face;
    image.keepAspect = true;
    image.object().SetActive(face != nullptr);
}

}  // namespace game
