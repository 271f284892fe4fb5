#pragma once

#include <string>

#include "core/Game.h"
#include "engine/objects/Types.h"
#include "engine/scenes/Scenes.h"

namespace game {

// Like Singleton, but the first copy stays: later ones remove themselves when they are created.
template <class T>
class SingletonComponent : public Component {
public:
    static T& Instance() {
        if (!instance_) {
            instance_ = Scenes::Find<T>();
            if (!instance_) instance_ = Object::Create(std::string(TypeInfoOf(typeid(T)).name)).template Add<T>();
            instance_->object().KeepAcrossScenes();
        }
        return *instance_;
    }

protected:
    void OnCreate() override { CheckSingleInstance(); }

    // False when there is another one already; this one goes at the end of the frame.
    bool CheckSingleInstance() {
        if (&Instance() == this) return true;
        Destroy();
        return false;
    }

private:
    static inline Ref<T> instance_;
};

}  // namespace game
