#pragma once

#include "engine/inject/Injected.h"
#include "framework/logging/Logger.h"
#include "shop/iap/Payments.h"
#include "shop/iap/standin/Store.h"

namespace InAppPurchase::Services {

// The store's side of a purchase. It remembers what the store says is still owned.
class GoogleBillingPaymentService : public Service {
 public:
  Signal<> Ready;  // never, where there is no store
  Signal<std::vector<Models::ClientProduct>> ProductsLoaded;
  Signal<Models::Purchase> Purchased, Consumed, Deferred;
  Signal<std::shared_ptr<Core::Models::Error>> ErrorOccured;

  void Enable();  // until its scene is left
  bool CanMakePayments() const;
  void RequestProductData(const std::vector<std::string>& skus);
  bool CanPurchase(const std::string& sku) const;
  void PurchaseProduct(const std::string& sku);
  void Consume(const std::string& sku);
  std::vector<Models::Purchase> Leftovers() const;  // owned, and neither pending nor deferred

 private:
  void OnInventory(const std::vector<StandIn::StorePurchase>& owned, const std::vector<StandIn::StoreProduct>& details);
  void Fail(const std::string& reason);

  std::vector<StandIn::StorePurchase> lastPurchases;
  const Qel::Logging::Logger logger{"GoogleBillingPaymentService"};
};

}  // namespace InAppPurchase::Services
