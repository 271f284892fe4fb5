#pragma once

#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "meta/rewards/RewardData.h"
#include "meta/rewards/RewardReceivedPopup.h"

namespace game {

// One thing that was unlocked, as the player hears of it.
struct RewardPopupEntry {
    RewardType rewardType;
    Shared<Sprite> icon;  // of a character or of notes
    std::string message;  // about a song, or the list in which the character or the notes are found
};

// Hands out rewards, and shows them one after another. Whoever gives a reward sees to it that it is given once.
class RewardSystem : public Component {
public:
    static inline Ref<RewardSystem> ins;  // in scenes that can show rewards

    Ref<RewardReceivedPopup> rewardReceivedPopup;

    static bool CanGive(const RewardData& reward);  // not while the player has everything of its kind

    // Where players can replace only one of stages and music, a reward for the other gives that, too; where neither,
    // nothing.
    static std::optional<RewardType> KindGivenFor(RewardType type);

    // Unlocks everything at once. Needs no scene.
    static std::vector<RewardPopupEntry> Grant(const std::vector<Shared<RewardData>>& rewards);

    // The same, and shows it. What is not yet shown of earlier rewards goes, unless nothing new came.
    void HandleReceivedRewards(const std::vector<Shared<RewardData>>& rewards);
    void ClaimReward(Shared<RewardData> reward) { HandleReceivedRewards({std::move(reward)}); }

    void ShowRewardReceivedPopup();  // for the next thing, if there is one
    static bool IsShowing() { return ins && ins->rewardReceivedPopup->object().IsActive(); }

    // For what was granted earlier, and can wait. False while the player looks at something else, or leaves.
    bool TryShow(const RewardPopupEntry& entry);

protected:
    void OnStart() override;

private:
    std::deque<RewardPopupEntry> pendingPopups_;
};

}  // namespace game
