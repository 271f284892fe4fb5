#pragma once

namespace engine {

// A component that can keep fingers away from its object, and from all that is on it, derives from this as well.
class PointerGuard {
public:
    virtual ~PointerGuard() = default;
    virtual bool Refuses(int finger) = 0;  // one that comes down now
};

}  // namespace engine
