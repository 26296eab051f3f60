/*
 * Plays the shop through its screens: articles are bought by click and by key, packs are opened
 * and paged, and sections and the hub must keep their places. Most tests go from the store to an
 * article, then compare the number of cards, the balance or the scroll position with what was
 * noted before. Articles and sections are addressed by index and looked up anew at each use, since
 * a purchase may redraw them. A few tests ask the server directly, without the screens, about
 * refusals, the order of messages and the make-up of packs.
 */
#include "tests/shop/ShopTest.h"

#include "cards/shared/views/Lightbox.h"
#include "engine/device/Desktop.h"
#include "engine/render/Screen.h"
#include "engine/ui/KeyboardFocus.h"
#include "tests/game/Census.h"

using Shop::Views::Hub::HubMapping;

TEST_F(ShopTest, WhoeverGoesOnPressingReturnAfterAPackBuysNoOther) {
  Me().Grant({.coins = 5000});
  Do("click Store", "key Tab");
  KeyboardFocus& focus = program->runtime.System<KeyboardFocus>();
  // Finds the button anew at every call, so the last comparison is with the button as it then
  // stands.
  const auto price = [this] { return &Nth<Article>(3).PriceCoins->BuyButton->GetObject(); };
  focus.GoTo(*price());
  Do("key Return", "wait 3");
  ASSERT_TRUE(ShowsPack());
  const int cards = CardCount();
  // Eight times Return, with time for a pack to open in between: had one of them bought something,
  // the count of cards below would differ.
  for (int i = 0; i < 8; ++i) Do("key Return", "wait 3");
  EXPECT_FALSE(ShowsPack());
  EXPECT_EQ(CardCount(), cards);
  Do("key Escape", "key Down");
  EXPECT_EQ(focus.Selected(), price()) << "below the picture of what he has bought";

  focus.GoTo(Nth<Article>(6).PriceCoins->BuyButton->GetObject());
  Do("key Return", "wait 3", "key Return", "wait 3");
  EXPECT_EQ(focus.Selected()->name, "Card") << "not its price in money";
}

TEST_F(ShopTest, WhatIsBoughtWhileRewardsAreShownOpensAtOnceAndIsPaidOnce) {
  Me().Grant({.coins = 900});
  Do("click Store");
  const auto& price = *Nth<Article>(3).PriceCoins->BuyButton;
  Aim(price);
  // Clicks a point and not a name, so the press lands on whatever lies on top there.
  const std::string press = "click " + PointOf(price.GetObject());
  const auto reward = [this] { Me().Push("Achievement.Receive", {{"type", "coin"}}); };
  reward();
  reward();
  // Four presses on one spot, after 1, 2.3, 2.5 and 2.9 seconds, while the two rewards are being
  // shown.
  Step("wait 1", press, "wait 1.3", press, "wait 0.2", press, "wait 0.4", press);
  EXPECT_EQ(Me().Coins(), 900);
  Do("wait 2", "click Continue");

  reward();
  // Given by the server without any click, so this pack is a prize and has to wait, unlike the
  // bought one above.
  Backend::OpenPack(Me(), Backend::BasicPack);
  Do("wait 1");
  EXPECT_FALSE(ShowsPack()) << "a prize lets the congratulations be read";
  Do("wait 1");
  EXPECT_TRUE(ShowsPack());
}

TEST_F(ShopTest, ACardFromASectionChangesCountAndBalanceAndLeavesTheHubWhereItWas) {
  EXPECT_EQ(HeaderCoins(), "300");
  Do("click Store");
  Browse(2);
  const float position = Find<HubMapping>()->Scroll->Position().y;
  const int cards = CardCount();
  const auto first = [&] {
    // The slot with the greatest y less x: one at (200, 700) scores 500 and beats those at (500,
    // 700) and (200, 400), which score 200.
    return std::ranges::max(Find<HubMapping>()->SectionPopup->GetObject().GetAllInChildren<Article>(), {},
                            [](Article* slot) {
                              const Vector2 place = Journey::CentreOf(slot->GetObject());
                              return place.y - place.x;
                            });
  };
  const std::string owned = first()->OwnedAmountLabel->Text();
  Click(*first()->PriceCoins->BuyButton);
  EXPECT_EQ(CardCount(), cards + 1);
  EXPECT_NE(first()->OwnedAmountLabel->Text(), owned);
  EXPECT_EQ(HeaderCoins(), "100");
  EXPECT_NEAR(Find<HubMapping>()->Scroll->Position().y, position, 0.001);

  Do("click Ok");
  // The first card took the balance from 300 to 100. With 200 as the price, 100 are lacking for
  // the second.
  Click(*first()->PriceCoins->BuyButton);
  EXPECT_TRUE(Shows("You need 100 more coins for that."));
  Do("click Ok", "click CloseSection");
  EXPECT_EQ(CardCount(), cards + 1);
}

