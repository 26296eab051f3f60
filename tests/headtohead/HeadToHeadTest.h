#pragma once

#include "backend/commands/match/HeadToHead.h"
#include "engine/render/Screen.h"
#include "headtohead/game/Runtime.h"
#include "tests/game/JourneyTest.h"

using HeadToHead::Game::Stores::GameState;
using HeadToHead::Game::Stores::Phase;

// A new guest on the home screen, and the pointer gestures of head-to-head.
class HeadToHeadTest : public JourneyTest {
 protected:
  static constexpr const char *Table = "Dashboard, HeadToHead.Game", *Result = "Dashboard, MatchFinished";

  HeadToHeadTest() {
    Start();
    Do("click Guest");
  }

  HeadToHead::Game::Helpers::Runtime& Game() { return *Get<HeadToHead::Game::Helpers::Runtime>(); }
  const GameState& State() { return Game().Store.State(); }
  void Await(const std::function<bool()>& holds) {
    if (!Until(holds)) throw std::runtime_error("waited in vain at " + Place());
  }
  void Await(Phase phase) {
    Await([&] { return Place() == Table && State().Current == phase; });
  }

  // Begins a match against a person who is ready and otherwise does only what the test says.
  Person& Meet() {
    Person& bob = NewPerson();
    Open(bob.player);
    Tell(bob, "Ready");
    return bob;
  }
  void Open(const Backend::Player& other) {
    Backend::StartHeadToHead({.players = {other, Me()}});
    scope = Server().Feature<Backend::Matches>().Of(Me())->Scope();
  }
  void Tell(Person& bob, const std::string& command, ValueDictionary request = {}) {
    request["scope"] = scope;
    bob.Send("HeadToHead.Game." + command, request);
    Step("wait 0.2");
  }

  float Height() { return program->runtime.System<Screen>().Height(); }
  Vector2 HandCard(int index) {
    for (Graphic* graphic : program->runtime.System<Scene>().FindAll<Graphic>())
      if (graphic->GetObject().name == "HandCard" && graphic->GetObject().SiblingIndex() == index)
        return Journey::CentreOf(graphic->GetObject());
    throw std::runtime_error("no such card in the hand");
  }
  // Lifts a card of the hand up to this share of the screen's height.
  void Lift(int index, float height) {
    const Vector2 card = HandCard(index);
    Step("press " + PointOf(card));
    Step("move " + PointOf(card + Vector2{0, Height() * 0.05f}));
    Step("move " + PointOf(Vector2{card.x, Height() * height}));
  }
  void Drag(int index, float height = 0.6f) {
    Lift(index, height);
    Step("release");
    Step("wait 0.2");
  }

  std::string scope;
};
