/*
 * Builds the shop that a player sees, sells its articles for coins, and draws and opens packs. A
 * `Shop` is made anew for a request: its constructor fills the shelves from a random generator
 * seeded with the day, and its methods turn them into tiles with the player's own prices, locks
 * and copies. `Purchase` finds the article in such a shop, takes the coins, delivers, and then
 * builds a second shop to push the changed state. Packs from rewards, coins and money all end in
 * `Open`, which grants the cards before it reports them.
 */
#include "backend/commands/shop/Shop.h"

#include "backend/GameServer.h"
#include "backend/actions/Pages.h"
#include "backend/club/Popups.h"
#include "backend/pictures/Banner.h"

namespace Backend {

namespace {

using Types = std::vector<std::string>;

// The weights must add up to 100, because `DrawPack` subtracts them from a lot below 100 and uses
// the entry that makes it negative without checking that there is one.
constexpr std::pair<CardFrame, int> Odds[] = {
    {CardFrame::Prism, 1}, {CardFrame::Gold, 4}, {CardFrame::Silver, 15}, {CardFrame::Paper, 80}};
constexpr int DailyPlayers = 24, BonusCardPrice = 500;
constexpr const char *MainHub = "", *PrismHub = "prism_cards";

// `card` is a card's id, and for a pack the id that represents it. `coins` is the price for the
// whole article, and `amount` says how often `Purchase` delivers it.
struct Article {
  std::string uid, type;
  int card, coins;
  const Pack* pack = nullptr;
  int amount = 1;
  bool isOnce = false;
  const char* product = nullptr;  // its id in the store, if it is also sold for money
  const char* info = nullptr;     // the key of a text
};

// Three basic packs cost 800 coins instead of 3 * 300 = 900, and are opened one after the other.
// "premium_pack" has to match the uid of the product that is sold for money.
const std::vector<Article> Packs = {
    {"basic", "virtual_pack", BasicPack.card, 300, &BasicPack, 1, false, nullptr, "shop.basic"},
    {"basic_3", "virtual_pack", BasicPack.card, 800, &BasicPack, 3, false, nullptr, "shop.basic_3"},
    {"standard", "virtual_pack", StandardPack.card, 500, &StandardPack, 1, false, nullptr, "shop.standard"},
    {"premium", "virtual_pack", PremiumPack.card, 1200, &PremiumPack, 1, false, "premium_pack",
     "shop.premium"}};

// The types do two jobs: they sort the single cards into sections, and they decide which cards
// other than players are on sale at all. A type that is missing here isn't sold singly.
const struct {
  const char* variant;
  Types types;
} Sections[] = {{"individual_cards", {"player"}},
                {"shared_cards", {"trainer", "stadium"}},
                {"classic_boosts", {"modification", "training"}},
                {"action_cards", {"action", "penalty"}}};

// Frames above Prism have no entry in `Odds`. Counted as Paper, their cards can still be drawn
// from packs.
CardFrame Rank(const Card& card) {
  return FrameOf(card) > CardFrame::Prism ? CardFrame::Paper : FrameOf(card);
}

std::vector<const Card*> CardsOf(CardFrame frame) {
  auto cards = AllCards();
  std::erase_if(cards, [frame](const Card* card) { return Rank(*card) != frame; });
  return cards;
}

Article Single(const Card& card) {
  Article article{"card_" + std::to_string(card.id()), card.type(), card.id(), Price(card)};
  if (card.type() == "penalty") article.info = "shop.collectable";
  return article;
}

// All that is for sale today, as one player sees it.
class Shop {
 public:
  // The seed is the number of the day, so the offers are the same for everybody and for each
  // request of that day, without being stored. The order of the draws matters: another call to
  // `today` before or between them changes what is on offer, and a uid that a client already shows
  // might no longer be found.
  explicit Shop(const Player& player) : player(player), copies(player.Cards()), bonus{player} {
    Random today(static_cast<std::uint32_t>(player.Server().timers.Today().number));
    auto players = CardsOfType("player");
    // Prism players have a shelf of their own, so they would otherwise be found under the same uid
    // on two shelves.
    std::erase_if(players, [](const Card* card) { return Rank(*card) == CardFrame::Prism; });
    // A drawn card leaves the pool, so the 24 are different. The pool must hold at least that
    // many, or the loop would draw from nothing.
    while (std::ssize(singles) < DailyPlayers) {
      const auto drawn = players.begin() + today.Below(static_cast<int>(players.size()));
      singles.push_back(Single(**drawn));
      players.erase(drawn);
    }
    for (const Card* card : AllCards()) {
      const auto isOffered = [card](const auto& section) {
        return std::ranges::count(section.types, card->type()) > 0;
      };
      if (!card->IsPlayer() && std::ranges::any_of(Sections, isOffered)) singles.push_back(Single(*card));
    }
    for (const Card* card : CardsOf(CardFrame::Prism)) prisms.push_back(Single(*card));
    // 0 out of 0, 1 and 2 gives Gold, so on about one day in three the card of the day is a gold
    // one. Its uid begins with "daily_", which keeps the half price apart from the same card's
    // full price among the singles.
    const Card& ofTheDay = DrawCard(today, today.Below(3) ? CardFrame::Silver : CardFrame::Gold);
    highlighted = {
        {"starter", "special_offer", StarterPack.card, 500, &StarterPack, 1, true, nullptr, "shop.starter"},
        {"daily_" + std::to_string(ofTheDay.id()), ofTheDay.type(), ofTheDay.id(), Price(ofTheDay) / 2,
         nullptr, 1, false, nullptr, "shop.daily"},
        {"bonus_card", "player", prisms.front().card, BonusCardPrice, nullptr, 1, true, nullptr,
         "shop.bonus_card"}};
  }

