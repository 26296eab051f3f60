/*
 * Finds the name that a card shows, and puts its id in front for the engine object.
 */
#include "core/localizers/CardLocalizer.h"

namespace Core::Localizers {

std::string CardLocalizer::Label(const Models::Card* card) const {
  if (!card) return "";
  if (card->HasBabelKey()) return babel->Get(card->babel_key());
  const std::string key = "type.card_label.card_" + std::to_string(card->id());
  return babel->Has(key) ? babel->Get(key) : card->label();
}

std::string CardLocalizer::EngineObjectName(const Models::Card* card) const {
  if (!card) return "<No Card>";
  std::string id = std::to_string(card->id());
  // 42 becomes "000042". The check keeps the unsigned subtraction from wrapping for longer ids.
  if (id.size() < 6) id.insert(0, 6 - id.size(), '0');
  return id + " - " + Label(card);
}

}  // namespace Core::Localizers
