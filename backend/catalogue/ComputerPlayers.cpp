/*
 * Makes the computer players once, on first use, and finds them by uid. A fixed seed decides their
 * names, emblems, levels and ratings, so an additional draw changes the players after it.
 */
#include "backend/catalogue/ComputerPlayers.h"

#include <algorithm>

#include "backend/catalogue/Clubs.h"
#include "backend/catalogue/Emblems.h"

namespace Backend {

namespace {

constexpr int Count = 300;
constexpr std::string_view UidPrefix = "computer_";

std::vector<ComputerPlayer> MakeComputerPlayers() {
  using Catalogue::Clubs;
  Random random(1872);
  Catalogue::Names names(random);
  std::vector<ComputerPlayer> players;
  for (int i = 0; i < Count; ++i) {
    const Catalogue::Club& club = Clubs[i % Clubs.size()];
    // The second term shifts the strengths by one after each round of clubs: club 0 is a rookie at
    // i = 0, regular at 24 and champion at 48. With 26 clubs, each would keep a single strength.
    const int strength = (i + i / static_cast<int>(Clubs.size())) % 3;
    const Catalogue::Person person = names.Next(club.region);
    // Gives 1 to 4, 4 to 7 or 7 to 10 by strength, and the better of two draws counts.
    const auto level = [&] { return 1 + 3 * strength + random.Below(4); };
    players.push_back({std::string(UidPrefix) + std::to_string(i + 1), person.name + " " + person.surname,
                       person.nationality, club.uid, static_cast<Strength>(strength),
                       Catalogue::EmblemByLot(random), std::max(level(), level()),
                       800 + 150 * strength + random.Below(100)});
  }
  return players;
}

}  // namespace

std::string_view NameOf(Strength strength) {
  constexpr std::string_view Names[] = {"rookie", "regular", "champion"};
  return Names[static_cast<int>(strength)];
}

const std::vector<ComputerPlayer>& ComputerPlayers() {
  static const std::vector<ComputerPlayer> players = MakeComputerPlayers();
  return players;
}

const ComputerPlayer* FindComputerPlayer(std::string_view uid) {
  // Spares other uids the search. `computer_301` passes here but ends as null below.
  if (!uid.starts_with(UidPrefix)) return nullptr;
  const auto found = std::ranges::find(ComputerPlayers(), uid, &ComputerPlayer::uid);
  return found == ComputerPlayers().end() ? nullptr : &*found;
}

}  // namespace Backend