  // The result refers into this shop's shelves, so the shop must outlive it. An article that isn't
  // on offer today is refused, even if the client still shows it.
  const Article& Find(const std::string& uid) const {
    for (const auto* shelf : {&highlighted, &Packs, &singles, &prisms}) {
      if (const auto found = std::ranges::find(*shelf, uid, &Article::uid); found != shelf->end())
        return *found;
    }
    Refuse("shop.unknown");
  }

  // `Item` and `Purchase` share this check, so a tile and a purchase agree. Coins aren't
  // considered here; `Purchase` compares them itself.
  const char* WhyNot(const Article& article) const {  // the key of the reason, or null if he can buy it
    if (article.isOnce && !player.Fact("bought/" + article.uid).IsNull()) return "shop.bought";
    if (IsLocked(article)) return "shop.locked";
    return Copies(article) >= Player::MostCopies ? "shop.enough" : nullptr;
  }

  ValueDictionary Item(const Article& article) const {
    const char* const refusal = WhyNot(article);
    ValueDictionary availability{{"available", !refusal}};
    if (refusal) availability["unavailable_reason"] = player.Text(refusal);
    if (!refusal && article.info) availability["info"] = player.Text(article.info);
    if (IsLocked(article)) availability["type"] = "enter_codes_bonus";
    ValueDictionary item{{"shop_item_uid", article.uid},
                         {"type", article.type},
                         {"card_id", article.card},
                         {"amount", article.amount},
                         {"price_coins", ValueDictionary{{"coins", article.coins}}},
                         {"availability", availability},
                         {"amount_already_owned", Copies(article)},
                         {"max_amount_reached", Copies(article) >= Player::MostCopies},
                         {"can_purchase", !refusal}};
    if (article.pack) item["subtype"] = article.pack->type;
    if (article.product) item["price_real_money"] = ValueDictionary{{"google_product_uid", article.product}};
    return item;
  }

  ValueDictionary Items(const Types& types) const {
    ValueList items;
    for (const Article* article : OfTypes(types)) items.Add(Item(*article));
    return {{"items", items}};
  }

  // The uid also chooses the title, so a new hub needs a branch here and a text "shop." plus its
  // uid.
  ValueDictionary Hub(const std::string& uid) const {
    ValueList areas;
    const ValueDictionary printedPacks{{"tile_type", "mega_online_pack"}};
    if (uid == MainHub) {
      areas = {Highlighted(Tiles(highlighted)), Area("shop.packs", Tiles(Packs)),
               Area("shop.cards", SectionTiles()), Area("shop.coins", CoinTiles())};
    } else if (uid == PrismHub) {
      areas = {Area("", Tiles(prisms))};
    } else if (uid == "velora_products") {
      areas = {Highlighted({Product("album", true), Product("tin", false), printedPacks})};
    } else if (uid == "skylark_cards") {
      areas = {Highlighted({Product("skylarks", true), Product("album", true), printedPacks})};
    } else {
      Refuse("shop.unknown");
    }
    return {{"shop_uid", uid},
            {"title", player.Text(uid.empty() ? "shop.title" : "shop." + uid)},
            {"areas", areas}};
  }

 private:
  // The uid is also part of the fact "bought/bonus_card", which `CodeBonus` reads, so the two must
  // change together.
  bool IsLocked(const Article& article) const { return article.uid == "bonus_card" && !bonus.IsUnlocked(); }
  int Copies(const Article& article) const {
    return copies.contains(article.card) ? copies.at(article.card) : 0;
  }

