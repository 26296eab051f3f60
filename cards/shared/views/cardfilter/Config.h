#pragma once

#include <string>

#include "core/models/filters/cards/CardComparers.h"

// The orders in which a player can sort cards.
namespace Shared::Views::CardFilter {

using Comparer = Qel::Collections::IComparer<Core::Models::Card>;

namespace Config {

struct OrderType {
  static constexpr const char *CardNumber = "card_number", *AttackValue = "type_A",
                              *GameControlValue = "type_G", *DefenseValue = "type_D",
                              *TotalCardSumValue = "type_T", *TransferValue = "transfer_value";
};

inline const Dictionary<std::string, const Comparer*>& SortByMap() {
  using namespace Core::Models::Filters::Cards;
  static const TransferValueComparer transferValue;
  static const SortIdComparer number;
  static const AttackValueComparer attack;
  static const DefenseValueComparer defense;
  static const GameControlComparer gameControl;
  static const TotalCardSumComparer total;
  static const Dictionary<std::string, const Comparer*> map{
      {OrderType::TransferValue, &transferValue},  {OrderType::CardNumber, &number},
      {OrderType::AttackValue, &attack},           {OrderType::DefenseValue, &defense},
      {OrderType::GameControlValue, &gameControl}, {OrderType::TotalCardSumValue, &total}};
  return map;
}

}  // namespace Config

}  // namespace Shared::Views::CardFilter
