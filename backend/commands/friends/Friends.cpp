/*
 * Keeps the friend lists in a table of one-way entries and answers the client's commands about
 * them. Two opposite entries make a friendship, while a lone one is an open request, so asking,
 * accepting and removing come down to inserting or deleting a row. After a change, `Refresh`
 * pushes the new counts to the clients concerned and tells the server's other listeners.
 * `AddFriends` ties the commands, events and timers to these helpers, which take their state from
 * the database each time.
 */
#include "backend/commands/friends/Friends.h"

#include <algorithm>

#include "backend/GameServer.h"
#include "backend/club/Paging.h"
#include "backend/commands/Onboarding.h"
#include "base/text/Case.h"
#include "base/text/Utf8.h"

namespace Backend {

namespace {

constexpr int MostFriends = 200, EnoughComputers = 10, FirstRequests = 3, SecondsPerHour = 3600;
// Counted in UTF-16 units by `SearchUsers`, and both bounds are allowed.
constexpr std::size_t ShortestQuery = 3, LongestQuery = 40;

// The primary key rules out duplicates and serves lookups by `player`; the index serves the
// opposite direction. The table keeps SQLite's implicit rowid, and `FriendsOf` and `Requesters`
// rely on it for the order of insertion, so it can't become a table without rowid.
constexpr char Tables[] = R"(
  CREATE TABLE friendships (
    player TEXT REFERENCES players ON DELETE CASCADE,
    friend TEXT REFERENCES players ON DELETE CASCADE,
    PRIMARY KEY (player, friend),
    CHECK (player != friend)) STRICT;
  CREATE INDEX friendships_by_friend ON friendships (friend);
)";

// The player's uid is the only value bound, so a statement that needs it twice writes `?1`. Its
// result column must be called `uid`.
std::vector<Player> Select(const Player& player, const std::string& statement) {
  std::vector<Player> players;
  for (const auto& row : player.Server().database.Run(statement, {player.uid}))
    players.emplace_back(player.Server(), row.Text("uid"));
  return players;
}

// Looks in one direction only: `HasAdded(a, b)` says nothing about whether b has added a. A
// friendship needs both calls.
bool HasAdded(const Player& player, const Player& other) {
  return player.Server().database.Number("SELECT 1 FROM friendships WHERE player = ? AND friend = ?",
                                         {player.uid, other.uid});
}

std::vector<Player> MutualFriendsOf(const Player& player) {
  return Select(player, R"(SELECT friend AS uid FROM friendships WHERE player = ?1
                           AND friend IN (SELECT player FROM friendships WHERE friend = ?1))");
}

// The newest first, so that a person's request isn't buried under those of the computer players from the beginning.
std::vector<Player> Requesters(const Player& player) {
  // Once the player has an entry for somebody, `NOT IN` hides that person's request. Accepting
  // therefore deletes nothing.
  return Select(player, R"(SELECT player AS uid FROM friendships WHERE friend = ?1
                           AND player NOT IN (SELECT friend FROM friendships WHERE player = ?1)
                           ORDER BY rowid DESC)");
}

// Everybody whose list or requests show this player.
std::vector<Player> AcquaintancesOf(const Player& player) {
  // `UNION` drops duplicates, so a mutual friend, who is found by both halves, is refreshed only
  // once.
  return Select(player, R"(SELECT friend AS uid FROM friendships WHERE player = ?1
                           UNION SELECT player FROM friendships WHERE friend = ?1)");
}

// Whatever isn't a stored true counts as visible, including the empty value that `SetVisibility`
// writes for "online".
bool IsInvisible(const Player& player) { return player.Fact("invisible") == Value(true); }

// Whether mutual friends see the player online. Half of the computer players are online in any hour.
bool ShowsOnline(const Player& player) {
  const ComputerPlayer* computer = player.Computer();
  if (!computer) return player.IsConnected() && !IsInvisible(player);
  // The pointer difference is the computer player's index in the list, so neighbours in it work
  // opposite shifts. At 7300 seconds the hour is 2: index 3 gives 5, odd and offline, and an hour
  // later 6, even and online.
  return (player.Server().timers.Now() / SecondsPerHour + (computer - ComputerPlayers().data())) % 2 == 0;
}

// Counts afresh from the table, so call it after the rows have changed. Players who haven't
// answered don't count as online friends.
ValueDictionary Status(const Player& player) {
  return {{"friends_online", static_cast<int>(OnlineFriendsOf(player).size())},
          {"open_friend_requests", static_cast<int>(Requesters(player).size())},
          {"visibility", IsInvisible(player) ? "invisible" : "online"}};
}

// Sends the list even without a change, because the client then reloads what it shows.
void Refresh(const Player& player, ValueDictionary change = {}) {
  // A player without a connection misses nothing, because `SendLists` sends him everything when he
  // signs in.
  if (!player.IsConnected()) return;
  player.Push("Friends.List", std::move(change));
  player.Push("Friends.Status", Status(player));
  player.Server().events.Tell(FriendsChanged{player});
}

void RefreshFriendsOf(const Player& player) {
  for (const Player& other : MutualFriendsOf(player)) Refresh(other);
}

ValueDictionary Entry(const Player& player) { return {{"uid", player.uid}}; }

// Inserts without `OR IGNORE`, so the caller must have made sure that there is no entry yet, as
// `Friends.Toggle` does. The refusals come before the insertion and leave the table as it was.
void Add(const Player& player, const Player& other) {
  if (other == player) Refuse("friends.yourself");
  // Computer players and guests can only be accepted, which means that their own entry must exist
  // already.
  if ((other.Computer() || other.IsGuest()) && !HasAdded(other, player)) Refuse("friends.must_ask_first");
  // Unanswered requests count too. With 199 entries one more is accepted, with 200 it is refused.
  if (FriendsOf(player).size() >= MostFriends) Refuse("friends.too_many", std::to_string(MostFriends));
  player.Server().database.Run("INSERT INTO friendships VALUES (?, ?)", {player.uid, other.uid});
  Refresh(player, {{"update", ValueList{Entry(other)}}});
  // The other's list is the same, but he has gained a request or a mutual friend, so his counts
  // change.
  Refresh(other);
}

// Deletes the player's entry, and returns the change for his client.
ValueDictionary Erase(const Player& player, const Player& other) {
  // The primary key allows one such row at most. Without one the change stays empty, and `Refresh`
  // still sends it.
  const bool had = player.Server().database.Change("DELETE FROM friendships WHERE player = ? AND friend = ?",
                                                   {player.uid, other.uid});
  return had ? ValueDictionary{{"remove", std::vector{other.uid}}} : ValueDictionary();
}

// Ends a friendship, or a request by either of them.
void Part(const Player& one, const Player& two) {
  // Both entries go before either client is told. Otherwise the first status would count the
  // remaining half as an open request.
  const ValueDictionary changes[] = {Erase(one, two), Erase(two, one)};
  Refresh(one, changes[0]);
  Refresh(two, changes[1]);
}

// The other keeps his own entry. It is a request that the player can accept to have him back.
void Remove(const Player& player, const Player& other) {
  Refresh(player, Erase(player, other));
  Refresh(other);
}

// Reads a uid from the call and refuses players who don't exist or are about to leave, so that no
// new entry refers to them.
Player Named(const Call& call, std::string_view key) {
  const std::string uid = call.Text(key);
  if (!call.server.database.First("SELECT 1 FROM players WHERE uid = ? AND NOT leaving", {uid}))
    Refuse("friends.unknown");
  return {call.server, uid};
}

// The default comparison follows the order of the fields, and false sorts before true: people come
// before computer players, and within each group those online come first. An offline person thus
// precedes an online computer player. The uid separates equal names, which keeps the order the
// same from page to page.
struct SortKey {
  bool isComputer, isOffline;
  std::string name, uid;  // the name in small letters
  auto operator<=>(const SortKey&) const = default;
};

std::vector<Player> InOrder(GameServer& server, std::vector<SortKey> keys) {
  std::ranges::sort(keys);
  std::vector<Player> players;
  for (const SortKey& key : keys) players.emplace_back(server, key.uid);
  return players;
}

// Describes only the players on the requested page, because a row such as `FriendRow` costs
// several queries.
void AnswerPage(const Call& call, const char* key, const std::vector<Player>& players,
                const std::function<ValueDictionary(const Player&)>& describe = &Player::User) {
  const Paging paging = Paging::Asked(call, players.size());
  ValueList rows;
  for (const Player& player : paging.Of(players)) rows.Add(describe(player));
  call.Answer({{key, rows}, {"page", paging.Description()}});
}

ValueDictionary FriendRow(const Player& player, const Player& other) {
  // Somebody who hasn't answered is never shown as online. The asker sees only that he has asked.
  const bool isMutual = HasAdded(other, player), isOnline = isMutual && ShowsOnline(other);
  const std::string obstacle = WhyNotChallengeable(other, player);
  const bool explains = !obstacle.empty() && (isOnline || !isMutual);  // the status says "Offline" already
  return {{"user", other.User()},
          {"online", isOnline},
          {"mutual", isMutual},
          {"challengeable", obstacle.empty()},
          {"cant_challenge_reason", explains ? player.Text(obstacle) : ""},
          {"status", player.Text(isOnline   ? "friends.status.online"
                                 : isMutual ? "friends.status.offline"
                                            : "friends.status.asked")}};
}

void GetFriends(Call& call) {
  const std::vector<Player> online = OnlineFriendsOf(call.player);
  std::vector<SortKey> keys;
  for (const auto& row : call.server.database.Run(
           "SELECT uid, name FROM friendships JOIN players ON uid = friend WHERE player = ?",
           {call.player.uid})) {
    const std::string uid = row.Text("uid");
    // Players who haven't answered aren't in `online`, so they are sorted among the offline ones.
    keys.push_back({FindComputerPlayer(uid) != nullptr, std::ranges::count(online, uid, &Player::uid) == 0,
                    ToLowerCase(row.Text("name")), uid});
  }
  AnswerPage(call, "friends", InOrder(call.server, keys),
             [&](const Player& other) { return FriendRow(call.player, other); });
}

// Searches here and not in the database, because few keyboards have every letter of the players' names. Leaves out
// computer players and guests, because nobody can ask them to be friends.
void SearchUsers(Call& call) {
  const std::size_t length = ToUtf16(call.Text("query")).size();
  if (length < ShortestQuery || length > LongestQuery) Refuse("server.bad_request", "query");
  const std::string query = ToPlainLetters(call.Text("query"));
  std::vector<SortKey> keys;
  for (const auto& row : call.server.database.Run(
           "SELECT uid, name FROM players WHERE NOT leaving AND kind NOT IN ('computer', 'guest')")) {
    const std::string name = row.Text("name");
    // Both sides are reduced to plain letters before they are compared, and the query may match
    // anywhere in the name.
    if (ToPlainLetters(name).find(query) != name.npos)
      keys.push_back({false, false, ToLowerCase(name), row.Text("uid")});
  }
  AnswerPage(call, "users", InOrder(call.server, keys));
}

void SetVisibility(Call& call) {
  const std::string visibility = call.Text("visibility");
  if (visibility != "online" && visibility != "invisible") Refuse("server.bad_request", "visibility");
  // Stored before anything is pushed, because `Status` and `ShowsOnline` read this fact.
  call.player.SetFact("invisible", visibility == "invisible" ? Value(true) : Value());
  call.player.Push("Friends.Status", Status(call.player));
  call.server.events.Tell(FriendsChanged{call.player});
  // Called directly and not by way of the `show` handler, which keeps silent for invisible
  // players. Friends must still learn that he has just gone offline for them.
  RefreshFriendsOf(call.player);
  call.Answer();
}

void SendLists(const Player& player) {
  ValueList entries;
  for (const Player& other : FriendsOf(player)) entries.Add(Entry(other));
  player.Push("Friends.List", {{"init", entries}});
  player.Push("OnlyFriendly", {{"init", ValueList()}});
  player.Push("Friends.Status", Status(player));
}

// Not during the tour, when he can't answer, and only until he has enough of them, so that there is room for people.
// Champions don't ask, because computer friends soon challenge him, and his team is still weak.
void LetComputersAsk(const Player& player, int requests) {
  GameServer& server = player.Server();
  if (!server.eventful || !IsPastTour(player)) return;
  // Counts the computer players in his own list, so requests that he hasn't accepted don't count
  // towards the limit.
  if (std::ranges::count_if(FriendsOf(player), &Player::Computer) >= EnoughComputers) return;
  const auto& computers = ComputerPlayers();
  // Starts at a random place and wraps around, so each computer player is tried once at most. With
  // 5 of them and a start at 3, the order is 3, 4, 0, 1, 2.
  const int count = static_cast<int>(computers.size()), first = server.random.Below(count);
  for (int i = 0; i < count && requests > 0; ++i) {
    const ComputerPlayer& computer = computers[(first + i) % count];
    if (computer.strength == Strength::Champion) continue;
    // An entry that exists already changes no row and uses up no request, so the loop goes on to
    // the next computer player. One that was declined can ask again, because `Part` deleted its
    // entry.
    requests -=
        server.database.Change("INSERT OR IGNORE INTO friendships VALUES (?, ?)", {computer.uid, player.uid});
  }
}

void AwaitChangeOfShifts(GameServer& server) {
  // Rounds up to the next full hour: 7300 seconds gives 10800. Exactly on the hour it gives the
  // following one, so the timer doesn't fire twice for the same shift.
  server.timers.At((server.timers.Now() / SecondsPerHour + 1) * SecondsPerHour, server.lifetime, [&server] {
    AwaitChangeOfShifts(server);
    for (const Player& player : server.players.Connected())
      if (std::ranges::any_of(FriendsOf(player), &Player::Computer)) Refresh(player);
  });
}

}  // namespace

