#include "meta/challenges/ChallengeAchievement.h"

#include <algorithm>

#include "content/profile/ChallengeStorage.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/base/Text.h"
#include "engine/objects/Describe.h"
#include "meta/Present.h"

namespace game {

std::vector<GameMode> ChallengeAchievement::GameModes() const {
    return gameModes.empty() ? std::vector{GameMode::FreePlay} : gameModes;
}

std::string ChallengeAchievement::Description() const {
    std::vector<std::string> lines;
    for (const BaseAchievementFilter& filter : Present(filters)) lines.push_back(filter.Description());
    return Join(lines, '\n');
}

std::string ChallengeAchievement::SongId() const {
    const Shared<Song> song = songFilter ? songFilter->GetSong() : nullptr;
    return song ? song->id : "";
}

bool ChallengeAchievement::Evaluate(const IGameActivity& activity) {
    return dynamic_cast<const FinishedGameActivity*>(&activity) && MeetsFilters(activity);
}

bool ChallengeAchievement::IsBroken(const SongPlayRecord& record) const {
    return std::ranges::any_of(ResultFilters(), [&](const IResultFilter* filter) { return filter->IsBroken(record); });
}

std::string ChallengeAchievement::GetLiveStatusText(const SongPlayRecord& record) const {
    std::vector<std::string> lines;
    for (const IResultFilter* filter : ResultFilters()) lines.push_back(filter->DescribeResult(record));
    return Join(lines, '\n');
}

std::string ChallengeAchievement::GetResultText(const MatchCondition& condition) const {
    std::vector<std::string> lines;
    for (IResultFilter* filter : ResultFilters()) lines.push_back("- " + filter->DescribeEventResult(condition));
    return Join(lines, '\n');
}

bool ChallengeAchievement::IsGotOver(const std::string& challengeId) const {
    return ServiceRegistry::Instance().ChallengeStorage().IsGotOver(challengeId, id);
}

bool ChallengeAchievement::IsGotOverByAds(const std::string& challengeId) const {
    return ServiceRegistry::Instance().ChallengeStorage().IsGotOverByAds(challengeId, id);
}

void ChallengeAchievement::SetGotOver(const std::string& challengeId) const {
    IChallengeStorage& storage = ServiceRegistry::Instance().ChallengeStorage();
    storage.SetGotOver(challengeId, id);
    storage.ClearGotOverByAds(challengeId, id);
}

void ChallengeAchievement::SetGotOverByAds(const std::string& challengeId) const {
    IChallengeStorage& storage = ServiceRegistry::Instance().ChallengeStorage();
    storage.SetGotOver(challengeId, id);
    storage.SetGotOverByAds(challengeId, id);
}

std::vector<const IKeywordFilter*> ChallengeAchievement::KeyworkFilters() const {
    std::vector<const IKeywordFilter*> all = BaseAchievement::KeyworkFilters();
    if (songFilter) all.push_back(songFilter.get());
    return all;
}

std::vector<IResultFilter*> ChallengeAchievement::ResultFilters() const {
    std::vector<IResultFilter*> found;
    for (BaseAchievementFilter& filter : Present(filters)) {
        if (auto* result = dynamic_cast<IResultFilter*>(&filter)) found.push_back(result);
    }
    return found;
}

DESCRIBE(ChallengeAchievement, BASE(BaseAchievement) FIELDS(songFilter, difficultMode, gameModes))

}  // namespace game
