/*
 * Checks the binder mostly as a client sees it, through requests of one player to a test server.
 * Albums, pages and the directory are compared with the catalogue and with the cards the player
 * holds, and burning is checked by its answers, the coins and the remaining copies. Only the
 * division into pages is tested directly, without a server.
 */
#include "backend/commands/Binder.h"

#include "tests/game/ServerTest.h"

using namespace Backend;
using testing::ElementsAre;

namespace {

// Returns copies, so loops can run over the answer to a request that itself is gone by then.
std::vector<ValueDictionary> Objects(const Value& list) {
  std::vector<ValueDictionary> objects;
  for (const Value& entry : list.As<ValueList>()) objects.push_back(entry.As<ValueDictionary>());
  return objects;
}
int Int(const ValueDictionary& object, const char* key) { return object.At(key).As<int>(); }

class BinderServerTest : public ServerTest {
 protected:
  // Gives an empty dictionary when the player doesn't own the card.
  ValueDictionary ItemOf(const Card& card) {
    for (const auto& item : Objects(ann.Ask("Binder.OwnedCards").At("items")))
      if (Int(item, "card_id") == card.id()) return item;
    return {};
  }
  // The player's language decides the wording of the labels and reasons that the tests expect.
  Person& ann = NewPerson("de");
  // New players have no legends.
  const Card& legend = **std::ranges::find(AllCards(), "legends", &Card::collection);
  // Has to stand after the legend, as members are initialised in the order of their declaration.
  const ValueDictionary burn{{"card_id", legend.id()}};
};

}  // namespace

TEST(BinderPages, OpenOnTheRightAndEndOnTheLeftWhereAHalfIsEnough) {
  // The first page is a right half with up to 9 cards, then come double pages with up to 18. A
  // rest of at most 9 needs only a left half: 28 cards give 9, 18 and 1, while 19 leave 10 and so
  // need a double page.
  const std::pair<int, const char*> cases[] = {{0, ""},
                                               {9, "right 9 "},
                                               {18, "right 9 left 9 "},
                                               {19, "right 9 double 10 "},
                                               {28, "right 9 double 18 left 1 "}};
  for (const auto& [count, expected] : cases) {
    ValueList items;
    for (int i = 0; i < count; ++i) items.Add(i);
    std::string pages;
    for (const auto& page : Objects(Binder::Pages(items)))
      pages += page.At("page_type").As<std::string>() + " " +
               ToText(page.At("items").As<ValueList>().size()) + " ";
    EXPECT_EQ(pages, expected);
  }
}

TEST_F(BinderServerTest, TheAlbumsHoldEveryCardOnceAndCountDifferentCards) {
  // Two copies of one card: its owned_amount has to be 2, but it may count only once as collected.
  ann.player.Grant({.cards = {legend.id(), legend.id()}});
  const auto owned = ann.player.Cards();
  std::size_t slots = 0, number = 0;
  const ValueDictionary config = ann.Ask("GameConfig");
  for (const std::string& collection :
       config.At("relevant_card_collections").As<std::vector<std::string>>()) {
    const ValueDictionary album = ann.Ask("Binder.List", {{"collection", collection}});
    int total = 0, collected = 0;
    for (const auto& page : Objects(album.At("pages"))) {
      for (const auto& item : Objects(page.At("items"))) {
        const Card& card = *FindCard(Int(item, "card_id"));
        EXPECT_EQ(card.collection(), collection);
        EXPECT_EQ(Int(item, "owned_amount"), owned.contains(card.id()) ? owned.at(card.id()) : 0);
        // Numbers run from 1 without gaps within a collection, in the order of the pages. The
        // third legend is "L3", the third card elsewhere "3".
        EXPECT_EQ(card.number(), (collection == "legends" ? "L" : "") + std::to_string(++total));
        collected += owned.contains(card.id());
      }
    }
    // The progress of the collections stands in the same order as their names in the config, so a
    // running index finds the right one.
    const auto progress =
        Objects(album.At("user_details").As<ValueDictionary>().At("collections")).at(number++);
    EXPECT_EQ(progress,
              (ValueDictionary{{"collection", collection}, {"collected", collected}, {"total", total}}));
    // Takes the amounts of all categories away from the cards counted on the pages. Only 0 at the
    // end shows that both agree.
    for (const auto& category : Objects(album.At("rareness_overview").As<ValueDictionary>().At("items")))
      collected -= Int(category, "amount");
    EXPECT_EQ(collected, 0);
    slots += total;
  }
  // Together the collections have as many slots as the catalogue has cards, so none is left out or
  // shown twice.
  EXPECT_EQ(slots, AllCards().size());
  EXPECT_EQ(Objects(ann.Ask("Binder.OwnedCards").At("items")).size(), owned.size());
  EXPECT_TRUE(ann.IsRefused("Binder.List", {{"collection", "stamps"}}, "collection_unknown"));

  // With every card owned, the categories of both albums have to add up to the whole catalogue. A
  // category without an entry in the overview would make the sum too small.
  for (const Card* card : AllCards()) ann.player.Grant({.cards = {card->id()}, .quiet = true});
  int counted = 0;
  for (const char* collection : {"league", "legends"}) {
    const ValueDictionary album = ann.Ask("Binder.List", {{"collection", collection}});
    for (const auto& category : Objects(album.At("rareness_overview").As<ValueDictionary>().At("items")))
      counted += Int(category, "amount");
  }
  EXPECT_EQ(counted, AllCards().size()) << "a category of the catalogue is missing in the overview";
}

