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

void SelectGameNoteDirection::SelectGameNoteDown() { Select(NoteDirection::UP_TO_DOWN); }

void SelectGameNoteDirection::SelectGameNoteUp() {
    const GameMode mode = songUI_->gameMode;
    if (song_->IsNoteUpUnlocked(mode)) return Select(NoteDirection::DOWN_TO_UP);
    WatchAdvert([self = Ref(this), song = song_, mode] {
        song->UnlockNoteUp(mode);
        LevelController::ins->noteDirections[song->id] = NoteDirection::DOWN_TO_UP;
        if (self) self->Refresh();  // it may show another song by now
        GameEventTrackers::Instance().customGameEvent.OnCustomEvent("SelectGameNoteDirection:Unlock:" + song->id);
    });
}

void SelectGameNoteDirection::SwapGameNote() { IsNoteUp() ? SelectGameNoteDown() : SelectGameNoteUp(); }

bool SelectGameNoteDirection::IsNoteUp() const { return TraitsOf(ModeFor(*song_, songUI_->gameMode)).isNoteUp; }

void SelectGameNoteDirection::Select(NoteDirection direction) {
    LevelController::ins->noteDirections[song_->id] = direction;
    Refresh();
}

void SelectGameNoteDirection::Refresh() {
    const GameMode listed = songUI_->gameMode, played = ModeFor(*song_, listed);
    const bool isNoteUp = TraitsOf(played).isNoteUp;
    if (const auto& best = songUI_->highScore) best->RefreshInfo(played, song_->id);
    tabNoteDown->setActive(!isNoteUp);
    tabNoteUp->setActive(isNoteUp);
    iconNoteUpLock->SetActive(!song_->IsNoteUpUnlocked(listed));
}

DESCRIBE(SelectGameNoteDirection, BASE(Component) FIELDS(tabNoteUp, tabNoteDown, iconNoteUpLock)
                                      HANDLERS(SelectGameNoteDown, SelectGameNoteUp, SwapGameNote))

}  // namespace game
