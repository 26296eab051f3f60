/*
 * Talks to the server for the shop's hub, items, purchases and balance. Requests return nothing to
 * the caller: answers fill the controllers' models or raise their signals, and the views listen to
 * those. ShopSchemas describes the fields of the same messages. BindControllers binds the
 * controllers as singletons and adds two commands to the context's start, the second of which
 * turns purchases into tracking events.
 */
#include "shop/hub/Controllers.h"

#include "core/ModuleBoot.h"
#include "core/controllers/base/ApiController.h"
#include "core/controllers/base/ListController.h"
#include "core/schemas/SchemaObjects.h"
#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"

namespace Shop::Controllers {

namespace {

using Core::Controllers::Base::ApiController;

namespace Message::Shop {
// Schema, request and listener find each other by these names, so each must use the same constant.
constexpr const char *UpdateCoins = "Shop.UpdateCoins", *Items = "Shop.Items", *Purchase = "Shop.Purchase",
                     *Hub = "Shop.Hub";
}

struct ShopSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  ShopSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    // The small schemas come first because the larger ones nest them: an area holds tiles, and a
    // tile holds an item, a section or another record.
    const BasicSchema Availability{
        {"available", Boolean}, {"type", String}, {"unavailable_reason", String}, {"info", String}};
    const BasicSchema PriceRealMoney{
        {"web", String}, {"apple_product_uid", String}, {"google_product_uid", String}};
    // Three answers share this schema: the item list, the purchase and, inside its tiles, the hub.
    // A change here affects them all.
    const BasicSchema ShopItem{{"shop_item_uid", String},
                               {"type", String},
                               {"subtype", String},
                               {"card_id", Integer},
                               {"amount", Integer},
                               {"price_coins", BasicSchema{{"coins", Integer}}},
                               {"price_real_money", PriceRealMoney},
                               {"availability", Availability},
                               {"amount_already_owned", Integer},
                               {"max_amount_reached", Boolean},
                               {"can_purchase", Boolean},
                               {"cant_purchase_reason", String},
                               {"additional_info", String}};
    const BasicSchema ShopSection{{"label", String},
                                  {"description", String},
                                  {"info", String},
                                  {"button_text", String},
                                  {"types", StringArray},
                                  {"shop_uid", String},
                                  {"sample_cards", IntegerArray}};
    const BasicSchema ShopIap{{"uid", String}, {"price_real_money", PriceRealMoney}};
    const BasicSchema VeloraProduct{
        {"uid", String},   {"label", String},
        {"url", String},   {"image_url", String},
        {"price", String}, {"status", BasicSchema{{"available", Boolean}, {"label", String}}}};
    // Has a field for each kind of record. The tile's type tells which one the hub reads.
    const BasicSchema Tile{{"tile_type", String}, {"variant", String}, {"section", ShopSection},
                           {"item", ShopItem},    {"iap", ShopIap},    {"velora_product", VeloraProduct}};
    const BasicSchema Area{{"area_type", String}, {"headline", String}, {"tiles", ArrayOf(Tile)}};

    DescriptionFor(Message::Shop::UpdateCoins).Response({{"coins", Integer}});
    DescriptionFor(Message::Shop::Items)
        .Request({{"types", StringArray}})
        .Response({{"items", ArrayOf(ShopItem)}});
    DescriptionFor(Message::Shop::Purchase)
        .Request({{"shop_item_uid", String}, {"shop_uid", String}, {"types", StringArray}})
        .Response(Error +
                  BasicSchema{{"item", ShopItem}, {"silent", Boolean}, {"amount_purchased", Integer}});
    DescriptionFor(Message::Shop::Hub)
        .Request({{"shop_uid", String}})
        .Response({{"shop_uid", String}, {"title", String}, {"areas", ArrayOf(Area)}});
  }
};

ApiObject With(const Types& types, ApiObject request = {}) {
  // Without types the key is left out of the request. An empty list still counts as given and is
  // sent.
  if (types) request["types"] = *types;
  return request;
}

class HubController : public ApiController, public IHubController {
  // The answer goes into the Hub model, whose ChangeSignal makes the hub's mediator render.
  void PostConstruct() override { ListenForAnswer(Message::Shop::Hub, Hub); }
  void Request(const std::string& uid) override {
    // An empty uid stands for the main hub and is sent as a request without the field.
    Ask(Message::Shop::Hub, uid.empty() ? ApiObject() : ApiObject{{"shop_uid", uid}});
  }
};

class ShopItemController : public ApiController, public IShopItemController {
  void PostConstruct() override {
    ListenForAnswer(Message::Shop::Items, &ShopItemController::OnItems);
    ListenForAnswer(Message::Shop::Purchase, &ShopItemController::OnPurchase);
  }
  void RequestItems(const Types& types) override { Ask(Message::Shop::Items, With(types)); }
  void Purchase(const Models::ShopItem& item, const std::string& shopUid, const Types& types) override {
    Ask(Message::Shop::Purchase, With(types, {{"shop_item_uid", item.uid()}, {"shop_uid", shopUid}}));
  }
  void OnItems(const ServerEvent& event) {
    // Replaces the contents and keeps the collection object, so those who hold the pointer see the
    // new items.
    Items->Reset(Core::Controllers::Base::MakeAll<Models::ShopItem>(event.o.Get("items").If<ValueList>()));
  }
  void OnPurchase(const ServerEvent& event) {
    // An error ends the handling here, so an answer raises either ErrorSignal or PurchaseSignal,
    // not both.
    if (const auto error = Core::Models::GetError(event)) return ErrorSignal.Dispatch(error);
    PurchaseSignal.Dispatch(Make<Models::Purchase>(event.o));
  }
};

class WalletController : public ApiController, public IWalletController {
  // The balance can arrive unasked, so this listens for the message itself. Polling uses a plain
  // Send, as it isn't among the requests that block input.
  void PostConstruct() override { Listen(Message::Shop::UpdateCoins, MyWallet); }
  void PollUpdate() override { Api->Send(Message::Shop::UpdateCoins); }
};

using BootCommand = Core::ModuleBoot<ShopSchemas, IShopItemController, IWalletController, IHubController>;

class TrackingCommand : public Command {
  void Execute() override {
    ItemController->PurchaseSignal.AddListener(
        lifetime, [this](const std::shared_ptr<Models::Purchase>& purchase) {
          const Models::Item item = purchase->item();
          // A purchase may come without its item, and then neither event is sent.
          if (!item) return;
          EventSignals->ShopPurchase.Dispatch({item->type(), item->subtype()});
          // An item with a coin price raises both events, one without it just ShopPurchase.
          if (const auto price = item->price_coins())
            EventSignals->ItemPurchasedEventSignal.Dispatch(
                Tracking::Models::ItemPurchasedPayload::WithCoins(item->uid(), price->coins()));
        });
  }
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
  Injected<IShopItemController> ItemController{this};
};

}  // namespace

void BindControllers(Context& context) {
  // The models and signals are members of the controllers. With a second instance, a view could
  // listen to one while the answer filled the other.
  context.injector.Bind<IShopItemController>().To<ShopItemController>().AsSingleton();
  context.injector.Bind<IWalletController>().To<WalletController>().AsSingleton();
  context.injector.Bind<IHubController>().To<HubController>().AsSingleton();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

}  // namespace Shop::Controllers
