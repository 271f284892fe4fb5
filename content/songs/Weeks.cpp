#include "content/songs/Weeks.h"

#include <map>
#include <string>

namespace game {

std::vector<WeekInfo> ListWeeks(const SongList& songs) {
    std::map<int, const Song*> firstSongs;
    for (const Shared<Song>& song : songs) {
        if (song->week >= 0) firstSongs.emplace(song->week, song.get());
    }
    std::vector<WeekInfo> weeks;
    for (const auto& [week, song] : firstSongs) {
        weeks.push_back(
            {.week = week, .weekId = song->weekId, .weekName = song->singer, .iconOP = song->opCharacterIcon});
    }
    return weeks;
}

std::vector<WeekRelationship> RelateWeeks(const std::vector<WeekInfo>& weeks,
                                          const std::vector<WeekRelationship>& ofCatalogue) {
    std::map<std::string_view, int> numbers;
    for (const WeekInfo& week : weeks) numbers.emplace(week.weekId, week.week);
    std::map<std::string_view, const WeekRelationship*> known;
    for (const WeekRelationship& each : ofCatalogue) known.emplace(each.weekId, &each);

    const auto idsAt = [&](std::size_t place) {  // none before the first and behind the last
        return place < weeks.size() ? std::vector{weeks[place].weekId} : std::vector<std::string>();
    };
    std::vector<WeekRelationship> related;
    for (std::size_t i = 0; i < weeks.size(); ++i) {
        const auto found = known.find(weeks[i].weekId);
        WeekRelationship week = found != known.end()
                                    ? *found->second
                                    : WeekRelationship{weeks[i].weekId, idsAt(i + 1), idsAt(i - 1), idsAt(i + 1)};
        for (auto* ids : {&week.nextWeeksId, &week.previousWeeksId, &week.nextWeeksIdCanUnlock}) {
            std::erase_if(*ids, [&](const std::string& id) { return !numbers.contains(id); });
        }
        std::ranges::sort(week.nextWeeksId, {}, [&](const std::string& id) { return numbers[id]; });
        related.push_back(std::move(week));
    }
    return related;
}

}  // namespace game
