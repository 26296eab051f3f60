/*
 * Combines the server's list of products with the store's descriptions, and takes each purchase
 * from the server to the store and back. A purchase passes the gate, then the server's answer
 * names the SKU to ask the store for. What the store reports as paid goes to the server as a
 * receipt, the server answers with the SKUs to consume, and a last message follows each
 * consumption. PurchaseController keeps the latest payment and the count of open consumptions, so
 * one payment must settle before the next. In a new scene the store must be ready and the products
 * listed before older purchases are settled.
 */
#include "shop/iap/Payments.h"

#include "core/ModuleBoot.h"
#include "core/config/AppConfig.h"
#include "core/controllers/RealtimeControllers.h"
#include "core/controllers/base/ApiController.h"
#include "core/schemas/SchemaObjects.h"
#include "core/tracking/Signals.h"
#include "engine/device/Files.h"
#include "engine/inject/Context.h"
#include "framework/i18n/IBabel.h"
#include "shop/iap/PaymentService.h"
#include "shop/iap/SingleProduct.h"

namespace InAppPurchase {

namespace {

using namespace Controllers;
using namespace Services;
using Core::Controllers::Base::ApiController;
using Error = std::shared_ptr<Core::Models::Error>;

namespace Message {
constexpr const char *Products = "IAP.Google.Products", *StartTransaction = "IAP.Google.StartTransaction",
                     *Pay = "IAP.Google.Pay", *FinishedTransaction = "IAP.Google.FinishedTransaction";
}

// Describes the messages of a purchase. Where the server can refuse, its answer joins the fields
// of an error with those of a success, so the handlers look for an error first.
struct IAPSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  IAPSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    // The full name is needed: the alias Error of this namespace would be found before the name
    // that the using directive brings in.
    const BasicSchema& Refusal = Core::Schemas::SchemaObjects::Error;
    const BasicSchema Product{
        {"uid", String}, {"sku", String}, {"category", String}, {"amount_of_coins", Integer}};
    const BasicSchema Transaction{
        {"uid", String}, {"external_uid", String}, {"status", String}, {"product", Product}};
    const BasicSchema Receipt{{"sku", String}, {"package", String}, {"receipt", String}};
    DescriptionFor(Message::Products)
        .Request({{"category", String}})
        .Response({{"products", ArrayOf(Product)}});
    DescriptionFor(Message::StartTransaction)
        .Request({{"product_uid", String}, {"parental_consent", Boolean}})
        .Response(Refusal + BasicSchema{{"product", Product}});
    DescriptionFor(Message::Pay)
        .Request(Receipt)
        .Response(Refusal + BasicSchema{{"finishable_transactions", ArrayOf(Transaction)}});
    // This is sent without waiting for an answer, so no response is described.
    DescriptionFor(Message::FinishedTransaction).Request(Receipt);
  }
};

const Qel::Logging::Logger logger{"InAppPurchase"};

// A key that is missing or holds something else gives an empty list, so the callers treat it like
// an answer without entries.
ValueList ListIn(const ServerEvent& event, const char* key) {
  const auto* list = event.o.Get(key).If<ValueList>();
  return list ? *list : ValueList();
}

// The server decides what is for sale and the store knows titles and prices. The server's half
// waits in serverProducts until the store's half arrives in OnDetails.
class ProductsController : public ApiController, public IProductsController {
  void PostConstruct() override {
    Listen(Message::Products, &ProductsController::OnProducts);
    Store->ProductsLoaded.AddListener(lifetime, this, &ProductsController::OnDetails);
    // OnDetails doesn't run after an error, so the input has to be released here. Products stays
    // as it was.
    Store->ErrorOccured.AddListener(lifetime, [this] { Suspender->Finish(this); });
  }
  void RequestProducts() override {
    logger.Log("Request Products");
    Ask(Message::Products);  // the input stays blocked until the store has spoken, too
  }
  bool CanPurchase(const std::string& sku) const override {
    const bool can = Store->CanPurchase(sku);
    logger.Log("Can purchase product with SKU " + sku + "?", can);
    return can;
  }

