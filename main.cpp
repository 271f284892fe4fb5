#include <iostream>

#include "content/LevelController.h"
#include "core/CommandLine.h"
#include "core/GameConstants.h"
#include "debug/DebugList.h"
#include "engine/Engine.h"
#include "engine/base/Format.h"
#include "engine/draw/Picture.h"
#include "engine/input/Input.h"
#include "engine/scenes/Scenes.h"
#include "engine/services/Application.h"
#include "engine/storage/Files.h"
#include "engine/storage/Resources.h"
#include "online/AdsManager.h"

using namespace game;

// The first scenes do this, too; those in the middle of the game count on it, and so do the commands of the makers.
static void PrepareMiddleOfGame() {
    auto& level = Object::Create("LevelController").Add<LevelController>();
    level.PrepareListSong(Resources::Load<SongData>("catalogue/SongData"));
    Object::Create("AdsManager").Add<AdsManager>().Init(true);
}

// Returns the scene that plays it.
static std::string StartSong(const std::string& id) {
    LevelController& level = *LevelController::ins;
    if (!level.GetSong(id)) throw std::invalid_argument(Format("There is no song \"{0}\".", id));
    level.StartGame(GameMode::FreePlay, id, false);
    return level.GetSceneGameName();
}

static void Play(CommandLine line) {
    line.engine.title = "Duelody";
    line.engine.id = "duelody";
    line.engine.version = GameConstants::GAME_VERSION;
    Engine engine(line.engine);
    GameConstants::Reset();
    if (Application::IsInDevelopment()) DebugList::Instance();
    if (!line.song.empty() || !line.scene.empty()) PrepareMiddleOfGame();
    const std::string scene = !line.song.empty() ? StartSong(line.song) : line.scene.empty() ? "Loading" : line.scene;
    if (!Scenes::Exists(scene)) throw std::invalid_argument(Format("There is no scene \"{0}\".", scene));
    if (!line.touches.empty()) Input::PlayScript(line.touches);
    Scenes::Load(scene);
    engine.Run(line.seconds);
    if (!line.screenshot.empty()) Files::Write(line.screenshot, Picture::Capture().EncodePng());
}

int main(int count, char** arguments) try {
    const CommandLine line = CommandLine::Read({arguments + 1, arguments + count});
    if (line.help) {
        std::cout << CommandLine::options;
    } else {
        Play(line);
    }
} catch (const std::invalid_argument& error) {
    std::cerr << error.what() << "\n";
    return 2;
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    Application::ShowFailure(error.what());
    return 1;
}
