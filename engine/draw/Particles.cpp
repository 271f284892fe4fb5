#include "engine/draw/Particles.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/base/Random.h"
#include "engine/draw/Quality.h"
#include "engine/objects/Describe.h"
#include "engine/storage/Resources.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

Shared<Sprite> SoftDot() {
    return Resources::Once([] {
        constexpr int size = 64;
        Pixels pixels{size, size, std::vector<std::uint8_t>(size * size * 4, 255)};
        for (int i = 0; i < size * size; ++i) {
            const Vector2 fromMiddle = (Vector2(i % size, i / size) + 0.5f) / (size / 2.0f) - 1.0f;
            const float strength = std::max(1 - glm::dot(fromMiddle, fromMiddle), 0.0f);
            pixels.rgba[static_cast<std::size_t>(i) * 4 + 3] = static_cast<std::uint8_t>(strength * strength * 255);
        }
        return Sprite::Create(std::make_shared<Texture>(std::move(pixels)));
    });
}

constexpr int most = 10'000;  // at the same time: a stage may ask for any number

template <class Call>
void ForAllBelow(const Object& object, Call call) {
    if (auto particles = object.Get<Particles>()) call(*particles);
    for (const auto& child : object.Children()) ForAllBelow(*child, call);
}

Vector2 Towards(float degrees) { return {-std::sin(glm::radians(degrees)), std::cos(glm::radians(degrees))}; }

}  // namespace

void Particles::Play() {
    ForAllBelow(object(), [](Particles& each) { each.Start(); });
}
void Particles::Stop() {
    ForAllBelow(object(), [](Particles& each) { each.starting_ = false; });
}

void Particles::OnEnable() {
    if (autoPlay) Start();
}

void Particles::OnDisable() {
    flying_.clear();
    starting_ = false;
}

void Particles::Start() {
    if (!IsActive()) return;
    starting_ = rate > 0;
    elapsed_ = 0;
    owed_ = 0;
    Launch(static_cast<int>(std::ceil(static_cast<float>(burst) * Quality::Share())));
}

void Particles::Launch(int count) {
    count = std::min(count, most - static_cast<int>(flying_.size()));
    if (colors.empty()) colors.emplace_back();
    const auto varied = [&](float value) { return value * (1 + variety * Random::Range(-1.0f, 1.0f)); };
    for (int i = 0; i < count; ++i) {
        const Vector2 start(Random::Range(-0.5f, 0.5f), Random::Range(-0.5f, 0.5f));
        const float share = (static_cast<float>(i) + Random::Value()) / static_cast<float>(count);  // spread evenly
        const float direction = (share - 0.5f) * spread;
        const float shade = Random::Value() * static_cast<float>(colors.size() - 1);
        const auto first = static_cast<std::size_t>(shade), second = std::min(first + 1, colors.size() - 1);
        flying_.push_back({.position = start * area,
                           .velocity = Towards(direction) * varied(speed),
                           .angle = spin == 0 ? direction : Random::Range(0.0f, 360.0f),
                           .spin = varied(spin) * (Random::Range(0, 2) == 0 ? 1.0f : -1.0f),
                           .age = 0,
                           .lifetime = std::max(varied(lifetime), 0.01f),
                           .size = varied(size),
                           .color = Lerp(colors[first], colors[second], shade - static_cast<float>(first))});
    }
}

void Particles::OnFrame() {
    if (isPaused) return;
    const float time = Time::Delta();
    for (Particle& each : flying_) {
        each.age += time;
        each.velocity *= std::exp(-drag * time);
        each.velocity.y -= gravity * time;
        each.position += each.velocity * time;
        each.angle += each.spin * time;
    }
    std::erase_if(flying_, [](const Particle& each) { return each.age >= each.lifetime; });

    if (!starting_) return;
    elapsed_ += time;
    owed_ += rate * Quality::Share() * time;
    const int count = Truncate<int>(owed_);
    owed_ -= static_cast<float>(count);
    Launch(count);
    starting_ = duration <= 0 || elapsed_ < duration;
}

void Particles::Draw(Painter& painter, const Matrix& place) {
    if (flying_.empty()) return;
    const Shared<Sprite> drawn = sprite ? sprite : SoftDot();
    const float width = drawn->Bounds().width;
    for (const Particle& each : flying_) {
        const float share = each.age / each.lifetime;
        const float scale = each.size * (1 + (endSize - 1) * share) / width;
        const Vector2 up = Towards(each.angle) * scale;
        Matrix own = place;
        own[0] = place[0] * up.y - place[1] * up.x;
        own[1] = place[0] * up.x + place[1] * up.y;
        own[3] = place * Vector4(each.position, 0, 1);
        const Color faded = Lerp(Color(), endColor, share * share);  // slowly at first
        painter.Draw(*drawn, own, color * each.color * faded, {.blend = blend, .mask = maskInteraction});
    }
}

DESCRIBE(Particles, BASE(Drawable) FIELDS(sprite, blend, maskInteraction, autoPlay, burst, rate, duration, area, spread,
                                          speed, drag, gravity, spin, lifetime, size, variety, colors, endSize,
                                          endColor) HANDLERS(Play, Stop))

}  // namespace engine
