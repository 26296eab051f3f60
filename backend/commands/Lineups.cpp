/*
 * Keeps each player's line-ups in the database and runs the editor for them. Commands read a
 * line-up from the message, check it against the cards it may use, then store, complete or
 * describe it. Beside this, `Requests` holds in memory the players who must pick a line-up of lent
 * cards within a time limit; such a line-up goes to a callback and isn't stored. While a request
 * runs, validating and completing use the lent cards, and a save with the request's uid ends up
 * there too.
 */
#include "backend/commands/Lineups.h"

#include <algorithm>
#include <set>

#include "backend/GameServer.h"
#include "backend/Secrets.h"
#include "backend/catalogue/Clubs.h"
#include "backend/commands/Binder.h"
#include "backend/commands/Training.h"
#include "backend/rules/ClassicComputer.h"
#include "backend/rules/LentCards.h"
#include "base/text/Utf8.h"

namespace Backend {

using namespace Rules;

namespace {

constexpr int MostLineups = 5;
// Counted in code points, not in bytes.
constexpr std::size_t LongestLabel = 24;
// The first is the pause between telling the client to leave its editor and opening the one for
// lent cards. The second is how long the server waits for the client's save after time is up.
constexpr double SecondsToLeaveEditor = 1, SecondsForForcedSave = 3;

// The partial index covers only active rows, so the database refuses a second active line-up of a
// player while it allows any number of inactive ones.
constexpr char Tables[] = R"(
  CREATE TABLE lineups (
    uid TEXT PRIMARY KEY,
    player TEXT NOT NULL REFERENCES players ON DELETE CASCADE,
    label TEXT NOT NULL,
    slots TEXT NOT NULL,
    add_ons TEXT NOT NULL,
    active INTEGER NOT NULL) STRICT;
  CREATE INDEX lineups_by_player ON lineups (player);
  CREATE UNIQUE INDEX one_active_lineup ON lineups (player) WHERE active;
)";

// Keys of texts, which the client has. Only the last is the server's own, in backend/texts/lineups.json.
const char* ErrorOf(Flaw flaw) {
  // Indexed by the number of the flaw, so the order must be that of `Flaw`, and a new flaw needs
  // an entry here.
  constexpr const char* Errors[] = {"",
                                    "lineup_unsound",
                                    "lineup_no_keeper",
                                    "lineup_too_many",
                                    "lineup_too_few",
                                    "lineup_bench",
                                    "lineups.over_limit"};
  return Errors[static_cast<int>(flaw)];
}

// Storage.

struct Stored {
  std::string uid, label;  // no uid before it has been saved
  Lineup lineup;
  bool isActive = false;
};

std::vector<int> ListOf(const auto& cards) { return {cards.begin(), cards.end()}; }

void ReadInto(auto& cards, const std::vector<int>& stored) {
  // `at` throws if the stored list is shorter than the array, so a row with too few cards doesn't
  // pass for a line-up with empty places.
  for (std::size_t i = 0; i < cards.size(); ++i) cards[i] = stored.at(i);
}

std::vector<Stored> AllOf(const Player& player) {
  std::vector<Stored> all;
  // The order is that in which the line-ups were made. Saving one again updates its row and keeps
  // the rowid, so it doesn't move in the list.
  for (const auto& row :
       player.Server().database.Run("SELECT * FROM lineups WHERE player = ? ORDER BY rowid", {player.uid})) {
    Stored& stored = all.emplace_back(Stored{row.Text("uid"), row.Text("label"), {}, row.Flag("active")});
    ReadInto(stored.lineup.slots, row.Array<int>("slots"));
    ReadInto(stored.lineup.addOns, row.Array<int>("add_ons"));
  }
  return all;
}

// Searches only the player's own rows, so the uid of somebody else's line-up is refused like an
// unknown one. `SetActive`, `Delete` and `Store` then go by the uid alone and depend on this
// check.
Stored Own(const Player& player, const std::string& uid) {
  for (const Stored& stored : AllOf(player))
    if (stored.uid == uid) return stored;
  Refuse("lineup_unknown");
}

// Without an active line-up the result is a blank one, recognisable by its empty uid.
Stored ActiveOf(const Player& player) {
  for (const Stored& stored : AllOf(player))
    if (stored.isActive) return stored;
  return {};
}

Stored Blank(const Player& player) {
  if (AllOf(player).size() >= MostLineups) Refuse("lineup_limit");
  return {};
}

std::string Store(const Player& player, const Stored& stored) {
  // An empty uid makes a new row, any other updates the one it names. The update leaves `active`
  // alone, so saving can't switch the active line-up; that is left to `SetActive`.
  const std::string uid = stored.uid.empty() ? RandomText(12) : stored.uid;
  player.Server().database.Run(
      "INSERT INTO lineups VALUES (?, ?, ?3, ?4, ?5, ?6) "
      "ON CONFLICT (uid) DO UPDATE SET label = ?3, slots = ?4, add_ons = ?5",
      {uid, player.uid, stored.label, ListOf(stored.lineup.slots), ListOf(stored.lineup.addOns),
       stored.isActive});
  return uid;
}

std::string CleanLabel(const std::string& wanted, std::size_t longest = LongestLabel) {
  std::u32string letters = ToCodePoints(wanted);
  // Drops control characters, including the range from 0x7F to 0x9F.
  std::erase_if(letters, [](char32_t letter) { return letter < U' ' || (letter >= 0x7F && letter < 0xA0); });
  // Leading spaces go before the cut, so they use up no room. Trailing ones go after it, because
  // the cut itself can leave a space at the end. A label of nothing but spaces becomes empty.
  letters = letters.erase(0, letters.find_first_not_of(U' ')).substr(0, longest);
  return FromCodePoints(letters.erase(letters.find_last_not_of(U' ') + 1));
}

void GiveFirstLineup(const Player& player) {
  const auto club = std::ranges::find(Catalogue::Clubs, player.HomeClub(), &Catalogue::Club::uid);
  // Starts out active and filled from the cards he has at that moment. If his club isn't in the
  // catalogue, the label stays empty.
  Store(player, {.label = club == Catalogue::Clubs.end() ? "" : std::string(club->label),
                 .lineup = Autocomplete({}, player.Cards()),
                 .isActive = true});
}

// Messages.

// With `choice`, each entry also lists the cards that it could hold.
ValueList DescribeAddOns(const Lineup& lineup, const Owned* choice = nullptr) {
  ValueList entries;
  // The two arrays run in parallel: entry i of `AddOnEntries` gives the name and card type of
  // `addOns[i]`.
  for (std::size_t i = 0; i < AddOnEntries.size(); ++i) {
    ValueDictionary entry{{"type", AddOnEntries[i].name}, {"card_id", lineup.addOns[i]}};
    if (choice) {
      std::vector<int> possible;
      for (const auto& [card, copies] : *choice)
        if (FactsOf(card).type == AddOnEntries[i].cardType) possible.push_back(card);
      entry["possible_card_ids"] = std::move(possible);
    }
    entries.Add(std::move(entry));
  }
  return entries;
}

ValueDictionary Describe(const Stored& stored) {
  const Lineup& lineup = stored.lineup;
  // The active line-up can't be deleted, as `Delete` enforces. One that hasn't been saved is
  // described without uid and label.
  ValueDictionary item{{"slots", ListOf(lineup.slots)},
                       {"card_sum", lineup.CardSum()},
                       {"transfer_value_sum", lineup.TransferValueSum()},
                       {"addon_cards", DescribeAddOns(lineup)},
                       {"is_active", stored.isActive},
                       {"can_delete", !stored.isActive}};
  if (stored.uid.empty()) return item;
  item["lineup_uid"] = stored.uid;
  item["label"] = stored.label;
  return item;
}

ValueDictionary WithChoice(const Stored& stored, const Owned& owned) {
  std::vector<int> available;
  // Offers each owned player card that isn't in the line-up yet, once, however many copies he has.
  for (const auto& [card, copies] : owned)
    if (FactsOf(card).IsPlayer() && !stored.lineup.Has(card)) available.push_back(card);
  ValueDictionary item = Describe(stored);
  item["available_player_cards"] = std::move(available);
  // Replaces the plain add-ons from `Describe` by entries that also list the possible cards.
  item["addon_cards"] = DescribeAddOns(stored.lineup, &owned);
  return item;
}

ValueDictionary ForEditor(const Player& player, const Stored& stored, const Owned& owned) {
  ValueDictionary item = WithChoice(stored, owned);
  item["boosts"] = BoostsOf(TrainingOf(player));
  item["can_autocomplete"] = true;
  return item;
}

void PushList(const Player& player) {
  ValueList items;
  for (const Stored& stored : AllOf(player)) items.Add(Describe(stored));
  player.Push("Lineup.List", {{"items", std::move(items)}});
}

// Players who have been asked for a line-up of lent cards.
class Requests {
 public:
  struct Request {
    Stored given;
    Owned cards;
    double seconds;
    Lifetime::Watch owner;
    std::function<void(const Lineup&)> done;
    // Announced while the client leaves its current editor, Open while the player picks, Overdue
    // while the server waits for the forced save.
    enum { Announced, Open, Overdue } stage = Announced;
    Timer timer;
  };

