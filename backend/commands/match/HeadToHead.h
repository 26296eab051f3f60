#pragma once

#include "backend/commands/match/MatchTable.h"

namespace Backend {

// Refuses when a person has no valid line-up, or is busy.
void StartHeadToHead(MatchSetup match);

}  // namespace Backend
