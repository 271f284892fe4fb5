#include "core/remote/RemoteConfig.h"

#include "core/GameConstants.h"
#include "engine/services/ServiceSettings.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "tests/Game.h"

using namespace game;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

void SetRemoteValues(const std::string& json) { Files::Write(Files::Path(Files::DataFolder(), "remote.json"), json); }

RemoteConfig& Start() { return Object::Create("RemoteConfig").Add<RemoteConfig>(); }

class Listener : public Component {
public:
    int calls = 0;
    void Count() { ++calls; }
};
DESCRIBE(Listener, BASE(Component))

TEST(RemoteConfig, ReplacesConstantsOnceItsValuesAreThere) {
    Game game;
    RemoteConfig& config = Start();
    Listener& listener = Object::Create("listener").Add<Listener>();
    config.onRemoteConfigLoad.Add(listener, &Listener::Count);
    game.Step(3);
    EXPECT_FALSE(config.isLoad);
    EXPECT_EQ(GameConstants::MAX_HEALTH, 30);
    EXPECT_EQ(listener.calls, 0);

    SetRemoteValues(R"({"MAXHEL": 50, "DBSPEED": 7.25, "COUNTRYNCA": "", "UNLOCKCID": "lumi",
                        "maColor": "#FF000080", "SDWEEKSRT": 213456789, "HINSAM": "many", "buColor": "no colour"})");
    game.Step();
    EXPECT_TRUE(config.isLoad);
    EXPECT_EQ(listener.calls, 1);
    EXPECT_EQ(GameConstants::MAX_HEALTH, 50);
    EXPECT_EQ(GameConstants::DEFAULT_NOTE_SPEED, 7.25f);
    EXPECT_EQ(GameConstants::CONTACT_ADMIN_COUNTRIES, "") << "a text can be taken away";
    EXPECT_EQ(GameConstants::DEFAULT_UNLOCKED_CHARACTERS, "lumi");
    EXPECT_EQ(GameConstants::TAB_ACTIVE_TEXT_COLOR, Color(1, 0, 0, 128 / 255.0f));
    EXPECT_EQ(GameConstants::WEEK_SORT_ORDER, 213456789);
    EXPECT_EQ(GameConstants::HEALTH_INCREASE_RATIO, 1);
    EXPECT_EQ(GameConstants::buColor, Color(0, 0, 0));

    SetRemoteValues(R"({"MAXHEL": 60})");
    game.Step(3);
    EXPECT_EQ(GameConstants::MAX_HEALTH, 50) << "values don't change under a running game";
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST(RemoteConfig, RemembersItsValuesForARunWithoutNetwork) {
    Game game;
    SetRemoteValues(R"({"MAXHEL": 50})");
    Start();
    Files::Delete(Files::Path(Files::DataFolder(), "remote.json"));
    RemoteConfig::ins->object().DestroyNow();
    ResetGame();
    EXPECT_FALSE(Start().isLoad);
    EXPECT_EQ(GameConstants::MAX_HEALTH, 50);
}

TEST(RemoteConfig, ForgetsWhatTheServiceNoLongerHas) {
    Game game;
    SetRemoteValues(R"({"UNLOCKCID": "lumi", "MAXHEL": 50})");
    Start();
    SetRemoteValues("{}");
    game.Step();
    EXPECT_EQ(GameConstants::DEFAULT_UNLOCKED_CHARACTERS, "bf,zirovu,Revized");
    EXPECT_EQ(GameConstants::MAX_HEALTH, 30);
    EXPECT_FALSE(Preferences::Has("UNLOCKCID")) << "a new release may have another built-in text";
}

