/*
 * Checks the services that turn cards, players and emblems into boosts, texts and pictures.
 * CardServices fills an injector with English texts, a fixed own player and an empty card
 * repository, and its Make builds a service and injects it from there. Singletons are shared
 * through that injector, so a context registered with the provider reaches the resolver under
 * test. The emblem, user and payload tests need no services and work on models built directly from
 * API data.
 */
#include <gmock/gmock.h>

#include "core/localizers/CardLocalizer.h"
#include "core/localizers/PlayerRestrictionLocalizer.h"
#include "core/localizers/TypeLocalizer.h"
#include "core/services/CardBoostResolver.h"
#include "core/services/CardRepository.h"
#include "core/services/EmblemAtlasLoader.h"
#include "core/services/MeUserComparer.h"
#include "core/services/cardcategoryicon/CardCategoryLogoResolver.h"
#include "core/services/teamlogo/TeamLogoResolver.h"
#include "core/tracking/Payloads.h"
#include "engine/inject/Injector.h"
#include "framework/i18n/Babel.h"
#include "framework/i18n/backends/StaticBackend.h"
#include "tests/support/EngineTest.h"

using namespace Core::Models;
using namespace Core::Localizers;
using namespace Core::Services;
using Qel::Remote::ApiCollection;
using testing::ElementsAre;

