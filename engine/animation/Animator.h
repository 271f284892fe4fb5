#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/animation/Animated.h"
#include "engine/animation/AnimatorController.h"
#include "engine/animation/Playback.h"

namespace engine {

// Shows the states of a controller on its object and what is below that. A controller with a figure is seen through the
// first SpriteRenderer there: with another controller, another character stands in its place.
//
// States and parameters that the controller does not have are ignored, so that content can leave out what it likes.
// When its object is deactivated, everything goes back to its place, and the next activation begins anew.
class Animator : public Animated {
public:
    Shared<AnimatorController> controller;
    float speed = 1;  // 0 holds the pose

    void SetTrigger(std::string_view trigger);  // stays set until a way to another state uses it
    void ResetTrigger(std::string_view trigger);
    void SetFloat(std::string_view parameter, float value);

    void Play(std::string_view state);                 // blended in as it says
    void PlayAt(std::string_view state, float share);  // at once, from that share of its clip

    std::string_view StateName() const;  // of the first layer
    float StateSpeed() const;            // by its own speed and parameter

protected:
    void OnEnable() override;
    void OnDisable() override;
    void Animate(float seconds) override;

private:
    using State = AnimatorController::State;

    bool Prepare();  // for the controller that it has now; false when that is none
    void ShowFigure();
    void Begin();
    void GoOn(std::size_t layer);
    void Enter(std::string_view state, std::optional<float> share);
    void SetParameter(std::string_view name, float value);
    float SpeedOf(const State& state) const;

    Shared<AnimatorController> prepared_;
    Shared<PosedFigure> figure_;
    Playback playback_;
    std::vector<float> parameters_;
    std::vector<const State*> states_;  // one for each layer; none before it begins
};

}  // namespace engine
