#include "menus/events/WeekEventItem.h"

#include "content/LevelController.h"
#include "core/CommonUtils.h"
#include "core/text/TextTranslator.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "menus/events/EventController.h"

namespace game {
namespace {

std::string_view Label(EventRewardType type) {
    switch (type) {
        case EventRewardType::GirlFriend:
            return "GIRLFRIEND";
        case EventRewardType::OpponentCharacter:
            return "OPPONENT";
        case EventRewardType::ArrowTheme:
            return "ARROW";
        default:
            return "BOYFRIEND";
    }
}

}  // namespace

void WeekEventItem::SetData(const EventWeekSetting& week) {
    const LevelController& level = *LevelController::ins;
    txtName->text = UpperCase(Translated(week.weekName));
    txtHardMode->text = Translated(UpperCase(EnumName(week.hardMode)));
    const bool isNext = week.index == level.currentWeek;
    if (isNext) {
        object().GetOrAdd<Button>().onClick.Add(*this, [] { Scenes::Find<EventController>()->btnNext->Click(); });
    }
    gGlow->SetActive(isNext);
    gFinished->SetActive(week.index < level.currentWeek);
    gNext->SetActive(type == WeekEventItemType::week || level.GetMaxWeekLocal() == week.index + 1);
    ShowSongs(week.index);
}

void WeekEventItem::ShowSongs(int week) {
    const SongList songs = LevelController::ins->GetWeekSong(week);
    for (std::size_t i = 0; i < listTxtTrackName.size(); ++i) {
        listTxtTrackName[i]->object().SetActive(i < songs.size());
        if (i < songs.size()) listTxtTrackName[i]->text = songs[i]->songName;
    }
    if (!imgOpponent || songs.empty()) return;
    imgOpponent->sprite = songs.front()->opCharacterIcon;
    imgOpponent->object().SetActive(week <= LevelController::ins->currentWeek);
}

void WeekEventItem::SetData(const std::vector<EventReward>& rewards) {
    const LevelController& level = *LevelController::ins;
    const EventReward& first = rewards.front();
    const bool isClaimed = first.IsClaimed(level.eventId);
    const bool isClaimable = !isClaimed && first.weekIndex < level.currentWeek;
    if (isClaimable) {
        object().GetOrAdd<Button>().onClick.Add(
            *this, [rewards] { Scenes::Find<EventController>()->ReceiveReward(rewards, rewards.front().weekIndex); });
    }
    gGlow->SetActive(isClaimable);
    gFinished->SetActive(isClaimed);
    gNext->SetActive(type == WeekEventItemType::week || first.weekIndex != level.GetMaxWeekLocal());
    CommonUtils::DestroyChildren(*tRewardHolder);
    for (const EventReward& reward : rewards) ShowReward(reward);
}

void WeekEventItem::ShowReward(const EventReward& reward) {
    const Object& picture = Instantiate(gPrefabRewardItem->Root(), tRewardHolder.Get());
    picture.GetInChildren<Image>(Search::IncludeInactive)->sprite = reward.rewardIcon;
    picture.GetInChildren<Text>(Search::IncludeInactive)->text = Translated(Label(reward.rewardType));
}

DESCRIBE_ENUM(WeekEventItemType, MEMBERS(week, reward))
DESCRIBE(WeekEventItem, BASE(Component) FIELDS(type, txtName, txtHardMode, gGlow, gFinished, gNext, listTxtTrackName,
                                               imgOpponent, tRewardHolder, gPrefabRewardItem))

}  // namespace game
