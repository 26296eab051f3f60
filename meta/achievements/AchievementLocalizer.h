/*
 * Declares the localizer that supplies achievement popups with their texts, the new level and the
 * division icon, as an interface with one injectable implementation. Everything is derived from
 * the achievement passed in, so the calls need no particular order.
 */
#pragma once

#include "core/localizers/ArgsLocalizer.h"
#include "core/localizers/ITypeLocalizer.h"
#include "meta/achievements/Achievement.h"

namespace Achievements {

class IAchievementLocalizer {
 public:
  using Achievement = Models::Achievement;
  // Lets an implementation be destroyed through a pointer to the interface.
  virtual ~IAchievementLocalizer() = default;
  virtual std::string Sub(const Achievement& achievement) const = 0;
  virtual std::string Title(const Achievement& achievement) const = 0;
  virtual std::string LevelUpCoinAward(const Achievement& achievement) const = 0;  // "+ 250"
  // The level as the server wrote it, or a formatted 0 if there are fewer than two args.
  virtual std::string LevelUpLevel(const Achievement& achievement) const = 0;
  virtual int NewLevel(const Achievement& achievement) const = 0;  // 0 when the achievement names no level
  // Empty when the achievement has fewer than two args.
  virtual std::string DivisionIcon(const Achievement& achievement) const = 0;
};

class AchievementLocalizer : public IAchievementLocalizer, public Injectable {
 public:
  std::string Sub(const Achievement& achievement) const override { return Text(achievement, "sub"); }
  std::string Title(const Achievement& achievement) const override { return Text(achievement, "title"); }
  std::string LevelUpCoinAward(const Achievement& achievement) const override;
  std::string LevelUpLevel(const Achievement& achievement) const override;
  int NewLevel(const Achievement& achievement) const override;
  std::string DivisionIcon(const Achievement& achievement) const override;

 private:
  // The name is the last part of the key, "sub" or "title".
  std::string Text(const Achievement& achievement, const std::string& name) const;

  Injected<Core::Localizers::IArgsLocalizer> ArgsLocalizer{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

}  // namespace Achievements
