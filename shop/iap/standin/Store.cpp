/*
 * Plays the store on the device: it describes a fixed set of products, sells them through a dialog
 * and keeps what is owned in a JSON file. PurchaseProduct opens the dialog, whose answer comes
 * back through Sell, and ConsumeProduct removes the purchase so that the product can be sold
 * again. Changes go through Save, which writes the file before the memory. Results are signalled
 * one frame later, after the call that caused them has returned.
 */
#include "shop/iap/standin/Store.h"

#include <random>

#include "base/Clock.h"
#include "base/Json.h"
#include "base/Log.h"
#include "core/controllers/IUserController.h"
#include "core/services/IdentitySignature.h"
#include "engine/device/Files.h"
#include "engine/inject/Context.h"
#include "engine/mediation/Mapped.h"
#include "engine/runtime/Routines.h"
#include "engine/runtime/Runtime.h"
#include "framework/i18n/IBabel.h"
#include "framework/ui/EngineFactory.h"
#include "framework/ui/UIHelper.h"

namespace InAppPurchase::StandIn {

namespace {

// How long a purchase that is paid later stays pending.
constexpr double PendingSeconds = 60;
constexpr std::pair<std::string_view, int> Cents[] = {
    {"velora.100_coins", 99},    {"velora.400_coins", 299},     {"velora.1500_coins", 999},
    {"velora.5000_coins", 2499}, {"velora.1_random_cards", 49}, {"velora.premium_pack", 799}};

// Gives nothing for a SKU outside the table. An inventory then leaves it out, and a purchase fails
// as unknown.
std::optional<StoreProduct> Describe(const std::string& sku) {
  const auto known = std::ranges::find(Cents, sku, &std::pair<std::string_view, int>::first);
  if (known == std::end(Cents)) return {};
  const auto babel = Context::Current()->injector.Get<Qel::I18n::IBabel>();
  // The part after the first dot names the texts: velora.100_coins leads to
  // payment.product.100_coins.name and .description.
  const std::string texts = "payment.product." + sku.substr(sku.find('.') + 1);
  return StoreProduct{
      sku,
      babel->Get(texts + ".name"),
      babel->Get(texts + ".description"),
      babel->Get("store_sheet.price", "amount", babel->Localize(known->second / 100.0, "0.00")),
      "EUR",
      known->second * 10'000};
}

// Takes the function by value, so that the routine owns it while it waits.
Routine InNextFrame(std::function<void()> event) {
  co_await NextFrame();
  event();
}

}  // namespace

// The store's dialog. If it closes in any other way than by paying, the purchase has failed.
class StoreSheet : public Qel::Mediation::Mapped<StoreSheetMapping> {
 public:
  void Open(Store& seller, const StoreProduct& product) {
    store = &seller;
    storeLives = seller.lifetime.Watched();
    ui->Product->SetText(product.title);
    ui->Price->SetText(product.price);
    for (const bool paysLater : {false, true}) {
      UIHelper::DetectClick(paysLater ? *ui->PayLater : *ui->Buy,
                            {lifetime, [this, paysLater, sku = product.productId] {
                               // Clears the pointer before selling. So OnDestroy doesn't report a
                               // cancelled purchase as well, and a second click can't sell twice.
                               if (store) std::exchange(store, nullptr)->Sell(sku, paysLater);
                               GetObject().Destroy();
                             }});
    }
    UIHelper::DetectClick(*ui->Cancel, {lifetime, [this] { GetObject().Destroy(); }});
  }
  void OnDestroy() override {
    View::OnDestroy();
    // A store that is still set here got no answer, but it may be gone by now, so its lifetime is
    // checked before use. The event captures the store and not the sheet, which won't exist in the
    // next frame.
    if (store && storeLives.Alive())
      store->Later([seller = store] { seller->PurchaseFailed.Dispatch("store_sheet.cancelled"); });
  }

