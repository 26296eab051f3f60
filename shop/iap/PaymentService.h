#pragma once

#include "engine/inject/Injected.h"
#include "framework/logging/Logger.h"
#include "shop/iap/Payments.h"
#include "shop/iap/standin/Store.h"

namespace InAppPurchase::Services {

// The store's side of a purchase.
class IPaymentService {
 public:
  virtual ~IPaymentService() = default;
  Signal<> Ready;  // never, where there is no store
  Signal<std::vector<Models::ClientProduct>> ProductsLoaded;
  Signal<Models::Purchase> Purchased, Consumed, Deferred;
  Signal<std::shared_ptr<Core::Models::Error>> ErrorOccured;

  virtual void Enable() = 0;  // reports purchases until the scene ends
  virtual bool CanMakePayments() const = 0;
  virtual void RequestProductData(const std::vector<std::string>& skus) = 0;
  virtual bool CanPurchase(const std::string& sku) const = 0;
  virtual void PurchaseProduct(const std::string& sku) = 0;
  virtual void Consume(const std::string& sku) = 0;
  virtual std::vector<Models::Purchase> Leftovers() const = 0;  // owned, and neither pending nor deferred
};

// Stands in on a platform without a store.
class NullPaymentService : public IPaymentService {
  void Enable() override {}
  bool CanMakePayments() const override { return false; }
  void RequestProductData(const std::vector<std::string>&) override {}
  bool CanPurchase(const std::string&) const override { return false; }
  void PurchaseProduct(const std::string&) override {}
  void Consume(const std::string&) override {}
  std::vector<Models::Purchase> Leftovers() const override { return {}; }
};

// Remembers the purchases that the player still owns according to the store.
class GoogleBillingPaymentService : public Service, public IPaymentService {
  void Enable() override;
  bool CanMakePayments() const override;
  void RequestProductData(const std::vector<std::string>& skus) override;
  bool CanPurchase(const std::string& sku) const override;
  void PurchaseProduct(const std::string& sku) override;
  void Consume(const std::string& sku) override;
  std::vector<Models::Purchase> Leftovers() const override;

  void OnInventory(const std::vector<StandIn::StorePurchase>& owned,
                   const std::vector<StandIn::StoreProduct>& details);
  void Fail(const std::string& reason);

  std::vector<StandIn::StorePurchase> lastPurchases;
  const Qel::Logging::Logger logger{"GoogleBillingPaymentService"};
};

}  // namespace InAppPurchase::Services
