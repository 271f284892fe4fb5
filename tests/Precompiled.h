#pragma once

// Compiled once for the tests of all rooms.
#include <gmock/gmock.h>

#include <fstream>

#include "engine/Precompiled.h"
