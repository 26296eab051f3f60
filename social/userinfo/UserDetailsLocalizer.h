/*
 * Declares the texts of the profile as an interface and the class that produces them. The
 * interface implements the plain counts itself and leaves to the subclass whatever needs a
 * translation or another service. All counts go through the private virtual Number, so their
 * format is decided in one place, by the subclass.
 */
#pragma once

#include "core/localizers/ITypeLocalizer.h"
#include "core/localizers/UserLocalizer.h"
#include "social/userinfo/ProfileModels.h"

namespace UserInfo::Localizers {

// Pointers may be null, which gives an empty text.
class IUserDetailsLocalizer {
 public:
  using Stats = const Models::UserDetailsStatsInfo*;

  virtual ~IUserDetailsLocalizer() = default;
  virtual std::string UserName(const Core::Models::User* user) const = 0;
  // user() may return a temporary pointer, but it lives until the whole expression ends, so the
  // raw pointer stays valid during the call. Details without a user pass an empty one, not null.
  std::string UserName(const Models::UserDetailsInfo& details) const {
    return UserName(details.user().get());
  }
  // Two lines of rich text; the first is empty unless there are several collections.
  virtual std::string CollectionProgress(const Models::UserDetailsInfo* details,
                                         const std::string& collection) const = 0;
  virtual std::string Xp(Stats stats) const = 0;
  // No stats give an empty text, while stats without this count give the number 0. The four
  // methods below do the same.
  std::string MatchesWon(Stats stats) const { return stats ? Number(stats->challenges_won()) : ""; }
  std::string MatchesDraw(Stats stats) const { return stats ? Number(stats->challenges_draw()) : ""; }
  std::string MatchesLost(Stats stats) const { return stats ? Number(stats->challenges_lost()) : ""; }
  std::string CupsFirst(Stats stats) const { return stats ? Number(stats->cups_first()) : ""; }
  std::string CupsSecond(Stats stats) const { return stats ? Number(stats->cups_second()) : ""; }
  virtual std::string GameMode(const std::string& gameMode) const = 0;
  virtual std::string Page(const Models::PageInfo* page) const = 0;
  virtual std::string DetailPopupTitle(Models::DetailItemType type, const std::string& seasonLabel) const = 0;

 private:
  // Private, yet a subclass can still override it; callers outside use the methods above.
  virtual std::string Number(int number) const = 0;
};

// The overrides are private, so callers go through the interface. There they also find the
// UserName overload for details, which the override of the same name hides in this class.
class UserDetailsLocalizer : public IUserDetailsLocalizer, public Injectable {
  std::string UserName(const Core::Models::User* user) const override { return UserLocalizer->Label(user); }
  std::string CollectionProgress(const Models::UserDetailsInfo* details,
                                 const std::string& collection) const override;
  std::string Xp(Stats stats) const override;
  std::string GameMode(const std::string& gameMode) const override;
  std::string Page(const Models::PageInfo* page) const override;
  std::string DetailPopupTitle(Models::DetailItemType type, const std::string& seasonLabel) const override;
  std::string Number(int number) const override { return TypeLocalizer->HumanNumber(number); }

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
  Injected<Core::Localizers::IUserLocalizer> UserLocalizer{this};
};

}  // namespace UserInfo::Localizers
