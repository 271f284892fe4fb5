#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/Figure.h"

namespace engine {

// The movements that an Animator can show, and what leads from one to the next. One file says all that a character
// does:
//
//     <AnimatorController figure="characters/lumi/lumi" blend="0.08">
//         <state name="Idle" length="0.8" loops="true" speed="IdleSpeed">
//             <Body move="0 0, 0 -6"/>
//             <Head turn="0, 4"/>
//             <go on="Idle" to="Idle"/>
//         </state>
//         <state name="Sing0" length="0.4" on="Sing0" then="Idle">
//             <Body turn="8"/>  <ArmLeft turn="-80"/>  <Mouth shown="false"/>  <MouthOpen shown="true"/>
//         </state>
//     </AnimatorController>
//
// It begins with the first state. `on` is the trigger that leads to a state from any, `then` the state that follows at
// its end. For all else there is <go to="…" on="…" after="0.5"/>: away from the state that it stands in, or from any if
// it stands in none, once the trigger is set and that share of the clip has passed. Triggers and speeds become
// parameters by being named. `blend` is how many seconds a state takes to come in.
//
// A capitalised element is a part of the figure, with the values of its PartPose. An <object name="Lamp/Bulb"
// position="…" active="…"> is one below the animator's object, or without a name that itself, with components and their
// fields in it. The values are
// Tracks. What a state does not move goes back to where it was. <call at="0.5" to="Stage/Shake(2)"/> calls a handler,
// as scene files do.
//
// <layer> holds states that go on beside the others. like="Sing0" starts a state with what that one moves. And with
// template="characters/lumi/moves" a whole file starts as a copy of another, and changes the states that it names
// again: a new character needs no more than a picture.
class AnimatorController : public Asset {
public:
    struct Parameter {
        std::string name;
        float value;  // at first: 1 for a speed, 0 for a trigger, which is set with 1
    };
    struct Transition {
        std::string to;
        int trigger = -1;  // into `parameters`; none
        float after = 0;   // a share of the clip
    };
    struct State {
        std::string name;
        Shared<AnimationClip> clip;
        float speed = 1;
        int speedParameter = -1;
        float blend = 0;
        std::vector<Transition> ways;
    };
    struct Layer {
        std::vector<State> states;
        std::vector<Transition> ways;  // from any state
    };

    Shared<Figure> figure;
    std::vector<Parameter> parameters;
    std::vector<Layer> layers;
    std::vector<Shared<AnimationClip>> clips;  // of all states, in their order

    int FindParameter(std::string_view parameter) const;  // -1 when there is none
};

}  // namespace engine
