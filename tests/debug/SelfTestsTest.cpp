#include "debug/SelfTests.h"

#include "tests/Game.h"

using namespace game;
using testing::ElementsAre;

TEST(SelfTests, TellEverythingThatContentLacksInItsOrder) {
    Game game({{"songs/Tried.xml", R"(<SongData><listSong>
                    <item id="spin-cycle"/>
                    <item id="unknown" fileId="spin-cycle"/>
                    <item id="online" fileId="spin-cycle" isIncludeInBuild="false"/>
                    <item id="unwritten" isIncludeInBuild="false"/></listSong></SongData>)"},
               {"scenes/Test.xml", R"(<scene>
                    <object name="Stone"/>
                    <object name="Ghost"><Character/></object>
                    <object name="Week1_Spin-Cycle"><MapData musicInst="Level/spin-cycle_Inst" musicVoice="Level/tutorial_Voices"/></object>
                    <object name="Week2_Dawn"><MapData musicInst="Level/tutorial_Inst"/></object>
                    <object name="Silence"><MapData/></object>
                    <object name="Tests">
                        <CharacterDataUnitTest listCharacters="Stone, Ghost"/>
                        <SongDataUnitTest songData="songs/Tried"/>
                        <MapDataUnitTest listMap="Week1_Spin-Cycle, Week2_Dawn, Silence"/>
                    </object></scene>)"}},
              World::Assets::OfTheGameButScenes);
    game.Open("Test");
    game.Step();
    EXPECT_THAT(
        game.problems,
        ElementsAre("Stone :: thieu class Character", "Ghost :: Character thieu idleClip",
                    "Ghost :: Character thieu iconDie", "Ghost :: Character thieu icon",
                    "Ghost :: Character thieu animator", "Thieu map trong build unknown",
                    "Thieu level trong build unwritten", "File nhac voice gan vao map bi sai ten Week1_Spin-Cycle",
                    "File nhac inst gan vao map bi sai ten Week2_Dawn", "Chua gan file nhac cho map Silence"));
}
