// Stages that come only while the song plays, in modes that leave a part of the screen to them.
#include "battle/GameController.h"
#include "battle/notes/OnTapSprite.h"
#include "battle/stage/AllModLoader.h"
#include "content/characters/SelectedCharacterResource.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Layers.h"
#include "engine/physics/Collider.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "tests/WholePlay.h"
#include "ui/SceneLoading.h"

using namespace game;

namespace {

struct ChangingStage : WholePlay {
    Object& PlayToThirdStage(GameMode mode) {
        const auto lift = Resources::Load<Template>("maps/going-up");
        lift->Root().Get<AllModLoader>()->mapPoolSize = 2;
        Start(mode, DifficultMode::normal, "going-up");
        AllModLoader& stages = *play->mapData->allModLoader;
        StepUntil([&] { return stages.currentMapIndex == 2 && !stages.isSwitchingMap; });
        return *stages.GetCurrentMap().map;
    }
    std::vector<SpriteRenderer*> PicturesOfThirdStage(GameMode mode) {
        return PlayToThirdStage(mode).GetAllInChildren<SpriteRenderer>(Search::IncludeInactive);
    }
};

TEST_F(ChangingStage, IsSeenByBothPlayers) {
    for (const auto* picture : PicturesOfThirdStage(GameMode::TwoBopster)) {
        ASSERT_EQ(picture->object().layer, Layers::Index("Stage")) << picture->object().name;
    }
}

TEST_F(ChangingStage, LeavesTheRoadToTheBall) {
    for (const auto* picture : PicturesOfThirdStage(GameMode::SkylaneFreePlay)) {
        ASSERT_EQ(picture->maskInteraction, MaskInteraction::VisibleInside) << picture->object().name;
    }
}

TEST_F(ChangingStage, LeavesTheRoadToTheBallAlsoWhileThePlayersSingerIsDownloaded) {
    struct Distant : CharacterResource {
        Routine LoadModel(Component&) override {
            while (true) co_yield NextFrame();
        }
    };
    Start(GameMode::SkylaneFreePlay);
    Preferences::SetText("InUseCharacter", "distant");
    SelectedCharacterResource::Instance().SetBoyfriend(SelectedCharacter::ForBoyfriend(std::make_shared<Distant>()));
    game.Open(LevelController::GetSceneGameName());
    play = GameController::THIS;
    StepUntil([&] { return play->mapData && !SceneLoading::IsShown(); });
    const auto stage = play->mapData->object().GetAllInChildren<SpriteRenderer>();
    EXPECT_TRUE(std::ranges::all_of(stage, [](const SpriteRenderer* picture) {
        return picture->maskInteraction == MaskInteraction::VisibleInside;
    }));
}

TEST_F(ChangingStage, HasNothingToTapOnTheTargetsOfThumbs) {
    const auto aquarium = Resources::Load<Template>("maps/going-up/Aquarium");
    Object& crab = Object::Create("Crab");
    crab.position.y = -5;
    crab.Add<Collider>();
    crab.Add<OnTapSprite>();
    crab.SetParent(&aquarium->Root());
    const Object& there = *PlayToThirdStage(GameMode::FreePlayLandscape).Find("Crab");
    EXPECT_GT(there.Get<Collider>()->WorldBounds().y, play->GetTapHeight());
}

}  // namespace
