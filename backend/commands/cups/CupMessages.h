#pragma once

#include "backend/club/Player.h"
#include "backend/rules/CupTimetable.h"

// How messages describe a cup of the timetable, in the reader's language.
namespace Backend::CupMessages {

int MillisUntil(std::int64_t moment);  // negative once it has passed
ValueDictionary Config(const Rules::Fixture& fixture, const Player& reader);
ValueDictionary Cup(const Rules::Fixture& fixture, int entrants, const Player& reader);

}  // namespace Backend::CupMessages