  explicit Requests(GameServer& server) : server(server) {}

  // The pointer is into the map and dangles once the request has ended, so don't use it after
  // `Receive`.
  Request* Of(const Player& player) {
    const auto found = requests.find(player.uid);
    return found == requests.end() ? nullptr : &found->second;
  }

  void Add(const Player& player, Request request, Lifetime& owner) {
    Request& added = requests[player.uid] = std::move(request);
    // The request is only in memory, so a rolled back transaction wouldn't remove it by itself.
    server.database.OnRollback([this, player] { requests.erase(player.uid); });
    player.Push("Lineup.ForceLeaveEdit");
    added.timer = server.timers.After(SecondsToLeaveEditor, [=, this] { Open(player); });
    // Closes the editor if the request ends early, because the player has no button to cancel it.
    owner.OnEnd([=, this, alive = lifetime.Watched(), uid = added.given.uid] {
      // `alive` must be tested first, since without it `this` may be gone. The uid tells whether
      // the player's request is still the same one; a later request of another owner must not be
      // closed here.
      if (!alive.Alive() || !Of(player) || Of(player)->given.uid != uid) return;
      // The request stays until the forced save or its timer. `End` then drops the line-up,
      // because its owner is no longer alive.
      if (Of(player)->stage != Request::Announced) return Shut(player);
      requests.erase(player.uid);  // or his own line-ups would be checked against the lent cards for a while
    });
  }

