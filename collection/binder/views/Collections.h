#pragma once

#include "cards/shared/views/BinderCovers.h"
#include "collection/binder/Controllers.h"
#include "collection/binder/views/BinderView.h"
#include "engine/render/Label.h"
#include "engine/ui/Image.h"

// The covers of the albums: a strip beside the open one, and the dialog in which the player takes another. Both need
// at least two collections.
namespace VirtualBinder::Views {

using Collections = std::vector<std::string>;

struct CoverMapping : ViewMapping {
  Field<Shared::Views::Cover::BinderCovers> BinderCovers{this, "BinderCovers"};
  Field<Image> BinderCoverImage{this, "BinderCoverImage"};
  Field<Label> BinderLabelText{this, "BinderLabelText"};      // names an album that has no cover of its own
  Field<Label> PrintedTitle{this, "PrintedTitle", Optional};  // the title on an album's own cover

  // Without a collection the cover is hidden.
  void Show(const std::string& collection, const Localizers::IVirtualBinderLocalizer& localizer);
};

// Renders its view now, and whenever an album has come.
template <class CollectionsView>
class CollectionsMediator : public Qel::Mediation::Mediator {
 protected:
  void OnRegister() override {
    listeners.Register(BinderController->Info(), [this] { Render(); }).AddAll();
    Render();
  }
  void OnRemove() override { listeners.Clear(); }

  Injected<CollectionsView> View{this};
  Injected<Controllers::IBinderController> BinderController{this};
  Listeners listeners;

 private:
  void Render() {
    const auto& config = GameConfigController->Config();
    if (!config.HasParallelCardCollection()) return View->RenderEmpty();
    View->Render(config.relevant_card_collections(), BinderController->Info().collection());
  }
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
};

namespace BindersNavigation {

struct BindersNaviEntryMapping : CoverMapping {
  Field<Button> OpenBinderSelectionButton{this, "OpenBinderSelectionButton"};
  Field<Transform> SelectionScaleRect{this, "SelectionScaleRect"};
  Field<float> SelectionScale{this, "SelectionScale", 1.2f};
};

class BindersNaviEntryView : public BinderView<BindersNaviEntryMapping> {
 public:
  void PostConstruct() override;
  void Render(const std::string& collection, bool selected);
};

struct BindersNaviMapping : ViewMapping {
  Field<Object> EntryHolder{this, "EntryHolder"};
  Field<Template> EntryPrefab{this, "EntryPrefab"};
  Fields<BindersNaviEntryMapping> InitialEntries{this, "InitialEntries", Optional};
};

class BindersNaviView : public BinderView<BindersNaviMapping> {
 public:
  void PostConstruct() override;
  void Render(const Collections& available, const std::string& active);
  void RenderEmpty() { Render({}, ""); }

 private:
  Entries<BindersNaviEntryView> entries;
};

class BindersNaviMediator : public CollectionsMediator<BindersNaviView> {};

}  // namespace BindersNavigation

namespace BinderSelection {

struct BinderSelectionEntryMapping : CoverMapping {
  Field<Object> SelectionIndicator{this, "SelectionIndicator"}, Separator{this, "Separator"};
  Field<Button> SelectBinderButton{this, "SelectBinderButton"};
};

class BinderSelectionEntryView : public BinderView<BinderSelectionEntryMapping> {
 public:
  void PostConstruct() override;
  void Render(const std::string& collection, bool selected, bool first);

 private:
  std::string currentCollection;
};

struct BinderSelectionMapping : PopupMapping {
  Field<Object> EntryButtonHolder{this, "EntryButtonHolder"};
  Field<Template> EntryButtonPrefab{this, "EntryButtonPrefab"};
  Fields<BinderSelectionEntryMapping> InitialEntries{this, "InitialEntries", Optional};
};

class BinderSelectionView : public PopupView<BinderSelectionMapping> {
 public:
  void PostConstruct() override;
  void Render(const Collections& available, const std::string& active);
  void RenderEmpty() { Render({}, ""); }
  void Show();  // only when there is a choice
  void Hide() { PopOut(); }

 private:
  Entries<BinderSelectionEntryView> entries;
  int renderedBinders = 0;
};

// Opens the dialog by itself at each visit, until the player has chosen once.
class BinderSelectionMediator : public CollectionsMediator<BinderSelectionView> {
  void OnRegister() override;
  void Select(const std::string& collection);
  Injected<BinderSignals> Signals{this};
};

}  // namespace BinderSelection
}  // namespace VirtualBinder::Views
