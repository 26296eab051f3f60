/*
 * Shows the player's cards in a card explorer dialog. Preparing the section requests the cards,
 * and the mediator listens to the controller's info to build a filler from it: catalogue card,
 * owned amount and burn data for each item. The view hands that filler to the explorer which it
 * attached in `Init`, so `Init` has to run before the first fill.
 */
#pragma once

#include "cards/shared/views/cardexplorer/CardExplorer.h"
#include "collection/binder/Controllers.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionMediator.h"

// All cards of the player in the explorer.
namespace VirtualBinder::Views::OwnedCards {

using Filler = Shared::Views::CardExplorer::ICardExplorerFiller;

struct OwnedCardsMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Shared::Views::CardExplorer::CardExplorerMapping> CardExplorer{this, "CardExplorer"};
};

class OwnedCardsView
    : public Qel::Sections::ViewBased::DialogSectionView<OwnedCardsMapping, Transition::Fading> {
 public:
  void Init() override {
    explorer = ui->CardExplorer->AddView<Shared::Views::CardExplorer::CardExplorerView>();
  }
  void InitCardExplorer(Filler filler) { explorer->Init(std::move(filler)); }

 private:
  Ref<Shared::Views::CardExplorer::CardExplorerView> explorer;
};

class OwnedCardsMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value&) override {
    earlyListeners.Register(Controller->Info(), this, &OwnedCardsMediator::Fill);
  }
  void Prepare() override { Controller->Request(); }

  void Fill() {
    Filler filler{.Title = Babel->Get("cards_explorer.title"), .WithBackButton = false};
    for (const Models::Item& item : Controller->Info().items()) {
      const auto card = CardRepository->Get(item->card_id());
      // An item whose card the catalogue doesn't know is left out, so the explorer can list fewer
      // cards than the info has items.
      if (!card) continue;
      filler.All.push_back({.Card = card,
                            .OwnedAmount = item->owned_amount(),
                            .BurnInfo = {{item->burnable(), item->burn_value(), item->unburnable_reason()}}});
    }
    // Each fill starts from an empty filler and the whole info, so nothing of an earlier fill
    // needs removing here.
    View->InitCardExplorer(std::move(filler));
  }

  Injected<OwnedCardsView> View{this};
  Injected<Controllers::IOwnedCardsController> Controller{this};
  Injected<Core::Services::ICardRepository> CardRepository{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

}  // namespace VirtualBinder::Views::OwnedCards
