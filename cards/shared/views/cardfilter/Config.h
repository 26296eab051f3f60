/*
 * Holds the words and the comparers for ordering and filtering cards. The strings in OrderType tie
 * the two together: the same key picks a comparer in SortByMap and completes the translation key
 * in OrderTypeLabel. ICardFilterLocalizer builds the translation keys and leaves the lookup to
 * three virtual methods, which CardFilterLocalizer answers from the translations, the type
 * localizer and the card repository.
 */
#pragma once

#include <string>

#include "core/localizers/ITypeLocalizer.h"
#include "core/models/filters/cards/CardComparers.h"
#include "core/services/ICardRepository.h"
#include "engine/inject/Injected.h"
#include "framework/i18n/IBabel.h"

// The words by which cards are ordered and filtered.
namespace Shared::Views::CardFilter {

using Comparer = Qel::Collections::IComparer<Core::Models::Card>;

namespace Config {

struct OrderType {
  // CardNumber has to stay equal to State::DefaultOrder, which spells the same key out by itself.
  static constexpr const char *CardNumber = "card_number", *AttackValue = "type_A",
                              *GameControlValue = "type_G", *DefenseValue = "type_D",
                              *TotalCardSumValue = "type_T", *TransferValue = "transfer_value";
};

// The comparers are static because the map holds only their addresses, which must stay valid for
// as long as the map is used. A new order needs an entry here as well as a translation.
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

// The public methods only put keys together, so another implementation has to supply just the
// three pure virtual ones.
class ICardFilterLocalizer {
 public:
  virtual ~ICardFilterLocalizer() = default;
  std::string OrderTypeTitle() const { return Text("card_filter.order.title"); }
  std::string SubTypeTitle() const { return Text("card_filter.type.title"); }
  std::string GroupTitle() const { return Text("card_filter.team.title"); }
  std::string CardEditionTitle() const { return Text("card_filter.edition.title"); }
  std::string CardCollectionTitle() const { return Text("card_filter.collection.title"); }
  // The title's key says "rareness", while the options are looked up under "type.card_category.".
  std::string CardCategoryTitle() const { return Text("card_filter.rareness.title"); }
  // Has a key of its own, since GroupLabel takes its argument for a team's uid.
  std::string AllGroupsLabel() const { return Text("card_filter.team.all"); }
  // Here and in the three methods below "all" is passed like an ordinary uid, so it needs a
  // translation beside the real ones, such as "type.edition.all".
  std::string AllSubTypesLabel() const { return SubTypeLabel("all"); }
  std::string AllCardEditionsLabel() const { return CardEditionLabel("all"); }
  std::string AllCardCollectionsLabel() const { return CardCollectionLabel("all"); }
  std::string AllCardCategoriesLabel() const { return CardCategoryLabel("all"); }
  std::string OrderTypeLabel(const std::string& orderType) const {
    // "type_A" becomes "card_filter.order.type_A".
    return Text("card_filter.order." + orderType);
  }
  std::string CardEditionLabel(const std::string& uid) const { return Text("type.edition." + uid); }
  std::string CardCollectionLabel(const std::string& uid) const { return Text("type.collection." + uid); }
  std::string CardCategoryLabel(const std::string& category) const {
    return Text("type.card_category." + category);
  }
  virtual std::string GroupLabel(const std::string& groupUid) const = 0;  // the club's name, or else its uid
  virtual std::string SubTypeLabel(const std::string& subType) const = 0;

 private:
  virtual std::string Text(const std::string& key) const = 0;
};

// Its overrides are private, so they are reached through the interface.
class CardFilterLocalizer : public ICardFilterLocalizer, public Injectable {
  std::string GroupLabel(const std::string& groupUid) const override {
    // A uid that the repository doesn't know gives no team, and the label is then the uid itself.
    const auto team = CardRepo->GetTeam(groupUid);
    return team ? team->label() : groupUid;
  }
  // Leaves the choice of the translation key to the type localizer, unlike editions and
  // collections, whose keys are built above.
  std::string SubTypeLabel(const std::string& subType) const override {
    return TypeLocalizer->SubType(subType);
  }
  std::string Text(const std::string& key) const override { return Babel->Get(key); }

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<Core::Services::ICardRepository> CardRepo{this};
};

}  // namespace Shared::Views::CardFilter
