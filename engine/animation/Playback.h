#pragma once

#include <optional>
#include <span>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/PosedFigure.h"
#include "engine/objects/Event.h"
#include "engine/objects/Object.h"

namespace engine {

// A handler that a clip calls, as found for one playback.
struct ClipCall {
    float at = 0;  // in seconds
    Event<> to;
};

// Shows clips on an object and on what is below it. Every channel has its own, beside the others. A value passes
// smoothly from one clip of its channel to the next, and back to what it was when none moves it any more.
class Playback {
public:
    // Finds what the clips move, and logs what is missing.
    void Bind(Object& root, PosedFigure* figure, std::span<const Shared<AnimationClip>> clips, std::size_t channels);

    void Play(std::size_t channel, const AnimationClip& clip, float blend, float from = 0);  // from a share of it
    void Advance(std::size_t channel, float seconds, float speed = 1);
    void Hold(std::size_t channel);  // ends, and leaves all as it is
    void Stop();                     // ends them all, and puts everything back at once

    bool IsPlaying(std::size_t channel) const { return channel < channels_.size() && channels_[channel].clip; }
    float Progress(std::size_t channel) const;  // 1 at the end of the clip, and at that of its first loop

private:
    struct Value {
        Ref<Tracked> owner;
        void* address;          // none: whether the owner, an object, is active
        const ValueType* type;  // that it has
        const Track* track;     // one that moves it

        std::optional<std::size_t> channel;  // that moves it now
        bool isLeaving = false;              // on its way back
        KeyValue rest;                       // what it was before it was moved
        Vector4 from;                        // what it was when the present clip began
        const Key* last = nullptr;           // for one that jumps: what it shows

        KeyValue Get() const;
        void Set(const KeyValue& value) const;
    };
    struct BoundClip {
        Shared<AnimationClip> clip;
        std::vector<std::size_t> values;  // one for each track
        std::vector<ClipCall> calls;
    };
    struct Channel {
        BoundClip* clip = nullptr;
        float time = 0;  // since its beginning, over all loops
        float blend = 0, blended = 0;
    };

    std::size_t BindTrack(Object& root, PosedFigure* figure, const Track& track);
    void Take(Value& value, std::size_t channel);
    void Show(std::size_t channel, const BoundClip& bound);
    void Call(BoundClip& bound, float from, float to);

    std::vector<Value> values_;
    Shared<std::vector<BoundClip>> clips_;
    std::vector<Channel> channels_;
    int changes_ = 0;  // whatever a clip switches or calls may stop it, or bind others
};

}  // namespace engine
