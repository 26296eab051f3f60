#pragma once

#include <string>
#include <vector>

#include "backend/catalogue/Cards.h"
#include "backend/club/Player.h"
#include "base/Random.h"

namespace Backend {

struct Pack {
  const char* type;
  int card;  // represents the pack
  int size;
  CardFrame atLeast;  // the lowest frame of its best card
};
inline constexpr Pack BasicPack{"basic", 13000, 5, CardFrame::Paper},
    StandardPack{"standard", 13001, 6, CardFrame::Silver}, PremiumPack{"premium", 13002, 8, CardFrame::Gold},
    StarterPack{"starter", 13003, 24, CardFrame::Paper};

// The player gets the cards at once, and sees them when he is free.
void OpenPack(const Player& player, const Pack& pack);
void OpenBoughtPack(const Player& player, const Pack& pack);  // also sets the fact "bought_pack"
std::vector<int> DrawPack(Random& random, const Pack& pack);
ValueList ShownCards(const std::vector<int>& cards, const Granted& granted);  // as messages describe them
const Card& DrawCard(Random& random, CardFrame frame);  // `Paper` includes add-ons and crests

// Every five codes are a cycle. A purchase for money counts as a code.
struct CodeBonus {
  static constexpr int Cycle = 5;
  Player player;
  int Entered() const { return player.Fact("codes_entered").If<int>().value_or(0); }
  bool IsUnlocked() const { return Entered() >= Cycle; }
  bool IsAvailable() const { return player.Fact("bought/bonus_card").IsNull(); }
  void Count() const;
};

std::vector<std::string> PrintedCodes(GameServer& server, int daysAgo = 0);  // the eight codes of that day
bool HasCodeForToday(const Player& player);   // whether he can still redeem one of today's codes
std::string PrefillCode(GameServer& server);  // empty once somebody has used it

// What the clients find in their settings file.
std::string StoreKey(const GameServer& server);
std::string ScannerToken(const GameServer& server);

}  // namespace Backend
