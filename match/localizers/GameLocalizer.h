#pragma once

#include <string>

#include "core/localizers/ITypeLocalizer.h"
#include "engine/inject/Injected.h"
#include "framework/i18n/IBabel.h"
#include "match/models/Evaluation.h"

namespace Match::Localizers {

enum class SubstituteStep { None, Out, In, To, Spent };

// The texts of a classic match. `restricted` is the letter that must be played, or empty.
class IGameLocalizer {
 public:
  virtual ~IGameLocalizer() = default;
  virtual std::string AdditionalTitle(const std::string& type) const = 0;  // of an add-on, offered or chosen
  virtual std::string AdditionalInfo(const std::string& type) const = 0;
  virtual std::string TacticalFoulInfo(const Models::RegularEvalResult& result, int lead) const = 0;
  virtual std::string TeamScore(int score) const = 0;
  virtual std::string SubstituteInfo(SubstituteStep step) const = 0;
  virtual std::string PickCardInfo(const std::string& restricted) const = 0;
  virtual std::string PickAodInfo(const std::string& restricted, const std::string& missingAddon) const = 0;
  virtual std::string PickPenaltyShooterInfo() const = 0;
  virtual std::string SubstituteTitle() const = 0;
  virtual std::string PickCardTitle() const = 0;
  virtual std::string PickAodTitle() const = 0;
  virtual std::string PickPenaltyShooterTitle() const = 0;
  virtual std::string BusyInfo(const std::string& type) const = 0;  // empty for no type: he isn't busy
  virtual std::string PublicChat(int message) const = 0;
  virtual std::string PickOpponentCardTitle(const std::string& type) const = 0;
  virtual std::string PickOpponentCardInfo(const std::string& type) const = 0;
};

class GameLocalizer : public IGameLocalizer, public Injectable {
 public:
  std::string AdditionalTitle(const std::string& type) const override { return Addon(type + ".title"); }
  std::string AdditionalInfo(const std::string& type) const override { return Addon(type + ".info"); }
  std::string TacticalFoulInfo(const Models::RegularEvalResult& result, int lead) const override;
  std::string TeamScore(int score) const override { return std::to_string(score); }
  std::string SubstituteInfo(SubstituteStep step) const override;
  std::string PickCardInfo(const std::string& restricted) const override {
    return Info("pick_card", restricted);
  }
  std::string PickAodInfo(const std::string& restricted, const std::string& missingAddon) const override;
  std::string PickPenaltyShooterInfo() const override { return Action("pick_penalty_shooter.info"); }
  std::string SubstituteTitle() const override { return Action("pick_sub.title"); }
  std::string PickCardTitle() const override { return Action("pick_card.title"); }
  std::string PickAodTitle() const override { return Action("pick_aod.title"); }
  std::string PickPenaltyShooterTitle() const override { return Action("pick_penalty_shooter.title"); }
  std::string BusyInfo(const std::string& type) const override;
  std::string PublicChat(int message) const override;
  std::string PickOpponentCardTitle(const std::string& type) const override {
    return Opponent(type + ".title");
  }
  std::string PickOpponentCardInfo(const std::string& type) const override {
    return Opponent(type + ".info");
  }

 private:
  std::string Addon(const std::string& key) const;
  std::string Action(const std::string& key) const;
  std::string Opponent(const std::string& key) const;
  std::string Info(const std::string& action, const std::string& restricted) const;

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

}  // namespace Match::Localizers
