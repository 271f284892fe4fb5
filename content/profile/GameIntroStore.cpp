/*
 * Remembers in the preferences which intro videos were watched, and describes the fields of the
 * intro config. The flag hangs on the url alone: other start or end times for the same url do not
 * make a video unwatched again.
 */
#include "content/profile/GameIntroStore.h"

#include "content/profile/ServiceRegistry.h"
#include "core/storage/PrefsStore.h"
#include "engine/objects/Describe.h"

namespace game {
namespace {

class GameIntroStore : public IGameIntroStore, PrefsStore {
public:
    bool IsWatched(const GameIntroData& intro) const override { return GetValue("gameintro-" + intro.url, 0) != 0; }
    void SetWatched(const GameIntroData& intro) override { SetValue("gameintro-" + intro.url, 1); }
};

}  // namespace

IGameIntroStore& ServiceRegistry::GameIntroStorage() {
    static GameIntroStore store;
    return store;
}

DESCRIBE(GameIntroData, FIELDS(url, startTime, endTime))
DESCRIBE(GameIntroDataConfig, BASE(Asset) FIELDS(listGameIntroData))

}  // namespace game