  // The pointers lead into `singles`, which therefore must not change after the constructor.
  std::vector<const Article*> OfTypes(const Types& types) const {
    std::vector<const Article*> found;
    for (const Article& article : singles) {
      if (std::ranges::count(types, article.type)) found.push_back(&article);
    }
    return found;
  }
  ValueDictionary Area(const std::string& headline, ValueList tiles) const {
    return {{"headline", headline.empty() ? "" : player.Text(headline)}, {"tiles", std::move(tiles)}};
  }
  ValueDictionary Highlighted(ValueList tiles) const {  // it has room for three
    ValueDictionary area = Area("", std::move(tiles));
    area["area_type"] = "highlighted";
    return area;
  }
  ValueList Tiles(const std::vector<Article>& articles) const {
    ValueList tiles;
    for (const Article& article : articles) {
      tiles.Add(ValueDictionary{{"tile_type", "item"},
                                {"variant", article.type == "special_offer" ? article.type : ""},
                                {"item", Item(article)}});
    }
    return tiles;
  }
  // The name needs two texts: "action_cards" uses "shop.action_cards" and
  // "shop.action_cards_about".
  ValueDictionary SectionTile(const char* variant, const std::string& name, ValueDictionary section) const {
    section["label"] = player.Text("shop." + name);
    section["description"] = player.Text("shop." + name + "_about");
    section["button_text"] = player.Text("shop.browse");
    return {{"tile_type", "section"}, {"variant", variant}, {"section", std::move(section)}};
  }
  ValueList SectionTiles() const {
    ValueList tiles;
    for (const auto& [variant, types] : Sections) {
      const auto all = OfTypes(types);
      // Shows the last, the middle and the first article; of the 24 players these are numbers 23,
      // 12 and 0. A section without articles would break this, while one with a single article
      // shows it three times.
      const std::vector samples{all.back()->card, all[all.size() / 2]->card, all.front()->card};
      tiles.Add(SectionTile(variant, variant, {{"types", types}, {"sample_cards", samples}}));
    }
    // Needs at least three cards in the Prism frame.
    const std::vector samples{prisms[2].card, prisms[1].card, prisms[0].card};
    tiles.Add(SectionTile("", PrismHub, {{"shop_uid", PrismHub}, {"sample_cards", samples}}));
    for (const char* brand : {"velora_products", "skylark_cards"})
      tiles.Add(SectionTile("velora_products", brand, {{"shop_uid", brand}}));
    return tiles;
  }
  static ValueList CoinTiles() {
    ValueList tiles;
    // These must be uids from the list of products in Purchases.cpp, or the store's purchase would
    // be refused as unknown.
    for (const char* uid : {"100_coins", "400_coins", "1500_coins", "5000_coins"}) {
      const ValueDictionary price{{"google_product_uid", uid}};
      tiles.Add(ValueDictionary{{"tile_type", "buy_coins"},
                                {"iap", ValueDictionary{{"uid", uid}, {"price_real_money", price}}}});
    }
    return tiles;
  }
  // Such a tile has no price and can't be bought with coins; it links to the kiosk page.
  ValueDictionary Product(const std::string& uid, bool isInStock) const {
    const ValueDictionary status{{"available", isInStock},
                                 {"label", player.Text(isInStock ? "shop.in_stock" : "shop.sold_out")}};
    const ValueDictionary product{
        {"uid", uid},
        {"label", player.Text("shop.product_" + uid)},
        {"image_url", player.Server().Address() + std::string(Pictures::Banners) + uid},
        {"status", status},
        {"url", PageAddress(player.Server(), player.Language(), "kiosk")}};
    return {{"tile_type", "velora_product"}, {"velora_product", product}};
  }

