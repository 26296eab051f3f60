/*
 * Redeems codes through the screens and directly at the server, and follows the coins, the cards
 * and the bonus that builds up. UseWelcome spends the welcome code, which raises the coins from
 * 300 to 800 and leads to the page where further codes are entered; later sums build on that.
 * Code(5) gives a single card to keep or burn, Code(6) 200 coins and four cards.
 */
#include "backend/catalogue/Cards.h"
#include "backend/commands/Achievements.h"
#include "engine/device/Analytics.h"
#include "engine/device/Desktop.h"
#include "engine/device/Files.h"
#include "engine/ui/KeyboardFocus.h"
#include "shop/codes/Objective.h"
#include "shop/codes/RedeemCode.h"
#include "tests/shop/ShopTest.h"

class CodesTest : public ShopTest {
 protected:
  static constexpr const char *Single = "Dashboard, CodeObjectiveSingleItem",
                              *Multiple = "Dashboard, CodeObjectiveMultipleItems";
  void UseWelcome() { Do("click UseCode", "wait 1", "click Done"); }
  // Tops each card up to `copies`; the default leaves room for exactly one more. No card may
  // already exceed that number, since the difference goes to insert as a count.
  static void FillUp(const Backend::Player& player, int copies = Backend::Player::MostCopies - 1) {
    Backend::Goods goods{.quiet = true};
    for (const auto* card : Backend::AllCards())
      goods.cards.insert(goods.cards.end(), copies - player.Copies(card->id()), card->id());
    player.Grant(goods);
  }
};

TEST(CodeNormalizer, CutsTheCodeOutOfAnAddress) {
  // The code follows "code/" in upper or lower case and ends at a dot or question mark; hyphens,
  // underscores and accented letters belong to it. With nothing after the slash the fallback is
  // returned.
  for (const auto& [url, code] : {std::pair{"https://a.example/code/AB-12", "AB-12"},
                                  {"/CODE/x_1?y=2", "x_1"},
                                  {"ab.code/XY.Z", "XY"},
                                  {"abc/DÉF", "DÉF"},
                                  {"/code/", "none"}})
    EXPECT_EQ(Codes::CodeNormalizer::GetCodeFromUrl(url, "none"), code);
}

TEST_F(CodesTest, CopiesBeyondTheLimitAreShownAsSold) {
  Person& bob = NewPerson();
  FillUp(bob.player);
  const int before = bob.player.Coins();

  const auto effect = bob.Ask("Code.Redeem", {{"code", Code(6)}}).At("effect").As<ValueDictionary>();
  // Code(6) brings two pairs, and each card has room for one copy. The second of each pair turns
  // into coins, so the total is the code's own coins plus each `burned_for`.
  int coins = effect.At("coins").As<int>(), kept = 0;
  for (const Value& entry : effect.At("cards").As<ValueList>()) {
    const auto& card = entry.As<ValueDictionary>();
    card.Has("burned_for") ? coins += card.At("burned_for").As<int>() : kept += card.At("amount").As<int>();
  }
  EXPECT_EQ(kept, 2) << "one of each pair";
  EXPECT_EQ(bob.player.Coins(), before + coins);
}

TEST_F(CodesTest, WhatDoesNotFitAtOnceBeginsWithTheFirst) {
  FillUp(Me());
  UseWelcome();
  Enter(Code(6));
  const Object& entries = *Find<Codes::Views::CodeObjectiveMapping>()->EffectsHolder;
  EXPECT_EQ(entries.Children().size(), 5u);
  EXPECT_NEAR(entries.GetInParents<ScrollView>()->Position().x, 0, 0.01f);
  Do("key Tab");
  EXPECT_EQ(program->runtime.System<KeyboardFocus>().Selected()->name, "Done");
}

TEST_F(CodesTest, OnlyWhoeverHasAllCopiesOfACardIsPaidForOneMoreWithoutAQuestion) {
  FillUp(Me(), Backend::Player::MostCopies);
  UseWelcome();
  const int coins = Me().Coins(), cards = CardCount();
  Enter(Code(5));
  // With the card at its limit there is nothing to choose, so the page that asks whether to keep
  // or burn is skipped.
  EXPECT_EQ(Place(), Multiple);
  EXPECT_GT(Me().Coins(), coins);
  EXPECT_EQ(CardCount(), cards);
}

