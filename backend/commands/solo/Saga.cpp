/*
 * Runs a ladder of solo matches, in which a win by one, two or three goals earns as many stars and
 * the first star opens the next level. A `Level` derives its opponent, line-up, restriction and
 * prizes from its number alone, and a `Campaign` holds one player's best results as they were when
 * it was built. `OnStart` checks that he may play and hands the match a callback, which saves the
 * result through `Campaign::Record` and awards the new stars. The fact `Unlocked` carries a newly
 * opened level from there to the next request for the map.
 */
#include <algorithm>
#include <ranges>

#include "backend/GameServer.h"
#include "backend/commands/Achievements.h"
#include "backend/commands/Lineups.h"
#include "backend/commands/friends/Friends.h"
#include "backend/commands/match/Classic.h"
#include "backend/commands/shop/Shop.h"
#include "backend/commands/solo/Opponents.h"

// Twenty levels, each against the next club.
namespace Backend {

namespace {

// There must be at least as many clubs as levels, since `Level::Club` takes the one at number - 1.
constexpr int LevelCount = 20, MostStars = 3, LevelsOfAComputerOnMap = 3, FirstLevelWithBonus = 11;
// The fact: a level that is open, but that his map hasn't shown to him yet.
constexpr const char* Unlocked = "saga_unlocked";

// The inserts below rely on the primary key to find an earlier result of the same level, and on
// the order of these columns.
constexpr const char* Tables = R"(CREATE TABLE saga_results (
    player TEXT NOT NULL REFERENCES players ON DELETE CASCADE, level INTEGER NOT NULL,
    scored INTEGER NOT NULL, received INTEGER NOT NULL, PRIMARY KEY (player, level)) STRICT)";

struct Score {
  int scored = 0, received = 0;

  int Lead() const { return scored - received; }
  // A 3:1 gives two stars and a 5:0 three. A draw or a defeat gives none, and neither does the
  // empty score of a level that he hasn't played.
  int Stars() const { return std::clamp(Lead(), 0, MostStars); }
  ValueDictionary Describe() const {
    return {{"beaten", Stars() > 0}, {"beaten_stars", Stars()}, {"scored", scored}, {"received", received}};
  }
};

// The number must be from 1 to `LevelCount`, as `AskedLevel` and the loops below ensure.
struct Level {
  int number;

  std::string Uid() const { return "classic_" + std::to_string(number); }
  const Catalogue::Club& Club() const { return Catalogue::Clubs[number - 1]; }
  Player Opponent(GameServer& server) const {
    using enum Strength;
    // Levels 1 to 6 have a Rookie, 7 to 14 a Regular and 15 to 20 a Champion.
    return Solo::OpponentOf(server, Club(), number <= 6 ? Rookie : number <= 14 ? Regular : Champion);
  }
  Rules::Lineup Lineup() const {
    // The number for `LineupFor` rises by 15 a level, from 2800 at the first to 3085 at the
    // twentieth. The level's restriction applies to the opponent as well.
    return Rules::WithFirstAddOns(Rules::LineupFor(Club().uid, 2800 + 15 * (number - 1), Restriction()));
  }

  // The opponent's line-up, the details, the check before a match and the client's config all read
  // the restriction from here, so a change reaches them together.
  Rules::Restriction Restriction() const {
    switch (number) {
      case 4:
        return {.maxCardSum = 2950};
      case 8:
        return {.deniedSubTypes = {"rising_star", "impact_signing"}};
      case 12:
        return {.maxCardSum = 3100};
      case 16:
        return {.deniedSubTypes = {"legend", "master", "top_master"}};
      default:
        return {};
    }
  }

  // `star` counts from 1 to 3. On level 7 the first star brings 50 + 70 = 120 coins, the second
  // two copies of a Paper card, and the third 100 coins and a Silver card. All three rewards are
  // built before one is chosen, so the club needs a Paper player for any of them, and a Silver one
  // too unless the level is a multiple of five.
  Goods Reward(int star) const {
    const int paper = Solo::PlayerOf(Club(), CardFrame::Paper, number);
    const int best = number % 5 ? Solo::PlayerOf(Club(), CardFrame::Silver, number) : Treasure();
    const Goods rewards[] = {
        {.coins = 50 + 10 * number}, {.cards = {paper, paper}}, {.coins = 100, .cards = {best}}};
    return rewards[star - 1];
  }

