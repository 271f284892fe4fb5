#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "content/Song.h"
#include "engine/objects/Asset.h"
#include "engine/objects/Component.h"

namespace game {

class GameController;

// The way to the running play, and what is remembered about songs. Only scenes that play a song have this component.
class GameStatic : public Component {
public:
    static inline Ref<GameStatic> ins;  // there while a song is played
    Ref<GameController> gameController;

    static bool isRemoveAds();
    static void openStore();  // the page of the game

    static Shared<Song> getSongByID(std::string_view songId);

    // Older keys of the modes; a part of stored keys.
    static std::string MakeKeyForSkylaneMode(std::string_view key);
    static std::string MakeKeyForTwoBopsterMode(std::string_view key);
    static std::string MakeKeyForShottingGameMode(std::string_view key);
    static std::string MakeKeyForCharacterTestMode(std::string_view key, std::string_view characterId);

protected:
    void OnCreate() override;
};

}  // namespace game
