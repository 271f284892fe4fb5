/*
 * Lets the player look at stages in two steps: a tap on a cell shows its card, and PreviewMap
 * loads the stage itself. Both steps go through the base class's OnCellClick, and isStageWanted_
 * tells LoadPreview which of them is meant. The flag therefore has to be set before the click is
 * passed on. If no stage is found, LoadPreview takes the flag back and returns to the card.
 */
#include "menus/looks/MapSelect.h"

#include "content/LevelController.h"
#include "content/delivery/AssetDeliveryDownload.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "ui/ImageUtil.h"
#include "ui/ToastManager.h"

namespace game {

Routine MapSelect::Initialize() {
    ClearCells();
    for (const Shared<Song>& song : MapSelectCell::Maps()) AddMapCell(*song);
    co_yield CharacterSelect::Initialize();
}

void MapSelect::AddMapCell(const Song& song) {
    Instantiate(mapSelectCellPrefab->Root(), tParentIcon.Get()).Get<MapSelectCell>()->SetInfo(*this, song);
}

// --- Looking at one

void MapSelect::OnCellClick(CharacterSelectCell& cell) {
    // Without this, a second tap on the same cell would reset isStageWanted_ and put the card back
    // in place of the stage.
    if (lastCellSelected == &cell) return;
    // The default map skips the card: its first tap already asks for the stage.
    isStageWanted_ = cell.characterModel == MapSelectCell::DefaultMap().id;
    CharacterSelect::OnCellClick(cell);
}

void MapSelect::PreviewMap() {
    if (!currentCell) return ToastManager::Tell("Can not preview this map, please try again later!");
    // The exchange sets the flag and yields its old value, so a second press returns here instead
    // of loading the same stage again.
    if (std::exchange(isStageWanted_, true)) return;
    // The base version is called because the override above returns at once for the cell that is
    // already selected.
    CharacterSelect::OnCellClick(*currentCell);
}

Routine MapSelect::LoadPreview(Ref<CharacterSelectCell> cell) {
    ShowCard(!isStageWanted_, *cell);
    if (!isStageWanted_) co_return;

    Shared<Template> stage;
    if (isLoadAsync) {
        auto& delivery = AssetDeliveryDownload::Instance();
        auto song = LevelController::ins->GetSongOfAnyMode(cell->characterModel);
        // An id that belongs to no song is treated as the default map.
        if (!song) song = std::make_shared<Song>(MapSelectCell::DefaultMap());
        co_yield delivery.CheckAndDownloadMap(song, true, true);
        stage = delivery.GetMap(*song);
    } else {
        stage = Resources::Load<Template>(prefabFolder + "/" + cell->characterModel);
    }
    if (stage) {
        co_yield Ref(PlacePreview(stage->Root()));
        co_return;
    }

    Log::Error("Character selection khong ton tai trong Resources/{0}: {1}", prefabFolder, cell->characterModel);
    // With the flag down and the card back, the preview button works again for another try.
    isStageWanted_ = false;
    ShowCard(true, *cell);
}

void MapSelect::ShowCard(bool isShown, const CharacterSelectCell& cell) {
    iconChar->sprite = cell.image->sprite;
    ImageUtil::FitHeightToSprite(*iconChar);
    textInfo->text = cell.object().GetInChildren<Text>(Search::IncludeInactive)->text;
    previewContainer->SetActive(isShown);
    buttonPreview->SetActive(isShown);
}

std::string MapSelect::EventOnlyText() const { return Translated("This map is received from event only!"); }

DESCRIBE(MapSelect, BASE(CharacterSelect) FIELDS(previewContainer, iconChar, textInfo, buttonPreview,
                                                 mapSelectCellPrefab) HANDLERS(PreviewMap))

}  // namespace game
