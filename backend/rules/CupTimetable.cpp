/*
 * Computes cups from the clock instead of storing them: each lobby starts one at every multiple of
 * `secondsApart`. A uid holds the room and the start, which is enough for `Find` to rebuild the
 * fixture.
 */
#include "backend/rules/CupTimetable.h"

#include <charconv>

namespace Backend::Rules {

const std::vector<CupLobby>& CupLobbies() {
  // Fixtures point into this vector, so it is built once and stays constant.
  static const std::vector<CupLobby> lobbies{
      {.room = "cups_open",
       .style = "default",
       .secondsApart = 40,
       .secondsListed = 5 * 60,
       .kinds = {{"unlimited", "unlimited"},
                 {"unlimited", "single_team", {.oneClub = true}},
                 {EightRandom, EightRandom},
                 {"unlimited", "underdogs", {.maxCardSum = 3000}},
                 {PickFromRandom, PickFromRandom},
                 {"unlimited", "single_edition", {.allowedEditions = {"league"}}}}},
      {.room = "cups_masters",
       .style = "region",
       .secondsApart = 10 * 60,
       .secondsListed = 2 * 60 * 60,
       .kinds = {{.type = "unlimited", .brand = "double_coins", .coinFactor = 2}},
       .isForWinners = true}};
  return lobbies;
}

// Strictly later than `now`: 40 seconds apart, 100 gives (2 + 1) * 40 = 120, and 120 gives 160.
Fixture CupLobby::Next(std::int64_t now) const { return {this, (now / secondsApart + 1) * secondsApart}; }

std::vector<Fixture> CupLobby::Listed(std::int64_t now) const {
  std::vector<Fixture> listed;
  for (auto start = Next(now).start - secondsApart; start <= now + secondsListed; start += secondsApart)
    listed.push_back({this, start});
  return listed;
}

std::optional<Fixture> Fixture::Find(std::string_view uid) {
  // Cuts at the last underscore, since room names contain some themselves.
  const std::string_view digits = uid.substr(uid.rfind('_') + 1);
  std::int64_t start = 0;
  // Text without a number leaves `start` at 0, which is rejected below. Comparing the whole uid
  // also rules out trailing characters, leading zeros and another lobby's room.
  std::from_chars(digits.data(), digits.data() + digits.size(), start);
  for (const CupLobby& lobby : CupLobbies())
    if (const Fixture fixture{&lobby, start};
        start > 0 && start % lobby.secondsApart == 0 && fixture.Uid() == uid)
      return fixture;
  return {};
}

}  // namespace Backend::Rules
