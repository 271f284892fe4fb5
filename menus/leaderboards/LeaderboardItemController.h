#pragma once

#include <vector>

#include "engine/interface/Image.h"
#include "engine/interface/Text.h"
#include "online/leaderboards/IGameModeLeaderboard.h"

namespace game {

// A player on a leaderboard. The row of this device's player is green.
class LeaderboardItemController : public Component {
public:
    Ref<Text> txtOrder, txtPlayerName, textPlayerScore;
    Ref<Image> background;
    Ref<Image> medal;                // behind the order
    std::vector<Color> medalColors;  // of the first places; the others have none

    void Show(const LeaderboardPlayer& player, int rank);
};

}  // namespace game