TEST_F(CodesTest, APrizeForTheCodeWaitsUntilHeHasSeenWhatTheCodeGives) {
  // The prize is earned as the code is used, before its result has been seen, and must hold back
  // until Return closes that page.
  Server().events.On<Backend::CodeUsed>([](const Backend::CodeUsed& used) {
    Backend::Achieve(used.player,
                     {.key = "code", .type = "coin", .args = {"First code"}, .coins = 5, .obtrusive = true});
  });
  Do("click UseCode");
  EXPECT_EQ(Place(), Multiple);
  EXPECT_FALSE(Sees("ObtrusiveAchievement"));
  Do("key Return");
  EXPECT_EQ(Place(), Redeem);
  EXPECT_TRUE(Sees("ObtrusiveAchievement"));
}

TEST_F(CodesTest, EachCodeOfTheSheetGivesItsOwnAndFiveUnlockTheBonus) {
  UseWelcome();
  EXPECT_EQ(Me().Coins(), 800);
  const int cards = CardCount();
  const std::size_t different = Me().Cards().size();

  Do("click Scan", "click " + Code(1), "click ConfirmScan");
  EXPECT_EQ(Place(), Single);
  Do("click Keep");
  EXPECT_EQ(Me().Cards().size(), different + 1);
  // The space in front is ignored. Burning this card leaves the count at one more than before,
  // from Code(1).
  Enter(" " + Code(4));
  Do("click Burn", "click Yes", "click Ok");
  EXPECT_EQ(Place(), Redeem);
  EXPECT_EQ(CardCount(), cards + 1);

  Enter(Code(5));
  Do("click Keep");
  EXPECT_EQ(CardCount(), cards + 2);
  const int coins = Me().Coins();
  // The fifth code after WELCOME, Code(1), Code(4) and Code(5), so the bonus is complete although
  // one card was burned. Its four cards lift the count from +2 to +6.
  Enter(Code(6));
  EXPECT_EQ(Place(), Multiple);
  Do("key Escape");
  EXPECT_EQ(Me().Coins(), coins + 200);
  EXPECT_EQ(CardCount(), cards + 6);
  EXPECT_TRUE(Shows("enter_codes_bonus.complete_title"));
  EXPECT_EQ(Find<Codes::Views::BonusProgressMapping>()->CycleCompletionBar->Value(), 1);

  Enter(Code(7));
  Do("click Ok", "wait 2.5", "click Continue");
  EXPECT_EQ(Place(), Redeem);
  Enter(Code(8));
  // Code(7) has added five cards, from +6 to +11. Declining uses nothing up, so Code(8) can be
  // entered again, and after the refused Accept a second one still gets its card.
  Do("click Decline");
  EXPECT_EQ(CardCount(), cards + 11);
  Enter(Code(8));
  Server().interventions.Next("Code.Redeem", {.error = "Not now."});
  Do("click Accept", "click Ok", "click Accept", "wait 1", "click Done");
  EXPECT_EQ(CardCount(), cards + 12);

  Do("click ToStore");
  Buy(2);
  EXPECT_EQ(CardCount(), cards + 13);
  EXPECT_FALSE(Backend::CodeBonus{Me()}.IsAvailable());

  const std::string reported = Files::Read(data / Analytics::FileName).value_or("");
  for (const char* name : {"code_predicted", "code_confirmed", "redeem_code_ok", "/activate_card/success"})
    EXPECT_THAT(reported, testing::HasSubstr(name));
  for (const std::string& code :
       {std::string("WELCOME"), Code(1), Code(4), Code(5), Code(6), Code(7), Code(8)})
    EXPECT_THAT(reported, testing::Not(testing::HasSubstr(code)));
}

