#include "debug/TestCharacterController.h"

#include "battle/music/BPMTick.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/Scenes.h"

namespace game {

void TestCharacterController::OnStart() {
    character_ = Scenes::Find<Character>();
    if (character_) object().Get<BPMTick>()->Add(&character_->object());
}

void TestCharacterController::OnFrame() {
    if (!character_) return;
    if (Input::IsKeyDown("0")) mode_ = Mode::Hold;
    if (Input::IsKeyDown("1")) mode_ = Mode::Tap;
    if (Input::IsKeyDown("2")) mode_ = Mode::Miss;
    for (int direction = 0; const char* key : {"Left", "Down", "Up", "Right"}) {
        if (Input::IsKeyDown(key)) Begin(direction);
        const bool isHeld = character_->isHoldingLong && character_->holdDirection == direction;
        if (isHeld && !Input::IsKeyHeld(key)) character_->SingLongEnd(direction);
        ++direction;
    }
}

void TestCharacterController::Begin(int direction) {
    switch (mode_) {
        case Mode::Hold:
            return character_->SingLongStart(direction);
        case Mode::Tap:
            return character_->Sing(direction);
        case Mode::Miss:
            return character_->MissNote(direction);
    }
}

DESCRIBE(TestCharacterController, BASE(Component))

}  // namespace game
