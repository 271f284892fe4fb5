#pragma once

#include "meta/achievements/BaseAchievement.h"

namespace game {

// Is reached by winning songs, or by something done that has a name. The tutorial is no play yet.
class GeneralAchievement : public BaseAchievement {
public:
    bool show = true;

    // Each tells that the story has opened a way to play.
    static Shared<GeneralAchievement> TwoBopsterModeAchievement();
    static Shared<GeneralAchievement> ShottingModeAchievement();
    static Shared<GeneralAchievement> SkylaneModeAchievement();
    static Shared<GeneralAchievement> ChallengeAchievement();
    static Shared<GeneralAchievement> NodeUpModeAchievement();

    bool Show() const override { return show; }
    bool Evaluate(const IGameActivity& activity) override;
};

// Is reached by winning songs. Nobody knows of it before that.
class HiddenAchievement : public BaseAchievement {
public:
    bool Show() const override { return Collected(); }
    bool Evaluate(const IGameActivity& activity) override;
};

// Is reached by losing, even the tutorial.
class LostGameAchievement : public BaseAchievement {
public:
    bool show = true;

    bool Show() const override { return show; }
    bool Evaluate(const IGameActivity& activity) override;
};

}  // namespace game
