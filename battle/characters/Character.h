#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "battle/music/ITickable.h"
#include "content/characters/ISinger.h"
#include "content/characters/SelectedCharacter.h"
#include "engine/animation/Animator.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/storage/Resources.h"

namespace game {

enum class CharacterType { Boyfriend = 0, Opponent = 1, Girlfriend = 2 };

// A singer on a stage. So far it stands, and can be placed, mirrored and replaced.
class Character : public Component, public ISinger, public ITickable {
public:
    Ref<Animator> animator;
    Ref<SpriteRenderer> spriteRenderer;
    Ref<Object> footTranform;
    Ref<Object> focusCameraTranform;

    Shared<Sprite> icon, iconDie, iconFull;  // in the health bar
    std::vector<Shared<Sprite>> iconAnimated, iconDieAnimated, iconFullAnimated;

    bool isBoyfriendPrefab = false;  // drawn as it stands on the player's side
    bool isSwapCharacter = false;    // mirrored
    float characterSelectionScale = 1;
    std::string tag;  // the notes that it sings
    std::vector<std::string> tags;
    Shared<SelectedCharacter> characterResource;

    Shared<AudioClip> SoundFontClip;
    Shared<TextAsset> SoundFontTextAsset;
    bool forceVoice = false;
    bool HasVoiceData() const { return SoundFontClip && SoundFontTextAsset; }
    bool IsVoiceEnabled() const;

    virtual Vector3 GetFootPosition() const;
    virtual void SetPosition(const Character& other);  // the feet of both at the same place
    virtual void SetPosition(Vector3 point);
    void SetFootTransform(Object* source);
    void SetSwapDirection(CharacterType side);
    void LoadSpriteRenderer();
    void ResetSpritePosition();

    static CharacterType GetCharacterType(std::string_view text);
};

}  // namespace game
