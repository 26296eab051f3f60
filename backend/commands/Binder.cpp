/*
 * Shows a player's cards as albums and burns copies for coins. A command builds a `Binder`, which
 * copies his card counts and asks other features which cards are in use; lists and the burn check
 * then work from that snapshot. It doesn't follow later changes, so build a new one after cards
 * are taken or granted. The albums are sorted out of the catalogue once, and slots, pages and the
 * directory all rely on that one order.
 */
#include "backend/commands/Binder.h"

#include <algorithm>

#include "backend/GameServer.h"
#include "backend/catalogue/Clubs.h"

namespace Backend {

namespace {

using Cards = std::vector<const Card*>;

constexpr struct Album {
  std::string_view collection;
  bool hasDirectory;
} Albums[] = {{"league", true}, {"legends", false}};

// From the most common to the rarest.
constexpr std::string_view Categories[] = {"default", "core",         "rare",   "fans",
                                           "power",   "online",       "gold",   "nordic_gold",
                                           "world",   "nordic_world", "limited"};

// Sorts the catalogue into albums at the first call and keeps the result. It holds pointers to the
// cards of `AllCards`, so these must stay where they are. An album without a single card has no
// entry, and `at` throws for it.
const Cards& CardsOf(const Album& album) {
  static const auto albums = [] {
    std::map<std::string_view, Cards> albums;
    for (const Album& each : Albums)
      for (const Card* card : AllCards())
        if (card->IsCollection(each.collection)) albums[each.collection].push_back(card);
    return albums;
  }();
  return albums.at(album.collection);
}

// The first page of an album has only a right half.
int PageOf(std::size_t slot) {
  // Adding the 9 slots that the first page lacks makes each page 18 wide: slot 8 gives 17 / 18 =
  // 0, slot 9 gives 18 / 18 = 1, slot 27 gives 36 / 18 = 2. This must agree with how `Pages` cuts.
  return (static_cast<int>(slot) + Binder::SlotsOfAHalf) / (2 * Binder::SlotsOfAHalf);
}

ValueList Directory(const Player& player, const Cards& cards) {
  ValueList entries;
  for (std::size_t slot = 0; slot < cards.size(); ++slot) {
    const std::string& uid = cards[slot]->team_uid();
    // An entry starts where the team differs from that of the slot before, so a team whose cards
    // aren't adjacent gets one entry for each run.
    if (slot > 0 && uid == cards[slot - 1]->team_uid()) continue;
    const auto club = std::ranges::find(Catalogue::Clubs, uid, &Catalogue::Club::uid);
    const std::string label =
        club == Catalogue::Clubs.end() ? player.Text("binder.no_club") : std::string(club->label);
    entries.Add(ValueDictionary{{"label", label}, {"icon", uid}, {"page_index", PageOf(slot)}});
  }
  return entries;
}

ValueDictionary CategoryOverview(const Binder& binder, const Cards& cards) {
  std::map<std::string_view, int> amounts;
  // Adds 1 for an owned card, however many copies there are. Adding 0 still creates the entry, so
  // a category of which he owns nothing is listed with the amount 0.
  for (const Card* card : cards) amounts[card->category()] += binder.Copies(*card) > 0;
  ValueList items;
  for (const std::string_view category : Categories)
    if (amounts.contains(category))
      items.Add(ValueDictionary{{"card_category", category}, {"amount", amounts[category]}});
  return {{"items", std::move(items)}};
}

void ListAlbum(Call& call) {
  const auto* album = std::ranges::find(Albums, call.Text("collection", "league"), &Album::collection);
  if (album == std::end(Albums)) Refuse("collection_unknown");
  const Binder binder(call.player);
  const Cards& cards = CardsOf(*album);
  ValueList items;
  for (const Card* card : cards) items.Add(binder.Item(*card));
  ValueDictionary answer{
      {"collection", album->collection},
      {"directory", album->hasDirectory ? Directory(call.player, cards) : ValueList()},
      {"user_details", ValueDictionary{{"collections", Binder::Collections(call.player.Cards())}}},
      {"rareness_overview", CategoryOverview(binder, cards)}};
  answer["pages"] = Binder::Pages(items);
  call.Answer(std::move(answer));
}

void OwnedCards(Call& call) {
  const Binder binder(call.player);
  ValueList items;
  for (const Card* card : AllCards())
    if (binder.Copies(*card) > 0) items.Add(binder.Item(*card));
  call.Answer({{"items", std::move(items)}});
}

void BurnCard(Call& call) {
  const Card* card = FindCard(call.Int("card_id"));
  // The null test must come first, because the second one dereferences the card. Both come before
  // anything is taken.
  if (!card || !Binder(call.player).WhyNotBurnable(*card).empty()) Refuse("card_not_burnable");
  call.player.Take({.cards = {card->id()}});
  call.player.Grant({.coins = BurnValue(*card)});
  call.Answer({{"card_id", card->id()}, {"burned_for", BurnValue(*card)}});
}

}  // namespace

Binder::Binder(const Player& player) : copies(player.Cards()), notOwned(player.Text("club.card_not_owned")) {
  // The listeners fill `reasons` with keys of texts. The loop below needs them all there, as it
  // replaces each key by the text in the player's language.
  player.Server().events.Tell(NamingCardsInUse{player, reasons});
  for (auto& [card, reason] : reasons) reason = player.Text(reason);
}

int Binder::Copies(const Card& card) const {
  const auto found = copies.find(card.id());
  return found == copies.end() ? 0 : found->second;
}

std::string Binder::WhyNotBurnable(const Card& card) const {
  const int owned = Copies(card);
  if (owned == 0) return notOwned;
  // Being in use protects just the last copy: of two copies one may go, then the reason is
  // returned for the other.
  return owned == 1 && reasons.contains(card.id()) ? reasons.at(card.id()) : "";
}

ValueDictionary Binder::Item(const Card& card) const {
  const std::string reason = WhyNotBurnable(card);
  ValueDictionary item{{"card_id", card.id()},
                       {"owned_amount", Copies(card)},
                       {"burnable", reason.empty()},
                       {"burn_value", BurnValue(card)},
                       {"swappable", false}};
  if (!reason.empty()) item["unburnable_reason"] = reason;
  return item;
}

ValueList Binder::Collections(const std::map<int, int>& copies) {
  ValueList progress;
  for (const Album& album : Albums) {
    const Cards& cards = CardsOf(album);
    // Looks for the id as a key and not at its count, so an entry with 0 copies would count as
    // collected.
    const auto collected =
        std::ranges::count_if(cards, [&](const Card* card) { return copies.contains(card->id()); });
    progress.Add(ValueDictionary{{"collection", album.collection},
                                 {"collected", static_cast<int>(collected)},
                                 {"total", static_cast<int>(cards.size())}});
  }
  return progress;
}

ValueList Binder::Pages(const ValueList& items) {
  ValueList pages;
  for (auto next = items.begin(); next != items.end();) {
    const auto left = items.end() - next;
    // Thirty items make a right page of 9, a double page of 18, since 21 are left, and a left page
    // with the last 3. With 11 left the page is still a double one, partly filled. Without items
    // there are no pages.
    const std::string_view type = pages.IsEmpty() ? "right" : left <= SlotsOfAHalf ? "left" : "double";
    ValueList slots;
    for (int room = SlotsOfAHalf * (type == "double" ? 2 : 1); room > 0 && next != items.end(); --room)
      slots.Add(*next++);
    ValueDictionary page{{"page_type", type}};
    page["items"] = std::move(slots);
    pages.Add(std::move(page));
  }
  return pages;
}

// The different values of a card's field, in the order of the album.
static std::vector<std::string> Distinct(const std::string& (Card::*field)() const) {
  std::vector<std::string> values;
  for (const Card* card : AllCards()) {
    const std::string& value = (card->*field)();
    if (!value.empty() && std::ranges::find(values, value) == values.end()) values.push_back(value);
  }
  return values;
}

void AddBinder(GameServer& server) {
  server.On("Binder.List", ListAlbum);
  server.On("Binder.OwnedCards", OwnedCards);
  server.On("Binder.BurnCard", BurnCard);
  server.events.On<DescribingConfig>([](const DescribingConfig& event) {
    std::vector<std::string> collections;
    for (const Album& album : Albums) collections.emplace_back(album.collection);
    event.config["relevant_card_collections"] = std::move(collections);
    event.config["relevant_card_sub_types"] = Distinct(&Card::sub_type);
    event.config["relevant_team_uids"] = Distinct(&Card::team_uid);
    event.config["relevant_card_editions"] = Distinct(&Card::edition);
    event.config["relevant_card_categories"] = Distinct(&Card::category);
  });
}

}  // namespace Backend
