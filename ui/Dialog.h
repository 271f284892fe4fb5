#pragma once

#include <string>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/interface/Text.h"
#include "engine/sound/AudioSource.h"
#include "engine/storage/Resources.h"
#include "ui/Conversation.h"

namespace game {

// A box in which the singers talk to each other. It types line after line, with the voice and the expression of who
// speaks. A tap shows the whole line, the next one goes on; on the last line, any tap ends the conversation. Its object
// is active as long as it lasts. battle/Talk is one for stages, and ui/DialogBox one with portraits.
class Dialog : public Component {
public:
    // --- Who speaks: an object that is shown meanwhile, with an ImageAnimate or an Animator for its expressions
    Ref<Object> opPlayer, myPlayer;
    bool isUseCustomCharacter = false;  // those of the list instead, by their names
    std::vector<Ref<Object>> listCustomPlayer;
    std::vector<Ref<Object>> listCustomPlayerBefore;  // shown for the speaker of the line before

    // --- What is said: in the player's language that of the list or else of the path, which ends with "-de" then.
    // Without it, dialogTextAsset, and at last the path as it is.
    std::string dialogTextId;  // in place of the path: that of this stage
    Shared<TextAsset> dialogTextAsset;
    std::vector<Shared<TextAsset>> listDialogTextAsset;  // by the language setting
    bool isRandomText = false;                           // only one of its plain lines
    Ref<Text> dialogText, dialogTextBefore;              // the line, and the one before it
    bool autoRun = false;                                // goes on by itself after a second

    // --- How it sounds and moves
    Shared<AudioClip> opPlayerSound, myPlayerSound;
    Shared<AudioClip> defaultPlayerSound;            // for those without a voice
    std::vector<Shared<AudioClip>> listCustomSound;  // that lines ask for by name
    Shared<AudioClip> dialogCloseSound;              // when another one begins to speak
    // Is mirrored towards a speaker on the left. Gets the trigger "-open" for another speaker, with the line's box
    // state before it, and the box state alone when only that changes. All begin with "center-" for who stands in the
    // middle.
    Ref<Animator> animBoxState;

    void Load(std::string path, Action onEnd);  // of the conversation; onEnd is called once, whatever happens
    void Load() { Load({}, {}); }               // the box's own text
    void NextLine();                            // or the rest of this one
    void OnSkip();                              // the same, with a click
    void End();

    void AddSound(const Shared<AudioClip>& clip);

    static constexpr std::string_view playerName = "bf";  // as a speaker
    std::string SpeakerName() const { return begun_ > 0 ? Line().speaker : ""; }
    bool IsTyping() const;  // or waits to go on by itself

protected:
    void OnCreate() override;
    void OnDisable() override { End(); }

private:
    Shared<TextAsset> FindText(const std::string& path) const;
    void ShowLine();
    void ShowSpeaker();
    void StartVoice();
    void FallSilent();
    void MoveBox();
    void OnLineTyped();

    const ConversationLine& Line() const { return lines_[begun_ - 1]; }
    const ConversationLine* LineBefore() const { return begun_ > 1 ? &lines_[begun_ - 2] : nullptr; }
    Object* Speaker() const;  // of the line; may be nobody
    Shared<AudioClip> Voice() const;

    std::vector<ConversationLine> lines_;
    std::size_t begun_ = 0;  // how many of them
    Action onEnd_;
    Ref<AudioSource> voice_;  // while the line is typed
};

}  // namespace game
