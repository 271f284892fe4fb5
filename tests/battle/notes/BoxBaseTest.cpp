#include "battle/notes/BoxBase.h"

#include "battle/events/EventHandler.h"
#include "content/LevelController.h"
#include "engine/storage/Resources.h"
#include "tests/battle/Play.h"
#include "ui/ImageAnimate.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr float shortNote = 1.6f;

class Notes : public testing::Test {
protected:
    struct Given {
        float length = shortNote;
        int lane = 2;
        bool isOpponent = false;
        float height = 4;  // above the line
        bool isShown = true;
    };
    BoxBase& Add(const Given& given) {
        const bool isLong = BoxBase::IsLongNote(given.length);
        const char* kind = isLong ? "notes/default-note/LongNote" : "notes/default-note/ShortNote";
        BoxBase& note = *Instantiate(Resources::Load<Template>(kind)->Root()).Get<BoxBase>();
        note.SetInfo(play);
        note.boxBaseData.mustHitSection = !given.isOpponent;
        note.initBox(1, given.lane, given.lane, given.isOpponent, given.isShown, "", given.lane, 0,
                     {0, given.height - play.boxsContainer->position.y, 0}, 0, 60);
        note.setScaleBox(given.length);
        world.Step(2);  // until it can be hit
        return note;
    }
    void Move(float by) {
        play.boxsContainer->position.y -= by;
        world.Step();
    }
    std::size_t Splashes() const {
        const auto pool = play.hitEffects.touchEffectPoolHash.find("default");
        return pool == play.hitEffects.touchEffectPoolHash.end() ? 0 : pool->second.usingObjects.size();
    }

    Game world{{}, World::Assets::OfTheGame};
    Play& play = Play::OnStage();

    Notes() { play.touchEffectPrefab = Resources::Load<Template>("toucheffects/prefabs/default-touch-effect"); }
};

TEST_F(Notes, AreHitOnce) {
    BoxBase& note = Add({.height = 0.1f});
    EXPECT_TRUE(note.touchedBox());
    EXPECT_TRUE(note.IsTouchEnd());
    EXPECT_FALSE(note.icon->object().IsActive());
    EXPECT_GT(play.score, 0);
    EXPECT_EQ(Splashes(), 1);

    const int score = play.score;
    EXPECT_FALSE(note.touchedBox());
    EXPECT_EQ(play.score, score);
    Move(8);
    EXPECT_THAT(play.seen, ElementsAre("touch 2"));
    EXPECT_THAT(play.player->sung, ElementsAre("sing 2"));
    EXPECT_EQ(play.countedPassedBoxCount, 1);
    EXPECT_FALSE(note.object().IsActive());
}

TEST_F(Notes, SplashAgainWhileTheyAreHeldWell) {
    for (const auto judgement : {BonusTextState::PERFECT, BonusTextState::GOOD}) {
        play.judgement = judgement;
        BoxBase& note = Add({.length = 20, .height = 0});
        const std::size_t before = Splashes();
        note.touchedBox();
        std::vector<std::size_t> splashes;
        for (const float distance : {1, 4, 2, 8}) {
            note.longTouchedBox(distance);
            splashes.push_back(Splashes() - before);
        }
        EXPECT_EQ(note.holdProgress, 8);
        if (judgement == BonusTextState::PERFECT) {
            EXPECT_THAT(splashes, ElementsAre(1, 2, 2, 3));
        } else {
            EXPECT_THAT(splashes, ElementsAre(0, 0, 0, 0));
        }
    }
}

TEST_F(Notes, AreWorthWhatWasHeld) {
    play.judgement = BonusTextState::COOL;
    play.health.hpBonusByLongNoteRatio = 1.5f;
    LevelController::ins->gameDifficultMode = DifficultMode::hard;
    const int bonus = play.GetScoreTouchedBonus(BonusTextState::COOL) + static_cast<int>(DifficultMode::hard);
    const struct {
        float held;
        int score, healed;
    } cases[] = {{0.5f, 1, 0}, {6.4f, 4, 1}, {16, 10, 3}};
    for (const auto& [held, score, healed] : cases) {
        play.score = 0;
        play.healthBar->currentHealth = 10;
        BoxBase& note = Add({.length = 20, .height = 0});
        note.touchedBox();
        note.longTouchedBox(held);
        note.touchEnd();
        EXPECT_EQ(play.score, score + bonus) << held;
        EXPECT_EQ(play.healthBar->currentHealth, 10 + healed) << held;
        EXPECT_FALSE(note.lineObj->IsActive());
    }
}

TEST_F(Notes, AreWorthSomethingWhateverTheirRemoteSizeIs) {
    GameConstants::NOTE_SIZE = 0;
    BoxBase& note = Add({.length = 20, .height = 0});
    note.touchedBox();
    note.longTouchedBox(5);
    note.touchEnd();
    EXPECT_GT(play.score, 0);
}

TEST_F(Notes, HitBehindTheirEndLeaveNobodySinging) {
    Add({.length = 4, .height = -4.5f}).touchedBox();
    EXPECT_THAT(play.seen, testing::Contains("release 2"));
    EXPECT_EQ(play.seen.back(), "release 2");
    EXPECT_THAT(play.player->sung, ElementsAre("hold 2", "end 2"));
}

