/*
 * Turns line-up data into the texts that the player reads. Fixed texts come from the translations
 * by key, numbers are formatted by the type localizer, and the card limit comes from the game's
 * configuration. The class keeps no texts of its own: every call looks them up again. Two small
 * helpers supply the default name and the tooltips for the public methods.
 */
#pragma once

#include "collection/lineups/Models.h"
#include "core/controllers/RealtimeControllers.h"
#include "core/localizers/ITypeLocalizer.h"
#include "framework/i18n/IBabel.h"
#include "framework/ui/tooltip/TooltipArea.h"

namespace Lineups::Localizers {

// Listed and edited line-ups are separate model types, so the label and the sums have an overload
// for each.
class ILineupLocalizer {
 public:
  using Hint = std::shared_ptr<Qel::UI::Tooltip::TooltipInfo>;

  virtual ~ILineupLocalizer() = default;
  virtual std::string ManageLineupsInfo() const = 0;
  virtual std::string DeleteLineupQuestion() const = 0;
  virtual std::string Label(const Models::Lineup& lineup) const = 0;
  // Without the fallback, an unnamed line-up gives an empty text instead of the default name.
  virtual std::string Label(const Models::EditLineup& lineup, bool useFallback) const = 0;
  virtual std::string LineupCardSum(const Models::Lineup& lineup) const = 0;
  virtual std::string LineupCardSum(const Models::EditLineup& lineup) const = 0;
  virtual std::string LineupTransferValueSum(const Models::Lineup& lineup) const = 0;
  virtual std::string LineupTransferValueSum(const Models::EditLineup& lineup) const = 0;
  virtual std::string FieldCards(const Models::EditLineup& lineup) const = 0;
  virtual std::string AddonCardTitle(const std::string& type) const = 0;
  virtual std::string AddonCardInfo(const std::string& type) const = 0;
  virtual std::string AutocompleteOption(int maxCardSum) const = 0;
  virtual std::string AutocompleteOptionUnrestricted() const = 0;
  virtual std::string PlayerPosition(const std::string& letter) const = 0;  // empty for an unknown one
  virtual Hint ActiveLineupHint() const = 0;
  virtual Hint CardSumHint() const = 0;
  virtual Hint TransferValueSumHint() const = 0;
};

// The overrides are private, so callers reach them through the interface.
class LineupLocalizer : public Injectable, public ILineupLocalizer {
  std::string ManageLineupsInfo() const override {
    // The limit is read from the configuration on each call and put in place of "max" in the text.
    return Babel->Get("lineups.info", "max", GameConfigController->Config().max_lineups());
  }
  std::string DeleteLineupQuestion() const override { return Babel->Get("lineups.confirm_delete"); }
  std::string Label(const Models::Lineup& lineup) const override { return OrDefault(lineup.label()); }
  std::string Label(const Models::EditLineup& lineup, bool useFallback) const override {
    return useFallback ? OrDefault(lineup.label()) : lineup.label();
  }
  std::string LineupCardSum(const Models::Lineup& lineup) const override {
    return TypeLocalizer->HumanNumber(lineup.card_sum());
  }
  std::string LineupCardSum(const Models::EditLineup& lineup) const override {
    return TypeLocalizer->HumanNumber(lineup.card_sum());
  }
  std::string LineupTransferValueSum(const Models::Lineup& lineup) const override {
    return TypeLocalizer->HumanNumber(lineup.transfer_value_sum());
  }
  std::string LineupTransferValueSum(const Models::EditLineup& lineup) const override {
    return TypeLocalizer->TransferValue(lineup.transfer_value_sum());
  }
  std::string FieldCards(const Models::EditLineup& lineup) const override {
    // Counts the cards in the field slots alone, and compares them with the number of field cards,
    // not with that of the whole line-up.
    return Babel->Get("edit_lineup.cards_on_field", "amount", lineup.NumberOfCardsInFieldSlots(), "max",
                      AppConfig::Lineup::NumberOfFieldCards);
  }
  std::string AddonCardTitle(const std::string& type) const override {
    // The type becomes part of the key: "x" leads to "edit_lineup.addon.x.title". A new type
    // therefore needs a title and an info text in the translations.
    return Babel->Get("edit_lineup.addon." + type + ".title");
  }
  std::string AddonCardInfo(const std::string& type) const override {
    return Babel->Get("edit_lineup.addon." + type + ".info");
  }
  std::string AutocompleteOption(int maxCardSum) const override {
    // The sum is formatted first, so the translation receives a finished text as its "value".
    return Babel->Get("edit_lineup.autocomplete.max_cardsum.val", "value",
                      TypeLocalizer->HumanNumber(maxCardSum));
  }
  std::string AutocompleteOptionUnrestricted() const override {
    return Babel->Get("edit_lineup.autocomplete.max_cardsum.none");
  }
  std::string PlayerPosition(const std::string& letter) const override {
    // The letter has to match exactly. "D" leads to "card_picker.player_type.defender", while "d"
    // or an empty text matches nothing and gives an empty result.
    constexpr std::pair<const char*, const char*> Players[] = {
        {"D", "defender"}, {"M", "midfielder"}, {"G", "goalkeeper"}, {"F", "attacker"}, {"S", "substitute"}};
    for (const auto& [known, player] : Players)
      if (letter == known) return Babel->Get(std::string("card_picker.player_type.") + player);
    return "";
  }
  // The description of this hint ends in ".desc" and that of the other two in ".info", which is
  // why the ending is passed along.
  Hint ActiveLineupHint() const override { return HintOf("lineups.tip.active", ".desc"); }
  Hint CardSumHint() const override { return HintOf("edit_lineup.cardsum.tip", ".info"); }
  Hint TransferValueSumHint() const override { return HintOf("edit_lineup.transfer_value_sum.tip", ".info"); }

  std::string OrDefault(const std::string& label) const {
    // Only an empty label counts as unnamed; one made of spaces is returned unchanged.
    return label.empty() ? Babel->Get("lineups.default_name") : label;
  }
  // Joins the key with both endings. For the active line-up this reads "lineups.tip.active.title"
  // and "lineups.tip.active.desc". Each call makes a new tooltip object, so callers don't share
  // one.
  Hint HintOf(const std::string& key, const char* description) const {
    // `Hint` is a shared pointer, and its `element_type` names the tooltip type that it points to.
    return std::make_shared<Hint::element_type>(
        Hint::element_type{Babel->Get(key + ".title"), Babel->Get(key + description)});
  }

  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

}  // namespace Lineups::Localizers
