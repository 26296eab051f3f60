/*
 * Buys coins through the store's sheet and checks that a confirmed payment is credited once,
 * wherever the program ends, and to the account that made it. Start begins the program anew while
 * the accounts and the store's file stay, so a test can break off at a chosen moment and see what
 * the next run makes up for. A new player has 300 coins and product 0 adds 100.
 */
#include "core/services/IdentitySignature.h"
#include "engine/device/Files.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FocusRing.h"
#include "engine/ui/KeyboardFocus.h"
#include "shop/iap/Payments.h"
#include "tests/shop/ShopTest.h"

using PurchasesTest = ShopTest;
using Backend::Intervention;

TEST_F(PurchasesTest, BuyCancelAndADeclinedConsent) {
  Do("click GetCoins");
  AskForCoins(1);
  Do("key Escape");
  AskForCoins(0);
  Pay("Pay");
  EXPECT_EQ(HeaderCoins(), "400");
  EXPECT_FALSE(Scene::Current().Find("StoreSheet"));
  AskForCoins(0);
  Pay("CancelPurchase");
  EXPECT_TRUE(Shows("store_sheet.cancelled"));
  Do("key Escape");
  for (const char* coins : {"500", "600"}) {  // the cancelled one doesn't count
    AskForCoins(0);
    Pay("Pay");
    EXPECT_EQ(HeaderCoins(), coins);
  }
  // Three purchases have gone through today, and the fourth is turned down right after the
  // consent.
  AskForCoins(0);
  Do("click Yes");
  EXPECT_TRUE(Shows(Me().Text("shop.enough_for_today")));
}

TEST_F(PurchasesTest, ByKeysHeComesToTheCoinsAndSeesWhatReturnWouldDo) {
  KeyboardFocus& focus = program->runtime.System<KeyboardFocus>();
  focus.GoTo(*Scene::Current().Find("GetCoins"));
  Do("key Return", "wait 1");
  ASSERT_TRUE(focus.Selected());
  EXPECT_EQ(focus.Selected()->name, "BuyForMoney");
  program->journey.DoAll("key Return\nwait 1\nkey Right\nkey Return\nwait 1");
  const auto order = [](const Object& object) { return object.GetInParents<Canvas>()->SortingOrder(); };
  // The ring must be drawn above the sheet, or the sheet would cover it.
  EXPECT_GT(order(Find<FocusRing>()->GetObject()), order(*Scene::Current().Find("StoreSheet")));
  EXPECT_EQ(focus.Selected()->name, "CancelPurchase");
  Do("key Return");
}

TEST_F(PurchasesTest, WhatWasConfirmedIsCreditedOnceWheneverTheProgramEnds) {
  // Nothing here releases the answer, so it is still outstanding when the program ends.
  const Intervention held{.delay = Intervention::UntilReleased};
  // An empty message means no intervention. Pay or PayLater is the dividing line: an end before it
  // credits nothing, an end after it 100 coins.
  const struct {
    const char *moment, *message;
    Intervention answer;
    const char* steps;
    int credited;
  } cases[] = {{"before the start's answer", "IAP.Google.StartTransaction", held, "wait 1", 0},
               {"under the sheet", "", {}, "wait 1", 0},
               {"before the payment", "", {}, "wait 1\npress Pay\nrelease", 100},
               {"with its answer lost", "IAP.Google.Pay", held, "wait 1\nclick Pay\nwait 1", 100},
               {"with it refused", "IAP.Google.Pay", {.error = "Not now."}, "wait 1\nclick Pay\nwait 1", 100},
               {"with nothing to consume",
                "IAP.Google.Pay",
                {.change = [](ValueDictionary& answer) { answer["finishable_transactions"] = ValueList(); }},
                "wait 1\nclick Pay\nwait 1",
                100},
               {"after the wait", "", {}, "wait 1\nclick PayLater\nwait 61", 100}};
  int day = 10;
  for (const auto& [moment, message, answer, steps, credited] : cases) {
    // Five cases credit a purchase, more than one day allows, so each case gets its own day.
    SetCalendar(("2026-04-" + std::to_string(day++) + " 12:00").c_str());
    const int coins = Me().Coins();
    Do("click GetCoins");
    AskForCoins(0);
    if (*message) Server().interventions.Next(message, answer);
    program->journey.DoAll(std::string("click Yes\n") + steps);
    if (answer.change) Do("wait 0");  // input is free
    Start();
    // The first start makes up for what was interrupted; this one would reveal a second credit.
    Start();
    EXPECT_EQ(Me().Coins(), coins + credited) << moment;
  }

  Do("click GetCoins");
  AskForCoins(0);
  Pay("PayLater");
  const int coins = Me().Coins();
  Start();
  Do("click GetCoins");
  EXPECT_EQ(Me().Coins(), coins);
  // While the payment is pending, the product can't be bought again.
  EXPECT_TRUE(Shows("store_item.not_available"));
}

