/*
 * Shows what a redeemed code gives and carries the player's choice back to the controller. The
 * mediator copies the effect and the code out of the controller's info and has the view lay itself
 * out with InitView; RevealEffect, on activation or on a further good answer, then fills in the
 * entries. The views raise signals for their buttons, and the mediator turns these into a
 * confirming request, a burn, or a tracking event followed by closing the screen. InitView has to
 * run before RevealEffect, because it sets the effect that the latter reads.
 */
#include "shop/codes/Objective.h"

#include "base/Random.h"
#include "core/tracking/Words.h"
#include "engine/resources/Resources.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "framework/queues/Q.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"

namespace Codes::Views {

using Qel::Queues::Q;
using Tracking::Models::CodeActivationType;

namespace {

// Each entry appears after a random delay, with all its parts at once.
void ShowSoon(CanvasGroup& entry, std::vector<CanvasGroup*> popping, CanvasGroup& fading) {
  // Hidden by alpha rather than switched off, so that the entry keeps its place in the layout
  // while it waits.
  entry.SetAlpha(0);
  // The timer is bound to the entry's own lifetime, since the callback holds references into it;
  // the list of parts is copied because the caller's is a temporary.
  Q::Timeout(Random::Shared().Between(0.3f, 0.6f))->Play(entry.lifetime, [=, &entry, &fading] {
    // Looked up when the delay ends: parts that were switched off for this card get no transition.
    const auto isShown = [](const CanvasGroup& part) { return part.GetObject().ActiveSelf(); };
    entry.SetAlpha(1);
    for (CanvasGroup* part : popping)
      if (isShown(*part)) Transition::Popping.In(*part)->Play();
    if (isShown(fading)) Transition::Fading.In(fading)->Play();
  });
}

template <class Mapping>
Mapping& AddEntry(const char* path, Object& holder) {
  return *Template::Copy(Resources::Current().Load<Template>(path), &holder).Get<Mapping>();
}

}  // namespace

// Sets the effect before it calls SetRevealed, because SingleItemView reads the effect there. An
// answer without any effect becomes an empty one, so later code can use the pointer unchecked.
void ICodeObjectiveView::InitView(const Models::CodeControllerInfo& info) {
  effect = info.RelevantCodeEffect() ? info.RelevantCodeEffect() : Make<Models::CodeEffect>();
  ui->Title->SetText(Babel->Get("code.redeeming.title_redeemed"));
  SetRevealed(false);
}

// Can run more than once for a screen, first on activation and again when a confirmed code is
// answered, so it starts by removing the old entries.
void ICodeObjectiveView::RevealEffect() {
  Qel::UI::ViewHelper::EmptyTransform(ui->EffectsHolder->transform);
  if (effect->coins() > 0) {
    const auto& coins = AddEntry<CoinsMapping>("Codes/CoinsEffect", *ui->EffectsHolder);
    coins.CoinsLabel->SetText(TypeLocalizer->Coins(effect->coins()));
    // Coins have no parts of their own to pop: the whole widget is passed as the fading part.
    ShowSoon(*coins.Widget, {}, *coins.Widget);
  }
  for (const auto& card : effect->cards()) AddCard(*card);
  // More of them than can be seen at once begin with the first.
  ui->EffectsHolder->Get<Layout>()->RebuildNow();
  ui->EffectsHolder->GetInParents<ScrollView>()->SetPosition({});
  // Buttons held back by SetRevealed(false) are released here. The mapping's value of 1 is longer
  // than the longest entry delay of 0.6, so the entries have begun to appear by then.
  Q::Timeout(ui->RevealCodeTimeout)->Play(lifetime, [this] { SetRevealed(true); });
}

// Fills in every label and lets the holders decide what is seen. With burned_for 50 the card shows
// the info label and the 50 coins but no zoom; with -1 it shows the zoom, and the info label only
// if the card was already owned. An amount of 1 shows no count.
void ICodeObjectiveView::AddCard(const Models::CodeEffectCard& card) {
  const auto& entry = AddEntry<CardMapping>("Codes/CardEffect", *ui->EffectsHolder);
  entry.ClassicCard->AddView<::Shared::Views::DialogCard::Classic::ClassicCardView>()->Show(
      CardRepository->Get(card.card_id()));
  entry.CardInfoLabelHolder->GetObject().SetActive(card.already_owned() || card.IsBurned());
  entry.CardInfoLabel->SetText(Babel->Get("code.effect.already_own"));
  entry.ZoomHolder->GetObject().SetActive(!card.IsBurned());
  entry.BurnForHolder->GetObject().SetActive(card.IsBurned());
  entry.BurnForLabel->SetText(TypeLocalizer->Coins(card.burned_for()));
  entry.AmountHolder->GetObject().SetActive(card.amount() > 1);
  entry.AmountLabel->SetText(TypeLocalizer->Times(card.amount()));
  ShowSoon(*entry.Widget, {&*entry.Widget, &*entry.ZoomHolder, &*entry.BurnForHolder, &*entry.AmountHolder},
           *entry.CardInfoLabelHolder);
}

void SingleItemView::Init() {
  // Taking a card and closing a result that needs no choice raise the same signal; the mediator
  // tells them apart by the effect.
  UIHelper::DetectClick(*ui->GetButton, {lifetime, GetSingleCardSignal});
  UIHelper::DetectClick(*ui->ExecutedButton, {lifetime, GetSingleCardSignal});
  // Reads the effect at the time of the click, so a later answer is respected. An effect without
  // cards sends nothing.
  UIHelper::DetectClick(*ui->BurnButton, {lifetime, [this] {
                                            if (const auto* card = effect->FirstCard())
                                              BurnCardSignal.Dispatch(card->card_id(),
                                                                      card->can_be_burned_for_value());
                                          }});
}

void SingleItemView::InitView(const Models::CodeControllerInfo& info) {
  ICodeObjectiveView::InitView(info);
  const auto* card = effect->FirstCard();
  // There is a choice only for a card that is neither accompanied by coins nor already burned. A
  // card with 100 coins, or coins alone, goes straight to the execution area.
  const bool chooses = effect->coins() <= 0 && card && !card->IsBurned();
  ui->ConfirmationArea->SetActive(chooses);
  ui->ExecutionArea->SetActive(!chooses);
  // Past this point card can't be null, since chooses includes that check.
  if (!chooses) return;
  // A value of -1 means the card can't be burned and hides the button's wrapper; 0 still counts as
  // burnable.
  ui->BurnWrapper->SetActive(card->can_be_burned_for_value() >= 0);
  ui->BurnButtonLabel->SetText(
      Babel->Get("code.redeeming.single.btn_burn", "amount", card->can_be_burned_for_value()));
}

void SingleItemView::RevealEffect() {
  ICodeObjectiveView::RevealEffect();
  SoundManager->Effect().Play(Utils::Sound::Effect::AddCard);
}

// Only burning has to wait for the reveal; the buttons that take the card or close the screen are
// left alone.
void SingleItemView::SetRevealed(bool isRevealed) {
  ui->BurnButton->SetInteractable(isRevealed && effect->FirstCard());
}

void MultipleItemsView::Init() {
  // Confirm and Decline are optional in the shared mapping, but this view uses them unchecked, so
  // its template must have both.
  UIHelper::DetectClick(*ui->ConfirmButton, {lifetime, ConfirmSignal});
  UIHelper::DetectClick(*ui->DeclineButton, {lifetime, DeclineSignal});
  UIHelper::DetectClick(*ui->ExecutedButton, {lifetime, GetMultipleItemsSignal});
}

void MultipleItemsView::InitView(const Models::CodeControllerInfo& info) {
  ICodeObjectiveView::InitView(info);
  const bool asks = info.requires_confirmation();
  ui->ConfirmationArea->SetActive(asks);
  ui->ExecutionArea->SetActive(!asks);
  // The keyboard focus starts on the button of the area that is shown.
  Runtime::Current().System<KeyboardFocus>().Lead(
      (asks ? ui->ConfirmButton : ui->ExecutedButton)->GetObject());
}

void MultipleItemsView::SetRevealed(bool isRevealed) {
  // The list holds pointers so that the mapped fields aren't copied.
  for (const auto* button : {&ui->ExecutedButton, &ui->ConfirmButton, &ui->DeclineButton})
    (*button)->SetInteractable(isRevealed);
}

void CodeObjectiveMediator::Init(const Value&) {
  // Keeps the mediator's own effect and code in step with what the view is given. Before
  // confirmation the effect is the one promised in effect_when_confirmed; once the answer has a
  // real effect, that one is preferred.
  const auto take = [this] {
    effect = Controller->Info.RelevantCodeEffect() ? Controller->Info.RelevantCodeEffect()
                                                   : Make<Models::CodeEffect>();
    code = Controller->Info.code();
    View().InitView(Controller->Info);
  };
  // Answers that come while the screen is open, such as the one to a confirmation, redraw it in
  // place.
  earlyListeners.Register(Controller->ValidCodeSignal, [this, take] {
    take();
    View().RevealEffect();
  });
  // Declining only goes back and sends no request. Confirming repeats the last request with its
  // confirmation flag set, so a code found by QR keeps the source "qr"; the stored code is used
  // only if there is no last request.
  listeners.Register(View().DeclineSignal, [this] { Switcher->Back(); })
      .Register(View().ConfirmSignal,
                [this] { Controller->Redeem(Models::CodeRedeem::Confirm(code, Controller->LastRedeem)); })
      .Register(Controller->ErrorSignal,
                [this](const std::shared_ptr<Core::Models::Error>& error) {
                  Core::Models::ShowError(*Notifier, error);
                })
      .Register(View().BurnCardSignal, [this](int card, int value) { Plugin->BurnCard(card, value); })
      .Register(
          View().GetSingleCardSignal,
          [this] { TrackAndClose(effect->coins() <= 0 ? CodeActivationType::ActivateSingleCard : nullptr); })
      .Register(View().GetMultipleItemsSignal,
                [this] {
                  const auto* card = effect->FirstCard();
                  // A duplicate is exactly one card, of amount 1, burned by the server, with no
                  // coins beside it. One card plus 50 coins has a GrantSize of 2 and is tracked as
                  // a plain code.
                  const bool isDuplicate =
                      effect->GrantSize() == 1 && card && card->amount() == 1 && card->IsBurned();
                  TrackAndClose(isDuplicate ? CodeActivationType::BurnedForDuplicate : nullptr);
                })
      .Register(Plugin->CardBurnedSignal(), [this] {
        const auto* card = effect->FirstCard();
        if (!card) return Switcher->Back();
        // A burned card that the player already had is reported as a duplicate, any other as given
        // up for coins.
        TrackAndClose(card->already_owned() ? CodeActivationType::BurnedForDuplicate
                                            : CodeActivationType::BurnedInsteadOfCard);
      });
  // The answer that opened the screen came before these listeners existed, so its data is taken
  // from the controller directly. The entries wait for Activate.
  take();
}

// The second field of the payload is the code for a generic event, but the card's id when both a
// type and a card are there. A type passed for an effect without cards therefore still ends as a
// generic event.
void CodeObjectiveMediator::TrackAndClose(const char* typeForCard) {
  Tracking::Models::CodeActivatePayload payload{CodeActivationType::Generic, code, "", Controller->Source()};
  if (const auto* granted = effect->FirstCard(); granted && typeForCard) {
    const auto card = CardRepository->Get(granted->card_id());
    // The new payload is built in full before it is assigned, so reading the old Source here is
    // fine. A card that the repository doesn't find gives an empty sub type.
    payload = {typeForCard, std::to_string(granted->card_id()), card ? card->sub_type() : "", payload.Source};
  }
  Events->CodeActivateEventSignal.Dispatch(payload);
  Switcher->Back();
}

}  // namespace Codes::Views
