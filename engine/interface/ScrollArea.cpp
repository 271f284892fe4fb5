/*
 * Scrolls content by an offset that is 0 0 at its upper left end and grows as the content moves
 * left and up. Fingers and OnFrame only change this offset; Arrange then brings it in line with
 * the public position, places the content and raises the event. Jumps made by code go through
 * SetOffset, which keeps to the ends and places the content at once.
 */
#include "engine/interface/ScrollArea.h"

#include <algorithm>
#include <cmath>

#include "engine/interface/Rectangles.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

constexpr float rollingLeft = 0.135f;  // share of the speed that is left after a second
constexpr float slowest = 10;          // units a second: slower content stands still
constexpr float fastTouch = 100;       // units a second: faster content is stopped by a touch
constexpr float springTime = 0.12f;    // seconds in which stretched content comes back
constexpr float stretching = 0.55f;    // how far content follows a finger beyond its end

}  // namespace

Object* ScrollArea::Content() const {
    if (content || object().Children().empty()) return content.Get();
    return object().Children().front().get();
}

Vector2 ScrollArea::Hidden() const {
    const Object* shown = Content();
    return shown ? glm::max(shown->Size() - object().Size(), 0.0f) : Vector2();
}

Vector2 ScrollArea::WantedSize(float) const {
    const Object* shown = Content();
    return shown ? shown->Size() : Vector2();
}

void ScrollArea::CenterOn(const Object& part) {
    const auto middle = [](const Object& of) { return Vector4(of.LocalRect().Center(), 0, 1); };
    // The part's middle in the area's own space, from the area's middle. A part 50 to the right
    // and 30 below gives 50 -30, and the offset grows by 50 30.
    const Vector4 there = Inverse(object().ToWorld()) * part.ToWorld() * middle(part) - middle(object());
    SetOffset(offset_ + Vector2(there.x, -there.y));
}

void ScrollArea::Roll(Vector2 way) { SetOffset(offset_ + way * Vector2(-1, 1)); }

void ScrollArea::SetOffset(Vector2 offset) {
    offset_ = glm::clamp(offset, Vector2(0), Hidden());
    speed_ = {};
    // From here on the offset leads, and the next Arrange derives the position from it, unless
    // code has set a new position meanwhile.
    isSet_ = false;
    PlaceContent();
}

bool ScrollArea::WantsDrag(Vector2 direction) const {
    // An exact diagonal counts as sideways.
    const bool isUpright = std::abs(direction.y) > std::abs(direction.x);
    return isUpright ? vertical && Hidden().y > 0 : horizontal && Hidden().x > 0;
}

bool ScrollArea::WantsTouchInside() const { return glm::length(speed_) > fastTouch; }

void ScrollArea::OnPointerDown(const PointerEvent& event) {
    if (finger_) return;
    finger_ = event.finger;
    // Moves are counted from where the finger came down, so they are added to this offset and not
    // to the latest one.
    grabbed_ = lastOffset_ = offset_;
    speed_ = {};
}

void ScrollArea::OnPointerMove(const PointerEvent& event) {
    if (finger_ != event.finger) return;
    isSet_ = false;
    const Vector2 wanted = grabbed_ + event.moved * Vector2(-1, 1), hidden = Hidden();
    for (int axis = 0; axis < 2; ++axis) {
        if (!(axis == 0 ? horizontal : vertical) || hidden[axis] <= 0) continue;
        const float inside = std::clamp(wanted[axis], 0.0f, hidden[axis]);
        const float beyond = wanted[axis] - inside, room = object().Size()[axis];
        // The further the finger pulls, the less the content follows, and it stays short of a
        // whole area. With a room of 100, a finger 100 beyond the end stretches it by 100 - 100 /
        // 1.55, about 35.
        const float stretched = room - room / (std::abs(beyond) * stretching / room + 1);
        offset_[axis] = inside + std::copysign(stretched, beyond);
    }
}

void ScrollArea::OnPointerUp(const PointerEvent& event) {
    if (finger_ == event.finger) finger_.reset();
}

void ScrollArea::OnPointerCancel() { finger_.reset(); }

void ScrollArea::OnDisable() {
    finger_.reset();
    speed_ = {};
}

void ScrollArea::OnFrame() {
    const float seconds = Time::RealDelta();
    if (seconds <= 0) return;
    if (finger_) {  // measures its speed, averaged over a few frames
        // At 60 frames a second the newest frame counts for a quarter; from a fifteenth of a
        // second on, it counts alone.
        speed_ = Lerp(speed_, (offset_ - lastOffset_) / seconds, std::min(seconds * 15, 1.0f));
        lastOffset_ = offset_;
        return;
    }
    const Vector2 hidden = Hidden();
    for (int axis = 0; axis < 2; ++axis) {
        const float end = std::clamp(offset_[axis], 0.0f, hidden[axis]);
        if (offset_[axis] != end) {
            offset_[axis] = SmoothDamp(offset_[axis], end, speed_[axis], springTime, seconds);
            // Both must be small: content that swings fast through its end would otherwise stop
            // there with a jerk.
            if (std::abs(offset_[axis] - end) > 0.5f || std::abs(speed_[axis]) > slowest) continue;
            offset_[axis] = end;
            speed_[axis] = 0;
        } else if (speed_[axis] != 0) {
            offset_[axis] += speed_[axis] * seconds;
            // The power makes the slowing independent of the frame rate: 400 units a second become
            // 54 after one second, however many frames that took.
            speed_[axis] *= std::pow(rollingLeft, seconds);
            if (std::abs(speed_[axis]) < slowest) speed_[axis] = 0;
        }
    }
}

bool ScrollArea::Arrange() {
    const Vector2 hidden = Hidden();
    // The position differs from the one last reported only when code has assigned it, so this is
    // how such a change is noticed.
    if (position != reported_) {
        isSet_ = true;
        speed_ = {};
        position = glm::clamp(position, 0.0f, 1.0f);
    }
    if (isSet_) {
        // Worked out anew each time, so a set position holds its share while the content grows.
        // The position counts from below and the offset from above, hence 1 - y.
        offset_ = Vector2(position.x, 1 - position.y) * hidden;
    } else {
        // The lower bound avoids a division by zero when everything fits. Stretching is cut off
        // here, so the position stays within 0 and 1.
        const Vector2 share = glm::clamp(offset_ / glm::max(hidden, 0.001f), 0.0f, 1.0f);
        position = {share.x, 1 - share.y};
    }
    PlaceContent();
    if (position == reported_) return false;
    // Stored before the event, so that a position set by a listener is seen as a new one by the
    // next Arrange.
    reported_ = position;
    onScroll.Raise(position);
    return true;
}

void ScrollArea::PlaceContent() {
    Object* shown = Content();
    if (!shown) return;
    const Rect view = object().LocalRect();
    const Vector2 spare = glm::max(view.Size() - shown->Size(), 0.0f);
    Rect rect = RectInParent(*shown);
    if (horizontal) rect.x = view.x - offset_.x + spare.x * align.x;
    // Content of 100 in a view of 300 has 200 to spare: an align of 1 leaves it at the top, 0.5
    // lowers it by 100. An axis that does not scroll keeps its place.
    if (vertical) rect.y = view.y + view.height + offset_.y - rect.height - spare.y * (1 - align.y);
    SetRectInParent(*shown, rect);
}

DESCRIBE(ScrollArea, BASE(ClipArea) FIELDS(content, horizontal, vertical, align, position, onScroll))

}  // namespace engine
