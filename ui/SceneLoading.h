#pragma once

#include <vector>

#include "engine/interface/Image.h"
#include "engine/objects/Event.h"
#include "ui/LoadingOverlay.h"

namespace game {

// Covers the screen while the next scene comes. Whoever shows the next scene takes it down; it goes when the scene can
// be seen without waiting for a picture.
class SceneLoading : public LoadingOverlay {
public:
    static SceneLoading& Instance();

    void StartLoading();
    void EndLoading();
    static bool IsShown() { return instance_ && instance_->bg->IsActive(); }

    Event<> onHide;         // raised when it is about to go
    float animTime = 0.2f;  // seconds from then until it is gone

    // --- What it is made of
    Ref<Object> bg, content;
    Ref<Image> loadingImage;  // shows one of these pictures, if there are any
    std::vector<Shared<Sprite>> loadingSprites;

protected:
    void OnCreate() override;

private:
    void SetShown(bool shown);
    Routine HideRoutine();

    static inline Ref<SceneLoading> instance_;
};

}  // namespace game
