#pragma once

#include <mutex>

#include "core/Game.h"
#include "engine/base/Log.h"
#include "engine/objects/Types.h"
#include "engine/scenes/Scenes.h"

namespace game {

// A component of which the game has one. It is made when it is first asked for, and outlives every scene:
//
//     class ToastManager : public Singleton<ToastManager> { … };
//     ToastManager::Instance().showToast("Not enough coin!");
//
// A scene may bring a copy of its own. The newest copy counts, until it is destroyed with its scene.
template <class T>
class Singleton : public Component {
public:
    static T& Instance() {
        // Its creation handler may ask for the instance again, so the same thread may lock again.
        const std::lock_guard lock(instanceLock_);
        if (!instance_) FindOrCreate();
        return *instance_;
    }

protected:
    // A class can replace this. A copy that a scene brings then counts only when Instance() finds no other, and
    // outlives its scene from then on.
    void OnCreate() override { instance_ = static_cast<T*>(this); }

    // Called after OnCreate, but only when Instance() has made the component: never for one that a scene brings.
    virtual void OnInstanceCreated() {}

private:
    static void FindOrCreate() {
        const auto found = Scenes::FindAll<T>();
        if (found.size() > 1) {
            instance_ = found.front();
            Log::Error(
                "[Singleton] Something went really wrong  - there should never be more than 1 singleton! "
                "Reopening the scene might fix it.");
        } else if (found.size() == 1) {
            instance_ = found.front();
            Log::Info("[Singleton] Using instance already created: {0}", instance_->object().name);
            instance_->object().KeepAcrossScenes();
        } else {
            Create();
        }
    }

    static void Create() {
        const std::string_view type = TypeInfoOf(typeid(T)).name;
        Object& object = Object::Create(Format("(singleton) {0}", type));
        object.SetActive(false);  // so that it is registered before its creation handler runs
        instance_ = object.Add<T>();
        object.SetActive(true);
        static_cast<Singleton&>(*instance_).OnInstanceCreated();
        object.KeepAcrossScenes();
        Log::Info("[Singleton] An instance of {0} is needed in the scene, so '{1}' was created to outlive it.", type,
                  object.name);
    }

    static inline Ref<T> instance_;
    static inline std::recursive_mutex instanceLock_;
};

}  // namespace game
