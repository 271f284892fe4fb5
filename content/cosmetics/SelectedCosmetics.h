#pragma once

#include "content/cosmetics/CosmeticsService.h"
#include "content/cosmetics/CustomObjectCollections.h"
#include "content/cosmetics/NoteThemes.h"

namespace game {

// What the player has chosen of each kind. The routines load it, and yield what CharacterResource::LoadModel does; none
// yields anything while the player has the default look, a choice that doesn't exist, or one of a kind that is switched
// off by its constant, such as CUSTOM_HEALTH_BAR_ENABLE.

class SelectedNoteResource : public CosmeticsService<SelectedNoteResource, ListNoteResourceCollection> {
public:
    Shared<ListNoteResourceCollection> noteCollection = std::make_shared<ListNoteResourceCollection>();

    SelectedNoteResource();
    Routine GetInUseNote();                                     // with the NoteThemeData
    Shared<const NoteThemeDataResource> GetCustomNote() const;  // or the first one; nothing in an empty list
};

class SelectedHealthBarResource : public CosmeticsService<SelectedHealthBarResource, HealthBarCollection> {
public:
    Shared<HealthBarCollection> healthBarCollection = std::make_shared<HealthBarCollection>();

    SelectedHealthBarResource();
    Routine GetCustomHealthBar();
};

class SelectedTouchEffectResource : public CosmeticsService<SelectedTouchEffectResource, TouchEffectCollection> {
public:
    Shared<TouchEffectCollection> touchEffectCollection = std::make_shared<TouchEffectCollection>();

    SelectedTouchEffectResource();
    Routine GetCustomTouchEffect();
};

class SelectedComboTextResource : public CosmeticsService<SelectedComboTextResource, ComboTextCollection> {
public:
    Shared<ComboTextCollection> comboTextCollection = std::make_shared<ComboTextCollection>();

    SelectedComboTextResource();
    Routine GetCustomComboText();
};

}  // namespace game
