/*
 * Puts a new guest into a running game for album tests, and offers catalogue cards and the album
 * view to them; a test must open the album before it calls Album or Numbers, since both
 * dereference the view found on screen.
 */
#pragma once

#include "backend/catalogue/Cards.h"
#include "collection/binder/views/Album.h"
#include "tests/game/JourneyTest.h"

// A new guest at home, on his way to the album.
class BinderTest : public JourneyTest {
 protected:
  using Slot = VirtualBinder::Views::BinderItemMapping;

  BinderTest() {
    Start();
    Do("click Guest");
  }

  static std::vector<const Backend::Card*> CardsOf(std::string_view collection) {
    auto cards = Backend::AllCards();
    std::erase_if(cards, [&](const Backend::Card* card) { return !card->IsCollection(collection); });
    return cards;
  }
  void GiveEveryCard() {
    Backend::Goods goods{.quiet = true};
    // One grant carries the whole catalogue.
    for (const Backend::Card* card : Backend::AllCards()) goods.cards.push_back(card->id());
    Me().Grant(goods);
  }

  const VirtualBinder::Views::VirtualBinderMapping& Album() {
    return *Find<VirtualBinder::Views::VirtualBinderMapping>();
  }
  std::string Numbers() {
    return Album().LeftPageNumberRange->Text() + " | " + Album().RightPageNumberRange->Text();
  }
};
