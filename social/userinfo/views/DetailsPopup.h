/*
 * Declares the popup that shows a page of items, the base of its rows and the mediator that feeds
 * it. The view knows its rows only as ItemView and chooses the concrete type by DetailItemType.
 * The mediator passes on pages from the lists and turns page clicks into requests to the list
 * shown last. For each page InitPopup has to come before Render.
 */
#pragma once

#include "core/views/paging/PageButtonsView.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollView.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"
#include "social/userinfo/ProfileControllers.h"
#include "social/userinfo/UserDetailsLocalizer.h"

// One page of one of a season's lists.
namespace UserInfo::Views::OwnProfile {

// The layout of the grid for one kind of items.
struct ItemMapping : Qel::Mediation::ViewMapping {
  // These values sit on each row prefab, so every kind can have its own grid. The popup reads them
  // from its first row when the kind changes.
  Field<int> ItemHeight{this, "ItemHeight", 240};
  Field<int> ItemCountHorizontal{this, "ItemCountHorizontal", 2};
  Field<int> SpacingHorizontal{this, "SpacingHorizontal", 40};
  Field<int> SpacingVertical{this, "SpacingVertical", 40};
};

// What the popup needs from a row of any kind: to show an item or hide, and to lay out the grid.
class ItemView : public Qel::Mediation::Mapped<ItemMapping> {
 public:
  virtual void Render(const Qel::Models::Model* item) = 0;  // no item, or one of another kind, hides the view
  void ResizeGrid(GridLayoutGroup& grid, float viewportWidth) const;
};

struct DetailsPopupMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Popup{this, "Popup"};
  Field<Object> Backdrop{this, "Backdrop"};
  Field<Button> BackdropButton{this, "BackdropButton"}, CloseButton{this, "CloseButton"};
  Field<Core::Views::Paging::PageButtonsMapping> Pages{this, "Pages"};
  Field<Label> TitleText{this, "TitleText"};
  Field<Template> AchievementPrefab{this, "AchievementPrefab"}, PlayedMatchPrefab{this, "PlayedMatchPrefab"};
  Field<Template> EnteredCodePrefab{this, "EnteredCodePrefab"}, DailyTaskPrefab{this, "DailyTaskPrefab"};
  Field<ScrollView> ItemsScrollRect{this, "ItemsScrollRect"};
  Field<Transform> ItemsHolder{this, "ItemsHolder"};
  Field<GridLayoutGroup> ItemsGrid{this, "ItemsGrid"};
  // Its width is what ResizeGrid divides among the columns.
  Field<Transform> ViewportDimension{this, "ViewportDimension"};
  Field<Object> EmptyIndicator{this, "EmptyIndicator"};
  Field<Object> EmptyPlaces{this, "EmptyPlaces"};  // behind the items
};

class DetailsPopupView
    : public Qel::Mediation::Mapped<DetailsPopupMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  // Dispatched by the close button and by a click on the backdrop alike.
  Signal<> CloseSignal;
  Signal<Models::DetailItemType, std::string> EntitleSignal;  // with the season's label

  void Init() override;
  Core::Views::Paging::PageButtonsView& Pages() const { return *pages; }
  void EntitlePopup(Models::DetailItemType kind, const std::string& seasonLabel);
  void InitPopup(Models::DetailItemType kind);  // before a page of another kind
  // Takes the items over, since rows may still be added for them in later frames.
  void Render(const Models::PageInfo& page, Models::DetailItemsPage::AnyItems pageItems);
  void Hide();
  void Update() override;

 private:
  void AddItemView();

  Ref<Core::Views::Paging::PageButtonsView> pages;
  // Optional because it is built on the Popup field in Init; empty until then.
  std::optional<Qel::UI::Animation::Pop> pop;
  // Starts as Empty, so the first page of a real kind differs from it and makes InitPopup build
  // rows.
  Models::DetailItemType currentItemType = Models::DetailItemType::Empty;
  Models::DetailItemsPage::AnyItems items;
  // The row at an index shows the item at that index. There may be more rows than items, the
  // surplus being hidden, or fewer until Update has caught up.
  std::vector<Ref<ItemView>> detailItemViews;
  Injected<Localizers::IUserDetailsLocalizer> UserDetailsLocalizer{this};
};

class DetailsPopupMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  void OnPage(Controllers::IGetItemsController& list);

  // Not owned. Null until a first page has come, then the list whose page was shown last.
  Controllers::IGetItemsController* currentItemsController = nullptr;
  Injected<Controllers::SeasonLists> Lists{this};
  Injected<DetailsPopupView> View{this};
};

void NameDetailsPopupTypes();

}  // namespace UserInfo::Views::OwnProfile
