#include "menus/results/SingerOfPlay.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Describe.h"
#include "meta/DataTransaction.h"

namespace game {

void SingerOfPlay::OnEnable() {
    const DataTransaction& play = DataTransaction::Instance();
    const auto& moves = isOpponent ? play.opponentMoves : play.playerMoves;
    if (moves && moves->figure) object().Get<Animator>()->controller = moves;
}

DESCRIBE(SingerOfPlay, BASE(Component) FIELDS(isOpponent))

}  // namespace game
