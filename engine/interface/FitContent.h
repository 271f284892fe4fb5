#pragma once

#include "engine/interface/Arranged.h"
#include "engine/objects/Component.h"

namespace engine {

// Makes its object as large as its text, its picture, or the children of its layout group need it.
class FitContent : public Component, public Arranged {
public:
    bool width = true, height = true;

    bool Arrange() override;
};

}  // namespace engine
