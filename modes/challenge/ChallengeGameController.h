#pragma once

#include "meta/GameActivityCenter.h"
#include "modes/ball/SkylaneGameController.h"
#include "modes/gun/ShottingGameController.h"
#include "modes/noteup/DTUGameController.h"

namespace game {

// The battle of a mode, played for the goal of a challenge: DataTransaction::PlayingChallengeAchievement. It tells of
// everything that counts. When ChallengeEventHandler answers that the goal is out of reach, the play is over at once.
template <class Battle>
class ChallengeBattle : public Battle, public IGameActivityHandler {
public:
    std::span<const std::type_index> HandledActivities() const override;
    void Handle(const Shared<IGameActivity>& activity) override;

    BonusTextState PlayBoxTouchedEffectText(BoxBase& note) override;
    void MissNote(int lane, int damage, const std::string& tag) override;
    void MissPressButton(int lane, bool isSecondRow) override;
    void updateScore(int value) override;

    int GetCoinBonus(PlayResult result) const override;  // for the goal, not for the song
    void GoToModeSelect();                               // past the map; to the running event, if there is one

protected:
    void OnStart() override;
    void OnDestroy() override;

    void StartIntroAnimations() override;  // none: the singers have their say in the story
    void KeepWin() override {}             // what is won is known when all have heard of the end
    void FinishSongAfterAnimations() override;
    void StoreResult(PlayResult result) override;
    std::string SelectionScene() const override;  // the map, also from an event

private:
    void PushProgress();
    Routine FinishOnceJudged();
};

// Each with its scene, which is put together like assets/scenes/GameChallenge.xml.
class ChallengeGameController : public ChallengeBattle<GameController> {
protected:
    float ReturnTime() const override { return 1; }
};
class SkylaneChallengeGameController : public ChallengeBattle<Skylane::SkylaneGameController> {
protected:
    float ReturnTime() const override { return 1; }
};
class ShootingChallengeGameController : public ChallengeBattle<ShottingGameController> {};
class DTUChallengeGameController : public ChallengeBattle<DTUGameController> {};

}  // namespace game
