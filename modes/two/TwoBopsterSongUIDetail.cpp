#include "modes/two/TwoBopsterSongUIDetail.h"

#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "engine/base/Random.h"
#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"
#include "menus/songs/SongFaces.h"
#include "modes/two/Face.h"

namespace game {

void TwoBopsterSongUIDetail::Show(TwoBopsterSongUI& row, Shared<Song> song) {
    currentSongUI_ = row;
    song_ = std::move(song);
    const SongFaces faces = SongFaces::Of(*song_);
    ShowFace(*character1, faces.player);
    ShowFace(*character2, faces.opponent);
    ShowSelection();
    container->SetActive(true);
}

void TwoBopsterSongUIDetail::Hide() {
    StopRoutine(roulette_);
    container->SetActive(false);
}

void TwoBopsterSongUIDetail::SelectCharacter1() {
    if (roulette_.IsDone()) Select(true);
}
void TwoBopsterSongUIDetail::SelectCharacter2() {
    if (roulette_.IsDone()) Select(false);
}
void TwoBopsterSongUIDetail::SelectRandomCharacter() {
    if (roulette_.IsDone()) roulette_ = StartRoutine(Roulette());
}
void TwoBopsterSongUIDetail::PlaySong() {
    if (roulette_.IsDone() && currentSongUI_) currentSongUI_->StartPlaySong(song_);
}

void TwoBopsterSongUIDetail::Select(bool isFirst) {
    LevelController::ins->isSelectPlayer1 = isFirst;
    ShowSelection();
}

void TwoBopsterSongUIDetail::ShowSelection() {
    const bool isFirst = LevelController::ins->isSelectPlayer1;
    selectCharacter1->SetActive(isFirst);
    selectCharacter2->SetActive(!isFirst);
    character1->object().rotation.z = isFirst ? 0 : 180;
    character2->object().rotation.z = isFirst ? 180 : 0;
}

Routine TwoBopsterSongUIDetail::Roulette() {
    const int turns = Random::Range(15, 31);
    for (int turn = 0; turn < turns; ++turn) {
        Select(turn % 2 == 0);
        AudioManager2::Instance().PlaySFX("clickText");
        co_yield Seconds(GameConstants::LOADING_ANIM_TIME);
    }
    co_yield Seconds(GameConstants::LOADING_ANIM_TIME);
}

DESCRIBE(TwoBopsterSongUIDetail,
         BASE(Component) FIELDS(container, character1, character2, selectCharacter1, selectCharacter2)
             HANDLERS(Hide, SelectCharacter1, SelectCharacter2, SelectRandomCharacter, PlaySong))

}  // namespace game
