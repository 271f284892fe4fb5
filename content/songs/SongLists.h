#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "content/songs/SongData.h"

namespace game {

using SongList = std::vector<Shared<Song>>;

// The songs of a catalogue in the order of their weeks, as the remote values want it. The weeks are numbered anew from
// 0, and most songs get a price from their place in the catalogue; both are written into the songs. Each call starts
// from what the catalogue itself says, so that remote values may come late.
SongList ArrangeSongs(const SongList& catalogue);

// Other songs to go on with: the week of the one that was played, then new, popular and any others by chance.
SongList RecommendSongs(const Song& played, const SongList& songs, const SongData& catalogue);

SongList SongsWhere(const SongList& songs, const std::function<bool(const Song&)>& test);

// The first song with this value: IndexOfSong(songs, "week3", &Song::weekId). -1 when there is none.
template <class Value, class Projection>
int IndexOfSong(const SongList& songs, const Value& value, Projection projection) {
    const auto song = std::ranges::find(songs, value, projection);
    return song == songs.end() ? -1 : static_cast<int>(song - songs.begin());
}

}  // namespace game
