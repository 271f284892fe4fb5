#include "ui/FitLeftPointToScreen.h"

#include <cmath>

#include "engine/draw/Camera.h"
#include "engine/objects/Describe.h"

namespace game {

void FitLeftPointToScreen::OnStart() {
    const Camera* camera = Camera::Main();
    if (!camera || !leftPoint) return;
    object().scale *= camera->orthographicSize * camera->Aspect() / (padding + std::abs(leftPoint->WorldPosition().x));
}

DESCRIBE(FitLeftPointToScreen, BASE(Component) FIELDS(leftPoint, padding))

}  // namespace game
