/*
 * Gives typed access to the shop data: a hub holds areas, an area holds tiles, and a tile carries
 * an item, a section, a coin package or a web product. Each getter reads its key on demand, and
 * most name a default for a missing one. Records with nested data override Update to turn that
 * data into typed records first, and then pass everything on to the base class. That order
 * matters, because the data is moved away in the last step.
 */
#pragma once

#include "core/tracking/Words.h"
#include "framework/models/EventCollection.h"
#include "framework/models/EventModel.h"
#include "framework/models/IIdentificable.h"

// The shop as the server lays it out. Below the hub, each reply replaces all records.
namespace Shop::Models {

using Qel::Models::EventModel;
using Qel::Models::Model;
using Tracking::Models::ShopItemSubType;
using Tracking::Models::ShopItemType;

// The constants here and in the next structs are plain C strings. Compare them with a std::string,
// as the getters return, so that the text is compared; two of the constants compared with each
// other would compare addresses.
struct TileType {
  static constexpr auto Item = "item", Section = "section", BuyCoins = "buy_coins",
                        MegaOnlinePack = "mega_online_pack", RewardedVideo = "rewarded_video",
                        BrivantorMaps = "brivantor_maps", VeloraProduct = "velora_product";
};
struct TileVariant {
  static constexpr auto SpecialOffer = "special_offer", SharedCards = "shared_cards",
                        IndividualCards = "individual_cards", ClassicBoosts = "classic_boosts",
                        ActionCards = "action_cards", VeloraProducts = "velora_products";
};
struct AreaType {
  static constexpr auto Default = "default", Highlighted = "highlighted";
};
struct AvailabilityType {
  static constexpr auto EnterCodeBonus = "enter_codes_bonus";
};

struct Availability : Model {
  bool available() const { return Val("available", false); }
  std::string type() const { return Val("type", ""); }
  std::string unavailable_reason() const { return Val("unavailable_reason", ""); }
  std::string info() const { return Val("info", ""); }
  bool HasEnterCodesBonusType() const { return type() == AvailabilityType::EnterCodeBonus; }
};

struct PriceCoins : Model {
  int coins() const { return Val("coins", 0); }
};

struct PriceRealMoney : Model {
  // An empty text stands for a missing entry in each of these getters, not a null.
  std::string web() const { return Val("web", ""); }
  std::string apple_product_uid() const { return Val("apple_product_uid", ""); }
  // The uid of a product, not its SKU.
  std::string google_product_uid() const { return Val("google_product_uid", ""); }
};

struct ShopItem : Model, Qel::Models::IIdentificable {
  std::string uid() const override { return Val("shop_item_uid", ""); }
  // An item that arrives without a type counts as a player.
  std::string type() const { return Val("type", ShopItemType::Player); }
  std::string subtype() const { return Val("subtype", "None"); }
  int card_id() const { return Val("card_id", 0); }
  int amount() const { return Val("amount", 0); }
  auto price_coins() const { return Val("price_coins", std::shared_ptr<PriceCoins>()); }  // or none
  // Or none.
  auto price_real_money() const { return Val("price_real_money", std::shared_ptr<PriceRealMoney>()); }
  // A missing record is replaced by an empty one, so callers can use the result without a null
  // check. The empty one reports available() as false, and AvailabilityView therefore shows such
  // an item as not available.
  auto availability() const { return Val("availability", Make<Availability>()); }
  int amount_already_owned() const { return Val("amount_already_owned", 0); }
  bool already_owned() const { return amount_already_owned() > 0; }
  bool max_amount_reached() const { return Val("max_amount_reached", false); }
  // Defaults to true, unlike the other flags: an item can be bought unless the data says
  // otherwise.
  bool can_purchase() const { return Val("can_purchase", true); }
  std::string cant_purchase_reason() const { return Val("cant_purchase_reason", ""); }
  std::string additional_info() const { return Val("additional_info", ""); }

