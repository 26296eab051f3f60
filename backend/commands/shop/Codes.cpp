/*
 * Turns codes into cards, coins and packs, each code once for a player. The codes themselves
 * aren't stored: `PrintedCodes` derives a day's sheet from a stored secret and the date, and
 * `NumberOf` searches the recent sheets for what was typed. The place on the sheet decides what
 * `Redemption` chooses. `Redeem` then marks the code as used, answers, pays, moves the bonus of
 * `CodeBonus` on and tells the other features. The secret has to exist before a sheet is asked
 * for, which `AddCodes` sees to.
 */
#include "backend/GameServer.h"
#include "backend/Secrets.h"
#include "backend/commands/shop/Shop.h"
#include "base/Json.h"

namespace Backend {

namespace {

constexpr int CodesOnASheet = 8, DaysOfACode = 7, DaysRemembered = 90, WelcomeCoins = 500;
constexpr const char* Welcome = "WELCOME";

// The form in which codes are compared and stored: "ab12-cd 34" becomes "AB12CD34", so another
// spelling doesn't make another code.
std::string Plain(std::string code) {
  std::erase_if(code, [](char c) { return c == ' ' || c == '-'; });
  // `toupper` is undefined for negative values, which a plain `char` can have; hence the cast.
  for (char& c : code) c = static_cast<char>(std::toupper(static_cast<unsigned char>(c)));
  return code;
}

// The number of a code among those of its day, from 1, or 0 for the welcome code.
int NumberOf(GameServer& server, const std::string& code) {
  if (code == Welcome) return 0;
  for (int age = 0; age < DaysRemembered; ++age) {
    const auto sheet = PrintedCodes(server, age);
    // The sheet has hyphens, so its codes are brought to the plain form as well.
    const auto found = std::ranges::find(sheet, code, Plain);
    if (found == sheet.end()) continue;
    // A code works on its own day and the 6 after it. From 7 to 89 days it is called expired, and
    // beyond that it is unknown, like one that never existed.
    if (age >= DaysOfACode) Refuse("codes.expired");
    return static_cast<int>(found - sheet.begin()) + 1;
  }
  Refuse("codes.unknown");
}

// Works out what a code gives without changing the player. `Choose` has to run first; it fills
// `goods`, which is paid, and `cards`, which is shown. Number 7 chooses nothing, since `Redeem`
// opens a pack for it.
class Redemption {
 public:
  Redemption(const Player& player, const std::string& code)
      : player(player),
        copies(player.Cards()),
        random(static_cast<std::uint32_t>(std::hash<std::string>()(code + player.uid))) {}

  // Always gives the same for a code and a player, so that he gets what he was shown before he confirmed.
  void Choose(int number) {
    if (number == 0) goods.coins = WelcomeCoins;
    if (number >= 1 && number <= 5) {
      // Numbers 1 to 3 try a card that he lacks. If he has them all, and for 4 and 5 at once, it
      // is one that he owns with room for another copy. If there is none either, any paper card is
      // drawn.
      const Card* card = number < 4 ? Any(0, 0) : nullptr;
      if (!card) card = Any(1, Player::MostCopies - 1);
      Give(card ? *card : DrawCard(random, CardFrame::Paper), 1, true);
    }
    if (number == 6) {
      goods.coins = 200;
      const Card& first = DrawCard(random, CardFrame::Paper);
      // Draws again until the card is another one, comparing addresses. This needs at least two
      // cards that can be drawn.
      const Card* second = &first;
      while (second == &first) second = &DrawCard(random, CardFrame::Paper);
      Give(first, 2, false);
      Give(*second, 2, false);
    }
    if (number == 8) Give(DrawCard(random, CardFrame::Silver), 1, false);
  }
  ValueDictionary Effect() const { return {{"cards", cards}, {"coins", goods.coins}}; }
  Goods goods;

