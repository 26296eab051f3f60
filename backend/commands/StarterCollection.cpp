#include <span>

#include "backend/GameServer.h"
#include "backend/catalogue/Clubs.h"

namespace Backend {

namespace {

constexpr int FirstCoins = 300;

// With the base cards these make a line-up; the first keeper and the star defender are a combo pair.
bool IsForStarters(const Card& card) {
  if (!card.IsPlayer()) return card.IsTrainer() || card.IsStadium();
  return card.IsSubType("base_card") || card.IsSubType("goal_stopper") || card.IsSubType("fans_favorite") ||
         (card.IsSubType("star_player") && card.pos().front() == "D");
}

void GiveStarterCollection(const Player& player) {
  Random& random = player.Server().random;
  // Not the first club, because the saga begins with it, and the player would meet his own players there.
  const std::string_view club = random.Pick(std::span(Catalogue::Clubs).subspan(1)).uid;
  player.SetFact("home_club", club);

  Goods goods{.coins = FirstCoins, .quiet = true};
  for (const Card* card : CardsOfClub(club))
    if (IsForStarters(*card)) goods.cards.push_back(card->id());
  for (const Card* card : CardsOfType("modification")) goods.cards.push_back(card->id());
  for (const char* type : {"modification", "action", "training", "training"})
    goods.cards.push_back(random.Pick(CardsOfType(type))->id());
  player.Grant(goods);
}

}  // namespace

void AddStarterCollection(GameServer& server) { server.players.Welcome("collection", GiveStarterCollection); }

}  // namespace Backend
