#pragma once

#include "tools/sounds/Synth.h"

// A piece of music without an end: what still rings at the last bar rings on into the first.
struct Loop {
  Wave left, right;
};

Loop MenuMusic();
Loop GameMusic();
