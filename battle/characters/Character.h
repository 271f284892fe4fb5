#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "battle/characters/ZrbColor.h"
#include "battle/music/ITickable.h"
#include "content/characters/ISinger.h"
#include "content/characters/SelectedCharacter.h"
#include "engine/animation/Animator.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/sound/AudioClip.h"
#include "engine/storage/Resources.h"

namespace game {

class LevelData;
class SoundFontData;
struct BoxBaseData;

enum class CharacterType { Boyfriend = 0, Opponent = 1, Girlfriend = 2 };

// A singer on a stage. It turns what happens in the play into movements of its animator, whose controller may have any
// of these; N is a direction, 0 to 7:
//   - the triggers SingN, SingLongStartN, SingLongEndN, MissNoteN and Idle;
//   - the speeds IdleSpeed and SingLongSpeedN, with which a movement takes one beat;
//   - the states danceLeft and danceRight, which follow the beat in turn instead of Idle. From idle_stop, too, a dance
//     begins again.
class Character : public Component, public ISinger, public ITickable {
public:
    // --- Movements
    Ref<Animator> animator;
    Shared<AnimationClip> idleClip;                   // takes a beat
    std::vector<Shared<AnimationClip>> singLongClip;  // by direction; each takes a beat
    float idleSpeedScale = 1;
    std::string idleSuffix;  // behind the names Idle, danceLeft and danceRight
    float singDuration = 4;  // until the movement of a long note begins again: in steps of the music, times 0.33

    void Sing(int direction) override;
    void SingLongStart(int direction) override;
    void SingLongEnd(int direction) override;
    void MissNote(int direction) override;
    void Tick(int bpm) override { Idle(bpm); }
    virtual void Idle(int bpm);
    void PlayAnimationByName(const std::string& state);  // until it ends, the character does nothing else
    void PlayAnimation(const Shared<AnimationClip>& clip) { PlayAnimationByName(clip->name); }
    void ChangeAnimator(Shared<AnimatorController> controller);

    // --- Looks
    Ref<SpriteRenderer> spriteRenderer;
    Shared<ZrbColor> color;  // white without
    Color colorChangeWhenMiss{160 / 255.0f, 140 / 255.0f, 224 / 255.0f,
                              1};  // as long as the movement; without one, for a beat

    void LoadSpriteRenderer();  // the first on its object or below
    virtual void SetColor(const Shared<ZrbColor>& tint);
    virtual void SetAlpha(float alpha);
    virtual float GetAlpha() const;
    virtual void SetSortingOrder(int order);
    virtual int GetSortingOrder() const;

    // --- In the health bar
    Shared<Sprite> icon, iconDie, iconFull;
    std::vector<Shared<Sprite>> iconAnimated, iconDieAnimated, iconFullAnimated;
    bool isCustomHealthBarColor = false;
    Color healthBarColor;  // of its side, if that is true

    void PrepareCharacterIcon();  // lets icons stand in for those that are missing

    // --- Its place. All positions are in the world.
    Ref<Object> footTranform;         // where it stands; its own position without
    Ref<Object> focusCameraTranform;  // what the camera looks at, if anything
    float focusScale = 1;
    float offsetShowCam = 1;  // how far the left and right positions are from its middle
    float characterSelectionScale = 1;
    bool isBoyfriendPrefab = false;  // drawn as it stands on the player's side
    bool isSwapCharacter = false;    // mirrored: its left and right movements are exchanged

    virtual void SetPosition(const Character& other);  // the feet of both at the same place
    virtual void SetPosition(Vector3 feet);
    virtual Vector3 GetFootPosition() const;
    virtual Vector3 GetCenterPosition() const { return PlaceInPicture(0, 0); }
    Vector3 GetTopPosition() const { return PlaceInPicture(0, 1); }
    virtual Vector3 GetBottomPosition() const { return PlaceInPicture(0, -1); }
    virtual Vector3 GetLeftPosition() const { return PlaceInPicture(-offsetShowCam, 0); }
    virtual Vector3 GetRightPosition() const { return PlaceInPicture(offsetShowCam, 0); }
    virtual Vector3 GetFocusScale() const { return Vector3(focusCameraTranform ? focusScale : 1); }
    void SetFootTransform(const Object* source);  // gives it feet at the same place below it
    void SetFocusTransform(Object* point) { focusCameraTranform = point; }
    void SetSwapDirection(CharacterType side);
    void ResetSpritePosition();
    void ResetScale(bool isMirrored);

    // --- Its part in a song
    std::string tag;  // the notes that it sings
    std::vector<std::string> tags;
    Shared<SelectedCharacter> characterResource;  // where it comes from, if the player has chosen it

    Shared<AudioClip> SoundFontClip;  // its voice
    Shared<TextAsset> SoundFontTextAsset;
    int soundFontSampleRate = 48000;
    bool forceVoice = false;                    // whatever the player wants
    Shared<game::SoundFontData> SoundFontData;  // made of them by InitSoundFont
    bool HasVoiceData() const { return SoundFontClip && SoundFontTextAsset; }
    bool IsVoiceEnabled() const;
    void InitSoundFont(const LevelData& voices, bool forceVoice);  // for a chart of what is sung
    void Sing(const BoxBaseData& note);                            // is heard, and does not move

    // --- What it does now
    bool isPlayingSpecial = false;  // by PlayAnimationByName
    bool isHoldingLong = false;
    int holdDirection = 0;
    float holdTimer = 0;     // seconds since the movement of the long note began
    bool danceIdle = false;  // the controller has both dances
    bool danced = false;     // to the right
    float idleSpeed = 1;
    float appliedBpm = 0;   // the tempo that the speeds are made for
    std::string missState;  // of the animator: while it is in it, the colour is that of a miss

    void DetectDance();  // sets danceIdle, for a new controller or suffix

    // What charts write: "gf" or " Dad ", or a number; a name without case and blanks around it.
    static CharacterType GetCharacterType(std::string_view text);
    static std::string GetCharacterName(std::string_view text);

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDisable() override { isPlayingSpecial = isHoldingLong = false; }

    virtual int MapDirection(int direction) const;
    virtual void UpdateAnimationSpeeds(float bpm);
    virtual Drawable* Picture() const { return spriteRenderer.Get(); }  // may be none
    Color OwnColor() const { return color ? *color : Color(); }
    void ShowColor(Color tint);
    void ShowMiss(Color tint);  // for players who want flashing lights: a singer is large, and misses come quickly

private:
    void ShowOwnColor();
    bool SetTrigger(std::string_view trigger);  // false when the controller has none of that name
    void ResetLongTriggers();
    void ResetAllTriggers();
    const AnimationClip* FindClip(std::string_view clip) const;

    // A point of its picture: so far to the right of the middle, and that many times half the height above it. Its own
    // position when it has no picture.
    Vector3 PlaceInPicture(float right, float up) const;
};

}  // namespace game
