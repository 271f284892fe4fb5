#pragma once

#include "common/WayOut.h"
#include "engine/interface/Image.h"
#include "engine/interface/Text.h"
#include "meta/challenges/BaseChallenge.h"
#include "ui/TabController.h"

namespace game {

// The panel of one goal: what has to be done, and in which ways. It leads into the play.
class ChallengeAchievementDetail : public Component {
public:
    void Show(Shared<BaseChallenge> challenge, Shared<ChallengeAchievement> goal);

    // --- What its buttons call
    void SelectNoteDownMode() { Select(GameMode::FreePlay); }
    void SelectNoteUpMode() { Select(GameMode::FreePlayNoteUp); }
    void SelectSkylaneMode() { Select(GameMode::SkylaneFreePlay); }
    void SelectShootingGameMode() { Select(GameMode::FreePlayShottingGame); }
    void OnPlayButtonClicked();  // a goal that was passed for an advert costs another one

    // --- What it is made of
    Ref<Text> txtTitle, txtDescription;
    Ref<Text> txtSong, txtContent;  // what is sung, and what the goal has to say for itself; may be absent
    Ref<Text> txtMode;              // names the chosen way to play; may be absent
    Ref<Image> imgIcon;
    Ref<Object> adsIcon;
    Ref<TabHeader> noteDownButton, noteUpButton, skylaneButton, shootingGameButton;
    Ref<Object> gameDificultModeEasy, gameDificultModeNormal, gameDificultModeHard, gameDificultModeHell;

private:
    void ShowSong(const Song* song);
    void ShowModes();
    void Select(GameMode mode);
    void StartPlay(const std::string& songId, Shared<WayOut> way);
    void WatchAdvertToPlay(const std::string& songId, Shared<WayOut> way);

    Shared<BaseChallenge> challenge_;
    Shared<ChallengeAchievement> goal_;
};

}  // namespace game