std::vector<Player> FriendsOf(const Player& player) {
  return Select(player, "SELECT friend AS uid FROM friendships WHERE player = ? ORDER BY rowid");
}

std::vector<Player> OnlineFriendsOf(const Player& player) {
  std::vector<Player> friends = MutualFriendsOf(player);
  std::erase_if(friends, std::not_fn(ShowsOnline));
  return friends;
}

// The first obstacle found is the one named. A computer player is unavailable in either shift, as
// offline or as a computer.
std::string WhyUnavailable(const Player& player) {
  if (!ShowsOnline(player)) return "friends.cant.offline";
  if (player.Computer()) return "friends.cant.computer";
  // The client shows no challenge over a result.
  if (!player.IsFree() || player.Server().players.ReadsResult(player)) return "friends.cant.busy";
  return IsPastTour(player) ? "" : "friends.cant.tour";
}

std::string WhyNotChallengeable(const Player& other, const Player& by) {
  if (!HasAdded(other, by) || !HasAdded(by, other)) return "friends.cant.stranger";
  // A person who has challenged `by` himself can be challenged back even while he is busy or
  // appears offline. For others, availability decides.
  return !other.Computer() && HasChallenged(other, by) ? "" : WhyUnavailable(other);
}

void AddFriends(GameServer& server) {
  server.database.Tables("friends", {Tables});
  server.players.Welcome("friend_requests",
                         [](const Player& player) { LetComputersAsk(player, FirstRequests); });
  server.timers.EachDay("friend_request", [&server](Day) {
    for (const Player& player : server.players.People())
      if (Requesters(player).empty()) LetComputersAsk(player, 1);
  });

  server.On("Friends.Toggle", [](Call& call) {
    const Player other = Named(call, "uid");
    // One command asks, accepts and removes. What it does depends only on whether the player has
    // an entry of his own.
    HasAdded(call.player, other) ? Remove(call.player, other) : Add(call.player, other);
    call.Answer();
  });
  server.On("Friends.DeclineFriendRequest", [](Call& call) {
    const Player other = Named(call, "user_uid");
    // Acts only on a request that is still open. A late refusal, after he has accepted, doesn't
    // end the friendship.
    if (HasAdded(other, call.player) && !HasAdded(call.player, other)) Part(call.player, other);
    call.Answer();
  });
  server.On("Friends.SetVisibility", SetVisibility);
  server.On("Friends.Status", [](Call& call) { call.Answer(Status(call.player)); });
  server.On("Friends.GetFriends", GetFriends);
  server.On("Friends.GetFriendRequests",
            [](Call& call) { AnswerPage(call, "requesting_users", Requesters(call.player)); });
  server.On("Friends.SearchUsers", SearchUsers);

  // Friends hear nothing of an invisible player, because any update would reveal that he is online.
  const auto show = [](const auto& event) {
    if (!IsInvisible(event.player)) RefreshFriendsOf(event.player);
  };
  server.events.On<SignedIn>([](const SignedIn& event) { SendLists(event.player); });
  server.events.On<SignedIn>(show);
  server.events.On<Disconnected>(show);
  server.events.On<WhereaboutsChanged>(show);
  server.events.On<TourEnded>(show);
  server.events.On<TourEnded>([](const TourEnded& event) {
    LetComputersAsk(event.player, FirstRequests);
    // `LetComputersAsk` pushes nothing itself, so the new number of requests is sent here.
    event.player.Push("Friends.Status", Status(event.player));
  });
  server.events.On<LooksChanged>([](const LooksChanged& event) {
    if (IsInvisible(event.player)) return;
    // Goes beyond mutual friends, because names and emblems also appear in requests and beside
    // unanswered entries.
    for (const Player& other : AcquaintancesOf(event.player)) Refresh(other);
  });
  server.events.On<GuestMerged>([&server](const GuestMerged& event) {
    for (const Player& other : MutualFriendsOf(event.guest)) {
      // The guest may have been a friend of the very account he is merged into, and the table
      // refuses an entry for oneself.
      if (other == event.player) continue;
      // Writes both directions at once and leaves existing entries alone, so a request between the
      // two becomes a friendship. The guest's one-sided entries aren't carried over.
      server.database.Run("INSERT OR IGNORE INTO friendships VALUES (?1, ?2), (?2, ?1)",
                          {event.player.uid, other.uid});
      Refresh(other, {{"update", ValueList{Entry(event.player)}}});
    }
  });
  server.events.On<Leaving>([](const Leaving& event) {
    // The list is complete before the first deletion, so `Part` can delete rows while the loop
    // runs.
    for (const Player& other : AcquaintancesOf(event.player)) Part(event.player, other);
  });
  server.events.On<Started>([&server](const Started&) { AwaitChangeOfShifts(server); });
}

}  // namespace Backend
