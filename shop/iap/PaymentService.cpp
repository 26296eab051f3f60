/*
 * Connects the shop to the Google billing store: it passes requests on to the store and turns the
 * store's answers into signals with the app's own models. Enable must come first, since it
 * attaches the listeners. Whether billing is connected is shared by the whole process, while
 * lastPurchases belongs to one service and mirrors what is owned but not yet consumed. An
 * inventory answer replaces that list, a purchase adds to it and a consumption removes from it.
 * CanPurchase and Leftovers read the list without asking the store.
 */
#include "shop/iap/PaymentService.h"

#include "core/config/AppConfig.h"
#include "engine/runtime/Runtime.h"

namespace InAppPurchase::Services {

using StandIn::StorePurchase;

namespace {

// Bound as a value that all scenes share.
struct Connection {
  explicit Connection(Runtime&) {}
  bool isEnabled = false, canMakePayments = false;
};
// Both helpers fetch the object from the runtime on each call, so a new service finds the state
// that an earlier one left.
Connection& OfProcess() { return Runtime::Current().System<Connection>(); }
StandIn::Store& TheStore() { return Runtime::Current().System<StandIn::Store>(); }

Models::Purchase Translate(const StorePurchase& purchase) {
  return {purchase.productId, purchase.purchaseToken, ""};
}

}  // namespace

void GoogleBillingPaymentService::Enable() {
  StandIn::Store& store = TheStore();
  // A scene that ended before the store's answer has left the next one to ask again.
  if (!OfProcess().isEnabled) store.Init(AppConfig::IAP::GooglePublicKey());
  store.BillingSupported.AddListener(lifetime, [this] {
    OfProcess().canMakePayments = OfProcess().isEnabled = true;
    Ready.Dispatch();
  });
  // Leaves isEnabled as it is. If billing was never supported, it stays false, and the next Enable
  // calls Init again.
  store.BillingNotSupported.AddListener(lifetime, [] { OfProcess().canMakePayments = false; });
  store.QueryInventorySucceeded.AddListener(lifetime, this, &GoogleBillingPaymentService::OnInventory);
  store.PurchaseSucceeded.AddListener(lifetime, [this](const StorePurchase& purchase) {
    logger.Log("New purchase to remember: " + purchase.ToString());
    // Remembered before the signal goes out, so a listener that calls CanPurchase already gets
    // false. A waiting purchase is stored too and blocks its product as well.
    lastPurchases.push_back(purchase);
    (purchase.IsWaiting() ? Deferred : Purchased).Dispatch(Translate(purchase));
  });
  store.ConsumePurchaseSucceeded.AddListener(lifetime, [this](const StorePurchase& purchase) {
    logger.Log("Purchase consumed: " + purchase.ToString());
    // Drops the product before Consumed is dispatched, so listeners can buy it again at once.
    std::erase_if(lastPurchases,
                  [&](const StorePurchase& other) { return other.productId == purchase.productId; });
    Consumed.Dispatch(Translate(purchase));
  });
  for (auto* failure : {&store.QueryInventoryFailed, &store.PurchaseFailed, &store.ConsumePurchaseFailed})
    failure->AddListener(lifetime, this, &GoogleBillingPaymentService::Fail);
  // If the connection existed before, Init was skipped, so readiness is announced here. This comes
  // last, when all listeners are in place to receive answers to requests made by a Ready listener.
  if (OfProcess().isEnabled) Ready.Dispatch();
}

bool GoogleBillingPaymentService::CanMakePayments() const { return OfProcess().canMakePayments; }
void GoogleBillingPaymentService::RequestProductData(const std::vector<std::string>& skus) {
  TheStore().QueryInventory(skus);
}
void GoogleBillingPaymentService::PurchaseProduct(const std::string& sku) { TheStore().PurchaseProduct(sku); }

void GoogleBillingPaymentService::Consume(const std::string& sku) {
  logger.Log("Regular consume product: " + sku);
  TheStore().ConsumeProduct(sku);
}

// A product is free to buy if no remembered purchase has its SKU. The purchase is dereferenced for
// the log just in the branch where one was found.
bool GoogleBillingPaymentService::CanPurchase(const std::string& sku) const {
  const auto owned = std::ranges::find(lastPurchases, sku, &StorePurchase::productId);
  const bool isFree = owned == lastPurchases.end();
  logger.Log(isFree ? "Found no existing purchases for SKU: " + sku
                    : "Found existing purchases for SKU:" + sku + "\n" + owned->ToString());
  return isFree;
}

// Only collects, in spite of its log texts: nothing is consumed or removed here. With one waiting
// and one completed purchase, it returns the completed one.
std::vector<Models::Purchase> GoogleBillingPaymentService::Leftovers() const {
  logger.Log("Force consume purchases");
  std::vector<Models::Purchase> leftovers;
  for (const StorePurchase& purchase : lastPurchases) {
    const bool isWaiting = purchase.IsWaiting();
    logger.Warn((isWaiting ? "Skip force consumption of: " : "Force consume purchase: ") +
                purchase.ToString());
    if (!isWaiting) leftovers.push_back(Translate(purchase));
  }
  return leftovers;
}

void GoogleBillingPaymentService::OnInventory(const std::vector<StorePurchase>& owned,
                                              const std::vector<StandIn::StoreProduct>& details) {
  // Replaces the list instead of merging, so a purchase that the store no longer reports stops
  // blocking its product. It happens before ProductsLoaded, whose listeners can then rely on
  // CanPurchase.
  lastPurchases = owned;
  logger.Log("Remember existing purchases:\n" +
             List(owned).ConvertAll([](const auto& one) { return one.ToString(); }).Join("\n"));
  std::vector<Models::ClientProduct> products;
  for (const StandIn::StoreProduct& product : details) {
    // The store gives the amount in millionths of the currency unit: 1990000 becomes about 1.99.
    products.push_back({product.productId, product.title, product.description, product.price,
                        product.priceCurrencyCode, static_cast<float>(product.priceAmountMicros) / 1e6f});
  }
  ProductsLoaded.Dispatch(products);
}

// Handles failures of inventory, purchase and consumption alike, so a listener can tell them apart
// by the text at most. An empty reason is replaced, so that the error has a message.
void GoogleBillingPaymentService::Fail(const std::string& reason) {
  const std::string text = reason.empty() ? "Failed for unknown reason" : reason;
  logger.Error("Error occured: " + text);
  ErrorOccured.Dispatch(std::make_shared<Core::Models::Error>(text, "", ""));
}

}  // namespace InAppPurchase::Services
