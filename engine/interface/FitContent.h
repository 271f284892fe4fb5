#pragma once

#include "engine/interface/Arranged.h"
#include "engine/objects/Component.h"

namespace engine {

// Makes its object as large as its text, its picture, its scrolled content, or the children of its layout group need
// it.
class FitContent : public Component, public Arranged {
public:
    bool width = true, height = true;
    Vector2 most{0, 0};  // it gets no larger than this, and a longer text several lines; no limit with 0

    bool Arrange() override;
};

}  // namespace engine
