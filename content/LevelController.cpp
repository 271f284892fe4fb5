#include "content/LevelController.h"

#include "core/SceneNames.h"
#include "engine/objects/Describe.h"

namespace game {

void LevelController::OnCreate() {
    if (ins) return object().Destroy();
    ins = this;
    object().KeepAcrossScenes();
}

bool LevelController::CanUpdateNeedSongInScene(std::string_view scene) const {
    const SceneNames& names = sceneNames();
    return needUpdateListSong && scene != names.SCENE_GAME && scene != names.SCENE_GAME_NOTE_UP &&
           scene != names.SCENE_GAME_RESULT;
}

void LevelController::UpdateListSong() { listSong = allSongs; }

void LevelController::SetGameMode(GameMode mode) {
    if (std::exchange(gameMode, mode) != mode) UpdateListSong();
}

int LevelController::GetCurrentSongIndex(std::string_view part) const {
    const auto song = std::ranges::find_if(
        listSong, [&](const Shared<Song>& each) { return each->id.find(part) != std::string::npos; });
    return song == listSong.end() ? -1 : static_cast<int>(song - listSong.begin());
}

void LevelController::StartGame(GameMode mode, std::string songId, bool isTryWeek) {
    constexpr std::string_view copied = "(Clone)";
    for (auto at = songId.find(copied); at != std::string::npos; at = songId.find(copied)) {
        songId.erase(at, copied.size());
    }
    PrepareStartGame(mode, songId, isTryWeek);
    currentScore = 0;
    weekScore = 0;
}

void LevelController::PrepareStartGame(GameMode mode, std::string songId, bool tryWeek) {
    isTryWeek = tryWeek;
    numRevival = 0;
    SetGameMode(mode);
    const auto song = std::ranges::find(listSong, songId, &Song::id);
    if (song == listSong.end()) Log::Error("Can not find level id {0}", songId);
    currentSongId = song == listSong.end() ? 0 : static_cast<int>(song - listSong.begin());
}

std::string LevelController::GetSceneGameName() {
    const SceneNames& names = sceneNames();
    switch (ins->gameMode) {
        case GameMode::FreePlay:
        case GameMode::StoryMode:
            return names.SCENE_GAME;
        case GameMode::Challenge:
            return names.SCENE_GAME_CHALLENGE;
        case GameMode::SkylaneFreePlay:
            return names.SCENE_GAME_SKY_LANE;
        case GameMode::FreePlayShottingGame:
            return names.SCENE_GAME_SHOTTING_GAME;
        case GameMode::CharacterTest:
            return names.SCENE_GAME_CHARACTER_TEST;
        case GameMode::FreePlayNoteUp:
        case GameMode::StoryModeNoteUp:
            return names.SCENE_GAME_NOTE_UP;
        case GameMode::TwoBopster:
            return names.SCENE_GAME_TWO_BOPSTER;
        case GameMode::CharacterTestV2:
            return names.SCENE_GAME_CHARACTER_TEST_V2;
        case GameMode::FreePlayLandscape:
            return names.SCENE_GAME_LANDSCAPE;
        case GameMode::FreePlayNoteUpLandscape:
            return names.SCENE_GAME_NOTE_UP_LANDSCAPE;
        default:
            return names.SCENE_GAME + std::string(EnumName(ins->gameMode));
    }
}

DESCRIBE(LevelController, BASE(Component))

}  // namespace game
