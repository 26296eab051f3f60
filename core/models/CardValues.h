#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

namespace Core::Models {

// The letters that name a card's values.
struct CardValueType {
  static constexpr std::string_view ATTACK = "A";
  static constexpr std::string_view STAR_RATING = "S";
  static constexpr std::string_view DEFENSE = "D";
  static constexpr std::string_view GAME_CONTROL = "G";
  static constexpr std::string_view TOTAL_SUM = "T";
};

// What a card is worth. Every array of values, in the catalogue and in messages, lists them in this order.
struct CardValues {
  int Defense = 0;
  int StarRating = 0;
  int Attack = 0;
  int GameControl = 0;
  int TotalSum = 0;

  CardValues() = default;
  CardValues(int defense, int starRating, int attack, int gameControl, int totalSum);
  explicit CardValues(std::span<const int> values);  // missing ones are 0, a sixth and later ones are ignored

  static const CardValues Empty;

  bool IsEmpty() const { return *this == Empty; }
  int ForType(std::string_view letter) const;  // 0 for any other letter
  std::string ToString() const;
  bool operator==(const CardValues&) const = default;
};

}  // namespace Core::Models

template <>
struct std::hash<Core::Models::CardValues> {
  std::size_t operator()(const Core::Models::CardValues& values) const noexcept;
};
