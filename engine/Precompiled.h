#pragma once

// Compiled once for all: what nearly every file reads. Files still include what they use.
#include <algorithm>
#include <any>
#include <array>
#include <cassert>
#include <cmath>
#include <coroutine>
#include <cstdint>
#include <deque>
#include <exception>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

#include "engine/objects/Describe.h"