TEST_F(Notes, CostHealthWhenTheyPass) {
    const struct {
        const char* about;
        Given note;
        float damage;
        std::vector<std::string> seen;
    } cases[] = {
        {"a short one", {}, 0, {"miss 2 for 1"}},
        {"a long one costs more, up to a limit", {.length = 10}, 0, {"miss 2 for 3"}},
        {"the stage says how much", {.length = 10}, 2.9f, {"miss 2 for 2"}},
        {"more than can be counted", {}, 1e20f, {"miss 2 for 2147483647"}},
        {"the opponent never misses", {.isOpponent = true}, 0, {}},
    };
    for (const auto& [about, given, damage, seen] : cases) {
        play.seen.clear();
        play.health.damageReceivedWhenMissNote = damage;
        const BoxBase& note = Add(given);
        Move(given.height + given.length);
        EXPECT_FALSE(note.isTriggerMissed) << about;
        for (int i = 0; i < 3; ++i) Move(0.4f);
        EXPECT_EQ(play.seen, seen) << about;
        Move(20);
    }
    Add({}).ignoreTouch = true;
    play.seen.clear();
    Move(7);
    EXPECT_THAT(play.seen, IsEmpty()) << "it was not to be seen";
}

TEST_F(Notes, ThatHurtAreToBeMissed) {
    auto& events = Object::Create("events").Add<ZRB::EventHandler>();
    events.AppendNoteEventListener({{2, "", "spared", "", "", "", true, -1, NoteEventKind::MISS_NOTE, -1, -1}});
    Add({});
    Add({.lane = 1});
    Move(7);
    EXPECT_THAT(play.seen, ElementsAre("miss 1 for 1"));
}

TEST_F(Notes, OfTheOpponentPlayThemselves) {
    Add({.isOpponent = true});
    const BoxBase& held = Add({.length = 6, .lane = 1, .isOpponent = true});
    Move(3.9f);
    EXPECT_THAT(play.opponent->sung, IsEmpty());
    Move(0.2f);
    EXPECT_THAT(play.opponent->sung, ElementsAre("sing 2", "hold 1"));
    Move(3);
    EXPECT_NEAR(held.lineObj->WorldPosition().y, 0, 0.001f) << "what is left of it begins on the line";
    EXPECT_NEAR(held.lineObj->scale.y, 2.9f, 0.001f);
    Move(3);
    EXPECT_THAT(play.opponent->sung, ElementsAre("sing 2", "hold 1", "end 1"));
    EXPECT_THAT(play.seen, IsEmpty()) << "the tap area is the player's";
    EXPECT_EQ(play.score, 0);
}

TEST_F(Notes, AreAllPlayedByTheGameIfItIsToPlay) {
    LevelController::ins->isBotPlay = true;
    Add({});
    Add({.length = 6, .lane = 1});
    Add({.lane = 3, .height = 5});
    Move(4.1f);
    Move(20);  // a frame that takes far too long
    EXPECT_THAT(play.player->sung, ElementsAre("sing 2", "hold 1", "end 1", "sing 3"));
    EXPECT_THAT(play.seen, ElementsAre("touch 2", "hold 1", "release 1", "touch 3"));
}

TEST_F(Notes, ThatAreNotShownHaveNoBodyEither) {
    const BoxBase& note = Add({.length = 6, .isOpponent = true, .isShown = false});
    EXPECT_FALSE(note.icon->object().IsActive());
    EXPECT_FALSE(note.lineObj->IsActive());
    Move(5);
    EXPECT_FALSE(note.lineObj->IsActive()) << "while it is sung";
}

TEST_F(Notes, KeepTheShapeOfTheirEnd) {
    for (const bool isUpwards : {false, true}) {
        BoxBase& note = Add({.length = 6});
        note.isNoteDownToUp = isUpwards;
        note.setScaleBox(8);
        const Rect body = note.line->WorldBounds(), end = note.lineEnd->WorldBounds();
        EXPECT_NEAR(body.height, 8, 0.001f);
        EXPECT_NEAR(end.height, 0.4f, 0.001f);
        EXPECT_NEAR(isUpwards ? end.y + end.height : end.y, isUpwards ? body.y : body.y + body.height, 0.001f);
    }
}

TEST_F(Notes, MoveOnlyInLanesThatHaveAFlipBook) {
    BoxBase& note = Add({.lane = 0});
    const auto page = std::make_shared<Sprite>();
    note.object().Add<NoteSpriteList>().iconSpriteList = {{{page}}};
    note.icon->object().Add<ImageAnimate>().timeChange = 0.01f;
    for (const int lane : {0, 3, 0}) {
        note.initBox(1, lane, lane, false, true, "", lane, 0, {0, 4, 0}, 0, 60);
        world.Step(4);
        EXPECT_EQ(note.icon->sprite, lane == 0 ? page : note.iconSpriteList[3]) << lane;
    }
}

TEST_F(Notes, FindTheirPicturesByName) {
    std::map<std::string, Shared<Sprite>> sheet;
    for (const char* name :
         {"purple0000", "green0000", "purple hold piece0000", "pruple end hold0000", "red hold end0000"})
        sheet[name] = std::make_shared<Sprite>();
    BoxBase& note = Add({.length = 6});
    note.SetSprite(sheet, true);
    EXPECT_EQ(note.icon->sprite, sheet["purple0000"]);
    EXPECT_EQ(note.iconSpriteList[2], sheet["green0000"]);
    EXPECT_EQ(note.line->sprite, sheet["purple hold piece0000"]);
    EXPECT_EQ(note.lineEnd->sprite, sheet["pruple end hold0000"]);
    EXPECT_EQ(note.lineEndSpriteList[3], sheet["red hold end0000"]);
}

}  // namespace
