#pragma once

#include "engine/interface/Arranged.h"
#include "engine/interface/ClipArea.h"
#include "engine/interface/Pointer.h"
#include "engine/objects/Event.h"
#include "engine/objects/Ref.h"

namespace engine {

class Object;

// Shows a part of something larger, which a finger can drag. It rolls on when the finger is lifted, and springs back at
// its ends.
class ScrollArea : public ClipArea, public PointerHandler, public Arranged, public Sized {
public:
    Ref<Object> content;  // the first child when absent
    bool horizontal = false, vertical = true;
    Vector2 align{0, 1};  // where content stands that is smaller than the area

    // Which part is seen: 0 0 is the lower left end of the content, 1 1 the upper right one. A position set by code is
    // kept while the content changes its size, until a finger moves it.
    Vector2 position{0, 1};
    Event<Vector2> onScroll;  // raised before the next picture when the position has changed

    void CenterOn(const Object& part);  // of the content, at once and as far as its ends allow
    void Roll(Vector2 way);             // moves the content, in the same manner

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerMove(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerCancel() override;
    bool WantsDrag(Vector2 direction) const override;
    bool WantsTouchInside() const override;  // while it rolls, a touch only stops it
    bool Arrange() override;
    Vector2 WantedSize(float width) const override;  // that of its content

protected:
    void OnCreate() override { content = Content(); }
    void OnFrame() override;
    void OnDisable() override;

    Object* Content() const;
    Vector2 Hidden() const;  // how much larger the content is than the area
    void PlaceContent();
    Vector2 Offset() const { return offset_; }  // how far the content's upper left corner is to the left and up
    void SetOffset(Vector2 offset);

private:
    Vector2 offset_;  // beyond the ends of the content while it is stretched
    Vector2 speed_;   // in units a second
    Vector2 reported_{0, 1};
    bool isSet_ = true;  // the position was set by code, not by a finger
    std::optional<int> finger_;
    Vector2 grabbed_, lastOffset_;
};

}  // namespace engine