  // The prize for all the stars that one match has added.
  Goods Prize(int had, int has) const {
    // From one star to three on level 7 this adds the second and the third reward, under the key
    // "saga/classic_7/3".
    Goods prize{.key = "saga/" + Uid() + "/" + std::to_string(has)};
    for (int star = had + 1; star <= has; ++star) {
      const Goods reward = Reward(star);
      prize.coins += reward.coins;
      prize.cards.insert(prize.cards.end(), reward.cards.begin(), reward.cards.end());
    }
    return prize;
  }

  // In some clubs it has the same price as the two star players.
  int Treasure() const {
    // Pairs compare the price first. At the same price true is greater than false, so the card
    // that isn't a star player wins.
    const auto worth = [](const Card* card) {
      return std::pair(Price(*card), card->sub_type() != "star_player");
    };
    return std::ranges::max(CardsOfClub(Club().uid), {}, worth)->id();
  }
};

// Compares whole uids instead of reading the number out of the text, so "classic_0", "classic_07"
// and "classic_21" are all refused.
Level AskedLevel(const Call& call) {
  for (int number = 1; number <= LevelCount; ++number)
    if (Level{number}.Uid() == call.Text("level_uid")) return {number};
  Refuse("solo.unknown_level");
}

// The best result of each level that somebody has played, by its number.
using Results = std::map<int, Score>;

// Invents results for a computer player, always the same ones. The stronger he is, the further he has come.
Results ResultsByLot(const ComputerPlayer& computer) {
  // The seed is his place in the list, taken from his address. The reference must therefore lead
  // to the entry in `ComputerPlayers` and not to a copy.
  Random random(static_cast<std::uint32_t>(&computer - ComputerPlayers().data()));
  // A strength of 0 reaches level 3 to 8, 1 reaches 9 to 14, and 2 reaches 15 to 20. A value above
  // 2 would go beyond the last level.
  const int reached = 3 + 6 * static_cast<int>(computer.strength) + random.Below(6);
  Results results;
  for (int number = 1; number <= reached; ++number) {
    const int received = random.Below(3);
    // The lead is from 1 to 3, so he has beaten each level up to the last one he reached, as a
    // real player must have.
    results[number] = {received + 1 + random.Below(MostStars), received};
  }
  return results;
}

// Computer players have no rows here; theirs are worked out anew on each call.
Results ResultsOf(const Player& player) {
  if (player.Computer()) return ResultsByLot(*player.Computer());
  Results results;
  for (const auto& row :
       player.Server().database.Run("SELECT * FROM saga_results WHERE player = ?", {player.uid}))
    results[row.Int("level")] = {row.Int("scored"), row.Int("received")};
  return results;
}

// A player's progress through the levels.
class Campaign {
 public:
  explicit Campaign(const Player& player) : player(player), results(ResultsOf(player)) {}

  // Looks just at the level before, where one star is enough.
  bool IsLocked(Level level) const { return level.number > 1 && Best(level.number - 1).Stars() == 0; }

  ValueDictionary Progress() const {
    // Counts levels with a star, not those merely played: 7 of 20 are 35 percent.
    const auto beaten =
        std::ranges::count_if(results, [](const auto& result) { return result.second.Stars() > 0; });
    return {{"completion_perc", static_cast<int>(100 * beaten / LevelCount)}};
  }

  ValueDictionary Describe(Level level, const ValueList& friends) const {
    return {{"level_uid", level.Uid()},
            {"level_number", level.number},
            {"opponent", level.Opponent(player.Server()).User()},
            {"level_locked", IsLocked(level)},
            {"match_result", Best(level.number).Describe()},
            {"friends", friends},
            {"num_friends", friends.Count()}};
  }

