/*
 * Declares the named UI parts of the screen, the two views that fill them and the mediator that
 * links the screen to the controllers. The mappings hold the parts, RankingItemView fills one row,
 * and RankingsView holds the rows and the page shown. RankingsView does not fetch by itself: it
 * dispatches ChangePageSignal, and RankingsMediator makes the request and hands the received page
 * back. The table rows and the player's own rank use the same row class, so a change to
 * RankingItemView shows in both.
 */
#pragma once

#include "core/controllers/IUserController.h"
#include "core/views/paging/PageButtonsView.h"
#include "core/views/users/UserItemView.h"
#include "core/views/users/UserLevelView.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Theme.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "framework/ui/SelectBox.h"
#include "social/rankings/RankingController.h"
#include "social/rankings/RankingLocalizer.h"

// The screen with one page of a ranking, in the figures of the world that the player is in.
namespace Rankings::Views {

struct RankingItemMapping : Qel::Mediation::ViewMapping {
  Field<Object> OwnMark{this, "OwnMark"};
  Field<Label> RankLabel{this, "RankLabel"};
  Field<Core::Views::Users::UserItemMapping> UserItem{this, "UserItem"};
  Field<Object> CountryFlagHolder{this, "CountryFlagHolder"};
  Field<Core::Views::Users::UserLevelMapping> UserLevel{this, "UserLevel"};
  Field<Label> CompletionLabel{this, "CompletionLabel"};
  Field<Label> MatchWonLabel{this, "MatchWonLabel"};
  Field<Label> MatchDrawLabel{this, "MatchDrawLabel"};
  Field<Label> MatchLoseLabel{this, "MatchLoseLabel"};
  Field<Label> CupWonLabel{this, "CupWonLabel"};
  Field<Label> CupLoseLabel{this, "CupLoseLabel"};
  Field<Label> CupScoreLabel{this, "CupScoreLabel"};
  Field<Label> XpLabel{this, "XpLabel"};
  // Fill puts one of these two styles on the xp, completion and cup score labels.
  Field<const TextStyle*> Figure{this, "Figure"};
  Field<const TextStyle*> RankedFigure{this, "RankedFigure"};  // for the figure that decides the rank
};

struct RankingTypesMapping : Qel::Mediation::ViewMapping {
  Field<Qel::UI::SelectBox> Dropdown{this, "Dropdown"};
};

struct RankingCompletionMapping : Qel::Mediation::ViewMapping {
  Field<Qel::UI::Tooltip::TooltipArea> Tooltip{this, "Tooltip"};
};

struct RankingsMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Label> TitleLabel{this, "TitleLabel"};
  Field<ScrollView> Scroll{this, "Scroll"};
  // Vertical scroll position that is set when MyPageButton is clicked.
  Field<float> ResetScrollTo{this, "ResetScrollTo", 1.0f};
  // The type is written with Views:: because the member has the same name, and an unqualified use
  // would change its meaning inside the class.
  Field<Views::RankingCompletionMapping> RankingCompletionMapping{this, "RankingCompletionMapping"};
  Field<RankingTypesMapping> RankingTypes{this, "RankingTypes"};
  Field<Core::Views::Users::GameModeMapping> GameMode{this, "GameMode"};
  Field<Button> ToggleGameModeButton{this, "ToggleGameModeButton"};
  // RenderGameMode shows this object and the three below for modes that are available but not
  // current.
  Field<Object> ClassicModeInactive{this, "ClassicModeInactive"};
  Field<Object> EvolutionModeInactive{this, "EvolutionModeInactive"};
  Field<Object> RealityModeInactive{this, "RealityModeInactive"};
  Field<Object> H2HModeInactive{this, "H2HModeInactive"};
  Field<Core::Views::Paging::PageButtonsMapping> Pages{this, "Pages"};
  Field<Button> MyPageButton{this, "MyPageButton"};
  Fields<RankingItemMapping> Rankings{this, "Rankings"};  // one for each row of a page
  Field<Object> EmptyHolder{this, "EmptyHolder"};
  Field<Object> OwnRankingHolder{this, "OwnRankingHolder"};
  Field<RankingItemMapping> OwnRanking{this, "OwnRanking"};
  Field<Object> OwnRankingMissingReasonHolder{this, "OwnRankingMissingReasonHolder"};
  Field<Label> OwnRankingMissingReason{this, "OwnRankingMissingReason"};
  Field<Label> XpColumnTitle{this, "XpColumnTitle"};
  Field<Label> CollectionTitle{this, "CollectionTitle"};
};

class RankingItemView : public Qel::Mediation::Mapped<RankingItemMapping> {
 public:
  void PostConstruct() override;
  void Fill(const Models::Ranking* ranking, const Models::RankingPage& page);  // none hides the row

 private:
  Injected<Localizers::IRankingLocalizer> Localizer{this};
  Injected<Core::Controllers::IUserController> UserController{this};
  // Set in PostConstruct, which must therefore run before Fill.
  Ref<Core::Views::Users::UserItemView> userItem;
  Ref<Core::Views::Users::UserLevelView> userLevel;
};

class RankingsView : public Qel::Sections::ViewBased::DialogSectionView<RankingsMapping> {
 public:
  // The page and type to ask for. Turning a page fills both by position, so PageId must stay
  // before Type; a new type leaves PageId at its default, and a world change leaves both.
  struct PageSelection {
    int PageId = Models::RankingPage::PageNotAvailable;
    std::string Type;
  };
  Signal<PageSelection> ChangePageSignal;  // never before the first page is shown

  void Init() override;
  // Zero until Init has collected the rows. FillRankings uses it as the bound for indexing rows.
  int RankingsPerPage() const { return static_cast<int>(rows.size()); }
  void FillRankings(std::shared_ptr<Models::RankingPage> page, const List<std::string>& availableTypes);
  // Needs no page, so it may come before the first FillRankings.
  void UpdateCompletion(const Core::Models::GameConfig& config);

 private:
  void DetectPaging();
  void OnSelectType(std::string type);
  void RenderTypes(const List<std::string>& types);
  void RenderGameMode();
  void RenderCaption();
  void ToggleGameMode();
  // Being in no world counts as classic, for the mode buttons, the caption and the toggle.
  bool InClassicOrNoWorld() const { return WorldResolver->InClassic() || WorldResolver->InNoWorld(); }

  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Localizers::IRankingLocalizer> Localizer{this};
  Injected<Localizers::IRankingCompletionLocalizer> CompletionLocalizer{this};
  Injected<Core::Services::IWorldResolver> WorldResolver{this};
  std::vector<Ref<RankingItemView>> rows;
  Ref<RankingItemView> ownRow;
  Ref<Core::Views::Paging::PageButtonsView> pages;
  Ref<Core::Views::Users::GameModeView> gameMode;
  // Null until the first FillRankings. The paging and type handlers check for that; RenderTypes
  // does not, so it must run after the assignment.
  std::shared_ptr<Models::RankingPage> currentPage;
};

class RankingsMediator : public Qel::Sections::ViewBased::SectionRealtimeMediator {
  void Init(const Value&) override;
  void Prepare() override;
  // Serves the view's signal as well as the mediator's own fetches with an empty selection.
  void Fetch(const RankingsView::PageSelection& selection);

  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Services::IWorldResolver> WorldResolver{this};
  Injected<Controllers::RankingController> Controller{this};
  Injected<RankingsView> View{this};
};

}  // namespace Rankings::Views