  void Show(const Player& player) {
    const Request* request = Of(player);
    // Before that `Open` will show the editor anyway, and afterwards the client has been told to
    // leave it.
    if (!request || request->stage != Request::Open) return;
    ValueDictionary item = ForEditor(player, request->given, request->cards);
    // Who returns to his line-up gets only what is left of the time, and sees that.
    item["cd"] = CountdownOf(SecondsToPickLineup, request->timer.SecondsLeft());
    player.Push("Lineup.EditOrCreate", std::move(item));
  }

  // What he has picked so far. He finds it again after a lost connection, and it plays if he ends with a flaw.
  void Note(const Player& player, const Lineup& valid) {
    // `given.lineup` starts out playable and `OnValidate` notes only line-ups without a flaw, so
    // it can be played at any time. `Receive` and `Shut` fall back on it.
    if (Request* request = Of(player); request && request->stage == Request::Open)
      request->given.lineup = valid;
  }

  // After an invalid line-up the player can go on editing until his time is up.
  void Receive(const Player& player, const Lineup& lineup) {
    // The caller must have checked that there is a request.
    const Request& request = *Of(player);
    if (FirstFlaw(lineup, request.cards) == Flaw::None) return End(player, lineup);
    // Until time is up the message has no effect. Once overdue, the flawed line-up is completed
    // with lent cards, and if that fails too, the last valid one plays.
    if (request.stage != Request::Overdue) return;
    const Lineup filled = Autocomplete(lineup, request.cards);
    End(player, FirstFlaw(filled, request.cards) == Flaw::None ? filled : request.given.lineup);
  }

 private:
  void Open(const Player& player) {
    Request& request = requests.at(player.uid);
    request.stage = Request::Open;
    // Replaces the timer that led here. If the player saves a valid line-up in time, `End` removes
    // the request together with this timer.
    request.timer = server.timers.After(request.seconds, [=, this] { Shut(player); });
    Show(player);
  }

