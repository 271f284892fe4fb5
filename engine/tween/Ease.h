#pragma once

namespace engine {

// How a change is spread over its time.
enum class Ease {
    Linear,
    In,         // starts slowly
    Out,        // ends slowly: the usual one
    InOut,      // both
    Overshoot,  // goes a little too far and comes back
    Hold        // jumps at the very end
};

constexpr Ease usualEase = Ease::Out;

// The share of the change that is done after this share of its time.
float Eased(Ease ease, float progress);

}  // namespace engine
