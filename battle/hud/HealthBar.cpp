#include "battle/hud/HealthBar.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "battle/GameController.h"
#include "content/ActiveBoosts.h"
#include "content/characters/SelectedCharacterResource.h"
#include "engine/objects/Describe.h"
#include "engine/time/Time.h"
#include "engine/tween/Ease.h"

namespace game {
namespace {

constexpr float secondsToMove = 0.5f;
constexpr float lowShare = 0.25f, highShare = 0.75f;  // up to and from here on, one side worries and the other is proud

// How a character looks in the bar.
struct Face {
    Shared<Sprite> Character::* picture;
    std::vector<Shared<Sprite>> Character::* frames;
};
constexpr Face usualFace{&Character::icon, &Character::iconAnimated};
constexpr Face losingFace{&Character::iconDie, &Character::iconDieAnimated};
constexpr Face winningFace{&Character::iconFull, &Character::iconFullAnimated};

// Changes nothing when the character lacks that face, or wears it already: new frames would start from the first.
void Show(const Face& face, const Character& character, Image& icon, Ref<ImageAnimate>& animate) {
    if (!animate) animate = icon.object().Get<ImageAnimate>();
    if (animate) {
        const auto& frames = character.*face.frames;
        if (!frames.empty() && animate->spriteList != frames) animate->UpdateSpriteList(frames);
    } else if (character.*face.picture) {
        icon.sprite = character.*face.picture;
    }
}

void TellPlay() {
    if (GameController::THIS) GameController::THIS->OnUpdateHealthBar();
}

}  // namespace

void HealthBar::Init() {
    MAX_HEALTH = static_cast<float>(GameConstants::MAX_HEALTH);
    currentHealth = MAX_HEALTH / 2;
    MoveTo(0.5f);
    ShowNumber();
    const auto face = SelectedCharacterResource::Instance().Boyfriend()->resource->Icon();
    if (myIcon && face) myIcon->sprite = face;
}

void HealthBar::Reset(MapData& stage) {
    const float ofPlay = GameController::THIS ? GameController::THIS->health.maxHealth : 0;
    const int ofStage = stage.maxHealth >= 1 ? stage.maxHealth : GameConstants::MAX_HEALTH;
    MAX_HEALTH = (ofPlay > 0 ? ofPlay : static_cast<float>(ofStage)) * ActiveBoosts::GetHealthMultiplier();
    currentHealth = MAX_HEALTH / 2;
    for (const Ref<Character>& character :
         {stage.CurrentMyPlayer(), stage.CurrentOpPlayer(), stage.CurrentGirlFriendPlayer()}) {
        if (character) character->PrepareCharacterIcon();
    }
    UpdateBar(true);
    TellPlay();
}

void HealthBar::Increase(int count) {
    SetPlayerHealth(currentHealth + healthIncreaseRatio * static_cast<float>(count));
}

void HealthBar::Decrease(float amount, int minRemain) {
    const float floor = std::clamp(static_cast<float>(minRemain), 0.0f, std::max(currentHealth, 0.0f));
    currentHealth = std::max(floor, std::min(currentHealth - amount, MAX_HEALTH));
    if (currentHealth <= 0) {
        onDie.Raise();
    } else {
        UpdateBar(false);
    }
    TellPlay();
}

void HealthBar::SetPlayerHealth(float value) {
    currentHealth = std::max(0.0f, std::min(value, MAX_HEALTH));
    UpdateBar(false);
    TellPlay();
}

void HealthBar::SetMaxHealth(float max) {
    MAX_HEALTH = max;
    currentHealth = std::max(0.0f, std::min(currentHealth, max));
    UpdateBar(true);
}

void HealthBar::RefillFull() {
    currentHealth = MAX_HEALTH;
    UpdateBar(true);
    TellPlay();
}

void HealthBar::ResetHealthIncreaseRatio() {
    healthIncreaseRatio = static_cast<float>(GameConstants::HEALTH_INCREASE_RATIO);
}

void HealthBar::Copy(const HealthBar& other) {
    currentHealth = other.currentHealth;
    MAX_HEALTH = other.MAX_HEALTH;
    UpdateBar(true);
}

void HealthBar::UpdateBar(bool isReset) {
    MoveTo(PlayerShare());
    ShowNumber();
    const GameController* play = GameController::THIS.Get();
    if (!play || !play->mapData) return;
    const MapData& stage = *play->mapData;
    UpdateIcons(stage);
    LoadCustomCharacterHealthBar(stage.CurrentMyPlayer().Get(), stage.CurrentOpPlayer().Get());
}

void HealthBar::UpdateIcons(const MapData& stage) {
    const bool isLow = currentHealth <= lowShare * MAX_HEALTH;
    const bool isHigh = !isLow && currentHealth >= highShare * MAX_HEALTH;
    if (const auto player = stage.CurrentMyPlayer(); player && myIcon) {
        Show(isLow ? losingFace : isHigh ? winningFace : usualFace, *player, *myIcon, myIconAnimate);
    }
    if (const auto opponent = stage.CurrentOpPlayer(); opponent && opIcon) {
        Show(isLow ? winningFace : isHigh ? losingFace : usualFace, *opponent, *opIcon, opIconAnimate);
    }
}

void HealthBar::LoadCustomCharacterHealthBar(const Character* player, const Character* opponent) {
    const auto color = [](const Character* singer, const Ref<Image>& part) {
        if (singer && singer->isCustomHealthBarColor && part) part->color = singer->healthBarColor;
    };
    color(player, myHealthImage);
    color(opponent, opHealthImage);
    const bool isSame = myHealthImage && opHealthImage && myHealthImage->color == opHealthImage->color;
    if (isSame) myHealthImage->color = myOwnColor;  // both sing as the same
}

// Rounded up: 0 is only for who has lost.
void HealthBar::ShowNumber() {
    if (txtHealth) txtHealth->text = std::to_string(static_cast<int>(std::ceil(currentHealth)));
}

// Every hit moves the bar, so this is no Tween: those are made anew each time.
void HealthBar::MoveTo(float playerShare) {
    from_ = Lerp(from_, to_, Eased(usualEase, sinceChange_ / secondsToMove));
    to_ = playerShare;
    sinceChange_ = 0;
}

void HealthBar::OnFrame() {
    if (sinceChange_ == secondsToMove) return;
    sinceChange_ = std::min(sinceChange_ + Time::Delta(), secondsToMove);
    const float share = Lerp(from_, to_, Eased(usualEase, sinceChange_ / secondsToMove));
    if (fillImage) fillImage->fillAmount = 1 - share;
    if (iconSlider) iconSlider->value = share;
}

void HealthBar::OnCreate() {
    if (myHealthImage) myOwnColor = myHealthImage->color;
    if (timeBarTransformPosition) timeBarPosition = timeBarTransformPosition->LocalPosition();
    for (const Ref<Image>& icon : {myIcon, opIcon}) {
        if (icon) icon->keepAspect = true;
    }
}

DESCRIBE(HealthBar, BASE(Component) FIELDS(fillImage, iconSlider, myIcon, opIcon, myIconAnimate, opIconAnimate,
                                           txtHealth, myHealthImage, opHealthImage, timeBarTransformPosition, onDie)
                        HANDLERS(Init, Increase, SetPlayerHealth, SetMaxHealth, RefillFull, ChangeHealthIncreaseRatio,
                                 ResetHealthIncreaseRatio) HANDLER(Decrease, void(float)))

}  // namespace game
