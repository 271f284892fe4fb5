#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/objects/Component.h"

namespace game {

class GameController;

// What a stage shows before and after a song, one after the other: talk, videos, and all that moves.
class StageShow {
public:
    explicit StageShow(GameController& play) : play_(play) {}

    // Leaves out what would be said by the wrong ones, or has been heard since the game was started. `next` follows
    // once: after the last one, when the player skips the rest, or at once when there is nothing to show.
    void Begin(std::vector<Ref<Object>> list, Action next);
    // To the next list. Whoever is on the stage may say it.
    void Append(Object& shown) { appended_.emplace_back(shown); }
    void Skip();  // as far as that may be skipped
    void SkipAll();
    bool IsOver() const { return routine_.IsDone(); }

    Routine Show(Ref<Object> shown);  // a single one, unless it has been shown

private:
    bool IsOutOfPlace(const Ref<Object>& shown) const;
    std::string TalkOf(const Ref<Object>& shown) const;  // empty when nothing is said
    Routine Run();
    void HeedEarlyPresses();
    Routine ShowList();
    Routine RunRest();  // after a skip
    void Finish();

    GameController& play_;
    std::vector<Ref<Object>> list_, appended_;
    Action next_;
    Routine routine_;
};

}  // namespace game
