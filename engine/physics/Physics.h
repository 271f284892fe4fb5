#pragma once

#include <cstdint>
#include <limits>
#include <optional>
#include <vector>

#include "engine/draw/Camera.h"
#include "engine/physics/Collider.h"

namespace engine {

struct RayHit {
    Collider* collider;
    Vector3 point;
    float distance;
};

// Looks for colliders in the world: only active ones, and only on the layers asked for, as Layers::Mask gives them.
class Physics {
public:
    static constexpr float everywhere = std::numeric_limits<float>::max();
    static constexpr std::uint32_t allLayers = ~0u;

    // What a ray meets: the nearest, or all from the nearest on. Of those equally near, the one drawn on top is first.
    static std::optional<RayHit> Cast(const Ray& ray, float length = everywhere, std::uint32_t layers = allLayers);
    static std::vector<RayHit> CastAll(const Ray& ray, float length = everywhere, std::uint32_t layers = allLayers);

    // All that a touch of the screen meets, as the main camera sees it.
    static std::vector<RayHit> CastFromScreen(Vector2 pixel, std::uint32_t layers = allLayers);

    static std::vector<Collider*> InSphere(Vector3 center, float radius, std::uint32_t layers = allLayers);

private:
    friend class Collider;
    friend class Engine;
    static void Add(Collider& collider);
    static void Remove(Collider& collider);
    static void ReadTaps();
    static void FixedStep();
    static void Reset();
};

}  // namespace engine