TEST_F(BinderServerTest, TheDirectoryLeadsToThePageOfEachClubsFirstCard) {
  // Without a collection in the request the album of the league is meant.
  const ValueDictionary album = ann.Ask("Binder.List");
  EXPECT_EQ(album.At("collection"), Value("league"));
  std::map<std::string, int> firstPages, listed;
  int index = 0;
  for (const auto& page : Objects(album.At("pages"))) {
    // emplace keeps the first value of a key, so each club stays with the earliest page that has a
    // card of it.
    for (const auto& item : Objects(page.At("items")))
      firstPages.emplace(FindCard(Int(item, "card_id"))->team_uid(), index);
    ++index;
  }
  const auto directory = Objects(album.At("directory"));
  for (const auto& entry : directory) listed[entry.At("icon").As<std::string>()] = Int(entry, "page_index");
  EXPECT_EQ(listed, firstPages);
  // Two entries with the same icon would merge into one in the map, so the number of entries is
  // compared as well.
  EXPECT_EQ(directory.size(), firstPages.size());
  EXPECT_EQ(directory.back().At("label"), Value("Sonderkarten"));
  EXPECT_THAT(Objects(ann.Ask("Binder.List", {{"collection", "legends"}}).At("directory")), ElementsAre());
}

TEST_F(BinderServerTest, TwoBurnsOfACardOwnedOncePayOnce) {
  ann.player.Grant({.cards = {legend.id()}});
  const int coins = ann.player.Coins();
  // Both requests are sent before the first answer is awaited. The first takes the only copy and
  // pays 500, the second finds none left and is refused, so the coins grow by 500 in all.
  ann.Send("Binder.BurnCard", burn);
  ann.Send("Binder.BurnCard", burn);
  EXPECT_EQ(ann.Await("Binder.BurnCard"), (ValueDictionary{{"card_id", legend.id()}, {"burned_for", 500}}));
  EXPECT_EQ(ann.Await("Binder.BurnCard").Get("error"), Value("card_not_burnable"));
  for (const int id : {-1, 0, 1'000'000})
    EXPECT_TRUE(ann.IsRefused("Binder.BurnCard", {{"card_id", id}}, "card_not_burnable"));
  EXPECT_EQ(ann.player.Coins(), coins + 500);
  EXPECT_EQ(ann.player.Copies(legend.id()), 0);
}

TEST_F(BinderServerTest, TheLastCopyOfACardInUseStays) {
  // Declares the legend to be in use, as a part of the game would do that needs it. The reason is
  // a key that the answer gives in the player's language.
  Server().events.On<NamingCardsInUse>(
      [&](const NamingCardsInUse& event) { event.reasons.emplace(legend.id(), "binder.trained"); });
  ann.player.Grant({.cards = {legend.id(), legend.id()}});
  // Two copies are there, so one may go although the card is in use. After that the last one is
  // refused and the count stays at 1.
  EXPECT_EQ(ItemOf(legend).Get("burnable"), Value(true));
  EXPECT_FALSE(ann.Ask("Binder.BurnCard", burn).Has("error"));
  EXPECT_EQ(ItemOf(legend).Get("burnable"), Value(false));
  EXPECT_EQ(ItemOf(legend).Get("unburnable_reason"), Value("Dein letztes Exemplar ist trainiert."));
  EXPECT_TRUE(ann.IsRefused("Binder.BurnCard", burn, "card_not_burnable"));
  EXPECT_EQ(ann.player.Copies(legend.id()), 1);
}
