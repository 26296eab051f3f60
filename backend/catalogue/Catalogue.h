#pragma once

#include "base/Value.h"

namespace Backend::Catalogue {

// The game's cards and clubs as the asset "config/cards.json" holds them: 600 cards, all invented, and the
// same ones each time.
//
// Values are balanced so that a match between two average line-ups is open: a third of all attacks and half
// of all penalties go in, and no club wins much more than every second match. The catalogue's test plays a
// few thousand matches to check this. A club's best sixteen cards sum up to about 3,100.
Value Make();

}  // namespace Backend::Catalogue