namespace {

// The own player has the uid "me"; a null user is nobody, not the own player.
struct Users : Core::Controllers::IUserController {
  const std::shared_ptr<User>& Me() const override { return me; }
  const std::shared_ptr<MeUserTracking>& MeTracking() const override { return tracking; }
  bool IsMe(const std::shared_ptr<User>& user) const override { return user && user->uid() == me->uid(); }
  std::shared_ptr<User> me = Make<User>(ApiObject{{"uid", "me"}});
  std::shared_ptr<MeUserTracking> tracking = Make<MeUserTracking>();
};

class CardServices : public EngineTest {
 protected:
  CardServices() {
    const auto babel =
        std::make_shared<Qel::I18n::Babel>(std::make_shared<Qel::I18n::Backends::StaticBackend>());
    babel->SetLocaleFromQel("en");
    injector.Bind<Qel::I18n::IBabel>().To(babel);
    injector.Bind<Core::Controllers::IUserController>().To(std::make_shared<Users>());
    // Nothing is loaded into it, which is why looking up the label of card 99 gives an empty text.
    injector.Bind<ICardRepository>().To(std::make_shared<CardRepository>());
    injector.Bind<ITypeLocalizer>().To<TypeLocalizer>().AsSingleton();
    injector.Bind<ICardBoostContextProvider>().To<CardBoostContextProvider>().AsSingleton();
  }
  // Hides the global Make inside the fixture, so the tests write ::Make when they want a model
  // instead of a service.
  template <class T>
  std::shared_ptr<T> Make() {
    auto service = std::make_shared<T>();
    injector.Inject(*service);
    return service;
  }
  Injector injector;
};

TEST_F(CardServices, BoostsAreThoseOfTheCurrentContextAndOfTheOwnPlayerByDefault) {
  const auto card = ::Make<Card>(ApiObject{{"id", 12}});
  const auto boost = [](int defence) {
    return ::Make<CardBoost>(ApiObject{{"card_id", 12}, {"boost", std::vector{defence, 0, 5}}});
  };
  const auto resolver = Make<CardBoostResolver>();
  const auto provider = injector.Get<ICardBoostContextProvider>();
  // No context is registered yet, so there is nothing to find.
  EXPECT_EQ(resolver->ResolveCardBoost("", card.get()), nullptr);

  const auto context = std::make_shared<CardBoostContext>();
  provider->Register(context);
  context->Add("other", boost(9));
  CardBoostContextFeeder::Feed(*context, {boost(1), boost(3)}, "me");
  // The empty uid means the own player. Of the two boosts fed for card 12 the one with 3 counts,
  // and its three values are filled up to five.
  EXPECT_EQ(resolver->ResolveCardBoost("", card.get())->boost(), CardValues(3, 0, 5, 0, 0));
  // The boost of 9 that was added for "other" is no longer found once the context has been fed.
  EXPECT_EQ(resolver->ResolveCardBoost("other", card.get()), nullptr);
  EXPECT_EQ(resolver->ResolveCardBoost("me", nullptr), nullptr);
  provider->Clear();
  EXPECT_EQ(resolver->ResolveCardBoost("me", card.get()), nullptr);
}

TEST_F(CardServices, RestrictionsAreExplainedLineByLine) {
  const auto localizer = Make<PlayerRestrictionLocalizer>();
  const auto lines = [&](ApiObject data) {
    return localizer->LocalizeRestrictions(*::Make<Restriction>(data));
  };
  // A min_elo of -1 and an empty description count as not set, whereas the 0 further down is a
  // real limit with a line of its own.
  EXPECT_THAT(lines({{"min_elo", -1}, {"description", ""}}), ElementsAre("No restrictions"));
  EXPECT_THAT(lines({{"description", "Only on Sundays"}}), ElementsAre("Only on Sundays"));
  // The lines have a fixed order, with the upper card sum before the lower one. Transfer values
  // count in steps of 100,000, so 1234 reads as 123.4 million.
  EXPECT_THAT(lines({{"min_elo", 0},
                     {"min_card_sum", 1500},
                     {"max_card_sum", 3000},
                     {"max_transfer_value_sum", 1234},
                     {"allowed_card_sub_types", std::vector<std::string>{"star_player", "legend"}},
                     {"num_different_teams", 3}}),
              ElementsAre("Strength of at least 0", "Card sum up to 3,000", "Card sum of at least 1,500",
                          "Transfer value up to 123.4 million", "Only Star players, Legends",
                          "Players from 3 different clubs"));
}

TEST_F(CardServices, ACardIsNamedByItsTextsOrElseByTheCatalogue) {
  const auto localizer = Make<CardLocalizer>();
  const auto name = [&](ApiObject data) { return localizer->EngineObjectName(::Make<Card>(data).get()); };
  // The id is padded to six digits, so 42 becomes 000042, while the seven digits below stay whole.
  EXPECT_EQ(name({{"id", 42}, {"label", "Ace"}}), "000042 - Ace");
  // The text behind babel_key wins over the label.
  EXPECT_EQ(name({{"id", 1234567}, {"label", "Ace"}, {"babel_key", "gen.ok"}}), "1234567 - OK");
  EXPECT_EQ(localizer->EngineObjectName(nullptr), "<No Card>");
  EXPECT_EQ(localizer->Label(99), "");
}

TEST_F(CardServices, PicturesAreFoundByUidAndCategory) {
  const auto logos = Make<TeamLogo::TeamLogoResolver>();
  EXPECT_TRUE(logos->Resolve("norrhamn"));
  // Asking twice gives the same picture.
  EXPECT_EQ(logos->Resolve("norrhamn"), logos->Resolve("norrhamn"));
  // An empty uid, an unknown one and one that looks like a path all give no picture.
  for (const char* unknown : {"", "nobody", "../theme"}) EXPECT_FALSE(logos->Resolve(unknown)) << unknown;

  const auto icons = Make<CardCategoryIcon::CardCategoryLogoResolver>();
  for (const auto category : CardCategory::All) EXPECT_TRUE(icons->Resolve(category)) << category;
  EXPECT_FALSE(icons->Resolve("platinum"));

  const auto atlas = Make<EmblemAtlasLoader>();
  EXPECT_TRUE(atlas->Get("icon_wolf_0"));
  // Unlike the resolvers above, the atlas answers an unknown name with its EMPTY picture instead
  // of nothing.
  EXPECT_EQ(atlas->Get("icon_nobody_0"), atlas->Get("EMPTY"));
}

TEST(Emblem, IsReadComparedAndSentLayerByLayer) {
  const auto layer = [](const char* uid, const char* option, std::vector<int> colors) {
    return ApiObject{{"uid", uid}, {"option", ApiObject{{"uid", option}, {"colors", std::move(colors)}}}};
  };
  // The layers come out of order, with two icons and one entry that has no uid.
  const auto emblem = Make<Emblem>(
      ApiObject{{"layers", ApiCollection{layer("deco", "d", {1}), layer("icon", "old", {}),
                                         ApiObject{{"option", ApiObject()}}, layer("icon", "i", {1, 2}),
                                         layer("background", "b", {3})}}});
  // The later of the two icons counts.
  EXPECT_EQ(emblem->GetOptionForLayer("icon")->uid(), "i");
  EXPECT_EQ(emblem->GetOptionForLayer("shape"), nullptr);
  // Sending sorts the layers from background to deco and leaves out the replaced icon and the
  // nameless entry, whatever order they arrived in.
  EXPECT_EQ(emblem->ToApi(),
            (ApiObject{{"layers", ApiCollection{layer("background", "b", {3}), layer("icon", "i", {1, 2}),
                                                layer("deco", "d", {1})}}}));

  const auto copy = Make<EditableEmblem>(emblem->ToApi());
  EXPECT_TRUE(copy->Equals(emblem.get()));
  // Only the second color differs, 3 instead of 2, and that is enough to make the emblems unequal.
  copy->SetOptionForLayer("icon", {{"uid", "i"}, {"colors", std::vector{1, 3}}});
  EXPECT_FALSE(copy->Equals(emblem.get()));
  EXPECT_FALSE(Emblem::Empty()->Equals(emblem.get()));
}

TEST(User, AnUpdateWithoutThemRemovesEmblemAndGuestMark) {
  auto user = Make<User>(ApiObject{{"level_classic", 7}, {"guest", true}, {"emblem", ApiObject()}});
  // Even an emblem without content is an object of its own and not the shared empty one.
  EXPECT_NE(user->emblem(), Emblem::Empty());
  // A missing emblem or guest key resets the value, but a missing level_classic leaves the 7 as it
  // was. An update is therefore neither a pure merge nor a full replacement.
  user->Update({{"label", "x"}});
  EXPECT_EQ(user->emblem(), Emblem::Empty());
  EXPECT_FALSE(user->guest());
  EXPECT_EQ(user->level_classic(), 7);
  EXPECT_FALSE(user->HasLevelH2H());
}

}  // namespace

TEST(CoinsBoughtPayload, TakesTheCurrencyBeforeTheOrder) {
  // The fields are filled by position. Currency and order are both texts, so swapping them in the
  // struct would still compile.
  const Tracking::Models::CoinsBoughtPayload payload{100, "Coins", "sku", 0.99, 1, "EUR", "order"};
  EXPECT_EQ(payload.Currency, "EUR");
}
