#include "menus/songs/SongUI.h"

#include "common/AdvertOffers.h"
#include "common/SongUnlocks.h"
#include "content/GameStatic.h"
#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "content/delivery/AssetDeliveryDownload.h"
#include "content/delivery/DownloadManager.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/remote/RemoteConfig.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/services/Application.h"
#include "menus/songs/FreePlayStart.h"
#include "menus/songs/ListSongController.h"
#include "menus/songs/SongDiscAvatar.h"
#include "menus/songs/SongOptionPopup.h"

namespace game {
namespace {

void Show(const Ref<Object>& part, bool isShown) {
    if (part) part->SetActive(isShown);
}

void Write(const Ref<Text>& label, std::string text) {
    if (label) label->text = std::move(text);
}

// An advertised song without a link of its own has that of another one of its week.
std::string LinkOf(const Song& song) {
    if (!song.songAdsUrl.empty()) return song.songAdsUrl;
    if (const Shared<SongData>& adverts = LevelController::ins->songDataAds) {
        for (const Song& other : adverts->listSong) {
            if (other.weekId == song.weekId && !other.songAdsUrl.empty()) return other.songAdsUrl;
        }
    }
    return GameConstants::AD_SONG_FALLBACK_URL;
}

}  // namespace

// --- What it shows

// Remote values can come while the song is on show, and change what it costs.
void SongUI::OnCreate() {
    if (RemoteConfig::ins) RemoteConfig::ins->onRemoteConfigLoad.Add(*this, &SongUI::ShowPrice);
}

void SongUI::SetSong(std::string number, Shared<Song> shown, ListSongController* list) {
    SetInfo(std::move(number), shown, GameStatic::getHighScoreStar(shown->id),
            SongUnlocks::AdvertsRemaining(gameMode, *shown), PlayerSaveData::IsFavoriteSong(gameMode, shown->id),
            SongUnlocks::IsOpen(gameMode, *shown), SongUnlocks::AdvertPrice(*shown), list);
}

void SongUI::SetInfo(std::string number, Shared<Song> shown, int stars, int adsRemaining, bool favourite, bool unlocked,
                     int totalAds, ListSongController* list) {
    song = std::move(shown);
    songID = song->id;
    totalNumAdsToUnlock = totalAds;
    listSongController = list;
    if (list && list->selectMode) selectMode = list->selectMode;
    const bool isAdvert = song->songType == SongType::ADS;
    ShowTexts(std::move(number), (isAdvert ? "<color=#00FF00>[ADS]</color>" : "") + song->songName, song->singer);
    ShowStars(stars);
    if (favoriteStar) favoriteStar->setActive(favourite);
    ShowUnlockState(unlocked, adsRemaining);
    if (highScore) highScore->RefreshInfo(gameMode, songID);
    if (swapCharacterSelect) swapCharacterSelect->Init(song);
    if (selectGameNoteDirection) selectGameNoteDirection->Init(song, *this);
    ShowDownload();
}

void SongUI::SetInfo(std::string number, std::string name, std::string singer, int stars, std::string songId,
                     int adsRemaining, bool favourite, bool unlocked, int totalAds) {
    song = nullptr;
    songID = std::move(songId);
    totalNumAdsToUnlock = totalAds;
    ShowTexts(std::move(number), std::move(name), std::move(singer));
    ShowStars(stars);
    if (favoriteStar) favoriteStar->setActive(favourite);
    ShowUnlockState(unlocked, adsRemaining);
}

void SongUI::updateInfo(Shared<Song> shown) {
    song = std::move(shown);
    songID = song->id;
    ShowTexts("", song->songName, song->singer);
    ShowStars(GameStatic::getHighScoreStar(songID));
    const auto picture = SongDiscAvatar::ins ? SongDiscAvatar::ins->getAvatar(songID) : nullptr;
    if (avatar && picture) avatar->sprite = picture;
}

void SongUI::SetVoteNumber(int votes) {
    if (rankText) rankText->object().SetActive(false);
    numVoteTxt->object().SetActive(true);
    numVoteTxt->text = std::to_string(votes) + Translated(" Yêu cầu");
}

void SongUI::ShowTexts(std::string number, std::string name, std::string singer) {
    Write(indexTxt, std::move(number));
    Write(songNameTxt, std::move(name));
    Write(singerTxt, std::move(singer));
}

void SongUI::ShowStars(int count) {
    for (int i = 0; i < std::ssize(Stars); ++i) Stars[static_cast<std::size_t>(i)]->SetActive(i < count);
}

void SongUI::ShowUnlockState(bool unlocked, int adsRemaining) {
    const SongUnlockType price = song ? song->unlockType : SongUnlockType::BY_ADS;
    const bool isForAdverts = price == SongUnlockType::ALL || price == SongUnlockType::BY_ADS;
    const bool isForCoins = price == SongUnlockType::BY_COIN && GameConstants::IS_COIN_SYSTEM_ENABLED >= 1;
    Show(unlockGroup, unlocked);
    Show(songOption, unlocked);
    Show(iconLock, !unlocked);
    Show(unlockButton, !unlocked && isForAdverts);
    Show(unlockByCoinObject, !unlocked && isForCoins);
    if (favoriteStar) favoriteStar->object().SetActive(unlocked);
    if (tabHeader) tabHeader->object().SetActive(unlocked);
    if (mainBackground && backgroundColor.size() == 2) mainBackground->color = backgroundColor[unlocked];
    if (isForAdverts) Write(numAdsRemainText, Format("x{0}", adsRemaining));
    if (isForCoins) Write(numCoinNeedText, std::to_string(song->GetCoinUnlockPrice()));
}

void SongUI::ShowPrice() {
    if (song) ShowUnlockState(SongUnlocks::IsOpen(gameMode, *song), SongUnlocks::AdvertsRemaining(gameMode, *song));
}

// --- The way into a play

// What was chosen at the tap counts: the row may show another song by the time when the stage is there.
void SongUI::OnceStageIsThere(void (SongUI::*next)(Shared<Song>, Shared<WayOut>)) {
    if (!song) return Log::Error("Song :: {0} undefined!!!", songID);
    LevelController& level = *LevelController::ins;
    if (selectMode) level.chosenDifficulty = selectMode->currentDifficultMode;
    const bool isSwapped = swapCharacterSelect && swapCharacterSelect->isSwapCharacter;
    PrepareFreePlay(song, level.chosenDifficulty, [=, row = Ref(*this), song = song](Shared<WayOut> way) {
        if (!row) return;
        row->isSwapChosen = isSwapped;
        ((*row).*next)(song, way);
    });
}

void SongUI::Play() {
    if (song && song->songType == SongType::ADS) {
        const std::string link = LinkOf(*song);
        if (!link.empty()) Application::OpenAddress(link);
        return;
    }
    OnceStageIsThere(&SongUI::StartPlay);
}

void SongUI::StartPlay(Shared<Song> chosen, Shared<WayOut> way) {
    const bool isNoteUp = ModeFor(*chosen, gameMode) != gameMode;
    StartFreePlay(gameMode, *chosen, {.isNoteUp = isNoteUp, .isSwapCharacter = isSwapChosen}, std::move(way));
}

void SongUI::StartAfterAnswer(Shared<Song> asked) {
    const DifficultMode difficulty = LevelController::ins->chosenDifficulty;  // at the tap
    PrepareFreePlay(asked, difficulty, [row = Ref(*this), asked](Shared<WayOut> way) {
        if (row) row->SongUI::StartPlay(asked, way);
    });
}

// --- Locked songs

void SongUI::viewAdsToUnlock() { OnceStageIsThere(&SongUI::WatchAdToUnlock); }

// Each advert pays for one play, and all together for the song.
void SongUI::WatchAdToUnlock(Shared<Song> locked, Shared<WayOut> way) {
    WatchAdvert([row = Ref(*this), mode = gameMode, locked, way] {
        SongUnlocks::CountAdvert(mode, *locked);
        if (!row) return;
        row->ShowPrice();
        row->StartPlay(locked, way);
    });
}

void SongUI::OnClickUnlockByCoin() {
    if (song && SongUnlocks::HasCoinsFor(*song)) OnceStageIsThere(&SongUI::BuyWithCoins);
}

void SongUI::BuyWithCoins(Shared<Song> locked, Shared<WayOut>) {
    const bool isOpen = SongUnlocks::BuyWithCoins(gameMode, *locked);
    ShowPrice();
    if (isOpen && onBought) onBought();
}

// --- Beside the play

void SongUI::toggleLikeSong() {
    const bool isFavorite = !PlayerSaveData::IsFavoriteSong(gameMode, songID);
    if (favoriteStar) favoriteStar->setActive(isFavorite);
    PlayerSaveData::SetFavoriteSong(gameMode, songID, isFavorite);
}

void SongUI::OnClickCustomSongOptionPopup() {
    if (SongOptionPopup::ins) SongOptionPopup::ins->Show(song, gameMode);
}

void SongUI::ShowDownload() {
    if (!downloadButton) return;
    const DownloadManager* downloads = DownloadManager::instance.Get();
    const bool isOffered = GameConstants::SHOW_SONG_DOWNLOAD_BUTTON > 0 && downloads && !song->isIncludeInBuild &&
                           !AssetDeliveryDownload::Instance().IsDownloaded(*song);
    downloadButton->object().SetActive(isOffered);
    downloadButton->iconLoading->SetActive(isOffered && downloads->IsDownloadingSong(*song));
}

void SongUI::DownloadSong() {
    if (!DownloadManager::instance) return;
    downloadButton->iconLoading->SetActive(true);
    const auto isShown = [row = Ref(*this)](const Song& song) { return row && row->songID == song.id; };
    DownloadManager::instance->DownloadSong(
        song,
        [=, this](Shared<Song> done) {
            if (isShown(*done)) downloadButton->object().SetActive(false);
        },
        [=, this](Shared<Song> failed) {
            if (isShown(*failed)) downloadButton->iconLoading->SetActive(false);
        });
}

DESCRIBE(SongUI,
         BASE(CellView) FIELDS(gameMode, indexTxt, songNameTxt, singerTxt, numVoteTxt, rankText, Stars, highScore,
                               favoriteStar, unlockGroup, unlockButton, iconLock, unlockByCoinObject, songOption,
                               numAdsRemainText, numCoinNeedText, mainBackground, tabHeader, avatar, backgroundColor,
                               selectMode, swapCharacterSelect, selectGameNoteDirection, downloadButton)
             HANDLERS(Play, viewAdsToUnlock, OnClickUnlockByCoin, toggleLikeSong, OnClickCustomSongOptionPopup,
                      DownloadSong, ShowLeaderBoard))

}  // namespace game
