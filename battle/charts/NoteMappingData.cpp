/*
 * Picks the rule that fits a note's lane, tag and side, and writes its outcome into the note. The
 * lookups share one linear search in which the first fitting entry wins, so the order of a list
 * decides between a general entry and one for a single lane.
 */
#include "battle/charts/NoteMappingData.h"

#include <algorithm>

#include "engine/objects/Describe.h"

namespace game {
namespace {

// The first entry for such a note.
template <class T>
const T* Find(const std::vector<T>& list, int id, std::string_view tag, bool isPlayer) {
    const auto found = std::ranges::find_if(list, [&](const T& entry) {
        // Only the lane has a wildcard; the tag must be equal even then. For a player's note in
        // lane 2, an entry with id -2 and noteType 0 fits, one with noteType 1 does not.
        return (entry.id == NoteMappingData::ID_FOR_ALL_NOTE || entry.id == id) && entry.tag == tag &&
               (entry.noteType == 0 || entry.noteType == (isPlayer ? 2 : 1));
    });
    // Points into the list, so it is good only until that list changes, as listRuntime does in
    // AddRuntime.
    return found == list.end() ? nullptr : &*found;
}

}  // namespace

void NoteMappingData::AddRuntime(const std::vector<NoteMappingItem>& items) {
    // All three keys must agree. An old rule for one side survives a new one for both, and still
    // wins there because it stands earlier.
    std::erase_if(listRuntime, [&](const NoteMappingItem& old) {
        return std::ranges::any_of(items, [&](const NoteMappingItem& item) {
            return item.id == old.id && item.tag == old.tag && item.noteType == old.noteType;
        });
    });
    listRuntime.insert(listRuntime.end(), items.begin(), items.end());
}

const NoteMappingItem* NoteMappingData::FindMappingItem(int id, std::string_view tag, bool isPlayer) const {
    const NoteMappingItem* item = Find(listRuntime, id, tag, isPlayer);
    return item ? item : Find(list, id, tag, isPlayer);
}

const NoteMappingPrefab* NoteMappingData::FindNoteTemplate(int id, std::string_view tag, bool isPlayer) const {
    return Find(listNotePrefab, id, tag, isPlayer);
}

Shared<Template> NoteMappingData::GetNoteTemplate(int id, std::string_view tag, bool isPlayer, bool isLong) const {
    const NoteMappingPrefab* look = FindNoteTemplate(id, tag, isPlayer);
    return look ? look->GetTemplate(isLong) : nullptr;
}

BoxBaseData& NoteMappingItem::ApplyTo(BoxBaseData& note) const {
    if (mappingId != NoteMappingData::ID_FOR_ALL_NOTE) note.note_id = mappingId;
    note.note_tag = mappingTag;
    if (mappingNoteType == -1) note.isSkip = true;
    if (mappingNoteType == 1 || mappingNoteType == 2) note.mustHitSection = mappingNoteType == 2;
    note.isMapped = true;
    // A copy of its own, so the note keeps its rule when AddRuntime rearranges the list.
    note.mappingItem = std::make_shared<const NoteMappingItem>(*this);
    return note;
}

DESCRIBE(NoteMappingItem, FIELDS(id, tag, noteType, mappingId, mappingTag, mappingNoteType))
DESCRIBE(NoteMappingPrefab, FIELDS(id, tag, prefab, prefabLong, isShortNoteOnly, noteType))
DESCRIBE(NoteMappingData,
         BASE(Asset) FIELDS(list, isConvertBfToOpId4_7, isConvertOpToBfId4_7, dataOffsetTime, listNotePrefab))

}  // namespace game
