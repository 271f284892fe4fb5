#include "engine/animation/Playback.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <limits>

#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/FieldReader.h"

namespace engine {
namespace {

Component* FindComponent(const Object& object, const TypeInfo& type) {
    for (const auto& component : object.Components()) {
        for (const TypeInfo* its = &component->Type(); its; its = its->Base()) {
            if (its == &type) return component.get();
        }
    }
    return nullptr;
}

void* AddressOf(const FieldInfo& wanted, const TypeInfo& type, void* owner) {
    void* found = nullptr;
    type.VisitFields(owner, [&](const FieldInfo& field, void* address) {
        if (&field == &wanted) found = address;
    });
    return found;
}

}  // namespace

KeyValue Playback::Value::Get() const {
    if (address) return ReadValue(*type, address);
    return Vector4(static_cast<const Object&>(*owner).IsActive() ? 1 : 0);
}

void Playback::Value::Set(const KeyValue& value) const {
    if (address) {
        WriteValue(*type, address, value);
    } else {
        static_cast<Object&>(*owner).SetActive(std::get<Vector4>(value).x != 0);
    }
}

void Playback::Bind(Object& root, PosedFigure* figure, std::span<const Shared<AnimationClip>> clips,
                    std::size_t channels) {
    ++changes_;
    values_.clear();
    channels_.assign(channels, {});
    clips_ = std::make_shared<std::vector<BoundClip>>();
    for (const auto& clip : clips) {
        BoundClip& bound = clips_->emplace_back(BoundClip{clip, {}, {}});
        for (const Track& track : clip->tracks) bound.values.push_back(BindTrack(root, figure, track));
        for (const SourceElement& call : clip->calls) {
            const FieldReader reader(*call.file, &root);
            reader.Read(*Types::Find(typeid(ClipCall)), &bound.calls.emplace_back(), call.element);
        }
    }
}

// Returns the index of the value that a track moves. Tracks of several clips can share one.
std::size_t Playback::BindTrack(Object& root, PosedFigure* figure, const Track& track) {
    for (std::size_t i = 0; i < values_.size(); ++i) {
        if (values_[i].track->IsOfSameValue(track)) return i;
    }
    Tracked* owner = nullptr;
    void* fields = nullptr;
    Object* object = &root;
    if (!track.object.empty()) object = root.Find(track.object);
    if (!track.part.empty()) {
        fields = figure ? figure->Find(track.part) : nullptr;
        owner = fields ? &root : nullptr;
    } else if (track.type->id == typeid(Object)) {
        owner = object;
        fields = object;
    } else if (Component* component = object ? FindComponent(*object, *track.type) : nullptr) {
        owner = component;
        fields = track.type->fromComponent(*component);
    }
    if (!owner) Log::Error("{0}: \"{1}\" has nothing of that name", track.source.Place(), root.name);
    void* address = owner && track.field ? AddressOf(*track.field, *track.type, fields) : nullptr;
    values_.push_back({.owner = owner, .address = address, .type = &track.Type(), .track = &track});
    return values_.size() - 1;
}

void Playback::Play(std::size_t channel, const AnimationClip& clip, float blend, float from) {
    const auto bound =
        std::find_if(clips_->begin(), clips_->end(), [&](auto& each) { return each.clip.get() == &clip; });
    if (bound == clips_->end()) return;
    for (Value& value : values_) {
        if (value.channel != channel || !value.owner) continue;
        Take(value, channel);
        value.isLeaving = true;
    }
    for (const std::size_t index : bound->values) {
        if (values_[index].owner) Take(values_[index], channel);
    }
    channels_[channel] = {.clip = &*bound, .time = from * clip.length, .blend = blend};
    ++changes_;
}

// From now on the channel moves the value, beginning with what it is at present.
void Playback::Take(Value& value, std::size_t channel) {
    if (!value.channel) value.rest = value.Get();
    if (IsSmooth(*value.type)) value.from = std::get<Vector4>(value.Get());
    value.last = nullptr;
    value.channel = channel;
    value.isLeaving = false;
}

void Playback::Advance(std::size_t index, float seconds, float speed) {
    Channel& channel = channels_[index];
    if (!channel.clip) return;
    const double before = channel.time, now = before + seconds * speed;
    channel.time = now;
    channel.blended += seconds;
    const auto clips = clips_;  // kept alive: what a clip changes or calls may bind other clips
    BoundClip& bound = *channel.clip;
    const int changes = changes_;
    Show(index, bound);
    if (changes == changes_) Call(bound, before, now);
}

void Playback::Show(std::size_t index, const BoundClip& bound) {
    const Channel channel = channels_[index];
    const AnimationClip& clip = *bound.clip;
    const int changes = changes_;
    const double length = clip.length;
    const auto time = static_cast<float>(clip.loops ? std::fmod(channel.time, length) : std::min(channel.time, length));
    const float weight = channel.blended < channel.blend ? Eased(Ease::Out, channel.blended / channel.blend) : 1;
    for (std::size_t i = 0; i < clip.tracks.size() && changes == changes_; ++i) {
        Value& value = values_[bound.values[i]];
        if (!value.owner) continue;
        if (!value.channel) Take(value, index);  // another channel no longer moves it
        if (value.channel != index) continue;
        if (IsSmooth(*value.type)) {
            value.Set(glm::mix(value.from, clip.tracks[i].NumbersAt(time, clip.length, clip.loops), weight));
        } else if (const Key& key = clip.tracks[i].LastKey(time); &key != value.last) {
            value.last = &key;
            value.Set(key.value);
        }
    }
    for (std::size_t i = 0; i < values_.size() && changes == changes_; ++i) {
        Value& value = values_[i];
        if (value.channel != index || !value.isLeaving || !value.owner) continue;
        const bool isThere = weight == 1 || !IsSmooth(*value.type);
        if (isThere) value.channel.reset();
        value.Set(isThere ? value.rest : glm::mix(value.from, std::get<Vector4>(value.rest), weight));
    }
}

// Makes the calls of the time from `from` up to, but not including, `to`. When a clip ends that does not loop, those at
// its very end are included, as another state may follow before the next step.
void Playback::Call(BoundClip& bound, double from, double to) {
    const int changes = changes_;
    const double length = bound.clip->length;
    const bool loops = bound.clip->loops;
    if (!loops && from >= length) return;
    if (!loops && to >= length) to = std::numeric_limits<double>::infinity();
    for (ClipCall& call : bound.calls) {
        double loop = loops ? std::max(std::floor((from - call.at) / length), 0.0) : 0;
        if (loops && call.at + loop * length < from) ++loop;  // the division above is not exact
        const double at = call.at + loop * length;
        if (at >= from && at < to && changes == changes_) call.to.Raise();
    }
}

void Playback::Hold(std::size_t channel) {
    channels_[channel].clip = nullptr;
    ++changes_;
}

void Playback::Stop() {
    ++changes_;
    for (std::size_t i = 0; i < values_.size(); ++i) {  // by index, as handlers called meanwhile may bind other clips
        Value& value = values_[i];
        if (std::exchange(value.channel, std::nullopt) && value.owner) value.Set(value.rest);
    }
    std::fill(channels_.begin(), channels_.end(), Channel());
}

float Playback::Progress(std::size_t index) const {
    const Channel& channel = channels_[index];
    return channel.clip ? static_cast<float>(channel.time / channel.clip->clip->length) : 0;
}

DESCRIBE(ClipCall, FIELDS(at, to))

}  // namespace engine
