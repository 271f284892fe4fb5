#include "content/GameStatic.h"

#include <algorithm>

#include "content/LevelController.h"
#include "content/profile/PlayerSaveData.h"
#include "core/GameConstants.h"
#include "core/storage/SetAndSave.h"
#include "engine/base/Text.h"
#include "engine/services/Application.h"
#include "engine/storage/Files.h"

namespace game {
namespace {

constexpr std::string_view newSongsKey = "recent_add_new_songs";

const SongList& songs() { return LevelController::ins->listSong; }

SongList SongsThatAre(bool unlocked, GameMode mode) {
    return SongsWhere(songs(),
                      [&](const Song& song) { return PlayerSaveData::IsSongUnlocked(mode, song.id) == unlocked; });
}

std::optional<Json> ParseAs(Json::Type type, const std::string& text) {
    try {
        Json json = Json::Parse(text);
        if (json.GetType() == type) return json;
    } catch (const std::exception&) {  // what is no JSON counts as not stored
    }
    return std::nullopt;
}

// Ids come from a server, and must not lead to other folders.
bool HasFile(const std::string& folder, std::string_view id, std::string_view ending) {
    return Files::IsPlainName(id) && Files::Exists(Format("{0}/{1}{2}", folder, id, ending));
}

}  // namespace

void GameStatic::OnCreate() { ins = this; }

Shared<Song> GameStatic::getSongByID(std::string_view songId) { return LevelController::ins->GetSong(songId); }

Shared<Song> GameStatic::getNextSong(std::string_view songId) {
    const auto song = std::ranges::find(songs(), songId, &Song::id);
    return songs().end() - song < 2 ? nullptr : song[1];
}

Shared<Song> GameStatic::getPreviousSong(std::string_view songId) {
    for (std::size_t i = 1; i < songs().size(); ++i) {
        if (songs()[i]->id == songId) return songs()[i - 1];
    }
    return nullptr;
}

SongList GameStatic::getListSongUnLocked(GameMode mode) { return SongsThatAre(true, mode); }
SongList GameStatic::getListSongLocked(GameMode mode) { return SongsThatAre(false, mode); }

std::vector<std::string> GameStatic::getListSongIDToUnlock(GameMode mode, std::string_view excludedId, int count) {
    std::vector<std::string> ids;
    for (const Shared<Song>& song : songs()) {
        if (std::ssize(ids) >= count) break;
        if (song->id != excludedId && !PlayerSaveData::IsSongUnlocked(mode, song->id)) ids.push_back(song->id);
    }
    return ids;
}

int GameStatic::getFirstSongLock(GameMode mode) {
    const auto locked = std::ranges::find_if(songs(), [&](const Shared<Song>& song) {
        return !song->unlock && !PlayerSaveData::IsSongUnlocked(mode, song->id);
    });
    return locked == songs().end() ? 0 : std::max(static_cast<int>(locked - songs().begin()) - 1, 0);
}

int GameStatic::getTotalNumberSongUnlock() { return Preferences::GetInt("total_number_song_unlock"); }
void GameStatic::setTotalNumberSongUnlock(int count) { SetAndSave("total_number_song_unlock", count); }
void GameStatic::countTotalNumberSongUnlock() { setTotalNumberSongUnlock(getTotalNumberSongUnlock() + 1); }

std::vector<std::string> GameStatic::getListLastSongsUnlock() {
    return Split(Preferences::GetText("last_songs_unlock"), ',');
}
void GameStatic::setListLastSongsUnlock(std::string_view ids) { SetAndSave("last_songs_unlock", ids); }

void GameStatic::setLastSongsUnlock(std::string_view songId) {
    std::vector<std::string> ids = getListLastSongsUnlock();
    if (std::ssize(ids) >= GameConstants::LAST_UNLOCKED_SONGS_MAX && !ids.empty()) ids.erase(ids.begin());
    ids.emplace_back(songId);
    setListLastSongsUnlock(Join(ids, ','));
}

std::string GameStatic::getLastSongID() {
    return Preferences::GetText("last_song_id", GameConstants::DEFAULT_LAST_SONG_ID);
}
void GameStatic::setLastSongID(std::string_view songId) { SetAndSave("last_song_id", songId); }

int GameStatic::getHighScoreStar(std::string_view songId) {
    return Preferences::GetInt(Format("high_score_star_{0}", songId));
}

std::string GameStatic::getSongName(std::string_view songId) {
    return Preferences::GetText(Format("song_name_{0}", songId));
}
void GameStatic::setSongName(std::string_view songId, std::string_view name) {
    SetAndSave(Format("song_name_{0}", songId), name);
}

std::string GameStatic::getSingerName(std::string_view songId) {
    return Preferences::GetText(Format("singer_name_{0}", songId));
}
void GameStatic::setSingerName(std::string_view songId, std::string_view name) {
    SetAndSave(Format("singer_name_{0}", songId), name);
}

std::optional<Json> GameStatic::getSongInfo(std::string_view songId) {
    return ParseAs(Json::Type::Object, Preferences::GetText(Format("song_info_{0}", songId)));
}
void GameStatic::setSongInfo(std::string_view songId, std::string_view json) {
    Preferences::SetText(Format("song_info_{0}", songId), json);  // one of hundreds in an answer: no Save for each
}

std::vector<std::string> GameStatic::getListSongsExtra() {
    return Split(Preferences::GetText("list_song_extra_id"), ',');
}
void GameStatic::setListSongsExtra(std::string_view ids) { SetAndSave("list_song_extra_id", ids); }

void GameStatic::addSongExtra(std::string_view songId) {
    std::string ids = Preferences::GetText("list_song_extra_id");
    if (!ids.empty()) ids += ",";
    Preferences::SetText("list_song_extra_id", ids.append(songId));  // one of hundreds, maybe: no Save for each
    Preferences::SetInt(newSongsKey, 1);
}

bool GameStatic::HasNewSongs() { return Preferences::GetInt(newSongsKey) == 1; }
void GameStatic::SetRecentAddNewSongsFlag(int flag) { SetAndSave(newSongsKey, flag); }

bool GameStatic::isSetupStatusListSong(int version) {
    return Preferences::GetInt("setup_song_data_version") >= version;
}
void GameStatic::setupStatusListSong(int version) { SetAndSave("setup_song_data_version", version); }

bool GameStatic::HasSongAudioFile(const Song& song) {
    return HasFile(Files::DownloadFolder() + "/MusicData", song.fileId.empty() ? song.id : song.fileId, ".mp3");
}
bool GameStatic::hasSongData(std::string_view songId) { return HasFile(Files::DownloadFolder(), songId, ".json"); }

bool GameStatic::isRemoveAds() { return Preferences::GetInt("remove_ads") > 0; }
void GameStatic::setRemoveAdsFlag(int flag) { SetAndSave("remove_ads", flag); }
bool GameStatic::isClickAdsID(int adId) { return Preferences::GetInt(Format("click_ads_{0}", adId)) != 0; }
void GameStatic::setClickAdsID(int adId, int value) { SetAndSave(Format("click_ads_{0}", adId), value); }
bool GameStatic::isBanned() { return Preferences::GetInt("is_banned") == 1; }
void GameStatic::setBannedStatus(int status) { SetAndSave("is_banned", status); }

void GameStatic::logBuyCoin(std::string_view packId, int coinAdd, int playerCoin, std::string_view transactionId) {
    Json log = getLogBuyCoinData();
    Json& record = log.Add(Json(Json::Type::Object));
    record["pack_id"] = packId;
    record["coin_add"] = coinAdd;
    record["player_coin"] = playerCoin;
    record["transaction_id"] = transactionId;
    SetAndSave("log_buy_coin_data", log.Write());
}

Json GameStatic::getLogBuyCoinData() {
    return ParseAs(Json::Type::Array, Preferences::GetText("log_buy_coin_data")).value_or(Json(Json::Type::Array));
}

void GameStatic::clearLogBuyCoinData() {
    Preferences::Delete("log_buy_coin_data");
    Preferences::Save();
}

void GameStatic::openStore() { Application::OpenAddress(GameConstants::STORE_LINK); }

std::string GameStatic::MakeKeyForSkylaneMode(std::string_view key) {
    return Format("{0}{1}", PREFIX_TWO_BOPSTER, key);
}
std::string GameStatic::MakeKeyForTwoBopsterMode(std::string_view key) {
    return Format("{0}{1}", key, PREFIX_TWO_BOPSTER);
}
std::string GameStatic::MakeKeyForShottingGameMode(std::string_view key) {
    return Format("{0}{1}", PREFIX_SHOTTING_GAME, key);
}
std::string GameStatic::MakeKeyForCharacterTestMode(std::string_view key, std::string_view characterId) {
    return Format("{0}{1}-{2}", PREFIX_CHARACTER_TEST, characterId, key);
}

}  // namespace game
