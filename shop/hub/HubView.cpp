/*
 * Builds the hub screen from the server's areas and tiles, and acts on what the player does there.
 * HubMediator hears that the Hub model has changed and passes it to HubView, which rebuilds the
 * tiles and scrolls a frame later. Clicks come back as shared signals, which the mediator turns
 * into purchases, requests or changes of screen. It keeps the types of the section open in the
 * popup, so that purchases and refreshes can include them. The scroll position is stored before
 * steps that may rebuild or leave the screen.
 */
#include "shop/hub/HubView.h"

#include "core/config/AppConfig.h"
#include "engine/resources/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/External.h"
#include "framework/ui/ScrollRectHelper.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"

namespace Shop::Views::Hub {

using Models::TileType;
using Models::TileVariant;
using namespace Qel::UI::ListView;

namespace {

class ListItemView : public RectTransformItemView<Models::ShopItem> {
  void Fill(const Models::Item& item, int) override { Presenter().PresentItem(item); }
  void Clear() override { Presenter().Hide(); }
  Marketplace::Items::ItemView& Presenter() {
    // Made on the first Fill or Clear and then kept, so refilling the slot reuses the same
    // presenter.
    if (!view)
      view = GetInChildren<Marketplace::Items::ItemMapping>(true)->AddView<Marketplace::Items::ItemView>();
    return *view;
  }
  Ref<Marketplace::Items::ItemView> view;
};

class ItemsView : public RectTransformListView<Models::ShopItem> {
  RectTransformItemView<Models::ShopItem>* AddItemView(RectTransformSlotView& slot) override {
    return slot.GetObject().Add<ListItemView>();
  }
};

Object& Copy(const std::string& name, Object& parent) {
  return Template::Copy(Resources::Current().Load<Template>("Shop/Tiles/" + name), &parent);
}

std::string TemplateOf(const std::string& variant, const Models::ShopSection& section) {
  // Sample cards are tested first: a section with some gets "BrandCardsSection" even if its shop
  // is "skylark_cards".
  if (variant == TileVariant::VeloraProducts) {
    if (!section.sample_cards().empty()) return "BrandCardsSection";
    return section.shop_uid() == "skylark_cards" ? "SkylarksSection" : "BrandSection";
  }
  constexpr std::pair<const char*, const char*> Own[] = {{TileVariant::SharedCards, "ClubSection"},
                                                         {TileVariant::IndividualCards, "PlayersSection"},
                                                         {TileVariant::ClassicBoosts, "BoostsSection"},
                                                         {TileVariant::ActionCards, "ActionsSection"}};
  const auto own = std::ranges::find(Own, variant, [](const auto& one) { return std::string(one.first); });
  // A variant that isn't in the table still gets the plain "Section" template, so it is shown.
  return own == std::end(Own) ? "Section" : own->second;
}

// Returns none for a type of tile that the game doesn't show, and for a tile without its record.
Tiles::ITileView* BuildTile(const Models::Tile& tile, Object& holder) {
  using namespace Tiles;
  const std::string type = tile.tile_type(), variant = tile.variant();
  // Each branch tests for the record before it copies a template, so a tile that is skipped leaves
  // no empty object in the holder.
  if (type == TileType::Item && tile.item())
    return Copy(variant == TileVariant::SpecialOffer ? "SpecialOffer" : "Item", holder).Add<Item::ItemView>();
  if (type == TileType::Section && tile.section())
    return Copy(TemplateOf(variant, *tile.section()), holder).Add<Section::SectionView>();
  if (type == TileType::BuyCoins && tile.iap()) return Copy("BuyCoins", holder).Add<BuyCoinsView>();
  if (type == TileType::VeloraProduct && tile.velora_product())
    return Copy("Product", holder).Add<VeloraProductView>();
  // This type and the next carry no record, so the type alone decides.
  if (type == TileType::MegaOnlinePack) return Copy("MegaOnlinePack", holder).Add<MegaOnlinePackView>();
  if (type == TileType::RewardedVideo)
    return Copy("RewardedVideo", holder).Add<RewardedVideo::RewardedVideoView>();
  return nullptr;
}

}  // namespace

namespace SectionPopup {

void SectionPopupView::Init() {
  // Raises the signal instead of hiding directly, because HubMediator has to forget the open
  // section at the same time.
  UIHelper::DetectClick(*ui->CloseButton, {lifetime, Signals->CloseShopSection});
  items = ui->Items->AddView<ItemsView>();
  pop.emplace(*ui->Dialog);
  ui->Backdrop->SetActive(false);
}

void SectionPopupView::Show(const Models::ShopSection& section) {
  ui->TitleLabel->SetText(section.label());
  ui->Backdrop->SetActive(true);
  pop->Set(true);
  // The list is reused, and would otherwise open where the last section was left.
  items->ScrollBack();
}

void SectionPopupView::Hide() {
  ui->Backdrop->SetActive(false);
  pop->Set(false);
}

void SectionPopupMediator::Init() {
  listeners
      .Register(Signals->ChooseShopSection,
                [this](const Models::Section& section) {
                  // Sections that are shops get a hub screen of their own from
                  // HubMediator::Choose. For the others it requests the items on this same signal.
                  if (!section->IsForShop()) View->Show(*section);
                })
      .Register(Signals->CloseShopSection, [this] { View->Hide(); });
}

}  // namespace SectionPopup

void HubView::Init() {
  ui->DefaultHero->MyWallet->AddView<Shared::MyWalletView>();
  // Both heroes stay hidden until RenderHero knows which of them the hub needs.
  ui->DefaultHero->SetActiveSelf(false);
  ui->VeloraHero->SetActiveSelf(false);
  UIHelper::DetectClick(*ui->VeloraHero->ShopButton,
                        {lifetime, [this] { Signals->OpenUrl.Dispatch(BrandText(".info_url")); }});
  ui->SectionPopup->AddView<SectionPopup::SectionPopupView>();
}

void HubView::Render(const Models::Hub& hub, const HubPayload::Finder& finder, float scrollPosition) {
  RenderHero(hub);
  Qel::UI::ViewHelper::EmptyTransform(ui->Areas->transform);
  Tiles::ITileView* target = nullptr;
  const Button* button = nullptr;  // of the first such tile that can be bought
  for (const auto& area : hub.areas()) {
    const bool isHighlighted = area->area_type() == Models::AreaType::Highlighted;
    // An area of an unknown type is skipped together with its tiles.
    if (!isHighlighted && area->area_type() != Models::AreaType::Default) continue;
    const AreaMapping& shelf =
        *Copy(isHighlighted ? "HighlightedArea" : "Area", *ui->Areas).Get<AreaMapping>();
    shelf.Headline->SetText(area->headline());
    shelf.Headline->GetObject().SetActive(area->HasHeadline());
    for (const auto& tile : area->tiles()) {
      Tiles::ITileView* view = BuildTile(*tile, *shelf.TilesHolder);
      if (!view) continue;
      view->Render(*tile);
      // An empty finder must not be called, as std::function would throw. If the finder accepts
      // the second and the fifth tile, the screen scrolls to the fifth, while the focus goes to
      // the second's button, or to the fifth's if the second has none.
      if (!finder || !finder(*tile)) continue;
      target = view;
      if (!button) button = view->GetInChildren<Button>();
    }
  }
  if (button) Runtime::Current().System<KeyboardFocus>().Lead(button->GetObject());
  // Without a finder the stored position is restored. A finder that accepted no tile leaves the
  // scroll view alone.
  if (target || !finder) Run(ScrollLater(target, scrollPosition));
}

// Once the old tiles are gone and the new ones have their places.
Routine HubView::ScrollLater(Ref<Tiles::ITileView> target, float position) {
  using Qel::UI::ScrollRectHelper;
  co_await NextFrame();
  ui->Layouter->RebuildNow();
  ScrollView& scroll = *ui->Scroll;
  // A tween still running from an earlier render would pull against the new position.
  Tweens::Stop(scroll);
  // With no tile to show, the position is set at once, without a tween.
  if (!target) co_return scroll.SetPosition({0, position});
  const float centre = ScrollRectHelper::NormalizeScrollCenter(scroll, target->ScrollTarget(),
                                                               ScrollRectHelper::Axis::Vertical);
  Tweens::To(scroll, &ScrollView::Position, &ScrollView::SetPosition,
             Vector2{0, std::clamp(centre, 0.0f, 1.0f)}, 0.25f)
      .SetEase(Ease::InOutCubic);
}

void HubView::RenderHero(const Models::Hub& hub) {
  // Comes first because BrandText builds its keys from it.
  hubUid = hub.uid();
  const auto& brands = AppConfig::Shop::VeloraProductsHubs;
  const bool isBrand = std::ranges::find(brands, hubUid) != brands.end();
  ui->TitleLabel->SetText(hub.title());
  ui->DefaultHero->SetActiveSelf(!isBrand);
  ui->VeloraHero->SetActiveSelf(isBrand);
  if (isBrand) ui->VeloraHero->InfoLabel->SetText(BrandText(".info"));
}

std::string HubView::BrandText(const std::string& suffix) const {
  // The hub's own text wins over the shared one: for "skylark_cards" and ".info" it tries
  // "skylark_cards.info", then "velora_products.info". If neither exists the result is empty, and
  // the mediator doesn't open an empty address.
  for (const std::string& key : {hubUid + suffix, "velora_products" + suffix}) {
    if (Babel->Has(key)) return Babel->Get(key);
  }
  return "";
}

void HubMediator::Init(const Value& data) {
  // Without a payload the default one stays, which means the main hub and no tile to scroll to.
  if (const auto given = data.If<HubPayload>()) payload = *given;
  earlyListeners
      .Register(HubController->Hub.ChangeSignal,
                [this] {
                  // Fetching also clears the finder, so later renders, such as after a refresh, go
                  // back to the stored position.
                  View->Render(HubController->Hub, payload.FetchAndResetScrollTo(),
                               Positions->Get(payload.ShopUid));
                })
      .Register(ItemController->PurchaseSignal,
                [this](const std::shared_ptr<Models::Purchase>& purchase) {
                  // A silent purchase, or one without an item, gives no notification.
                  if (const Models::Item item = purchase->item(); item && !purchase->silent())
                    Notifier->ShowNotification(Localizer->Purchased(*item, purchase->amount_purchased()));
                })
      .Register(ItemController->ErrorSignal, [this](const std::shared_ptr<Core::Models::Error>& error) {
        Core::Models::ShowError(*Notifier, error);
        Refresh();  // what is on offer may have changed since, at midnight for one
      });
  listeners.Register(Signals->EnterCode, [this] { Switcher->To("RedeemCode"); })
      .Register(Signals->ChooseShopSection, [this](const Models::Section& section) { Choose(section); })
      .Register(Signals->CloseShopSection, [this] { openSection.reset(); })
      .Register(Signals->RefreshSignal, [this] { Refresh(); })
      .Register(Signals->PersistScrollPosition, [this] { StoreScrollPosition(); })
      .Register(Signals->PurchaseViaCoins,
                [this](const Models::Item& item) {
                  StoreScrollPosition();
                  // Takes the uid from the server's answer, since the payload's is empty for the
                  // main hub.
                  ItemController->Purchase(*item, HubController->Hub.uid(), openSection);
                })
      .Register(Signals->PurchaseViaWeb,
                [this](const Models::Item& item) {
                  StoreScrollPosition();
                  PurchaseViaWeb->Buy(item->uid(), {lifetime, [this] { Refresh(); }});
                })
      .Register(Signals->OpenUrl, [](const std::string& url) {
        if (!url.empty()) Qel::External::OpenUrl(url);
      });
  Plugin->OnBack({lifetime, [this] {
                    // Going back drops the stored position, so the next visit to this hub doesn't
                    // resume there. Going on to another hub keeps it.
                    Positions->Reset(payload.ShopUid);
                    Switcher->Back();
                  }});
}

void HubMediator::Choose(const Models::Section& section) {
  // Clears the last section's items, so they don't stand in the popup while the new ones are on
  // their way.
  ItemController->Reset();
  if (section->IsForShop()) {
    StoreScrollPosition();
    // Both hubs use the same model, so the next screen would otherwise start from this one's
    // areas.
    HubController->Reset();
    Switcher->To("ShopHub", Value::Of(HubPayload{section->shop_uid()}));
    return;
  }
  // Kept for as long as the popup is open, because purchases and refreshes send these types along.
  openSection = section->types();
  ItemController->RequestItems(openSection);
  ScreenSignals->TrackMarketplaceSignal.Dispatch({section->types()});
}

void HubMediator::Refresh() {
  StoreScrollPosition();
  // Uses the payload's uid, which still names this screen's hub when the model has been cleared.
  HubController->Request(payload.ShopUid);
  if (openSection) ItemController->RequestItems(openSection);
}

}  // namespace Shop::Views::Hub
