/*
 * Edits a text with a cursor that is counted in characters, although the text is held in UTF-8
 * bytes; ByteAt leads from one to the other. OnFrame takes touches, arrow keys, typing and pasting
 * in that order and changes the text and cursor_. Arrange then brings the label up to date and
 * raises onChange, and Draw asks the label where the cursor stands. One reference shared by all
 * inputs names the one that is written in.
 */
#include "engine/interface/TextInput.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Texture.h"
#include "engine/input/Input.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

constexpr std::size_t longestPaste = 4000;  // bytes: a clipboard can hold a book, which would stop the game for minutes

Ref<TextInput> writing;

int CharactersIn(std::string_view text) {
    int count = 0;
    for (; !text.empty(); ++count) TakeCharacter(text);
    return count;
}

// Where the last character ends that fits into so many bytes.
std::size_t EndWithin(std::string_view text, std::size_t bytes) {
    // text[bytes] is the first byte left out. While it continues a character, the cut moves back:
    // "aé" has 3 bytes, and a limit of 2 gives 1, just the "a".
    if (text.size() <= bytes) return text.size();
    while (bytes > 0 && (text[bytes] & 0xC0) == 0x80) --bytes;
    return bytes;
}

}  // namespace

void TextInput::OnCreate() {
    reported_ = text;
    if (!label) return;
    // With tags read, a typed tag would vanish, and the label's character counts would no longer
    // match cursor_.
    label->hasTags = false;
    label->wraps = severalLines;
    align_ = label->align.x;
}

bool TextInput::IsWriting() const { return writing == this; }

void TextInput::Write() {
    writing = this;
    cursor_ = CharactersIn(text);
    blinking_ = 0;
    Window::ShowKeyboard(true);
}

void TextInput::Leave() {
    // OnDisable calls this for inputs that are not written in, too; they must not hide the
    // keyboard of another.
    if (!IsWriting()) return;
    writing = nullptr;
    Window::ShowKeyboard(false);
}

void TextInput::OnPointerDown(const PointerEvent&) { touchedIn_ = Time::Frame(); }

void TextInput::OnPointerUp(const PointerEvent& event) {
    if (!event.isInside) return;
    if (!IsWriting()) return Write();
    if (!label) return;
    const Matrix toLabel = Inverse(label->object().ToWorld()) * object().ToWorld();
    cursor_ = label->CharacterAt(Vector2(toLabel * Vector4(event.place, 0, 1)));
    blinking_ = 0;
}

void TextInput::OnFrame() {
    if (!IsWriting()) return;
    const auto touches = Input::Touches();
    const bool isTouched = std::any_of(touches.begin(), touches.end(),
                                       [](const Touch& touch) { return touch.phase == TouchPhase::Began; });
    // OnPointerDown must have run earlier in this frame, or a touch on the input itself would
    // count as one elsewhere.
    if (isTouched && touchedIn_ != Time::Frame()) return Leave();

    blinking_ += Time::RealDelta();
    const int before = cursor_;
    if (Input::IsKeyDown("Left")) --cursor_;
    if (Input::IsKeyDown("Right")) ++cursor_;
    cursor_ = std::clamp(cursor_, 0, CharactersIn(text));
    Type(Input::TypedText());
    Paste(Input::PastedText());
    if (cursor_ != before) blinking_ = 0;
}

// Over a play, letters are for writing.
void TextInput::OnLateFrame() {
    if (IsWriting()) Input::PlayLanes({});
}

void TextInput::Type(std::string_view typed) {
    while (!typed.empty() && IsWriting()) {
        const std::string_view rest = typed;
        const char32_t letter = TakeCharacter(typed);
        if (letter == '\b') {
            Erase();
        } else if (letter == '\x1b') {
            Leave();
        } else if (letter == '\n' && !severalLines) {
            // Leaves before it raises, so that a listener can call Write() and keep the keyboard.
            Leave();
            onSubmit.Raise(text);
        } else {
            Insert(rest.substr(0, rest.size() - typed.size()));
        }
    }
}

// Writes it like what is typed. Its control characters are no keys, and left out.
void TextInput::Paste(std::string pasted) {
    pasted.resize(EndWithin(pasted, longestPaste));
    std::erase_if(pasted, [this](char letter) {
        // Without the cast, the bytes of é would be negative where char is signed, and be dropped
        // as control characters.
        const bool isKey = static_cast<unsigned char>(letter) < ' ' || letter == '\x7f';
        return isKey && !(letter == '\n' && severalLines);
    });
    Type(pasted);
}

std::size_t TextInput::ByteAt(int character) const {
    std::string_view rest = text;
    while (character-- > 0 && !rest.empty()) TakeCharacter(rest);
    return text.size() - rest.size();
}

void TextInput::Insert(std::string_view letter) {
    const bool isDigit = letter.size() == 1 && letter[0] >= '0' && letter[0] <= '9';
    const bool isSign = letter == "-" && cursor_ == 0;
    // Nothing goes in front of a minus: a 3 there would make "-5" into "3-5".
    const bool isBeforeSign = cursor_ == 0 && text.starts_with('-');
    if (wholeNumbers && (isBeforeSign || (!isDigit && !isSign))) return;
    if (mostCharacters > 0 && CharactersIn(text) >= mostCharacters) return;
    text.insert(ByteAt(cursor_++), letter);
}

void TextInput::Erase() {
    if (cursor_ == 0) return;
    // end is taken before cursor_ steps back, begin after: in "aé" with cursor_ 2 they are 3 and
    // 1, so both bytes of é go.
    const std::size_t end = ByteAt(cursor_--), begin = ByteAt(cursor_);
    text.erase(begin, end - begin);
}

bool TextInput::Arrange() {
    if (label && label->text != text) label->text = text;
    if (placeholder) placeholder->SetActive(text.empty());
    KeepCursorInView();
    if (reported_ == text) return false;
    reported_ = text;
    onChange.Raise(text);
    reported_ = text;  // listeners are not told of their own changes
    // A listener may have shortened the text; the label gets its change at the next Arrange.
    cursor_ = std::min(cursor_, CharactersIn(text));
    return true;
}

// Shifts a text that is longer than its label.
void TextInput::KeepCursorInView() {
    if (!label || severalLines) return;
    const float room = label->object().Size().x, length = label->WantedSize(0).x;
    if (length <= room) {
        label->align.x = align_;
    } else if (IsWriting()) {
        const float left = label->object().LocalRect().x;
        const float cursor = label->PlaceOf(cursor_).x - left;
        const float shift = std::clamp(cursor, 0.0f, room) - cursor;
        // Turns the shift into a change of align.x. With room 100, length 300 and the cursor at
        // 150, shift is -50, and -50 / -200 adds 0.25. length is greater than room here, so the
        // divisor is not 0.
        label->align.x = std::clamp(label->align.x + shift / (room - length), 0.0f, 1.0f);
    }
}

void TextInput::Draw(Painter& painter, const Matrix&) {
    if (!IsWriting() || !label || std::fmod(blinking_, 1) > 0.5) return;
    const Vector2 foot = label->PlaceOf(cursor_);
    const float height = label->size;
    painter.Quad(*Texture::White(), {0, 0, 1, 1}, label->object().ToWorld(),
                 {foot.x, foot.y - height * 0.2f, height / 16, height * 1.15f}, color);
}

DESCRIBE(TextInput, BASE(Drawable) FIELDS(text, label, placeholder, wholeNumbers, severalLines, mostCharacters,
                                          onChange, onSubmit) HANDLERS(Write, Leave))

}  // namespace engine
