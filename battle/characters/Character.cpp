#include "battle/characters/Character.h"

#include <algorithm>
#include <array>

#include "battle/GameController.h"
#include "battle/music/PianoSoundController.h"
#include "battle/music/SoundFontData.h"
#include "core/GameConstants.h"
#include "core/settings/SettingController.h"
#include "core/text/FormatUtil.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/tween/Moves.h"
#include "engine/tween/Tweens.h"

namespace game {
namespace {

constexpr int lanes = 4;
constexpr int directions = 8;  // every lane has a second pose

// "Sing0" to "Sing7": made once, since every note needs some.
class Numbered {
public:
    explicit Numbered(const std::string& word) {
        for (std::size_t i = 0; i < names_.size(); ++i) names_[i] = word + std::to_string(i);
    }
    std::string_view operator[](int direction) const {
        if (direction < 0 || direction >= directions) return "";
        return names_[static_cast<std::size_t>(direction)];
    }

private:
    std::array<std::string, directions> names_;
};
const Numbered singTrigger("Sing"), startTrigger("SingLongStart"), endTrigger("SingLongEnd"), missTrigger("MissNote"),
    longSpeed("SingLongSpeed");

// That which a trigger begins, whatever the current one is; empty when there is none.
std::string_view StateOf(std::string_view trigger, const AnimatorController& controller) {
    const auto& ways = controller.layers.front().transitions;
    const auto way =
        std::ranges::find(ways, controller.FindParameter(trigger), &AnimatorController::Transition::trigger);
    return way == ways.end() ? "" : std::string_view(way->to);
}

}  // namespace

void Character::OnCreate() {
    LoadSpriteRenderer();
    if (!spriteRenderer) return;
    spriteRenderer->color = OwnColor();
    spriteRenderer->SetEnabled(GameConstants::SHOW_CHARACTERS > 0);
    DetectDance();
    PrepareCharacterIcon();
}

void Character::Sing(int direction) {
    if (isPlayingSpecial) return;
    isHoldingLong = false;
    if (!SetTrigger(singTrigger[MapDirection(direction)]) && direction >= lanes) Sing(direction % lanes);
    ShowOwnColor();
}

void Character::SingLongStart(int direction) {
    if (isPlayingSpecial) return;
    ResetLongTriggers();
    holdDirection = direction;
    isHoldingLong = true;
    if (!SetTrigger(startTrigger[MapDirection(direction)]) && direction >= lanes) {
        SingLongStart(direction % lanes);
    }
    ShowOwnColor();
}

void Character::OnFrame() {
    if (!isHoldingLong || !GameController::THIS || !GameController::THIS->musicController) return;
    holdTimer += Time::Delta();
    const float step = GameController::THIS->musicController->stepCrochet();
    if (holdTimer > step * 0.33f * singDuration) SingLongStart(holdDirection);
}

void Character::SingLongEnd(int direction) {
    if (isPlayingSpecial) return;
    ResetLongTriggers();
    isHoldingLong = false;
    if (!SetTrigger(endTrigger[MapDirection(direction)]) && direction >= lanes) {
        SingLongEnd(direction % lanes);
    }
}

void Character::MissNote(int direction) {
    if (isPlayingSpecial) return;
    isHoldingLong = false;
    const std::string_view trigger = missTrigger[MapDirection(direction)];
    missState = SetTrigger(trigger) ? StateOf(trigger, *animator->controller) : "";
    ShowMiss(colorChangeWhenMiss.WithAlpha(OwnColor().a));
}

void Character::OnLateFrame() {
    if (!missState.empty() && animator->StateName() != missState) ShowOwnColor();
}

void Character::Idle(int bpm) {
    if (isPlayingSpecial || !Picture()) return;
    const std::string left = "danceLeft" + idleSuffix, right = "danceRight" + idleSuffix;
    const std::string_view state = animator ? animator->StateName() : "";
    if (danceIdle && (state == left || state == right || state == "idle_stop")) {
        danced = !danced;
        animator->Play(danced ? right : left);
    } else {
        SetTrigger("Idle" + idleSuffix);
    }
    UpdateAnimationSpeeds(static_cast<float>(bpm));
    if (missState.empty()) ShowOwnColor();
}

void Character::UpdateAnimationSpeeds(float bpm) {
    if (bpm == appliedBpm || !animator) return;
    const float beat = 60 / bpm;
    idleSpeed = idleClip ? idleClip->length * idleSpeedScale / beat : idleSpeedScale;
    animator->SetFloat("IdleSpeed", idleSpeed);
    for (int i = 0; i < std::min(directions, static_cast<int>(singLongClip.size())); ++i) {
        const auto& clip = singLongClip[static_cast<std::size_t>(i)];
        if (clip) animator->SetFloat(longSpeed[i], clip->length / beat);
    }
    appliedBpm = bpm;
}

void Character::PlayAnimationByName(const std::string& state) {
    const AnimationClip* clip = object().IsActiveInHierarchy() ? FindClip(state) : nullptr;
    if (!clip) return;
    isPlayingSpecial = true;
    isHoldingLong = false;
    ResetAllTriggers();
    animator->Play(state);
    Tweens::Kill(*this);  // the end of an earlier one
    Sequence().Wait(clip->length).Call(*this, [this] { isPlayingSpecial = false; }).Id(*this);
}

void Character::ChangeAnimator(Shared<AnimatorController> controller) {
    if (animator) animator->controller = std::move(controller);
    appliedBpm = 0;  // it may have other speeds
    DetectDance();
}

int Character::MapDirection(int direction) const {
    if (!isSwapCharacter) return direction;
    switch (direction) {
        case 0:
            return 3;
        case 3:
            return 0;
        case 4:
            return 7;
        case 7:
            return 4;
        default:
            return direction;
    }
}

bool Character::SetTrigger(std::string_view trigger) {
    if (!FormatUtil::HasAnimatorParameter(trigger, animator.Get())) return false;
    animator->SetTrigger(trigger);
    return true;
}

void Character::ResetLongTriggers() {
    holdTimer = 0;
    if (!animator) return;
    for (int i = 0; i < directions; ++i) {
        animator->ResetTrigger(startTrigger[i]);
        animator->ResetTrigger(endTrigger[i]);
    }
}

void Character::ResetAllTriggers() {
    ResetLongTriggers();
    for (int i = 0; i < lanes; ++i) animator->ResetTrigger(singTrigger[i]);
    animator->ResetTrigger("Idle");
}

// The one of that name, or else the first whose name contains it.
const AnimationClip* Character::FindClip(std::string_view clip) const {
    if (!animator || !animator->controller) return nullptr;
    const AnimationClip* similar = nullptr;
    for (const auto& each : animator->controller->clips) {
        if (each->name == clip) return each.get();
        if (!similar && each->name.find(clip) != std::string::npos) similar = each.get();
    }
    return similar;
}

void Character::DetectDance() {
    const auto hasClip = [&](const std::string& name) {
        const AnimationClip* found = FindClip(name);
        return found && found->name == name;
    };
    danceIdle = spriteRenderer && hasClip("danceLeft" + idleSuffix) && hasClip("danceRight" + idleSuffix);
}

void Character::LoadSpriteRenderer() {
    spriteRenderer = object().GetInChildren<SpriteRenderer>(Search::IncludeInactive);
}

void Character::ShowColor(Color tint) {
    if (Drawable* picture = Picture()) picture->color = tint;
}

void Character::ShowMiss(Color tint) {
    if (SettingController::isFlashLightEnable()) ShowColor(tint);
}

void Character::ShowOwnColor() {
    missState.clear();
    ShowColor(OwnColor());
}

void Character::SetColor(const Shared<ZrbColor>& tint) {
    color = tint;
    if (spriteRenderer) Tint(spriteRenderer, OwnColor(), color ? color->time : 0);
}

void Character::SetAlpha(float alpha) {
    if (Drawable* picture = Picture()) picture->color.a = alpha;
}

float Character::GetAlpha() const { return Picture() ? Picture()->color.a : 1; }

void Character::SetSortingOrder(int order) {
    if (!Picture()) LoadSpriteRenderer();
    if (Drawable* picture = Picture()) picture->sortingOrder = order;
}

int Character::GetSortingOrder() const { return Picture() ? Picture()->sortingOrder : 0; }

void Character::PrepareCharacterIcon() {
    if (!iconFull) iconFull = icon;
    if (iconFullAnimated.empty()) iconFullAnimated = iconAnimated.empty() ? std::vector{iconFull} : iconAnimated;
    if (iconAnimated.empty() && icon) iconAnimated = {icon};
    if (iconDieAnimated.empty() && iconDie) iconDieAnimated = {iconDie};
}

void Character::SetPosition(const Character& other) { SetPosition(other.GetFootPosition()); }

void Character::SetPosition(Vector3 feet) {
    const Vector3 own = object().WorldPosition();
    object().SetWorldPosition(feet - (GetFootPosition() - own));
}

Vector3 Character::GetFootPosition() const { return (footTranform ? *footTranform : object()).WorldPosition(); }

Vector3 Character::PlaceInPicture(float right, float up) const {
    const Drawable* picture = Picture();
    if (!picture) return object().WorldPosition();
    const Rect bounds = picture->WorldBounds();
    const Vector2 center = bounds.Center();
    return {center.x + right, center.y + up * bounds.height / 2, picture->object().WorldPosition().z};
}

void Character::SetFootTransform(const Object* source) {
    if (!source) return;
    if (!footTranform || source->Parent() != object().Parent()) {
        footTranform = object().Find("foot");
        if (!footTranform) footTranform = Instantiate(*source, &object());
        footTranform->name = "foot";
    }
    footTranform->SetLocalPosition(source->LocalPosition());
}

void Character::SetSwapDirection(CharacterType side) {
    isSwapCharacter = (side == CharacterType::Boyfriend && !isBoyfriendPrefab) ||
                      (side == CharacterType::Opponent && isBoyfriendPrefab);
}

void Character::ResetSpritePosition() {
    if (spriteRenderer) spriteRenderer->object().SetLocalPosition({0, 0, 0});
}

void Character::ResetScale(bool isMirrored) {
    object().scale = {isMirrored ? -characterSelectionScale : characterSelectionScale, characterSelectionScale, 0};
}

bool Character::IsVoiceEnabled() const {
    return HasVoiceData() && (forceVoice || (characterResource && characterResource->IsVoiceEnabled()));
}

void Character::InitSoundFont(const LevelData& voices, bool isForced) {
    forceVoice = forceVoice || isForced;
    if (!HasVoiceData()) return;
    SoundFontData = std::make_shared<game::SoundFontData>(*SoundFontClip, *SoundFontTextAsset, soundFontSampleRate);
    SoundFontData->AlignToLevel(voices);
}

void Character::Sing(const BoxBaseData& note) {
    if (HasVoiceData()) PianoSoundController::Instance().PlaySound(note, this, note.note_id);
}

CharacterType Character::GetCharacterType(std::string_view text) {
    const std::string name = GetCharacterName(text);
    if (name == "gf" || name == "girlfriend") return CharacterType::Girlfriend;
    if (name == "dad" || name == "opponent") return CharacterType::Opponent;
    return static_cast<CharacterType>(ParseNumber<int>(text).value_or(0));
}

std::string Character::GetCharacterName(std::string_view text) { return LowerCase(Trimmed(text)); }

DESCRIBE(Character,
         BASE(Component)
             FIELDS(animator, idleClip, singLongClip, idleSpeedScale, idleSuffix, singDuration, color,
                    colorChangeWhenMiss, icon, iconDie, iconFull, iconAnimated, iconDieAnimated, iconFullAnimated,
                    isCustomHealthBarColor, healthBarColor, footTranform, focusCameraTranform, focusScale,
                    offsetShowCam, characterSelectionScale, isBoyfriendPrefab, isSwapCharacter, tag, tags,
                    SoundFontClip, SoundFontTextAsset, soundFontSampleRate, forceVoice) HANDLER(Sing, void(int))
                 HANDLERS(SingLongStart, SingLongEnd, MissNote, Idle, PlayAnimationByName, PlayAnimation,
                          ChangeAnimator, SetColor, SetAlpha, SetSortingOrder, SetFocusTransform, ResetScale))
DESCRIBE(ZrbColor, FIELDS(r, g, b, a, time))

}  // namespace game
