#include "engine/draw/Picture.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <deque>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/application/Screen.h"
#include "engine/application/Window.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Framebuffer.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Quality.h"
#include "engine/draw/SpriteMask.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/ClipArea.h"
#include "engine/objects/Layers.h"
#include "engine/scenes/Scenes.h"

namespace engine {
namespace {

std::unique_ptr<Painter> painter;
std::unique_ptr<Framebuffer> framebuffer;

// Something to draw, with what decides when.
struct Item {
    Drawable* drawable;
    Matrix place;
    int sortingLayer, sortingOrder;
    float distance;  // from the camera; what is farther is drawn first
    int clip;        // into Collection::clips, or -1
};

// The visible things of one kind of world: what cameras see, or one canvas.
struct Collection {
    const Canvas* canvas = nullptr;  // an overlay; nothing for the world
    std::vector<Item> items;
    std::vector<Rect> clips;  // in the world of the canvas
    std::size_t number = 0;   // in the order of the tree
};

// Everything that is to be seen. Kept from frame to frame for its memory.
class Collector {
public:
    Collection world;
    std::deque<Collection> overlays;  // which stay where they are while more are added

    void Collect() {
        Clear(world);
        overlayCount_ = 0;
        for (Object* root : Scenes::Roots()) {
            for (const auto& child : root->Children()) Visit(*child, Matrix(1), {&world, nullptr, -1});
        }
        overlays.resize(overlayCount_);
        std::sort(overlays.begin(), overlays.end(), [](const Collection& a, const Collection& b) {
            return std::tuple(a.canvas->sortingLayer, a.canvas->sortingOrder, a.number) <
                   std::tuple(b.canvas->sortingLayer, b.canvas->sortingOrder, b.number);
        });
    }

private:
    struct Surroundings {
        Collection* collection;
        const Canvas* canvas;
        int clip;
    };

    static void Clear(Collection& collection) {
        collection.canvas = nullptr;
        collection.items.clear();
        collection.clips.clear();
    }

    void Visit(Object& object, const Matrix& parent, Surroundings in) {
        if (!object.IsActive()) return;
        const Matrix place = parent * object.ToParent();
        bool clips = false;
        for (const auto& component : object.Components()) {
            if (!component->IsEnabled()) continue;
            if (auto* drawable = dynamic_cast<Drawable*>(component.get())) {
                const int layer = in.canvas ? in.canvas->sortingLayer : drawable->sortingLayer;
                const int order = in.canvas ? in.canvas->sortingOrder : drawable->sortingOrder;
                in.collection->items.push_back({drawable, place, layer, order, 0, in.clip});
            } else if (auto* canvas = dynamic_cast<Canvas*>(component.get())) {
                in.canvas = canvas;
                if (!canvas->camera) in.collection = &NewOverlay(*canvas);
            } else if (dynamic_cast<ClipArea*>(component.get())) {
                clips = true;
            }
        }
        if (clips) in.clip = AddClip(*in.collection, object, place, in.clip);
        for (const auto& child : object.Children()) Visit(*child, place, in);
    }

    Collection& NewOverlay(const Canvas& canvas) {
        if (overlayCount_ == overlays.size()) overlays.emplace_back();
        Collection& overlay = overlays[overlayCount_++];
        Clear(overlay);
        overlay.canvas = &canvas;
        overlay.number = overlayCount_;
        return overlay;
    }

    static int AddClip(Collection& collection, const Object& object, const Matrix& place, int around) {
        const Rect own = object.LocalRect();
        const Vector4 lower = place * Vector4(own.x, own.y, 0, 1);
        const Vector4 upper = place * Vector4(own.x + own.width, own.y + own.height, 0, 1);
        Rect clip{lower.x, lower.y, upper.x - lower.x, upper.y - lower.y};
        if (around >= 0) {
            const Rect outer = collection.clips[static_cast<std::size_t>(around)];
            const float x = std::max(clip.x, outer.x), y = std::max(clip.y, outer.y);
            clip = {x, y, std::min(clip.x + clip.width, outer.x + outer.width) - x,
                    std::min(clip.y + clip.height, outer.y + outer.height) - y};
        }
        collection.clips.push_back(clip);
        return static_cast<int>(collection.clips.size()) - 1;
    }

