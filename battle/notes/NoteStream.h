#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <utility>

#include "battle/notes/BoxBase.h"
#include "battle/rules/SpawnRules.h"
#include "core/pool/ObjectCache.h"

namespace game {

class GameController;
struct NoteMappingPrefab;

// The notes of a play that are on their way, and idle ones for those that come. Where a note is follows from the music
// and the speed alone; the play moves them all together.
class NoteStream {
public:
    explicit NoteStream(GameController& play) : play_(play) {}

    std::optional<Color> color;     // the player's choice for the usual notes, which get it as they are made,
    Shared<Template> touchEffect;   // and this, too
    bool isOpponentHidden = false;  // until a beginner has learned to tap
    float minTimeBetweenTwoNote = 0, minTimeBetweenTwoSpecialNote = 0;  // of the player; closer ones are dropped

    template <class Visit>
    void ForEach(Visit visit) const {  // that is on its way
        for (const auto& [kind, pool] : pools_) {
            for (const Ref<Object>& note : pool.usingObjects) visit(*note->Get<BoxBase>());
        }
    }

    void FillPools();  // with idle ones, before the song
    void SpawnDue();   // those of the chart whose time to appear has come
    void PlaceAll();   // after a change of the speed, or of the way to the line
    void ReturnAll();  // the next one counts as the first again
    void DestroyAll();
    ObjectCache& PoolOf(const std::string& tag, bool isLong);  // without a tag, the usual ones

private:
    void Spawn(const BoxBaseData& written);
    SpawnRules::Verdict Judge(const BoxBaseData& data, bool isLong, bool isSpecial);
    BoxBase& Take(const std::string& tag, const NoteMappingPrefab* look, bool isLong);
    void Forget(BoxBase& note);
    void SetUp(BoxBase& note, const BoxBaseData& data, bool isShown);
    void Append(BoxBase& note);
    float HeightOf(const BoxBase& note) const;
    void Stretch(BoxBase& note) const;

    GameController& play_;
    std::map<std::pair<std::string, bool>, ObjectCache> pools_;  // by tag, and whether they are long
    SpawnRules rules_;
    int count_ = 0;  // of those that the chart has given
    Ref<BoxBase> last_;
    std::array<Ref<BoxBase>, 8> lastInLanes_;  // those of the player, then those of the opponent
};

}  // namespace game
