/*
 * Writes a restriction out as lines of text, one for each limit that is set, in the order of the
 * `add` calls below. If nothing in it is relevant, a single line says so, and the list isn't
 * empty.
 */
#include "core/localizers/PlayerRestrictionLocalizer.h"

namespace Core::Localizers {

List<std::string> PlayerRestrictionLocalizer::LocalizeRestrictions(
    const Models::Restriction& restriction) const {
  if (!restriction.IsRelevant()) return {babel->Get("restrictions.no_restrictions")};

  List<std::string> lines;
  // `text` is a function so that a value is only formatted when its limit is set. The getters
  // passed to `number`, `money` and `kinds` run in either case.
  const auto add = [&](bool isWanted, const char* name, const char* argument, auto&& text) {
    if (isWanted) lines.Add(babel->Get(std::string("restrictions.") + name, argument, text()));
  };
  const auto number = [this](int value) { return [this, value] { return types->HumanNumber(value); }; };
  // Values are in tenths: 125 is written as 12.5.
  const auto money = [this](int value) { return [this, value] { return types->TransferValue(value); }; };
  const auto kinds = [this](const std::vector<std::string>& words) {
    // Holds the words by reference. That works because `add` calls it within the same statement;
    // kept for later, it could outlive them.
    return [this, &words] {
      return List(words)
          .ConvertAll([this](const std::string& word) { return types->SubType(word); })
          .Join(", ");
    };
  };

  const auto& r = restriction;
  add(r.HasMinElo(), "min_elo", "elo", number(r.min_elo()));
  add(r.HasMaxElo(), "max_elo", "elo", number(r.max_elo()));
  add(r.HasMaxCardSum(), "max_card_sum", "sum", number(r.max_card_sum()));
  add(r.HasMinCardSum(), "min_card_sum", "sum", number(r.min_card_sum()));
  add(r.HasMaxTransferValueSum(), "max_transfer_value_sum", "sum", money(r.max_transfer_value_sum()));
  add(r.HasMinTransferValueSum(), "min_transfer_value_sum", "sum", money(r.min_transfer_value_sum()));
  add(r.HasAllowedCardSubTypes(), "allowed_card_sub_types", "types", kinds(r.allowed_card_sub_types()));
  add(r.HasDeniedCardSubTypes(), "denied_card_sub_types", "types", kinds(r.denied_card_sub_types()));
  // This text comes with the restriction and is shown as it is, without a key.
  if (r.HasDescription()) lines.Add(r.description());
  add(r.HasAllowedCardEditions(), "allowed_card_editions", "editions", kinds(r.allowed_card_editions()));
  add(r.HasDeniedCardEditions(), "denied_card_editions", "editions", kinds(r.denied_card_editions()));
  // Plain digits, without the formatting of `HumanNumber`.
  add(r.HasNumDifferentTeams(), "num_different_teams", "num",
      [&] { return std::to_string(r.num_different_teams()); });
  return lines;
}

}  // namespace Core::Localizers
