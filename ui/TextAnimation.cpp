/*
 * Types text at a fixed pace. TypeLine works out the time for a label; Play strings the typing, a
 * wait and the clearing into one sequence.
 */
#include "ui/TextAnimation.h"

#include <algorithm>

#include "engine/objects/Describe.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"

namespace game {
namespace {

constexpr float secondsPerCharacter = 0.05f;

// With those of tags.
long CharacterCount(std::string_view text) {
    // Continuation bytes of UTF-8 begin with the bits 10 and are left out: "né" has three bytes
    // but counts as 2, which takes 0.1 seconds.
    return std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; });
}

}  // namespace

Tween TypeLine(const Ref<Text>& label, std::string line) {
    const float seconds = secondsPerCharacter * static_cast<float>(CharacterCount(line));
    return TypeOut(label, std::move(line), seconds);
}

void TextAnimation::Play(std::string text) {
    object().SetActive(true);
    // The id given below lets this stop the whole earlier sequence, whose clearing would otherwise
    // wipe the new text.
    Tweens::Kill(*this);
    Sequence line;
    line.Id(*this);
    textUI->text = isPlayAnimation ? "" : text;
    textUI->visibleCharacters = -1;
    if (isPlayAnimation) line.Append(TypeLine(textUI, text));
    if (autoHideWhenFinish) {
        line.Wait(static_cast<float>(timeDisplayBeforeHide)).Call(*this, [this] { textUI->text.clear(); });
    }
}

DESCRIBE(TextAnimation,
         BASE(Component) FIELDS(textUI, isPlayAnimation, autoHideWhenFinish, timeDisplayBeforeHide) HANDLERS(Play))

}  // namespace game
