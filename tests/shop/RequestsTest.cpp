/*
 * Puts seven requests of the shop, one per test parameter, through three rounds: the connection is
 * cut, the server refuses, and the answer is held back while the player goes on pressing. Send
 * walks from home to the button, arms the server with the round's answer and makes the last click.
 * It starts from home, so the first two rounds must lead back there. A single test at the end
 * starts the game without a list of products.
 */
#include "engine/ui/Pointer.h"
#include "tests/shop/ShopTest.h"

namespace {

using Backend::Intervention;

struct Request {
  const char* name;
  // Whether the player gets to read the server's own words. Where it is false, the test demands
  // that they don't appear.
  bool showsRefusal;
};
// GoogleTest finds this by the argument's type and prints the name instead of the bytes of the
// struct.
void PrintTo(const Request& request, std::ostream* out) { *out << request.name; }

class RequestsTest : public ShopTest, public testing::WithParamInterface<Request> {
 protected:
  // From home to the click that sends the request, whose answer is to be this one.
  void Send(const Intervention& answer) {
    const std::string name = GetParam().name;
    const Component* button = nullptr;
    const char* last = "click Yes";
    if (name == "Shop.Hub") {
      last = "click Store";
    } else if (name == "Code.Redeem") {
      Get<Qel::Sections::ISwitcher>()->To("RedeemCode");
      // The round is passed as the days ago, so that the three rounds type codes of three
      // different days.
      Do("wait 0", "click Code", "type " + Code(6, round));
      last = "click Redeem";
    } else {
      Do("click Store");
    }
    if (name == "Shop.Items")
      button = &*Nth<Shop::Views::Hub::Tiles::Section::SectionTextsMapping>(0).OpenButton;
    if (name == "Shop.Purchase") button = &*Nth<Article>(1).PriceCoins->BuyButton;
    if (name == "EnterCodesBonus.Summary") last = "click BonusInfo";
    if (name.starts_with("IAP")) AskForCoins(round);  // a package that is still owned isn't for sale
    if (name == "IAP.Google.Pay") {
      program->journey.DoAll("click Yes\nwait 1");
      last = "click Pay";
    }
    if (button) {
      Aim(*button);
      last = "click Aim";
    }
    // Armed only now, so that what is sent on the way here can't use it up.
    Server().interventions.Next(name, answer);
    // The journey's own Do doesn't wait for input to be free, which a held answer would prevent.
    program->journey.Do(last);
    ++round;
  }
  int round = 0;
};

TEST_P(RequestsTest, CutOffRefusedAndHeldBack) {
  const auto [name, showsRefusal] = GetParam();
  Me().Grant({.coins = 9000});

  Send({.cut = true});
  Do("wait 0");
  EXPECT_TRUE(Shows("sf_error.error_type.connectionLost"));
  Do("click Ok", "wait 3");
  ASSERT_EQ(Place(), Home);

  Send({.error = "Not now."});
  Do("wait 0");
  EXPECT_EQ(Shows("Not now."), showsRefusal);
  if (showsRefusal) Do("click Ok");
  if (Scene::Current().Find("CloseBonus")) Do("click CloseBonus");
  Do("click Back");
  ASSERT_EQ(Place(), Home);

  int answers = 0;
  const auto count = [&](ValueDictionary&) { ++answers; };
  Send({.change = count, .delay = Intervention::UntilReleased});
  // A second request would meet this answer and raise the count to 2.
  Server().interventions.Next(name, {.change = count});
  Pointer& pointer = Runtime::Current().System<Pointer>();
  for (const double pause : {0.0, 1.0}) {
    program->journey.Wait(pause);
    // The pointer still rests on the button, so this presses the same place again, at once and a
    // second later.
    pointer.Press(pointer.Now().position);
    program->journey.DoAll("wait 0.02\nrelease\nkey Return");
  }
  program->journey.Wait(0.5);
  EXPECT_TRUE(Find<Qel::Suspending::BlockPopupView>());
  Server().interventions.Release(name);
  program->journey.Wait(1);
  // An answered transaction opens the store's sheet, which blocks input until it is closed.
  if (Scene::Current().Find("StoreSheet")) program->journey.Do("click CancelPurchase");
  Do("wait 0");
  EXPECT_EQ(answers, 1);
}

INSTANTIATE_TEST_SUITE_P(Shop, RequestsTest,
                         testing::Values(Request{"Shop.Hub", false}, Request{"Shop.Items", false},
                                         Request{"Shop.Purchase", true}, Request{"Code.Redeem", true},
                                         Request{"EnterCodesBonus.Summary", false},
                                         Request{"IAP.Google.StartTransaction", true},
                                         Request{"IAP.Google.Pay", true}));

}  // namespace

TEST_F(ShopTest, WithoutTheProductsNothingIsSoldForMoney) {
  // The first request is cut and the next one refused, so no product ever arrives.
  Start({{"IAP.Google.Products", {.cut = true}}, {"IAP.Google.Products", {.error = "Not now."}}});
  Do("click Ok", "wait 3", "click GetCoins");
  EXPECT_TRUE(Shows("store_item.not_available"));
  EXPECT_FALSE(Scene::Current().Find("BuyForMoney"));
}
