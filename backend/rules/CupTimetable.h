#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "backend/rules/Restriction.h"

// The timetable of the cups. It depends only on the time, so cups keep their uids over a restart. Moments are seconds
// since 1970.
namespace Backend::Rules {

inline constexpr int CupJoinMinutes = 3;
inline constexpr std::string_view EightRandom = "8random", PickFromRandom = "pick_from_random";

struct CupKind {
  std::string_view type, brand;
  Restriction restriction;
  int coinFactor = 1;
};

struct Fixture;
struct CupLobby {
  std::string room, style;
  int secondsApart, secondsListed;
  std::vector<CupKind> kinds;  // they take turns
  bool isForWinners = false;   // only winners of a cup may enter, and meet the strongest computer players

  Fixture Next(std::int64_t now) const;
  std::vector<Fixture> Listed(std::int64_t now) const;  // the last cup that has begun, and the coming ones
};
const std::vector<CupLobby>& CupLobbies();

// One cup of the timetable.
struct Fixture {
  static std::optional<Fixture> Find(std::string_view uid);

  const CupLobby* lobby;
  std::int64_t start;

  std::string Uid() const { return lobby->room + "_" + std::to_string(start); }
  const CupKind& Kind() const { return lobby->kinds[start / lobby->secondsApart % lobby->kinds.size()]; }
  std::int64_t Opens() const { return start - 60 * CupJoinMinutes; }
  bool IsOpen(std::int64_t now) const { return Opens() <= now && now < start; }
  bool operator==(const Fixture&) const = default;
};

}  // namespace Backend::Rules
