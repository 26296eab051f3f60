/*
 * Drives the lightbox for a single card through its service and reads the result from the mapping
 * of its widgets. It covers pictures that arrive late, the texts on use and ownership, closing,
 * the overlay of a held card, and paging after the owner has gone. The fixture's Show returns the
 * mapping straight away, and one test keeps that reference across a further Show because the same
 * lightbox is filled again.
 */
#include "tests/cards/WidgetTest.h"

using namespace Shared::Services::Overlay;
using Core::Models::Card;

class LightboxTest : public WidgetTest {
 protected:
  const LightboxMapping& Show(const CardPointer& card, LightboxOverlayInfo info = {}) {
    info.Card = card;
    Get<ILightboxOverlay>()->Show(info);
    return *Find<LightboxMapping>();
  }
};

TEST_F(LightboxTest, ALargePictureIsShownOnlyWhileItsCardIs) {
  struct LateAssets : Assets::Services::IAssetManager {
    bool IsAvailable(const std::string& name) const override { return name != missing; }
    void ClearCache() override {}
    void Forget(const std::string&) override {}
    void Reset() override {}
    // Holds the callback back under its name, so the test decides when, and in which order,
    // pictures arrive.
    void Request(std::type_index, const std::string& name, std::function<void(std::shared_ptr<void>)> done,
                 std::function<void(std::exception_ptr)>) override {
      asked[name] = std::move(done);
    }
    std::string missing;
    std::map<std::string, std::function<void(std::shared_ptr<void>)>> asked;
  };
  const auto assets = std::make_shared<LateAssets>();
  Context::Current()->injector.Bind<Assets::Services::IAssetManager>().To(assets);
  const Cards cards = Players(3);
  const auto nameOf = [&](int card) { return "hq_cards/" + std::to_string(cards[card]->id()); };
  const auto arrive = [&](int card) {
    const auto picture = std::make_shared<Texture>("large", 1, 1);
    assets->asked.at(nameOf(card))(picture);
    Do("wait 0");
    return picture;
  };
  assets->missing = nameOf(2);

  Show(cards[0]);
  const LightboxMapping& ui = Show(cards[1]);
  // The picture of the card shown before arrives late and must not replace the placeholder of the
  // current one.
  arrive(0);
  EXPECT_EQ(ui.ClassicCardImageHQ->GetTexture(), ui.PlaceholderTexture.Get());
  const auto own = arrive(1);
  EXPECT_EQ(ui.ClassicCardImageHQ->GetTexture(), own);
  Show(cards[2]);
  EXPECT_EQ(ui.ClassicCardImageHQ->GetTexture(), ui.PlaceholderTexture.Get());
  EXPECT_FALSE(assets->asked.contains(nameOf(2)));
}

TEST_F(LightboxTest, SaysWhereACardCanBeUsedAndHowOftenItIsOwned) {
  // The amount is shown above 1 only: 2 and 9 show it, while 0, 1 and -1 hide it.
  const struct {
    int id;
    const char *type, *usage;
    int owned;
  } cases[] = {{13050, "player", "virtual_pack", 0},
               {1, "static", "none", 1},
               {2, "action", "evolution", 2},
               {3, "player", "classic_and_head_to_head", 9},
               {4, "trainer", "classic", -1}};
  for (const auto& [id, type, usage, owned] : cases) {
    const LightboxMapping& ui = Show(Make<Card>({{"id", id}, {"type", type}}), {{}, owned});
    const std::string key = std::string("lightbox.usage.") + usage;
    EXPECT_TRUE(Get<Qel::I18n::IBabel>()->Has(key) && Shows(key)) << key;
    EXPECT_EQ(ui.OwnedAmountHolder->ActiveSelf(), owned > 1) << key;
    EXPECT_TRUE(ui.ClassicHolder->ActiveSelf()) << key;
  }
}

TEST_F(LightboxTest, ClosesOnceForABurnedCardOrAnotherScreen) {
  const CardPointer card = Players(1)[0];
  Show(card);
  Do("wait 0");
  // The burn starts the closing, and the two waits give it 0.4 seconds in total; started anew by
  // Hide, it would have just the last 0.2.
  Get<Shared::Services::IPlugin>()->CardBurnedSignal().Dispatch();
  program->journey.Wait(0.2);
  Get<ILightboxOverlay>()->Hide();  // doesn't begin the closing anew
  program->journey.Wait(0.2);
  EXPECT_EQ(InLightbox(), "");

  Show(card);
  Get<ICardOverlay>()->Show({card});
  // Changing the section has to take both the lightbox and the card overlay opened over it.
  Get<Qel::Sections::ISwitcher>()->To("StartConnect");
  Do("wait 0");
  EXPECT_EQ(InLightbox(), "");
  EXPECT_FALSE(Scene::Current().Find("CardOverlay"));
}

TEST_F(LightboxTest, ItsCardShowsTheOverlayAboveItWhileItIsHeld) {
  const CardPointer card = Players(1)[0];
  Get<ICardOverlay>()->Show({card});  // so the overlay is the older of the two
  Get<ICardOverlay>()->Hide();
  const LightboxMapping& ui = Show(card);
  Do("wait 0");
  Do("press " + At(ui.ClassicCard->GetObject()));
  const Object* overlay = Scene::Current().Find("CardOverlay");
  ASSERT_TRUE(overlay);
  EXPECT_GT(overlay->SiblingIndex(), ui.GetObject().SiblingIndex());
  Do("release");
  EXPECT_FALSE(Scene::Current().Find("CardOverlay"));
  EXPECT_EQ(InLightbox(), card->label());
}

TEST_F(LightboxTest, KeepsItsCardWhenTheOwnerOfTheListHasGone) {
  const CardPointer card = Players(1)[0];
  // The paging callback lives as long as opener. After the reset a click on Next reaches nobody,
  // and the card has to stay as it is.
  const LightboxMapping& ui = Show(card, {{}, 0, LightboxPagination{{}, {*opener, [] {}}}});
  opener.reset();
  Do("wait 0", "click Next");
  EXPECT_EQ(ui.ClassicCard->CardImage->Card(), card);
}
