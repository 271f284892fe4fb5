#pragma once

#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/draw/Painter.h"

namespace engine {

// Many small sprites that fly off and fade: splashes, sparks, confetti. They move, turn and are mirrored with their
// object. An effect with several kinds of them has these on several objects, one below the other.
class Particles : public Drawable {
public:
    Shared<Sprite> sprite;  // a soft dot when absent
    Blend blend = Blend::Alpha;
    bool autoPlay = true;  // whenever its object is activated

    int burst = 20;      // how many start at once
    float rate = 0;      // how many more start in a second,
    float duration = 0;  // and for how many seconds; until it is stopped with 0

    Vector2 area;                        // they start anywhere in it, around the object
    float spread = 360;                  // they fly off upwards, within so many degrees
    float speed = 3;                     // in units a second
    float drag = 0;                      // takes that speed away: with 3, nearly all of it in a second
    float gravity = 0;                   // pulls down, in units a second every second
    float spin = 0;                      // degrees a second, either way; without it they fly with their upper end ahead
    float lifetime = 0.6f;               // in seconds
    float size = 0.3f;                   // width in units
    float variety = 0.3f;                // the share by which speed, spin, lifetime and size may differ from all that
    std::vector<Color> colors{Color()};  // each takes one of them, or something between two neighbours

    float endSize = 0;           // what has become of its size at the end of its life, as a share,
    Color endColor{1, 1, 1, 0};  // and of its colour

    void Play();  // with those below its object; also again while it plays
    void Stop();  // no more start, and those that fly go on to their end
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
    float owed_ = 0;  // the part of a particle that the last frames were too short for
};

}  // namespace engine
