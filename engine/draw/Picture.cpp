#include "engine/draw/Picture.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/draw/Camera.h"
#include "engine/draw/Framebuffer.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Quality.h"
#include "engine/draw/SpriteMask.h"
#include "engine/objects/Layers.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/Role.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"
#include "engine/window/Screen.h"
#include "engine/window/Window.h"

namespace engine {
namespace {

std::unique_ptr<Painter> painter;
std::unique_ptr<Framebuffer> framebuffer;  // when the window itself won't do
bool isCovered = false, isWhole = true;
int lastFrame = -2;                          // that had a picture
bool hasCurtain = false, hasSolids = false;  // in the last picture
std::size_t lastSum = 0;                     // of the last picture,
int repeated = 0;                            // and how often it was shown again
Ref<Object> expected;

// A drawable, and what its turn depends on.
struct Item {
    Drawable* drawable;
    const Surface* surface;  // the same, if it is one
    Matrix place;
    float distance;  // from the camera; what is farther is drawn first
};

// All active drawables, in the order of the tree. Kept from frame to frame to allocate nothing.
std::vector<Item> items;

void Collect(Object& object, const Matrix& place) {
    const std::size_t first = items.size();
    for (const auto& component : object.Components()) {
        auto* drawable = component->IsEnabled() ? As<Drawable>(*component) : nullptr;
        if (!drawable) continue;
        const auto* surface = As<Surface>(*drawable);
        if (surface) items.resize(first);
        items.push_back({drawable, surface, place, 0});
        if (surface) return;  // it draws everything here and below by itself
    }
    for (const auto& child : object.Children()) {
        if (child->IsActive()) Collect(*child, place * child->ToParent());
    }
}

void CollectAll() {
    items.clear();
    for (Object* root : Scenes::Roots()) Collect(*root, Matrix(1));
}

void Sort(std::vector<const Item*>& list) {
    std::sort(list.begin(), list.end(), [](const Item* a, const Item* b) {
        const auto rank = [](const Item* item) {  // at last by the order of the tree
            return std::tuple(item->drawable->sortingLayer, item->drawable->sortingOrder, -item->distance, item);
        };
        return rank(a) < rank(b);
    });
}

void Draw(const Item& item) {
    Lifecycle::Try(*item.drawable, "Draw", [&] { item.drawable->Draw(*painter, item.place); });
}

void DrawBackdrop(const Texture& texture, float aspect) {
    const float shape = static_cast<float>(texture.Width()) / static_cast<float>(texture.Height()) / aspect;
    const Vector2 half(std::min(shape, 1.0f), std::min(1 / shape, 1.0f));
    painter->SetView(Matrix(1));
    painter->Quad(texture, {0, 0, 1, 1}, Matrix(1), {-half.x, -half.y, 2 * half.x, 2 * half.y}, {});
}

void DrawWorld(const Camera& camera) {
    static std::vector<const Item*> seen, masks;
    seen.clear();
    masks.clear();
    const std::uint32_t layers = Layers::Mask(camera.layers);
    const Matrix view = camera.WorldToClip();
    for (Item& item : items) {
        if (!(layers >> item.drawable->object().layer & 1)) continue;
        if (item.surface && item.surface->SeenBy() != &camera) continue;
        // With a flat camera only the z in the world counts: turning the camera must not change what lies on top.
        item.distance = camera.orthographic ? item.place[3].z : (view * item.place[3]).z;
        (As<SpriteMask>(*item.drawable) ? masks : seen).push_back(&item);
    }
    Sort(seen);

    const Vector2 screen(Screen::Width(), Screen::Height());
    const Rect& part = camera.part;
    painter->SetClip(Rect{part.x * screen.x, part.y * screen.y, part.width * screen.x, part.height * screen.y});
    if (camera.clears) {
        painter->Clear(camera.background);
    } else {
        painter->ClearDepthAndMasks();
    }
    if (camera.backdrop) DrawBackdrop(*camera.backdrop, camera.Aspect());
    painter->SetView(view, {camera.fadeStart, camera.fadeEnd});
    if (!masks.empty()) {
        painter->SetDrawingMasks(true);
        for (const Item* item : masks) Draw(*item);
        painter->SetDrawingMasks(false);
    }
    for (const Item* item : seen) Draw(*item);
    painter->SetClip({});
}

void DrawOverlays() {
    static std::vector<const Item*> overlays;
    overlays.clear();
    for (Item& item : items) {
        item.distance = 0;
        if (item.surface && !item.surface->SeenBy()) overlays.push_back(&item);
    }
    Sort(overlays);
    painter->ClearDepthAndMasks();
    painter->SetView(glm::ortho(0.0f, static_cast<float>(Screen::Width()), 0.0f, static_cast<float>(Screen::Height()),
                                -10000.0f, 10000.0f));
    for (const Item* item : overlays) Draw(*item);
    painter->Flush();
}

// In a window, a steady frame rate comes first: without a graphics card, smooth edges would take half of the time.
bool HasTimeForSmoothEdges() {
    if (!Quality::HasSmoothEdges()) return false;
    const std::string_view device = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return Window::IsHeadless() || device.find("llvmpipe") == std::string_view::npos;
}

// Only solid things have edges to smooth: those of sprites are transparent.
void BeginPicture(bool isShown) {
    const bool isSmooth = hasSolids && HasTimeForSmoothEdges();
    if (isShown && !isSmooth) {
        framebuffer = nullptr;
        return Framebuffer::UseWindow(Screen::Width(), Screen::Height());
    }
    if (!framebuffer) framebuffer = std::make_unique<Framebuffer>();
    framebuffer->Begin(Screen::Width(), Screen::Height(), isSmooth);
}

void DrawCameras() {
    painter->Clear({0, 0, 0, 1});
    CollectAll();
    static std::vector<const Camera*> cameras;
    cameras.assign(Camera::Active().begin(), Camera::Active().end());
    std::sort(cameras.begin(), cameras.end(), [](auto* a, auto* b) { return a->depth < b->depth; });
    for (const Camera* camera : cameras) DrawWorld(*camera);
    DrawOverlays();
}

void PrepareExpected() {
    const Ref<Object> hidden = std::exchange(expected, nullptr);
    if (!hidden) return;
    items.clear();
    Collect(*hidden, hidden->ToWorld());
    painter->SetOnlyPreparing(true);
    for (const Camera* camera : Camera::Active()) {
        painter->SetView(camera->WorldToClip());
        const std::uint32_t layers = Layers::Mask(camera->layers);
        for (const Item& item : items) {
            const bool isSeen = layers >> item.drawable->object().layer & 1;
            if (isSeen && !item.surface) Draw(item);
        }
    }
    painter->SetOnlyPreparing(false);
}

// Again if something was missing, or if edges have to be smooth from now on.
void DrawAll(bool isCapture) {
    Window::MakeCurrent();
    if (!painter) painter = std::make_unique<Painter>();
    const bool waits = isCapture || !isCovered || !hasCurtain;
    constexpr int mostRounds = 4;
    for (int round = 0; round < mostRounds; ++round) {
        painter->Begin(!waits);
        BeginPicture(!isCapture && !Window::IsHeadless());
        DrawCameras();
        const bool hadSolids = std::exchange(hasSolids, painter->HasSolids());
        isWhole = painter->IsWhole();
        if (hadSolids == hasSolids && (isWhole || !waits)) break;
        if (waits) painter->WaitForMissing();
    }
    PrepareExpected();
    if (framebuffer) framebuffer->Finish();
}

// A paused song needs no new picture for each frame. What moves all the same, such as a popup, stays smooth.
bool IsAtRest() {
    constexpr int quarterSecond = 15;
    return Time::Scale() == 0 && !isCovered && repeated > quarterSecond;
}

}  // namespace

void Picture::SetCovered(bool covered) { isCovered = covered; }

void Picture::Expect(Ref<Object> hidden) { expected = hidden; }

// Without a window there may be no pictures at all.
Routine Picture::UntilWhole() {
    isWhole = false;
    while (!isWhole && Time::Frame() - lastFrame <= 1) co_yield EndOfFrame{};
}

void Picture::Draw() {
    DrawAll(false);
    hasCurtain = isCovered;
    repeated = std::exchange(lastSum, painter->Sum()) == painter->Sum() ? repeated + 1 : 0;
    lastFrame = Time::Frame();
    if (Window::IsHeadless()) return;
    if (framebuffer) framebuffer->Show();
    Window::Show(IsAtRest());
}

Pixels Picture::Capture() {
    return Capture({0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())});
}

