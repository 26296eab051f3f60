/*
 * Lists the products that cost money, checks signed receipts and gives the buyer his coins or his
 * pack. A purchase takes two requests: `StartTransaction` checks consent and the day's limit, and
 * `Pay` later verifies the receipt, records its fingerprint and delivers. Both use one fact per
 * player and day, which `Pay` raises and `StartTransaction` reads. The table of receipts decides
 * whether a receipt still brings anything, so the delivery has to stay behind the insert.
 */
#include "backend/GameServer.h"
#include "backend/Secrets.h"
#include "backend/commands/shop/Shop.h"
#include "core/config/AppConfig.h"
#include "core/services/IdentitySignature.h"

// Purchases for money. The store charges nothing, so their number per day is limited.
namespace Backend {

namespace {

constexpr int MostInADay = 3;
// With a size of one, `DrawPack` gives a player card, because its rule leaves no room for another
// kind: 2 * 0 + 2 >= 1.
constexpr Pack OneCard{"basic", BasicPack.card, 1, CardFrame::Paper};

// If `pack` is set, `Pay` opens it and ignores `coins`; otherwise it grants the coins.
constexpr struct Product {
  const char *uid, *category;
  int coins;
  const Pack* pack;
  std::string Sku() const { return std::string("velora.") + uid; }
  ValueDictionary Described() const {
    return {{"uid", uid}, {"sku", Sku()}, {"category", category}, {"amount_of_coins", coins}};
  }
} Products[] = {{"100_coins", "coins", 100, nullptr},
                {"400_coins", "coins", 400, nullptr},
                {"1500_coins", "coins", 1500, nullptr},
                {"5000_coins", "coins", 5000, nullptr},
                {"1_random_cards", "random_cards", 0, &OneCard},
                {"premium_pack", "shop_items", 0, &PremiumPack}};

const Product& ProductOf(const std::string& sku) {
  const auto* found = std::ranges::find(Products, sku, &Product::Sku);
  if (found == std::end(Products)) Refuse("shop.unknown");
  return *found;
}

// Names the fact that counts what a player has paid for today.
std::string PaidToday(const GameServer& server) { return "purchases/" + server.timers.Today().Text(); }

// Counts nothing, because the player may still cancel.
void StartTransaction(Call& call) {
  const Product& product = ProductOf("velora." + call.Text("product_uid"));
  if (call.player.IsGuest() && !call.Flag("parental_consent")) Refuse("shop.needs_consent");
  // Before the first purchase of the day the optional is empty. It then compares as less than 3,
  // so a missing fact lets him through.
  if (call.player.Fact(PaidToday(call.server)).If<int>() >= MostInADay) Refuse("shop.enough_for_today");
  call.Answer({{"product", product.Described()}});
}

// A receipt is "SKU:number:signature".
bool IsGenuine(const GameServer& server, const std::string& sku, const std::string& receipt) {
  const std::size_t end = receipt.rfind(':');
  // The last colon must lie behind the one that ends the SKU. "velora.100_coins" has 16
  // characters, so a receipt whose last colon is at 16 has no number and is rejected.
  if (!receipt.starts_with(sku + ":") || end <= sku.size()) return false;
  const std::string number = receipt.substr(sku.size() + 1, end - sku.size() - 1);
  return receipt.substr(end + 1) == Core::Services::IdentitySignature(StoreKey(server), sku, number);
}

// The receipt's number begins with his uid. When a late payment arrives, somebody else may be signed in.
Player BuyerOf(const Call& call, const std::string& receipt) {
  const std::size_t begin = receipt.find(':') + 1;
  // For "velora.100_coins:u7-3:" and a signature this looks up "u7".
  return call.server.players.Find(receipt.substr(begin, receipt.find('-', begin) - begin))
      .value_or(call.player);
}

void Pay(Call& call) {
  const Product& product = ProductOf(call.Text("sku"));
  const std::string receipt = call.Text("receipt"), uid = Fingerprint(receipt);
  if (call.Text("package") != AppConfig::BundleIdentifier || !IsGenuine(call.server, product.Sku(), receipt))
    Refuse("shop.bad_receipt");
  const ValueDictionary transaction{{"uid", uid},
                                    {"external_uid", product.Sku()},
                                    {"status", "completed"},
                                    {"product", product.Described()}};
  // A repeated receipt gets this answer too, so the client can still finish the transaction. The
  // insert then changes no row, and nothing is delivered twice.
  call.Answer({{"finishable_transactions", ValueList{transaction}}});
  if (!call.server.database.Change("INSERT OR IGNORE INTO receipts VALUES (?)", {uid})) return;
  const Player buyer = BuyerOf(call, receipt);
  const std::string paid = PaidToday(call.server);
  buyer.SetFact(paid, buyer.Fact(paid).If<int>().value_or(0) + 1);
  // The cast gives both branches the type void, which the conditional operator needs.
  product.pack ? OpenBoughtPack(buyer, *product.pack) : void(buyer.Grant({.coins = product.coins}));
  CodeBonus{buyer}.Count();
}

}  // namespace

std::string StoreKey(const GameServer& server) { return Fingerprint(server.MasterKey() + "/store"); }

void AddPurchases(GameServer& server) {
  // Without the player, so that a receipt stays used when he is deleted.
  server.database.Tables("purchases", {"CREATE TABLE receipts (fingerprint TEXT PRIMARY KEY) STRICT"});
  server.On("IAP.Google.Products", [](Call& call) {
    ValueList products;
    for (const Product& product : Products) products.Add(product.Described());
    call.Answer({{"products", products}});
  });
  server.On("IAP.Google.StartTransaction", StartTransaction);
  server.On("IAP.Google.Pay", Pay);
  // Nothing is left to do here, since `Pay` has already delivered.
  server.On("IAP.Google.FinishedTransaction", [](Call&) {});
  server.events.On<DescribingConfig>([](const DescribingConfig& event) {
    event.config["can_scan_codes"] = true;
    event.config["iap"] = ValueDictionary{{"can_purchase", true},
                                          {"can_purchase_coins", true},
                                          {"requires_parental_consent", event.player.IsGuest()}};
  });
}

}  // namespace Backend
