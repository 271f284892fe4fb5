#include "common/BoostItem.h"

#include "common/AdvertOffers.h"
#include "content/LevelController.h"
#include "core/GameConstants.h"
#include "core/analytics/GameEventTrackers.h"
#include "core/text/StringUtil.h"
#include "engine/interface/Button.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

bool& IsOn(BoostType type) {
    switch (type) {
        case BoostType::SpeedDown:
            return ActiveBoosts::isSpeedDownBoost;
        case BoostType::SpeedUp:
            return ActiveBoosts::isSpeedUpBoost;
        case BoostType::GhostTap:
            return ActiveBoosts::isGhostTapBoost;
        case BoostType::LuckyStar:
            return ActiveBoosts::isLuckyStarBoost;
        default:
            return ActiveBoosts::isHealthBoost;
    }
}

}  // namespace

// Another screen may have switched it on meanwhile.
void BoostItem::OnEnable() {
    if (gInUse) gInUse->SetActive(IsOn(boostType));
}

void BoostItem::OnStart() {
    if (!IsAvailable()) return object().SetActive(false);
    const auto showFactor = [this](float factor) { txtInfo->text = "x" + StringUtil::FormatNumber(factor, "0.##"); };
    if (boostType == BoostType::Health) showFactor(GameConstants::BOOST_HEALTH_FACTOR);
    if (boostType == BoostType::SpeedDown) showFactor(GameConstants::BOOST_SPEED_DOWN_FACTOR);
    if (boostType == BoostType::SpeedUp) showFactor(GameConstants::BOOST_SPEED_UP_FACTOR);
    object().Get<Button>()->onClick.Add(*this, &BoostItem::OnBtnClick);
}

bool BoostItem::IsAvailable() const {
    if (boostType == BoostType::LuckyStar) return LevelController::ins->HasLuckyStarBoostItem();
    return boostType != BoostType::GhostTap || LevelController::ins->HasGhostTappingItem();
}

void BoostItem::OnBtnClick() {
    if (IsOn(boostType)) return;
    WatchAdvert([item = Ref(*this), type = boostType] {
        OnActive(type);
        if (item) item->OnEnable();
    });
}

void BoostItem::OnActive(BoostType type) {
    IsOn(type) = true;
    GameEventTrackers::Instance().customGameEvent.OnCustomEvent(
        Format("BoostItem:{0}:{1}", EnumName(type), LevelController::ins->GetCurrentSong()->id));
}

DESCRIBE_ENUM(BoostType, MEMBERS(Health, SpeedDown, SpeedUp, GhostTap, LuckyStar))
DESCRIBE(BoostItem, BASE(Component) FIELDS(boostType, gInUse, txtInfo))

}  // namespace game
