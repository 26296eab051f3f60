/*
 * Draws the training screen from the controller's `TrainingInfo` and sends the player's choice
 * back. An update goes through `CardTrainingMediator::OnUpdate` and to the `UpdateTraining` of the
 * parts, which show or hide themselves by what the info holds. In the open part, a click on a slot
 * leads through `Offer` to the picker, and its answer comes back into the slot through `SetCard`.
 * The start button then dispatches `StartTrainingSignal`, which the screen's mediator turns into
 * `Controller->Train`. The views must be initialised before their first update, since `Init` and
 * `PostConstruct` create the card views that updates write to.
 */
#include "collection/training/Views.h"

#include "framework/ui/UIHelper.h"

namespace CardTraining::Views {

namespace {

constexpr float PopIn = 0.8f, PopOut = 0.4f;
constexpr int SecondsOfGrace = 5;  // after the end, so that the next request finds the training finished

}  // namespace

void OpenView::Init() {
  PlayerSlot = ui->PlayerCard->AddView<PickableCardView>();
  TrainingSlot = ui->TrainingCard->AddView<PickableCardView>();
  // The listener of this signal reads the ids of both cards without a check. It relies on
  // `SetCard`, which makes the button interactable only while both slots are filled.
  UIHelper::DetectClick(*ui->StartTrainingButton, {lifetime, [this] {
                                                     Signals->StartTrainingSignal.Dispatch(
                                                         PlayerSlot->Card(), TrainingSlot->Card());
                                                   }});
  pop.emplace(*ui->Dialog, PopIn, PopOut);
}

void OpenView::UpdateTraining(const TrainingInfo& info) {
  // Both slots are emptied on every update, even if the training stays open, so a pick that was
  // not started is dropped and the button goes off. The mediator still remembers the cards for the
  // next `Offer`.
  SetCard(*PlayerSlot, nullptr);
  SetCard(*TrainingSlot, nullptr);
  if (!info.IsOpen()) return pop->Set(false);
  ui->DurationText->SetText(Localizer->TrainingDuration(info));
  pop->Set(true);
}

void OpenView::SetCard(PickableCardView& slot, const CardPointer& card) {
  slot.SetCard(card);
  // Computed from both slots, not from the one just changed: with a player card set and the
  // training slot empty it gives false, and filling the second slot gives true. Changing a slot
  // without this method would leave the button in its old state.
  ui->StartTrainingButton->SetInteractable(PlayerSlot->Card() && TrainingSlot->Card());
}

void OpenMediator::Init() {
  // The base registers the listener that calls `UpdateTraining`; without this call the open part
  // would never follow the state.
  PartMediator::Init();
  listeners.Register(View->PlayerSlot->ClickSignal, [this] { Offer(true); })
      .Register(View->TrainingSlot->ClickSignal, [this] { Offer(false); });
}

void OpenMediator::Offer(bool isForPlayer) {
  const auto open = Controller->Info().open();
  const Collection::Cards cards = Collection::KnownCards(
      *CardRepo, isForPlayer ? open->available_player_cards() : open->available_training_cards());
  // With nothing to choose from, the player gets a notification for the slot he clicked and the
  // picker stays closed.
  if (cards.IsEmpty()) {
    return Notifier->ShowNotification(isForPlayer ? Localizer->NoPlayerCardsNotification()
                                                  : Localizer->NoTrainingCardsNotification());
  }
  PickableCardView& slot = isForPlayer ? *View->PlayerSlot : *View->TrainingSlot;
  CardPointer& selected = isForPlayer ? selectedPlayerCard : selectedTrainingCard;
  // The answer arrives after `Offer` has returned. That works because both references lead to
  // members of the view and the mediator, not to locals. The assignment inside the call remembers
  // the card before the slot shows it.
  const auto answer = cardPicker.Answer(
      [this, &slot, &selected](const CardPointer& card) { View->SetCard(slot, selected = card); });
  Collection::OwnPicker::Payload payload(cards, answer, isForPlayer, true,
                                         Localizer->CardType(isForPlayer ? "player" : "training"));
  cardPicker.Show(payload.Silent(selected.get()), slot.Card());
}

void InProgressView::Init() {
  countdown = ui->Countdown->AddView<Core::Views::Countdown::CountdownView>();
  playerCardView = ui->PlayerCard->AddView<Card2DView>();
  trainingCardView = ui->TrainingCard->AddView<Card2DView>();
  pop.emplace(*ui->Dialog, PopIn, PopOut);
}

void InProgressView::UpdateTraining(const TrainingInfo& info) {
  const auto training = info.in_progress();
  playerCardView->UpdateView("", CardRepo->Get(training->player_card()));
  countdown->StartCountdown(training->millis_left() / 1000);
  if (!info.IsInProgress()) return pop->Set(false);
  trainingCardView->UpdateView("", CardRepo->Get(training->training_card()));
  pop->Set(true);
}

void HistoryItemView::PostConstruct() {
  playerCardView = ui->PlayerCard->AddView<Card2DView>();
  trainingCardView = ui->TrainingCard->AddView<Card2DView>();
}

void HistoryItemView::Fill(const std::shared_ptr<Models::HistoryItem>& item, int) {
  const auto show = [this](Card2DView& view, int id) {
    // A null item asks for id -1, and a view left without a card is hidden, so an empty row
    // depends on the repository finding nothing under -1.
    view.UpdateView("", CardRepo->Get(id));
    view.GetObject().SetActive(view.Card() != nullptr);
  };
  show(*playerCardView, item ? item->player_card() : -1);
  show(*trainingCardView, item ? item->training_card() : -1);
  ui->Date->SetText(item ? item->pretty_date() : "");
}

void HistoryView::UpdateTraining(const TrainingInfo& info) {
  Show(info.HasHistory());
  if (!info.HasHistory()) return;
  if (!Collection) InitCollection(std::make_shared<Items>());  // now that the list can be measured
  // Reversed in a container of its own, so the info keeps its order: A, B, C with C the newest is
  // shown as C, B, A.
  auto entries = info.history();
  std::ranges::reverse(entries);
  Collection->Reset(std::move(entries));
}

void HistoryView::Show(bool isShown) {
  GetObject().SetActive(isShown);
  ui->HistoryPlaceholder->SetActive(isShown);
}

void CardTrainingView::Init() {
  ui->InProgressState->AddView<InProgressView>();
  ui->OpenState->AddView<OpenView>();
  ui->History->AddView<HistoryView>();
}

void CardTrainingMediator::Init(const Value&) {
  using Card = Signals::TrainingSignals::Card;
  // Registered once and still unfilled; `OnUpdate` later feeds this same object, so it need not be
  // registered again.
  BoostContextProvider->Register(boostContext);
  earlyListeners.Register(Controller->Info(), this, &CardTrainingMediator::OnUpdate);
  listeners
      .Register(Signals->StartTrainingSignal,
                [this](const Card& player, const Card& training) {
                  Controller->Train(player->id(), training->id());
                })
      .Register(GlobalBeat->BeatSignal(), [this] {
        if (countdownTraining.TickAndCheckForRefill()) Controller->RequestUpdate();
      });
}

// The screen listens before its parts, so that their cards find the new boosts.
void CardTrainingMediator::OnUpdate() {
  const TrainingInfo& info = Controller->Info();
  // With 90000 milliseconds left the helper starts at 90 + 5 = 95 seconds. When no training runs
  // it gets 0. Each update sets it anew, so it follows the server's time and not only the local
  // ticks.
  countdownTraining.Init(info.IsInProgress() ? info.in_progress()->millis_left() / 1000 + SecondsOfGrace : 0);
  Core::Services::CardBoostContextFeeder::Feed(*boostContext, info.boosts(), UserController->Me()->uid());
}

}  // namespace CardTraining::Views
