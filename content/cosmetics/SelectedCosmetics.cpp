/*
 * Turns the player's stored choices of cosmetics into routines that load them. The base class
 * fills and renews each list; the getters here read the list as it is at the time of the call.
 * Health bars, touch effects and combo texts share one path: a switch in the constants, the
 * player's own switch, then a search by id. Notes have no switch in the constants here, and can
 * also be had as a bare record. An empty routine means that there is nothing custom to load.
 */
#include "content/cosmetics/SelectedCosmetics.h"

#include <algorithm>

#include "content/profile/PlayerDataStore.h"
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Files.h"

namespace game {
namespace {

IPlayerDataStore& Choices() { return ServiceRegistry::Instance().UserDataStorage(); }

// Ids match without regard to case: "Candy" finds "candy".
bool IsSameId(const std::string& one, const std::string& other) { return LowerCase(one) == LowerCase(other); }

// The pointer leads into the list's own vector, so it holds only while that list lives and its
// vector isn't changed.
NoteThemeDataResource* FindTheme(ListNoteResourceCollection& list, const std::string& id) {
    auto& themes = list.listNotesThemeData;
    const auto found = std::ranges::find_if(themes, [&](const auto& theme) { return IsSameId(theme.id, id); });
    return found == themes.end() ? nullptr : &*found;
}

// From the list. A record that is no longer in it may still be in its folder in assets/.
template <class Item>
Routine LoadItem(const std::vector<Shared<Item>>& list, const std::string& folder, const std::string& id,
                 Component& host) {
    // The id becomes the end of a path below, so one that isn't a plain name ends the search
    // before either place is tried.
    if (!Files::IsPlainName(id)) return {};
    const auto found = std::ranges::find_if(list, [&](const auto& item) { return IsSameId(item->id, id); });
    // With the folder "healthbars/items/" and the id "candy", the second place is
    // "healthbars/items/candy". That path uses the id as it was stored, without changing its case.
    const Shared<Item> item = found != list.end() ? *found : Resources::Load<Item>(folder + id);
    // The item may be let go on return, since the routine of a CharacterResource doesn't need its
    // record any more.
    return item ? item->LoadModel(host) : Routine();
}

}  // namespace

// The base is built before noteCollection, so it may only bind the reference here, not read the
// list.
SelectedNoteResource::SelectedNoteResource()
    : CosmeticsService(noteCollection, {"", "ListNoteResourceCollection", GameConstants::NOTE_COLLECTION_URL, ""}) {}

// Takes no other theme in place of an unknown id, unlike GetCustomNote.
Routine SelectedNoteResource::GetInUseNote() {
    NoteThemeDataResource* theme = FindTheme(*noteCollection, Choices().GetInUseNoteId());
    return theme && Choices().IsCustomNoteInUse() ? theme->LoadModel(*this) : Routine();
}

Shared<const NoteThemeDataResource> SelectedNoteResource::GetCustomNote() const {
    const std::string id = Choices().GetInUseNoteId();
    Log::Info("Use note: {0}", id);
    const NoteThemeDataResource* theme = FindTheme(*noteCollection, id);
    // An unknown id falls back to the first theme; only an empty list leaves null here.
    if (!theme && !noteCollection->Collection().empty()) theme = &noteCollection->Collection().front();
    // Shares ownership of the whole list but points at one theme in it. A newer list can thus
    // replace noteCollection while the caller still uses this theme.
    return {noteCollection, theme};  // it lives as long as its list
}

SelectedHealthBarResource::SelectedHealthBarResource()
    : CosmeticsService(healthBarCollection, {"healthbars/", "HealthBarResourceCollection",
                                             GameConstants::HEALTH_BAR_COLLECTION_URL, "DOWNLOAD HEALTHBAR: "}) {}

Routine SelectedHealthBarResource::GetCustomHealthBar() {
    // Both switches must be on; a constant of 0 turns custom health bars off whatever the player
    // chose.
    if (GameConstants::CUSTOM_HEALTH_BAR_ENABLE < 1 || !Choices().IsCustomHealthBarInUse()) return {};
    const std::string id = Choices().GetInUseHealthBarId();
    Log::Info("Use healthbar: {0}", id);
    return LoadItem(healthBarCollection->Collection(), "healthbars/items/", id, *this);
}

SelectedTouchEffectResource::SelectedTouchEffectResource()
    : CosmeticsService(touchEffectCollection, {"toucheffects/", "TouchEffectResourceCollection",
                                               GameConstants::TOUCH_EFFECT_COLLECTION_URL, "DOWNLOAD TOUCH EFFECT: "}) {
}

Routine SelectedTouchEffectResource::GetCustomTouchEffect() {
    // Tested before the id is read, so nothing is logged while custom effects are off.
    if (GameConstants::CUSTOM_TOUCH_EFFECT_ENABLE < 1 || !Choices().IsCustomTouchEffectInUse()) return {};
    const std::string id = Choices().GetInUseTouchEffectId();
    Log::Info("Use touch effect: {0}", id);
    return LoadItem(touchEffectCollection->Collection(), "toucheffects/items/", id, *this);
}

SelectedComboTextResource::SelectedComboTextResource()
    : CosmeticsService(comboTextCollection,
                       {"combotexts/", "ComboTextResourceCollection", GameConstants::COMBO_TEXT_COLLECTION_URL, ""}) {}

Routine SelectedComboTextResource::GetCustomComboText() {
    if (GameConstants::CUSTOM_COMBO_TEXT_ENABLE < 1 || !Choices().IsCustomComboTextInUse()) return {};
    // The list is only read during this call, so a newer list doesn't disturb a load that has
    // begun.
    return LoadItem(comboTextCollection->Collection(), "combotexts/items/", Choices().GetInUseComboTextId(), *this);
}

// Each service describes the very field that its base class holds by reference and replaces when a
// newer list comes.
DESCRIBE(SelectedNoteResource, BASE(Component) FIELDS(noteCollection))
DESCRIBE(SelectedHealthBarResource, BASE(Component) FIELDS(healthBarCollection))
DESCRIBE(SelectedTouchEffectResource, BASE(Component) FIELDS(touchEffectCollection))
DESCRIBE(SelectedComboTextResource, BASE(Component) FIELDS(comboTextCollection))

}  // namespace game
