/*
 * Declares the shop's hub screen: mappings that name the parts of the layout, a view that draws
 * one hub, and a mediator that ties the view to controllers and services. On activation the
 * mediator requests the hub named by payload.ShopUid. The scroll position travels from the view
 * through the mediator into ScrollPersistence under that same uid. The section popup is a smaller
 * pair of view and mediator, whose list is fed from the item controller that the hub mediator
 * injects as well. HubSignals is injected on both sides, so views can report events without
 * knowing who listens.
 */
#pragma once

#include <map>

#include "core/tracking/Signals.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Layout.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"
#include "framework/ui/listview/RectTransformListView.h"
#include "shop/hub/Coins.h"
#include "shop/hub/HubPayload.h"
#include "shop/hub/Tiles.h"

namespace Shop::Views::Hub {

// How far each hub was scrolled when the player left it: 1 is the top.
class ScrollPersistence {
 public:
  // Storing again under the same uid overwrites the old value, so there is one position per hub,
  // held in memory.
  void Set(const std::string& hubUid, float value) { positions[hubUid] = value; }
  // Looks the uid up with contains and at, because operator[] would insert an entry and isn't
  // available on a const map. A hub without an entry yields 1.
  float Get(const std::string& hubUid) const { return positions.contains(hubUid) ? positions.at(hubUid) : 1; }
  // Afterwards Get returns 1 for this hub again. Erasing a uid that was not stored does nothing.
  void Reset(const std::string& hubUid) { positions.erase(hubUid); }

 private:
  std::map<std::string, float> positions;
};

namespace SectionPopup {

struct SectionPopupMapping : ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Object> Backdrop{this, "Backdrop"};
  Field<Button> CloseButton{this, "CloseButton"};
  Field<Label> TitleLabel{this, "TitleLabel"};
  Field<Qel::UI::ListView::RectTransformListMapping> Items{this, "Items"};
};

class SectionPopupView
    : public Qel::Mediation::Mapped<SectionPopupMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  Ref<Qel::UI::ListView::RectTransformListView<Models::ShopItem>> items;
  void Init() override;
  void Show(const Models::ShopSection& section);
  void Hide();

 private:
  Injected<HubSignals> Signals{this};
  std::optional<Qel::UI::Animation::Pop> pop;
};

class SectionPopupMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override;
  // Passes the controller's collection to the list, so the view must have set its items before
  // this runs.
  void Prepare() override { View->items->InitCollection(ItemController->Items); }
  Injected<SectionPopupView> View{this};
  Injected<HubSignals> Signals{this};
  Injected<Controllers::IShopItemController> ItemController{this};
};

}  // namespace SectionPopup

struct DefaultHeroMapping : ViewMapping {
  Field<Shared::MyWalletMapping> MyWallet{this, "MyWallet"};
};

struct VeloraHeroMapping : ViewMapping {
  Field<Label> InfoLabel{this, "InfoLabel"};
  Field<Button> ShopButton{this, "ShopButton"};
};

struct AreaMapping : ViewMapping {
  Field<Label> Headline{this, "Headline"};
  Field<Object> TilesHolder{this, "TilesHolder"};
};

struct HubMapping : ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Label> TitleLabel{this, "TitleLabel"};
  Field<DefaultHeroMapping> DefaultHero{this, "DefaultHero"};
  Field<VeloraHeroMapping> VeloraHero{this, "VeloraHero"};
  Field<Object> Areas{this, "Areas"};
  Field<ScrollView> Scroll{this, "Scroll"};
  Field<Layout> Layouter{this, "Layouter"};
  Field<Hub::SectionPopup::SectionPopupMapping> SectionPopup{this, "SectionPopup"};
};

// Areas and tiles are copied from the templates in `Shop/Tiles/`.
class HubView : public Qel::Sections::ViewBased::DialogSectionView<HubMapping> {
 public:
  void Init() override;
  void Render(const Models::Hub& hub, const HubPayload::Finder& finder, float scrollPosition);
  // Limits the reading to the range from 0.01 to 1 before it is stored: 0 becomes 0.01, 0.4 stays
  // 0.4, and an overshoot to 1.05 becomes 1.
  float DetectScrollPosition() const { return std::clamp(ui->Scroll->Position().y, 0.01f, 1.0f); }

 private:
  void RenderHero(const Models::Hub& hub);
  std::string BrandText(const std::string& suffix) const;
  Routine ScrollLater(Ref<Tiles::ITileView> target, float position);

  Injected<HubSignals> Signals{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  std::string hubUid;
};

class HubMediator : public Qel::Sections::ViewBased::SectionRealtimeMediator {
  void Init(const Value& data) override;
  void Activate() override { HubController->Request(payload.ShopUid); }
  void Choose(const Models::Section& section);
  void Refresh();
  // Uses the uid that Activate requests, so the payload must be filled before either runs. It
  // reads the live scroll view, which means it has to be called while the view still exists.
  void StoreScrollPosition() { Positions->Set(payload.ShopUid, View->DetectScrollPosition()); }

  Injected<HubView> View{this};
  Injected<HubSignals> Signals{this};
  Injected<ScrollPersistence> Positions{this};
  Injected<Controllers::IHubController> HubController{this};
  Injected<Controllers::IShopItemController> ItemController{this};
  Injected<Localizers::ShopItemLocalizer> Localizer{this};
  Injected<Services::IPurchaseViaWeb> PurchaseViaWeb{this};
  Injected<Services::IPlugin> Plugin{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Tracking::Signals::ScreenSignals> ScreenSignals{this};
  HubPayload payload;
  Controllers::Types openSection;  // the types of its items
};

}  // namespace Shop::Views::Hub
