#include "battle/hud/TextScoreBonusEffect.h"

#include "core/settings/SettingController.h"
#include "engine/storage/Resources.h"
#include "tests/Game.h"

using namespace game;
using enum BonusTextState;

namespace {

class JudgementText : public testing::Test {
protected:
    JudgementText() {
        cache.createInCache(Resources::Load<Template>("combotexts/prefabs/default-combo-text")->Root(),
                            &Object::Create("texts"));
    }
    TextScoreBonusEffect& Take() { return *cache.getInCache()->Get<TextScoreBonusEffect>(); }

    // "007", as it can be read.
    static std::string Combo(const TextScoreBonusEffect& text) {
        std::string digits;
        for (const auto& place : text.numSprites) {
            const auto digit = std::ranges::find(text.numSpritesSource, place->sprite);
            if (place->IsActive()) digits += std::to_string(digit - text.numSpritesSource.begin());
        }
        return digits;
    }

    Game world{{}, World::Assets::OfTheGame};
    ObjectCache cache;
};

TEST_F(JudgementText, ShowsTheCombo) {
    for (const auto& [combo, shown] : std::vector<std::pair<std::string, std::string>>{
             {"0", ""}, {"", ""}, {"7", "007"}, {"42", "042"}, {"1234", "1234"}}) {
        TextScoreBonusEffect& text = Take();
        text.PlayEffectByState(PERFECT, combo, "12.5ms", 121);
        EXPECT_EQ(Combo(text), shown) << combo;
        world.Step(70);
    }
    EXPECT_EQ(cache.cachedObjects.size(), 1) << "the same text every time";
    TextScoreBonusEffect& text = Take();
    text.Preview();
    EXPECT_EQ(Combo(text), "0123");
}

TEST_F(JudgementText, StartsFreshEvenWhenTheLastOneHasNotEnded) {
    TextScoreBonusEffect& text = Take();
    const float height = text.gTextGood->position.y;
    for (int i = 0; i < 3; ++i) {
        text.PlayEffectByState(GOOD, "5", "", 121);
        EXPECT_TRUE(text.gTextGood->IsActiveInHierarchy());
        EXPECT_EQ(text.gTextGood->position.y, height);
        EXPECT_EQ(text.gTextGood->Get<Drawable>()->color.a, 1);
        EXPECT_EQ(text.numSprites[0]->color.a, 1);
        world.Step(48);
        EXPECT_GT(text.gTextGood->position.y, height + 0.1f);
        EXPECT_LT(text.gTextGood->Get<Drawable>()->color.a, 0.5f);
    }
    text.PlayEffectByState(static_cast<BonusTextState>(4), "5", "", 121);
    EXPECT_TRUE(text.gTextGood->IsActive()) << "no such judgement";
    world.Step(14);
    EXPECT_FALSE(text.container->IsActive());
    EXPECT_EQ(text.gTextGood->position.y, height);
}

TEST_F(JudgementText, GivesWayToTheNextAtItsPlace) {
    TextScoreBonusEffect& first = Take();
    first.PlayEffectByState(PERFECT, "1", "", 121);
    world.Step(30);
    TextScoreBonusEffect& elsewhere = Take();
    elsewhere.object().position.x += 3;
    elsewhere.PlayEffectByState(GOOD, "1", "", 122);
    EXPECT_TRUE(first.container->IsActive());
    TextScoreBonusEffect& second = Take();
    second.PlayEffectByState(GOOD, "2", "", 123);
    EXPECT_FALSE(first.container->IsActive());
    EXPECT_TRUE(elsewhere.container->IsActive());
    world.Step(32);
    EXPECT_TRUE(second.container->IsActive());
    EXPECT_EQ(&Take(), &first) << "it has come back in time";
}

TEST_F(JudgementText, LeavesOutWhatThePlayerHidesAndGoesBackAllTheSame) {
    SettingController::SetShowRating(0);
    TextScoreBonusEffect& text = Take();
    text.PlayEffectByState(BAD, "5", "", 121);
    EXPECT_FALSE(text.gTextBad->IsActiveInHierarchy());
    EXPECT_EQ(Combo(text), "005");
    SettingController::SetShowHUD(0);
    text.PlayEffectByState(BAD, "5", "", 121);
    EXPECT_EQ(Combo(text), "");
    EXPECT_FALSE(text.mainText->IsActive());
    world.Step(59);
    EXPECT_TRUE(cache.cachedObjects.empty());
    world.Step(2);
    EXPECT_EQ(cache.cachedObjects.size(), 1);
}

TEST_F(JudgementText, OfTheSimpleKindGrowsAndFades) {
    TextScoreBonusEffect& text = Take();
    text.container->SetActive(true);
    text.container = nullptr;
    text.colorEffectCool = {0, 0, 1, 1};
    text.PlayEffectByState(COOL, "15", "not shown", 121);
    EXPECT_EQ(text.mainText->text, "x15");
    EXPECT_EQ(text.mainText->color, (Color{0, 0, 1, 1}));
    EXPECT_EQ(text.mainText->object().scale.x, 0.5f);
    world.Step(10);
    EXPECT_EQ(text.mainText->object().scale.x, 1);
    EXPECT_EQ(text.mainText->color.a, 1);
    world.Step(45);
    EXPECT_LT(text.mainText->color.a, 0.2f);
    world.Step(10);
    EXPECT_FALSE(text.gTextCool->IsActive());
    EXPECT_EQ(cache.cachedObjects.size(), 1);
}

}  // namespace
