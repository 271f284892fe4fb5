#include "menus/looks/CharacterSelect.h"

#include "battle/characters/Character.h"
#include "battle/effects/TouchEffect.h"
#include "battle/hud/HealthBar.h"
#include "battle/hud/TextScoreBonusEffect.h"
#include "battle/stage/MapData.h"
#include "common/AdvertOffers.h"
#include "common/PlayerInfoController.h"
#include "common/SceneController.h"
#include "content/loading/ObjectSource.h"
#include "content/profile/PlayerDataStore.h"
#include "content/profile/PlayerSaveData.h"
#include "content/profile/ServiceRegistry.h"
#include "core/GameConstants.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "engine/services/Analytics.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"
#include "menus/looks/CharacterVoiceButton.h"
#include "online/AdsManager.h"
#include "ui/ShowAnimation.h"
#include "ui/ToastManager.h"

namespace game {
namespace {

constexpr int previewTempo = 100;  // beats a minute

IPlayerDataStore& Choices() { return ServiceRegistry::Instance().UserDataStorage(); }

void Show(const Ref<Object>& part, bool isShown) {
    if (part) part->SetActive(isShown);
}

}  // namespace

// --- Open and closed

void CharacterSelect::Open(Action next) {
    if (next) nextAction_ = std::move(next);
    if (nextButton) nextButton->object().SetActive(true);
    Open();
}

void CharacterSelect::Open() {
    tabCharacter->setActive(true);
    object().SetActive(true);
    InitializeOnce();
    for (const Ref<Object>& other : listDisable) Show(other, false);
}

void CharacterSelect::Close() {
    object().SetActive(false);
    if (AdsManager::ins) AdsManager::ins->ShowAdsAndLoading(false, {}, {});
    for (const Ref<Object>& other : listDisable) Show(other, true);
}

void CharacterSelect::OnStart() {
    if (!nextButton) return;
    nextButton->onClick.Add(*this, [this] {
        if (nextAction_) nextAction_();
    });
}

void CharacterSelect::OnEnable() {
    if (guideText) guideText->text.clear();
    Show(tCharacterShow, true);
    if (!isInitialized_) return InitializeOnce();
    if (const auto last = std::exchange(lastCellSelected, nullptr)) OnCellClick(*last);
}

void CharacterSelect::OnDisable() {
    Show(tCharacterShow, false);
    if (imgCharacterAvatar) imgCharacterAvatar->object().SetActive(false);
}

// Cells come into sight a little early: the list moves only after this.
void CharacterSelect::OnLateFrame() {
    if (!scrollRect) return;
    const float left = scrollRect->object().LocalRect().x, right = left + scrollRect->object().Size().x;
    for (const auto& child : tParentIcon->Children()) {
        const auto cell = child->Get<CharacterSelectCell>();
        if (!cell || !cell->face) continue;
        const float width = child->Size().x, x = tParentIcon->LocalPosition().x + child->LocalPosition().x;
        cell->face->SetActive(x + 2 * width > left && x - 2 * width < right);
    }
}

// Both the activation and Open ask for it. One that was stopped or has failed begins anew.
void CharacterSelect::InitializeOnce() {
    if (isInitialized_ || !initialization_.IsDone()) return;
    initialization_ = StartRoutine(Initialize());
}

Routine CharacterSelect::Initialize() {
    isInitialized_ = true;
    for (const std::string& id : listSpriteDefault) PlayerSaveData::SetItemUnlocked(selectId, id, 1);
    UpdateState();
    OnSelectLastCell();
    auto first = tParentIcon->GetInChildren<CharacterSelectCell>();
    if (!currentCell && first) OnCellClick(*first);  // what was chosen is gone, perhaps only until the next download
    if (scrollRect && scrollRect->position.x != 0) Tween(scrollRect, &ScrollArea::position, &Vector2::x, 0, 1);
    co_return;
}

void CharacterSelect::ClearCells() { tParentIcon->DestroyChildrenNow(); }

CharacterSelectCell& CharacterSelect::AddCell(const Template& model) {
    auto& cell = *Instantiate(model.Root(), tParentIcon.Get()).Get<CharacterSelectCell>();
    cell.BGSelect = *this;
    return cell;
}

// --- Which one is in use

std::string CharacterSelect::InUseId() const {
    const std::string_view byDefault = listSpriteDefault.empty() ? std::string_view() : listSpriteDefault.front();
    return Choices().GetInUseId(selectId, byDefault);
}

void CharacterSelect::UpdateState() {
    for (const auto& child : tParentIcon->Children()) {
        auto cell = child->IsActive() ? child->Get<CharacterSelectCell>() : nullptr;
        if (cell) UpdateStateCell(*cell);
    }
}

void CharacterSelect::UpdateStateCell(CharacterSelectCell& cell) {
    const std::string& id = cell.characterModel;
    const bool isSelected = currentCell && currentCell->characterModel == id;
    cell.UpdateStatus(!PlayerSaveData::IsItemUnlocked(selectId, id), isSelected, InUseId() == id);
    if (cell.isInUse && !currentCell) currentCell = cell;
}

void CharacterSelect::UseCell(CharacterSelectCell& cell) {
    const std::string before = InUseId();
    Choices().SetInUseId(selectId, cell.characterModel);
    if (before != cell.characterModel) onCharacterChange.Raise();
    Preferences::Save();  // players stay on this screen for long
    UpdateState();
    ShowButtons(cell, !cell.canUnlockByAds, true);
}

void CharacterSelect::ShowButtons(const CharacterSelectCell& cell, bool isForAds, bool isForCoins) {
    Show(gButtonUse, !cell.isLock && !cell.isInUse);
    Show(gButtonUnlockAds, cell.isLock && cell.coin < 1 && isForAds);
    Show(gButtonUnlockCoin, cell.isLock && cell.coin > 0 && isForCoins);
    Show(gInUse, !cell.isLock && cell.isInUse);
}

void CharacterSelect::Reset() {
    Choices().ClearInUseId(selectId);
    UpdateState();
}

void CharacterSelect::OnPreviewUse() {
    if (!currentCell) return;
    UseCell(*currentCell);
    Analytics::Design("Game:" + selectId + "CharacterSelect:" + currentCell->characterModel, 1);
}

// --- Opening one for good

void CharacterSelect::OnPreviewUnlockWithAds() {
    if (!currentCell || UseWhatIsOpen()) return;
    if (!currentCell->eventId.empty()) {
        if (!Scenes::Find<SceneController>()) return Log::Error("NOT FOUND SceneController in scene");
        return SceneController::OfScene().LoadScene(currentCell->eventId);
    }
    // By the time when the advert is over, the player may look at another one, or have left.
    WatchAdvert([screen = Ref(*this), prefix = selectId, id = currentCell->characterModel] {
        StoreUnlocked(prefix, id);
        if (!screen) return;
        screen->UpdateState();
        if (screen->currentCell && screen->currentCell->characterModel == id) screen->UnlockSelected();
    });
}

void CharacterSelect::OnUnlockWithCoin() {
    if (!currentCell || UseWhatIsOpen()) return;
    const int price = currentCell->coin;
    if (PlayerSaveData::GetCoin() < price) return ToastManager::Tell("Not enough coin!");
    PlayerSaveData::SubtractCoin(price);
    StoreUnlocked(selectId, currentCell->characterModel);
    PlayerInfoController::Instance().UpdatePlayerCoin();
    Analytics::Resource(ResourceFlow::Sink, "Coin", static_cast<float>(price), "BonusCoin",
                        "UnlockCharacter" + currentCell->characterModel);
    UnlockSelected();
}

// Whatever else has opened the current one meanwhile, it costs nothing more.
bool CharacterSelect::UseWhatIsOpen() {
    const bool isOpen = PlayerSaveData::IsItemUnlocked(selectId, currentCell->characterModel);
    if (isOpen) UseCell(*currentCell);
    return isOpen;
}

void CharacterSelect::StoreUnlocked(const std::string& prefix, const std::string& id) {
    PlayerSaveData::SetItemUnlocked(prefix, id, 1);
    Preferences::Save();  // the player has paid for it
    Analytics::Design("Game:" + prefix + "CharacterUnlock:" + id, 1);
}

void CharacterSelect::UnlockSelected() {
    UseCell(*currentCell);
    onUnlock.Raise();
}

// --- Looking at one

void CharacterSelect::OnSelectLastCell() {
    if (!currentCell) return;
    OnCellClick(*currentCell);
    UseCell(*currentCell);
}

void CharacterSelect::OnCellClick(CharacterSelectCell& cell) {
    StopRoutine(selectRoutine_);
    if (tCharacterShow) tCharacterShow->DestroyChildrenNow();
    selectRoutine_ = StartRoutine(SelectCellRoutine(cell));
}

Routine CharacterSelect::SelectCellRoutine(Ref<CharacterSelectCell> cell) {
    currentCell = lastCellSelected = cell;
    UpdateState();
    ShowDetails(*cell);
    co_yield ShowPreview(cell);
}

void CharacterSelect::ShowDetails(const CharacterSelectCell& cell) {
    Show(gButtonVoice, false);
    const bool canGetIt = cell.canUnlockByAds || !cell.eventId.empty();
    ShowButtons(cell, canGetIt, cell.eventId.empty());
    gButtonUnlockAds->GetInChildren<Text>(Search::IncludeInactive)->text =
        Translated(cell.eventId.empty() ? "FREE" : "EVENT");
    gButtonUnlockAds->Find("InUse")->SetActive(cell.eventId.empty());
    tCoinNumber->text = std::to_string(cell.coin);
    tName->text = Translated(cell.characterName);
    tDescription->text = Translated(cell.characterDescription);
    if (guideText) guideText->text = canGetIt || !cell.isLock ? "" : EventOnlyText();
}

Routine CharacterSelect::ShowPreview(Ref<CharacterSelectCell> cell) {
    Resources::ReleaseUnused();
    co_yield NextFixedStep{};
    Ref<Object> preview;
    Routine load = LoadPreview(cell);
    while (load.Advance()) {
        if (const auto* placed = load.Current<Ref<Object>>()) {
            preview = *placed;  // and is made ready before anybody sees it
        } else {
            co_yield load.Current();
        }
    }
    if (!preview) co_return;

    LetDance(*preview);
    if (const auto character = preview->Get<Character>()) {
        preview->scale = Vector3(character->characterSelectionScale);
        if (gButtonVoice && character->HasVoiceData()) {
            gButtonVoice->SetActive(true);
            gButtonVoice->GetInChildren<CharacterVoiceButton>()->Enable(cell->CharacterResource());
        }
    }
    if (const auto stage = preview->Get<MapData>()) {
        for (const Ref<Character>& singer : {stage->myPlayer, stage->girlFriendPlayer, stage->opPlayer}) {
            if (singer) singer->object().SetActive(false);
        }
    }
    if (auto bar = preview->Get<HealthBar>()) bar->Init();
    if (isResetPosition) preview->SetLocalPosition({0, 0, 0});
    preview->rotation = {0, 0, 0};
    preview->scale = preview->scale * customScale;
    OnPreviewCreated(*preview);
    co_yield Animate(preview);
}

// Everything on it that moves with the beat.
void CharacterSelect::LetDance(Object& preview) {
    const Ref<BPMTick> ticker = beat ? *beat : preview.Add<BPMTick>();
    if (!beat) ticker->bpm = previewTempo;
    std::erase(ticker->listTick, nullptr);  // the one before
    for (const auto* part : preview.GetAllInChildren<Component>(Search::IncludeInactive)) ticker->Add(&part->object());
}

Routine CharacterSelect::Animate(Ref<Object> preview) {
    if (auto words = preview->Get<TextScoreBonusEffect>()) words->Preview();
    while (auto splash = preview ? preview->Get<TouchEffect>() : nullptr) {
        splash->Play(Random::Range(0, 4));
        co_yield Seconds(1.5f);
    }
}

Routine CharacterSelect::LoadPreview(Ref<CharacterSelectCell> cell) {
    const std::string path = prefabFolder + "/" + cell->characterModel;
    Shared<Template> found;
    if (isLoadAsync) {
        const auto load = Resources::LoadInBackground<Template>(path);
        co_yield load;
        found = load->Result();
    } else {
        found = Resources::Load<Template>(path);
    }
    if (!found) {
        Log::Error(
            "Character selection khong ton tai trong Resources/{0}. Kiem tra lai id cua nhan vat trong "
            "CharacterSelectCell->characterModel",
            prefabFolder);
        co_return;
    }
    co_yield Ref(PlacePreview(found->Root()));
}

Routine CharacterSelect::LoadRecord(Ref<CharacterSelectCell> cell) {
    const Shared<CharacterResource> record = cell->CharacterResource();
    ShowAvatar(cell.Get());
    const bool isOffered = GameConstants::SHOW_CHARACTER_DOWNLOAD_BUTTON > 0 && record->IsDownloaded();
    if (cell->isLock && isShowAvatarWhenLocked && !isOffered) co_return;

    // Nobody pays for what may never come.
    const auto hideOffer = [&] { ShowButtons(*cell, !cell->eventId.empty(), false); };
    if (!record->IsDownloaded()) hideOffer();
    bool isThere = false;
    Routine load = record->LoadModel(*this);
    while (load.Advance()) {
        const auto* loaded = load.Current<LoadedObjectResult>();
        const auto model = loaded ? loaded->Get<Template>() : nullptr;
        if (!model) {
            co_yield load.Current();
            continue;
        }
        isThere = true;
        ShowAvatar(nullptr);
        if (cell) ShowDetails(*cell);
        if (cell && cell->downloadButton) cell->downloadButton->object().SetActive(false);
        co_yield Ref(PlacePreview(model->Root()));
    }
    if (isThere || !cell) co_return;
    hideOffer();
    tDescription->text = Translated("This can't be shown right now. Try again later!");
}

// Only what takes long to load is waited for with a picture: it would flash up before the rest.
void CharacterSelect::ShowAvatar(const CharacterSelectCell* cell) {
    if (!imgCharacterAvatar) return;
    Tweens::Kill(imgCharacterAvatar);
    if (cell) {
        imgCharacterAvatar->sprite = cell->sprite;
        imgCharacterAvatar->color.a = 0;
        Fade(imgCharacterAvatar, 1, 0.2f).After(0.5f);
    }
    imgCharacterAvatar->keepAspect = true;
    imgCharacterAvatar->object().SetActive(cell);
    tCharacterShow->SetActive(!cell);
}

// It is there at once: an entrance of its own would hide it first.
Object& CharacterSelect::PlacePreview(const Object& original) {
    Object& wings = Object::Create("Wings", tCharacterShow.Get());
    wings.SetActive(false);
    Object& preview = Instantiate(original, &wings);
    if (auto entrance = preview.Get<ShowAnimation>()) entrance->DestroyNow();
    preview.SetParent(tCharacterShow.Get(), false);
    preview.SetActive(true);
    wings.DestroyNow();
    preview.rotation = {0, 0, 0};
    preview.SetLocalPosition(isResetPosition ? Vector3{0, 0, 0} : original.position);
    return preview;
}

DESCRIBE(CharacterSelect,
         BASE(Component)
             FIELDS(selectId, listSpriteDefault, onCharacterChange, onUnlock, prefabFolder, isLoadAsync,
                    isResetPosition, customScale, tParentIcon, tCharacterShow, gButtonUse, gButtonUnlockAds,
                    gButtonUnlockCoin, gInUse, gButtonVoice, tCoinNumber, tName, tDescription, guideText,
                    imgCharacterAvatar, isShowAvatarWhenLocked, scrollRect, tabCharacter, listDisable, nextButton, beat)
                 HANDLERS(Close, OnSelectLastCell, Reset, OnPreviewUse, OnPreviewUnlockWithAds, OnUnlockWithCoin)
                     HANDLER(Open, void()))

}  // namespace game
