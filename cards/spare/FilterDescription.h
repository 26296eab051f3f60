/*
 * Holds the player's choice of card filters and sort order as named values in an event model. The
 * typed getters and setters share the string keys, and Reset and IsDefault share the defaults. A
 * new criterion therefore needs an entry in all of these places, or it would survive a reset or go
 * unnoticed by IsDefault.
 */
#pragma once

#include "cards/shared/views/cardfilter/Config.h"
#include "framework/models/EventModel.h"

namespace Shared::Views::CardFilter {

namespace Config {

struct Defaults {
  static constexpr const char *CardType = "", *Position = "ANY", *Group = "", *Edition = "", *Collection = "",
                              *Category = "";
  // A function, unlike the constants above, because the comparer is looked up in a map at run
  // time.
  static const Comparer* OrderBy() { return SortByMap().At(OrderType::CardNumber); }
};

}  // namespace Config

// One choice for each criterion. Every change raises the model's signal.
class FilterDescription : public Qel::Models::EventModel {
  using Defaults = Config::Defaults;

 public:
  // Fills in every value at once, so that OrderBy, which is read without a fallback, has one from
  // the start.
  FilterDescription() { Reset(); }

  std::string CardType() const { return Val("CardType", ""); }
  const Comparer* OrderBy() const { return Get<const Comparer*>("OrderBy"); }
  std::string Position() const { return Val("Position", ""); }
  std::string GroupUid() const { return Val("GroupUid", ""); }
  std::string Edition() const { return Val("Edition", ""); }
  std::string Collection() const { return Val("Collection", ""); }
  std::string Category() const { return Val("Category", ""); }
  void SetCardType(const std::string& value) { Set("CardType", value); }
  void SetOrderBy(const Comparer* value) { Set("OrderBy", Value::Of(value)); }
  void SetPosition(const std::string& value) { Set("Position", value); }
  void SetGroupUid(const std::string& value) { Set("GroupUid", value); }
  void SetEdition(const std::string& value) { Set("Edition", value); }
  void SetCollection(const std::string& value) { Set("Collection", value); }
  void SetCategory(const std::string& value) { Set("Category", value); }

  // Goes through the setters one by one, not as a single update.
  void Reset() {
    SetCardType(Defaults::CardType);
    SetOrderBy(Defaults::OrderBy());
    SetPosition(Defaults::Position);
    SetGroupUid(Defaults::Group);
    SetEdition(Defaults::Edition);
    SetCollection(Defaults::Collection);
    SetCategory(Defaults::Category);
  }
  bool IsDefault() const {
    // The texts are compared by content, the comparer by address: another object that sorts in the
    // same way doesn't count as the default.
    return CardType() == Defaults::CardType && OrderBy() == Defaults::OrderBy() &&
           Position() == Defaults::Position && GroupUid() == Defaults::Group &&
           Edition() == Defaults::Edition && Collection() == Defaults::Collection &&
           Category() == Defaults::Category;
  }
};

}  // namespace Shared::Views::CardFilter
