#pragma once

#include <string_view>
#include <vector>

#include "engine/animation/Animated.h"
#include "engine/animation/Playback.h"

namespace engine {

// Plays clips without states: one, or several at the same time. After its end, everything stays as the clip left it.
class ClipPlayer : public Animated {
public:
    std::vector<Shared<AnimationClip>> clips;  // "stage/park#Swing, stage/park#Glow"
    bool playsAtStart = false;

    void Play();  // all of them
    void Play(std::string_view clip);
    void Stop();  // puts back what they moved
    bool IsPlaying() const;

protected:
    void OnStart() override;
    void OnDisable() override;
    void Animate(float seconds) override;

private:
    void Prepare();

    std::vector<Shared<AnimationClip>> prepared_;
    Playback playback_;
};

}  // namespace engine
