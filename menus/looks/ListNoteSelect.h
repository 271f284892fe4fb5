#pragma once

#include "content/cosmetics/NoteThemes.h"
#include "menus/looks/CharacterSelect.h"
#include "ui/ColorPicker.h"

namespace game {

// The looks of notes. All but the usual one can have a colour of the player's own.
class ListNoteSelect : public CharacterSelect {
public:
    Shared<Template> noteResourcePrefab;  // a cell
    Ref<ColorPicker> colorPicker;

    Shared<ListNoteResourceCollection> noteList;  // what the cells show
    Ref<NoteThemeData> previewTheme;              // what is shown; absent until it is loaded

protected:
    void OnStart() override;
    Routine Initialize() override;
    std::string EventOnlyText() const override;
    Routine SelectCellRoutine(Ref<CharacterSelectCell> cell) override;
    Routine LoadPreview(Ref<CharacterSelectCell> cell) override { return LoadRecord(cell); }
    void OnPreviewCreated(Object& preview) override;

private:
    void ShowColors(const CharacterSelectCell& cell, bool hasNotes);
    void OnNoteColorChanged(Color color);
    Routine SaveOnceReleased();
    void Tint(Color color);

    Routine saving_;
};

}  // namespace game
