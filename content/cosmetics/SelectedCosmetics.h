#pragma once

#include "content/cosmetics/CustomObjectCollections.h"
#include "content/cosmetics/NoteThemes.h"
#include "core/Singleton.h"

namespace game {

// What the player has chosen of each kind. The routines yield waits, and at the end the LoadedObjectResult; nothing
// when the player has the default look.

class SelectedNoteResource : public Singleton<SelectedNoteResource> {
public:
    Shared<ListNoteResourceCollection> noteCollection;

    void Init() {}
    Routine GetInUseNote();                              // with the NoteThemeData
    const NoteThemeDataResource* GetCustomNote() const;  // or the first one; nothing in an empty list
    void DeleteAllDownloadedAssetFiles();

protected:
    void OnInstanceCreated() override;
    void OnStart() override;
};

class SelectedHealthBarResource : public Singleton<SelectedHealthBarResource> {
public:
    Shared<HealthBarCollection> healthBarCollection;

    void Init() {}
    Routine GetCustomHealthBar();
    void DeleteAllDownloadedAssetFiles();

protected:
    void OnInstanceCreated() override;
    void OnStart() override;
};

class SelectedTouchEffectResource : public Singleton<SelectedTouchEffectResource> {
public:
    Shared<TouchEffectCollection> touchEffectCollection;

    void Init() {}
    Routine GetCustomTouchEffect();
    void DeleteAllDownloadedAssetFiles();

protected:
    void OnInstanceCreated() override;
    void OnStart() override;
};

class SelectedComboTextResource : public Singleton<SelectedComboTextResource> {
public:
    Shared<ComboTextCollection> comboTextCollection;

    void Init() {}
    Routine GetCustomComboText();
    void DeleteAllDownloadedAssetFiles();

protected:
    void OnInstanceCreated() override;
    void OnStart() override;
};

}  // namespace game
