#include "engine/animation/Animator.h"

#include <algorithm>

#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Describe.h"

namespace engine {

void Animator::SetTrigger(std::string_view trigger) { SetParameter(trigger, 1); }
void Animator::ResetTrigger(std::string_view trigger) { SetParameter(trigger, 0); }
void Animator::SetFloat(std::string_view parameter, float value) { SetParameter(parameter, value); }

void Animator::Play(std::string_view state) { Enter(state, std::nullopt); }
void Animator::PlayAt(std::string_view state, float share) { Enter(state, share); }

std::string_view Animator::StateName() const {
    return states_.empty() || !states_[0] ? std::string_view() : states_[0]->name;
}
float Animator::StateSpeed() const { return states_.empty() || !states_[0] ? 1 : SpeedOf(*states_[0]); }

float Animator::SpeedOf(const State& state) const {
    return state.speed * (state.speedParameter < 0 ? 1 : parameters_[static_cast<std::size_t>(state.speedParameter)]);
}

void Animator::SetParameter(std::string_view name, float value) {
    const int index = Prepare() ? prepared_->FindParameter(name) : -1;
    if (index >= 0) parameters_[static_cast<std::size_t>(index)] = value;
}

bool Animator::Prepare() {
    if (prepared_ == controller) return prepared_ != nullptr;
    playback_.Stop();
    const auto earlier = std::exchange(prepared_, controller);
    const auto values = std::exchange(parameters_, {});
    states_.clear();
    if (!prepared_) return false;
    for (const auto& [name, first] : prepared_->parameters) {
        const int known = earlier && first != 0 ? earlier->FindParameter(name) : -1;  // only speeds are kept
        parameters_.push_back(known < 0 ? first : values[static_cast<std::size_t>(known)]);
    }
    ShowFigure();
    playback_.Bind(object(), figure_.get(), prepared_->clips, prepared_->layers.size());
    states_.resize(prepared_->layers.size());
    Begin();
    return true;
}

void Animator::ShowFigure() {
    const auto earlier = std::exchange(figure_, nullptr);
    if (prepared_->figure) figure_ = std::make_shared<PosedFigure>(prepared_->figure);
    auto renderer = object().GetInChildren<SpriteRenderer>(Search::IncludeInactive);
    if (renderer && (figure_ || renderer->sprite == earlier)) renderer->sprite = figure_;
}

void Animator::Begin() {
    for (std::size_t layer = 0; layer < states_.size(); ++layer) {
        const auto& states = prepared_->layers[layer].states;
        if (!states_[layer] && !states.empty()) Enter(states[0].name, 0);
    }
}

void Animator::Enter(std::string_view name, std::optional<float> share) {
    if (!Prepare()) return;
    for (std::size_t layer = 0; layer < states_.size(); ++layer) {
        for (const State& state : prepared_->layers[layer].states) {
            if (state.name != name) continue;
            states_[layer] = &state;
            playback_.Play(layer, *state.clip, share ? 0 : state.blend, share.value_or(0));
            if (share) playback_.Advance(layer, 0);  // shown at once, also when `speed` is 0
            return;
        }
    }
}

void Animator::Animate(float seconds) {
    if (!Prepare() || seconds == 0) return;
    for (std::size_t layer = 0; layer < states_.size(); ++layer) {
        TakeTransition(layer);
        if (states_[layer]) playback_.Advance(layer, seconds, SpeedOf(*states_[layer]));
    }
}

// Enters another state if a transition to one is due: the first that is.
void Animator::TakeTransition(std::size_t layer) {
    if (!states_[layer]) return;
    const float progress = playback_.Progress(layer);
    const AnimatorController::Layer& all = prepared_->layers[layer];
    for (const auto* transitions : {&all.transitions, &states_[layer]->transitions}) {
        for (const AnimatorController::Transition& each : *transitions) {
            float* trigger = each.trigger < 0 ? nullptr : &parameters_[static_cast<std::size_t>(each.trigger)];
            if ((trigger && *trigger == 0) || progress < each.after) continue;
            if (trigger) *trigger = 0;
            return Enter(each.to, std::nullopt);
        }
    }
}

void Animator::OnEnable() {
    Animated::OnEnable();
    if (Prepare()) Begin();
}

void Animator::OnDisable() {
    Animated::OnDisable();
    if (object().IsActiveInHierarchy() || !prepared_) return;  // if only the component is disabled, the pose stays
    playback_.Stop();
    std::fill(states_.begin(), states_.end(), nullptr);
    for (std::size_t i = 0; i < parameters_.size(); ++i) {
        if (prepared_->parameters[i].value == 0) parameters_[i] = 0;  // triggers
    }
}

DESCRIBE(Animator, BASE(Animated) FIELDS(controller) HANDLERS(SetTrigger, ResetTrigger, Play))

}  // namespace engine
