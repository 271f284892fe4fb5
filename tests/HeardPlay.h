#pragma once

#include <map>
#include <set>
#include <tuple>
#include <vector>

#include "tests/WholePlay.h"

// A song played with an ear on its voices and an eye on the notes and the singers. Neither the clock of the play nor
// its chart is asked when something should be.
class HeardPlay : public WholePlay {
protected:
    void ListenAndLook();  // after each frame

    // By how many seconds all of these moments would have to come earlier, to fit best to those at which voices set in.
    double Lateness(const std::vector<double>& moments) const;

    // Seconds: a note reaches the line or the ball its platform, a singer opens the mouth.
    std::vector<double> crossings, openings;

private:
    void WatchBall(double now);
    double OnsetAt(double time) const;  // how much louder it gets
    double Energy(double from, double to) const;

    std::vector<double> energy_{0};                  // of all that was heard up to each sample
    std::set<std::tuple<float, int, bool>> onLine_;  // notes, by their time, lane and side
    std::map<const game::Character*, bool> isOpen_;  // the mouth
};
