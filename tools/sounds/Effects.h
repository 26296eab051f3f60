#pragma once

#include <vector>

#include "tools/sounds/Synth.h"

// A one-shot effect: its file's name, how loud it is beside the others in decibels, and what it is made of.
struct Effect {
  const char* name;
  float level;
  std::vector<Layer> layers;
};

const std::vector<Effect>& Effects();
