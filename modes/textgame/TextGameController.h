#pragma once

#include <string>
#include <vector>

#include "battle/UpperRooms.h"
#include "engine/interface/Text.h"
#include "ui/ImageAnimate.h"
#include "ui/TimeCountDown.h"

namespace game {

// Words for a puzzle, and how long it takes.
struct TextGameTextList {
    float time = 0;     // seconds
    float percent = 0;  // how often these are drawn, compared with others
    std::vector<std::string> listText;
};

// A puzzle in the middle of a song: a word is covered, and its letters lie around. They are to be tapped in their
// order, before the time is up. It belongs on a stage, on a canvas whose first child is all that is seen; a clip starts
// it by the AnimationTool's ShowTextGameController. What follows is up to the stage.
class TextGameController : public Component, public ITextGame {
public:
    std::vector<TextGameTextList> dataConfig;
    Ref<TimeCountDown> timeCountDown;
    std::vector<Shared<Sprite>> missingAlphaBet;  // pictures of letters, by how their names begin; "1QUESTION" for "?"
    std::vector<Ref<ImageAnimate>> missingTextList;  // the letters of the word, each with its cover as the first child
    std::vector<Ref<Text>> textList;                 // those to be tapped, each with an OnTapSprite; at least as many

    Event<> onTrueText;      // a letter was right,
    Event<> onCompleteText;  // and it was the last one
    Event<> onWrongText, onOutOfTime;
    Event<> onClose;  // in any case

    void Play(int seconds) override;  // with a word for which that is enough, if no note comes meanwhile
    void Close();
    void OnTapSpriteDown(Object& letter);

    std::string RandomText(int seconds);  // sets countdownSeconds, too
    std::vector<std::string> word;        // its letters
    int nextLetterIndex = 0;
    int countdownSeconds = 0;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void ShowWord();
    void OfferLetters();
    void CountDown(int seconds);
    void OnTimeUp();
    Object& Panel() const;

    bool isHeldUp_ = false;  // by a pause
};

}  // namespace game