  void Record(Level level, Score score) {
    // The first result is stored even if it is a defeat. After a 1:0 a 3:2 changes nothing,
    // because the lead is the same, but a 4:2 replaces it.
    if (results.contains(level.number) && score.Lead() <= Best(level.number).Lead()) return;
    player.Server().database.Run("INSERT OR REPLACE INTO saga_results VALUES (?, ?, ?, ?)",
                                 {player.uid, level.number, score.scored, score.received});
    // `results` still holds the state from before the insert, which is what makes this comparison
    // work. If the new score were put into it first, no star would ever be new.
    const int had = Best(level.number).Stars(), has = score.Stars();
    // A better lead can leave the stars as they were, as from 0:3 to 0:1 or from 3:0 to 5:0. The
    // row is then updated, but there is no prize.
    if (has == had) return;
    // The lead has grown, so there is now at least one star, and the next level opens. The last
    // level has none after it.
    if (had == 0 && level.number < LevelCount) player.SetFact(Unlocked, level.number + 1);
    Award(player, level.Prize(had, has),
          Phrase("solo.stars." + std::to_string(has), {{"level", level.number}}));
  }

 private:
  Score Best(int number) const { return results.contains(number) ? results.at(number) : Score(); }

  Player player;
  Results results;
};

// The friends who have played each level, by its number: people first, because only a few are shown. A computer player
// counts only on as many of his latest levels.
std::map<int, ValueList> FriendsByLevel(const Player& player, int levelsOfAComputer = LevelCount) {
  std::map<int, ValueList> levels;
  std::vector<Player> friends = FriendsOf(player);
  // Stable, so that within people and within computer players the order of `FriendsOf` remains.
  std::ranges::stable_partition(friends, [](const Player& other) { return !other.Computer(); });
  for (const Player& other : friends) {
    const ValueDictionary user = other.User();
    const int latest = other.Computer() ? levelsOfAComputer : LevelCount;
    Results results = ResultsOf(other);
    std::erase_if(results, [&](const auto& result) {
      return Level{result.first}.Opponent(player.Server()) == other;  // nobody plays against himself
    });
    // The map is sorted by number, so reversed it begins with the highest level. With a limit of
    // three, results for 1 to 9 count on 9, 8 and 7. If he is himself the opponent on 8, that one
    // is already gone and 6 moves up.
    for (const auto& [number, score] : results | std::views::reverse | std::views::take(latest))
      levels[number].Add(ValueDictionary{{"user", user}, {"match_result", score.Describe()}});
  }
  return levels;
}

// The type of what he lacks for the later levels, which also names its text. Empty when he lacks nothing.
std::string MissingRequirement(const Player& player, Level level) {
  // The codes are asked for first: a guest at level 20 with too few of them hears about his
  // account only when he has enough.
  if (level.number >= FirstLevelWithBonus && !CodeBonus{player}.IsUnlocked()) return "enter_codes_bonus";
  return level.number == LevelCount && player.IsGuest() ? "linked_account" : "";
}

ValueDictionary DescribeRequirement(const Player& player, Level level) {
  const std::string missing = MissingRequirement(player, level);
  // "required" tells whether the level has a requirement at all, so it is false up to level 10 and
  // true from 11 on, even when he meets it.
  if (missing.empty()) return {{"required", level.number >= FirstLevelWithBonus}, {"fulfilled", true}};
  return {{"required", true},
          {"fulfilled", false},
          {"type", missing},
          {"unfulfilled_reason", player.Text("solo.needs." + missing)}};
}

void OnWorldmap(Call& call) {
  const Campaign campaign(call.player);
  // Or the same few computer friends would stand on most levels.
  auto friends = FriendsByLevel(call.player, LevelsOfAComputerOnMap);
  ValueList levels;
  for (int number = 1; number <= LevelCount; ++number)
    levels.Add(campaign.Describe({number}, friends[number]));
  ValueDictionary progress = campaign.Progress();
  // Told once and then cleared. `Record` stores at least 2, so there is a level before it: a 4 is
  // reported as the way from "classic_3" to "classic_4".
  if (const auto unlocked = call.player.Fact(Unlocked).If<int>()) {
    progress["from_level_uid"] = Level{*unlocked - 1}.Uid();
    progress["to_level_uid"] = Level{*unlocked}.Uid();
    call.player.SetFact(Unlocked, {});
  }
  call.Answer({{"levels", levels}, {"progress", progress}});
}