TEST_F(ShopTest, WhoeverIsRefusedYesterdaysCardIsOfferedTodays) {
  Me().Grant({.coins = 5000});
  Do("click Store");
  // Midnight passes while the hub is open, so article 1 on the screen is still yesterday's card.
  // The first purchase is refused and the second finds the new one.
  SetCalendar("2026-03-12 00:01");
  const int cards = CardCount();
  Buy(1);
  EXPECT_EQ(CardCount(), cards);
  Do("click Ok");
  Buy(1);
  EXPECT_EQ(CardCount(), cards + 1);
}

TEST_F(ShopTest, TheHeaderLandsOnTheCoinsAndASubHubLeadsBackToItsPlace) {
  Do("click GetCoins", "key Right");
  // The position is 1 at the top and 0 at the end, so the keys must not have pulled the hub back
  // up from the coins.
  EXPECT_LT(Find<HubMapping>()->Scroll->Position().y, 0.25f) << "the keys begin at what is in view";
  Browse(5);
  EXPECT_TRUE(Shows("Sold out"));
  Do("click Back");
  const auto button = [this]() -> Object& {
    return Nth<Shop::Views::Hub::Tiles::Section::SectionTextsMapping>(5).OpenButton->GetObject();
  };
  const Vector2 place = Journey::CentreOf(button());
  // The button has to be in view and outside the last fifth of the height: on a screen of 1080, y
  // lies between 0 and 864.
  EXPECT_TRUE(place.y > 0 && place.y < 0.8f * Runtime::Current().System<Screen>().Height());
  KeyboardFocus& focus = program->runtime.System<KeyboardFocus>();
  focus.GoTo(button());
  // Return opens the section, Tab moves the focus inside it, and Escape must hand it back to the
  // button that opened it.
  Do("key Return", "key Tab", "key Escape");
  EXPECT_EQ(focus.Selected(), &button());
  Do("click Back");
  EXPECT_EQ(Place(), Home);
}

TEST_F(ShopTest, ASectionOpensAtItsTopAndStaysWhereItIsAfterAPurchase) {
  Me().Grant({.coins = 5000});
  Do("click Store");
  Browse(0);
  // The section's own list, not the hub's Scroll behind it.
  const auto list = [&] { return Find<HubMapping>()->SectionPopup->GetObject().GetInChildren<ScrollView>(); };
  const auto scrolled = [&] { return list()->Content()->AnchoredPosition().y; };
  const float top = scrolled();
  Do("move 900 600", "wheel -5");
  const float below = scrolled();
  // Without a real way down, a list that jumped back to its top would pass the comparison after
  // the purchase too.
  ASSERT_GT(std::abs(below - top), 300);
  // Sent as a signal instead of a click, so that only the purchase itself could move the list.
  Get<Shop::Views::Hub::HubSignals>()->PurchaseViaCoins.Dispatch(
      (*Get<Shop::Controllers::IShopItemController>()->Items)[5]);
  Do("wait 0", "click Ok");
  EXPECT_NEAR(scrolled(), below, 1);
  Do("key Escape");
  Browse(0);
  EXPECT_NEAR(scrolled(), top, 1);
}

TEST_F(ShopTest, TheBrandsHubLinksToTheKiosk) {
  std::vector<std::string> opened;
  // Takes the place of the desktop's launcher and notes the last word of the command, which is the
  // address.
  Runtime::Current().System<Desktop>().launch = [&](const auto& command) {
    opened.push_back(command.back());
  };
  Do("click Store");
  Browse(5);
  using namespace Shop::Views::Hub::Tiles;
  Click(*Find<HubMapping>()->VeloraHero->ShopButton);
  auto& product = Nth<VeloraProductMapping>(0);
  // The same tile gets a second content, and its button must follow.
  product.Get<ITileView>()->Render(
      *Make<Shop::Models::Tile>({{"velora_product", ApiObject{{"url", "https://kiosk/anew"}}}}));
  Click(*product.ShowButton);
  const auto& pack = Nth<MegaOnlinePackMapping>(0);
  for (const auto* button : {&pack.MegaBonusOpenButton, &pack.BlisterOpenButton, &pack.BoxOpenButton})
    Click(**button);
  // One from the hero, one from the product and three from the pack, in the order of the clicks.
  EXPECT_THAT(opened, testing::AllOf(testing::SizeIs(5), testing::Each(testing::HasSubstr("kiosk"))));
  EXPECT_EQ(opened[1], "https://kiosk/anew") << "a tile that is rendered again leads to what it shows now";
}

