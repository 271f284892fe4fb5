#include "ui/AutoSetMainCamera.h"

#include "engine/objects/Describe.h"

namespace game {

void AutoSetMainCamera::OnCreate() {
    if (videoPlayer) videoPlayer->targetCamera = Camera::Main();
}

DESCRIBE(AutoSetMainCamera, BASE(Component) FIELDS(videoPlayer))

}  // namespace game
