#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/animation/Animated.h"
#include "engine/animation/AnimatorController.h"
#include "engine/animation/Playback.h"

namespace engine {

// Plays the states of a controller on its object and all below it. If the controller has a figure, the first
// SpriteRenderer there shows it; so another controller makes another character of the same object.
//
// States and parameters that the controller does not have are ignored, so that content can leave some out. When its
// object is deactivated, everything moved goes back to its place; the next activation begins with the first state.
class Animator : public Animated {
public:
    Shared<AnimatorController> controller;

    void SetTrigger(std::string_view trigger);  // stays set until it has led to another state
    void ResetTrigger(std::string_view trigger);
    void SetFloat(std::string_view parameter, float value);

    void Play(std::string_view state);                 // blended in, for as long as the state says
    void PlayAt(std::string_view state, float share);  // without blending, and from that share of its clip on

    std::string_view StateName() const;  // of the first layer
    float StateSpeed() const;            // its own speed, times its speed parameter

protected:
    void OnEnable() override;
    void OnDisable() override;
    void Animate(float seconds) override;

private:
    using State = AnimatorController::State;

    bool Prepare();  // takes over a new controller; false without any
    void ShowFigure();
    void Begin();
    void TakeTransition(std::size_t layer);
    void Enter(std::string_view state, std::optional<float> share);
    void SetParameter(std::string_view name, float value);
    float SpeedOf(const State& state) const;

    Shared<AnimatorController> prepared_;
    Shared<PosedFigure> figure_;
    Playback playback_;
    std::vector<float> parameters_;
    std::vector<const State*> states_;  // the current one of each layer; null before it begins
};

}  // namespace engine
