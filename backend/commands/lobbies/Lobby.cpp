/*
 * Pairs the players who search in one room, and starts their match once it is confirmed. `Request`
 * adds a search and `Seek` offers it to the oldest one without a rival, or else sets timers that
 * end in an offer by a computer player. An offer lapses unless it is confirmed in time: whoever
 * hasn't confirmed is out, and the other searches again. A search and the whereabouts `Searching`
 * begin and end together, except in `KickOff`, where the search waits for the commit.
 */
#include "backend/commands/lobbies/Lobby.h"

#include <algorithm>

#include "backend/GameServer.h"
#include "backend/commands/Lineups.h"

namespace Backend {

namespace {

// The first two count from the start of a search, so `AwaitComputer` waits only for the
// difference, 8 - 4 = 4 more seconds.
constexpr double SecondsUntilLonely = 4, SecondsUntilComputer = 8, SecondsToConfirm = 10;

ValueDictionary Period(const Player& player, Mode mode) {
  const int left = UnratedMatchesLeft(player, mode);
  const char* key = left == 1 ? "lobby.unrated.one" : "lobby.unrated.other";
  return {{"competitive", left == 0}, {"info", left ? player.Text(key, {{"count", left}}) : ""}};
}

// The limits lie between the ratings of weak, medium and strong computer players.
Strength StrengthFor(const Player& player, Mode mode) {
  const int rating = Rating(player, mode);
  // Unrated matches come first: a player who still has some left meets a rookie even at 1100.
  // After that 924 gives a rookie, 925 a regular and 1075 a champion.
  if (UnratedMatchesLeft(player, mode) > 0 || rating < 925) return Strength::Rookie;
  return rating < 1075 ? Strength::Regular : Strength::Champion;
}

}  // namespace

// The room's name is built from the member `gameType`, which must stay declared before `room` to
// be initialised first.
Lobby::Lobby(GameServer& server, std::string type, Mode mode, Start start)
    : gameType(std::move(type)), room("lobby_" + gameType), server(server), mode(mode), start(start) {
  server.rooms.Open(room, lifetime,
                    {.admit = [this](const Player& player) { Admit(player); },
                     .joined = [this](const Player& player) { OnJoined(player); },
                     .left = [this](const Player& player) { OnLeft(player); }});
}

void Lobby::Admit(const Player& player) const {
  // A search ends when he leaves its room.
  if (player.Where() != Whereabouts::Searching) player.RequireFree();
  if (!PlayedLineup(player)) Refuse("lineups.none_valid");
}

// Admits only the first player, so a computer player has to be the second. `KickOff` has checked
// the line-ups of both by then.
void Lobby::StartMatch(const Player& player, const Player& other, Occasion occasion) const {
  Admit(player);
  start({.players = {player, other}, .occasion = occasion, .gameType = gameType});
}

void Lobby::OnJoined(const Player& player) const {
  ValueList users;
  for (const Player& member : server.rooms.Members(room)) {
    users.Add(member.User());
    // The members already include the newcomer. He gets the whole list, and the others only his
    // entry.
    if (member != player) member.Push("Lobby.Users", {{"update", ValueList{player.User()}}});
  }
  player.Push("Lobby.Users", {{"init", users}});
  player.Push("Lobby.Matches", {{"init", ValueList()}});
  const auto lineup = PlayedLineup(player);
  player.Push("Lobby.UserRelatedInfo", {{"lineup_card_sum", lineup ? lineup->CardSum() : 0},
                                        {"elo_score", Rating(player, mode)},
                                        {"can_challenge", true}});
}

void Lobby::OnLeft(const Player& player) {
  // Without this check, `Abort` would push a matchmaking state to a player who wasn't searching.
  if (Find(player)) Abort(player);
  server.rooms.Push(room, "Lobby.Users", {{"remove", std::vector{player.uid}}});
}

Lobby::Search* Lobby::Find(const Player& player) {
  const auto found = std::ranges::find(searches, player, &Search::player);
  return found == searches.end() ? nullptr : &*found;
}

void Lobby::Request(const Player& player) {
  if (const Search* search = Find(player)) return Tell(player, search);
  Admit(player);
  player.Begin(Whereabouts::Searching);
  Seek(searches.emplace_back(Search{player}));
}

void Lobby::Abort(const Player& player) {
  const Search* search = Find(player);
  if (!search) return Tell(player, nullptr);
  // The pair is passed by value, because `Withdraw` removes the search that it was read from. A
  // rival who was waiting for confirmation is then searching again.
  Withdraw({player, search->rival.value_or(Player())},
           [&](const Search& one) { return one.player == player; });
}

void Lobby::Confirm(const Player& player) {
  Search* search = Find(player);
  if (!search || !search->rival) return Tell(player, search);
  const Search* other = Find(*search->rival);
  // A rival without a search is a computer player, who needs no time to confirm.
  if (!other) return KickOff({player, *search->rival});
  // Whoever confirmed first becomes the first player of the match.
  if (other->hasConfirmed) return KickOff({other->player, player});
  search->hasConfirmed = true;
  Tell(player, search);
}

void Lobby::Seek(Search& search) {
  // Clears the rival, the confirmation and the loneliness of an earlier round, since `Withdraw`
  // also sends players back here.
  search = {search.player};
  for (Search& other : searches) {
    if (&other == &search || other.rival) continue;
    Offer(other, search.player);
    Offer(search, other.player);
    return;
  }
  // The timer keeps a reference to the search, which holds because a `std::list` doesn't move its
  // elements.
  search.timer = server.timers.After(SecondsUntilLonely, [this, &search] { AwaitComputer(search); });
  Tell(search.player, &search);
}

void Lobby::AwaitComputer(Search& search) {
  search.isLonely = true;
  search.timer = server.timers.After(SecondsUntilComputer - SecondsUntilLonely, [this, &search] {
    Offer(search, server.players.ComputerByLot(StrengthFor(search.player, mode)));
  });
  Tell(search.player, &search);
}

void Lobby::Offer(Search& search, const Player& rival) {
  search.rival = rival;
  // Keeps copies of both players, because either search may be gone by then. If A has confirmed
  // and B hasn't, B is removed and A seeks again; if neither has, both are out. A computer player
  // has no search and is passed over.
  search.timer = server.timers.After(SecondsToConfirm, [this, pair = std::array{search.player, rival}] {
    for (const Search& one : searches)  // a match with no time left tells his client why he is out
      if (std::ranges::count(pair, one.player) && !one.hasConfirmed) Tell(one.player, &one);
    Withdraw(pair, [](const Search& one) { return !one.hasConfirmed; });
  });
  Tell(search.player, &search);
}

// Removes the searches that are out before the other player searches again, or the two would be paired once more.
void Lobby::Withdraw(std::array<Player, 2> pair, const std::function<bool(const Search&)>& isOut) {
  for (const Player& player : pair) {
    const Search* search = Find(player);
    if (!search || !isOut(*search)) continue;
    player.End(Whereabouts::Searching);
    Tell(player, nullptr);
    searches.remove_if([&](const Search& one) { return one.player == player; });
  }
  for (const Player& player : pair)
    if (Search* search = Find(player)) Seek(*search);
}

// Removes the searches after the commit. If the match is refused or can't be saved, they remain, like the rolled back
// whereabouts, and time out.
void Lobby::KickOff(std::array<Player, 2> pair) {
  // Either may have sold cards during the search.
  const auto hasNoTeam = [](const Player& player) { return !player.Computer() && !PlayedLineup(player); };
  if (std::ranges::any_of(pair, hasNoTeam)) {
    for (const Player& player : pair)
      if (hasNoTeam(player)) player.Push("Server.Message", {{"msg", player.Text("lineups.none_valid")}});
    return Withdraw(pair, [&](const Search& one) { return hasNoTeam(one.player); });
  }
  for (const Player& player : pair) {
    if (player.Computer()) continue;
    // `Searching` has to end first, because `StartMatch` admits the player once more and now
    // requires him to be free.
    player.End(Whereabouts::Searching);
    Tell(player, nullptr);
  }
  StartMatch(pair[0], pair[1], Occasion::Lobby);
  server.database.AfterCommit([this, pair] {
    searches.remove_if([&](const Search& one) { return std::ranges::count(pair, one.player) > 0; });
  });
}

// A search with a rival is reported as a match found, one without as still searching. No search
// leaves `participation` empty, which tells the client that he is out.
void Lobby::Tell(const Player& player, const Search* search) const {
  ValueDictionary participation;
  if (search && search->rival) {
    participation["match_found"] =
        ValueDictionary{{"requires_confirmation", !search->hasConfirmed},
                        {"cd", CountdownOf(SecondsToConfirm, search->timer.SecondsLeft())}};
  } else if (search) {
    participation["searching_match"] =
        ValueDictionary{{"message", player.Text(search->isLonely ? "lobby.stepping_in" : "lobby.searching")}};
  }
  player.Push("Lobby.Matchmaking.State",
              {{"participation", participation}, {"period", Period(player, mode)}});
}

}  // namespace Backend
