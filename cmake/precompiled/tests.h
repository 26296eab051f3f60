// Compiled once for the tests. No source includes this.
#pragma once

#include <gmock/gmock.h>

#include "cmake/precompiled/core.h"
#include "tests/support/UiTest.h"