TEST_F(ShopTest, ThreePacksOpenOneAfterAnother) {
  Me().Grant({.coins = 500});
  const int cards = CardCount();
  Do("click Store");
  Buy(4);
  for (int pack = 0; pack < 3; ++pack) Do("wait 2.5", "click Continue");
  EXPECT_FALSE(ShowsPack());
  // Three packs of five cards each. The count was taken before the purchase.
  EXPECT_EQ(CardCount(), cards + 15);
  EXPECT_EQ(HeaderCoins(), "0");
}

TEST_F(ShopTest, ThePackOfTwentyFourIsScrolledAndPagedAndSoldOnce) {
  Me().Grant({.coins = 700});
  Do("click Store");
  Buy(0);
  Do("wait 2.5");
  const auto shown = [] { return Scene::Current().FindAll<PackOpening::Views::PackCardMapping>(); };
  // Of 24 cards only those near the view have an object, so this list is a window onto the row and
  // changes as it turns.
  EXPECT_LE(shown().size(), 10u);
  EXPECT_FALSE(Scene::Current().Find("RowLeft"));
  Click(*shown().back()->ClassicCard->CardImage);
  const auto& lightbox = *Find<Dashboard::Views::Shared::Lightbox::LightboxMapping>();
  // Finds the card in the row by the label that the lightbox shows, and gives its x, or 0 if the
  // row doesn't hold it.
  const auto placeOfViewed = [&] {
    const auto cards = shown();
    const auto viewed = std::ranges::find_if(cards, [&](const auto* card) {
      return card->ClassicCard->CardOverlay->Card->label() == lightbox.CardLabel->Text();
    });
    return viewed == cards.end() ? 0 : Journey::CentreOf((*viewed)->GetObject()).x;
  };
  const float first = placeOfViewed();
  // The second click comes before the row can have settled from the first. It must still turn by
  // two cards, which leaves the viewed one at the same x.
  program->journey.DoAll("click Next\nwait 0.1\nclick Next\nwait 2");
  EXPECT_NEAR(placeOfViewed(), first, 3) << "the row behind turns by as many cards";
  // Counts the cards viewed: the one clicked on and the two after it. From the fifth of 24, the
  // last card would be reached at 20. The limit of 30 only ends a loop that would never stop.
  int pages = 3;
  for (; lightbox.NextButton->Interactable() && pages < 30; ++pages)
    program->journey.DoAll("click Next\nwait 0.1");
  EXPECT_TRUE(pages > 18 && pages <= 24) << pages;
  Do("click CloseLightbox", "click RowLeft");
  while (Scene::Current().Find("RowRight") && pages++ < 40) Do("click RowRight");
  EXPECT_FALSE(Scene::Current().Find("RowRight"));
  EXPECT_LE(shown().size(), 8u);
  Do("click Continue");
  // Article 0 is the starter pack, which can't be bought a second time.
  EXPECT_FALSE(Nth<Article>(0).PriceCoins->BuyButton->Interactable());
}

TEST_F(ShopTest, AnOpenPackFitsItsRowIntoAWindowThatChanges) {
  Do("size 1280 800");
  // Handed straight to the presenter, which makes the eight cards certain and needs no server or
  // coins.
  Get<PackOpening::IPackOpeningPresenter>()->ReceivePack(
      {"premium", {{1}, {2}, {3}, {4}, {5}, {6}, {7}, {8}}},
      PackOpening::VerticalPositions::Positions::Center);
  Do("wait 4");
  EXPECT_FALSE(Scene::Current().Find("RowRight"))
      << "a premium pack is seen whole, as its rarest card comes last";

  Do("size 1440 1080", "click RowRight", "size 3440 1440");
  const auto cards = Scene::Current().FindAll<PackOpening::Views::PackCardMapping>();
  ASSERT_EQ(cards.size(), 8u);
  // The centres of the first and last card add up to the window's width when the row is centred:
  // 700 and 2740 make 3440.
  EXPECT_NEAR(
      (Journey::CentreOf(cards.front()->GetObject()) + Journey::CentreOf(cards.back()->GetObject())).x, 3440,
      1);
  for (const char* arrow : {"RowLeft", "RowRight"}) EXPECT_FALSE(Scene::Current().Find(arrow));
}

