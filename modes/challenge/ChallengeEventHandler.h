#pragma once

#include "engine/objects/Component.h"
#include "meta/GameActivityCenter.h"

namespace game {

// Judges a running challenge: tells the play as soon as the goal is out of reach, and keeps one that the song has
// reached in the end.
class ChallengeEventHandler : public Component, public IGameActivityHandler {
public:
    std::span<const std::type_index> HandledActivities() const override;
    void Handle(const Shared<IGameActivity>& activity) override;

protected:
    void OnStart() override { GameActivityCenter::Instance().Register(*this); }
    void OnDestroy() override { GameActivityCenter::Instance().Unregister(*this); }

private:
    void ReportBroken(const Shared<SongPlayRecord>& record);

    bool isBroken_ = false;  // it is told once
};

}  // namespace game