  void Shut(const Player& player) {
    Request& request = requests.at(player.uid);
    request.stage = Request::Overdue;
    // Takes over if the client sends no save. The copy can't become outdated, because `Note`
    // changes nothing once the stage is Overdue.
    request.timer = server.timers.After(SecondsForForcedSave,
                                        [=, this, given = request.given.lineup] { End(player, given); });
    player.Push("Lineup.ForceLeaveEdit");
  }

  void End(const Player& player, const Lineup& lineup) {
    // Takes the request out before `done` runs, so `done` already finds the player without one and
    // may ask him again. The extracted node keeps the request in existence until the end, which
    // matters because `lineup` can refer to its `given`.
    const auto ended = requests.extract(player.uid);
    if (ended.mapped().owner.Alive()) ended.mapped().done(lineup);
  }

  GameServer& server;
  std::map<std::string, Request> requests;  // by player
  // Declared last and so destroyed first, before `requests`. The callbacks left with the owners
  // test it before they touch this object.
  Lifetime lifetime;
};

// Commands.

// The cards that a line-up may use. Requests to validate or complete a line-up don't say which one it is. While the
// player has been asked for a line-up of lent cards, they mean that one.
Owned CardsAtHand(const Call& call) {
  const auto* request = call.server.Feature<Requests>().Of(call.player);
  return request ? request->cards : call.player.Cards();
}

// The line-up of a request. None if it is unsound.
std::optional<Lineup> ReadLineup(const Call& call, const Owned& owned) {
  Lineup lineup;
  const std::vector<int> slots = call.Ints("slots");
  // Has to come before the copy, which would otherwise write past the end of the array.
  if (slots.size() != SlotCount) return {};
  std::ranges::copy(slots, lineup.slots.begin());
  for (const ValueDictionary& told : call.Objects("addon_cards")) {
    const auto entry = std::ranges::find_if(
        AddOnEntries, [&](const AddOnEntry& known) { return told.Get("type") == Value(known.name); });
    if (entry == AddOnEntries.end() || !told.Get("card_id").Is<int>()) return {};
    int& card = lineup.addOns[entry - AddOnEntries.begin()];
    // Finds a type that is named twice: the second entry meets the card of the first instead of
    // `NoCard`. Types that aren't named stay empty.
    if (std::exchange(card, told.Get("card_id").As<int>()) != NoCard) return {};
  }
  // Flaws other than `Unsound` pass, so the caller can report them or let an unfinished line-up be
  // saved.
  return FirstFlaw(lineup, owned) == Flaw::Unsound ? std::nullopt : std::optional(lineup);
}

Lineup SoundLineup(const Call& call, const Owned& owned) {
  const auto lineup = ReadLineup(call, owned);
  if (!lineup) Refuse(ErrorOf(Flaw::Unsound));
  return *lineup;
}

Stored NamedOrBlank(const Call& call) {
  const std::string uid = call.Text("lineup_uid", "");
  // Only a blank one counts against the limit, so a player with five line-ups can still edit them.
  return uid.empty() ? Blank(call.player) : Own(call.player, uid);
}

void OnValidate(Call& call) {
  const Owned owned = CardsAtHand(call);
  const auto lineup = ReadLineup(call, owned);
  // An unreadable line-up has no sums, so the answer gives 0 for both. Without a flaw `lineup`
  // surely has a value, which `Note` below needs.
  const Flaw flaw = lineup ? FirstFlaw(*lineup, owned) : Flaw::Unsound;
  ValueDictionary answer{{"valid", flaw == Flaw::None},
                         {"card_sum", lineup ? lineup->CardSum() : 0},
                         {"transfer_value_sum", lineup ? lineup->TransferValueSum() : 0}};
  if (flaw == Flaw::None)
    call.server.Feature<Requests>().Note(call.player, *lineup);
  else
    answer["error"] = ErrorOf(flaw);
  call.Answer(std::move(answer));
}

void OnAutocomplete(Call& call) {
  const Owned owned = CardsAtHand(call);
  std::optional<int> limit;
  // A missing or negative sum means no limit, while 0 is a limit.
  if (call.Int("max_card_sum", -1) >= 0) limit = call.Int("max_card_sum");
  Lineup begun = SoundLineup(call, owned);
  if (begun.Players().empty()) begun = {};  // a whole new team also gets add-ons that suit it
  // Without a limit the card sum decides, because head-to-head plays the same line-up by its printed values.
  const Lineup filled = limit ? Classic::BestAutocomplete(begun, owned, *limit) : Autocomplete(begun, owned);
  // Completing can fail, for example for want of cards, so the result is checked again, now with
  // the limit.
  const Flaw flaw = FirstFlaw(filled, owned, limit);
  if (flaw != Flaw::None) Refuse(ErrorOf(flaw));
  // Nothing is stored here. The line-up has no uid, and the player must save it himself.
  call.Answer(WithChoice({.lineup = filled}, owned));
}

void OnSave(Call& call) {
  Requests& requests = call.server.Feature<Requests>();
  const auto* request = requests.Of(call.player);
  // The uid of a request is random and not empty, so saving a new line-up, which names none, can't
  // be mistaken for it.
  if (request && request->given.uid == call.Text("lineup_uid", "")) {
    const Lineup lineup = SoundLineup(call, request->cards);
    // Answers first, because `Receive` may end the request and with it the uid used here.
    call.Answer({{"lineup_uid", request->given.uid}, {"is_new", false}});
    return requests.Receive(call.player, lineup);
  }
  Stored stored = NamedOrBlank(call);
  stored.label = CleanLabel(call.Text("label", ""));
  // Uses his own cards even while a request runs, unlike validating, because here the uid has
  // shown that one of his own line-ups is meant.
  stored.lineup = SoundLineup(call, call.player.Cards());
  // `Store` returns the new uid but doesn't write it into `stored`, so an empty uid there still
  // means that the line-up is new.
  call.Answer({{"lineup_uid", Store(call.player, stored)}, {"is_new", stored.uid.empty()}});
}

void SetActive(const Player& player, const Stored& stored) {
  Database& database = player.Server().database;
  // Must come first: the unique index would refuse the second update while another line-up of the
  // player is active.
  database.Run("UPDATE lineups SET active = 0 WHERE player = ?", {player.uid});
  database.Run("UPDATE lineups SET active = 1 WHERE uid = ?", {stored.uid});
}

void Delete(const Player& player, const Stored& stored) {
  if (stored.isActive) Refuse("lineup_active");
  player.Server().database.Run("DELETE FROM lineups WHERE uid = ?", {stored.uid});
}

void Duplicate(const Player& player, const Stored& stored) {
  Stored copy = Blank(player);
  const std::vector<Stored> all = AllOf(player);
  // The client shows a line-up without a name under a default name, and its copy too.
  copy.label = stored.label;
  // The original is among `all`, so a copy of "Cup" becomes "Cup 2", or "Cup 3" if that is taken.
  // Cutting the name to 22 leaves room for the space and a digit within 24. One digit is enough,
  // because `Blank` lets at most four line-ups through.
  for (int number = 2; !copy.label.empty() && std::ranges::count(all, copy.label, &Stored::label); ++number)
    copy.label = CleanLabel(CleanLabel(stored.label, LongestLabel - 2) + " " + std::to_string(number));
  copy.lineup = stored.lineup;
  Store(player, copy);
}

}  // namespace

