#pragma once

#include "engine/storage/Template.h"
#include "menus/looks/CharacterSelect.h"
#include "menus/looks/MapSelectCell.h"

namespace game {

// Lets the player choose a stage for the next song. Those are large, and perhaps still to be downloaded: a card stands
// for a stage until the player wants to see it.
class MapSelect : public CharacterSelect {
public:
    Ref<Object> previewContainer;  // the card, with
    Ref<Image> iconChar;           // who sings there, and
    Ref<Text> textInfo;
    Ref<Object> buttonPreview;
    Shared<Template> mapSelectCellPrefab;

    void OnCellClick(CharacterSelectCell& cell) override;
    void PreviewMap();  // shows the stage itself

protected:
    Routine Initialize() override;
    Routine LoadPreview(Ref<CharacterSelectCell> cell) override;
    std::string EventOnlyText() const override;

private:
    void AddMapCell(const Song& song);
    void ShowCard(bool isShown, const CharacterSelectCell& cell);

    bool isStageWanted_ = false;
};

}  // namespace game