TEST(RemoteConfig, FindsAValueInAllItsPlaces) {
    const struct {
        std::string values;
        float line;
    } cases[] = {
        {R"({"TFLINEPY": 2})", 2},
        {R"({"TBLINEPY": 1, "TFLINEPY": 2})", 1},
        {R"({"TBLINEPY": "", "TFLINEPY": 2})", 2},
        {R"({"TBLINEPY": 1, "MULTI_CONFIG": {"TBLINEPY": "3"}})", 3},
        {R"({"TBLINEPY": 1, "MULTI_CONFIG": "{\"TBLINEPY\": 3}"})", 3},
        {R"({"TBLINEPY": 1, "MULTI_CONFIG": "{\"TBLINEPY\": 3, \""})", 1},
        {R"({"TBLINEPY": 1, "MULTI_CONFIG": "We have {song_name}"})", 1},
    };
    for (const auto& [values, line] : cases) {
        Game game;
        SetRemoteValues(values);
        Start();
        EXPECT_EQ(GameConstants::TWO_PLAYER_TAP_LINE_Y, line) << values;
        EXPECT_THAT(game.problems, IsEmpty()) << values;
    }
}

TEST(RemoteConfig, LeavesOutWhatWouldStopTheGame) {
    Game game({{"scenes/ModeSelect3.xml", "<scene/>"}, {"scenes/GameResult.xml", "<scene/>"}});
    SetRemoteValues(R"({"MODESELECT3": 2147483647, "GAME_RESULT": 7, "ANIMTIME": 1e30, "TIMEWLAOA": 99999,
                        "DBSIZE": 0, "MAXHEL": 99999999999, "DBSPEED": "nan"})");
    Start();
    EXPECT_EQ(GameConstants::MODE_SELECT_VARIANT, 2);
    EXPECT_EQ(GameConstants::GAME_RESULT_VARIANT, 1);
    EXPECT_EQ(GameConstants::LOADING_ANIM_TIME, 0.1f);
    EXPECT_EQ(GameConstants::APP_OPEN_AD_WAIT, 1);
    EXPECT_EQ(GameConstants::NOTE_SIZE, 1.6f);
    EXPECT_EQ(GameConstants::MAX_HEALTH, 30);
    EXPECT_EQ(GameConstants::DEFAULT_NOTE_SPEED, 6.25f);
    EXPECT_THAT(game.problems, SizeIs(5)) << "whoever has set them is told";

    game.problems.clear();
    SetRemoteValues(R"({"MAXHEL": 0, "DTPMUSIC": -60, "DTCDEF": -1e9, "LINEPOSY": -40, "MAXWSIGAME": -1})");
    RemoteConfig::LoadNewConfig();
    EXPECT_EQ(GameConstants::MAX_HEALTH, 30);
    EXPECT_EQ(GameConstants::MUSIC_START_DELAY, 0);
    EXPECT_EQ(GameConstants::NOTE_TIME_DELAY, 0);
    EXPECT_EQ(GameConstants::TAP_LINE_Y, -2.9f);
    EXPECT_EQ(GameConstants::MAX_WEEKS_IN_GAME, 100000);
    EXPECT_THAT(game.problems, SizeIs(5));

    SetRemoteValues(R"({"MODESELECT3": 1, "GAME_RESULT": 0})");
    RemoteConfig::LoadNewConfig();
    EXPECT_EQ(GameConstants::MODE_SELECT_VARIANT, 1) << "there is such a scene";
    EXPECT_EQ(GameConstants::GAME_RESULT_VARIANT, 0);
}

TEST(RemoteConfig, MakesNotesEasyToHitInDevelopment) {
    Game game;
    ServiceSettings::Set("application.development", "true");
    EXPECT_TRUE(RemoteConfig::IsRemoteConfigsReady());
    Start();
    EXPECT_EQ(GameConstants::NOTE_TOUCH_RANGE, 2.5f);
}

TEST(RemoteConfig, ThereIsOne) {
    Game game;
    RemoteConfig& first = Start();
    Start();
    game.Step();
    EXPECT_EQ(RemoteConfig::ins.Get(), &first);
    EXPECT_EQ(Scenes::FindAll<RemoteConfig>().size(), 1u);
}

}  // namespace
