#include "meta/challenges/ChallengeAchievement.h"

#include "content/profile/ChallengeStorage.h"
#include "content/profile/ServiceRegistry.h"
#include "engine/objects/Describe.h"
#include "meta/Present.h"
#include "meta/filters/CombinedFilter.h"

namespace game {
namespace {

CombinedFilter AllOf(std::vector<Shared<BaseAchievementFilter>> filters) {
    CombinedFilter all;
    all.filters = std::move(filters);
    return all;
}

}  // namespace

std::vector<GameMode> ChallengeAchievement::GameModes() const {
    return gameModes.empty() ? std::vector{GameMode::FreePlay} : gameModes;
}

std::string ChallengeAchievement::Description() const {
    return JoinTexts(Present(filters), "\n", &BaseAchievementFilter::Description);
}

std::string ChallengeAchievement::SongId() const {
    const Shared<Song> song = songFilter ? songFilter->GetSong() : nullptr;
    return song ? song->id : "";
}

bool ChallengeAchievement::Evaluate(const IGameActivity& activity) {
    return dynamic_cast<const FinishedGameActivity*>(&activity) && MeetsFilters(activity);
}

bool ChallengeAchievement::IsBroken(const SongPlayRecord& record) const { return AllOf(filters).IsBroken(record); }

std::string ChallengeAchievement::GetLiveStatusText(const SongPlayRecord& record) const {
    return AllOf(filters).DescribeResult(record);
}

std::string ChallengeAchievement::GetResultText(const MatchCondition& condition) const {
    return JoinTexts(PresentAs<IResultFilter>(filters), "\n",
                     [&](IResultFilter& filter) { return "- " + filter.DescribeEventResult(condition); });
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

DESCRIBE(ChallengeAchievement, BASE(BaseAchievement) FIELDS(songFilter, difficultMode, gameModes))

}  // namespace game