void OnDetail(Call& call) {
  const Level level = AskedLevel(call);
  ValueList stars;
  for (int star = 1; star <= MostStars; ++star)
    stars.Add(ValueDictionary{{"reward", Solo::DescribeReward(level.Reward(star))}});
  const ValueDictionary lineup = DescribePlayedLineup(call.player);
  // Here the computer friends aren't limited as on the map, so a level can show more friends in
  // its details.
  call.Answer({{"level", Campaign(call.player).Describe(level, FriendsByLevel(call.player)[level.number])},
               {"label", level.Club().label},
               {"stars", stars},
               {"restriction", Describe(level.Restriction())},
               {"restriction_fulfillment", Fulfillment(call.player, level.Restriction())},
               {"full_saga_user_requirement", DescribeRequirement(call.player, level)},
               {"own_lineup", ValueDictionary{{"name", lineup.Get("label")},
                                              {"lineup_uid", lineup.Get("lineup_uid")},
                                              {"card_sum", lineup.Get("card_sum")}}}});
}

void OnFriends(Call& call) {
  const Level level = AskedLevel(call);
  call.Answer({{"level_uid", level.Uid()}, {"friends", FriendsByLevel(call.player)[level.number]}});
}

void OnStart(Call& call) {
  const Level level = AskedLevel(call);
  // These checks come before the answer, so that a refusal can still take its place. What the
  // client learned from the details may be out of date by now, so they are made again.
  if (Campaign(call.player).IsLocked(level)) Refuse("solo.locked");
  const ValueDictionary fulfillment = Fulfillment(call.player, level.Restriction());
  if (fulfillment.Has("violation")) Refuse("solo.restricted", fulfillment.At("violation").As<std::string>());
  if (const std::string missing = MissingRequirement(call.player, level); !missing.empty())
    Refuse("solo.needs." + missing);

  // Giving up counts as no result, even if he was ahead.
  const auto record = [level](const MatchResult& match) {
    // The first side is the player because he comes first in `players` below. A new `Campaign` is
    // built when the match ends, so the result is compared with what is stored by then, and
    // `level` is captured by value because this call is long over.
    const auto& [own, other] = match.sides;
    if (!own.gaveUp) Campaign(own.player).Record(level, {own.goals, other.goals});
  };
  call.Answer();
  // The first line-up is left open, so that the player's own is used; the opponent gets the one
  // that belongs to the level.
  StartClassicMatch({.players = {call.player, level.Opponent(call.server)},
                     .occasion = Occasion::Saga,
                     .gameType = "saga",
                     .finished = {{"for_saga_level", ValueDictionary{{"level_uid", level.Uid()}}}},
                     .onEnd = record,
                     .listener = call.server.lifetime.Watched()},
                    {.lineups = {std::nullopt, level.Lineup()}});
}

}  // namespace

void AddSaga(GameServer& server) {
  server.database.Tables("saga", {Tables});
  server.events.On<DescribingConfig>([](const DescribingConfig& event) {
    for (int number = 1; number <= LevelCount; ++number)
      OfferCardSum(event.config, Level{number}.Restriction());
  });
  // The better result of each level counts, so that he goes on where the guest was.
  server.events.On<GuestMerged>([&server](const GuestMerged& event) {
    // If the account has 1:0 and the guest 3:1, the guest's lead of 2 replaces the 1; with equal
    // leads the account's result stays. Stars that arrive this way bring no prize here. The WHERE
    // of the SELECT also keeps SQLite from reading ON CONFLICT as the condition of a join.
    server.database.Run(
        "INSERT INTO saga_results SELECT ?, level, scored, received FROM saga_results WHERE player = ? "
        "ON CONFLICT DO UPDATE SET scored = excluded.scored, received = excluded.received "
        "WHERE excluded.scored - excluded.received > scored - received",
        {event.player.uid, event.guest.uid});
  });
  server.On("Saga.Progress",
            [](Call& call) { call.Answer({{"progress", Campaign(call.player).Progress()}}); });
  server.On("Saga.Worldmap", OnWorldmap);
  server.On("Saga.GetLevelDetail", OnDetail);
  server.On("Saga.GetLevelFriends", OnFriends);
  server.On("Saga.StartLevel", OnStart);
}

}  // namespace Backend
