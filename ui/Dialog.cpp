/*
 * Runs a conversation line by line. Load finds and reads the text, and NextLine counts begun_ up
 * and lets ShowLine set the speaker, voice, box and typing going. When the letters are all there,
 * OnLineTyped quiets the line and, with autoRun, waits for the next. Typing, voice and pause are
 * all tweens of dialogText, so one call can ask about them or stop them. End clears the state,
 * hides the box and then tells the caller.
 */
#include "ui/Dialog.h"

#include <algorithm>
#include <utility>

#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "engine/physics/Collider.h"
#include "engine/tween/Tweens.h"
#include "media/AudioManager2.h"
#include "ui/ImageAnimate.h"
#include "ui/TextAnimation.h"

namespace game {
namespace {

constexpr float secondsBeforeNextLine = 1;
constexpr float middle = 2;  // up to here from the box's own place, a speaker stands in the middle

// Names match whatever their case and the spaces around them: " BF" is "bf".
bool AreSame(std::string_view a, std::string_view b) { return LowerCase(Trimmed(a)) == LowerCase(Trimmed(b)); }

void ShowOnly(std::string_view name, const std::vector<Ref<Object>>& characters) {
    for (const Ref<Object>& character : characters) {
        if (character) character->SetActive(AreSame(character->name, name));
    }
}

void PlayExpression(const Object& character, std::string_view expression) {
    if (auto pictures = character.Get<ImageAnimate>()) pictures->Play();
    auto animator = character.Get<Animator>();
    if (!animator || !animator->controller) return;
    // Undoes the stop that StopExpression leaves behind.
    animator->speed = 1;
    for (const auto& clip : animator->controller->clips) {
        // An expression that no clip is named after changes nothing here.
        if (AreSame(clip->name, expression)) animator->Play(clip->name);
    }
}

// Leaves the beginning of the expression on the face.
void StopExpression(const Object& character, std::string_view expression) {
    if (auto pictures = character.Get<ImageAnimate>()) pictures->Stop();
    auto animator = character.Get<Animator>();
    if (!animator || !animator->controller) return;
    for (const auto& clip : animator->controller->clips) {
        if (AreSame(clip->name, expression)) animator->PlayAt(clip->name, 0);
    }
    // Holds the animator on the first picture until PlayExpression sets the speed again.
    animator->speed = 0;
}

}  // namespace

void Dialog::OnCreate() {
    if (auto collider = object().Get<Collider>()) collider->onTap.Add(*this, &Dialog::OnSkip);
}

void Dialog::Load(std::string path, Action onEnd) {
    // Must come before onEnd_ is replaced, so that the earlier caller still hears of its end.
    if (!lines_.empty()) End();  // the conversation of before
    onEnd_ = std::move(onEnd);
    // The box's own id wins over the path that was passed in.
    if (!dialogTextId.empty()) path = "maps/" + dialogTextId;
    const auto text = FindText(path);
    lines_ = text ? ReadConversation(text->text) : std::vector<ConversationLine>();
    if (lines_.empty()) {
        Log::Error("Error load text assets {0}", path);
        // A missing or unreadable text ends like a finished one, so the caller's onEnd still runs
        // and the game can go on.
        return End();
    }
    // A JSON conversation is kept whole even with isRandomText, since its lines belong together in
    // one object.
    if (isRandomText && !text->text.starts_with('{')) {
        lines_ = {lines_[static_cast<std::size_t>(Random::Range(0, static_cast<int>(lines_.size())))]};
    }
    for (const Ref<Text>& label : {dialogText, dialogTextBefore}) {
        if (label) label->font = TextTranslator::Instance().GetFontByCurrentLanguage(label->font);
    }
    if (!defaultPlayerSound) defaultPlayerSound = Resources::Load<AudioClip>("Audio/pixelText");
    object().SetActive(true);
    NextLine();
}

Shared<TextAsset> Dialog::FindText(const std::string& path) const {
    Shared<TextAsset> text;
    if (GameConstants::SETTING_LANGUAGE_ENABLE >= 1) {
        const auto language = static_cast<std::size_t>(SettingController::CurrentLanguage());
        const std::string code = SettingController::CurrentLanguageCode();
        // A language within the list is looked up there alone. If its entry is empty, the path
        // with the language code isn't tried, and the search goes on with dialogTextAsset.
        text = language < listDialogTextAsset.size()
                   ? listDialogTextAsset[language]
                   : Resources::Load<TextAsset>(code == "en" ? path : path + "-" + code, object());
    }
    if (!text) text = dialogTextAsset;
    return text ? text : Resources::Load<TextAsset>(path, object());
}

// While a line is typed, and in the pause before the next one comes by itself, a tween of its label runs.
void Dialog::NextLine() {
    // This check comes before the one for running tweens; the other way round, a tap on the last
    // line would first finish its typing instead of ending the conversation.
    if (begun_ == lines_.size()) return End();
    if (Tweens::AreRunning(dialogText)) return Tweens::Finish(dialogText);
    // Counted before the line is shown, because Line() reads the entry at begun_ - 1 and needs
    // begun_ to be at least 1.
    ++begun_;
    ShowLine();
}

void Dialog::OnSkip() {
    NextLine();
    AudioManager2::Instance().PlaySFX("clickText");
}

void Dialog::End() {
    const Action onEnd = std::exchange(onEnd_, {});  // deactivating the box leads here again
    FallSilent();
    lines_.clear();
    begun_ = 0;
    object().SetActive(false);
    // Comes last, when the lines are cleared and the box is hidden, so that it may load another
    // conversation into this box.
    if (onEnd) onEnd();
}

bool Dialog::IsTyping() const { return Tweens::AreRunning(dialogText); }

void Dialog::ShowLine() {
    // The speaker is made active here, before an expression is played on it below.
    ShowSpeaker();
    StartVoice();
    MoveBox();
    if (const Object* speaker = Speaker()) PlayExpression(*speaker, Line().expression);
    TypeLine(dialogText, Line().text).Then(*this, &Dialog::OnLineTyped);
}

void Dialog::OnLineTyped() {
    // Has to come before the pause is set up: it kills every tween of dialogText, and the pause is
    // one of them.
    FallSilent();
    if (const Object* speaker = Speaker()) StopExpression(*speaker, Line().expression);
    // Carries the id of the label, so End stops the pause, too, and no line comes after the end.
    if (autoRun) Sequence().Wait(secondsBeforeNextLine).Then(*this, &Dialog::NextLine).Id(dialogText);
}

void Dialog::ShowSpeaker() {
    // On the first line there is none before, so the label and the characters for it stay as they
    // are.
    if (const auto* before = LineBefore()) {
        ShowOnly(before->speaker, listCustomPlayerBefore);
        if (dialogTextBefore) dialogTextBefore->text = before->text;
    }
    if (isUseCustomCharacter) return ShowOnly(Line().speaker, listCustomPlayer);
    // Compared exactly, unlike the names of custom characters, which go through AreSame.
    const bool isPlayer = Line().speaker == playerName;
    if (opPlayer) opPlayer->SetActive(!isPlayer);
    if (myPlayer) myPlayer->SetActive(isPlayer);
}

Object* Dialog::Speaker() const {
    if (isUseCustomCharacter) {
        const auto found = std::ranges::find_if(
            listCustomPlayer, [&](const auto& each) { return each && AreSame(each->name, Line().speaker); });
        // Nobody in the list may have the name; callers have to check for null.
        return found == listCustomPlayer.end() ? nullptr : found->Get();
    }
    const Ref<Object>& speaker = Line().speaker == playerName ? myPlayer : opPlayer;
    // If the object for this side isn't set, the first of the custom characters stands in for it.
    return speaker || listCustomPlayer.empty() ? speaker.Get() : listCustomPlayer.front().Get();
}

// It is heard as long as letters come, again and again.
void Dialog::StartVoice() {
    const auto clip = Voice();
    // A clip without length would repeat with no wait in between.
    if (!clip || clip->Length() == 0) return;
    Sequence()
        .Call(*this,
              [this, clip] {
                  // The source is remembered at each repeat, so that FallSilent can stop the sound
                  // that is playing.
                  voice_ = AudioManager2::Instance().GetAudioSourceSFX();
                  voice_->PlayOneShot(clip);
              })
        .Wait(static_cast<float>(clip->Length()))
        .Repeat()
        .Id(dialogText);
}

void Dialog::FallSilent() {
    // Stops the typing, the repeating voice and the pause at once. The clip that already sounds
    // isn't a tween and is stopped by itself below.
    Tweens::Kill(dialogText);
    // Empties voice_ as well, so a second call finds nothing to stop.
    if (const auto voice = std::exchange(voice_, {})) voice->Stop();
}

Shared<AudioClip> Dialog::Voice() const {
    // The sound that the line names comes first, then that of the speaker's side, then the
    // default.
    const auto named = std::ranges::find_if(
        listCustomSound, [&](const auto& clip) { return clip && AreSame(clip->name, Line().sound); });
    if (named != listCustomSound.end()) return *named;
    const auto& own = Line().speaker == playerName ? myPlayerSound : opPlayerSound;
    return own ? own : defaultPlayerSound;
}

void Dialog::MoveBox() {
    if (!animBoxState) return;
    const Object* speaker = Speaker();
    // Negative when the speaker stands left of the box. Without a speaker it is just 2, which
    // counts as the right side and not as the middle.
    const float side = speaker ? speaker->WorldPosition().x - object().WorldPosition().x : middle;
    // A speaker 1 unit away with the box state "shout" gives "center-shout"; one 5 units away
    // gives "shout".
    const std::string state = (std::abs(side) < middle ? "center-" : "") + Line().boxState;
    const ConversationLine* before = LineBefore();
    // The first line counts as a change of speaker, so the box opens with it.
    if (!before || before->speaker != Line().speaker) {
        // For a speaker in the middle, the box keeps the direction it had.
        if (std::abs(side) >= middle) animBoxState->object().scale = {side < 0 ? -1 : 1, 1, 1};
        animBoxState->SetTrigger(state + "-open");
        if (dialogCloseSound) AudioManager2::Instance().PlaySFX(dialogCloseSound);
    } else if (before->boxState != Line().boxState) {
        animBoxState->SetTrigger(state);
    }
}

void Dialog::AddSound(const Shared<AudioClip>& clip) {
    // The same clip is kept once, however often it is added.
    if (std::ranges::find(listCustomSound, clip) == listCustomSound.end()) listCustomSound.push_back(clip);
}

DESCRIBE(Dialog, BASE(Component) FIELDS(opPlayer, myPlayer, isUseCustomCharacter, listCustomPlayer,
                                        listCustomPlayerBefore, dialogTextId, dialogTextAsset, listDialogTextAsset,
                                        isRandomText, dialogText, dialogTextBefore, autoRun, opPlayerSound,
                                        myPlayerSound, defaultPlayerSound, listCustomSound, dialogCloseSound,
                                        animBoxState) HANDLER(Load, void()) HANDLERS(NextLine, OnSkip, End, AddSound))

}  // namespace game
