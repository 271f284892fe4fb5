#pragma once

#include <functional>
#include <string>
#include <vector>

#include "content/songs/Song.h"
#include "core/SceneNames.h"
#include "engine/scenes/Scenes.h"
#include "ui/DoTrigger.h"

namespace game {

// Base of the controllers that scenes have: it leads to the next scene, and remembers the panel that was open. Whatever
// fails on the way, the player gets the open scene back. The controller of the next scene takes the loading overlay
// down when it is ready.
class SceneController : public Component {
public:
    // That of the open scene. Panels can be SceneControllers, too, but all of a scene leave it through this one.
    static SceneController& OfScene();

    std::vector<Ref<DoTrigger>> listTrigger;  // set off before the scene is left
    float delayTimeBeforeLoading = 0;         // between them and the loading overlay
    std::vector<Ref<Object>> subScenes;       // panels of this scene, by their names

    void LoadScene(std::string scene);           // with sound, loading overlay, and an advert when it is time for one
    void ChangeScene(const std::string& scene);  // at once
    static void ChangeSceneAfterAdvert(std::string scene, bool isMain = true);  // if it is time for one
    void ReloadScene();
    void AllowActiveScene();  // lets a scene open that was loaded ahead, after the advert if there is one

    // --- For a press that only may lead out of the scene, such as one that buys a song
    // Whoever works on it holds this. Meanwhile all other ways out do nothing; once nobody holds it any more, and no
    // scene is coming, the player gets the open one back.
    struct WayOut;

    // Chooses the difficulty, and hands the way out on once the stage of the song is there for it: at once, or after a
    // download under the loading overlay. Nothing follows when another way was taken already, or when there is no
    // stage, which the player is told.
    void PrepareSong(Shared<Song> song, DifficultMode mode, std::function<void(Shared<WayOut>)> then);
    bool LeaveFor(const std::string& scene, Shared<WayOut> way);  // as LoadScene; false, and a message, when it can't

    virtual void OpenSubScreen(std::string name);  // with "", the one that was open last
    void OnCloseSubScreen();                       // forgets it

    static void SetScreenOrientation(std::string_view scene);
    static void DownloadSongFailPopup(const Song& song);

protected:
    bool isLoadingScene = false;           // a way out was taken
    Shared<SceneLoad> sceneLoadOperation;  // loaded ahead, and held until AllowActiveScene
    std::string currentSubScene;

    virtual bool IsLeaving() const { return isLoadingScene; }  // further calls of LoadScene and songs are ignored

    // Starts loading a scene ahead. False when that can't be done.
    bool PreloadScene(const std::string& scene);

    // The way into a song, for StartRoutine: its stage is downloaded if need be. The first starts a new play, whose
    // scene can be left to the caller; the second goes on with a week and its score.
    Routine PlaySongRoutine(Shared<Song> song, GameMode mod, DifficultMode mode, bool isTryWeek,
                            bool isChangeSceneAfterLoaded, Action onLoadedSceneCb);
    Routine PlayNextWeekSongRoutine(Shared<Song> song, GameMode mod, DifficultMode mode, bool isTryWeek);
    void GoOnWith(Shared<Song> song);  // takes the one of them that fits the current mode

    void OnCreate() override;
    void OnStart() override;

private:
    Routine LeaveRoutine(std::string scene, Shared<WayOut> way);
    Routine FetchStage(Shared<Song> song, DifficultMode mode, Shared<WayOut> way,
                       std::function<void(Shared<WayOut>)> then);
    Routine CoverScene(Shared<WayOut> way);
    Routine LaunchSong(Shared<Song> song, DifficultMode mode, std::function<bool()> start);
    bool PreloadGame();
};

}  // namespace game
