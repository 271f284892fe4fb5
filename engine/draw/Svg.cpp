#include "engine/draw/Svg.h"

#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/draw/Quality.h"
#include "engine/scenes/XmlFile.h"
#include "engine/storage/Files.h"
#include "engine/time/Workers.h"
#include "engine/window/Screen.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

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

// Art is made for a screen of 720 by 1280 pixels, and often shown a little larger than it was made.
float SharpnessForScreen() {
    const float width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
    return 1.25f * Quality::Share() * std::min(std::min(width, height) / 720, std::max(width, height) / 1280);
}

}  // namespace

Svg::Svg(std::string path)
    : path_(std::move(path)), text_(Files::ReadText(path_)), size_(ReadSize(XmlFile(path_, text_))) {
    if (!Window::IsHeadless()) Rasterise(SharpnessForScreen());  // without a screen most are never drawn
}

void Svg::Rasterise(float sharpness) {
    sharpness_ = sharpness;
    const int width = std::max(1, static_cast<int>(std::lround(size_.x * sharpness)));
    coming_ = Workers::Start([this, width] {
        Pixels pixels = Pixels::FromSvg(text_, width);
        pixels.MultiplyByOpacity();
        return pixels;
    });
}

std::optional<Pixels> Svg::Take() {
    const float wanted = SharpnessForScreen();
    if (!coming_.valid() && wanted > sharpness_ * 1.2f) Rasterise(wanted);
    if (!coming_.valid()) return std::nullopt;
    if (hasGiven_ && coming_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return std::nullopt;
    hasGiven_ = true;
    Pixels pixels = coming_.get();
    if (!pixels.rgba.empty()) return pixels;
    Log::Error("{0}: can't be drawn", path_);
    return Pixels{1, 1, {0, 0, 0, 0}};
}

}  // namespace engine
