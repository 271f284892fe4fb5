#pragma once

// Compiled once for the tests of all rooms.
#include "engine/Precompiled.h"
#include "tests/Game.h"
#include "tests/Printing.h"
