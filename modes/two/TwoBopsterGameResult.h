#pragma once

#include "engine/interface/Image.h"
#include "engine/interface/Text.h"
#include "engine/objects/Object.h"
#include "modes/two/TwoPlayerMatch.h"

namespace game {

// How one of the two did, for the half of the screen in front of them.
class TwoPlayerPanel : public Component {
public:
    Ref<Image> icon;
    Ref<Text> tag, gameInformation;
    Ref<Object> cheer, sorrow;  // what the singer does: both are happy with a draw

    void Show(const PlayerPlayRecord& player, bool hasLost);
};

// Tells the two who has won, and by how much: step by step, and each from their own side of the screen.
class TwoBopsterGameResult : public Component {
public:
    Ref<Object> headline;  // is made for the lower player, and copied for the upper one; with these two texts:
    Ref<Text> gameResult, difference;
    Ref<Object> players;  // of both panels, the first player's for the lower half: it turns where that one sits above
    Ref<TwoPlayerPanel> firstPlayerContainer, secondPlayerContainer;
    Ref<Object> buttonContainer;
    Ref<Object> btnReplay, btnUnlockAndReplay;  // the one that the song allows
    float animTime = 0.5f;                      // seconds from step to step

    void Show(const TwoPlayerMatch& match);
    void OnClickBtnReplay();
    void OnClickBtnUnlockAndReplay();

private:
    Routine Reveal(TwoPlayerMatch match);
    void ShowHeadline(const TwoPlayerMatch& match);
};

}  // namespace game
