#pragma once

#include "content/songs/SongLists.h"

namespace game {

// The weeks that these songs form, in the order of their numbers.
std::vector<WeekInfo> ListWeeks(const SongList& songs);

// How the weeks follow each other: as the catalogue says, and the others in their order. Weeks that are not listed lead
// nowhere, and nothing leads to them.
std::vector<WeekRelationship> RelateWeeks(const std::vector<WeekInfo>& weeks,
                                          const std::vector<WeekRelationship>& ofCatalogue);

}  // namespace game
