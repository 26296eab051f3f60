/*
 * Offers names and badge tooltips for players. The four tooltip methods differ only in the key's
 * ending that they pass on: descriptions go straight to `Text`, titles through `Title`, which may
 * add the game mode. The configuration is read anew for each title, so a changed one takes effect
 * with the next call.
 */
#pragma once

#include <string>
#include <string_view>

#include "core/controllers/RealtimeControllers.h"
#include "engine/inject/Injected.h"
#include "framework/i18n/IBabel.h"

namespace Core::Localizers {

// Players' names, and what their badges mean.
class IUserLocalizer {
 public:
  // Which of a player's levels or divisions a badge shows.
  enum class Rank { Current, Best, Season };

  virtual ~IUserLocalizer() = default;
  virtual std::string Label(const Models::User* user) const = 0;  // empty for nobody
  virtual std::string DivisionTooltipTitle(Rank rank, std::string_view gameMode) const = 0;
  virtual std::string DivisionTooltipDescription(Rank rank) const = 0;
  virtual std::string LevelTooltipTitle(Rank rank, std::string_view gameMode) const = 0;
  virtual std::string LevelTooltipDescription(Rank rank) const = 0;
};

class UserLocalizer : public IUserLocalizer, public Injectable {
 public:
  std::string Label(const Models::User* user) const override;
  std::string DivisionTooltipTitle(Rank rank, std::string_view gameMode) const override {
    // `Title` appends "_title" itself, whereas `Text` expects the whole ending, as in
    // "division_description".
    return Title(rank, "division", gameMode);
  }
  std::string DivisionTooltipDescription(Rank rank) const override {
    return Text(rank, "division_description");
  }
  std::string LevelTooltipTitle(Rank rank, std::string_view gameMode) const override {
    return Title(rank, "level", gameMode);
  }
  std::string LevelTooltipDescription(Rank rank) const override { return Text(rank, "level_description"); }

 private:
  // Uses the rank as an index without a check, so a new `Rank` also needs its entry in the table
  // there.
  std::string Text(Rank rank, const std::string& what) const;
  std::string Title(Rank rank, const std::string& what, std::string_view gameMode) const;

  Injected<Qel::I18n::IBabel> Babel{this};
  // Tells which game modes are enabled, and so whether a title has to name one.
  Injected<Controllers::IGameConfigController> GameConfigController{this};
};

}  // namespace Core::Localizers
