#pragma once

#include <string>

#include "engine/draw/Drawable.h"
#include "engine/interface/Arranged.h"
#include "engine/interface/Pointer.h"
#include "engine/interface/Text.h"
#include "engine/objects/Event.h"

namespace engine {

// A text that the player writes. A touch on it shows the keyboard; a touch elsewhere, return or Escape hides it.
// `color` is the colour of the cursor.
class TextInput : public Drawable, public PointerHandler, public Arranged {
public:
    std::string text;
    Ref<Text> label;            // shows the text; tags in it are shown, too
    Ref<Object> placeholder;    // seen while the text is empty
    bool wholeNumbers = false;  // takes digits only, and a minus in front
    bool severalLines = false;  // return starts a new one
    int mostCharacters = 0;     // no limit with 0

    Event<std::string> onChange;  // raised before the next picture, also when code has changed the text
    Event<std::string> onSubmit;  // when return is pressed

    void Write();  // shows the keyboard, as a touch does
    void Leave();  // hides it
    bool IsWriting() const;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    bool Arrange() override;
    void Draw(Painter& painter, const Matrix& place) override;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisable() override { Leave(); }

private:
    void Type(std::string_view typed);
    void Paste(std::string pasted);
    void Insert(std::string_view character);
    void Erase();  // the one before the cursor
    std::size_t ByteAt(int character) const;
    void KeepCursorInView();

    std::string reported_;
    float align_ = 0;      // of the label, as authored; one that is longer than its room is shifted
    int cursor_ = 0;       // how many characters stand before it
    int touchedIn_ = -1;   // the frame of the last touch on it
    double blinking_ = 0;  // for so many seconds
};

}  // namespace engine
