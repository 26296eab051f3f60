/*
 * Declares the views that make up the shop's tiles and articles, each with a mapping of the layout
 * parts it needs. Article views live in Marketplace::Items and can be used on a tile or in a list;
 * tile views derive from ITileView, so the hub can treat them alike. A view is constructed, builds
 * its children in PostConstruct, and gets its record through Render or PresentItem, in that order.
 * User actions go out through the injected HubSignals instead of direct calls to the screen. The
 * stored records are shared pointers, so a view keeps its record alive after the model has been
 * replaced.
 */
#pragma once

#include "cards/shared/views/FlatCards.h"
#include "core/views/remoteimage/EngineUIRemoteImage.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "framework/sections/ISwitcher.h"
#include "framework/ui/tooltip/TooltipArea.h"
#include "meta/ads/RewardedVideo.h"
#include "shop/hub/Controllers.h"
#include "shop/hub/Localizer.h"
#include "shop/iap/SingleProduct.h"

namespace Shop::Views {

using Qel::Mediation::ViewMapping;
using ::Shared::Views::DialogCard::DialogCardMapping;
using ::Shared::Views::DialogCard::DialogCardView;

namespace Hub {

// All that tiles and items have to say to the screen.
struct HubSignals {
  // PersistScrollPosition should be dispatched before a tile leaves the screen, as BuyCoinsView
  // does, and RefreshSignal when the shown data may be out of date, as after a purchase.
  Signal<> EnterCode, CloseShopSection, RefreshSignal, PersistScrollPosition;
  // Sections and items travel as shared pointers, so a listener may keep them after the tile that
  // sent them is gone.
  Signal<Models::Section> ChooseShopSection;
  Signal<Models::Item> PurchaseViaCoins, PurchaseViaWeb;
  Signal<std::string> OpenUrl;
};

}  // namespace Hub

// One article, on a tile or in a section's list.
namespace Marketplace::Items {

struct AvailabliltyMapping : ViewMapping {
  Field<Object> Available{this, "Available"}, NotAvailable{this, "NotAvailable"};
  Field<Label> InfoLabel{this, "InfoLabel"}, UnavailableReasonLabel{this, "UnavailableReasonLabel"};
  Field<Button> BonusInfoButton{this, "BonusInfoButton"};
};

// Explains why an item is or isn't available. It stores nothing from the item, because its one
// button opens the same popup for all items.
class AvailabilityView : public Qel::Mediation::Mapped<AvailabliltyMapping> {
 public:
  void PostConstruct() override;
  void Render(const Models::ShopItem& item);

 private:
  Injected<Services::IPlugin> Plugin{this};
};

struct PriceCoinsMapping : ViewMapping {
  Field<Label> PriceLabel{this, "PriceLabel"};
  Field<Button> BuyButton{this, "BuyButton"};
  Field<Object> CannotPurchase{this, "CannotPurchase"};
};

// Offers an item for coins, but doesn't check the player's balance: the button follows
// can_purchase alone.
class PriceCoinsView : public Qel::Mediation::Mapped<PriceCoinsMapping> {
 public:
  void PostConstruct() override;
  void Render(const Models::Item& item);

 private:
  Injected<Hub::HubSignals> Signals{this};
  Injected<Localizers::ShopItemLocalizer> Localizer{this};
  // Null until the first Render, and read by the click handler set up in PostConstruct.
  Models::Item offered;
};

struct PriceRealMoneyMapping : ViewMapping {
  Field<Object> CannotPurchase{this, "CannotPurchase"};
  Field<InAppPurchase::Views::SingleProductMapping> SingleProduct{this, "SingleProduct"};
};

// A finished purchase refreshes the hub.
class PriceRealMoneyView : public Qel::Mediation::Mapped<PriceRealMoneyMapping> {
 public:
  Signal<> WebBuySignal;  // he wants to pay on the web instead
  void PostConstruct() override;
  // Takes the flag and the price apart from any item, so that an article and a coin package, which
  // has no such flag, can both use this view. A null price hides it.
  void Render(bool canPurchase, const std::shared_ptr<Models::PriceRealMoney>& price);

