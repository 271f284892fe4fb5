#pragma once

#include <exception>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

class Collider;
class Component;
class Object;

// Calls the handlers of components, in the order that Component.h promises. Engine::Step calls it at the moments of a
// frame, and objects whenever something about them changes.
class Lifecycle {
public:
    // To be called after an object was activated, deactivated or moved, or a component was added, enabled or disabled:
    // creates, enables and disables components as that requires.
    static void Refresh(Object& object);
    static void Refresh(Component& component);

    static void StartNew();  // OnStart, of components that were enabled for the first time
    static void FixedStep();
    static void Frame();
    static void LateFrame();
    static void Pause(bool paused);
    static void Meet(Object& object, Collider& other, bool enters);  // OnTriggerEnter, or OnTriggerExit

    static void DestroyLater(Object& object, float afterSeconds);
    static void DestroyLater(Component& component);
    static void DestroyNow(Object& object);
    static void DestroyNow(Component& component);
    static void DestroyDue();  // what DestroyLater was told; also frees the memory of all that was destroyed

    static void Reset();

    // Runs a part of what a component does. An error in it is logged, and stops nothing else.
    template <class Action>
    static void Try(const Component& component, std::string_view name, Action action) {
        try {
            action();
        } catch (const std::exception& error) {
            LogError(component, name, error);
        }
    }

private:
    static void SetFlags(Object& object, bool parentIsActive);
    static void Create(Component& component);
    static void Disable(Component& component);
    static void End(Component& component);
    static void LogError(const Component& component, std::string_view name, const std::exception& error);
    static void CallAll(const std::vector<Component*>& list, const char* name, void (Component::*handler)());
    template <class... Arguments>
    static void Call(Component& component, const char* name, void (Component::*handler)(Arguments...),
                     std::type_identity_t<Arguments>... arguments);
};

}  // namespace engine
