/*
 * Builds the rankings by experience, by collection and by cups. Each query delivers the persons
 * with the same four columns, and Rank merges them with the computer players, drops whoever has 0
 * points and sorts the rest. The position in the returned vector is the rank. The lists are
 * computed anew on each call, except for the computer players' collections, which are counted
 * once.
 */
#include "backend/commands/standings/Rankings.h"

#include <algorithm>

#include "backend/GameServer.h"
#include "backend/club/ComputerResults.h"
#include "backend/commands/standings/Standings.h"

namespace Backend {

namespace {

// `people` has the columns player, points, time and line; `ofComputer` gives points and day.
template <class Function>
std::vector<Score> Rank(GameServer& server, const std::vector<Database::Row>& people, Function ofComputer) {
  std::vector<Score> scores;
  const int computers = static_cast<int>(ComputerPlayers().size());
  for (int i = 0; i < computers; ++i) {
    const ComputerPlayer& computer = ComputerPlayers()[i];
    // With 10 computer players on day 3 the order is -1 - (i + 393) % 10: number 6 gets -10 and
    // comes first, number 7 gets -1 and comes last. On day 4 number 5 is first. The values are
    // negative so that they come before a person's line, and distinct within a day so that no tie
    // is left.
    const auto [points, since] = ofComputer(computer);
    // Another computer player comes first on each day.
    scores.push_back({{server, computer.uid}, points, since, -1 - (i + 131 * since.number) % computers});
  }
  for (const auto& row : people)
    scores.push_back(
        {{server, row.Text("player")}, row.Int("points"), Day::Of(row.Long("time")), row.Long("line")});
  std::erase_if(scores, [](const Score& score) { return score.points == 0; });
  std::ranges::sort(scores, [](const Score& a, const Score& b) {
    if (a.points != b.points) return a.points > b.points;
    return a.since.number != b.since.number ? a.since.number < b.since.number : a.order < b.order;
  });
  return scores;
}

}  // namespace

std::vector<Score> RankByXp(GameServer& server, Mode mode) {
  auto& results = server.Feature<ComputerResults>();
  // The holding's line leads to the ledger entry whose time tells since when he has these points.
  const auto people = server.database.Run(
      "SELECT h.player, amount AS points, time, line "
      "FROM holdings h JOIN ledger USING (line) WHERE h.kind = ?",
      {NameOf(mode)});
  return Rank(server, people, [&](const ComputerPlayer& computer) {
    const Tally tally = mode == Mode::Classic ? results.OfSeason(computer) : results.OfCareer(computer, mode);
    return std::pair(tally.xp, tally.xpSince);
  });
}

std::vector<Score> RankByCollection(GameServer& server) {
  struct Catalogued {
    std::vector<int> cards;
    std::map<const ComputerPlayer*, int> byComputer;
  };
  // This is counted on the first call and kept. A computer player whose cards all lie outside the
  // collection still gets an entry, with 0 points, so that at() below finds him.
  static const Catalogued main = [&] {
    Catalogued main;
    for (const Card* card : AllCards())
      if (card->IsCollection(MainCollection)) main.cards.push_back(card->id());
    for (const ComputerPlayer& computer : ComputerPlayers())
      for (const auto& [card, copies] : Player(server, computer.uid).Cards())
        main.byComputer[&computer] += FindCard(card)->IsCollection(MainCollection);
    return main;
  }();
  // A player reached his points when he got the latest of these cards for the first time.
  const auto people = server.database.Run(
      "SELECT player, count(*) AS points, max(line) AS line, time FROM ("
      "  SELECT player, min(l.line) AS line, time FROM ledger l JOIN holdings USING (player, kind, card) "
      "  WHERE kind = 'card' AND amount > 0 AND card IN (SELECT value FROM json_each(?)) "
      "  GROUP BY player, card) "
      "GROUP BY player",
      {main.cards});
  return Rank(server, people,
              [](const ComputerPlayer& computer) { return std::pair(main.byComputer.at(&computer), Day{}); });
}

std::vector<Score> RankByCups(GameServer& server) {
  auto& results = server.Feature<ComputerResults>();
  const auto people = server.database.Run(
      "SELECT player, sum(score) AS points, max(line) AS line, time "
      "FROM played_cups WHERE score > 0 GROUP BY player");
  return Rank(server, people, [&](const ComputerPlayer& computer) {
    const Tally tally = results.OfCareer(computer, Mode::Classic);
    return std::pair(tally.cupScore, tally.cupScoreSince);
  });
}

int RankOf(const Player& player) {
  GameServer& server = player.Server();
  // With 0 points he is not in the ranking, so he shares the rank behind everybody, which is the
  // number of rows in players.
  if (player.Xp(Mode::Classic) == 0) return server.database.Number("SELECT count(*) FROM players");
  const auto scores = RankByXp(server, Mode::Classic);
  return 1 + static_cast<int>(std::ranges::find(scores, player, &Score::player) - scores.begin());
}

}  // namespace Backend