  const Player player;
  const std::map<int, int> copies;
  const CodeBonus bonus;
  std::vector<Article> highlighted, singles, prisms;
};

Types TypesOf(const Call& call) {
  const auto* types = call.request.Get("types").If<Types>();
  // Without a usable list of types the result is empty, and `Items` then returns no articles.
  return types ? *types : Types();
}

// A legend comes in a pack of its own, so that its buyer sees it. All other cards are only named.
bool ComesInPack(const Article& article) {
  return article.pack || Rank(*FindCard(article.card)) == CardFrame::Prism;
}

// In the client a reward waits until the banners before it have been read, but what was bought opens at once.
void Open(const Player& player, const char* type, const std::vector<int>& cards, bool isReward) {
  // The grant comes first because its result says which copies were burned, and the message has to
  // show that.
  const Granted granted = player.Grant({.cards = cards});
  player.Post("Pack.Opened",
              {{"pack_type", type}, {"cards", ShownCards(cards, granted)}, {"is_reward", isReward}});
  player.Server().events.Tell(PackOpened{player, type, cards});
}

void Deliver(const Player& player, const Article& article) {
  if (article.pack) return OpenBoughtPack(player, *article.pack);
  // This borrows the type of the premium pack but goes past `OpenBoughtPack`, so the fact
  // "bought_pack" isn't set for a single card.
  if (ComesInPack(article)) return Open(player, PremiumPack.type, {article.card}, false);
  player.Grant({.cards = {article.card}});
  NotePopup(player);
}

void Purchase(Call& call) {
  const Player& player = call.player;
  // The shop holds the copies as they were when it was built, so a second one is needed after the
  // delivery.
  const Shop before(player);
  const Article& article = before.Find(call.Text("shop_item_uid"));
  if (const char* refusal = before.WhyNot(article)) Refuse(refusal);
  // With 499 coins for an article of 500 exactly one is missing, which has a text of its own.
  if (const int missing = article.coins - player.Coins(); missing > 0)
    Refuse(missing == 1 ? "shop.one_coin_short" : "shop.too_few_coins",
           NumberText(player.Language(), missing));
  // The item is described as it was before the purchase. "silent" is true exactly when `Deliver`
  // reports the cards with "Pack.Opened" and not with a popup.
  call.Answer({{"item", before.Item(article)},
               {"amount_purchased", article.amount},
               {"silent", ComesInPack(article)}});
  player.Take({.coins = article.coins});
  if (article.isOnce) player.SetFact("bought/" + article.uid, true);
  for (int i = 0; i < article.amount; ++i) Deliver(player, article);

  // The client doesn't ask for these changes itself.
  const Shop after(player);
  player.Push("Shop.Hub", after.Hub(call.Text("shop_uid", "")));
  if (call.request.Has("types")) player.Push("Shop.Items", after.Items(TypesOf(call)));
}

}  // namespace

// The list is temporary, but it holds pointers to the cards, so the reference doesn't point into
// it. The frame must have at least one card.
const Card& DrawCard(Random& random, CardFrame frame) { return *random.Pick(CardsOf(frame)); }

std::vector<int> DrawPack(Random& random, const Pack& pack) {
  std::vector<CardFrame> frames;
  while (std::ssize(frames) < pack.size) {
    // The lot is counted down through `Odds`. A lot of 4 becomes 3 after Prism and -1 after Gold,
    // so it is Gold; 19 is still Silver, and 20 is Paper.
    int lot = random.Below(100);
    frames.push_back(
        std::ranges::find_if(Odds, [&](const auto& odds) { return (lot -= odds.second) < 0; })->first);
  }
  std::ranges::sort(frames);  // the rarest comes last
  // Only the best card is raised, and only if it is too low. Six Paper frames in a standard pack
  // become five and a Silver, while a Gold at the end stays.
  frames.back() = std::max(frames.back(), pack.atLeast);
  // More than half are players, and all others are of different types.
  std::vector<int> cards;
  std::set<std::string_view> others;
  for (const CardFrame frame : frames) {
    const Card* card = &DrawCard(random, frame);
    // Draws again in the same frame, so the odds stay as they were. In a pack of five a third card
    // that isn't a player is rejected, as 2 * 2 + 2 >= 5; a pack of eight allows three. The type
    // is inserted only while there is room, and a type that is already there is rejected too.
    while (!card->IsPlayer() &&
           (2 * std::ssize(others) + 2 >= pack.size || !others.insert(card->type()).second))
      card = &DrawCard(random, frame);
    cards.push_back(card->id());
  }
  return cards;
}

// Names each different card once, at its first place: 7, 7, 9 becomes 7 with amount 2 and 9 with
// amount 1. If one 7 was burned, "burned_for" is its burn value once.
ValueList ShownCards(const std::vector<int>& cards, const Granted& granted) {
  ValueList shown;
  for (auto card = cards.begin(); card != cards.end(); ++card) {
    if (std::find(cards.begin(), card, *card) != card) continue;
    shown.Add(ValueDictionary{{"card_id", *card},
                              {"amount", static_cast<int>(std::ranges::count(cards, *card))},
                              {"burned_for", static_cast<int>(std::ranges::count(granted.burned, *card)) *
                                                 BurnValue(*FindCard(*card))}});
  }
  return shown;
}

void OpenPack(const Player& player, const Pack& pack) {
  Open(player, pack.type, DrawPack(player.Server().random, pack), true);
}

void OpenBoughtPack(const Player& player, const Pack& pack) {
  // Set before the pack is opened, so that whoever listens to `PackOpened` already finds it.
  player.SetFact("bought_pack", true);
  Open(player, pack.type, DrawPack(player.Server().random, pack), false);
}

void AddShop(GameServer& server) {
  server.On("Shop.Hub", [](Call& call) { call.Answer(Shop(call.player).Hub(call.Text("shop_uid", ""))); });
  server.On("Shop.Items", [](Call& call) { call.Answer(Shop(call.player).Items(TypesOf(call))); });
  server.On("Shop.Purchase", Purchase);
  server.events.On<BeforeReady>([](const BeforeReady& event) {
    event.player.Push("Shop.UpdateCoins", {{"coins", event.player.Coins()}});
  });
}

}  // namespace Backend
