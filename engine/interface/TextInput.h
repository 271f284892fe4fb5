#pragma once

#include <string>

#include "engine/draw/Drawable.h"
#include "engine/interface/Arranged.h"
#include "engine/interface/Pointer.h"
#include "engine/interface/Text.h"
#include "engine/objects/Event.h"

namespace engine {

// A text that the player writes. A touch brings the keyboard; one elsewhere, or return, sends it away. Its colour is
// that of the cursor.
class TextInput : public Drawable, public PointerHandler, public Arranged {
public:
    std::string text;
    Ref<Text> label;            // shows it, and no tags in it
    Ref<Object> placeholder;    // seen while there is none
    bool wholeNumbers = false;  // takes digits only, and a minus in front
    bool severalLines = false;  // return starts a new one
    int mostCharacters = 0;     // any number with 0

    Event<std::string> onChange;  // before the next picture, whoever has changed it
    Event<std::string> onSubmit;  // by return

    void Write();  // takes the keyboard, as if it had been touched
    void Leave();
    bool IsWriting() const;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    bool Arrange() override;
    void Draw(Painter& painter, const Matrix& place) override;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { Leave(); }

private:
    void Type(std::string_view typed);
    void Insert(std::string_view character);
    void Erase();  // the one before the cursor
    std::size_t ByteAt(int character) const;
    void KeepCursorInView();

    std::string told_;
    float align_ = 0;     // the label's own, for a text that fits
    int cursor_ = 0;      // the characters before it
    int touchedIn_ = -1;  // the frame
    float blinking_ = 0;
};

}  // namespace engine
