/*
 * Combines three conditions: either Ctrl key held, the given key down, and the application in
 * development. One failing gives false.
 */
#include "core/MakersKeys.h"

#include "engine/input/Input.h"
#include "engine/services/Application.h"

namespace game {

bool IsMakersKeyDown(std::string_view key) {
    const bool isCtrlHeld = Input::IsKeyHeld("Left Ctrl") || Input::IsKeyHeld("Right Ctrl");
    return isCtrlHeld && Input::IsKeyDown(key) && Application::IsInDevelopment();
}

}  // namespace game
