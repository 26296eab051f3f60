/*
 * Reads, prints and hashes the five card values through two parallel tables, one of member
 * pointers and one of letters. The same place in both tables means the same value, so a change of
 * order in one has to be made in the other.
 */
#include "core/models/CardValues.h"

namespace Core::Models {

namespace {

// Follows the order of incoming arrays: {70, 2, 65} sets Defense to 70, StarRating to 2 and Attack
// to 65.
constexpr int CardValues::* Order[] = {&CardValues::Defense, &CardValues::StarRating, &CardValues::Attack,
                                       &CardValues::GameControl, &CardValues::TotalSum};
constexpr std::string_view Letters = "DSAGT";

}  // namespace

const CardValues CardValues::Empty;

CardValues::CardValues(int defense, int starRating, int attack, int gameControl, int totalSum)
    : Defense(defense),
      StarRating(starRating),
      Attack(attack),
      GameControl(gameControl),
      TotalSum(totalSum) {}

CardValues::CardValues(std::span<const int> values) {
  for (std::size_t i = 0; i < values.size() && i < std::size(Order); ++i) this->*Order[i] = values[i];
}

int CardValues::ForType(std::string_view letter) const {
  // Without the length test, find would put an empty text at place 0 and answer with Defense. "G"
  // is at 3 and gives GameControl.
  const auto place = letter.size() == 1 ? Letters.find(letter) : std::string_view::npos;
  return place == std::string_view::npos ? 0 : this->*Order[place];
}

std::string CardValues::ToString() const {
  std::string text = "<CardValue";
  for (std::size_t i = 0; i < std::size(Order); ++i) {
    text += ' ';
    text += Letters[i];
    text += '=' + std::to_string(this->*Order[i]);
  }
  return text + '>';
}

}  // namespace Core::Models

std::size_t std::hash<Core::Models::CardValues>::operator()(
    const Core::Models::CardValues& values) const noexcept {
  std::size_t hash = 17;
  for (const auto value : Core::Models::Order) hash = hash * 31 + static_cast<std::size_t>(values.*value);
  return hash;
}