 private:
  int Copies(const Card& card) const { return copies.contains(card.id()) ? copies.at(card.id()) : 0; }
  // Both limits are included, so `Any(0, 0)` picks among the cards he doesn't have.
  const Card* Any(int fewest, int most) {
    auto all = AllCards();
    std::erase_if(all, [&](const Card* card) { return Copies(*card) < fewest || Copies(*card) > most; });
    return all.empty() ? nullptr : random.Pick(all);
  }
  void Give(const Card& card, int amount, bool isBurnable) {
    // What exceeds the limit is shown as burned. If he is one copy short of `MostCopies` and gets
    // 2, one entry shows 1 kept and another 1 burned.
    const int kept = std::min(amount, Player::MostCopies - Copies(card));
    ValueDictionary entry{{"card_id", card.id()}, {"amount", kept}, {"already_owned", Copies(card) > 0}};
    if (isBurnable) entry["can_be_burned_for_value"] = BurnValue(card);
    if (kept > 0) cards.Add(std::move(entry));
    // `Grant` pays these in coins.
    if (const int surplus = amount - kept; surplus > 0) ShowBurned(card, surplus);
    // The whole amount goes in, surplus included, because `Grant` sorts that out itself.
    goods.cards.insert(goods.cards.end(), amount, card.id());
  }
  void ShowBurned(const Card& card, int amount) {
    cards.Add(ValueDictionary{{"card_id", card.id()},
                              {"amount", amount},
                              {"already_owned", true},
                              {"burned_for", amount * BurnValue(card)}});
  }

