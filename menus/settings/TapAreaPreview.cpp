/*
 * Builds the player's notes each time it is enabled, then lets them glide to the line height held
 * by SettingController and gives the targets its opacity. Both settings are read anew in each
 * frame.
 */
#include "menus/settings/TapAreaPreview.h"

#include <algorithm>

#include "core/settings/SettingController.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

// Anew each time: the player may have chosen other notes.
void TapAreaPreview::OnEnable() {
    if (notes_) notes_->object().DestroyNow();
    notes_ = Object::Create("Notes", &object()).Add<NotesPreview>();
    notes_->isFlat = true;
    notes_->object().SetLocalPosition({0, SettingController::TapAreaPosition(), 0});
    notes_->StartRoutine(notes_->ShowInUse());
}

void TapAreaPreview::OnFrame() {
    float& height = notes_->object().position.y;
    // Capped at 1, so that a long frame lands on the height and not beyond it; 1/60 s covers a
    // fifth of the way.
    height += (SettingController::TapAreaPosition() - height) * std::min(12 * Time::RealDelta(), 1.0f);
    if (notes_->targets) notes_->targets->UpdateTransparent(SettingController::TapAreaOpacity());
}

DESCRIBE(TapAreaPreview, BASE(Component))

}  // namespace game
