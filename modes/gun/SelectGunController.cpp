#include "modes/gun/SelectGunController.h"

#include "common/AdvertOffers.h"
#include "content/profile/PlayerSaveData.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"
#include "modes/gun/GunController.h"

namespace game {

void SelectGunController::Show() {
    object().SetActive(true);
    if (!std::exchange(isLoaded_, true)) LoadGuns();
}
void SelectGunController::Hide() { object().SetActive(false); }

void SelectGunController::LoadGuns() {
    for (const Shared<Template>& gun : gunsConfig->listGuns) {
        const auto& model = *gun->Root().Get<GunController>();
        Object& shown = Instantiate(*model.gunTrans, container.Get());
        shown.name = model.gunID;
        shown.position = {};
        shown.scale = {1, 1, 1};
        shown.SetActive(false);
        if (model.gunID == PlayerSaveData::GetCurrentGunId()) currentIndex_ = static_cast<int>(listGuns_.size());
        listGuns_.emplace_back(shown);
    }
    ShowGun(currentIndex_);
}

void SelectGunController::NextGun() { ShowGun(currentIndex_ + 1); }
void SelectGunController::PrevGun() { ShowGun(currentIndex_ - 1); }

void SelectGunController::ShowGun(int index) {
    if (listGuns_.empty()) return;
    const int count = static_cast<int>(listGuns_.size());
    listGuns_[static_cast<std::size_t>(currentIndex_)]->SetActive(false);
    currentIndex_ = (index + count) % count;
    Object& shown = *listGuns_[static_cast<std::size_t>(currentIndex_)];
    shown.SetActive(true);
    const bool isChosen = shown.name == PlayerSaveData::GetCurrentGunId();
    btnSelectGun->SetActive(!isChosen);
    guideText->text = Translated(isChosen ? "You are selected this gun" : "Watch an ads to try this gun");
}

void SelectGunController::SelectGun() {
    if (listGuns_.empty()) return;
    WatchAdvert([list = Ref(this)] {
        if (list) list->OnGunAdWatched();
    });
}

void SelectGunController::OnGunAdWatched() {
    PlayerSaveData::SetCurrentGunId(listGuns_[static_cast<std::size_t>(currentIndex_)]->name);
    Preferences::Save();  // the player has watched an advert for it
    ShowGun(currentIndex_);
}

DESCRIBE(GunsConfig, BASE(Asset) FIELDS(listGuns))
DESCRIBE(SelectGunController, BASE(Component) FIELDS(gunsConfig, container, btnSelectGun, guideText)
                                  HANDLERS(Show, Hide, NextGun, PrevGun, SelectGun))

}  // namespace game
