#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/animation/Animator.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SpriteRenderer.h"

namespace game {

struct ChartNote;

// What the ball lands on at the time of a note, and the piece of road below it.
class Platform : public Component {
public:
    // --- Its parts. A piece of road has only the last one.
    Ref<Animator> anim;  // with the triggers Spawn, Hit and Perfect
    std::vector<Shared<Sprite>> noteSprites;
    Ref<SpriteRenderer> sprite;      // the arrow
    Ref<MeshRenderer> meshRenderer;  // lights up after a miss; unseen otherwise

    // --- What it stands for
    float timePlay = 0;  // seconds of the music
    int currentLane = 0;
    int noteID = 0;                       // the direction that is sung
    const ChartNote* noteData = nullptr;  // none at the ends of the road

    void Hit(bool perfect);
    void PlayFailEff();
    void Reset();

    void SetSprite(int direction, const Shared<Sprite>& arrow);
    void SetSprite(int direction);  // with an arrow of its own
    void HideSprite();              // without a note
    void SetSpriteColor(float r, float g, float b, float a);
};

}  // namespace game
