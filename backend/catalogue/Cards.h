#pragma once

#include <string_view>
#include <vector>

#include "core/models/Card.h"

// The catalogue as the server reads it: the same cards as the client's. They live as long as the process.
namespace Backend {

using Card = Core::Models::Card;

const std::vector<const Card*>& AllCards();  // those that can be collected, in the order of their albums
const Card* FindCard(int id);                // or none
std::vector<const Card*> CardsOfClub(std::string_view club);
std::vector<const Card*> CardsOfType(std::string_view type);

enum class CardFrame { Paper, Silver, Gold, Prism, AddOn, Crest, Plain };
CardFrame FrameOf(const Card& card);
int Price(const Card& card);
inline int BurnValue(const Card& card) { return Price(card) / 10; }

}  // namespace Backend
