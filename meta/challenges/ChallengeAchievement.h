#pragma once

#include "core/GameMode.h"
#include "meta/achievements/BaseAchievement.h"
#include "meta/filters/SongFilter.h"

namespace game {

// A goal of a challenge: a song, how it is to be played, and filters that the play has to meet. It is no achievement to
// collect: whether it is passed is stored for each challenge that has it.
class ChallengeAchievement : public BaseAchievement {
public:
    Shared<SongFilter> songFilter;  // names the song
    DifficultMode difficultMode = DifficultMode::normal;
    std::vector<GameMode> gameModes;  // that the player may choose from; none: free play

    std::vector<GameMode> GameModes() const;
    std::string Description() const;  // of all filters, a line each
    std::string SongId() const;       // empty when there is no such song

    bool Show() const override { return true; }
    bool Evaluate(const IGameActivity& activity) override;  // records nothing

    // How a play stands against the filters that can tell it.
    bool IsBroken(const SongPlayRecord& record) const;
    std::string GetLiveStatusText(const SongPlayRecord& record) const;
    std::string GetResultText(const MatchCondition& condition) const;

    bool IsGotOver(const std::string& challengeId) const;
    bool IsGotOverByAds(const std::string& challengeId) const;
    void SetGotOver(const std::string& challengeId) const;
    void SetGotOverByAds(const std::string& challengeId) const;

protected:
    std::vector<const IKeywordFilter*> KeyworkFilters() const override;
};

}  // namespace game
