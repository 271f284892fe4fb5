#include "content/songs/SongLists.h"

#include <map>
#include <ranges>
#include <set>
#include <string>

#include "core/GameConstants.h"
#include "core/RandomUtils.h"

namespace game {
namespace {

using Constants = GameConstants;

void RestoreCatalogueValues(Song& song) {
    if (!song.catalogueValues) song.catalogueValues = {song.week, song.unlockType, song.numCoinUnlock};
    song.week = song.catalogueValues->week;
    song.unlockType = song.catalogueValues->unlockType;
    song.numCoinUnlock = song.catalogueValues->numCoinUnlock;
}

// Every so many songs one costs coins, each more than the last, and adverts unlock the others. The first song stays as
// it is, and so does one that the catalogue sells, unless there are no coins to pay for it.
void SetPrices(const SongList& catalogue) {
    if (Constants::IS_COIN_SYSTEM_ENABLED < 1) {
        for (const Shared<Song>& song : catalogue) {
            if (song->unlockType == SongUnlockType::BY_COIN) song->unlockType = SongUnlockType::BY_ADS;
        }
        return;
    }
    const int step = Constants::SONG_UNLOCK_COIN_STEP_SONGS;
    if (step < 1) return;
    for (int i = 1; i < std::ssize(catalogue); ++i) {
        Song& song = *catalogue[static_cast<std::size_t>(i)];
        if (song.unlockType == SongUnlockType::BY_COIN && song.numCoinUnlock != -1) continue;
        const bool isSold = i % step == 0;
        song.unlockType = isSold ? SongUnlockType::BY_COIN : SongUnlockType::BY_ADS;
        song.numCoinUnlock =
            isSold ? Constants::SONG_UNLOCK_COIN_BASE + Constants::SONG_UNLOCK_COIN_STEP * (i / step - 1) : -1;
    }
}

// The weeks whose digits stand in WEEK_SORT_ORDER come first, as they stand there; the others in the order of their
// first songs. A song that was added later stands with its week: in two parts, that would lead back to itself.
SongList SortedByWeek(const SongList& songs) {
    const std::string order = std::to_string(Constants::WEEK_SORT_ORDER);
    std::map<int, std::size_t> weeks;                                         // their places in the catalogue
    std::multimap<std::pair<std::size_t, std::size_t>, Shared<Song>> sorted;  // keeps the order within a week
    for (const Shared<Song>& song : songs) {
        const bool hasDigit = song->week >= 0 && song->week <= 8;  // that of week 0 is 1
        const std::size_t digit = hasDigit ? order.find(static_cast<char>('1' + song->week)) : order.npos;
        sorted.emplace(std::pair(digit, weeks.emplace(song->week, weeks.size()).first->second), song);
    }
    const auto values = std::views::values(sorted);
    return {values.begin(), values.end()};
}

void NumberWeeks(const SongList& songs) {
    int number = 0;
    int previous = songs.empty() ? 0 : songs.front()->week;
    for (const Shared<Song>& song : songs) {
        if (std::exchange(previous, song->week) != song->week) ++number;
        song->week = number;
    }
}

}  // namespace

SongList ArrangeSongs(const SongList& catalogue) {
    std::map<std::string_view, int> weeks;  // one that the catalogue numbers twice is still one
    for (const Shared<Song>& song : catalogue) {
        RestoreCatalogueValues(*song);
        if (!song->weekId.empty()) song->week = weeks.emplace(song->weekId, song->week).first->second;
    }
    SetPrices(catalogue);
    SongList songs = SortedByWeek(catalogue);
    NumberWeeks(songs);
    return songs;
}

SongList RecommendSongs(const Song& played, const SongList& songs, const SongData& catalogue) {
    constexpr int fromEachList = 3, wanted = 10;

    std::set<std::string_view> taken = {played.id};
    SongList recommended;
    const auto add = [&](const SongList& more) {
        for (const Shared<Song>& song : more) {
            if (taken.insert(song->id).second) recommended.push_back(song);
        }
    };
    const auto addAnyOf = [&](const std::function<bool(const Song&)>& test, int count) {
        const auto isOpen = [&](const Song& song) { return !taken.contains(song.id) && test(song); };
        add(RandomUtils::PickRandom(SongsWhere(songs, isOpen), count));
    };

    add(SongsWhere(songs, [&](const Song& song) { return song.weekId == played.weekId; }));
    for (const auto* ids : {&catalogue.listNewSongsID, &catalogue.listHotSongsID}) {
        const std::set<std::string_view> listed(ids->begin(), ids->end());
        addAnyOf([&](const Song& song) { return listed.contains(song.id); }, fromEachList);
    }
    addAnyOf([](const Song&) { return true; }, wanted - static_cast<int>(recommended.size()));
    return recommended;
}

SongList SongsWhere(const SongList& songs, const std::function<bool(const Song&)>& test) {
    SongList found;
    std::ranges::copy_if(songs, std::back_inserter(found), [&](const Shared<Song>& song) { return test(*song); });
    return found;
}

}  // namespace game