  const Player player;
  const std::map<int, int> copies;
  Random random;
  ValueList cards;
};

void Redeem(Call& call) {
  const Player& player = call.player;
  const std::string code = Plain(call.Text("code"));
  // The client withdraws the code that it has suggested only if it gets exactly that text back.
  const std::string typed = code == Welcome ? code : call.Text("code");
  int number = 0;
  // Refusals are caught here so that the answer can carry the code as well.
  try {
    number = NumberOf(call.server, code);
    if (call.server.database.First("SELECT 1 FROM used_codes WHERE player = ? AND code = ?",
                                   {player.uid, code}))
      Refuse("codes.used");
  } catch (const Refusal& refusal) {
    ValueDictionary answer = refusal.Answer(player.Language());
    answer["code"] = typed;  // tells the client that this code has been tried
    return call.Answer(answer);
  }

  Redemption redemption(player, code);
  redemption.Choose(number);
  // Returns before anything is stored, so the code stays unused until he confirms.
  if (number == 8 && !call.Flag("confirm_execution"))
    return call.Answer(
        {{"code", typed}, {"requires_confirmation", true}, {"effect_when_confirmed", redemption.Effect()}});

  // Stored in the plain form, which the check above looks for.
  call.server.database.Run("INSERT INTO used_codes VALUES (?, ?)", {player.uid, code});
  if (number == 7) {
    call.Answer({{"code", typed},
                 {"silent", true},
                 {"effect", ValueDictionary{{"pack_id", BasicPack.card}}},
                 {"notification", ValueDictionary{{"text", player.Text("codes.pack")}}}});
    OpenPack(player, BasicPack);
  } else {
    call.Answer({{"code", typed}, {"effect", redemption.Effect()}});
    call.server.players.ShowResult(player);
    player.Grant(redemption.goods);
  }
  // Comes after the code's own goods, so a pack from the bonus follows them.
  CodeBonus{player}.Count();
  const std::vector<int>& cards = redemption.goods.cards;
  // Only one card is reported: the pack's for number 7, the first for number 6 with its four, and
  // 0 if there were only coins.
  call.server.events.Tell(CodeUsed{player, code,
                                   number == 7     ? BasicPack.card
                                   : cards.empty() ? 0
                                                   : cards[0]});
}

// The screen for codes asks for this each time it opens, which is also when the player leaves the result of a code.
void Summary(Call& call) {
  call.server.players.LeaveResult(call.player);
  const CodeBonus bonus{call.player};
  // At a count of exactly `Cycle` the remainder below would be 0 and the cycle would look empty.
  const bool awaitsPurchase = bonus.IsUnlocked() && bonus.IsAvailable();  // until then the cycle stays full
  call.Answer({{"bonus_available", bonus.IsAvailable()},
               {"bonus_unlocked", bonus.IsUnlocked()},
               {"current_cycle_codes_needed_total", CodeBonus::Cycle},
               {"current_cycle_codes_entered",
                awaitsPurchase ? CodeBonus::Cycle : bonus.Entered() % CodeBonus::Cycle}});
}

}  // namespace

void CodeBonus::Count() const {
  const int entered = Entered() + 1;
  player.SetFact("codes_entered", entered);
  // The first full cycle gives no pack here. Packs come at twice `Cycle`, three times `Cycle` and
  // so on.
  if (entered > Cycle && entered % Cycle == 0) OpenPack(player, StandardPack);
}

std::vector<std::string> PrintedCodes(GameServer& server, int daysAgo) {
  const std::string secret = server.database.First("SELECT secret FROM code_printer")->Text("secret");
  // The same secret and day always give the same text, so older sheets can be made again. Another
  // secret would make every printed code unknown.
  const std::string digits = Plain(Fingerprint(secret + (server.timers.Today() + -daysAgo).Text()));
  std::vector<std::string> codes;
  // Each code takes 8 characters: the second is made of characters 8 to 11, a hyphen, and 12 to
  // 15. Eight codes need 64.
  for (std::size_t i = 0; i < CodesOnASheet; ++i)
    codes.push_back(digits.substr(8 * i, 4) + "-" + digits.substr(8 * i + 4, 4));
  return codes;
}

// True as long as he has left at least one code of the sheet unused.
bool HasCodeForToday(const Player& player) {
  return std::ranges::any_of(PrintedCodes(player.Server()), [&](const std::string& code) {
    return !player.Server().database.First("SELECT 1 FROM used_codes WHERE player = ? AND code = ?",
                                           {player.uid, Plain(code)});
  });
}

// Asks whether anybody has used the welcome code, not a certain player. After the first use on
// this server it is no longer suggested.
std::string PrefillCode(GameServer& server) {
  return server.database.First("SELECT 1 FROM used_codes WHERE code = ?", {Welcome}) ? "" : Welcome;
}

// Derived from the master key, so it needn't be stored and changes only with the key.
std::string ScannerToken(const GameServer& server) {
  return "Token " + Fingerprint(server.MasterKey() + "/scanner").substr(0, 43);
}

void AddCodes(GameServer& server) {
  server.database.Tables("codes", {R"(
      CREATE TABLE used_codes (player TEXT REFERENCES players ON DELETE CASCADE, code TEXT, PRIMARY KEY (player, code)) STRICT;
      CREATE TABLE code_printer (secret TEXT NOT NULL) STRICT)"});
  // Runs at each start but inserts only into an empty table, so codes already printed stay valid.
  server.database.Run("INSERT INTO code_printer SELECT ? WHERE NOT EXISTS (SELECT 1 FROM code_printer)",
                      {RandomText(40)});
  server.events.On<GuestMerged>([&server](const GuestMerged& event) {
    // A code that both have used would break the primary key, so that row is left with the guest.
    server.database.Run("UPDATE OR IGNORE used_codes SET player = ? WHERE player = ?",
                        {event.player.uid, event.guest.uid});
    const CodeBonus guest{event.guest}, own{event.player};
    // The counts aren't added up; the higher one wins. A guest with 4 raises a player from 2 to 4,
    // but one with 2 changes nothing for a player with 4. A bonus that the player has unlocked
    // himself is left alone.
    if (own.IsUnlocked() || guest.Entered() <= own.Entered()) return;
    event.player.SetFact("codes_entered", guest.Entered());
    // Goes along with the count, so that both describe the same progress.
    event.player.SetFact("bought/bonus_card", event.guest.Fact("bought/bonus_card"));
  });
  server.On("Code.Redeem", Redeem);
  server.On("Code.Scan", [](Call&) {});
  server.On("EnterCodesBonus.Summary", Summary);
  server.web.On("/ocr/", [&server](const WebCall& call) -> WebReply {
    if (call.headers.Get("authorization") != ScannerToken(server)) return {401, "", "text/plain", {}};
    return {200, Json::Write(PrintedCodes(server))};
  });
}

}  // namespace Backend