  void OnProducts(const ServerEvent& event) {
    serverProducts.clear();
    std::vector<std::string> skus;
    // Where payments can't be made, the server's list counts as empty. OnDetails then runs at once
    // without details, so Products ends up empty, but ChangeSignal still fires and the input is
    // released.
    for (const Value& payload : Store->CanMakePayments() ? ListIn(event, "products") : ValueList()) {
      serverProducts.push_back(Make<Models::ServerProduct>(payload.As<ApiObject>()));
      // Products may share a SKU. If two uids both have velora.100_coins, the store is asked for
      // it once, and OnDetails still lists both.
      if (std::ranges::find(skus, serverProducts.back()->sku()) == skus.end())
        skus.push_back(serverProducts.back()->sku());
    }
    logger.Log("Server Products received: " + List(skus).Join(", "));
    skus.empty() ? OnDetails({}) : Store->RequestProductData(skus);
  }
  void OnDetails(const std::vector<Models::ClientProduct>& details) {
    logger.Log("Products loaded: " +
               List(details).ConvertAll([](const auto& product) { return product.title; }).Join(", "));
    // Refilling the list invalidates the pointers that FindByUid has returned, so whoever needs a
    // product for longer must copy it.
    Products.clear();
    for (const auto& product : serverProducts) {
      // The result keeps the server's order. A product that the store doesn't describe is left
      // out, because it has no price to show.
      const auto found = std::ranges::find(details, product->sku(), &Models::ClientProduct::sku);
      if (found != details.end())
        Products.push_back({*found, product->uid(), product->category(), product->amount_of_coins()});
    }
    ChangeSignal.Dispatch();
    Suspender->Finish(this);
  }

  Injected<IPaymentService> Store{this};
  std::vector<std::shared_ptr<Models::ServerProduct>> serverProducts;
};

// Decides from the current configuration whether a purchase may start. The callback gets true
// after a confirmed question or nothing if no question was needed, but never false.
class PaymentGate : public Service, public IPaymentGate {
  void Purchase(Callback<std::optional<bool>> onAllow) override {
    const auto config = GameConfigController->Config().iap();
    // The player sees the reason, and onAllow isn't called, so no transaction reaches the server.
    if (!config->can_purchase()) return Notifier->ShowError(config->cant_purchase_reason());
    if (!config->requires_parental_consent()) return onAllow(std::nullopt);
    Notifier->ShowQuestion(Babel->Get("payment.parental_consent.confirm"), Babel->Get("gen.confirm"),
                           Babel->Get("gen.cancel"), {lifetime, [onAllow] { onAllow(true); }});
  }
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

// Keeps a purchase in a file from its consumption by the store until the server has been told. So it isn't forgotten
// if the program ends in between.
class Consumption {
 public:
  // Must run before the store is asked to consume, as afterwards the store no longer knows the
  // purchase. If writing fails, that is logged and the purchase goes on, just without this
  // protection.
  void Begin(const Models::Purchase& purchase) const try {
    Files::Write(Path(), purchase.sku + " " + purchase.receipt, Files::Readers::Owner);
  } catch (const std::exception& error) {
    logger.Exception(error);
  }
  void End() const { Files::Delete(Path()); }
  std::optional<Models::Purchase> Interrupted() const {
    const std::string text = Files::Read(Path()).value_or("");
    // The first blank separates the SKU from the receipt: "velora.100_coins a b" gives the receipt
    // "a b". So a SKU must not contain a blank. A missing or empty file has none and means that
    // nothing was interrupted. The external_uid isn't kept.
    const std::size_t blank = text.find(' ');
    if (blank == text.npos) return {};
    return Models::Purchase{text.substr(0, blank), text.substr(blank + 1), ""};
  }

