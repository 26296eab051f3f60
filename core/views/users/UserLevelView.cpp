/*
 * Shows which game mode is meant and how far a player has come in it, as a level or, in classic
 * with divisions enabled, as a division. Each Render first turns the optional game mode into one
 * of four names through ResolveGameMode, and the sprites, level and tooltip are chosen by that
 * name. UserLevelView draws the level itself and hands divisions to a UserDivisionView, which its
 * PostConstruct creates, so PostConstruct must run before Render. One of the two displays is
 * cleared whenever the other is filled, because the same view is rendered again for other players
 * and modes.
 */
#include "core/views/users/UserLevelView.h"

#include "engine/scene/Object.h"

namespace Core::Views::Users {

using Rank = Localizers::IUserLocalizer::Rank;

// A given mode wins over the world the player is in: "reality" stays "reality", while "classic" or
// an empty string becomes "unlimited". The callers compare with the same four names, so a new mode
// has to be added here and in each of their chains.
std::string ResolveGameMode(const std::optional<std::string>& gameMode,
                            const Services::IWorldResolver& worlds) {
  if (gameMode) {
    const bool isOfItsOwn = *gameMode == "evolution" || *gameMode == "head_to_head" || *gameMode == "reality";
    return isOfItsOwn ? *gameMode : "unlimited";
  }
  // The first world that answers yes decides, so the order matters if more than one does.
  return worlds.InEvolution()    ? "evolution"
         : worlds.InHeadToHead() ? "head_to_head"
         : worlds.InReality()    ? "reality"
                                 : "unlimited";
}

// Expects a name that ResolveGameMode has returned; a raw "classic" would fail the comparison.
bool DivisionReplacesLevel(const std::string& mode, Controllers::IGameConfigController& config) {
  return mode == "unlimited" && config.Config().divisions()->enabled();
}

void UserDivisionView::Clear() {
  ui->UserDivisionIcon->SetSprite(nullptr);
  ui->UserDivisionNumber->SetText("");
  GetObject().SetActive(false);
}

// Splits the text at its first underscore. "second_3" has it at 6, which gives the name "second"
// and the number "3". The view activates itself, undoing an earlier Clear.
void UserDivisionView::Render(const std::string& division) {
  const struct {
    std::string_view name;
    const Field<Sprite>& background;
    const Field<Color>& color;
  } divisions[] = {{"first", ui->FirstDivisionBackground, ui->FirstDivisionColor},
                   {"second", ui->SecondDivisionBackground, ui->SecondDivisionColor},
                   {"third", ui->ThirdDivisionBackground, ui->ThirdDivisionColor},
                   {"fourth", ui->FourthDivisionBackground, ui->FourthDivisionColor},
                   {"last", ui->LastDivisionBackground, ui->LastDivisionColor},
                   {"", ui->NoDivisionBackground, ui->NoDivisionColor}};
  // Without an underscore find returns npos, which min lowers to the length, so the whole text is
  // the name and the number stays empty.
  const std::size_t bar = std::min(division.find('_'), division.size());
  const std::string_view name = std::string_view(division).substr(0, bar);
  // The number ends at a second underscore, if there is one: "second_3_1" also gives "3". If there
  // is none, the count becomes huge and substr stops at the end of the text.
  const std::string number =
      bar < division.size() ? division.substr(bar + 1, division.find('_', bar + 1) - bar - 1) : "";
  // The search leaves out the last entry, and its end is that entry. An unknown or empty name
  // therefore lands on the "no division" look, and shown can always be dereferenced. That entry
  // has to stay last.
  const auto* shown = std::find_if(std::begin(divisions), std::end(divisions) - 1,
                                   [&](const auto& entry) { return entry.name == name; });
  ui->UserDivisionIcon->SetSprite(shown->background.Get());
  ui->UserDivisionNumber->SetColor(shown->color);
  ui->UserDivisionNumber->SetText(number);
  GetObject().SetActive(true);
}

// The item stays hidden until a Render brings a level above 0.
void UserLevelView::PostConstruct() {
  divisionView = ui->Division->AddView<UserDivisionView>();
  ClearLevel();
  GetObject().SetActive(false);
}

void UserLevelView::Render(const std::shared_ptr<Models::User>& user, const GameMode& gameMode) {
  // Level -1 hides the whole view, and the other overload still resets its contents.
  if (!user) return Render(-1, gameMode, {});
  const std::string mode = ResolveGameMode(gameMode, *WorldResolver);
  const int level = mode == "evolution"      ? user->level_evo()
                    : mode == "head_to_head" ? user->level_h2h()
                    : mode == "reality"      ? user->level_reality()
                                             : user->level_classic();
  // Passes on the mode as it was given; the other overload resolves it again in the same way.
  Render(level, gameMode, user->division_icon_classic());
}

void UserLevelView::Render(int level, const GameMode& gameMode,
                           const std::optional<std::string>& divisionIcon) {
  // Levels of 0 and below hide the view, its division included, even though the rest is still
  // filled in.
  GetObject().SetActive(level > 0);
  const std::string mode = ResolveGameMode(gameMode, *WorldResolver);
  const bool showsDivision = DivisionReplacesLevel(mode, *GameConfigController);
  if (showsDivision) {
    ClearLevel();
    // Without a division from the caller the current user's own is shown, so Me() must have a user
    // by then.
    divisionView->Render(divisionIcon ? *divisionIcon : UserController->Me()->division_icon_classic());
  } else {
    divisionView->Clear();
    ShowLevel(level, mode);
  }
  FillTooltip(showsDivision, mode);
}

void UserLevelView::ClearLevel() {
  ui->UserLevelText->SetText("");
  ui->UserLevelBgImage->SetSprite(nullptr);
}

void UserLevelView::ShowLevel(int level, const std::string& mode) {
  ui->UserLevelText->SetText(std::to_string(level));
  ui->UserLevelBgImage->SetSprite((mode == "evolution"      ? ui->EvolutionModeImage
                                   : mode == "head_to_head" ? ui->HeadToHeadModeImage
                                   : mode == "reality"      ? ui->RealityModeImage
                                                            : ui->ClassicModeImage)
                                      .Get());
}

// Needs the resolved mode, since the titles are made from it.
void UserLevelView::FillTooltip(bool ofDivision, const std::string& mode) {
  const auto type = ui->TooltipType.Get();
  // The hit area is switched off too, so that an item without a tooltip has no active area for
  // one.
  ui->TooltipHitArea->SetActive(type != UserLevelMapping::TooltipKind::None);
  if (type == UserLevelMapping::TooltipKind::None) return ui->LevelTooltip->Clear();
  // None is 0 and has no rank, so the others move down by one: Best is 2 and becomes the Rank with
  // value 1. The order of TooltipKind and Rank must stay in step.
  const auto rank = static_cast<Rank>(static_cast<int>(type) - 1);
  if (ofDivision) {
    ui->LevelTooltip->Fill(UserLocalizer->DivisionTooltipTitle(rank, mode),
                           UserLocalizer->DivisionTooltipDescription(rank));
  } else {
    ui->LevelTooltip->Fill(UserLocalizer->LevelTooltipTitle(rank, mode),
                           UserLocalizer->LevelTooltipDescription(rank));
  }
}

// Leaves the icon without a sprite until the first Render.
void GameModeView::PostConstruct() { ui->GameModeIcon->SetSprite(nullptr); }

void GameModeView::Render(const std::optional<std::string>& gameMode) {
  const std::string mode = ResolveGameMode(gameMode, *WorldResolver);
  ui->GameModeIcon->SetSprite((mode == "evolution"      ? ui->Evolution
                               : mode == "head_to_head" ? ui->HeadToHead
                               : mode == "reality"      ? ui->Reality
                                                        : ui->Classic)
                                  .Get());
}

}  // namespace Core::Views::Users
