// Settings that are changed by the buttons of the pause act on the play below.

#include "battle/hud/GameUI.h"
#include "battle/hud/TapAreaController.h"
#include "core/GameConstants.h"
#include "debug/FpsCounter.h"
#include "engine/services/ServiceSettings.h"
#include "tests/WholePlay.h"

using namespace game;
using testing::Each;
using testing::FloatNear;
using testing::Pointwise;

namespace {

class PausedSettings : public WholePlay {
protected:
    void PauseAndOpen() {
        StepUntil([&] { return DistancesToLine().size() > 3; });
        Press("Screen/SafeArea/Pause");
        Press("Screen/PauseScreen/Panel/Buttons/SettingsButton");
        game.Step(2);
    }
    static void Close() { Press("Settings/SafeArea/Header/Back"); }
    void GoOn() {
        Press("Screen/PauseScreen/Panel/Buttons/Play");
        StepUntil([&] { return play->isPlaying(); });
    }
    static void Change(const std::string& option, int times = 1) {
        for (int i = 0; i < times; ++i) Press("Settings/SafeArea/Page/Groups/" + option);
    }

    float Line() const { return play->GetPerfectArea(false)->WorldPosition().y; }
    std::vector<float> DistancesToLine() const {
        std::vector<float> distances;
        play->notes.ForEach(
            [&](const BoxBase& note) { distances.push_back(note.object().WorldPosition().y - Line()); });
        return distances;
    }
};

TEST_F(PausedSettings, MoveTheLineWithAllNotesAtOnce) {
    Start();
    PauseAndOpen();
    const auto before = DistancesToLine();
    EXPECT_FLOAT_EQ(Line(), GameConstants::TAP_LINE_Y * play->screenScale);
    Change("Notes/Card/Height/Steps/Next");
    EXPECT_FLOAT_EQ(Line(), GameConstants::TAP_LINE_Y_HIGH * play->screenScale);
    EXPECT_THAT(DistancesToLine(), Pointwise(FloatNear(0.001f), before));
    Close();
    GoOn();
    PlayToTheEnd();
    EXPECT_EQ(DataTransaction::Instance().gameAccuracy, 100);
}

TEST_F(PausedSettings, LetTheNotesWaitForTheEar) {
    Start();
    PauseAndOpen();
    auto expected = DistancesToLine();
    Change("Timing/Card/Delay/Steps/Next", 15);
    Close();
    for (float& distance : expected) distance += 0.15f * play->boxSpeed;
    EXPECT_THAT(DistancesToLine(), Pointwise(FloatNear(0.001f), expected));
}

TEST_F(PausedSettings, LetTheNotesWaitForHeadphonesThatHaveJustCome) {
    Start();
    PauseAndOpen();
    Close();
    auto expected = DistancesToLine();
    ServiceSettings::Set("device.bluetooth", "true");
    Press("Screen/PauseScreen/Panel/Buttons/Play");
    const auto late = static_cast<float>(GameConstants::DEFAULT_BLUETOOTH_LATENCY_MS) / 1000;
    for (float& distance : expected) distance += late * play->boxSpeed;
    EXPECT_THAT(DistancesToLine(), Pointwise(FloatNear(0.001f), expected));
}

TEST_F(PausedSettings, ChangeWhatIsSeen) {
    Start();
    PauseAndOpen();
    const auto alphas = [&] {
        std::vector<float> all;
        for (const auto& target : play->tapAreaController->sNotesLayer1) all.push_back(target->color.a);
        return all;
    };
    EXPECT_THAT(alphas(), Each(testing::Lt(1)));
    Change("Notes/Card/Transparent");
    EXPECT_THAT(alphas(), Each(1));
    const auto glows = [&] {
        return std::ranges::any_of(play->tapAreaController->sNotesLayer2, [](const auto& glow) {
            glow->object().SetActive(true);  // as for a hit
            return glow->IsActive();
        });
    };
    EXPECT_TRUE(glows());
    Change("Picture/Card/Flashes");
    EXPECT_FALSE(glows());
    Change("Picture/Card/Bars");
    EXPECT_TRUE(FpsCounter::ins->_fpsText->object().IsActive());
    Close();
    GoOn();
    EXPECT_FALSE(FpsCounter::ins->_fpsText->object().IsActive());
    EXPECT_FALSE(play->healthBar->object().IsActive());
    EXPECT_FALSE(play->gameUI->textInfo->object().IsActive());
}

TEST_F(PausedSettings, ChangeTheLanguageOfThePlay) {
    Start();
    PauseAndOpen();
    const auto& play = *Scenes::Find<GameUI>()->object().Find("Screen/PauseScreen/Panel/Buttons/Play/Label");
    Change("Language/Card/Steps/Previous");
    Close();
    EXPECT_EQ(play.Get<Text>()->text, "Weiter");
    EXPECT_THAT(Scenes::Find<GameUI>()->textInfo->text, testing::HasSubstr("Punkte"));
}

}  // namespace
