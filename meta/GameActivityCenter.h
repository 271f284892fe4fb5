#pragma once

#include <span>
#include <string>
#include <typeindex>
#include <vector>

#include "core/Singleton.h"
#include "meta/GameActivities.h"

namespace game {

// Reacts to some kinds of activities. A component that is one registers itself in OnStart, and unregisters in
// OnDestroy.
class IGameActivityHandler {
public:
    virtual ~IGameActivityHandler() = default;

    virtual const std::string& Id() const { return id_; }

    // The classes that it receives; those derived from them are other kinds.
    //
    //     static const std::type_index kinds[] = {typeid(FinishedGameActivity), typeid(LostGameActivity)};
    //     return kinds;
    virtual std::span<const std::type_index> HandledActivities() const = 0;

    virtual void Handle(const Shared<IGameActivity>& activity) = 0;

private:
    const std::string id_ = Random::Guid();
};

// Hands what the player did to everybody who reacts to it, once a frame. An activity without a handler waits for one,
// also when the scene changes.
class GameActivityCenter : public Singleton<GameActivityCenter> {
public:
    void Register(IGameActivityHandler& handler);
    void Unregister(IGameActivityHandler& handler);
    void PushActivity(Shared<IGameActivity> activity);  // handled in a later frame

protected:
    void OnFrame() override;

private:
    bool HandOut(const Shared<IGameActivity>& activity);

    std::vector<Shared<IGameActivity>> activities_;  // the oldest first
    std::vector<IGameActivityHandler*> handlers_;
};

}  // namespace game
