#include "debug/FpsCounter.h"

#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/base/Format.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace game {

void FpsCounter::ShowFPS(bool shown) { _fpsText->object().SetActive(shown); }

void FpsCounter::OnCreate() { ins = this; }
void FpsCounter::OnStart() { ShowFPS(SettingController::IsShowFPSStatus()); }

void FpsCounter::OnFrame() {
    if (!isCounting || Time::RealNow() <= nextRefreshTime) return;
    nextRefreshTime = Time::RealNow() + _hudRefreshRate;
    const int framesPerSecond = static_cast<int>(1 / Time::RealDelta());
    _fpsText->text = Format("v{0} FPS: {1}", GameConstants::GAME_VERSION, framesPerSecond);
}

DESCRIBE(FpsCounter, BASE(Component) FIELDS(_fpsText, _hudRefreshRate, isCounting))

}  // namespace game
