#include "battle/charts/NoteMappingData.h"

#include <gmock/gmock.h>

#include "engine/storage/Resources.h"
#include "tests/Game.h"

using namespace game;
using testing::FieldsAre;
using testing::IsEmpty;

namespace {

constexpr int all = NoteMappingData::ID_FOR_ALL_NOTE;

TEST(NoteMapping, FindsTheFirstItemThatFits) {
    NoteMappingData mapping;
    mapping.list = {
        {.id = 1, .noteType = 2, .mappingId = 10},   {.id = 1, .mappingId = 11},
        {.id = all, .tag = "hurt", .mappingId = 12}, {.id = 3, .noteType = 7, .mappingId = 13},
        {.id = 4, .noteType = 1, .mappingId = 14},
    };
    mapping.listRuntime = {{.id = 2, .tag = "hurt", .mappingId = 20}};
    const struct {
        int id;
        std::string_view tag;
        bool isPlayer;
        int found;  // its mappingId
    } cases[] = {
        {1, "", true, 10}, {1, "", false, 11}, {1, "hurt", true, 12}, {2, "hurt", false, 20}, {2, "", true, 0},
        {3, "", true, 0},  {4, "", false, 14}, {4, "", true, 0},      {1, "Hurt", true, 0},
    };
    for (const auto& [id, tag, isPlayer, found] : cases) {
        const NoteMappingItem* item = mapping.FindMappingItem(id, tag, isPlayer);
        EXPECT_EQ(item ? item->mappingId : 0, found) << id << tag << isPlayer;
    }
}

TEST(NoteMapping, CanBeReplacedInTheMiddleOfAPlay) {
    NoteMappingData mapping;
    mapping.list = {{.id = 1, .mappingId = 10}};
    mapping.AddRuntime({{.id = 1, .mappingId = 11}, {.id = 2, .mappingId = 12}});
    mapping.AddRuntime({{.id = 1, .mappingId = 13}, {.id = 2, .noteType = 1, .mappingId = 14}});
    EXPECT_EQ(mapping.FindMappingItem(1, "", true)->mappingId, 13);
    EXPECT_EQ(mapping.FindMappingItem(2, "", false)->mappingId, 12) << "the other is for one side only";
    EXPECT_EQ(mapping.listRuntime.size(), 3);
}

TEST(NoteMapping, ChangesOrDropsANote) {
    const auto mapped = [](const NoteMappingItem& item) {
        BoxBaseData note;
        note.note_id = 1;
        note.note_tag = "hurt";
        item.ApplyTo(note);
        EXPECT_TRUE(note.isMapped);
        EXPECT_EQ(note.mappingItem->mappingId, item.mappingId);
        return std::tuple(note.note_id, note.note_tag, note.mustHitSection, note.isSkip);
    };
    EXPECT_THAT(mapped({.mappingId = all}), FieldsAre(1, "", false, false)) << "the tag goes in any case";
    EXPECT_THAT(mapped({.mappingId = 5, .mappingTag = "x", .mappingNoteType = 2}), FieldsAre(5, "x", true, false));
    EXPECT_THAT(mapped({.mappingId = 5, .mappingNoteType = 1}), FieldsAre(5, "", false, false));
    EXPECT_THAT(mapped({.mappingId = all, .mappingNoteType = -1}), FieldsAre(1, "", false, true));
}

TEST(NoteMapping, IsAnAssetWithTemplatesForItsNotes) {
    const Game game({{"notes/Short.xml", "<object/>"},
                     {"notes/Long.xml", "<object/>"},
                     {"notes/Mapping.xml", R"(<NoteMappingData dataOffsetTime="20"><listNotePrefab>
                         <item id="1" tag="hurt" prefab="notes/Short" prefabLong="notes/Long"/>
                         <item id="-2" tag="hurt" prefab="notes/Short" isShortNoteOnly="true"/>
                         <item id="2" prefab="notes/Short"/>
                     </listNotePrefab></NoteMappingData>)"}});
    const auto mapping = Resources::Load<NoteMappingData>("notes/Mapping");
    ASSERT_TRUE(mapping);
    const auto nameOf = [&](int id, std::string_view tag, bool isLong) {
        const auto look = mapping->GetNoteTemplate(id, tag, true, isLong);
        return look ? look->name : "";
    };
    EXPECT_EQ(nameOf(1, "hurt", false), "Short");
    EXPECT_EQ(nameOf(1, "hurt", true), "Long");
    EXPECT_EQ(nameOf(3, "hurt", true), "Short");
    EXPECT_EQ(nameOf(2, "", true), "") << "there is none for long notes";
    EXPECT_EQ(nameOf(1, "", false), "");
    EXPECT_THAT(game.problems, IsEmpty());
}

}  // namespace
