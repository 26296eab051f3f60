#pragma once

#include "framework/ui/tooltip/TooltipArea.h"
#include "tournament/cups/CupJoinValidator.h"

class Injector;

namespace Tournament::Localizers {

// Whether the player would lose something by leaving this screen for a cup.
bool BlocksJoining(std::string_view section);

class ICupLocalizer {
 public:
  virtual ~ICupLocalizer() = default;
  virtual std::string JoinState(Services::CupJoinState state) const = 0;
  virtual std::string Brand(const std::string& cupBrand) const = 0;
  virtual std::string Players(const Models::Cup& cup) const = 0;  // "5/8"
  virtual Qel::UI::Tooltip::TooltipInfo Info(const Models::Cup& cup) const = 0;
  virtual std::string ClassicCountdownText(int seconds) const = 0;  // -1 = no cup is coming
  virtual std::string EvolutionCountdownText(int seconds) const = 0;
  virtual std::string ShortCountdownText(int seconds, bool showMinutes) const = 0;  // "2:05", "12 min", "1 h"
  // How long before its start a cup opens, in three lengths.
  virtual std::string JoinInfoShort() const = 0;
  virtual std::string JoinInfoMedium() const = 0;
  virtual std::string JoinInfoLong() const = 0;
  virtual std::string JoinBlockedStateBySection(std::string_view currentSection) const = 0;  // or empty
};

void Bind(Injector& injector);

}  // namespace Tournament::Localizers
