/*
 * Writes a list of value changes after a match as text, one line for each change. `ChangesAsList`
 * joins what `Line` makes of the single records; the label comes from the translations, while the
 * difference is computed here from the values before and now.
 */
#pragma once

#include "engine/inject/Injected.h"
#include "framework/i18n/IBabel.h"
#include "match/models/Finished.h"

namespace Match::Localizers {

class IMatchFinishedLocalizer {
 public:
  virtual ~IMatchFinishedLocalizer() = default;
  // One line for each: "Score 5 -> 8 (+3)".
  virtual std::string ChangesAsList(const Models::FinishedPlayerChangeList& changes) const = 0;
};

class MatchFinishedLocalizer : public IMatchFinishedLocalizer, public Injectable {
 public:
  std::string ChangesAsList(const Models::FinishedPlayerChangeList& changes) const override {
    return changes.ConvertAll([this](const auto& change) { return Line(*change); }).Join("\n");
  }

 private:
  std::string Line(const Models::FinishedPlayerChange& change) const {
    const int by = change.now() - change.before();
    // Only a gain needs its sign added, since `to_string` brings the minus: 5 to 8 gives "(+3)", 8
    // to 5 gives "(-3)". An unchanged value gets no brackets.
    const std::string difference = by == 0 ? "" : (by > 0 ? "(+" : "(") + std::to_string(by) + ")";
    return Babel->Get("match.finished.change." + change.type()) + " " + std::to_string(change.before()) +
           " -> " + std::to_string(change.now()) + " " + difference;
  }
  Injected<Qel::I18n::IBabel> Babel{this};
};

}  // namespace Match::Localizers
