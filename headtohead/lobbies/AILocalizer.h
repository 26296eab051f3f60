/*
 * Finds the title and description of an AI opponent by building a translation key from its id and
 * asking IBabel for the text.
 */
#pragma once

#include "engine/inject/Injected.h"
#include "framework/i18n/IBabel.h"
#include "headtohead/lobbies/models/AI.h"

namespace Lobbies::Localizers {

class IAILocalizer {
 public:
  virtual ~IAILocalizer() = default;
  virtual std::string TitleLabel(const Models::AI& ai) const = 0;
  virtual std::string DescriptionLabel(const Models::AI& ai) const = 0;
};

class AILocalizer : public Service, public IAILocalizer {
 public:
  std::string TitleLabel(const Models::AI& ai) const override { return Text(ai, "label"); }
  std::string DescriptionLabel(const Models::AI& ai) const override { return Text(ai, "description"); }

 private:
  // For an ai_uid of "x", the title's key is "match.create_vs_ai.ais.x.label"; the description's
  // ends in ".description".
  std::string Text(const Models::AI& ai, const char* what) const {
    return Babel->Get("match.create_vs_ai.ais." + ai.ai_uid() + "." + what);
  }
  Injected<Qel::I18n::IBabel> Babel{this};
};

}  // namespace Lobbies::Localizers
