#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "content/songs/SongLists.h"
#include "engine/objects/Asset.h"
#include "engine/objects/Component.h"
#include "engine/storage/Json.h"

namespace game {

class GameController;

// What is remembered about songs and purchases. The functions need no object: only scenes that play a song have this
// component, with the way to the play.
class GameStatic : public Component {
public:
    static inline Ref<GameStatic> ins;  // there while a song is played
    Ref<GameController> gameController;

    // --- Songs of the current mode, in the order of the list; nothing where there is none.
    static Shared<Song> getSongByID(std::string_view songId);
    static Shared<Song> getNextSong(std::string_view songId);
    static Shared<Song> getPreviousSong(std::string_view songId);
    static int getFirstSongLock(GameMode mode);  // the index before the first locked one, or 0

    // --- What the player did with songs
    static void countTotalNumberSongUnlock();                 // one more
    static void setLastSongsUnlock(std::string_view songId);  // adds one; the oldest goes
    static int getHighScoreStar(std::string_view songId);
    static bool HasNewSongs();  // since the song list was last shown
    static void SetRecentAddNewSongsFlag(int flag);
    static std::vector<std::string> getListSongsExtra();  // all that ever came from a server
    static void addSongExtra(std::string_view songId);    // a new one

    // --- The shop
    static bool isRemoveAds();  // the player has paid for it
    static void openStore();    // the page of the game

    // --- How older versions wrote the mode of a song into their keys. PlayerSaveData still finds those.
    static constexpr std::string_view PREFIX_TWO_BOPSTER = "-2bopster";
    static constexpr std::string_view PREFIX_SHOTTING_GAME = "shotting-";
    static constexpr std::string_view PREFIX_CHARACTER_TEST = "ctest-";
    static constexpr std::string_view PREFIX_NOTE_UP = "note-up";

    static std::string MakeKeyForSkylaneMode(std::string_view key);
    static std::string MakeKeyForTwoBopsterMode(std::string_view key);
    static std::string MakeKeyForShottingGameMode(std::string_view key);
    static std::string MakeKeyForCharacterTestMode(std::string_view key, std::string_view characterId);

    // --- Without a caller yet: more about songs
    static SongList getListSongUnLocked(GameMode mode);
    static SongList getListSongLocked(GameMode mode);
    static int getTotalNumberSongUnlock();
    static void setTotalNumberSongUnlock(int count);
    static std::vector<std::string> getListLastSongsUnlock();
    static void setListLastSongsUnlock(std::string_view ids);  // between commas
    static std::string getLastSongID();
    static void setLastSongID(std::string_view songId);

    // The ids of the first locked songs, at most so many, without the excluded one.
    static std::vector<std::string> getListSongIDToUnlock(GameMode mode, std::string_view excludedId, int count);

    // --- Without a caller yet: what is known about songs that came from the server
    static std::string getSongName(std::string_view songId);
    static void setSongName(std::string_view songId, std::string_view name);
    static std::string getSingerName(std::string_view songId);
    static void setSingerName(std::string_view songId, std::string_view name);
    static std::optional<Json> getSongInfo(std::string_view songId);
    static void setSongInfo(std::string_view songId, std::string_view json);
    static void setListSongsExtra(std::string_view ids);  // between commas
    static bool isSetupStatusListSong(int version);       // whether the song data has reached this version
    static void setupStatusListSong(int version);
    static bool HasSongAudioFile(const Song& song);
    static bool hasSongData(std::string_view songId);

    // --- Without a caller yet: purchases and adverts
    static void setRemoveAdsFlag(int flag);
    static bool isClickAdsID(int adId);
    static void setClickAdsID(int adId, int value);
    static bool isBanned();
    static void setBannedStatus(int status);
    static void logBuyCoin(std::string_view packId, int coinAdd, int playerCoin, std::string_view transactionId);
    static Json getLogBuyCoinData();
    static void clearLogBuyCoinData();

protected:
    void OnCreate() override;
};

}  // namespace game
