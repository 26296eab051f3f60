/*
 * Gives card widget tests a screen above home and the helpers to fill it. SetUp starts the
 * program, enters as a guest and builds that screen; widgets are then copied into it or opened as
 * pickers, and pressed at the coordinates that At returns. Answers from pickers opened here land
 * in picks for as long as opener lives.
 */
#pragma once

#include "cards/shared/views/CardPicker.h"
#include "cards/shared/views/Lightbox.h"
#include "core/services/ICardRepository.h"
#include "engine/render/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/ui/Canvas.h"
#include "tests/game/JourneyTest.h"

// A small screen of its own over home, for the card widgets.
class WidgetTest : public JourneyTest {
 protected:
  using Cards = Shared::Views::CardPicker::Payload::Cards;
  using Filler = Shared::Views::CardExplorer::ICardExplorerFiller;
  using Explorer = Shared::Views::CardExplorer::CardExplorerView;
  using Picker = Shared::Views::CardPicker::PickCardExplorerView;
  using Pick = Shared::Views::CardPicker::Pick;
  using LightboxMapping = Dashboard::Views::Shared::Lightbox::LightboxMapping;

  void SetUp() override {
    Start();
    Do("click Guest");
    screen = &Scene::Current().Create("Widgets", Scene::Current().FindWithTag("Sections"));
    // Anchors from 0 to 1 with no extra size stretch it over its parent, and sorting order 5 lifts
    // it over home.
    screen->transform.SetAnchors({0, 0}, {1, 1});
    screen->transform.SetSizeDelta({0, 0});
    screen->Add<Canvas>()->SetSortingOrder(5);
    Copy("Main/Night");
  }

  Object& Copy(const char* path) {
    return Template::Copy(Resources::Current().Load<Template>(path), screen.Get());
  }
  // The first players of the league, in the order of their numbers.
  Cards Players(int count) {
    // Gives fewer cards than asked for when the repository runs out, so indexes into the result
    // rely on enough league players.
    Cards players;
    for (const auto& card : Get<Core::Services::ICardRepository>()->All()) {
      if (card->IsPlayer() && card->IsCollection("league") && players.Count() < count) players.Add(card);
    }
    return players;
  }
  static Filler EntriesOf(const Cards& cards) {
    Filler filler;
    for (const auto& card : cards) filler.All.push_back({.Card = card});
    return filler;
  }
  Explorer& Explore(Filler filler) {
    Explorer& explorer = *Copy("CardExplorer/CardExplorer").Add<Explorer>();
    explorer.Init(std::move(filler));
    return explorer;
  }
  // Needs at least one card, as cards[0] goes to Init with the payload.
  Picker& OpenPicker(const Cards& cards, bool withNoCard = true) {
    Picker& picker = Picker::CreateInstance();
    picker.Init(
        {cards, {*opener, [this](const Pick& pick) { picks.push_back(pick); }}, true, withNoCard, "Attack"},
        cards[0]);
    return picker;
  }

  // Journey clicks count y from the top while CentreOf counts from the bottom: on a screen 1080
  // high a y of 300 becomes 780. Fractions are cut off.
  static std::string At(const Object& object) {
    const Vector2 point = Journey::CentreOf(object);
    return std::to_string(static_cast<int>(point.x)) + " " +
           std::to_string(static_cast<int>(Runtime::Current().System<Screen>().Height() - point.y));
  }
  // The pictures of the cards that the widget shows, in the order of their cells.
  static std::vector<ComposedCardRenderer::Behaviours::EngineUICardImage*> PicturesIn(Component& widget) {
    auto all = widget.GetObject().GetAllInChildren<ComposedCardRenderer::Behaviours::EngineUICardImage>();
    std::erase_if(all, [](auto* image) { return !image->Card(); });
    return all;
  }
  std::string InLightbox() {
    const auto* lightbox = Find<LightboxMapping>();
    return lightbox ? lightbox->CardLabel->Text() : "";
  }

  Ref<Object> screen;
  // Resetting it plays an owner that goes away: callbacks bound to it are no longer called.
  std::unique_ptr<Lifetime> opener = std::make_unique<Lifetime>();
  std::vector<Pick> picks;
};
