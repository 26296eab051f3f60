#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <string>

// How many objects, subscriptions, routines, tweens, bindings and textures there are now.
using Census = std::map<std::string, int>;
Census TakeCensus();

// Plays rounds that end where they began. The first two may fill pools and caches; the others must leave nothing
// behind.
void ExpectNothingLeftBehind(int rounds, const std::function<void()>& round);