    std::size_t overlayCount_ = 0;
};

Collector collector;

template <class ToScreen>
void DrawItems(const Collection& collection, const std::vector<const Item*>& items, ToScreen toScreen) {
    int clip = -1;
    for (const Item* item : items) {
        if (item->clip != clip) {
            clip = item->clip;
            std::optional<Rect> area;
            if (clip >= 0) area = toScreen(collection.clips[static_cast<std::size_t>(clip)]);
            painter->SetClip(area);
        }
        item->drawable->Draw(*painter, item->place);
    }
    if (clip != -1) painter->SetClip({});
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
    for (Item& item : collector.world.items) {
        if (!(layers >> item.drawable->object().layer & 1)) continue;
        // A flat view that is shaken must not change what lies on top.
        item.distance = camera.orthographic ? item.place[3].z : (view * item.place[3]).z;
        (dynamic_cast<SpriteMask*>(item.drawable) ? masks : seen).push_back(&item);
    }
    std::sort(seen.begin(), seen.end(), [](const Item* a, const Item* b) {
        return std::tuple(a->sortingLayer, a->sortingOrder, -a->distance, a) <  // at last by the order of the tree
               std::tuple(b->sortingLayer, b->sortingOrder, -b->distance, b);
    });

    if (camera.clears) {
        painter->Clear(camera.background);
    } else {
        painter->ClearDepthAndMasks();
    }
    if (camera.backdrop) DrawBackdrop(*camera.backdrop, camera.Aspect());
    painter->SetView(view);
    const auto toScreen = [&](const Rect& area) {
        const Vector2 lower = camera.WorldToScreen({area.x, area.y, 0});
        const Vector2 size = camera.WorldToScreen({area.x + area.width, area.y + area.height, 0}) - lower;
        return Rect{lower.x, lower.y, size.x, size.y};
    };
    if (!masks.empty()) {
        painter->SetDrawingMasks(true);
        DrawItems(collector.world, masks, toScreen);
        painter->SetDrawingMasks(false);
    }
    DrawItems(collector.world, seen, toScreen);
    painter->Flush();
}

void DrawOverlay(const Collection& overlay) {
    static std::vector<const Item*> items;
    items.clear();
    for (const Item& item : overlay.items) items.push_back(&item);
    painter->SetView(glm::ortho(0.0f, static_cast<float>(Screen::Width()), 0.0f, static_cast<float>(Screen::Height()),
                                -10000.0f, 10000.0f));
    DrawItems(overlay, items, [](const Rect& area) { return area; });
    painter->Flush();
}

// A window is to keep time first: where the processor draws it alone, the edges would take half of that time.
bool HasTimeForSmoothEdges() {
    if (!Quality::HasSmoothEdges()) return false;
    const std::string_view device = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return Window::IsHeadless() || device.find("llvmpipe") == std::string_view::npos;
}

void DrawAll() {
    Window::MakeCurrent();
    if (!painter) painter = std::make_unique<Painter>();
    if (!framebuffer) framebuffer = std::make_unique<Framebuffer>();
    framebuffer->Begin(Screen::Width(), Screen::Height(), HasTimeForSmoothEdges());
    painter->Clear({0, 0, 0, 1});
    collector.Collect();
    static std::vector<const Camera*> cameras;
    cameras.assign(Camera::Active().begin(), Camera::Active().end());
    std::sort(cameras.begin(), cameras.end(), [](auto* a, auto* b) { return a->depth < b->depth; });
    for (const Camera* camera : cameras) DrawWorld(*camera);
    for (const Collection& overlay : collector.overlays) DrawOverlay(overlay);
    framebuffer->Finish();
}

}  // namespace

void Picture::Draw() {
    DrawAll();
    if (Window::IsHeadless()) return;
    framebuffer->Show();
    Window::Show();
}

Pixels Picture::Capture() {
    return Capture({0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())});
}

Pixels Picture::Capture(const Rect& area) {
    DrawAll();
    const auto whole = [](float value) { return static_cast<int>(std::lround(value)); };
    const int x = whole(area.x), y = whole(area.y);
    Pixels pixels{whole(area.width), whole(area.height), {}};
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
    Quality::SetLevel(static_cast<int>(Quality::Names().size()) - 1);
}

}  // namespace engine
