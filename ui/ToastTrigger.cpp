/*
 * Translates its text at the moment it is set off, so the toast follows the language of that time.
 */
#include "ui/ToastTrigger.h"

#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "ui/ToastManager.h"

namespace game {

void ToastTrigger::Trigger() { ToastManager::Instance().showToast(Translated(text)); }

DESCRIBE(ToastTrigger, BASE(DoTrigger) FIELDS(text))

}  // namespace game
