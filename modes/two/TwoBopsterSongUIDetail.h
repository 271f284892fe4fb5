#pragma once

#include "engine/interface/Image.h"
#include "modes/two/TwoBopsterSongUI.h"

namespace game {

// Asks which singer the person at the lower edge of the screen plays; the other one is for who sits opposite. Each
// picture faces its player. The answer holds for all songs, until another one is given.
class TwoBopsterSongUIDetail : public Component {
public:
    static inline Ref<TwoBopsterSongUIDetail> ins;  // in scenes that have one

    Ref<Object> container;
    Ref<Image> character1, character2;               // who sings the player's part, and the opponent
    Ref<Object> selectCharacter1, selectCharacter2;  // marks

    void Show(TwoBopsterSongUI& row, Shared<Song> song);
    void Hide();

    // --- Buttons; while a choice is left to chance, the others do nothing
    void SelectCharacter1();
    void SelectCharacter2();
    void SelectRandomCharacter();
    void PlaySong();

protected:
    void OnCreate() override { ins = this; }

private:
    void Select(bool isFirst);
    void ShowSelection();
    Routine Roulette();

    Ref<TwoBopsterSongUI> currentSongUI_;
    Shared<Song> song_;
    Routine roulette_;
};

}  // namespace game
