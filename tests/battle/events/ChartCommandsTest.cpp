#include "battle/events/ChartCommands.h"

#include "core/settings/SettingController.h"
#include "engine/interface/Text.h"
#include "tests/battle/SilentPlay.h"
#include "ui/TextAnimation.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class ChartCommands : public SilentPlayTest {
protected:
    ChartCommands() { clock->timePerBeat = 0.5f; }

    void Fire(NoteTriggerType type, const std::string& data1, const std::string& data2 = "",
              const std::string& data3 = "") {
        ZRB::NoteEventItem item;
        item.triggerType = type;
        item.mappingEventData1 = data1;
        item.mappingEventData2 = data2;
        item.mappingEventData3 = data3;
        ObeyChart(item, *play);
    }
    Character& AddCharacter(const char* name, float x, bool active) {
        Object& object = Object::Create(name, &stage->object());
        object.position.x = x;
        object.SetActive(active);
        return object.Add<Character>();
    }
};

TEST_F(ChartCommands, ZoomsAsTheChartSays) {
    struct Case {
        NoteTriggerType type;
        const char *data1, *data2;
        float scale;
    };
    using enum NoteTriggerType;
    const Case cases[] = {{Add_Camera_Zoom, "", "", 1 + 0.015f - 0.03f / 1.03f},
                          {Add_Map_Zoom, "0.5", "0", 1.5f},
                          {Set_Cam_Zoom, "2", "0", 2},
                          {Set_Cam_Zoom, "-4", "0", 0.25f},
                          {Set_Cam_Zoom, "1", "much", 1}};
    for (const auto& [type, data1, data2, scale] : cases) {
        Fire(type, data1, data2);
        Wait(0.5f);
        EXPECT_FLOAT_EQ(stage->object().scale.x, scale) << data1;
    }
}

TEST_F(ChartCommands, CharactersOfTheStageTakeOverRoles) {
    Character& twin = AddCharacter("  Twin ", 0, false);
    stage->myPlayers = {twin};
    const Ref<Character> bf = stage->myPlayer, dad = stage->opPlayer;
    bf->SingLongStart(1);  // the twin sings the end of this note
    Fire(NoteTriggerType::Change_Character, "bf", "TWIN");
    EXPECT_EQ(stage->myPlayer, &twin);
    EXPECT_TRUE(twin.object().IsActive());
    EXPECT_FALSE(bf->object().IsActive());
    Fire(NoteTriggerType::Change_Character, "bf", "bf");
    EXPECT_EQ(stage->myPlayer, bf) << "who was there first can come back";
    EXPECT_FALSE(bf->isHoldingLong);
    Fire(NoteTriggerType::Change_Character, "dad", "nobody");
    EXPECT_EQ(stage->opPlayer, dad);
    EXPECT_THAT(game.problems, ElementsAre(HasSubstr("nobody")));
    level.isSwapCharacter = true;
    Fire(NoteTriggerType::Change_Character, "bf", "twin");
    EXPECT_EQ(stage->myPlayer, bf) << "that is the opponent now, and no twin of his is there";
}

TEST_F(ChartCommands, ShowsLyricsWhereTheChartWantsThem) {
    const auto add = [&](const char* name) {
        Object& object = Object::Create(name, &stage->object());
        auto& line = object.Add<TextAnimation>();
        line.textUI = object.Add<Text>();
        line.autoHideWhenFinish = false;
        return line.textUI;
    };
    const Ref<Text> first = add("First"), second = add("Second");
    Fire(NoteTriggerType::Lyric, "Second", "Ready?", "\"FF0000\"");
    Fire(NoteTriggerType::Lyric, "Third", "Go!");
    Wait(1);
    EXPECT_EQ(second->text, "<color=#FF0000>Ready?</color>");
    EXPECT_EQ(first->text, "Go!");
    stage->DisableAllInGameTextAnimation();  // at a loss, which may not be the end
    Fire(NoteTriggerType::Lyric, "", "Again!");
    Wait(1);
    EXPECT_EQ(first->text, "Again!");
}

TEST_F(ChartCommands, FlashesOnlyForThoseWhoWantThem) {
    ZRB::NoteEventItem item;
    item.noteTag = "whiteFlash";
    item.triggerType = NoteTriggerType::Set_Cam_Zoom;
    item.mappingEventData1 = "2";
    item.mappingEventData2 = "0";
    int flashes = 0;
    item.onTrigger.Add(*play, [&] { ++flashes; });
    for (const auto& [splashes, lights] : {std::pair(false, true), {true, false}, {true, true}}) {
        SettingController::SetShowNoteSplash(splashes);
        SettingController::SetFlashLightEnable(lights);
        ObeyChart(item, *play);
        EXPECT_EQ(flashes, splashes && lights);
        EXPECT_EQ(stage->object().scale.x, 2) << "the rest happens anyway";
    }
}

}  // namespace
