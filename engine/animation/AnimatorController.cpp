#include "engine/animation/AnimatorController.h"

#include <algorithm>

#include "engine/animation/PosedFigure.h"
#include "engine/base/Log.h"
#include "engine/objects/Describe.h"
#include "engine/scenes/FieldReader.h"
#include "engine/storage/Resources.h"

namespace engine {
namespace {

using State = AnimatorController::State;
using Layer = AnimatorController::Layer;
using Transition = AnimatorController::Transition;

const FieldInfo* FindField(const TypeInfo* type, std::string_view name) {
    for (; type; type = type->Base()) {
        for (const FieldInfo& field : type->fields) {
            if (field.name == name) return &field;
        }
    }
    return nullptr;
}

class ControllerReader {
public:
    explicit ControllerReader(const std::string& path) : file_(std::make_shared<XmlFile>(path)) {}

    Shared<AnimatorController> Read() {
        const pugi::xml_node root = file_->Root();
        if (std::string_view(root.name()) != "AnimatorController") return nullptr;
        controller_->layers.resize(1);
        for (const pugi::xml_attribute attribute : root.attributes()) {
            const std::string_view name = attribute.name();
            if (name == "template") {
                const auto start = Load<AnimatorController>(attribute, root);
                if (start) *controller_ = *start;
            } else if (name != "figure" && name != "blend") {
                Complain(root, Format("an AnimatorController has no \"{0}\"", name));
            }
        }
        controller_->name.clear();
        if (const auto figure = root.attribute("figure")) controller_->figure = Load<Figure>(figure, root);
        blend_ = root.attribute("blend").as_float();
        ReadLayer(root, 0);
        for (const pugi::xml_node layer : root.children("layer")) {
            controller_->layers.emplace_back();
            ReadLayer(layer, controller_->layers.size() - 1);
        }
        controller_->clips.clear();
        for (const Layer& layer : controller_->layers) {
            for (const State& state : layer.states) controller_->clips.push_back(state.clip);
        }
        Check();
        return controller_;
    }

private:
    template <class T>
    Shared<T> Load(pugi::xml_attribute path, pugi::xml_node element) const {
        auto asset = Resources::Load<T>(path.value());
        if (!asset) Complain(element, Format("there is no {0} \"{1}\"", path.name(), path.value()));
        return asset;
    }

    void ReadLayer(pugi::xml_node element, std::size_t layer) {
        for (const pugi::xml_node child : element.children()) {
            const std::string_view name = child.name();
            if (name == "state") {
                ReadState(child, layer);
            } else if (name == "go") {
                controller_->layers[layer].transitions.push_back(ReadTransition(child));
            } else if (child.type() == pugi::node_element && name != "layer") {
                Complain(child, Format("\"{0}\" is neither a state, nor a go, nor a layer", name));
            }
        }
    }

    // Finds it in any layer, or makes a new one.
    State& StateToRead(const std::string& name, std::size_t& layer) {
        for (std::size_t i = 0; i < controller_->layers.size(); ++i) {
            for (State& state : controller_->layers[i].states) {
                if (state.name != name) continue;
                layer = i;
                return state;
            }
        }
        auto& states = controller_->layers[layer].states;
        return states.emplace_back(State{.name = name, .clip = std::make_shared<AnimationClip>(), .blend = blend_});
    }

    void ReadState(pugi::xml_node element, std::size_t layer) {
        const std::string name = element.attribute("name").value();
        const auto like = element.attribute("like");
        const State* other = FindState(like.value());
        if (like && !other) Complain(element, Format("no state \"{0}\" stands before this one", like.value()));
        const auto model = other ? other->clip : nullptr;
        State& state = StateToRead(name, layer);
        // A copy, since the clip may belong to another controller as well: to the template of this one.
        auto clip = std::make_shared<AnimationClip>(*(model ? model : state.clip));
        clip->name = name;
        state.clip = clip;
        auto& transitions = controller_->layers[layer].transitions;
        for (const pugi::xml_attribute attribute : element.attributes()) {
            const std::string_view what = attribute.name();
            if (what == "length") {
                clip->length = std::max(attribute.as_float(), 0.001f);
            } else if (what == "loops") {
                clip->loops = attribute.as_bool();
            } else if (what == "blend") {
                state.blend = attribute.as_float();
            } else if (what == "on") {
                std::erase_if(transitions, [&](const Transition& each) { return each.to == name; });
                transitions.push_back({name, Parameter(attribute.value(), 0), 0});
            } else if (what == "then") {
                std::erase_if(state.transitions, [](const Transition& each) { return each.trigger < 0; });
                state.transitions.push_back({.to = Target(element, attribute.value()), .after = 1});
            } else if (what == "speed") {
                if (!FieldReader::Parse(ValueTypeOf<float>(), &state.speed, attribute.value())) {
                    state.speedParameter = Parameter(attribute.value(), 1);
                }
            } else if (what != "name" && what != "like") {
                Complain(element, Format("a state has no \"{0}\"", what));
            }
        }
        for (const pugi::xml_node child : element.children()) {
            const std::string_view what = child.name();
            if (child.type() != pugi::node_element) continue;
            if (what == "go") {
                state.transitions.push_back(ReadTransition(child));
            } else if (what == "call") {
                clip->calls.push_back({file_, child});
            } else if (what == "object") {
                ReadObject(*clip, child, "");
            } else {
                ReadTracks(*clip, child, {.part = std::string(what), .type = Types::Find(typeid(PartPose))});
            }
        }
    }