 private:
  static std::string Path() { return Runtime::Current().System<Folders>().Persistent() + "/consumption"; }
};

// Works through one payment at a time. New purchases and leftovers both go through Pay and OnPaid,
// and Settle closes a payment and starts the next leftover.
class PurchaseController : public ApiController, public IPurchaseController {
  void PostConstruct() override {
    ListenForAnswer(Message::StartTransaction, &PurchaseController::OnStarted);
    Listen(Message::Pay, &PurchaseController::OnPaid);
    Store->Purchased.AddListener(lifetime, [this](const Models::Purchase& purchase) {
      logger.Log("Purchased with SKU: " + purchase.sku);
      Purchased.Dispatch(purchase);
      Pay(purchase);
    });
    // Nothing has been paid yet, so there is no receipt to send and no consumption to count. This
    // just releases the input that PurchaseProduct blocked.
    Store->Deferred.AddListener(lifetime, [this](const Models::Purchase& purchase) {
      logger.Log("Deferred with SKU: " + purchase.sku);
      Deferred.Dispatch(purchase.sku);
      Suspender->Finish(this);
      Notifier->ShowNotification(Babel->Get("payment.get_coins.purchase_deferred"));
    });
    Store->Consumed.AddListener(lifetime, [this](const Models::Purchase& purchase) {
      logger.Log("Consumed with SKU: " + purchase.sku);
      Finished.Dispatch(purchase.sku);
      // The message goes out before the file is deleted. If the program ends between the two, the
      // file is still there and the next start tells the server again, whereas the other order
      // could lose the message.
      Api->Send(Message::FinishedTransaction, ReceiptOf(purchase));
      consumption.End();
      Settle();
    });
    Store->ErrorOccured.AddListener(lifetime, this, &PurchaseController::Fail);
  }

  void StartTransactionForProduct(const Models::AvailableProduct& product) override {
    // Runs after the gate has allowed the purchase, perhaps much later if a question is open. So
    // it copies the uid and doesn't refer to the product.
    Gate->Purchase({lifetime, [this, uid = product.uid](std::optional<bool> consent) {
                      logger.Log("Start transaction for product: " + uid);
                      ApiObject request{{"product_uid", uid}};
                      // The field is left out if nobody was asked, which differs from an answer.
                      if (consent) request["parental_consent"] = *consent;
                      Ask(Message::StartTransaction, request);
                    }});
  }
  void OnStarted(const ServerEvent& event) {
    if (Core::Models::ShowError(*Notifier, event)) return;
    const auto* product = event.o.Get("product").If<ApiObject>();
    if (!product) return Notifier->ShowError("Failed for unknown reason");
    const std::string sku = Make<Models::ServerProduct>(*product)->sku();
    logger.Log("StartTransaction with SKU: " + sku);
    // The store isn't asked here. A listener of Started calls PurchaseProduct once it is ready to
    // hear how the purchase ends.
    Started.Dispatch(sku);
  }
  void PurchaseProduct(const std::string& sku) override {
    logger.Log("Purchase product with SKU: " + sku);
    // Blocks the input before the store can answer. Settle or a deferred purchase releases it.
    Suspender->Delay(this, false);
    Store->PurchaseProduct(sku);
  }
  void OnPaid(const ServerEvent& event) {
    // A refused payment isn't consumed, so the store still has it and it can come back as a
    // leftover.
    if (const Error error = Core::Models::GetError(event)) return Fail(error);
    List<std::string> skus;
    for (const Value& transaction : ListIn(event, "finishable_transactions")) {
      // The external_uid of a transaction serves as the SKU here. Entries without one can't be
      // consumed and are skipped, so they don't count either.
      const auto* sku = transaction.As<ApiObject>().Get("external_uid").If<std::string>();
      if (sku && !sku->empty()) skus.Add(*sku);
    }
    logger.Log("Finishable transactions received: " + skus.Join(", "));
    // The server may name other SKUs too, but a receipt is at hand just for the latest payment, so
    // that is the one to write down.
    if (skus.Contains(paid.sku)) consumption.Begin(paid);
    // Counts before the first call, so that an early answer can't bring the count to zero while
    // other SKUs are still to be consumed.
    consuming += skus.Count();
    for (const std::string& sku : skus) Store->Consume(sku);
    // The answers of the store call Settle from here on. With nothing to consume no such answer
    // would come, so the payment is closed below.
    if (consuming > 0) return;
    NothingConsumed.Dispatch();
    Settle();
  }
  // Hears refusals by the server and errors of the store. It settles as a success does, because
  // otherwise a failed consumption would leave the count open and the input blocked.
  void Fail(const Error& error) {
    Core::Models::ShowError(*Notifier, error);
    ErrorOccured.Dispatch(error);
    Settle();
  }

