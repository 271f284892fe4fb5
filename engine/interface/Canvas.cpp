#include "engine/interface/Canvas.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/draw/Painter.h"
#include "engine/draw/SpriteMask.h"
#include "engine/interface/Arranged.h"
#include "engine/interface/Lens.h"
#include "engine/objects/Describe.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/Role.h"
#include "engine/scenes/Scenes.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/window/Screen.h"

namespace engine {
namespace {

constexpr int mostRounds = 10;  // for content that changes again every time

std::vector<Canvas*> canvases;  // the enabled ones

struct ToArrange {
    Ref<Component> component;  // may be destroyed before its turn
    Arranged* arranged;
};
std::vector<ToArrange> toArrange;  // kept to allocate nothing; a nested call appends its own, and removes them

void CollectArranged(const Object& object) {
    if (!object.IsActive()) return;
    for (const auto& child : object.Children()) CollectArranged(*child);
    for (const auto& component : object.Components()) {
        if (!component->IsEnabled()) continue;
        if (auto* arranged = As<Arranged>(*component)) toArrange.push_back({*component, arranged});
    }
}

bool ArrangeOnce(std::size_t begin) {
    bool changed = false;
    for (std::size_t i = begin, end = toArrange.size(); i < end; ++i) {
        const auto [component, arranged] = toArrange[i];
        if (!component || !component->IsActive()) continue;
        Lifecycle::Try(*component, "Arrange", [&] { changed |= arranged->Arrange(); });
    }
    toArrange.resize(begin);
    return changed;
}

template <class Collect>
void ArrangeAll(Collect collect) {
    bool changed = true;
    for (int round = 0; changed && round < mostRounds; ++round) {
        const std::size_t begin = toArrange.size();
        collect();
        changed = ArrangeOnce(begin);
    }
}

struct Seen {
    Drawable* drawable;
    View view;
};
std::vector<Seen> seen;  // in the order of the tree

void CollectSeen(const Object& object, View view, const Painter& painter) {
    for (const auto& component : object.Components()) {
        const auto* lens = component->IsEnabled() ? As<Lens>(*component) : nullptr;
        if (lens) lens->Apply(view, painter);
    }
    for (const auto& component : object.Components()) {
        auto* drawable = component->IsEnabled() ? As<Drawable>(*component) : nullptr;
        if (drawable && !As<Surface>(*drawable)) seen.push_back({drawable, view});
    }
    for (const auto& child : object.Children()) {
        if (child->IsActive()) CollectSeen(*child, {view.place * child->ToParent(), view.clip, view.tint}, painter);
    }
}

void DrawAll(Painter& painter, const std::vector<const Seen*>& things) {
    std::optional<Rect> clip;
    for (const Seen* thing : things) {
        if (thing->view.clip != clip) {
            clip = thing->view.clip;
            painter.SetClip(clip);
        }
        painter.SetTint(thing->view.tint);
        Lifecycle::Try(*thing->drawable, "Draw", [&] { thing->drawable->Draw(painter, thing->view.place); });
    }
    painter.SetTint({});
    if (clip) painter.SetClip({});
}

// The sibling indices from the root to an object: a greater path is later in the tree, and drawn on top.
std::vector<int> PathTo(const Object& object) {
    std::vector<int> path;
    for (const Object* each = &object; each; each = each->Parent()) path.push_back(each->SiblingIndex());
    path.push_back(object.IsBelow(*Scenes::Roots().back()));
    std::reverse(path.begin(), path.end());
    return path;
}

}  // namespace

float Canvas::ScaleFactor() const {
    const float width = static_cast<float>(Screen::Width()) / referenceSize.x;
    const float height = static_cast<float>(Screen::Height()) / referenceSize.y;
    if (match < 0) return std::min(width, height);
    return std::exp2(Lerp(std::log2(width), std::log2(height), match));  // half way from 1/2 to 2 is 1
}

Rect Canvas::PixelRect() const {
    return {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

void Canvas::OnEnable() {
    canvases.push_back(this);
    Fit();
}

void Canvas::OnDisable() { std::erase(canvases, this); }

bool Canvas::IsOnAnother() const { return object().Parent() && object().Parent()->GetInParents<Canvas>(); }

void Canvas::Fit() {
    if (IsOnAnother()) return;
    const float factor = ScaleFactor();
    const Vector2 pixels = PixelRect().Size();
    Object& plane = object();
    if (!plane.layout) plane.layout.emplace();
    plane.layout->size = pixels / factor;

    Vector3 position(pixels / 2.0f, 0), scale(factor, factor, 1);
    plane.rotation = {};
    if (camera) {
        const Vector3 sight = camera->ScreenRay(pixels / 2.0f).direction;
        const float height = camera->orthographic ? 2 * camera->orthographicSize
                                                  : 2 * planeDistance * std::tan(glm::radians(camera->fieldOfView) / 2);
        TakeApart(camera->object().ToWorld(), position, plane.rotation, scale);
        position += sight * planeDistance;
        scale = Vector3(height / pixels.y * factor);
    }
    Matrix world = Placement(position, plane.rotation, scale);
    if (const Object* parent = plane.Parent()) world = Inverse(parent->ToWorld()) * world;
    TakeApart(world, position, plane.rotation, plane.scale);
    plane.SetLocalPosition(position);
}

void Canvas::UpdateAll() {
    GlyphAtlas::Tidy();
    for (Canvas* canvas : canvases) canvas->Fit();
    ArrangeAll([] {
        for (const Canvas* canvas : canvases) {
            if (!canvas->IsOnAnother()) CollectArranged(canvas->object());
        }
    });
}

void Canvas::Update(const Object& part) {
    ArrangeAll([&] { CollectArranged(part); });
}

const std::vector<Canvas*>& Canvas::FromTopToBottom() {
    static std::vector<Canvas*> all;  // every touch asks for it
    all.clear();
    for (Canvas* canvas : canvases) {
        const bool isSeen = !canvas->camera || canvas->camera->IsActive();
        if (isSeen && !canvas->IsOnAnother()) all.push_back(canvas);
    }
    std::sort(all.begin(), all.end(), [](const Canvas* a, const Canvas* b) {
        const auto rank = [](const Canvas& c) { return std::tuple(!c.camera, c.sortingLayer, c.sortingOrder); };
        return rank(*a) != rank(*b) ? rank(*a) > rank(*b) : PathTo(a->object()) > PathTo(b->object());
    });
    return all;
}

Vector3 Canvas::ScreenToWorld(Vector2 pixel) const {
    if (!camera) return {pixel, 0};
    const Ray ray = camera->ScreenRay(pixel);
    const Matrix plane = object().ToWorld();
    const Vector3 normal(plane[2]);
    return ray.origin +
           ray.direction * (glm::dot(Vector3(plane[3]) - ray.origin, normal) / glm::dot(ray.direction, normal));
}

void Canvas::Draw(Painter& painter, const Matrix& place) {
    static std::vector<const Seen*> things, masks;
    seen.clear();
    things.clear();
    masks.clear();
    CollectSeen(object(), {place, {}, {}}, painter);
    for (const Seen& each : seen) (As<SpriteMask>(*each.drawable) ? masks : things).push_back(&each);
    std::sort(things.begin(), things.end(), [](const Seen* a, const Seen* b) {
        return std::tuple(a->drawable->sortingLayer, a->drawable->sortingOrder, a) <  // at last by the tree
               std::tuple(b->drawable->sortingLayer, b->drawable->sortingOrder, b);
    });
    if (!masks.empty()) {
        painter.SetDrawingMasks(true);
        DrawAll(painter, masks);
        painter.SetDrawingMasks(false);
    }
    DrawAll(painter, things);
}

void Canvas::Apply(View& view, const Painter&) const { view.tint = view.tint * color; }

DESCRIBE(Canvas, BASE(Drawable) FIELDS(referenceSize, match, camera, planeDistance))

}  // namespace engine
