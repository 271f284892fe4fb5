#include "menus/leaderboards/LeaderboardItemController.h"

#include "core/text/StringUtil.h"
#include "engine/objects/Describe.h"
#include "menus/leaderboards/PlayerNamePopup.h"

namespace game {

void LeaderboardItemController::Show(const LeaderboardPlayer& player, int rank) {
    txtOrder->text = std::to_string(rank);
    txtPlayerName->text = PlayerNamePopup::Shown(player.Name());
    textPlayerScore->text = StringUtil::FormatGroupedNumber(player.score);
    background->color = player.IsMainPlayer() ? Color(0, 1, 0, 1) : Color(1, 1, 1, 1);
    const auto place = static_cast<std::size_t>(rank - 1);
    medal->object().SetActive(place < medalColors.size());
    if (place < medalColors.size()) medal->color = medalColors[place];
}

DESCRIBE(LeaderboardItemController,
         BASE(Component) FIELDS(txtOrder, txtPlayerName, textPlayerScore, background, medal, medalColors))

}  // namespace game
