/*
 * Declares the views for a player's level, his division and the icon of a game mode, together with
 * the template fields each of them fills. UserLevelView decides between level and division and
 * owns the choice of tooltip; UserDivisionView only draws the division text it is given. Both
 * UserLevelView and GameModeView pass their optional mode through ResolveGameMode, so that they
 * agree on what a missing or unknown mode means. The views don't watch for changes: a new world or
 * configuration shows at the next Render.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/localizers/UserLocalizer.h"
#include "core/services/HostServices.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Image.h"
#include "framework/ui/tooltip/TooltipArea.h"

namespace Core::Views::Users {

// The given game mode, or else that of the home screen. An unknown mode counts as classic, "unlimited".
std::string ResolveGameMode(const std::optional<std::string>& gameMode,
                            const Services::IWorldResolver& worlds);

// In classic a player's division takes the place of his level, once the server has divisions.
bool DivisionReplacesLevel(const std::string& mode, Controllers::IGameConfigController& config);

// Each division has a background and a colour for its number. The pair without a division also
// serves names that Render doesn't know.
struct UserDivisionMapping : Qel::Mediation::ViewMapping {
  Field<Image> UserDivisionIcon{this, "UserDivisionIcon"};
  Field<Label> UserDivisionNumber{this, "UserDivisionNumber"};
  Field<Sprite> FirstDivisionBackground{this, "FirstDivisionBackground"};
  Field<Sprite> SecondDivisionBackground{this, "SecondDivisionBackground"};
  Field<Sprite> ThirdDivisionBackground{this, "ThirdDivisionBackground"};
  Field<Sprite> FourthDivisionBackground{this, "FourthDivisionBackground"};
  Field<Sprite> LastDivisionBackground{this, "LastDivisionBackground"};
  Field<Sprite> NoDivisionBackground{this, "NoDivisionBackground"};
  Field<Color> FirstDivisionColor{this, "FirstDivisionColor"};
  Field<Color> SecondDivisionColor{this, "SecondDivisionColor"};
  Field<Color> ThirdDivisionColor{this, "ThirdDivisionColor"};
  Field<Color> FourthDivisionColor{this, "FourthDivisionColor"};
  Field<Color> LastDivisionColor{this, "LastDivisionColor"};
  Field<Color> NoDivisionColor{this, "NoDivisionColor"};
};

// A player's division, as the server writes it: "second_3".
class UserDivisionView : public Qel::Mediation::Mapped<UserDivisionMapping> {
 public:
  void PostConstruct() override { Clear(); }
  // Takes the part before the first underscore as the name and the part after it as the number.
  // Also makes the view active.
  void Render(const std::string& division);
  // Empties the icon and number and deactivates the view; the next Render activates it again.
  void Clear();
};

struct UserLevelMapping : Qel::Mediation::ViewMapping {
  // FillTooltip casts these to Rank after subtracting one, so None must stay first and the others
  // in the order of Rank.
  enum class TooltipKind { None, Current, Best, Season };
  Field<TooltipKind> TooltipType{this, "TooltipType", TooltipKind::None};
  // Active only while TooltipType is something other than None.
  Field<Object> TooltipHitArea{this, "TooltipHitArea"};
  Field<Qel::UI::Tooltip::TooltipArea> LevelTooltip{this, "LevelTooltip"};
  Field<Label> UserLevelText{this, "UserLevelText"};
  Field<Image> UserLevelBgImage{this, "UserLevelBgImage"};
  Field<Sprite> ClassicModeImage{this, "ClassicModeImage"};
  Field<Sprite> HeadToHeadModeImage{this, "HeadToHeadModeImage"};
  Field<Sprite> RealityModeImage{this, "RealityModeImage"};
  Field<Sprite> EvolutionModeImage{this, "EvolutionModeImage"};
  // PostConstruct adds the UserDivisionView to this part.
  Field<UserDivisionMapping> Division{this, "Division"};
};

// Pairs each kind with its name in text. A kind added to the enum needs an entry here too.
constexpr auto NamesOf(UserLevelMapping::TooltipKind) {
  using enum UserLevelMapping::TooltipKind;
  return NamedValues<UserLevelMapping::TooltipKind>(
      {{"None", None}, {"Current", Current}, {"Best", Best}, {"Season", Season}});
}

// A player's level in a game mode, or his division.
class UserLevelView : public Qel::Mediation::Mapped<UserLevelMapping> {
 public:
  using GameMode = std::optional<std::string>;  // without a value: the mode of the home screen

  void PostConstruct() override;
  // Picks the user's level for the resolved mode and passes it on with his classic division. A
  // null user hides the view.
  void Render(const std::shared_ptr<Models::User>& user, const GameMode& gameMode);
  // A level of 0 or less hides the view. An empty divisionIcon stands for the current user's
  // division, so a caller that shows somebody else should pass his.
  void Render(int level, const GameMode& gameMode, const std::optional<std::string>& divisionIcon);

 private:
  // Expects a resolved mode; any name but the three special ones gets the classic background.
  void ShowLevel(int level, const std::string& mode);
  void ClearLevel();
  // Called at the end of each Render, because title and text depend on whether a division or a
  // level is shown.
  void FillTooltip(bool ofDivision, const std::string& mode);

  Injected<Controllers::IGameConfigController> GameConfigController{this};
  // Asked only when a division is to be shown and the caller gave none.
  Injected<Controllers::IUserController> UserController{this};
  Injected<Services::IWorldResolver> WorldResolver{this};
  Injected<Localizers::IUserLocalizer> UserLocalizer{this};
  // Set in PostConstruct and used by each Render without a check.
  Ref<UserDivisionView> divisionView;
};

// One sprite for each name that ResolveGameMode can return; Classic is that of "unlimited".
struct GameModeMapping : Qel::Mediation::ViewMapping {
  Field<Image> GameModeIcon{this, "GameModeIcon"};
  Field<Sprite> Classic{this, "Classic"};
  Field<Sprite> HeadToHead{this, "HeadToHead"};
  Field<Sprite> Reality{this, "Reality"};
  Field<Sprite> Evolution{this, "Evolution"};
};

class GameModeView : public Qel::Mediation::Mapped<GameModeMapping> {
 public:
  void PostConstruct() override;
  // Without a value the icon follows the world the player is in at the time of the call.
  void Render(const std::optional<std::string>& gameMode);

 private:
  Injected<Services::IWorldResolver> WorldResolver{this};
};

}  // namespace Core::Views::Users
