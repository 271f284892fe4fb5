#include "menus/songs/SongOptionPopup.h"

#include "common/AdvertOffers.h"
#include "common/SceneController.h"
#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "content/profile/PlayerSaveData.h"
#include "core/analytics/GameEventTrackers.h"
#include "core/text/TextTranslator.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Preferences.h"
#include "menus/home/ModeSelectController.h"
#include "menus/songs/SongFaces.h"
#include "ui/ImageUtil.h"

namespace game {

void SongOptionPopup::Show(Shared<Song> song, GameMode gameMode) {
    song_ = std::move(song);
    gameMode_ = gameMode;
    SetupForSong();
    container->SetActive(true);
}

void SongOptionPopup::Hide() { container->SetActive(false); }

void SongOptionPopup::SetupForSong() {
    songName->text = song_->songName;
    const auto show = [this](Image& image, const Shared<Sprite>& icon) {
        image.sprite = icon ? icon : noIcon;
        ImageUtil::FitHeightToSprite(image);
    };
    const SongFaces faces = SongFaces::Of(*song_);
    for (const auto& image : {character1Enable, character1Disable}) show(*image, faces.player);
    for (const auto& image : {character2Enable, character2Disable}) show(*image, faces.opponent);
    noteDirection->SetActive(song_->hasNoteUpMode && TraitsOf(gameMode_).otherDirection);
    buttonStory->SetActive(!song_->isFreePlayOnly);
    songPart->SetSong(*song_);
    selectMode->onValueChanged = [this] { Refresh(); };
    OnResetAll();
}

// --- The choices

void SongOptionPopup::OnResetAll() {
    chosen_ = {};
    selectMode->SetDifficulty(DifficultMode::normal);
    startTime->text.clear();
    endTime->text.clear();
    Refresh();
}

void SongOptionPopup::OnSelectCharacter1() { Choose(&PlayOptions::isSwapCharacter, false); }
void SongOptionPopup::OnSelectCharacter2() { Choose(&PlayOptions::isSwapCharacter, true); }
void SongOptionPopup::OnSelectNoteDown() { Choose(&PlayOptions::isNoteUp, false); }
void SongOptionPopup::OnSelectNoteUp() { Choose(&PlayOptions::isNoteUp, true); }
void SongOptionPopup::OnSelectBotPlay() { Choose(&PlayOptions::isBotPlay, !chosen_.isBotPlay); }
void SongOptionPopup::OnStartEndTimeValueChanged() { Refresh(); }

void SongOptionPopup::Choose(bool PlayOptions::* option, bool value) {
    chosen_.*option = value;
    Refresh();
}

void SongOptionPopup::Refresh() {
    character1Enable->object().SetActive(!chosen_.isSwapCharacter);
    character2Enable->object().SetActive(chosen_.isSwapCharacter);
    noteDownEnable->SetActive(!chosen_.isNoteUp);
    noteUpEnable->SetActive(chosen_.isNoteUp);
    botPlayEnable->SetActive(chosen_.isBotPlay);

    const bool isOpen = !HasCustomOptions() || PlayerSaveData::GetSongOption(gameMode_, song_->id);
    buttonPlay->SetActive(isOpen);
    buttonPlayByAds->SetActive(!isOpen);
    guideText->text = isOpen ? "" : Translated("Watch an ads to unlock all feature!");
}

bool SongOptionPopup::HasCustomOptions() const {
    return chosen_.isSwapCharacter || chosen_.isNoteUp || chosen_.isBotPlay || !startTime->text.empty() ||
           !endTime->text.empty() || selectMode->currentDifficultMode != DifficultMode::normal;
}

// --- The play

PlayOptions SongOptionPopup::Options() const {
    PlayOptions options = chosen_;
    options.startTime = SongPart::SecondsIn(*startTime);
    options.endTime = SongPart::SecondsIn(*endTime);
    options.isCustom = HasCustomOptions();
    return options;
}

void SongOptionPopup::Play() {
    const auto start = [song = song_, mode = gameMode_, options = Options()](Shared<WayOut> way) {
        StartFreePlay(mode, *song, options, std::move(way));
    };
    PrepareFreePlay(song_, selectMode->currentDifficultMode, start);
}

void SongOptionPopup::PlayWithAds() {
    const auto watch = [=, popup = Ref(*this), song = song_, mode = gameMode_, options = Options()](auto way) {
        WatchAdvert([=] {
            PlayerSaveData::SetSongAdsWatched(mode, song->id, PlayerSaveData::GetSongAdsWatched(mode, song->id) + 1);
            PlayerSaveData::SetSongOption(mode, song->id, 1);
            Preferences::Save();  // the player has watched an advert for it
            if (popup) StartFreePlay(mode, *song, options, way);
            GameEventTrackers::Instance().customGameEvent.OnCustomEvent(std::string(TraitsOf(mode).advertEvent) +
                                                                        song->id);
        });
    };
    PrepareFreePlay(song_, selectMode->currentDifficultMode, watch);
}

void SongOptionPopup::OpenStoryMode() {
    const auto way = TakeWayOut();
    if (!way) return;
    LevelController& level = *LevelController::ins;
    level.SetGameMode(GameMode::StoryMode);  // first: the week of another mode is forgotten
    level.currentWeek = song_->week;
    const std::string& scene = sceneNames().SCENE_MODE_SELECT;
    SceneController::OpenWith(scene, ModeSelectController::SUBSCENE_STORY_MODE);
    way->Cover();
    way->Open(scene);
}

DESCRIBE(SongOptionPopup,
         BASE(Component)
             FIELDS(container, songName, character1Enable, character1Disable, character2Enable, character2Disable,
                    noIcon, noteDirection, noteUpEnable, noteDownEnable, selectMode, songPart, startTime, endTime,
                    botPlayEnable, buttonPlay, buttonPlayByAds, guideText, buttonStory)
                 HANDLERS(Hide, OnSelectCharacter1, OnSelectCharacter2, OnSelectNoteDown, OnSelectNoteUp,
                          OnSelectBotPlay, OnStartEndTimeValueChanged, OnResetAll, Play, PlayWithAds, OpenStoryMode))

}  // namespace game