std::optional<Lineup> PlayedLineup(const Player& player) {
  // Works on a copy, so the stored line-up stays as the player left it. The result is empty if no
  // playable one can be made.
  return MadePlayable(ActiveOf(player).lineup, player.Cards());
}

ValueDictionary DescribePlayedLineup(const Player& player) {
  Stored active = ActiveOf(player);
  // If it can't be made playable, the line-up is shown as it is stored.
  active.lineup = MadePlayable(active.lineup, player.Cards()).value_or(active.lineup);
  return Describe(active);
}

ValueDictionary Describe(const Restriction& restriction) {
  ValueDictionary described;
  // Only limits that are set get a key, so an empty description means no restriction.
  if (restriction.maxCardSum) described["max_card_sum"] = *restriction.maxCardSum;
  for (const auto& [key, words] : {std::pair{"allowed_card_sub_types", &restriction.allowedSubTypes},
                                   {"denied_card_sub_types", &restriction.deniedSubTypes},
                                   {"allowed_card_editions", &restriction.allowedEditions},
                                   {"denied_card_editions", &restriction.deniedEditions}})
    if (!words->empty()) described[key] = *words;
  return described;
}

ValueDictionary Fulfillment(const Player& player, const Restriction& restriction) {
  const auto violated = [&](const char* key, const ValueDictionary& values) {
    return ValueDictionary{{"fulfilled", false}, {"violation", player.Text(key, values)}};
  };
  const auto lineup = PlayedLineup(player);
  if (!lineup) return violated("lineups.none_valid", {});
  const auto violation = FindViolation(*lineup, restriction);
  if (!violation) return {{"fulfilled", true}};
  // A violation that names no known card is taken to be one of the card sum, so `maxCardSum` must
  // be set by then.
  if (const Card* card = FindCard(violation->card))
    return violated("lineups.not_allowed", {{"name", card->label()}});
  return violated("lineups.too_strong", {{"sum", lineup->CardSum()}, {"limit", *restriction.maxCardSum}});
}

