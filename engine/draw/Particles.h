#pragma once

#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/draw/Painter.h"

namespace engine {

// Many small sprites that fly off and fade: splashes, sparks, confetti. They move and turn with their object. An effect
// of several kinds of particles is made of several objects, one below the other, each with this component.
class Particles : public Drawable {
public:
    Shared<Sprite> sprite;  // a soft dot when absent
    Blend blend = Blend::Alpha;
    MaskInteraction maskInteraction = MaskInteraction::None;
    bool autoPlay = true;   // whenever its object is activated
    bool isPaused = false;  // stands still, and goes on afterwards

    int burst = 20;      // how many start at once
    float rate = 0;      // how many more start every second
    float duration = 0;  // for how many seconds more start; with 0, until Stop

    Vector2 area;                        // they start anywhere in it, around the object
    float spread = 360;                  // they fly off upwards, within so many degrees
    float speed = 3;                     // in units a second
    float drag = 0;                      // slows them down: with 3, nearly all speed is lost within a second
    float gravity = 0;                   // pulls down, in units a second every second
    float spin = 0;                      // degrees a second, to either side; with 0 they point where they fly
    float lifetime = 0.6f;               // in seconds
    float size = 0.3f;                   // width in units
    float variety = 0.3f;                // speed, spin, lifetime and size differ by up to this share
    std::vector<Color> colors{Color()};  // each particle gets one of them, or a mixture of two neighbours

    // At the end of its life, the size and colour of a particle have been multiplied by these.
    float endSize = 0;
    Color endColor{1, 1, 1, 0};

    void Play();  // also all Particles below its object; starts again if it plays already
    void Stop();  // no more start; those that fly live on to their end
    bool IsPlaying() const { return starting_ || !flying_.empty(); }

    void Draw(Painter& painter, const Matrix& place) override;

protected:
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    struct Particle {
        Vector2 position, velocity;
        float angle, spin, age, lifetime, size;  // degrees, seconds
        Color color;
    };

    void Start();
    void Launch(int count);

    std::vector<Particle> flying_;
    bool starting_ = false;
    float elapsed_ = 0;
    float owed_ = 0;  // particles due by `rate` that have not started: a part of one
};

}  // namespace engine
