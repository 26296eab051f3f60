#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

// What the rules need to know about cards, as plain numbers, because each move of the computer reads hundreds of them.
namespace Backend::Rules {

inline constexpr int NoCard = -1;

// 0 is the goal, 1 to 5 defence, 6 to 10 midfield, 11 to 15 attack, and the rest the bench.
inline constexpr int FieldSlots = 16, SlotCount = 21;
enum Line { Goal, Defence, Midfield, Attack, Bench };
constexpr Line LineOf(int slot) { return static_cast<Line>((slot + 4) / 5); }
constexpr int FirstSlot(Line line) { return line == Goal ? 0 : 5 * line - 4; }
constexpr int EndSlot(Line line) { return 5 * line + 1; }

enum class Letter { A, G, D };
inline constexpr Letter Letters[] = {Letter::A, Letter::G, Letter::D};
constexpr Letter AnswerTo(Letter letter) { return static_cast<Letter>(2 - static_cast<int>(letter)); }

struct Values {
  int defence = 0, stars = 0, attack = 0, control = 0;

  int Total() const { return defence + stars + attack + control; }
  int For(Letter letter) const {
    return letter == Letter::A ? attack : letter == Letter::G ? control : defence;
  }
  std::vector<int> List() const { return {defence, stars, attack, control, Total()}; }  // as in messages
  Values operator+(const Values& other) const {
    return {defence + other.defence, stars + other.stars, attack + other.attack, control + other.control};
  }
  bool operator==(const Values&) const = default;
};

struct Facts {
  int id = NoCard;
  std::string_view type, subType, edition;
  int club = -1;  // index in `Catalogue::Clubs`
  Values values;
  int transferValue = 0;
  std::vector<Line> lines;  // in which a player can play, his main one first
  int slotBonus[SlotCount] = {};
  int partner = NoCard;
  Values comboBonus;
  std::string_view comboType;
  std::uint32_t strike = 0, saves = 0;  // a bit for each cell of the goal

  bool IsPlayer() const { return !lines.empty(); }
  bool Fits(int slot) const;
};

// A number that isn't a card gets empty facts: no type, no values, and no slot where it fits.
const Facts& FactsOf(int card);
const std::vector<const Facts*>& AllPlayers();

}  // namespace Backend::Rules
