#pragma once

#include <algorithm>

#include "backend/GameServer.h"
#include "backend/catalogue/Cards.h"
#include "backend/catalogue/Clubs.h"
#include "backend/club/Player.h"

// What the saga and the match event share: a club is the opponent, and its cards are the prize.
namespace Backend::Solo {

inline Player OpponentOf(GameServer& server, const Catalogue::Club& club, Strength strength) {
  const auto isHim = [&](const ComputerPlayer& one) {
    return one.club == club.uid && one.strength == strength;
  };
  return {server, std::ranges::find_if(ComputerPlayers(), isHim)->uid};
}

// Picks a player card of the club in this frame. Consecutive turns give different cards.
inline int PlayerOf(const Catalogue::Club& club, CardFrame frame, int turn) {
  std::vector<const Card*> cards = CardsOfClub(club.uid);
  std::erase_if(cards, [&](const Card* card) { return FrameOf(*card) != frame; });
  return cards.at(turn % cards.size())->id();
}

inline ValueDictionary DescribeReward(const Goods& reward) {
  std::map<int, int> copies;
  for (const int card : reward.cards) ++copies[card];
  ValueList cards;
  for (const auto& [id, amount] : copies) cards.Add(ValueDictionary{{"id", id}, {"amount", amount}});
  return {{"coins", reward.coins}, {"cards", cards}};
}

}  // namespace Backend::Solo
