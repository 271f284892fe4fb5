#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/Figure.h"

namespace engine {

// States, each with its movement, and the transitions between them: what an Animator plays. All that a character does
// stands in one file:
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
// The first state is the one to begin with. Transitions:
//   - on="Sing0" enters the state when this trigger is set, whatever the current state is;
//   - then="Idle" enters another state when this one has ended;
//   - <go to="…" on="…" after="0.5"/> in a state leaves it once the trigger is set and that share of its clip is over;
//     outside of the states, it leaves any of them.
// A trigger or speed parameter exists as soon as it is named. `blend` is how many seconds it takes to come from the
// last state to this one.
//
// A state contains what it moves; everything else goes back to where it was. The values are written as in Track.
//   - <Head turn="…"/> moves a part of the figure: see PartPose;
//   - <object name="Lamp/Bulb" position="…" active="…"> moves an object below the animator's, or that itself without a
//     name. Components in it are moved by their fields: <SpriteRenderer color="…"/>;
//   - <call at="0.5" to="Stage/Shake(2)"/> calls a handler, as scene files do, after so many seconds.
//
// States in a <layer> play at the same time as the others. like="Sing0" copies the movement of another state, to change
// only a part of it. template="characters/lumi/moves" does so with a whole file: a new character needs only a picture.
class AnimatorController : public Asset {
public:
    struct Parameter {
        std::string name;
        float value;  // at the beginning: 1 for a speed, 0 for a trigger; a trigger that is set has 1
    };
    struct Transition {
        std::string to;
        int trigger = -1;  // its index in `parameters`; -1 when it needs none
        float after = 0;   // the share of the clip that must have passed
    };
    struct State {
        std::string name;
        Shared<AnimationClip> clip;
        float speed = 1;
        int speedParameter = -1;
        float blend = 0;
        std::vector<Transition> transitions;
    };
    struct Layer {
        std::vector<State> states;
        std::vector<Transition> transitions;  // from any state
    };

    Shared<Figure> figure;
    std::vector<Parameter> parameters;
    std::vector<Layer> layers;
    std::vector<Shared<AnimationClip>> clips;  // of all states, in their order

    int FindParameter(std::string_view parameter) const;  // -1 when there is none
};

}  // namespace engine
