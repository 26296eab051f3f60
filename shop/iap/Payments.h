#pragma once

#include <optional>

#include "base/signals/Callback.h"
#include "core/models/Error.h"

class Context;

// Sells products for money through the store, one at a time. The server verifies and credits each purchase, and only
// then is it consumed.
namespace InAppPurchase {

namespace Models {

struct Category {
  static constexpr auto Coins = "coins", RandomCards = "random_cards", ShopItem = "shop_items",
                        DailyPacks = "daily_packs";
};

struct ServerProduct : Qel::Models::Model {
  std::string uid() const { return Val("uid", ""); }  // the name that screens use
  std::string sku() const { return Val("sku", ""); }  // the name that the store uses
  std::string category() const { return Val("category", ""); }
  int amount_of_coins() const { return Val("amount_of_coins", 0); }
};

// A product as the store describes it.
struct ClientProduct {
  std::string sku, title, description, price, currencyCode;
  double priceAmount = 0;
};

struct AvailableProduct : ClientProduct {
  std::string uid, category;
  int amountOfCoins = 0;
};

struct Purchase {
  std::string sku, receipt, external_uid;
};

}  // namespace Models

namespace Controllers {

class IProductsController {
 public:
  virtual ~IProductsController() = default;
  std::vector<Models::AvailableProduct> Products;
  Signal<> ChangeSignal;
  const Models::AvailableProduct* FindByUid(const std::string& uid) const {
    const auto found = std::ranges::find(Products, uid, &Models::AvailableProduct::uid);
    return found == Products.end() ? nullptr : &*found;
  }
  virtual void RequestProducts() = 0;
  virtual bool CanPurchase(const std::string& sku) const = 0;  // not while a purchase of it is unfinished
};

class IPurchaseController {
 public:
  virtual ~IPurchaseController() = default;
  Signal<std::string> Started, Deferred, Finished;  // with the SKU
  Signal<Models::Purchase> Purchased;  // the store says that it is paid; the server hasn't verified that yet
  Signal<std::shared_ptr<Core::Models::Error>> ErrorOccured;
  Signal<> NothingConsumed;  // the server's answer to the payment names no product to consume
  virtual void StartTransactionForProduct(const Models::AvailableProduct& product) = 0;
  virtual void PurchaseProduct(const std::string& sku) = 0;
  // Has the server credit what was paid before the program ended, or while it was pending.
  virtual void FinishAllButPending() = 0;
};

}  // namespace Controllers

namespace Services {

class IPaymentGate {
 public:
  virtual ~IPaymentGate() = default;
  // Calls back with the parental consent, if that was asked for.
  virtual void Purchase(Callback<std::optional<bool>> onAllow) = 0;
};

class IPurchaseAProduct {
 public:
  virtual ~IPurchaseAProduct() = default;
  // `done` is called once the store has been asked and all is over, however it went.
  virtual void Buy(const Models::AvailableProduct& product, Callback<> done) = 0;
};

class NullPurchaseAProduct : public IPurchaseAProduct {
  void Buy(const Models::AvailableProduct&, Callback<>) override {}
};

class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual void PollForCoins() = 0;
};

}  // namespace Services

struct Bindings {
  static void Perform(::Context& context);
  static void NameTypes();
};

}  // namespace InAppPurchase
