/*
 * Declares the block of player details and the smaller views it is made of. UserDetailsView owns
 * an emblem, three StatsViews and a list of collection rows, and hands each its part of the
 * details on every Render. Each view comes with a mapping that names the objects it expects in the
 * layout, where Optional marks those it can do without. The views take their data as arguments of
 * Render and keep none of it, so new details always need a new call.
 */
#pragma once

#include "cards/shared/views/BinderCovers.h"
#include "core/views/emblem/EmblemView.h"
#include "core/views/users/UserLevelView.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Slider.h"
#include "social/userinfo/UserDetailsLocalizer.h"

// The block with a player's details, which his profile and the popup share.
namespace UserInfo::Views {

// StatsView compares its gameMode with this to decide on divisions, so classic figures must be
// rendered with exactly this value.
inline constexpr const char* ClassicMode = "unlimited";
// The mode that is shown beside classic; empty when the server offers none.
std::string SecondGameMode(const Core::Models::GameConfig& config);

// Only the two levels are required. All other fields are Optional, and StatsView checks each of
// them before use, so a smaller layout can simply leave them out.
struct StatsMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Users::UserLevelMapping> UserLevel{this, "UserLevel"}, BestLevel{this, "BestLevel"};
  Field<Core::Views::Users::GameModeMapping> GameMode{this, "GameMode", Optional};
  Field<Label> GameModeText{this, "GameModeText", Optional};
  Field<Slider> XpProgressBar{this, "XpProgressBar", Optional};
  Field<Label> CurrentXpText{this, "CurrentXpText", Optional};
  Field<Label> CurrentXpDivisionText{this, "CurrentXpDivisionText", Optional};
  Field<Label> MatchesWonText{this, "MatchesWonText", Optional};
  Field<Label> MatchesDrawText{this, "MatchesDrawText", Optional};
  Field<Label> MatchesLostText{this, "MatchesLostText", Optional};
  Field<Label> CupsFirstText{this, "CupsFirstText", Optional};
  Field<Label> CupsSecondText{this, "CupsSecondText", Optional};
  Field<Object> CupsStatsHolder{this, "CupsStatsHolder", Optional};
  // This and BestLevelHolder are shown without divisions, XpDivisionHolder and BestDivisionHolder
  // with them.
  Field<Object> XpProgressHolder{this, "XpProgressHolder", Optional};
  Field<Object> XpDivisionHolder{this, "XpDivisionHolder", Optional};
  Field<Object> BestDivisionHolder{this, "BestDivisionHolder", Optional};
  Field<Object> BestLevelHolder{this, "BestLevelHolder", Optional};
};

// One mode's levels, experience and results. Without figures it is hidden.
class StatsView : public Qel::Mediation::Mapped<StatsMapping> {
 public:
  void PostConstruct() override;
  // The figures are only read during the call. The mode affects the texts as well as which of the
  // holders are shown.
  void Render(const Models::UserDetailsStatsInfo* stats, const std::string& gameMode);

 private:
  Ref<Core::Views::Users::UserLevelView> levelView, bestLevelView;
  // Stays empty when the layout has no GameMode, and must be checked before use.
  Ref<Core::Views::Users::GameModeView> gameModeView;
  Injected<Localizers::IUserDetailsLocalizer> Localizer{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
};

struct CollectionProgressEntryMapping : Qel::Mediation::ViewMapping {
  Field<Shared::Views::Cover::BinderCovers> BinderCovers{this, "BinderCovers"};
  Field<Image> BinderCoverImage{this, "BinderCoverImage"};
  Field<Label> CollectionProgressText{this, "CollectionProgressText"};
  Field<Slider> CollectionProgressBar{this, "CollectionProgressBar"};
};

class CollectionProgressEntryView : public Qel::Mediation::Mapped<CollectionProgressEntryMapping> {
 public:
  // Shows the row again as well, so it undoes an earlier Hide.
  void Render(const Models::UserDetailsInfo& details, const std::string& collection);
  // The object is only switched off and can be filled again by the next Render.
  void Hide() { GetObject().SetActive(false); }

 private:
  Injected<Localizers::IUserDetailsLocalizer> Localizer{this};
};

struct CollectionsProgressMapping : Qel::Mediation::ViewMapping {
  Field<Object> EntryHolder{this, "EntryHolder"};
  Field<Template> EntryPrefab{this, "EntryPrefab"};
  // Rows that are already in the layout. Optional, because any number of further ones can be made
  // from EntryPrefab under EntryHolder.
  Fields<CollectionProgressEntryMapping> InitialEntries{this, "InitialEntries", Optional};
};

class CollectionsProgressView : public Qel::Mediation::Mapped<CollectionsProgressMapping> {
 public:
  void PostConstruct() override;
  // Null is allowed and hides all rows.
  void Render(const Models::UserDetailsInfo* details);

 private:
  // Holds the rows of the layout first, then those made later. The list only grows, and rows
  // beyond the current number of collections are hidden.
  std::vector<Ref<CollectionProgressEntryView>> rows;
};

struct UserDetailsMapping : Qel::Mediation::ViewMapping {
  Field<Object> UsernameHolder{this, "UsernameHolder"};
  Field<Label> UsernameLabel{this, "UsernameLabel"};
  Field<Core::Views::Emblem::EmblemMapping> Emblem{this, "Emblem"};
  Field<StatsMapping> ClassicStats{this, "ClassicStats"};
  Field<StatsMapping> SecondModeStats{this, "SecondModeStats"};
  // Classic's figures for the layout without a second mode. ClassicStats shows the same figures
  // where a second mode stands beside them.
  Field<StatsMapping> ClassicOnlyStats{this, "ClassicOnlyStats"};
  Field<Object> ClassicOnlyHolder{this, "ClassicOnlyHolder"};
  Field<Object> ClassicNextToSecondModeHolder{this, "ClassicNextToSecondModeHolder"};
  Field<Object> SecondModeNextToClassicHolder{this, "SecondModeNextToClassicHolder"};
  Field<CollectionsProgressMapping> CollectionsProgress{this, "CollectionsProgress"};
};

class UserDetailsView : public Qel::Mediation::Mapped<UserDetailsMapping> {
 public:
  void PostConstruct() override;
  // The player himself comes out of the details too, so this call alone replaces the whole block.
  void Render(const Models::UserDetailsInfo& details);
  void Render(const std::shared_ptr<Core::Models::User>& user);  // while his details are on their way

 private:
  // Null is allowed: PostConstruct passes it to clear the name, the emblem and the flag.
  void RenderPlayer(const std::shared_ptr<Core::Models::User>& user);
  // Works with empty details as well, which hide the figures and the collection rows.
  void RenderFigures(const Models::UserDetailsInfo& details);

  Ref<Core::Views::Emblem::EmblemView> emblemView;
  // All three are rendered each time. A StatsView hides itself without figures, and the holders in
  // the mapping choose between the two arrangements.
  Ref<StatsView> classicStats, secondModeStats, classicOnlyStats;
  Ref<CollectionsProgressView> collectionsView;
  Injected<Localizers::IUserDetailsLocalizer> Localizer{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
};

}  // namespace UserInfo::Views
