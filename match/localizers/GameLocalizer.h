#pragma once

#include <string>

#include "match/models/Evaluation.h"

class Injector;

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
  virtual std::string BusyInfo(const std::string& type) const = 0;  // empty for an empty type
  virtual std::string PublicChat(int message) const = 0;
  virtual std::string PickOpponentCardTitle(const std::string& type) const = 0;
  virtual std::string PickOpponentCardInfo(const std::string& type) const = 0;
};

void Bind(Injector& injector);

}  // namespace Match::Localizers
