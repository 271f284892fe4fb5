#pragma once

#include "battle/characters/Character.h"
#include "engine/draw/MeshRenderer.h"

namespace game {

// A character whose picture is a mesh on its own object. It neither dances nor begins the movement of a long note
// again.
class SkeletalCharacter : public Character {
public:
    Ref<MeshRenderer> meshRenderer;

    void SingLongStart(int direction) override;
    void MissNote(int direction) override;
    void SetColor(const Shared<ZrbColor>& tint) override;  // at once

protected:
    void OnCreate() override;
    Drawable* Picture() const override { return meshRenderer.Get(); }
};

}  // namespace game
