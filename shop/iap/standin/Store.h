#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Value.h"
#include "base/signals/Signal.h"
#include "engine/mediation/ViewMapping.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"

class Runtime;

// Takes the place of the phone's store. It charges nothing.
namespace InAppPurchase::StandIn {

struct StoreProduct {
  std::string productId, title, description, price, priceCurrencyCode;
  std::int64_t priceAmountMicros = 0;
};

struct StorePurchase {
  static constexpr int Completed = 1, Pending = 2, Deferred = 4;
  std::string productId, purchaseToken;
  int purchaseState = Completed;
  bool IsWaiting() const { return purchaseState == Pending || purchaseState == Deferred; }
  // For the log, so it leaves out the token.
  std::string ToString() const { return productId + " (state " + std::to_string(purchaseState) + ")"; }
};

// Each call is answered by one of its two events, in a later frame. A reason is the key of a text. A purchase is
// saved to a file before it is reported, and stays there until it is consumed.
class Store {
 public:
  explicit Store(Runtime& runtime);

  void Init(const std::string& publicKey);
  void QueryInventory(const std::vector<std::string>& skus);
  void PurchaseProduct(const std::string& sku);
  void ConsumeProduct(const std::string& sku);

  Signal<> BillingSupported;
  Signal<std::vector<StorePurchase>, std::vector<StoreProduct>> QueryInventorySucceeded;
  Signal<StorePurchase> PurchaseSucceeded, ConsumePurchaseSucceeded;
  Signal<std::string> BillingNotSupported, QueryInventoryFailed, PurchaseFailed, ConsumePurchaseFailed;

 private:
  friend class StoreSheet;
  void Sell(const std::string& sku, bool paysLater);
  void Later(std::function<void()> event);
  std::vector<StorePurchase> Owned() const;
  bool Save(ValueDictionary changed);
  double Now() const;

  Runtime& runtime;
  std::string file, key;
  ValueDictionary owned;  // by SKU: its token, and when it is paid
  Lifetime lifetime;
};

struct StoreSheetMapping : Qel::Mediation::ViewMapping {
  Field<Label> Product{this, "Product"}, Price{this, "Price"};
  Field<Button> Buy{this, "Buy"}, PayLater{this, "PayLater"}, Cancel{this, "Cancel"};
};

}  // namespace InAppPurchase::StandIn
