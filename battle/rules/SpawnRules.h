#pragma once

#include <array>
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "battle/charts/BoxBaseData.h"

namespace game {

// Decides which notes of a chart are played. Charts have more than fingers can do, or eyes can read: notes of the
// player that come too soon after others are dropped, and the opponent's are only shown where they leave room.
//
// Knows the last notes of each player, so it is to be asked about every note once, in their order; after a jump in the
// song, begin with a new one.
class SpawnRules {
public:
    struct Wishes {
        float minTimeBetweenTwoNote = -1, minTimeBetweenTwoSpecialNote = -1;  // seconds; others are dropped
        bool showsOpponent = true;
        bool isForTwo = false;  // a second player has the opponent's notes, under the same rules
    };
    struct Verdict {
        bool isDropped = false;
        bool isShown = false;   // the opponent's notes are sung also if not
        bool endsLast = false;  // the long note before it in its lane is to end where this one begins
    };

    // `isLong`: it is held. `isSpecial`: the stage has its own look for its tag.
    Verdict Judge(const BoxBaseData& note, bool isLong, bool isSpecial, const Wishes& wishes);

    static int LaneOf(int noteId);  // 0 to 3

private:
    struct Last {
        float start, end;
        bool isLong;
    };
    struct Hands {                                              // of a player
        std::optional<Last> last;                               // in any lane
        std::array<std::optional<Last>, 4> lanes;               // and in each
        std::map<std::string, float, std::less<>> lastSpecial;  // their start, by tag

        bool HaveNoTimeFor(const BoxBaseData& note, bool isSpecial, const Wishes& wishes) const;
    };
    Hands player_, second_;
};

}  // namespace game
