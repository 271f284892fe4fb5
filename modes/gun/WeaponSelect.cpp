#include "modes/gun/WeaponSelect.h"

#include <algorithm>

#include "common/AdvertOffers.h"
#include "core/storage/SetAndSave.h"
#include "engine/objects/Describe.h"
#include "engine/services/Analytics.h"
#include "engine/storage/Preferences.h"
#include "engine/tween/Tween.h"
#include "online/AdsManager.h"

namespace game {
namespace {

constexpr const char* inUseKey = "InUseWeapon";
std::string UnlockKey(const std::string& id) { return "UnlockWeapon" + id; }

}  // namespace

void WeaponSelect::Open() {
    object().SetActive(true);
    if (std::exchange(isInitialized_, true)) return;
    for (const std::string& id : listDefault) Preferences::SetInt(UnlockKey(id), 1);
    UpdateState();
    if (selectedCell) OnWeaponUse(selectedCell.Get());
    if (scrollRect) Tween(scrollRect, &ScrollArea::position, &Vector2::x, 0, 1);
}

void WeaponSelect::Close() {
    object().SetActive(false);
    if (AdsManager::ins) AdsManager::ins->ShowAdsAndLoading(false, {}, {});
}

// --- Which one is in use

std::vector<WeaponSelectCell*> WeaponSelect::Cells() const {
    std::vector<WeaponSelectCell*> cells;
    for (const auto& child : tParentIcon->Children()) {
        auto cell = child->IsActive() ? child->Get<WeaponSelectCell>() : nullptr;
        if (cell) cells.push_back(cell);
    }
    return cells;
}

std::string WeaponSelect::InUseId() const {
    const auto cells = Cells();
    return Preferences::GetText(inUseKey, cells.empty() ? "" : cells.front()->GetId());
}

void WeaponSelect::UpdateState() {
    const std::string inUse = InUseId();
    const auto cells = Cells();
    const auto used = std::ranges::find(cells, inUse, &WeaponSelectCell::GetId);
    if (!selectedCell && used != cells.end()) selectedCell = **used;
    for (WeaponSelectCell* cell : cells) {
        const std::string id = cell->GetId();
        cell->UpdateStatus(Preferences::GetInt(UnlockKey(id), 0) == 0, selectedCell && selectedCell->GetId() == id,
                           id == inUse);
    }
}

Object* WeaponSelect::GetWeapon() const {
    if (selectedCell) return selectedCell->weaponModel.Get();
    const auto cells = Cells();
    const auto used = std::ranges::find(cells, InUseId(), &WeaponSelectCell::GetId);
    return used == cells.end() ? nullptr : (*used)->weaponModel.Get();
}

void WeaponSelect::OnCellClick(WeaponSelectCell& cell) {
    selectedCell = cell;
    UpdateState();
    ShowButtons();
}

void WeaponSelect::OnWeaponUse(WeaponSelectCell* cell) {
    if (cell) selectedCell = cell;
    if (!selectedCell) return;
    SetAndSave(inUseKey, selectedCell->GetId());
    UpdateState();
    ShowButtons();
}

void WeaponSelect::ShowButtons() {
    const WeaponSelectCell& cell = *selectedCell;
    if (tName) tName->text = cell.GetDisplayName();
    if (tCoinNumber) tCoinNumber->text = Format("{0}", cell.coin);
    gButtonUnlockAds->SetActive(cell.isLock && cell.coin < 1);
    gButtonUnlockCoin->SetActive(cell.isLock && cell.coin > 0);
    gButtonUse->SetActive(!cell.isLock && !cell.isInUse);
}

void WeaponSelect::OnPreviewUse() {
    if (!selectedCell) return;
    OnWeaponUse(nullptr);
    Analytics::Design("Game:WeaponSelect:" + selectedCell->GetId());
}

// --- Opening one for good

void WeaponSelect::OnPreviewUnlockWithAds() {
    if (!selectedCell) return;
    WatchAdvert([list = Ref(this), cell = selectedCell] {
        if (list && cell) list->OnCellUnlock(cell.Get(), true);
    });
}

void WeaponSelect::OnCellUnlock(WeaponSelectCell* cell, bool useNow) {
    if (!cell) cell = selectedCell.Get();
    if (!cell) return;
    Preferences::SetInt(UnlockKey(cell->GetId()), 1);
    Preferences::Save();  // the player has watched an advert for it
    useNow ? OnWeaponUse(cell) : UpdateState();
    Analytics::Design("Game:WeaponUnlock:" + cell->GetId(), 1);
}

DESCRIBE(WeaponSelect, BASE(Component) FIELDS(listDefault, tParentIcon, tWeaponShow, gButtonUse, gButtonUnlockAds,
                                              gButtonUnlockCoin, tCoinNumber, tName, scrollRect)
                           HANDLERS(Open, Close, OnPreviewUse, OnPreviewUnlockWithAds, OnUnlockWithCoin))

}  // namespace game
