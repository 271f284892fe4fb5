#pragma once

#include "engine/interface/Arranged.h"
#include "engine/objects/Component.h"

namespace engine {

// Makes its object as large as what is on it wants to be: a text, a picture, or the children of a layout group.
class FitContent : public Component, public Arranged {
public:
    bool width = true, height = true;

    bool Arrange() override;
};

}  // namespace engine
