#pragma once

#include "modes/ball/GameTheme.h"
#include "modes/ball/LevelGenerator.h"
#include "modes/ball/Player.h"

namespace game {

// Begins each round, and turns landings into points.
class SkylaneGameManager : public Component {
public:
    static inline Ref<SkylaneGameManager> ins;

    // --- Set by the scene
    Ref<Player> player;
    Ref<LevelGenerator> levelGenerator;
    Ref<GameTheme> gameTheme;
    Ref<Pool> roundRingPool;  // of RoundRingEffects
    Ref<Skylane::SkylaneGameController> gameController;

    void InitGame();                // a new road, from where the music is
    void StartGame();               // the music has started
    void AddScore(float distance);  // between the ball and the middle of its platform

protected:
    void OnCreate() override { ins = this; }

private:
    Routine StartWithMusic();
};

}  // namespace game
