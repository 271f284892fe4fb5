#pragma once

#include <vector>

#include "content/songs/EventData.h"
#include "engine/interface/Image.h"
#include "engine/interface/Text.h"
#include "engine/storage/Template.h"

namespace game {

enum class WeekEventItemType { week = 0, reward = 1 };

// A row in the list of a week event: a week with its songs, or what the player gets for one.
class WeekEventItem : public Component {
public:
    WeekEventItemType type = WeekEventItemType::week;
    Ref<Object> gGlow;      // the week to be played next, or rewards that can be received
    Ref<Object> gFinished;  // a week that is won, or rewards that the player has
    Ref<Object> gNext;      // leads on to the next row

    // --- Of a week
    Ref<Text> txtName, txtHardMode;
    std::vector<Ref<Text>> listTxtTrackName;
    Ref<Image> imgOpponent;  // of its first song, once it is the week's turn; may be absent

    // --- Of rewards
    Ref<Object> tRewardHolder;
    Shared<Template> gPrefabRewardItem;  // an image with a text below it

    void SetData(const EventWeekSetting& week);
    void SetData(const std::vector<EventReward>& rewards);  // all of one week

private:
    void ShowSongs(int week);
    void ShowReward(const EventReward& reward);
};

}  // namespace game
