// Stages that come only while the song plays, in modes that leave a part of the screen to them.
#include "battle/GameController.h"
#include "battle/stage/AllModLoader.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Layers.h"
#include "engine/storage/Resources.h"
#include "tests/WholePlay.h"

using namespace game;

namespace {

struct ChangingStage : WholePlay {
    std::vector<SpriteRenderer*> PicturesOfThirdStage(GameMode mode) {
        const auto lift = Resources::Load<Template>("maps/going-up");
        lift->Root().Get<AllModLoader>()->mapPoolSize = 2;
        Start(mode, DifficultMode::normal, "going-up");
        AllModLoader& stages = *play->mapData->allModLoader;
        StepUntil([&] { return stages.currentMapIndex == 2 && !stages.isSwitchingMap; });
        return stages.GetCurrentMap().map->GetAllInChildren<SpriteRenderer>(Search::IncludeInactive);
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

}  // namespace