    const State* FindState(std::string_view name) const {
        for (const Layer& layer : controller_->layers) {
            for (const State& state : layer.states) {
                if (state.name == name) return &state;
            }
        }
        return nullptr;
    }

    Transition ReadTransition(pugi::xml_node element) {
        const auto trigger = element.attribute("on");
        return {.to = Target(element, element.attribute("to").value()),
                .trigger = trigger ? Parameter(trigger.value(), 0) : -1,
                .after = element.attribute("after").as_float()};
    }

    // The name of a state that may stand further down, and so is looked for at the end.
    std::string Target(pugi::xml_node element, const char* state) {
        return targets_.emplace_back(element, state).second;
    }

    int Parameter(const std::string& name, float value) {
        const int known = controller_->FindParameter(name);
        if (known >= 0) return known;
        controller_->parameters.push_back({name, value});
        return static_cast<int>(controller_->parameters.size()) - 1;
    }

    void ReadObject(AnimationClip& clip, pugi::xml_node element, std::string path) {
        path += element.attribute("name").value();
        ReadTracks(clip, element, {.object = path, .type = Types::Find(typeid(Object))});
        for (const pugi::xml_node child : element.children()) {
            if (child.type() != pugi::node_element) continue;
            if (std::string_view(child.name()) == "object") {
                ReadObject(clip, child, path.empty() ? "" : path + "/");
            } else if (const TypeInfo* type = Types::Find(child.name()); type && type->fromComponent) {
                ReadTracks(clip, child, {.object = path, .type = type});
            } else {
                Complain(child, Format("there is no component called \"{0}\"", child.name()));
            }
        }
    }

    // Every attribute is the track of one field.
    void ReadTracks(AnimationClip& clip, pugi::xml_node element, const Track& start) const {
        const bool isObject = start.type->id == typeid(Object);
        for (const pugi::xml_attribute attribute : element.attributes()) {
            const std::string_view name = attribute.name();
            if (isObject && name == "name") continue;
            Track track = start;
            track.source = {file_, element};
            track.field = FindField(start.type, name);
            // Not for the animator's own object: once inactive, it would never be activated again.
            const bool isActive = isObject && name == "active" && !start.object.empty();
            if (!track.field && !isActive) {
                Complain(element, Format("{0} has no \"{1}\" that could move", element.name(), name));
                continue;
            }
            try {
                track.Read(attribute.value(), clip.length);
                std::erase_if(clip.tracks, [&](const Track& earlier) { return earlier.IsOfSameValue(track); });
                clip.tracks.push_back(std::move(track));
            } catch (const std::exception& error) {
                Complain(element, error.what());
            }
        }
    }

    // Looks for the names that could not be checked before all was read.
    void Check() const {
        for (const auto& [element, to] : targets_) {
            if (!FindState(to)) Complain(element, Format("there is no state \"{0}\"", to));
        }
        for (const auto& clip : controller_->clips) {
            for (const Track& track : clip->tracks) {
                if (track.part.empty() || !controller_->figure || controller_->figure->Find(track.part) >= 0) continue;
                Log::Error("{0}: the figure has no part \"{1}\"", track.source.Place(), track.part);
            }
        }
    }

    void Complain(pugi::xml_node element, std::string_view text) const {
        Log::Error("{0}: {1}", file_->Place(element), text);
    }

    Shared<XmlFile> file_;
    Shared<AnimatorController> controller_ = std::make_shared<AnimatorController>();
    float blend_ = 0;
    std::vector<std::pair<pugi::xml_node, std::string>> targets_;  // states that elements lead to
};

const bool isKnown = Resources::AddKind(typeid(AnimatorController), {".xml"},
                                        [](const std::string& path) { return ControllerReader(path).Read(); });

// "…/moves.xml#Idle": the clip of a state.
const bool hasClips = Resources::AddKind(typeid(AnimationClip), {".xml"}, [](const std::string& path) {
    constexpr std::string_view ending = ".xml";  // folders may have a "#" in their names, too
    const std::size_t end = path.rfind(ending) + ending.size();
    const auto controller = ControllerReader(path.substr(0, end)).Read();
    for (const auto& clip : controller ? controller->clips : std::vector<Shared<AnimationClip>>()) {
        if ("#" + clip->name == path.substr(end)) return clip;
    }
    return Shared<AnimationClip>();
});

}  // namespace

int AnimatorController::FindParameter(std::string_view parameter) const {
    const auto found = std::find_if(parameters.begin(), parameters.end(),
                                    [&](const Parameter& each) { return each.name == parameter; });
    return found == parameters.end() ? -1 : static_cast<int>(found - parameters.begin());
}

}  // namespace engine
