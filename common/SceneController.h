#pragma once

#include <functional>
#include <string>
#include <vector>

#include "common/WayOut.h"
#include "content/songs/Song.h"
#include "core/SceneNames.h"
#include "engine/scenes/Scenes.h"
#include "ui/DoTrigger.h"

namespace game {

// Base of the controllers that scenes have: it leads to the next scene, and remembers the panel that was open.
class SceneController : public Component {
public:
    static SceneController& OfScene();  // the first, for those who have none of their own

    std::vector<Ref<DoTrigger>> listTrigger;  // set off before the scene is left
    float delayTimeBeforeLoading = 0;         // between them and the loading overlay
    std::vector<Ref<Object>> subScenes;       // panels of this scene, by their names

    void LoadScene(std::string scene);           // with sound, loading overlay, and an advert when it is time for one
    void ChangeScene(const std::string& scene);  // at once
    void ReloadScene();

    // --- For those who hold the way out
    bool LeaveFor(const std::string& scene, Shared<WayOut> way);    // as LoadScene; false when that can't be done
    void GoOnWith(Shared<Song> song, Shared<WayOut> way);           // the play of the next song in the current mode
    void ReturnToSelection(Shared<WayOut> way, bool isMainAdvert);  // where the player chose what was played

    // For a play in this difficulty: takes the way out, and hands it on once the stage of the song is there, at once or
    // after a download under the loading overlay. Nothing follows when there is no stage, which the player is told.
    void PrepareSong(Shared<Song> song, DifficultMode mode, std::function<void(Shared<WayOut>)> then);

    Routine WaitForStage(Routine download);  // the back key gives it up

    virtual void OpenSubScreen(std::string name);                           // with "", the one that was open last
    void OnCloseSubScreen();                                                // forgets it
    static void OpenWith(const std::string& scene, std::string_view name);  // the next time that this scene is loaded

    static void SetScreenOrientation(std::string_view scene);
    static void DownloadSongFailPopup(const Song& song, bool canStay = false);  // else it leads home

protected:
    std::string currentSubScene;

    // Out of a play or its result, for StartRoutine: `next` follows when the advert is over that may be due.
    Routine LeaveAfterAdvert(Shared<WayOut> way, bool isMainAdvert, Action next,
                             float seconds = GameConstants::LOADING_ANIM_TIME);

    // The way into a song, for StartRoutine: its stage is downloaded if need be. The first starts a new play; `then`
    // can lead on in place of its scene. The second goes on with a week and its score.
    Routine PlaySongRoutine(Shared<Song> song, GameMode mod, DifficultMode mode, bool isTryWeek, Shared<WayOut> way,
                            std::function<void(Shared<WayOut>)> then = {});
    Routine PlayNextWeekSongRoutine(Shared<Song> song, GameMode mod, DifficultMode mode, bool isTryWeek,
                                    Shared<WayOut> way);

    virtual void OnSongGivenUp(Shared<WayOut> way) {}  // with the back key; the player stays in this scene
    virtual bool CanStay() const { return false; }     // when a song can't be downloaded, to try it again
    // Where ReturnToSelection leads, and how long the loading overlay shows before.
    virtual std::string SelectionScene() const;
    virtual float ReturnTime() const;
    void ReturnTo(const std::string& scene, Shared<WayOut> way, bool isMainAdvert);

    void OnCreate() override;
    void OnStart() override;

private:
    Routine WarnOfLostProgress();
    Routine LeaveRoutine(std::string scene, Shared<WayOut> way);
    Routine FetchStage(Shared<Song> song, DifficultMode mode, Shared<WayOut> way,
                       std::function<void(Shared<WayOut>)> then);
    Routine CoverScene(Shared<WayOut> way);
    Routine LaunchSong(Shared<Song> song, DifficultMode mode, Shared<WayOut> way,
                       std::function<void(Shared<WayOut>)> start);
};

}  // namespace game