TEST_F(PurchasesTest, AnEndAroundTheConsumptionCreditsOnceAndLeavesTheProductForSale) {
  const auto isOwned = [] {
    const auto file = Files::Read(Runtime::Current().System<Folders>().Persistent() + "/store.json");
    return file && file->find("100_coins") != std::string::npos;
  };
  for (const bool isConsumed : {false, true}) {
    SCOPED_TRACE(isConsumed ? "before the notice" : "before the consumption");
    const int coins = Me().Coins();
    bool hasFinished = false;
    Lifetime listening;
    Get<InAppPurchase::Controllers::IPurchaseController>()->Finished.AddListener(listening,
                                                                                 [&] { hasFinished = true; });
    Do("click GetCoins");
    AskForCoins(0);
    program->journey.DoAll("click Yes\nwait 1\nclick Pay");
    // Goes frame by frame to stop in a narrow gap: the coins are credited, and the product is
    // still owned in the first round but already consumed in the second. The assertions below fail
    // if sixty frames miss it.
    for (int frame = 0; frame < 60 && (Me().Coins() == coins || isOwned() == isConsumed); ++frame)
      program->journey.Frame();
    ASSERT_EQ(Me().Coins(), coins + 100);
    ASSERT_NE(isOwned(), isConsumed);
    ASSERT_FALSE(hasFinished);
    int notices = 0;
    // Passed to Start because the new program may send the notice before Start returns.
    Start({{"IAP.Google.FinishedTransaction",
            {.error = "heard", .change = [&](ValueDictionary&) { ++notices; }}}});
    EXPECT_EQ(Me().Coins(), coins + 100);
    EXPECT_FALSE(isOwned());
    EXPECT_EQ(notices, 1);
  }
}

TEST_F(PurchasesTest, ALatePaymentIsForWhoHasBought) {
  Do("click Connect", "click WithSignup");
  EnterAccount("Mira");
  CompleteNewAccount();
  // This copy is taken before the purchase and still shows the 400 coins later, so a Player reads
  // the live account.
  const Backend::Player mira = Me();
  Do("click GetCoins");
  Nth<Shop::Views::Hub::Tiles::BuyCoinsMapping>(0).PriceRealMoney->SingleProduct->BuyButton->Click();
  program->journey.DoAll("wait 1\nclick PayLater\nwait 1");
  // The 61 seconds fall after the logout, so the payment is settled while Mira is away. The guest
  // must not get it.
  Do("click Ok", "click Back", "click More", "click Logout", "wait 61", "click Guest", "wait 3");
  EXPECT_EQ(Me().Coins(), 300);
  EXPECT_EQ(mira.Coins(), 400);
}

TEST_F(PurchasesTest, ADamagedFileOfTheStoreStopsNoPurchase) {
  Files::Write(Runtime::Current().System<Folders>().Persistent() + "/store.json",
               R"({"velora.100_coins": 7})");
  Start();
  Do("click GetCoins");
  AskForCoins(0);
  Pay("Pay");
  EXPECT_EQ(HeaderCoins(), "400");
}

TEST_F(PurchasesTest, OnlyAGenuineReceiptIsCreditedAndOnlyOnce) {
  Person& bob = NewPerson();
  // The signature covers the product and the 7, so a receipt fits neither another product nor
  // another key.
  const auto receipt = [](const std::string& key, const std::string& sku) {
    return sku + ":7:" + Core::Services::IdentitySignature(key, sku, "7");
  };
  const auto request = [](const char* sku, const std::string& token,
                          std::string_view package = AppConfig::BundleIdentifier) {
    return ValueDictionary{{"sku", sku}, {"package", package}, {"receipt", token}};
  };
  const char* const sku = "velora.100_coins";
  EXPECT_TRUE(
      bob.IsRefused("IAP.Google.StartTransaction", {{"product_uid", "100_coins"}}, "shop.needs_consent"));
  const std::string genuine = receipt(Backend::StoreKey(Server()), sku);
  // In turn: signed with a wrong key, used for another product, sent for another package, and cut
  // off after the first colon.
  for (const auto& forged : {request(sku, receipt("guessed", sku)), request("velora.5000_coins", genuine),
                             request(sku, genuine, "other"), request(sku, "velora.100_coins:")})
    EXPECT_TRUE(bob.IsRefused("IAP.Google.Pay", forged, "shop.bad_receipt"));
  // A repeat or a stranger gets an ordinary answer instead of a refusal, but no coins: bob rises
  // once to 400 and the last person stays at 300.
  for (Person* sender : {&bob, &bob, &NewPerson()})
    EXPECT_TRUE(sender->Ask("IAP.Google.Pay", request(sku, genuine)).Has("finishable_transactions"));
  EXPECT_EQ(bob.player.Coins(), 400);
  EXPECT_EQ(program->people.back().player.Coins(), 300);
}
