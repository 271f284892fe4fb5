#include "engine/objects/Nesting.h"

#include <stdexcept>

namespace engine {
namespace {

constexpr int deepest = 100;  // more than any screen needs, and far less than the stack has room for

int depth = 0;
bool isEndless = false;

}  // namespace

Nesting::Nesting() {
    isEndless |= depth == deepest;
    if (isEndless) throw std::logic_error("calls of a scene file lead back to themselves");
    ++depth;
}

Nesting::~Nesting() {
    if (--depth == 0) isEndless = false;
}

}  // namespace engine