TEST_F(ShopTest, APackMayWaitForItsTap) {
  bool hasGone = false;
  // Destroyed before hasGone, being declared after it, so the callback can't outlive the variable
  // it writes to.
  Lifetime lifetime;
  Get<PackOpening::IPackOpeningPresenter>()
      ->ReceivePack({"premium", {{1, 2, 15}}, true}, PackOpening::VerticalPositions::Positions::Bottom)
      .Then(lifetime, [&] { hasGone = true; });
  Do("wait 4");
  // After four seconds an ordinary pack would be open and offer Continue. This one has not been
  // tapped.
  EXPECT_FALSE(Scene::Current().Find("Continue"));
  Do("click OpenPack", "wait 1.5", "click Continue");
  EXPECT_TRUE(hasGone);
}

TEST_F(ShopTest, TheServerGivesNothingForWhatIsUnknownLockedOrTooDear) {
  Person& bob = NewPerson();
  const auto cards = bob.player.Cards();
  for (const auto& [uid, reason] : {std::pair{"card_99999", "shop.unknown"}, {"bonus_card", "shop.locked"}})
    EXPECT_TRUE(bob.IsRefused("Shop.Purchase", {{"shop_item_uid", uid}, {"shop_uid", ""}}, reason)) << uid;
  // This article exists and is open to him, but costs more than the 300 coins he has.
  EXPECT_TRUE(bob.Ask("Shop.Purchase", {{"shop_item_uid", "premium"}, {"shop_uid", ""}}).Has("error"));
  EXPECT_TRUE(
      bob.IsRefused("Shop.Purchase", {{"shop_item_uid", "basic"}, {"shop_uid", "nowhere"}}, "shop.unknown"));
  EXPECT_EQ(bob.player.Cards(), cards);
  EXPECT_EQ(bob.player.Coins(), 300);
}

TEST(Packs, HoldMostlyPlayersAndOneOfAnyOtherKindAndTheRarestComesLast) {
  using enum Backend::CardFrame;
  // The fixed seed makes the 500 draws the same at each run.
  Random random(5);
  for (int opened = 0; opened < 500; ++opened) {
    std::vector<std::string_view> others;
    std::vector<Backend::CardFrame> frames;
    for (const int card : Backend::DrawPack(random, Backend::StandardPack)) {
      if (!Backend::FindCard(card)->IsPlayer()) others.push_back(Backend::FindCard(card)->type());
      const auto frame = Backend::FrameOf(*Backend::FindCard(card));
      // Frames beyond Prism count as Paper, so they don't disturb the ascending order that is
      // checked below.
      frames.push_back(frame > Prism ? Paper : frame);
    }
    ASSERT_TRUE(std::ranges::is_sorted(frames) && frames.back() >= Silver);
    std::ranges::sort(others);
    // Two others pass, as 4 is less than 6, and three don't.
    ASSERT_LT(2 * others.size(), 6u);
    // After sorting, two of the same kind would stand side by side.
    ASSERT_EQ(std::ranges::adjacent_find(others), others.end());
  }
}

TEST_F(ShopTest, APurchaseIsFollowedByBalanceHubItemsAndPacksInThisOrder) {
  Person& bob = NewPerson();
  bob.player.Grant({.coins = 500});
  // Empties what has come so far, so that only the consequences of the purchase are heard next.
  bob.Heard();
  bob.Send("Shop.Purchase",
           {{"shop_item_uid", "basic_3"}, {"shop_uid", ""}, {"types", std::vector<std::string>{"player"}}});
  auto heard = bob.Heard();
  // Messages of other areas may come in between. Only the order among these two groups is fixed.
  std::erase_if(heard, [](const std::string& name) {
    return !name.starts_with("Shop.") && !name.starts_with("Pack.");
  });
  EXPECT_THAT(heard, testing::ElementsAre("Shop.Purchase", "Shop.UpdateCoins", "Shop.Hub", "Shop.Items",
                                          "Pack.Opened", "Pack.Opened", "Pack.Opened"));
}

TEST_F(ShopTest, TenRoundsLeaveNothingBehind) {
  Me().Grant({.coins = 9000});
  // Every round brings the same cards, since each new one adds its picture to a cache.
  Server().On("IAP.Google.StartTransaction", [](Backend::Call& call) {
    call.Answer({{"product", ValueDictionary{{"sku", "velora.100_coins"}}}});
  });
  ExpectNothingLeftBehind(10, [&] {
    Server().random.Seed(1);
    // Gives the printed code back, on the server's side here and on the player's in the next line,
    // so that each round can enter it again.
    Server().database.Run("DELETE FROM used_codes");
    Me().SetFact("codes_entered", {});
    Do("click Store");
    Buy(3);
    Do("wait 2.5", "click Continue");
    AskForCoins(0);
    Pay("Pay");
    Do("click Back");
    Get<Qel::Sections::ISwitcher>()->To("RedeemCode");
    Do("wait 0");
    Enter(Code(6));
    Do("click Done", "click Back");
  });
}
