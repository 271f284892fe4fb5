#include "menus/looks/CharacterSelectCell.h"

#include "content/delivery/DownloadManager.h"
#include "core/GameConstants.h"
#include "engine/objects/Describe.h"
#include "menus/looks/CharacterSelect.h"

namespace game {

void CharacterSelectCell::OnStart() {
    if (sprite) image->sprite = sprite;
    if (!BGSelect) BGSelect = object().GetInParents<CharacterSelect>();
}

void CharacterSelectCell::Show(const Shared<game::CharacterResource>& record) {
    characterResource_ = record;
    characterModel = record->Id();
    sprite = record->Icon();
    canUnlockByAds = record->CanUnlockByAds();
    eventId = Scenes::Exists(record->eventId) ? record->eventId : "";  // the list may be newer than the game
    if (!record->displayName.empty()) characterName = record->displayName;
    if (!record->description.empty()) characterDescription = record->description;
    if (record->coin >= 0) coin = GameConstants::IS_COIN_SYSTEM_ENABLED >= 1 ? record->coin : 0;
    if (!record->eventId.empty()) coin = 0;  // nobody can buy what an event gives away
    ShowDownload();
}

Shared<CharacterResource> CharacterSelectCell::CharacterResource() const {
    return characterResource_ ? characterResource_ : EmptyCharacterResource::Default();
}

void CharacterSelectCell::OnClick() { BGSelect->OnCellClick(*this); }

// --- Its download

void CharacterSelectCell::ShowDownload() {
    if (!downloadButton) return;
    const DownloadManager* downloads = DownloadManager::instance.Get();
    const bool isOffered =
        GameConstants::SHOW_CHARACTER_DOWNLOAD_BUTTON >= 1 && downloads && !characterResource_->IsDownloaded();
    downloadButton->object().SetActive(isOffered);
    downloadButton->iconLoading->SetActive(isOffered && downloads->IsDownloadingCharacter(*characterResource_));
}

void CharacterSelectCell::OnClickDownloadButton() {
    if (!DownloadManager::instance) return;
    downloadButton->iconLoading->SetActive(true);
    DownloadManager::instance->DownloadCharacter(
        characterResource_,
        [cell = Ref(*this)](auto) {
            if (cell) cell->downloadButton->object().SetActive(false);
        },
        [cell = Ref(*this)](auto) {
            if (cell) cell->downloadButton->iconLoading->SetActive(false);
        });
}

DESCRIBE(CharacterSelectCell,
         BASE(MarkedCell) FIELDS(BGSelect, characterModel, sprite, characterName, characterDescription, coin, eventId,
                                 canUnlockByAds, image, downloadButton, face) HANDLERS(OnClick, OnClickDownloadButton))

}  // namespace game
