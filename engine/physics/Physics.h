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

// Finds the active colliders of the world, on all layers or on those of a Layers::Mask.
class Physics {
public:
    static constexpr float everywhere = std::numeric_limits<float>::max();
    static constexpr std::uint32_t allLayers = ~0u;

    // The nearest collider that a ray meets, or all of them, the nearest first. Of those at the same distance, the one
    // drawn on top comes first.
    static std::optional<RayHit> Cast(const Ray& ray, float length = everywhere, std::uint32_t layers = allLayers);
    static std::vector<RayHit> CastAll(const Ray& ray, float length = everywhere, std::uint32_t layers = allLayers);

    // All colliders that the main camera shows at a point of the screen.
    static std::vector<RayHit> CastFromScreen(Vector2 pixel);

    static std::vector<Collider*> InSphere(Vector3 center, float radius, std::uint32_t layers = allLayers);

private:
    friend class Collider;
    friend class Engine;
    static void Add(Collider& collider);
    static void Remove(Collider& collider);
    static void RaiseTaps();
    static void FixedStep();
    static void Reset();
};

}  // namespace engine