 private:
  Store* store = nullptr;  // until he has answered
  Lifetime::Watch storeLives;
};

Store::Store(Runtime& runtime)
    : runtime(runtime), file(runtime.System<Folders>().Persistent() + "/store.json") {
  try {
    // Without a file nothing is owned. The same holds for an unreadable one, and the next
    // successful Save replaces it.
    if (const auto text = Files::Read(file)) owned = Json::Parse(*text).As<ValueDictionary>();
    Owned();  // throws at an entry of another shape: better here than at each later question
  } catch (const std::exception&) {
    owned = {};
    Log::Warning("The store's file can't be read.");
  }
}

// Must come before the first sale, because Sell signs with this key.
void Store::Init(const std::string& publicKey) {
  key = publicKey;
  Later([this] {
    key.empty() ? BillingNotSupported.Dispatch("store_sheet.no_store") : BillingSupported.Dispatch();
  });
}

void Store::QueryInventory(const std::vector<std::string>& skus) {
  std::vector<StoreProduct> products;
  for (const std::string& sku : skus) {
    if (const auto product = Describe(sku)) products.push_back(*product);
  }
  // The products are described now, but what is owned is read when the event runs. It includes
  // purchases of SKUs that weren't asked for.
  Later([this, products] { QueryInventorySucceeded.Dispatch(Owned(), products); });
}

void Store::PurchaseProduct(const std::string& sku) {
  const auto product = Describe(sku);
  // A product stays owned until it is consumed, even while its payment is pending, so it can't be
  // bought twice.
  if (product && !owned.Has(sku))
    return Qel::UI::EngineFactory::Create<StoreSheet>("Shop/StoreSheet").Open(*this, *product);
  Later([this, isKnown = product.has_value()] {
    PurchaseFailed.Dispatch(isKnown ? "store_sheet.already_owned" : "store_sheet.unknown");
  });
}

void Store::Sell(const std::string& sku, bool paysLater) {
  std::random_device chance;
  // Begins with the buyer, because somebody else may be signed in when a late payment arrives.
  const std::string number =
      Context::Current()->injector.Get<Core::Controllers::IUserController>()->Me()->uid() + "-" +
      std::to_string(chance()) + "-" + std::to_string(chance());
  // The signature covers the SKU and the number, and the token carries both in front of it.
  const std::string token = sku + ":" + number + ":" + Core::Services::IdentitySignature(key, sku, number);
  ValueDictionary changed = owned;
  // Stores the time from which the purchase counts as paid. Sold at 1000 and paid later, that is
  // 1060.
  changed[sku] =
      ValueDictionary{{"token", token}, {"paid", std::to_string(Now() + (paysLater ? PendingSeconds : 0))}};
  // The sale counts only once it is on disk. Otherwise the player would own something that is gone
  // after a restart.
  if (!Save(std::move(changed))) return Later([this] { PurchaseFailed.Dispatch("store_sheet.not_saved"); });
  const StorePurchase purchase{sku, token, paysLater ? StorePurchase::Pending : StorePurchase::Completed};
  Later([this, purchase] { PurchaseSucceeded.Dispatch(purchase); });
}

void Store::ConsumeProduct(const std::string& sku) {
  const auto all = Owned();
  // A pending purchase is refused like an unknown one, since it isn't paid yet.
  const auto purchase = std::ranges::find(all, sku, &StorePurchase::productId);
  if (purchase == all.end() || purchase->IsWaiting())
    return Later([this] { ConsumePurchaseFailed.Dispatch("store_sheet.unknown"); });
  ValueDictionary changed = owned;
  changed.Remove(sku);
  if (!Save(std::move(changed)))
    return Later([this] { ConsumePurchaseFailed.Dispatch("store_sheet.not_saved"); });
  Later([this, consumed = *purchase] { ConsumePurchaseSucceeded.Dispatch(consumed); });
}

// Works out the state from the time at each call. No signal tells when a pending purchase becomes
// paid, so that shows at the next question.
std::vector<StorePurchase> Store::Owned() const {
  std::vector<StorePurchase> purchases;
  for (const auto& [sku, entry] : owned) {
    const auto& purchase = entry.As<ValueDictionary>();
    const double left = std::stod(purchase.At("paid").As<std::string>()) - Now();
    // For a purchase paid at 1060, 50 seconds are left at 1010 and it is pending. At 1060 none are
    // left and it is completed. If 500 are left, it counts as completed too, so a clock that was
    // set back can't hold it up.
    const bool isPending = left > 0 && left <= PendingSeconds;  // more is left if the clock was ahead
    purchases.push_back({sku, purchase.At("token").As<std::string>(),
                         isPending ? StorePurchase::Pending : StorePurchase::Completed});
  }
  return purchases;
}

// Changes the memory only after the file is written. If that fails, both still hold the old state
// and the caller reports it.
bool Store::Save(ValueDictionary changed) {
  try {
    Files::Write(file, Json::Write(changed), Files::Readers::Owner);
  } catch (const std::exception& error) {
    Log::Warning(error.what());
    return false;
  }
  owned = std::move(changed);
  return true;
}

// Uses the wall clock, because the times in the file must still make sense in the next run.
double Store::Now() const {
  return static_cast<double>(std::chrono::system_clock::to_time_t(runtime.clock.Wall()));
}

// Bound to the store's lifetime, because the events use the store.
void Store::Later(std::function<void()> event) {
  runtime.System<Routines>().Start(InNextFrame(std::move(event)), lifetime);
}

}  // namespace InAppPurchase::StandIn
