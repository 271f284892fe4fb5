#pragma once

#include "engine/interface/Text.h"
#include "meta/GameActivityCenter.h"

namespace game {

// Says during a challenge how the play stands against its goal. Where that only shows in the end, it is hidden.
class ChallengeGameLiveUpdate : public Component, public IGameActivityHandler {
public:
    Ref<Text> txtChallengeGameInformation;

    std::span<const std::type_index> HandledActivities() const override;
    void Handle(const Shared<IGameActivity>& activity) override;

protected:
    void OnStart() override;
    void OnDestroy() override { GameActivityCenter::Instance().Unregister(*this); }

private:
    void Tell(const SongPlayRecord& record) const;
};

}  // namespace game
