#include "engine/draw/Svg.h"

#include <algorithm>
#include <glm/common.hpp>
#include <sstream>
#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/Quality.h"
#include "engine/scenes/XmlFile.h"
#include "engine/storage/Files.h"
#include "engine/time/Workers.h"
#include "engine/window/Screen.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

constexpr Rect whole{0, 0, 1, 1};

// Of a large picture more is made than is seen, as shares of that on every side: so much once this little is left. The
// camera's first moves in a song stay within it.
constexpr float spareMade = 0.25f, spareLeft = 0.1f;

// The size in its attributes, or that of its view box.
Vector2 ReadSize(const XmlFile& file) {
    const auto length = [&](const char* name) {
        const pugi::xml_attribute attribute = file.Root().attribute(name);
        return std::string_view(attribute.value()).ends_with('%') ? 0 : attribute.as_float();
    };
    Vector2 size(length("width"), length("height"));
    if (size.x <= 0 || size.y <= 0) {
        const char* box = file.Root().attribute("viewBox").value();
        std::sscanf(box, "%*f%*[ ,]%*f%*[ ,]%f%*[ ,]%f", &size.x, &size.y);
    }
    if (size.x <= 0 || size.y <= 0) throw std::runtime_error(file.Place(file.Root()) + ": a picture without a size");
    return size;
}

// The text of a picture that shows only a part of this one.
std::string CutOut(const std::string& text, Vector2 size, const Rect& part) {
    pugi::xml_document file;
    file.load_buffer(text.data(), text.size());
    pugi::xml_node picture = file.document_element();
    Rect box{0, 0, size.x, size.y};
    std::sscanf(picture.attribute("viewBox").value(), "%f%*[ ,]%f%*[ ,]%f%*[ ,]%f", &box.x, &box.y, &box.width,
                &box.height);
    const float unit = std::max(box.width / size.x, box.height / size.y);  // it fits into the size, in its middle
    const Vector2 corner = box.Center() + (Vector2(part.x, part.y) - 0.5f) * size * unit;
    const Vector2 shown = part.Size() * size;
    for (const char* name : {"viewBox", "width", "height"}) picture.remove_attribute(name);
    picture.append_attribute("viewBox") =
        Format("{0} {1} {2} {3}", corner.x, corner.y, shown.x * unit, shown.y * unit).c_str();
    picture.append_attribute("width") = shown.x;
    picture.append_attribute("height") = shown.y;
    std::ostringstream cut;
    file.save(cut, "", pugi::format_raw | pugi::format_no_declaration);
    return cut.str();
}

// With this share of its size more on every side, as far as the picture reaches.
Rect Around(const Rect& part, float share) {
    const Vector2 more = part.Size() * share;
    const float left = std::max(part.x - more.x, 0.0f), top = std::max(part.y - more.y, 0.0f);
    return {left, top, std::min(part.x + part.width + more.x, 1.0f) - left,
            std::min(part.y + part.height + more.y, 1.0f) - top};
}

// All of the picture, or a part that contains both of these, if that is much less. Its edges lie between pixels: they
// are the same ones, whichever part is made.
Rect Together(const Rect& a, const Rect& b, Vector2 pixels) {
    constexpr float cell = 16;
    const auto lower = [&](float first, float second, float size) {
        return std::floor(std::min(first, second) * size / cell) * cell / size;
    };
    const auto upper = [&](float first, float second, float size) {
        return std::min(std::ceil(std::max(first, second) * size / cell) * cell / size, 1.0f);
    };
    const float left = lower(a.x, b.x, pixels.x), top = lower(a.y, b.y, pixels.y);
    const Rect both{left, top, upper(a.x + a.width, b.x + b.width, pixels.x) - left,
                    upper(a.y + a.height, b.y + b.height, pixels.y) - top};
    return both.width * both.height > 0.85f ? whole : both;
}

}  // namespace

// Art is made for a screen of 720 by 1280 pixels, and often shown a little larger than it was made.
float Svg::Sharpness() {
    const float width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
    return 1.2f * Quality::Share() * std::min(std::min(width, height) / 720, std::max(width, height) / 1280);
}

Svg::Svg(std::string path)
    : path_(std::move(path)), text_(Files::ReadText(path_)), size_(ReadSize(XmlFile(path_, text_))) {
    const Vector2 pixels = size_ * Sharpness(), screen(Screen::Width(), Screen::Height());
    const float share = pixels.x * pixels.y / (screen.x * screen.y);
    isLarge_ = share > 0.125f;
    hasParts_ = share > 0.7f || (isLarge_ && pixels.x > 1.5f * screen.x);
    if (!isLarge_ && !Window::IsHeadless()) Want(whole);  // without a screen most are never drawn
}

void Svg::Want(const Rect& part) {
    if (IsComing()) return;
    const float sharpness = Sharpness();
    const bool isSharp = sharpness <= sharpness_ * 1.2f;
    if (isSharp && part_.Encloses(Around(part, spareLeft))) return;  // what is nearly seen is made in time
    if (!isSharp) sharpness_ = sharpness;
    const Rect more = Around(part, spareMade);
    part_ = hasParts_ ? Together(more, part_.width > 0 ? part_ : more, size_ * sharpness_) : whole;
    const Vector2 pixels = glm::clamp(size_ * part_.Size() * sharpness_ + 0.5f, 1.0f, 1e6f);
    coming_ =
        Workers::Start([this, part = part_, width = static_cast<int>(pixels.x), height = static_cast<int>(pixels.y)] {
            Pixels pixels = Pixels::FromSvg(part == whole ? text_ : CutOut(text_, size_, part), width, height);
            pixels.MultiplyByOpacity();
            return pixels;
        });
}

void Svg::Wait() const { coming_.wait(); }

std::optional<Svg::Raster> Svg::Take() {
    if (!IsComing() || !Workers::HasFinished(coming_)) return std::nullopt;
    Pixels pixels = coming_.get();
    if (!pixels.rgba.empty()) return Raster{part_, std::move(pixels)};
    Log::Error("{0}: can't be drawn", path_);
    return Raster{whole, Pixels{1, 1, {0, 0, 0, 0}}};
}

}  // namespace engine