  // The list blocks input under its own name, so that no purchase can start meanwhile.
  void FinishAllButPending() override {
    const auto interrupted = consumption.Interrupted();
    // If the SKU can be bought again, the store has consumed the purchase and just the message to
    // the server is due. If not, the store may still own it, and then it is paid again as a
    // leftover.
    if (interrupted && Store->CanPurchase(interrupted->sku))
      Api->Send(Message::FinishedTransaction, ReceiptOf(*interrupted));
    consumption.End();
    leftovers = Store->Leftovers();
    if (!leftovers.empty()) Suspender->Delay(&leftovers, false);
    PayNextLeftover();
  }
  // Each call pays one leftover and Settle calls again. With A and B left over, A is paid, its end
  // starts B, and the end of B finds the list empty and releases the input. After an ordinary
  // purchase the list is already empty.
  void PayNextLeftover() {
    if (leftovers.empty()) return Suspender->Finish(&leftovers);
    // Pay copies the purchase, so it can be erased afterwards.
    Pay(leftovers.front());
    leftovers.erase(leftovers.begin());
  }
  // Called once for each consumption or error. With two SKUs the count goes from 2 to 1 and
  // returns, then from 1 to 0 and goes on. If the count is 0 already, it goes on at once.
  void Settle() {
    if (consuming > 0 && --consuming > 0) return;
    Suspender->Finish(this);
    PayNextLeftover();
  }
  void Pay(const Models::Purchase& purchase) {
    // OnPaid compares the answer with this purchase, so a second payment must not start before the
    // first is answered.
    paid = purchase;
    Api->Ask(Message::Pay, ReceiptOf(purchase), lifetime);
  }
  static ApiObject ReceiptOf(const Models::Purchase& purchase) {
    return {{"sku", purchase.sku}, {"package", AppConfig::BundleIdentifier}, {"receipt", purchase.receipt}};
  }

