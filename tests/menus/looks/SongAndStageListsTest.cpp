#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "engine/storage/Preferences.h"
#include "menus/looks/ListSongSelectController.h"
#include "menus/looks/MapSelect.h"
#include "menus/looks/MapSelectListLoad.h"
#include "tests/content/Catalogues.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A page with the parts that both lists have.
constexpr const char* page = R"(
    <object name="Cell" size="100 280"><CELL image="Icon" gLock="Lock" gSelect="Select" gInUse="Used"MORE/>
        <object name="Text"><Text/></object>
        <object name="Icon"><Image/></object><object name="Lock"/><object name="Select"/><object name="Used"/>
    </object>)";

std::string Cell(const char* type, const char* more) {
    std::string text = page;
    text.replace(text.find("CELL"), 4, type);
    text.replace(text.find("MORE"), 4, more);
    return text;
}

std::string Page(const char* list, const char* content) {
    return Format(R"(<scene><object name="Canvas"><Canvas/><object name="Page" size="400 900">
        <{0} tParentIcon="Cells" tCharacterShow="Show" gButtonUse="Use" gButtonUnlockAds="Advert"
             gButtonUnlockCoin="Buy" tCoinNumber="Price" tName="Name" tDescription="About"/>{1}
        <object name="Show"/><object name="Use"/><object name="Buy"/>
        <object name="Advert"><object name="Label"><Text/></object><object name="InUse"/></object>
        <object name="Price"><Text/></object><object name="Name"><Text/></object><object name="About"><Text/></object>
    </object></object></scene>)",
                  list, content);
}

struct SongAndStageLists : testing::Test {
    SongAndStageLists() {
        auto catalogue = Catalogue({{"a", 0}, {"b", 0}, {"c", 1}, {"d", 1}, {"e", 1}, {"f", 1}, {"g", 2}});
        catalogue->listSong[1].isSelectBackground = false;
        catalogue->listSong[6].fileId = "a";
        for (Song& song : catalogue->listSong) song.songName = "name of " + song.id;
        level.PrepareListSong(catalogue);
    }

    static bool IsShown(const char* part) { return Scenes::Find<CharacterSelect>()->object().Find(part)->IsActive(); }
    static std::vector<SongSelectCellView*> RowsFromTheTop() {
        auto rows = Scenes::FindAll<SongSelectCellView>();
        std::ranges::sort(rows, std::greater(), [](const auto* row) { return row->object().WorldPosition().y; });
        return rows;
    }
    static std::string About() { return Scenes::Find<CharacterSelect>()->tDescription->text; }

