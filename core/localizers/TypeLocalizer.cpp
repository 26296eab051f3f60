/*
 * Builds the texts that need more than a plain lookup. Amounts are first formatted by
 * `HumanNumber` and then put into a translated text, so the wording around the number is up to the
 * language. Special cases, such as no rank or no pages, are settled before the lookup.
 */
#include "core/localizers/TypeLocalizer.h"

#include "core/models/CardType.h"

namespace Core::Localizers {

std::string TypeLocalizer::PositionType(std::string_view positionType) const {
  const std::string key = "type.card_back." + std::string(positionType);
  // A position without a text of its own gets the default one.
  return babel->Get(babel->Has(key) ? key : "type.card_back.default");
}

std::string TypeLocalizer::Coins(int amount) const {
  return babel->Get("coin_balance.val", "amount", HumanNumber(amount));
}

std::string TypeLocalizer::Times(int amount) const {
  return babel->Get("type.times", "count", HumanNumber(amount));
}

std::string TypeLocalizer::Amount(int amount) const {
  return babel->Get("type.amount", "amount", HumanNumber(amount));
}

std::string TypeLocalizer::Percentage(int percentage) const {
  return babel->Get("type.percentage", "perc", HumanNumber(percentage));
}

std::string TypeLocalizer::Rank(int rank) const {
  // Zero and negative ranks mean that there is none.
  return rank <= 0 ? "-" : babel->Get("type.rank", "rank", HumanNumber(rank));
}

std::string TypeLocalizer::ComboType(std::string_view comboType) const {
  const bool hasName =
      comboType == Models::CardComboType::Affinity || comboType == Models::CardComboType::Legend;
  // Affinity and legend have their own titles; other combos share the general one.
  return hasName ? Name("lightbox.combo.title_", comboType) : babel->Get("lightbox.combo.title");
}

std::string TypeLocalizer::Pagination(int currentPage, int totalPages) const {
  if (totalPages <= 0) return "";
  // `currentPage` goes in unchecked, even if it is beyond the total.
  return babel->Get("type.page.with_total", "current", currentPage, "total", totalPages);
}

std::string TypeLocalizer::Pagination(int currentPage) const {
  return babel->Get("type.page.without_total", "current", currentPage);
}

std::string TypeLocalizer::TransferValue(int value) const {
  // The cast keeps the tenth: 125 gives 12.5, where dividing integers would give 12.
  return babel->Localize(static_cast<float>(value) / 10, "#,#0.0");
}

}  // namespace Core::Localizers