TEST_F(CodesTest, FiveCodesUnlockTheBonusCardAndEachFiveMoreGiveAStandardPack) {
  for (const int bought : {7, 12}) {
    SCOPED_TRACE(bought);
    Person& bob = NewPerson();
    std::vector<int> packsAfter;
    for (int count = 1; count <= 14; ++count) {
      // Alternates between Code(6) and Code(5) and raises the index every second round: (6, 0),
      // (5, 0), (6, 1), (5, 1). Fourteen rounds end at index 6; index 7 of Code(6) counts as
      // expired in the next test.
      bob.Ask("Code.Redeem", {{"code", Code(5 + count % 2, (count - 1) / 2)}});
      bob.Ask("EnterCodesBonus.Summary");  // as one who has seen what it gives
      if (count == bought) bob.Ask("Shop.Purchase", {{"shop_item_uid", "bonus_card"}, {"shop_uid", ""}});
      if (std::ranges::count(bob.Heard(), "Pack.Opened")) packsAfter.push_back(count);
    }
    // The card opens a pack in the round it is bought, 7 or 12. The other pack comes with the
    // tenth code, whether the card was bought before or after it.
    EXPECT_THAT(packsAfter, testing::UnorderedElementsAre(bought, 10)) << "one of them is the card itself";
  }
}

TEST_F(CodesTest, ABadCodeIsExplainedAndGivesNothing) {
  UseWelcome();
  // The first pair fixes the type for the braces that follow. "wel-come" is the WELCOME already
  // spent, in another spelling.
  for (const auto& [code, reason] : {std::pair{std::string("NONSENSE"), "codes.unknown"},
                                     {Code(6, 7), "codes.expired"},
                                     {"wel-come", "codes.used"}}) {
    Enter(code);
    EXPECT_TRUE(Shows(Me().Text(reason))) << reason;
    Do("click Ok");
  }
  EXPECT_EQ(Me().Coins(), 800);
  Do("click Scan", "click ScannedCode", "type " + Code(6, 6) + ";", "key Return");
  EXPECT_EQ(Me().Coins(), 1000);
}

TEST_F(CodesTest, TheWelcomeCodeIsOfferedUntilItHasBeenTypedInAnySpelling) {
  EXPECT_TRUE(Scene::Current().Find("UseCode"));
  Get<Qel::Sections::ISwitcher>()->To("RedeemCode");
  Do("wait 1");
  Enter("wel-come");
  Do("click Done", "click Back");
  EXPECT_EQ(Me().Coins(), 800);
  EXPECT_EQ(Place(), Home);
  EXPECT_FALSE(Scene::Current().Find("UseCode"));
}

TEST_F(CodesTest, ALinkIsOfferedUntilItHasBeenTried) {
  Do("link https://brivantor.example/code/NONSENSE");
  EXPECT_TRUE(Shows("NONSENSE"));
  Do("click UseCode", "click Ok", "click Back");
  EXPECT_FALSE(Scene::Current().Find("UseCode"));
}

TEST_F(CodesTest, ALinkAtTheStartComesBeforeTheWelcomeCodeAndShadowsItWhenUsed) {
  // Static, so that the lambda needs no capture; assigned separately, because an initialiser would
  // run just once.
  static std::string address;
  address = "https://brivantor.example/code/" + Code(6);
  const auto before = std::exchange(
      beforeFirstScene, [](Runtime& runtime) { runtime.System<Desktop>().SetOpenedAddress(address); });
  Start();
  // Put back at once, so that later starts open without the link.
  beforeFirstScene = before;
  EXPECT_TRUE(Shows(Code(6)));
  Do("click UseCode", "wait 1", "click Done", "click Back");
  // 300 plus 200 from the link's code: the welcome code's 500 were not paid, yet it is no longer
  // offered.
  EXPECT_EQ(Me().Coins(), 500);
  EXPECT_EQ(Place(), Home);
  EXPECT_FALSE(Scene::Current().Find("UseCode"));
}

TEST_F(CodesTest, TheLockedCardExplainsTheBonusAndAFailedScannerSaysSo) {
  Do("click Store", "click BonusInfo");
  EXPECT_TRUE(Shows("5 to go"));
  Do("click CloseBonus", "click Back");
  UseWelcome();
  Server().interventions.Next("/ocr/", {.status = 500});
  Do("click Scan");
  EXPECT_TRUE(Shows("scanner.failed"));
}
