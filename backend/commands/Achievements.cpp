/*
 * Rewards players for what they do, with a popup for each reward. Listeners turn events such as a
 * sign-in, a won match or a completed club into an `Achievement`, and `Achieve` grants it, posts
 * the popup and tells `Achieved` in one transaction. Its key is what keeps a reward from being
 * paid twice, so the listeners may try again without harm. They rest while the server isn't
 * `eventful`, but `Award` still pays then, without a popup.
 */
#include "backend/commands/Achievements.h"

#include "backend/GameServer.h"
#include "backend/catalogue/Clubs.h"
#include "backend/club/MatchPay.h"
#include "backend/club/Popups.h"
#include "backend/commands/Onboarding.h"
#include "backend/commands/shop/Shop.h"

namespace Backend {

namespace {

constexpr int LoginCoins = 25, LevelCoins = 100, TrophyCoins = 200, ClubCoins = 300;
constexpr const char* BonusWaits = "achievements/bonus_waits";
const std::map<int, int> CoinsByWins{{1, 50}, {10, 200}, {100, 1000}};

// Repeats a card for each copy, because the popup of a prize shows one card per entry. Only the popup of a pack adds up
// copies.
ValueList EachCopy(const std::vector<int>& cards, std::vector<int> burned) {
  // `burned` has one entry per burned copy and is a copy of the list, so that entries can be used
  // up. With cards 7 and 7 and one burned 7, one entry shows the burn value and the other 0.
  ValueList copies;
  for (const int card : cards) {
    const auto sold = std::ranges::find(burned, card);
    copies.Add(ValueDictionary{{"card_id", card},
                               {"burned_for", sold == burned.end() ? 0 : BurnValue(*FindCard(card))}});
    if (sold != burned.end()) burned.erase(sold);
  }
  return copies;
}

// The client would show a 0, so amounts that aren't given are left out.
ValueDictionary Effect(const Achievement& achievement, const ValueList& cards) {
  ValueDictionary effect;
  if (achievement.coins) effect["coins"] = achievement.coins;
  if (achievement.score) effect["score"] = achievement.score;
  if (cards.Count()) effect["cards"] = cards;
  if (achievement.pack) effect["pack_type"] = achievement.pack->type;
  if (achievement.emblemOption.Count()) effect["emblem_option"] = achievement.emblemOption;
  return effect;
}

// The day is part of the key, so signing in again on the same day brings nothing.
void GiveDailyBonus(const Player& player, const std::string& day) {
  Achieve(player, {.key = "login/" + day, .type = "daily_server_login", .coins = LoginCoins});
}

// Waits until after the tour, because its popup would cover the first step.
void OfferDailyBonus(const Player& player) {
  const std::string today = player.Server().timers.Today().Text();
  if (IsPastTour(player)) return GiveDailyBonus(player, today);
  // A day that already waits is kept, so that the bonus of the day when he began the tour isn't
  // lost.
  if (player.Fact(BonusWaits).IsNull()) player.SetFact(BonusWaits, today);
}

// Gives a new player his first pack, for which the tour waits.
void OnSignedIn(const SignedIn& event) {
  const Player& player = event.player;
  Achieve(player, {.key = "first_login",
                   .type = "cards",
                   .args = {Phrase("achievements.first_login")},
                   .pack = &BasicPack});
  OfferDailyBonus(player);
}

void OnCameHome(const CameHome& event) {
  const Player& player = event.player;
  const Value day = player.Fact(BonusWaits);
  // The fact stays when the moment is wrong, so the next `CameHome` tries again.
  if (day.IsNull() || !IsPastTour(player) || !HasHadQuiet(player, BetweenPopups)) return;
  const std::string today = player.Server().timers.Today().Text();
  player.SetFact(BonusWaits, {});
  // If the tour began on Monday and he comes home on Tuesday, he gets both days. If it is still
  // Monday, the second call finds the key used and does nothing.
  GiveDailyBonus(player, day.TextOr(today));
  GiveDailyBonus(player, today);  // if the tour has lasted over midnight
}

void OnLevelReached(const LevelReached& event) {
  if (event.mode != Mode::HeadToHead) return;
  const std::string mode(NameOf(event.mode)), level = std::to_string(event.level);
  // Experience can raise several levels at once, but each has its own event and key, such as
  // "level/head_to_head/5", and so its own coins.
  Achieve(
      event.player,
      {.key = "level/" + mode + "/" + level, .type = "level", .args = {mode, level}, .coins = LevelCoins});
}

void OnMatchEnded(const MatchEnded& event) {
  if (event.own.outcome != Outcome::Win) return;
  const Player& player = event.own.player;
  // A missing fact counts as 0, so the first win gives 1. The count grows by one per win and can't
  // skip an entry of `CoinsByWins`: the tenth win pays 200 coins and the eleventh nothing.
  const int wins = player.Fact("achievements/wins").If<int>().value_or(0) + 1;
  player.SetFact("achievements/wins", wins);
  if (!CoinsByWins.contains(wins)) return;
  const std::string number = std::to_string(wins);
  Achieve(player,
          {.key = "wins/" + number, .type = "match_won", .args = {number}, .coins = CoinsByWins.at(wins)});
}

void OnCupEnded(const CupEnded& event) {
  if (event.place != 1) return;
  // The key doesn't name the cup, so only the first one that he wins pays, whatever its brand.
  Achieve(event.player, {.key = "first_cup",
                         .type = "trophy",
                         .args = {event.brand},
                         .coins = TrophyCoins,
                         .score = event.score,
                         .obtrusive = true});
}

// At the end of the transaction, so that he sees the last card before he is congratulated on it.
void OnCardGained(const CardGained& event) {
  // The card exists, since `Grant` refuses unknown ones before it tells this event. Cards that
  // belong to none of the clubs end here, as do further copies, which can't complete a club.
  const auto club =
      std::ranges::find(Catalogue::Clubs, FindCard(event.card)->team_uid(), &Catalogue::Club::uid);
  if (!event.isFirstCopy || club == Catalogue::Clubs.end()) return;
  // If one pack brings the last two cards of a club, this runs twice and finds the club complete
  // both times; the key lets only the first pay.
  event.player.Server().database.BeforeCommit([player = event.player, club] {
    const auto isOwned = [&](const Card* card) { return player.Copies(card->id()) > 0; };
    if (!std::ranges::all_of(CardsOfClub(club->uid), isOwned)) return;
    Achieve(player, {.key = "club/" + std::string(club->uid),
                     .type = "team",
                     .args = {std::string(club->label)},
                     .coins = ClubCoins,
                     .obtrusive = true});
  });
}

// The flag is read at each event rather than at registration, so it may change while the server
// runs.
template <class Event>
void WhileEventful(GameServer& server, void (*listener)(const Event&)) {
  server.events.On<Event>([&server, listener](const Event& event) {
    if (server.eventful) listener(event);
  });
}

}  // namespace

// Returns false if the key has been used before. Only coins and cards are granted here; a score or
// an emblem option merely goes into the popup and the event. A pack takes precedence over `cards`.
// If a step fails, the transaction takes back the grant together with the message.
bool Achieve(const Player& player, const Achievement& achievement) {
  GameServer& server = player.Server();
  bool isPaid = false;
  server.database.Transact([&] {
    // The draw comes before the check of the key, which `Grant` makes, so a repeat draws cards in
    // vain.
    const std::vector<int> cards =
        achievement.pack ? DrawPack(server.random, *achievement.pack) : achievement.cards;
    const Granted granted =
        player.Grant({.coins = achievement.coins, .cards = cards, .key = achievement.key});
    if (!granted) return;
    const ValueList shown = achievement.pack ? ShownCards(cards, granted) : EachCopy(cards, granted.burned);
    std::vector<std::string> args;
    // The words are chosen now, in the language that the player has at this moment.
    for (const Value& arg : achievement.args) args.push_back(Words(player.Language(), arg));
    player.Post("Achievement.Receive", {{"type", achievement.type},
                                        {"args", args},
                                        {"effect", Effect(achievement, shown)},
                                        {"obtrusive", achievement.obtrusive}});
    server.events.Tell(Achieved{player, achievement});
    isPaid = true;
  });
  return isPaid;
}

// The key of the prize applies on both ways, so it is paid once even if `eventful` changes in
// between.
bool Award(const Player& player, const Goods& prize, const Value& title) {
  if (!player.Server().eventful) return player.Grant(prize).paid;
  return Achieve(player, {.key = prize.key,
                          .type = prize.cards.empty() ? "card_challenge" : "cards",
                          .args = {title},
                          .coins = prize.coins,
                          .cards = prize.cards});
}

// The texts refer to the arguments by position: for the type "level", `arg0` is the mode and
// `arg1` the level.
std::string AchievementName(const Player& reader, const std::string& type, const ValueList& args) {
  ValueDictionary values;
  for (int i = 0; i < args.Count(); ++i) values["arg" + std::to_string(i)] = args[i];
  return reader.Text("achievements." + type, values);
}

void AddAchievements(GameServer& server) {
  WhileEventful(server, OnSignedIn);
  WhileEventful(server, OnCameHome);
  WhileEventful(server, OnLevelReached);
  WhileEventful(server, OnMatchEnded);
  WhileEventful(server, OnCupEnded);
  WhileEventful(server, OnCardGained);
  server.timers.EachDay("daily_bonus", [&server](Day) {  // for those who play past midnight
    if (!server.eventful) return;
    // Those who aren't connected get their bonus when they sign in.
    for (const Player& player : server.players.Connected()) OfferDailyBonus(player);
  });
}

}  // namespace Backend
