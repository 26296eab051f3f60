#pragma once

#include "core/localizers/ITypeLocalizer.h"
#include "core/models/GameConfig.h"
#include "core/services/HostServices.h"
#include "engine/inject/Injected.h"
#include "framework/i18n/IBabel.h"
#include "social/rankings/Models.h"

namespace Rankings::Localizers {

class IRankingLocalizer {
 public:
  // The figures of the world that the player is in. All are empty when the server has sent none of that mode.
  struct Figures {
    std::string matchesWon, matchesDraw, matchesLost, cupsFirst, cupsSecond, cupScore, xp;
  };

  virtual ~IRankingLocalizer() = default;
  virtual std::string RankingTypeLabel(const std::string& type) const = 0;  // an unknown type as it is
  virtual std::string Rank(const Models::Ranking& ranking) const = 0;
  virtual std::string RankingCompletionTitle(const std::string& collection) const = 0;
  // The date on which the player has completed the collection, else how much of it he has, in percent.
  virtual std::string RankingCompletionLabel(const Models::Ranking& ranking,
                                             const std::string& collection) const = 0;
  virtual Figures RankingFigures(const Models::Ranking& ranking) const = 0;
};

class RankingLocalizer : public Service, public IRankingLocalizer {
  std::string RankingTypeLabel(const std::string& type) const override;
  std::string Rank(const Models::Ranking& ranking) const override;
  std::string RankingCompletionTitle(const std::string& collection) const override;
  std::string RankingCompletionLabel(const Models::Ranking& ranking,
                                     const std::string& collection) const override;
  Figures RankingFigures(const Models::Ranking& ranking) const override;

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<Core::Services::IWorldResolver> WorldResolver{this};
};

// Why a percentage may fall although the player has lost no card.
class IRankingCompletionLocalizer {
 public:
  virtual ~IRankingCompletionLocalizer() = default;
  virtual std::string Localize(const Core::Models::GameConfig& config) const = 0;
};

class RankingCompletionLocalizer : public Service, public IRankingCompletionLocalizer {
  std::string Localize(const Core::Models::GameConfig& config) const override;
  Injected<Qel::I18n::IBabel> Babel{this};
};

}  // namespace Rankings::Localizers
