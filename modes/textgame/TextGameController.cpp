#include "modes/textgame/TextGameController.h"

#include <algorithm>
#include <cmath>

#include "battle/GameController.h"
#include "battle/notes/OnTapSprite.h"
#include "core/RandomUtils.h"
#include "engine/base/Text.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/Describe.h"
#include "media/AudioManager2.h"

namespace game {
namespace {

std::vector<std::string> LettersOf(std::string_view text) {
    std::vector<std::string> letters;
    while (!text.empty()) AppendCharacter(letters.emplace_back(), TakeCharacter(text));
    std::erase(letters, " ");
    return letters;
}

Object& FirstChild(const Object& object) {
    return Needed(object.Children().empty() ? nullptr : object.Children().front().get());
}

}  // namespace

// It stands with the play, not with the stage that moves.
void TextGameController::OnStart() {
    object().Get<Canvas>()->camera = Camera::Main();
    if (!GameController::THIS) return;
    object().SetParent(GameController::THIS->object().Parent());
    object().scale = {1, 1, 1};
}

void TextGameController::Play(int seconds) {
    const std::string text = RandomText(seconds);
    if (GameController::THIS && !GameController::THIS->HasRest(static_cast<float>(countdownSeconds))) return;
    word = LettersOf(text);
    word.resize(std::min(word.size(), missingTextList.size()));
    nextLetterIndex = 0;
    Panel().SetActive(true);
    ShowWord();
    OfferLetters();
    CountDown(countdownSeconds);
}

std::string TextGameController::RandomText(int seconds) {
    std::vector<const TextGameTextList*> lists;
    float total = 0;
    for (const TextGameTextList& list : dataConfig) {
        if (list.time > static_cast<float>(seconds) || list.listText.empty()) continue;
        lists.push_back(&list);
        total += list.percent;
    }
    float drawn = Random::Range(0.0f, total);
    for (const TextGameTextList* list : lists) {
        if (drawn < list->percent) {
            countdownSeconds = Truncate<int>(list->time);
            return RandomUtils::PickRandom(list->listText, 1).front();
        }
        drawn -= list->percent;
    }
    countdownSeconds = 12;
    return "HAHA";
}

void TextGameController::ShowWord() {
    for (std::size_t i = 0; i < missingTextList.size(); ++i) {
        Object& slot = missingTextList[i]->object();
        slot.SetActive(i < word.size());
        FirstChild(slot).SetActive(true);
        if (i >= word.size()) continue;

        std::vector<Shared<Sprite>> pictures;
        const std::string name = word[i] == "?" ? "1QUESTION" : word[i];
        std::ranges::copy_if(missingAlphaBet, std::back_inserter(pictures),
                             [&](const auto& picture) { return picture->name.starts_with(name); });
        missingTextList[i]->UpdateSpriteList(pictures);
        if (pictures.empty()) continue;
        const Vector2 size = pictures.front()->Size();
        slot.layout->size.x = size.x * slot.layout->size.y / size.y;
    }
}

void TextGameController::OfferLetters() {
    std::vector<std::string> letters = word;
    RandomUtils::Shuffle(letters);
    for (std::size_t i = 0; i < textList.size(); ++i) {
        Object& button = textList[i]->object();
        button.SetActive(i < letters.size());
        if (i >= letters.size()) continue;
        textList[i]->text = letters[i];
        button.Get<OnTapSprite>()->messageObject = object();
    }
}

void TextGameController::OnTapSpriteDown(Object& letter) {
    const auto slot = static_cast<std::size_t>(nextLetterIndex);
    if (!Panel().IsActive() || slot >= word.size()) return;
    if (letter.Get<Text>()->text != word[slot]) {
        onWrongText.Raise();
        return Close();
    }
    FirstChild(missingTextList[slot]->object()).SetActive(false);
    ++nextLetterIndex;
    AudioManager2::Instance().PlaySFX("clickText");
    letter.SetActive(false);
    onTrueText.Raise();
    if (slot + 1 < word.size()) return;
    Close();
    onCompleteText.Raise();
}

Object& TextGameController::Panel() const { return FirstChild(object()); }

void TextGameController::Close() {
    timeCountDown->Stop();
    Panel().SetActive(false);
    onClose.Raise();
}

// --- The time that is left

void TextGameController::CountDown(int seconds) {
    isHeldUp_ = false;
    timeCountDown->StartRun(seconds, [this](bool) { OnTimeUp(); }, {});
}

void TextGameController::OnTimeUp() {
    onOutOfTime.Raise();
    Close();
}

// The count runs in real time. A note of the player ends it, too: the music may have jumped.
void TextGameController::OnFrame() {
    if (!Panel().IsActive()) return;
    const Ref<GameController>& play = GameController::THIS;
    if (play && play->isPlaying() && !play->HasRest(0)) return OnTimeUp();
    const bool isPaused = play && play->gameState == GameState::PAUSE;
    if (isPaused == isHeldUp_) return;
    isHeldUp_ = isPaused;
    if (isPaused) return timeCountDown->Stop();
    CountDown(static_cast<int>(std::ceil(timeCountDown->time)));
}

DESCRIBE(TextGameTextList, FIELDS(time, percent, listText))
DESCRIBE(TextGameController, BASE(Component) FIELDS(dataConfig, timeCountDown, missingAlphaBet, missingTextList,
                                                    textList, onTrueText, onCompleteText, onWrongText, onOutOfTime,
                                                    onClose) HANDLERS(Play, Close, OnTapSpriteDown))

}  // namespace game
