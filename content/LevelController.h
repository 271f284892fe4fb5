#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "content/Song.h"
#include "engine/objects/Asset.h"
#include "engine/objects/Component.h"

namespace game {

// What the player has chosen: it travels from the menus into a play and back.
class LevelController : public Component {
public:
    static inline Ref<LevelController> ins;  // there from the first scene on

    std::vector<Shared<Song>> allSongs;  // the catalogue
    std::vector<Shared<Song>> listSong;  // what can be played in the current mode
    int currentSongId = 0;               // an index into listSong
    GameMode gameMode = GameMode::FreePlay;
    DifficultMode gameDifficultMode = DifficultMode::normal;
    int currentScore = 0;
    int weekScore = 0;
    int numRevival = 0;      // in the current play
    std::string eventId;     // of the current week event; else empty
    bool isTryWeek = false;  // the week is played without being unlocked
    bool needUpdateListSong = false;
    float timeStartLoadGame = 0;  // real time

    bool CanUpdateNeedSongInScene(std::string_view scene) const;
    void UpdateListSong();
    void SetGameMode(GameMode mode);                       // with the songs of that mode
    int GetCurrentSongIndex(std::string_view part) const;  // the first song whose id contains this; -1 if none does

    // Selects a mode and a song of it, by its id; an unknown one is logged, and the first song taken. StartGame also
    // resets the scores.
    void StartGame(GameMode mode, std::string songId, bool isTryWeek);
    void PrepareStartGame(GameMode mode, const std::string& songId, bool isTryWeek);

    static std::string GetSceneGameName();  // the scene that plays the current mode

protected:
    void OnCreate() override;
};

}  // namespace game
