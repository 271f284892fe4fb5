#pragma once

namespace engine {

// Stands around whatever scene files can make call each other: events, and objects that switch others on or bring them.
// When that leads back to where it came from, it throws, and until the first of the calls is over nothing more begins.
class Nesting {
public:
    Nesting();
    ~Nesting();
    Nesting(const Nesting&) = delete;
    Nesting& operator=(const Nesting&) = delete;
};

}  // namespace engine
