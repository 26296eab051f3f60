#pragma once

#include <array>

#include "core/models/CardValues.h"
#include "framework/models/EventModel.h"

// The choice of attack, defence or game control for a picked card, and of the add-ons that go with it.
namespace Match::Models {

struct AdditionalType {
  static constexpr const char* Combo = "combo";
  static constexpr const char* Modification = "modification";
  static constexpr const char* Bonus = "bonus";
  static constexpr std::array All{Combo, Modification, Bonus};
};

// One kind of add-on that is offered. The id of a card is listed once for each copy.
struct Additional : Qel::Models::Model {
  std::string type() const { return Val("type", ""); }
  bool IsType(std::string_view wanted) const { return type() == wanted; }
  bool required() const { return Val("required", false); }
  const std::vector<int>& possible_card_ids() const { return Get<std::vector<int>>("possible_card_ids"); }
  bool HasPossibleCardIds() const { return !possible_card_ids().empty(); }
};

// All kinds of an offer, in its order.
class Additionals {
 public:
  List<std::shared_ptr<Additional>> Items;

  void Fill(const Qel::Remote::ApiCollection& list);  // adds the kinds behind the present ones
  void Clear() { Items.Clear(); }
  std::shared_ptr<Additional> GetAdditionalForType(std::string_view type) const;  // the first, or none
  bool HasAdditionalForType(std::string_view type) const { return GetAdditionalForType(type) != nullptr; }
  std::shared_ptr<Additional> EnsureAdditionalForType(const std::string& type);  // a new one when it has none
  bool RemoveAdditionalForType(std::string_view type);                           // false when it has none
};

// The server's offer.
struct PickAoDInfo : Qel::Models::Model {
  int card_id() const { return Val("card_id", -1); }
  int slot() const { return Val("slot", -1); }
  std::string restricted_aod() const { return Val("restricted_aod", ""); }
  Additionals additionals;  // of the latest update

  void Update(ApiObject data) override;
  void Clear() override;
};

using PickAdditionals = Dictionary<std::string, int>;  // the chosen card of each type

// The player's answer.
struct PickAoD {
  std::string Aod;
  PickAdditionals Additionals;
};

// What the card would be worth with the add-ons chosen so far.
struct PreviewPickEffectInfo : Qel::Models::EventModel {
  Core::Models::CardValues estimated_effect() const {
    return Core::Models::CardValues(Get<std::vector<int>>("estimated_effect"));
  }
};

}  // namespace Match::Models
