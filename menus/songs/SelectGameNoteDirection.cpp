#include "menus/songs/SelectGameNoteDirection.h"

#include "common/AdvertOffers.h"
#include "content/LevelController.h"
#include "content/ModeTraits.h"
#include "core/analytics/GameEventTrackers.h"
#include "engine/objects/Describe.h"
#include "menus/songs/SongUI.h"

namespace game {

void SelectGameNoteDirection::Init(Shared<Song> song, SongUI& songUI) {
    song_ = std::move(song);
    songUI_ = songUI;
    object().SetActive(song_->hasNoteUpMode && TraitsOf(songUI.gameMode).otherDirection);
    Refresh();
}

bool SelectGameNoteDirection::IsNoteUpFor(const Song& song, GameMode mode) {
    const auto& chosen = LevelController::ins->noteDirections;
    const auto direction = chosen.find(song.id);
    return direction != chosen.end() && direction->second == NoteDirection::DOWN_TO_UP && song.CanPlayNoteUp(mode);
}

void SelectGameNoteDirection::SelectGameNoteDown() { Select(NoteDirection::UP_TO_DOWN); }

void SelectGameNoteDirection::SelectGameNoteUp() {
    const GameMode mode = songUI_->gameMode;
    if (song_->IsNoteUpUnlocked(mode)) return Select(NoteDirection::DOWN_TO_UP);
    WatchAdvert([self = Ref(this), song = song_, mode] {
        song->UnlockNoteUp(mode);
        if (self && self->song_->id == song->id) self->Select(NoteDirection::DOWN_TO_UP);
        GameEventTrackers::Instance().customGameEvent.OnCustomEvent("SelectGameNoteDirection:Unlock:" + song->id);
    });
}

void SelectGameNoteDirection::SwapGameNote() {
    IsNoteUpFor(*song_, songUI_->gameMode) ? SelectGameNoteDown() : SelectGameNoteUp();
}

void SelectGameNoteDirection::Select(NoteDirection direction) {
    LevelController::ins->noteDirections[song_->id] = direction;
    Refresh();
}

void SelectGameNoteDirection::Refresh() {
    const GameMode mode = songUI_->gameMode;
    const bool isUp = IsNoteUpFor(*song_, mode);
    if (const auto& best = songUI_->highScore) {
        best->RefreshInfo(isUp ? TraitsOf(mode).otherDirection.value_or(mode) : mode, song_->id);
    }
    tabNoteDown->setActive(!isUp);
    tabNoteUp->setActive(isUp);
    iconNoteUpLock->SetActive(!song_->IsNoteUpUnlocked(mode));
}

DESCRIBE(SelectGameNoteDirection, BASE(Component) FIELDS(tabNoteUp, tabNoteDown, iconNoteUpLock)
                                      HANDLERS(SelectGameNoteDown, SelectGameNoteUp, SwapGameNote))

}  // namespace game
