#pragma once

#include "core/GameConstants.h"
#include "tests/Game.h"
#include "tests/GameServer.h"

// A Game that talks to its server: OnlineGame game; game.server.Stop();
class OnlineGame : public Game {
public:
    explicit OnlineGame(const Files& files = {}, Assets assets = Assets::OfTheTest) : Game(files, assets) {
        Restart();  // with the settings that the server has written
        ResetGame();
        game::GameConstants::IS_CALL_API_REQUEST = 1;
    }

    GameServer server{DataFolder()};
};
