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

// Plays clips on an object and all below it: one clip on each channel, all channels at the same time. When another clip
// follows on a channel, values pass smoothly into it; those that it does not move go back to what they were at first.
class Playback {
public:
    // Looks up all that the clips move and call, and logs what is missing.
    void Bind(Object& root, PosedFigure* figure, std::span<const Shared<AnimationClip>> clips, std::size_t channels);

    // `from` is the share of the clip to begin with, `blend` how many seconds the change from the last clip takes.
    void Play(std::size_t channel, const AnimationClip& clip, float blend, float from = 0);
    void Advance(std::size_t channel, float seconds, float speed = 1);
    void Hold(std::size_t channel);  // ends its clip, and leaves everything as it is
    void Stop();                     // ends all clips, and puts everything back at once

    bool IsPlaying(std::size_t channel) const { return channel < channels_.size() && channels_[channel].clip; }
    float Progress(std::size_t channel) const;  // 1 at the end of the clip, 2 after a second loop

private:
    struct Value {
        Ref<Tracked> owner;  // the object or component that has it
        void* address;       // null for an object's `active`, which is no field
        const ValueType* type;
        const Track* track;  // the first that moves it

        std::optional<std::size_t> channel;  // the one that moves it now
        bool isLeaving = false;              // goes back to `rest`: the present clip does not move it
        KeyValue rest;                       // what it was before it was moved
        Vector4 from;                        // what it was when the present clip began
        const Key* last = nullptr;           // the key that it shows, if it jumps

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
        double time = 0;  // since its beginning, over all loops, which can be those of days
        float blend = 0, blended = 0;
    };

    std::size_t BindTrack(Object& root, PosedFigure* figure, const Track& track);
    void Take(Value& value, std::size_t channel);
    void Show(std::size_t channel, const BoundClip& bound);
    void Call(BoundClip& bound, double from, double to);

    std::vector<Value> values_;
    Shared<std::vector<BoundClip>> clips_;
    std::vector<Channel> channels_;
    int changes_ = 0;  // counts Bind, Play and Stop: handlers that a clip calls may do that in the middle of a step
};

}  // namespace engine
