#pragma once

#include "core/controllers/RealtimeControllers.h"
#include "core/localizers/ITypeLocalizer.h"
#include "core/localizers/TimeLocalizer.h"
#include "framework/ui/tooltip/TooltipArea.h"
#include "tournament/cups/CupJoinValidator.h"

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

class CupLocalizer : public ICupLocalizer, public Injectable {
 public:
  std::string JoinState(Services::CupJoinState state) const override;
  std::string Brand(const std::string& cupBrand) const override { return Babel->Get("type.cup." + cupBrand); }
  std::string Players(const Models::Cup& cup) const override;
  Qel::UI::Tooltip::TooltipInfo Info(const Models::Cup& cup) const override;
  std::string ClassicCountdownText(int seconds) const override { return Hint("main_menu.classic.", seconds); }
  std::string EvolutionCountdownText(int seconds) const override {
    return Hint("main_menu.evolution.", seconds);
  }
  std::string ShortCountdownText(int seconds, bool showMinutes) const override;
  std::string JoinInfoShort() const override { return JoinInfo("cup_reminder.cups_lobby.info"); }
  std::string JoinInfoMedium() const override { return JoinInfo("cup_reminder.menu.cup.wait_for"); }
  std::string JoinInfoLong() const override { return JoinInfo("cup_reminder.menu.state.default"); }
  std::string JoinBlockedStateBySection(std::string_view currentSection) const override;

 private:
  std::string Hint(const std::string& world, int seconds) const;
  std::string JoinInfo(const char* key) const;

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<Core::Localizers::ITimeLocalizer> TimeLocalizer{this};
};

}  // namespace Tournament::Localizers
