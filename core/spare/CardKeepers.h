/*
 * Narrows lists of models in place. `KeepFilter` goes through a list and asks its `IKeeper` about
 * each entry, so a new criterion needs only a new keeper. The keepers for cards hold the text or
 * slot to compare with and leave most of the judgement to `Card` or `Slot`.
 */
#pragma once

#include <string>

#include "core/models/Slot.h"
#include "core/models/filters/ListFilters.h"

namespace Core::Models::Filters {

template <class T>
class IKeeper {
 public:
  virtual ~IKeeper() = default;
  virtual bool KeepIf(const T& item) const = 0;
};

// Drops entries without a model, too.
template <class T>
class KeepFilter : public IListFilter<T> {
 public:
  explicit KeepFilter(std::shared_ptr<const IKeeper<T>> keeper) : keeper(std::move(keeper)) {}
  void Filter(List<std::shared_ptr<T>>& list) const override {
    // The null test comes first because `KeepIf` takes a reference.
    std::erase_if(list, [this](const auto& item) { return !item || !keeper->KeepIf(*item); });
  }

 private:
  std::shared_ptr<const IKeeper<T>> keeper;
};

}  // namespace Core::Models::Filters

namespace Core::Models::Filters::Cards {

// A test of cards against one text.
template <bool (Card::*Test)(std::string_view) const>
class TextKeeper : public IKeeper<Card> {
 public:
  explicit TextKeeper(std::string text) : text(std::move(text)) {}
  bool KeepIf(const Card& card) const override { return (card.*Test)(text); }

 private:
  std::string text;
};

using CardTypeKeeper = TextKeeper<&Card::IsSubType>;
using CategoryKeeper = TextKeeper<&Card::IsCategory>;
using CollectionKeeper = TextKeeper<&Card::IsCollection>;
using EditionKeeper = TextKeeper<&Card::IsEdition>;
using PositionKeeper = TextKeeper<&Card::HasPosition>;

class TeamKeeper : public IKeeper<Card> {
 public:
  explicit TeamKeeper(std::string teamUid) : teamUid(std::move(teamUid)) {}
  // An exact comparison: an empty `teamUid` keeps only cards whose uid is empty.
  bool KeepIf(const Card& card) const override { return card.team_uid() == teamUid; }

 private:
  std::string teamUid;
};

class SlotKeeper : public IKeeper<Card> {
 public:
  // The slot must not be null. It is shared, not copied, so a later change to it affects the next
  // filtering.
  explicit SlotKeeper(std::shared_ptr<const Slot> slot) : slot(std::move(slot)) {}
  bool KeepIf(const Card& card) const override { return slot->Accepts(&card); }

 private:
  std::shared_ptr<const Slot> slot;
};

}  // namespace Core::Models::Filters::Cards
