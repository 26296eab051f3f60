#pragma once

#include <optional>

#include "base/signals/Callback.h"
#include "core/models/Error.h"
#include "shop/hub/Models.h"

class Context;

namespace Shop {

namespace Controllers {

using Types = std::optional<std::vector<std::string>>;  // of items

// Requests for hub, items and purchases block input until they are answered.
class IHubController {
 public:
  virtual ~IHubController() = default;
  Models::Hub Hub;
  void Reset() { Hub.Clear(false); }
  virtual void Request(const std::string& uid) = 0;
};

class IShopItemController {
 public:
  virtual ~IShopItemController() = default;
  const std::shared_ptr<Models::ShopItemCollection> Items = std::make_shared<Models::ShopItemCollection>();
  Signal<std::shared_ptr<Models::Purchase>> PurchaseSignal;
  Signal<std::shared_ptr<Core::Models::Error>> ErrorSignal;
  virtual void Purchase(const Models::ShopItem& item, const std::string& shopUid, const Types& types) = 0;
  virtual void RequestItems(const Types& types) = 0;
  void Reset() { Items->Clear(); }
};

// The server pushes the balance whenever it changes; the client never counts.
class IWalletController {
 public:
  virtual ~IWalletController() = default;
  Models::Wallet MyWallet;
  virtual void PollUpdate() = 0;
};

// Binds the three controllers, and has them listen from the context's start on.
void BindControllers(Context& context);

}  // namespace Controllers

namespace Services {

class IPurchaseViaWeb {
 public:
  virtual ~IPurchaseViaWeb() = default;
  virtual void Buy(const std::string& shopItemUid, Callback<> done) = 0;
};

class NullPurchaseViaWeb : public IPurchaseViaWeb {
  void Buy(const std::string&, Callback<>) override {}
};

class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual void ShowEnterCodesBonusPopup() = 0;
  virtual void OnBack(Callback<> func) = 0;  // takes over the header's way back until this screen is left
};

}  // namespace Services
}  // namespace Shop
