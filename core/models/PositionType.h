/*
 * Names the position letters, groups them, and tells from a slot's number which letter it has.
 */
#pragma once

#include <algorithm>
#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace Core::Models {

// The letters of positions: those that a card can play on, and those of a line-up's slots.
struct PositionType {
  static constexpr std::string_view ATTACK = "F";
  static constexpr std::string_view DEFENSE = "D";
  static constexpr std::string_view MIDFIELD = "M";
  static constexpr std::string_view GOAL = "G";
  static constexpr std::string_view SUBSITUTION = "S";
  static constexpr std::string_view ANY = "ANY";
  static constexpr std::array FieldTypes{ATTACK, MIDFIELD, DEFENSE};
  static constexpr std::array ActiveTypes{ATTACK, MIDFIELD, DEFENSE, GOAL};

  // Compares whole strings. ANY is no wildcard here: a list with only "ANY" doesn't include "F".
  static bool Includes(const std::vector<std::string>& types, std::string_view testling) {
    return std::find(types.begin(), types.end(), testling) != types.end();
  }
  // Slot 0 is the goal, 1 to 5 are defense, 6 to 10 midfield and 11 to 15 attack. Any other
  // number, such as -1 or 16, is the bench.
  static constexpr std::string_view FromSlotNumber(int slot) {
    if (slot < 0 || slot > 15) return SUBSITUTION;
    if (slot == 0) return GOAL;
    return slot <= 5 ? DEFENSE : slot <= 10 ? MIDFIELD : ATTACK;
  }
};

}  // namespace Core::Models