 private:
  Injected<Hub::HubSignals> Signals{this};
  // Created in PostConstruct, and needed by Render as soon as there is a price.
  Ref<InAppPurchase::Views::SingleProductView> product;
};

struct ItemMapping : ViewMapping {
  Field<Label> ItemTitle{this, "ItemTitle"}, AmountLabel{this, "AmountLabel"},
      OwnedAmountLabel{this, "OwnedAmountLabel"};
  Field<Object> AmountHolder{this, "AmountHolder"}, AdditionalInfoHolder{this, "AdditionalInfoHolder"};
  Field<Qel::UI::Tooltip::TooltipArea> AdditionalInfoTooltip{this, "AdditionalInfoTooltip"};
  // Its absence changes the layout: the info text is then offered through AdditionalInfoHolder and
  // the tooltip.
  Field<Label> AdditionalInfoLabel{this, "AdditionalInfoLabel", Optional};
  Field<Label> OwnedDescriptionLabel{this, "OwnedDescriptionLabel", Optional};
  Field<Object> HasOneIndicator{this, "HasOneIndicator"}, HasMultipleIndicator{this, "HasMultipleIndicator"};
  Field<AvailabliltyMapping> Availablilty{this, "Availablilty"};
  Field<PriceCoinsMapping> PriceCoins{this, "PriceCoins"};
  Field<PriceRealMoneyMapping> PriceRealMoney{this, "PriceRealMoney"};
  Field<DialogCardMapping> DialogCard{this, "DialogCard"};
};

// Shows one article by handing it to four child views. PresentItem sets every part anew, so the
// same view can show one item after another, with or without Hide in between.
class ItemView : public Qel::Mediation::Mapped<ItemMapping> {
 public:
  void PostConstruct() override;
  void PresentItem(const Models::Item& item);
  void Hide();

 private:
  Injected<Localizers::ShopItemLocalizer> Localizer{this};
  Injected<Core::Services::ICardRepository> CardRepository{this};
  Ref<AvailabilityView> availability;
  Ref<PriceCoinsView> coins;
  Ref<PriceRealMoneyView> money;
  Ref<DialogCardView> card;
  Injected<Hub::HubSignals> Signals{this};
  // Kept for the web purchase, whose signal carries no item. Null until PresentItem has been
  // called.
  Models::Item presented;
};

}  // namespace Marketplace::Items

// Each reply creates new tiles.
namespace Hub::Tiles {

// The common face of all tiles. Derived classes leave their overrides private, so Render is called
// through this base, where it is public.
class ITileView : public Qel::Mediation::View {
 public:
  // A tile is its own scroll target, so scrolling to it needs no knowledge of its layout.
  const Transform& ScrollTarget() const { return GetTransform(); }
  // Empty rather than pure, because tiles such as MegaOnlinePackView show nothing that depends on
  // the record.
  virtual void Render(const Models::Tile&) {}

