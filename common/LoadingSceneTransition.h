#pragma once

#include <string>

#include "content/GameAssetManager.h"
#include "engine/interface/Canvas.h"
#include "ui/ProgressBar.h"

namespace game {

// The first scene: loads what the GameAssetManager lists, shows how far that is, and leads to the next scene.
class LoadingSceneTransition : public Component {
public:
    bool usingAssetPacks = false;  // then packs come in another way, and whoever brings them calls LoadNextScene
    std::string sceneToLoad;
    Ref<Canvas> loadingUICanvas;
    Ref<Text> headerText;  // what is being loaded
    Ref<ProgressBar> progressBar;
    Ref<GameAssetManager> gameAssetManager;

    void LoadNextScene();

protected:
    void OnStart() override;

private:
    Routine Load();
    Routine LoadAssets();
    void LoadDiscrete(const std::string& name);
    void ShowStep(std::string_view text);
    void ShowProgress(std::size_t loaded, std::size_t total);
};

}  // namespace game