  Injected<IPaymentService> Store{this};
  Injected<IPaymentGate> Gate{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  std::vector<Models::Purchase> leftovers;
  Models::Purchase paid;  // latest
  const Consumption consumption;
  int consuming = 0;
};

// Runs once in each scene: waits for the server, asks the store, then the products, and settles unfinished purchases.
class SetupPaymentController : public ApiController {
  void PostConstruct() override { Listen("ClientReady", &SetupPaymentController::OnReady); }
  void OnReady() {
    // Further events of this kind are ignored, or the leftovers would be collected and paid a
    // second time.
    if (std::exchange(hasBegun, true)) return;
    Store->Ready.AddOnce(lifetime, [this] {
      // Each listener is added before the call that leads to its signal, as Enable comes after the
      // one for Ready. AddOnce keeps later changes of the list from settling again.
      Products->ChangeSignal.AddOnce(lifetime, [this] { Purchases->FinishAllButPending(); });
      Products->RequestProducts();
    });
    Store->Enable();
  }
  Injected<IPaymentService> Store{this};
  Injected<IProductsController> Products{this};
  Injected<IPurchaseController> Purchases{this};
  bool hasBegun = false;
};

// A new run takes the place of one that never started.
class MobilePurchaseAProduct : public Service, public IPurchaseAProduct {
  void Buy(const Models::AvailableProduct& product, Callback<> done) override {
    // Replacing the lifetime drops the listeners of the earlier run, so its callback can't be
    // called for this purchase.
    run = std::make_unique<Lifetime>();
    // The ends are listened for only after the server has agreed. Before that, a leftover that
    // finishes or fails would end this run.
    Controller->Started.AddOnce(*run, [this, done](const std::string& sku) {
      const auto end = [this, done] {
        // Resetting the run removes the listeners and may destroy this very function with its
        // captures. The local copy outlives that, and the callback may start a new run.
        const Callback<> last = done;
        run.reset();
        last();
      };
      Controller->Finished.AddListener(*run, end);
      Controller->Deferred.AddListener(*run, end);
      Controller->ErrorOccured.AddListener(*run, end);
      Controller->NothingConsumed.AddListener(*run, end);
      Controller->PurchaseProduct(sku);
    });
    Controller->StartTransactionForProduct(product);
  }
  Injected<IPurchaseController> Controller{this};
  std::unique_ptr<Lifetime> run;
};

using BootCommand = Core::ModuleBoot<IAPSchemas, SetupPaymentController>;

// Reports purchases as soon as the store says they are paid. Leftovers go straight to Pay without
// the Purchased signal of the controller, so FinishAllButPending doesn't report them.
class TrackingCommand : public Command {
  void Execute() override {
    Purchases->Purchased.AddListener(lifetime, [this](const Models::Purchase& purchase) {
      const auto product =
          std::ranges::find(Products->Products, purchase.sku, &Models::AvailableProduct::sku);
      // Without a listed product there is no title or price to report. If products share the SKU,
      // the first one is taken.
      if (product == Products->Products.end()) return;
      // Coins are reported twice, with this signal and with the general one below.
      if (product->category == Models::Category::Coins) {
        ScreenSignals->CoinsBoughtScreenSignal.Dispatch(
            {product->amountOfCoins, product->title, product->sku, product->priceAmount, 1,
             product->currencyCode, purchase.external_uid, "Velora Coin Store", product->priceAmount, 0, 0});
      }
      EventSignals->ItemPurchasedEventSignal.Dispatch(
          Tracking::Models::ItemPurchasedPayload::WithMoney(product->title, product->price));
    });
  }
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
  Injected<Tracking::Signals::ScreenSignals> ScreenSignals{this};
  Injected<IPurchaseController> Purchases{this};
  Injected<IProductsController> Products{this};
};

}  // namespace

void Bindings::Perform(::Context& context) {
  Injector& injector = context.injector;
  context.mediation.Bind<Views::SingleProductView>().To<Views::SingleProductMediator>();
  // The controllers hold the product list, the open payment and the listeners' signals, so
  // everyone must get the same instance.
  injector.Bind<IProductsController>().To<ProductsController>().AsSingleton();
  injector.Bind<IPurchaseController>().To<PurchaseController>().AsSingleton();
  injector.Bind<SetupPaymentController>().AsSingleton();
  injector.Bind<IPaymentGate>().To<PaymentGate>().AsSingleton();
  // Both bindings change together. The null service never signals Ready, so the setup stops there
  // and requests no products.
  if (AppConfig::IAP::GooglePublicKey().empty()) {  // nothing is sold for money
    injector.Bind<IPurchaseAProduct>().To<NullPurchaseAProduct>().AsSingleton();
    injector.Bind<IPaymentService>().To<NullPaymentService>().AsSingleton();
  } else {
    injector.Bind<IPurchaseAProduct>().To<MobilePurchaseAProduct>().AsSingleton();
    injector.Bind<IPaymentService>().To<GoogleBillingPaymentService>().AsSingleton();
  }
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

void Bindings::NameTypes() { Class::Names<Views::SingleProductMapping, StandIn::StoreSheetMapping>(); }

}  // namespace InAppPurchase