void OfferCardSum(ValueDictionary& config, const Restriction& restriction) {
  if (!restriction.maxCardSum) return;
  constexpr const char* Key = "card_sum_restrictions";
  const auto* offered = config.Get(Key).If<std::vector<int>>();
  // Several features can offer sums. The set sorts them and drops repeats: 90 added to 80 and 100
  // gives 80, 90, 100, and adding 80 again changes nothing.
  std::set<int> sums = offered ? std::set(offered->begin(), offered->end()) : std::set<int>();
  sums.insert(*restriction.maxCardSum);
  config[Key] = std::vector(sums.begin(), sums.end());
}

void AskForLineup(const Player& player, const std::vector<int>& cards, double seconds, Lifetime& lifetime,
                  std::function<void(const Lineup&)> done, const Lineup& first) {
  const Owned lent = OneOfEach(cards);
  // Makes sure of a valid line-up before the player is asked, so there is one to play even if he
  // does nothing.
  const auto filled = MadePlayable(first, lent);
  if (!filled) throw std::invalid_argument("The cards allow no valid line-up.");
  // This uid exists only for the request. `OnSave` recognises the lent line-up by it, and no row
  // of the table has it.
  const Stored given{RandomText(12), player.Text("lineups.lent"), *filled};
  player.Server().Feature<Requests>().Add(player, {given, lent, seconds, lifetime.Watched(), std::move(done)},
                                          lifetime);
}

void AskForLineupAgain(const Player& player) { player.Server().Feature<Requests>().Show(player); }

bool IsInLineupEditor(const Player& player) {
  const auto* request = player.Server().Feature<Requests>().Of(player);
  // While the request is only announced, the editor for it hasn't been opened yet.
  return request && request->stage != Requests::Request::Announced;
}

void AddLineups(GameServer& server) {
  server.database.Tables("lineups", {Tables});
  server.players.Welcome("lineups", GiveFirstLineup);
  server.events.On<NamingCardsInUse>([](const NamingCardsInUse& event) {
    for (const Stored& stored : AllOf(event.player)) {
      // `emplace` keeps a reason that is already there, so a card in several line-ups, or named by
      // another feature before, has one reason.
      for (const int card : stored.lineup.slots) event.reasons.emplace(card, "binder.in_lineup");
      for (const int card : stored.lineup.addOns) event.reasons.emplace(card, "binder.in_lineup");
    }
  });
  server.events.On<DescribingConfig>([](const DescribingConfig& event) {
    event.config["max_lineups"] = MostLineups;
    event.config["cards_necessary_for_valid_lineup"] = Eleven + SmallestBench;
  });

  server.On("Lineup.List", [](Call& call) { PushList(call.player); });
  server.On("Lineup.EditOrCreate",
            [](Call& call) { call.Answer(ForEditor(call.player, NamedOrBlank(call), call.player.Cards())); });
  server.On("Lineup.Validate", OnValidate);
  server.On("Lineup.Autocomplete", OnAutocomplete);
  server.On("Lineup.Save", OnSave);
  // The three commands share their course: `Own` refuses a line-up that isn't the player's, the
  // change is made, and after the answer the client gets the new list.
  for (const auto& [name, change] : {std::pair{"Lineup.SetActive", &SetActive},
                                     {"Lineup.Delete", &Delete},
                                     {"Lineup.Duplicate", &Duplicate}}) {
    server.On(name, [change](Call& call) {
      change(call.player, Own(call.player, call.Text("lineup_uid")));
      call.Answer();
      PushList(call.player);
    });
  }
}

}  // namespace Backend
