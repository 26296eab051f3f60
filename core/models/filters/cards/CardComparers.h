/*
 * Gives sorting code such as an `OrderFilter` a negative, zero or positive result for two cards;
 * the comparers that look at values fall back on the sort ids, so two cards count as equal only if
 * those are equal too.
 */
#pragma once

#include "base/collections/IComparer.h"
#include "core/models/Card.h"

namespace Core::Models::Filters::Cards {

// The album's order.
class SortIdComparer : public Qel::Collections::IComparer<Card> {
 public:
  int Compare(const Card& x, const Card& y) const override {
    // Sort ids 7 and 3 give 1 - 0 = 1, and 3 and 7 give 0 - 1 = -1, without subtracting the ids
    // themselves.
    return (x.sort_id() > y.sort_id()) - (x.sort_id() < y.sort_id());
  }
};

// Cards with higher values first, by the first value in which they differ; then the album's order.
template <int CardValues::*... Values>
class ValueComparer : public SortIdComparer {
 public:
  int Compare(const Card& x, const Card& y) const override {
    // The order of the template arguments is the order of importance: with Attack 80 against 75
    // the first card wins with -1, and TotalSum isn't looked at.
    for (const auto value : {Values...}) {
      const int one = x.card_values().*value, other = y.card_values().*value;
      if (one != other) return one > other ? -1 : 1;
    }
    return SortIdComparer::Compare(x, y);
  }
};

using AttackValueComparer = ValueComparer<&CardValues::Attack, &CardValues::TotalSum>;
using DefenseValueComparer = ValueComparer<&CardValues::Defense, &CardValues::TotalSum>;
using GameControlComparer = ValueComparer<&CardValues::GameControl, &CardValues::TotalSum>;
using TotalCardSumComparer = ValueComparer<&CardValues::TotalSum>;

class TransferValueComparer : public SortIdComparer {
 public:
  int Compare(const Card& x, const Card& y) const override {
    const int one = x.transfer_value(), other = y.transfer_value();
    return one == other ? SortIdComparer::Compare(x, y) : one > other ? -1 : 1;
  }
};

}  // namespace Core::Models::Filters::Cards