    Game game{
        {{"TextTranslator.json", R"({"Default Song": {"de": "Eigener Song", "en": "Its own song"},
                                     "Default Map": {"de": "Eigene Bühne", "en": "Its own stage"}})"},
         {"SongCell.xml", Cell("SongSelectCell", " text=\"Text\"")},
         {"Row.xml", R"(<object name="Row" size="400 280"><SongSelectCellView songSelectCell="Cell"/>
                                  <object template="SongCell" name="Cell"/></object>)"},
         {"StageCell.xml", Cell("MapSelectCell", "")},
         {"maps/default-map.xml", "<object name=\"curtain\"/>"},
         {"maps/c.xml", "<object name=\"stage of c\"/>"},
         {"scenes/Songs.xml", Page("ListSongSelectController selectId=\"SONG-\" listSpriteDefault=\"default-song\" "
                                   "scroller=\"Cells\" cellView=\"/Row\"",
                                   R"(<object name="Cells" size="400 800"><ScrollList/></object>)")},
         {"scenes/Stages.xml", Page("MapSelect selectId=\"MAP-\" listSpriteDefault=\"default-map\" "
                                    "mapSelectCellPrefab=\"StageCell\" previewContainer=\"Card\" "
                                    "iconChar=\"Card/Icon\" textInfo=\"Card/Text\" buttonPreview=\"Look\"",
                                    R"(<object name="Cells"/><object name="Look"/><object name="Card">
                                             <object name="Icon"><Image/></object><object name="Text"><Text/></object>
                                             </object>)")}}};
    LevelController& level = Object::Create("Level").Add<LevelController>();
};

TEST_F(SongAndStageLists, AChosenSongStaysChosenWhenItsRowShowsAnother) {
    PlayerSaveData::SetItemUnlocked("SONG-", "b", 1);
    game.Open("Songs");
    auto& list = *Scenes::Find<ListSongSelectController>();
    EXPECT_EQ(list.GetNumberOfCells(*list.scroller), 7) << "the default, and each music once";
    EXPECT_EQ(About(), "Use default song!");

    const auto row = [](std::size_t index) { return RowsFromTheTop().at(index)->songSelectCell.Get(); };
    game.Step(2);
    row(2)->OnClick();
    EXPECT_THAT(About(), HasSubstr("name of b"));
    EXPECT_TRUE(IsShown("Use"));
    list.scroller->JumpToDataIndex(5);
    game.Step(2);
    list.OnPreviewUse();
    EXPECT_EQ(Preferences::GetText("SONG-InUseCharacter"), "b");
    EXPECT_FALSE(IsShown("Use"));

    game.Open("Songs");
    game.Step(2);
    EXPECT_THAT(About(), HasSubstr("name of b")) << "also when the list is opened again";
    EXPECT_TRUE(row(2)->isInUse && row(2)->isSelect);
    row(1)->OnClick();
    EXPECT_TRUE(IsShown("Advert")) << "it is locked";
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(SongAndStageLists, LackWhatIsHeldBack) {
    GameConstants::MAX_WEEKS_IN_GAME = 0;
    level.PrepareListSong();
    game.Open("Songs");
    auto& songs = *Scenes::Find<ListSongSelectController>();
    EXPECT_EQ(songs.GetNumberOfCells(*songs.scroller), 3) << "the default, a and b";
    game.Open("Stages");
    game.Step(5);
    EXPECT_EQ(Scenes::FindAll<MapSelectCell>().size(), 2) << "the default, and that of a";
}

TEST_F(SongAndStageLists, AStageIsACardUntilThePlayerWantsToSeeIt) {
    game.Open("Stages");
    game.Step(5);
    auto& list = *Scenes::Find<MapSelect>();
    std::vector<std::string> ids;
    for (const auto& cell : list.tParentIcon->Children()) ids.push_back(cell->Get<MapSelectCell>()->characterModel);
    EXPECT_THAT(ids, ElementsAre("default-map", "a", "c", "d", "e", "f", "g"));
    const auto shown = [&] {
        game.Step(5);
        const auto& stages = list.tCharacterShow->Children();
        return Format("{0}{1}", IsShown("Card") ? "card " : "", stages.empty() ? "" : stages.front()->name);
    };
    EXPECT_EQ(shown(), "curtain(Clone)");
    const auto click = [&](int cell) {
        list.tParentIcon->Children()[static_cast<std::size_t>(cell)]->Get<MapSelectCell>()->OnClick();
    };
    click(2);
    EXPECT_EQ(shown(), "card ");
    EXPECT_THAT(list.textInfo->text, HasSubstr("name of c"));
    list.PreviewMap();
    list.PreviewMap();
    EXPECT_EQ(shown(), "stage of c(Clone)");
    click(2);
    EXPECT_EQ(shown(), "stage of c(Clone)") << "the same one again";
    EXPECT_THAT(game.problems, IsEmpty());

    click(3);  // has no stage
    for (int press = 1; press <= 2; ++press) {
        list.PreviewMap();
        EXPECT_EQ(shown(), "card ");
        EXPECT_EQ(std::ssize(game.problems), press) << "each press tries again";
    }
}

// After a visit to the settings.
TEST_F(SongAndStageLists, SpeakAnotherLanguageWhenTheyAreOpenedAgain) {
    constexpr int german = 0, english = 1;
    for (const auto& [scene, before, after] :
         {std::tuple("Songs", "Eigener Song", "Its own song"), std::tuple("Stages", "Eigene Bühne", "Its own stage")}) {
        SettingController::SetCurrentLanguage(german);
        game.Open(scene);
        game.Step(5);
        auto& list = *Scenes::Find<CharacterSelect>();
        EXPECT_EQ(list.tName->text, before);
        list.object().SetActive(false);
        SettingController::SetCurrentLanguage(english);
        list.object().SetActive(true);
        game.Step(5);
        EXPECT_EQ(list.tName->text, after);
        if (scene == std::string("Songs")) EXPECT_EQ(RowsFromTheTop().front()->songSelectCell->text->text, after);
    }
}

TEST_F(SongAndStageLists, StagesCanComeOneByOne) {
    game.Open("Stages");
    auto& list = *Scenes::Find<MapSelect>();
    Object& cells = Object::Create("More", &list.object());
    cells.SetActive(false);
    auto& loader = cells.Add<MapSelectListLoad>();
    loader.BGSelect = &list;
    loader.prefab = list.mapSelectCellPrefab;
    cells.SetActive(true);
    game.Step(3);
    EXPECT_LT(cells.Children().size(), 5u);
    game.Step(30);
    EXPECT_EQ(cells.Children().size(), 7u);
    EXPECT_FALSE(cells.Children().front()->Get<MapSelectCell>()->isLock);
}

}  // namespace
