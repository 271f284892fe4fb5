#pragma once

#include <string>
#include <vector>

#include "content/Song.h"
#include "core/SceneNames.h"
#include "engine/scenes/Scenes.h"
#include "ui/DoTrigger.h"

namespace game {

// Base of the controllers that scenes have: it leads to the next scene, and remembers the panel that was open.
class SceneController : public Component {
public:
    std::vector<Ref<DoTrigger>> listTrigger;  // set off before the scene is left
    float delayTimeBeforeLoading = 0;
    std::vector<Ref<Object>> subScenes;  // panels of this scene, by their names

    void LoadScene(std::string scene);    // with sound, loading overlay, and an advert when it is time for one
    void ChangeScene(std::string scene);  // at once
    void ReloadScene();
    void AllowActiveScene();  // lets a scene open that was loaded ahead

    virtual void OpenSubScreen(std::string name);  // with "", the one that was open last
    void OnCloseSubScreen();

    static void SetScreenOrientation(std::string_view scene);
    static void DownloadSongFailPopup(const Song& song);

protected:
    bool isLoadingScene = false;
    Shared<SceneLoad> sceneLoadOperation;
    std::string currentSubScene;

    Routine PlaySongRoutine(Shared<Song> song, GameMode mod, DifficultMode mode, bool isTryWeek,
                            bool isChangeSceneAfterLoaded, Action onLoadedSceneCb);
    Routine PlayNextWeekSongRoutine(Shared<Song> song, GameMode mod, DifficultMode mode, bool isTryWeek);

    void OnCreate() override;
    void OnStart() override;
};

}  // namespace game