Pixels Picture::Capture(const Rect& area) {
    DrawAll(true);
    const auto whole = [](float value) { return static_cast<int>(std::lround(value)); };
    const int x = whole(area.x), y = whole(area.y);
    Pixels pixels{std::max(whole(area.width), 0), std::max(whole(area.height), 0), {}};
    pixels.rgba.resize(static_cast<std::size_t>(pixels.width) * static_cast<std::size_t>(pixels.height) * 4);

    const int left = std::max(x, 0), right = std::min(x + pixels.width, Screen::Width());
    const int bottom = std::max(y, 0), top = std::min(y + pixels.height, Screen::Height());
    if (left >= right || bottom >= top) return pixels;
    const auto row = static_cast<std::size_t>(right - left) * 4;
    std::vector<std::uint8_t> upwards(row * static_cast<std::size_t>(top - bottom));
    glReadPixels(left, bottom, right - left, top - bottom, GL_RGBA, GL_UNSIGNED_BYTE, upwards.data());
    for (int line = bottom; line < top; ++line) {
        const int start = (pixels.height - 1 - (line - y)) * pixels.width + left - x;
        std::copy_n(&upwards[row * static_cast<std::size_t>(line - bottom)], row,
                    &pixels.rgba[static_cast<std::size_t>(start) * 4]);
    }
    return pixels;
}

void Picture::Reset() {
    if (painter) Window::MakeCurrent();
    painter = nullptr;
    framebuffer = nullptr;
    expected = nullptr;
    isCovered = hasCurtain = hasSolids = false;
    lastFrame = -2;
    Quality::SetLevel(static_cast<int>(Quality::Names().size()) - 1);
}

}  // namespace engine
