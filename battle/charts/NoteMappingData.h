#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "battle/charts/BoxBaseData.h"
#include "engine/objects/Asset.h"
#include "engine/storage/Template.h"

namespace game {

// Changes notes of a lane, a tag and a side, or drops them.
struct NoteMappingItem {
    int id = 0;  // a lane, or ID_FOR_ALL_NOTE
    std::string tag;
    int noteType = 0;   // 0 both sides, 1 the opponent's, 2 the player's
    int mappingId = 0;  // the new lane, or ID_FOR_ALL_NOTE to keep it
    std::string mappingTag;
    int mappingNoteType = 0;  // -1 drops the note, 1 and 2 give it to that side

    BoxBaseData& ApplyTo(BoxBaseData& note) const;
};

// How notes of a lane, a tag and a side look.
struct NoteMappingPrefab {
    int id = 0;
    std::string tag;
    Shared<Template> prefab, prefabLong;
    bool isShortNoteOnly = false;  // the first one serves long notes, too
    int noteType = 0;

    Shared<Template> GetTemplate(bool isLong) const { return isShortNoteOnly || !isLong ? prefab : prefabLong; }
};

// What a stage makes of the notes of any chart.
class NoteMappingData : public Asset {
public:
    static constexpr int ID_FOR_ALL_NOTE = -2;

    std::vector<NoteMappingItem> list;
    bool isConvertBfToOpId4_7 = false;  // the player's notes in the lanes 4 to 7 are the opponent's,
    bool isConvertOpToBfId4_7 = false;  // or the other way round
    float dataOffsetTime = 0;           // milliseconds
    std::vector<NoteMappingPrefab> listNotePrefab;

    std::vector<NoteMappingItem> listRuntime;                    // added during a play, and before the others
    void AddRuntime(const std::vector<NoteMappingItem>& items);  // in place of earlier ones for the same notes

    const NoteMappingItem* FindMappingItem(int id, std::string_view tag, bool isPlayer) const;
    const NoteMappingPrefab* FindNoteTemplate(int id, std::string_view tag, bool isPlayer) const;
    Shared<Template> GetNoteTemplate(int id, std::string_view tag, bool isPlayer, bool isLong) const;
};

}  // namespace game
