#pragma once

#include "cards/composedcardrenderer/behaviours/EngineUICardImage.h"
#include "core/services/ICardRepository.h"
#include "engine/mediation/Mapped.h"
#include "framework/ui/PrefabLoader.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"
#include "headtohead/game/Runtime.h"

// What the parts of the game's screen share.
namespace HeadToHead::Game::Views {

using ComposedCardRenderer::Behaviours::EngineUICardImage;
using Qel::Mediation::ViewMapping;
using Stores::CardPtr;
using Stores::GamerInfo;
using Stores::GameState;
using Stores::Phase;

class IStoreView {
 public:
  virtual ~IStoreView() = default;
  virtual void Render(const GameState& state) = 0;
};

// A view that follows the game from "Ready" to its end, with the listeners that it registers in `OnMatchReady`.
template <class Mapping>
class Part : public Qel::Mediation::Mapped<Mapping> {
 public:
  void PostConstruct() final {
    game = Runtime.Shared();
    Build();
    game->Controller.States.Ready->EnterSignal.AddOnce(this->lifetime, [this] {
      OnMatchReady();
      listeners.AddAll();
    });
    game->Controller.States.Finished->EnterSignal.AddOnce(this->lifetime, [this] {
      OnMatchFinish();
      listeners.Clear();
    });
  }

 protected:
  virtual void Build() {}
  virtual void OnMatchReady() {}
  virtual void OnMatchFinish() {}

  std::shared_ptr<Helpers::Runtime> game;  // the next game may begin while this one's screen is still there
  Listeners listeners;

 private:
  Injected<Helpers::Runtime> Runtime{this};
};

inline void ShowCard(EngineUICardImage& image, const Models::GameCard& card,
                     const Core::Services::ICardRepository& repository) {
  if (card.IsFaceDown())
    image.SetSlice(card.back());
  else
    image.SetCard(repository.Get(card.card_id()));
}

void BindScreen(Context& context);

// These add the parts of the screen, in the order in which they are drawn.
void AddHud(Qel::UI::PrefabLoader& loader);
void AddCards(Qel::UI::PrefabLoader& loader);
void AddField(Qel::UI::PrefabLoader& loader);
void AddNotices(Qel::UI::PrefabLoader& loader);

void NameScreenTypes();
void NameHudTypes();
void NameCardsTypes();
void NameFieldTypes();

}  // namespace HeadToHead::Game::Views
