/*
 * Lists the note themes as cells, shows the selected one with moving notes and lets the player
 * tint it. Selecting a cell clears previewTheme; the base routine then runs, and OnPreviewCreated
 * sets previewTheme again if what was loaded is a whole theme. Whether the colour picker may be
 * used hangs on that. A picked colour reaches the stored data and the moving notes at once, while
 * Preferences::Save waits until no touch is left.
 */
#include "menus/looks/ListNoteSelect.h"

#include "content/cosmetics/SelectedCosmetics.h"
#include "content/profile/PlayerSaveData.h"
#include "core/text/TextTranslator.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"
#include "menus/looks/NotesPreview.h"

namespace game {

void ListNoteSelect::OnStart() {
    CharacterSelect::OnStart();
    colorPicker->OnColorChanged = [this](Color color) { OnNoteColorChanged(color); };
}

Routine ListNoteSelect::Initialize() {
    ClearCells();
    noteList = SelectedNoteResource::Instance().noteCollection;
    for (NoteThemeDataResource& theme : noteList->listNotesThemeData) {
        AddCell(*noteResourcePrefab).Show({noteList, &theme});  // which lives as long as its list
    }
    co_yield CharacterSelect::Initialize();
}

std::string ListNoteSelect::EventOnlyText() const { return Translated("This note theme is received from event only!"); }

Routine ListNoteSelect::SelectCellRoutine(Ref<CharacterSelectCell> cell) {
    // While this is null, OnNoteColorChanged returns early, so no colour is stored or tinted
    // before the new notes are there.
    previewTheme = nullptr;
    ShowColors(*cell, cell->CharacterResource()->IsDownloaded());  // else the notes may be long in coming
    co_yield CharacterSelect::SelectCellRoutine(cell);
    // Corrects the first guess: if no whole theme came, previewTheme is still null and the picker
    // goes away again.
    ShowColors(*cell, previewTheme != nullptr);
}

void ListNoteSelect::ShowColors(const CharacterSelectCell& cell, bool hasNotes) {
    const bool hasColor = hasNotes && cell.characterModel != "default-note";
    colorPicker->object().SetActive(hasColor);
    if (hasColor) colorPicker->SetDefaultColor(PlayerSaveData::GetNoteColor(cell.characterModel));
}

// By itself, a theme shows nothing.
void ListNoteSelect::OnPreviewCreated(Object& preview) {
    auto theme = preview.Get<NoteThemeData>();
    if (!theme || !theme->IsWhole()) return;
    previewTheme = *theme;
    // Show has to come before Tint, which does nothing as long as the preview has no targets.
    preview.Add<NotesPreview>().Show(*previewTheme);
    Tint(PlayerSaveData::GetNoteColor(currentCell->characterModel));
}

void ListNoteSelect::OnNoteColorChanged(Color color) {
    if (!previewTheme) return;
    PlayerSaveData::SetNoteColor(currentCell->characterModel, color);
    Tint(color);
    // While one routine waits for the release, further colours only change the stored value; its
    // single save then covers the last of them.
    if (saving_.IsDone()) saving_ = StartRoutine(SaveOnceReleased());
}

Routine ListNoteSelect::SaveOnceReleased() {
    co_yield Until([] { return Input::Touches().empty(); });
    Preferences::Save();
}

void ListNoteSelect::Tint(Color color) { previewTheme->object().Get<NotesPreview>()->Tint(color); }

DESCRIBE(ListNoteSelect, BASE(CharacterSelect) FIELDS(noteResourcePrefab, colorPicker))

}  // namespace game
