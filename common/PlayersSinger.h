#pragma once

#include <vector>

#include "content/characters/CharacterResource.h"
#include "core/Game.h"
#include "engine/animation/AnimatorController.h"
#include "engine/objects/Component.h"
#include "engine/sound/AudioClip.h"

namespace game {

// On a singer or a face of a menu: shows the one whom the player sings as. It changes the Animator, the
// PlaySoundTrigger that is the voice, and the Image beside it, also when the player chooses another one meanwhile. For
// a singer who can't be had, all stays as the scene shows it.
class PlayersSinger : public Component {
public:
    Ref<Object> partner;  // another singer in the same picture: whom the player sings as is not seen twice

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    struct Look {
        Shared<AnimatorController> moves;
        std::vector<Shared<AudioClip>> voice;

        static Look Of(const Object& singer);
        void GiveTo(Object& singer) const;
    };

    void ShowFace();
    Routine ShowFigure();
    void SetVisible(bool isVisible);  // both singers

    Look own_, partners_;  // in the scene
    Shared<CharacterResource> shown_;
    Routine change_;
};

}  // namespace game
