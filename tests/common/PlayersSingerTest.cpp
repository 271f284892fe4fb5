#include "common/PlayersSinger.h"

#include "content/characters/SelectedCharacterResource.h"
#include "core/GameConstants.h"
#include "engine/animation/Animator.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/storage/Preferences.h"
#include "tests/Game.h"
#include "tests/engine/storage/Packed.h"
#include "tests/engine/web/WebServer.h"
#include "ui/PlaySoundTrigger.h"

using namespace game;

namespace {

std::string WhoseMovesAndVoiceHas(const Object& singer) {
    const auto& voice = singer.Get<PlaySoundTrigger>()->listAudioClip.front();
    for (const char* id : {"mika", "juno", "vesper"}) {
        const std::string folder = Format("characters/{0}/", id);
        const bool moves = singer.Get<Animator>()->controller == Resources::Load<AnimatorController>(folder + "moves");
        if (moves && voice == Resources::Load<AudioClip>(folder + "sing")) return id;
    }
    return "a mixture";
}

// It is hidden until the chosen one is there.
const PlayersSinger& ShownOn(Game& game) {
    const auto& shown = *Scenes::Find<PlayersSinger>();
    EXPECT_TRUE(game.StepUntil([&] { return shown.object().Get<SpriteRenderer>()->IsEnabled(); }));
    return shown;
}

TEST(PlayersSinger, StandsOnTheTitleAndNobodyStandsThereTwice) {
    Game game({}, World::Assets::OfTheGame);
    const struct {
        const char *chosen, *player, *rival;
    } cases[] = {{"default-bf", "mika", "juno"},
                 {"vesper", "vesper", "juno"},
                 {"juno", "juno", "mika"},
                 {"gone-since", "mika", "juno"}};
    for (const auto& [chosen, player, rival] : cases) {
        SCOPED_TRACE(chosen);
        Preferences::SetText("InUseCharacter", chosen);
        SelectedCharacterResource::Instance().SetBoyfriend(nullptr);
        game.Open("Home");
        const auto& shown = ShownOn(game);
        EXPECT_EQ(WhoseMovesAndVoiceHas(shown.object()), player);
        EXPECT_EQ(WhoseMovesAndVoiceHas(*shown.partner), rival);
    }
}

TEST(PlayersSinger, ChangesAtOnceWithTheChoice) {
    Game game({}, World::Assets::OfTheGame);
    game.Open("Home");
    const auto& shown = *Scenes::Find<PlayersSinger>();
    for (const std::string chosen : {"juno", "vesper", "juno"}) {
        Preferences::SetText("InUseCharacter", chosen);
        SelectedCharacterResource::Instance().SetBoyfriend(nullptr);
        game.Step();
        ShownOn(game);
        EXPECT_EQ(WhoseMovesAndVoiceHas(shown.object()), chosen);
        EXPECT_EQ(WhoseMovesAndVoiceHas(*shown.partner), chosen == "juno" ? "mika" : "juno");
    }
}

TEST(PlayersSinger, ComesToTheTitleWithTheListThatHasIt) {
    Game game({}, World::Assets::OfTheGame);
    World::Files newer;
    for (const std::string list :
         {"ResourceManager", "collections/boyfriends", "collections/girlfriends", "collections/opponents"}) {
        const std::string path = "characters/" + list + ".xml";
        newer.emplace_back(path, Files::ReadText("assets/" + path));
    }
    WebServer server({{"/lists", Gives(Packed(newer))}});
    GameConstants::RESOURCE_MANAGER_BUNDLE_URL = server.Url("/lists");
    Preferences::SetText("InUseCharacter", "vesper");
    std::erase_if(SelectedCharacterResource::Instance().boyfriends->characterResources,
                  [](const auto& singer) { return singer->id == "vesper"; });
    game.Open("Home");
    const auto& shown = *Scenes::Find<PlayersSinger>();
    EXPECT_EQ(WhoseMovesAndVoiceHas(shown.object()), "mika");
    EXPECT_TRUE(game.StepUntil([&] { return WhoseMovesAndVoiceHas(shown.object()) == "vesper"; }));
}

}  // namespace
