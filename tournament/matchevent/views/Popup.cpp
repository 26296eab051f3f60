/*
 * Fills the popup from a Match and ties its clicks to the controller. MatchEventView::Init makes
 * the child views and has to run before Render, which hands each of them its part. A change of
 * Info draws the screen again, and a press goes out as ParticipateSignal and ends in Participate.
 */
#include "tournament/matchevent/views/Popup.h"

#include "framework/ui/UIHelper.h"

namespace MatchEvent::Views::MatchEventPopup {

void TeamView::PostConstruct() {
  emblem = ui->UserEmblem->AddView<Core::Views::Emblem::EmblemView>();
  Render({});
}

void TeamView::Render(const Models::MatchEventTeam& team) {
  emblem->SetEmblemFrom(team.user());
  ui->Username->SetText(team.user()->label());
  const auto& places = ui->Formation->Slots;
  for (int number = 0; number < places.Count(); ++number) {
    // Matched by the slot's own number, not by its position in the list: slots 0 and 2 light
    // places 0 and 2 and switch place 1 off.
    const auto slot = team.slots().Find([&](const auto& one) { return one->slot() == number; });
    places[number]->GetObject().SetActive(slot != nullptr);
    if (slot) places[number]->SetSlice(slot->back());
  }
}

void RewardsView::Render(const Models::Reward& reward) {
  ui->Cards->SetActiveSelf(!reward.cards().IsEmpty());
  // Runs over the places, not the cards: with 3 places, 5 cards show the first 3, and 2 cards
  // leave the third place hidden.
  for (int i = 0; i < ui->Cards->RewardCards.Count(); ++i) {
    RewardCardMapping& place = *ui->Cards->RewardCards[i];
    place.SetActiveSelf(i < reward.cards().Count());
    // Without this, a place beyond the last card would read past the end of the list.
    if (!place.ActiveSelf()) continue;
    const Models::RewardCard& card = *reward.cards()[i];
    place.CardImage->SetCard(CardRepository->Get(card.id()));
    place.Amount->SetActive(card.amount() > 1);
    place.AmountLabel->SetText(Localizer->RewardCardAmount(card.amount()));
  }
  // Coins that are missing read as -1, which hides them just as 0 does.
  ui->Coins->SetActiveSelf(reward.coins() > 0);
  ui->Coins->CoinsText->SetText(Localizer->CoinsReward(reward.coins()));
}

void MatchEventView::Init() {
  rewardsView = ui->Rewards->AddView<RewardsView>();
  ownView = ui->Own->AddView<TeamView>();
  opponentView = ui->Opponent->AddView<TeamView>();
  expirationCountdownView = ui->ExpiresInSec->AddView<Core::Views::Countdown::CountdownView>();
  UIHelper::DetectClick(*ui->ParticipateButton, {lifetime, ParticipateSignal});
}

void MatchEventView::Render(const Models::Match& match) {
  rewardsView->Render(*match.reward);
  opponentView->Render(*match.opponent);
  ownView->Render(*match.own);
  // The seconds go below zero once the offer is over; the countdown then starts at 0.
  expirationCountdownView->StartCountdown(std::max(0, match.expires_in_sec()));
}

void MatchEventMediator::Init(const Value&) {
  earlyListeners.Register(Controller->Info, this, &MatchEventMediator::Render);
  listeners.Register(View->ParticipateSignal, [this] { Controller->Participate(); });
  Plugin->OnAppHeaderBack({lifetime, [this] { Switcher->Back(); }});
}

}  // namespace MatchEvent::Views::MatchEventPopup