 protected:
  Injected<HubSignals> Signals{this};
};

struct BuyCoinsMapping : ViewMapping {
  // The leading :: is needed because the member Label has the same name as its type and hides it
  // inside this struct.
  Field<::Label> Label{this, "Label"}, Description{this, "Description"};
  Field<Image> Icon{this, "Icon"};
  Field<Sprite> IconDefault{this, "IconDefault"}, IconTier1{this, "IconTier1"}, IconTier2{this, "IconTier2"},
      IconTier3{this, "IconTier3"};
  Field<Marketplace::Items::PriceRealMoneyMapping> PriceRealMoney{this, "PriceRealMoney"};
};

// Sells a coin package, reusing the price view of the articles. That view handles the purchase in
// the store, while its WebBuySignal is answered here with BuyOnTheWeb.
class BuyCoinsView : public Qel::Mediation::Mapped<BuyCoinsMapping, ITileView> {
  void PostConstruct() override;
  void Render(const Models::Tile& tile) override;
  void BuyOnTheWeb();
  Injected<InAppPurchase::Services::IPaymentGate> Gate{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<Localizers::ShopItemLocalizer> Localizer{this};
  // Its signal is connected in PostConstruct, so the view has to exist before any Render.
  Ref<Marketplace::Items::PriceRealMoneyView> price;
};

namespace Item {

struct PackIllustrationMapping : ViewMapping {
  Field<Vector3> NonPack{this, "NonPack", Vector3()}, Pack{this, "Pack", Vector3{0, 0, 2.8f}};  // degrees
};

// Wraps the article's mapping of the same name from Marketplace::Items, which is why that one is
// written with its namespace.
struct ItemMapping : ViewMapping {
  Field<PackIllustrationMapping> PackIllustration{this, "PackIllustration"};
  Field<Marketplace::Items::ItemMapping> Item{this, "Item"};
};

// Adds the pack illustration to an article. The inner view does the rest, including the purchase
// signals, so this class needs no handlers.
class ItemView : public Qel::Mediation::Mapped<ItemMapping, ITileView> {
  void PostConstruct() override;
  void Render(const Models::Tile& tile) override;
  Ref<Marketplace::Items::ItemView> item;
};

}  // namespace Item

namespace Section {

struct SectionTextsMapping : ViewMapping {
  Field<::Label> ButtonLabel{this, "ButtonLabel"};
  Field<Button> OpenButton{this, "OpenButton"};
  // A variant may leave out any of these three, and its text is then skipped. The button and its
  // label are not optional.
  Field<::Label> Label{this, "Label", Optional}, Description{this, "Description", Optional},
      Info{this, "Info", Optional};
};

// Each variant lays its cards in another way.
struct SectionMapping : ViewMapping {
  Field<SectionTextsMapping> Texts{this, "Texts"};
  // A variant without cards is valid: the loops over them simply don't run.
  Fields<DialogCardMapping> Cards{this, "Cards", Optional};
};

class SectionView : public Qel::Mediation::Mapped<SectionMapping, ITileView> {
  void PostConstruct() override;
  void Render(const Models::Tile& tile) override;
  Injected<Core::Services::ICardRepository> CardRepository{this};
  // Filled once, in the order of the mapping, which is also the order in which sample cards are
  // handed out.
  std::vector<Ref<DialogCardView>> cards;
  // Sent with ChooseShopSection at the click, so it is the section rendered last.
  Models::Section section;
};

}  // namespace Section

struct MegaOnlinePackMapping : ViewMapping {
  Field<Button> MegaBonusOpenButton{this, "MegaBonusOpenButton"},
      BlisterOpenButton{this, "BlisterOpenButton"}, BoxOpenButton{this, "BoxOpenButton"};
};

// Has no Render of its own, as its three buttons open localized addresses whatever the tile's
// record holds.
class MegaOnlinePackView : public Qel::Mediation::Mapped<MegaOnlinePackMapping, ITileView> {
  void PostConstruct() override;
  Injected<Qel::I18n::IBabel> Babel{this};
};

namespace RewardedVideo {
struct RewardedVideoMapping : ViewMapping {
  Field<Ads::Views::RewardedVideo::RewardedVideoMapping> Ad{this, "Ad"};
};
class RewardedVideoView : public ITileView {};  // its template says that there are no videos
}  // namespace RewardedVideo

struct VeloraProductMapping : ViewMapping {
  Field<Label> TitleLabel{this, "TitleLabel"}, StatusLabel{this, "StatusLabel"},
      PriceLabel{this, "PriceLabel"};
  Field<Core::Views::RemoteImage::EngineUIRemoteImage> RemoteImage{this, "RemoteImage"};
  Field<Button> ShowButton{this, "ShowButton"};
  Field<Object> StatusHolder{this, "StatusHolder"}, PriceHolder{this, "PriceHolder"};
  Field<Object> StatusBackgroundAvailable{this, "StatusBackgroundAvailable"},
      StatusBackgroundUnavailable{this, "StatusBackgroundUnavailable"};
};

// Leads to a product's web page through OpenUrl; nothing is bought inside the app.
class VeloraProductView : public Qel::Mediation::Mapped<VeloraProductMapping, ITileView> {
  void PostConstruct() override;
  void Render(const Models::Tile& tile) override;
  // Must be set by Render before the button is used, because the click handler reads the url from
  // it.
  std::shared_ptr<Models::VeloraProduct> product;
};

}  // namespace Hub::Tiles
}  // namespace Shop::Views
