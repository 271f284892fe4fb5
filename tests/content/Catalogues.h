#pragma once

#include "content/songs/SongLists.h"
#include "tests/Game.h"

struct SongInWeek {
    std::string id;
    int week;
};

// A catalogue of songs in weeks that are called "week0", "week1" …
inline game::Shared<game::SongData> Catalogue(const std::vector<SongInWeek>& songs) {
    auto catalogue = std::make_shared<game::SongData>();
    for (const auto& [id, week] : songs) {
        catalogue->listSong.push_back(
            {.id = id, .singer = "singer of " + id, .week = week, .weekId = engine::Format("week{0}", week)});
    }
    return catalogue;
}

// "a b c"
inline std::string IdsOf(const game::SongList& songs) {
    std::string ids;
    for (const auto& song : songs) ids += (ids.empty() ? "" : " ") + song->id;
    return ids;
}