  // Clears first, so that a price or reason from the earlier data can't survive when the new data
  // leaves it out. The nested records are built next, while data still has its content.
  void Update(ApiObject data) override {
    Clear();
    Nest<PriceCoins>(data, "price_coins");
    Nest<PriceRealMoney>(data, "price_real_money");
    Nest<Availability>(data, "availability");
    Model::Update(std::move(data));
  }
};
using Item = std::shared_ptr<ShopItem>;
using ShopItemCollection = Qel::Models::EventCollection<ShopItem>;

// Opens a list of the items of some types, or another hub.
struct ShopSection : Model {
  std::string label() const { return Val("label", ""); }
  std::string description() const { return Val("description", ""); }
  std::string info() const { return Val("info", ""); }
  std::string button_text() const { return Val("button_text", ""); }
  // Like sample_cards and the lists of tiles and areas, this returns a reference. Separate calls
  // then give iterators into the same container, which SectionView::Render relies on when it takes
  // begin() and end() from two calls. Don't keep the reference longer than the record.
  const auto& types() const { return Get<std::vector<std::string>>("types"); }
  std::string shop_uid() const { return Val("shop_uid", ""); }
  const auto& sample_cards() const { return Get<std::vector<int>>("sample_cards"); }
  // The presence of a shop_uid decides whether the section leads to another hub.
  bool IsForShop() const { return !shop_uid().empty(); }
};
using Section = std::shared_ptr<ShopSection>;

// A package of coins.
struct ShopIap : Model {
  std::string uid() const { return Val("uid", ""); }
  // Or none.
  auto price_real_money() const { return Val("price_real_money", std::shared_ptr<PriceRealMoney>()); }
  void Update(ApiObject data) override {
    Nest<PriceRealMoney>(data, "price_real_money");
    Model::Update(std::move(data));
  }
};

// A real product, which is sold on a web page.
struct VeloraProduct : Model {
  struct Status : Model {
    bool available() const { return Val("available", false); }
    std::string label() const { return Val("label", ""); }
  };
  std::string uid() const { return Val("uid", ""); }
  std::string label() const { return Val("label", ""); }
  std::string url() const { return Val("url", ""); }
  std::string image_url() const { return Val("image_url", ""); }
  std::string price() const { return Val("price", ""); }
  // VeloraProductView hides its whole status area if this is null.
  auto status() const { return Val("status", std::shared_ptr<Status>()); }  // or none
  void Update(ApiObject data) override {
    Nest<Status>(data, "status");
    Model::Update(std::move(data));
  }
};

// Only one of the four records is set, depending on the type.
struct Tile : Model {
  std::string tile_type() const { return Val("tile_type", ""); }
  std::string variant() const { return Val("variant", ""); }
  // Null if the tile carries another kind of record, as with the three getters below. The tile
  // views dereference the one they need without a check, so a view must be matched to tile_type
  // before its Render is called.
  auto item() const { return Val("item", Item()); }
  auto section() const { return Val("section", Section()); }
  auto iap() const { return Val("iap", std::shared_ptr<ShopIap>()); }
  auto velora_product() const { return Val("velora_product", std::shared_ptr<VeloraProduct>()); }
  // Tries all four keys whatever the tile type is, so a new kind of record needs its own line here
  // and a getter above.
  void Update(ApiObject data) override {
    Nest<ShopItem>(data, "item");
    Nest<ShopSection>(data, "section");
    Nest<ShopIap>(data, "iap");
    Nest<VeloraProduct>(data, "velora_product");
    Model::Update(std::move(data));
  }
};

struct Area : Model {
  // An area without a type is treated as a default one, and so needs no special case in the
  // caller.
  std::string area_type() const { return Val("area_type", AreaType::Default); }
  std::string headline() const { return Val("headline", ""); }
  bool HasHeadline() const { return !headline().empty(); }
  const auto& tiles() const { return Get<List<std::shared_ptr<Tile>>>("tiles"); }
  void Update(ApiObject data) override {
    NestAll<Tile>(data, "tiles");
    Model::Update(std::move(data));
  }
};

// One page. An update replaces its areas, and keeps a uid or title that it doesn't name.
struct Hub : EventModel {
  std::string uid() const { return Val("shop_uid", ""); }  // empty for the main hub
  std::string title() const { return Val("title", ""); }
  const auto& areas() const { return Get<List<std::shared_ptr<Area>>>("areas"); }
  // An update that leaves out "areas" gets an empty value for it, because a key that is not named
  // would keep its old content. For example, data with just a title changes the title and drops
  // the earlier areas.
  void Update(ApiObject data) override {
    if (!data.Has("areas")) data["areas"] = Value();
    NestAll<Area>(data, "areas");
    EventModel::Update(std::move(data));
  }
};

struct Purchase : Model {
  bool silent() const { return Val("silent", false); }
  int amount_purchased() const { return Val("amount_purchased", 0); }
  // Converts the raw data on each call, so two calls return two separate objects. Keep the result
  // if you need the same item twice. Anything but an object under "item" gives null.
  Item item() const {  // or none
    const auto* data = (*this)["item"].If<ApiObject>();
    return data ? Make<ShopItem>(*data) : nullptr;
  }
};

struct Wallet : EventModel {
  int coins() const { return Val("coins", 0); }
};

}  // namespace Shop::Models
