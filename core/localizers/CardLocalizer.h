#pragma once

#include <string>

#include "core/services/ICardRepository.h"
#include "engine/inject/Injected.h"
#include "framework/i18n/IBabel.h"

namespace Core::Localizers {

class ICardLocalizer {
 public:
  virtual ~ICardLocalizer() = default;
  virtual std::string Label(const Models::Card* card) const = 0;  // its name; empty for no card
  virtual std::string Label(int cardId) const = 0;
  virtual std::string EngineObjectName(const Models::Card* card) const = 0;  // of the object that shows it
};

// A card's name is the text of its own key, else that of its id, else the catalogue's.
class CardLocalizer : public ICardLocalizer, public Injectable {
 public:
  std::string Label(const Models::Card* card) const override;
  std::string Label(int cardId) const override { return Label(cards->Get(cardId).get()); }
  std::string EngineObjectName(const Models::Card* card) const override;

 private:
  Injected<Services::ICardRepository> cards{this};
  Injected<Qel::I18n::IBabel> babel{this};
};

}  // namespace Core::Localizers
