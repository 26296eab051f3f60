/*
 * Fills the small panels of the editor from the line-up and sends the player's input out through
 * signals. Each Init connects the input and sets a cautious first state, with saving and
 * autocompletion off, until an update from the line-up says otherwise. Autocompletion takes a
 * round trip: the click goes to the mediator, which fetches the limits and has the view show them,
 * and the choice comes back as another signal.
 */
#include "collection/lineups/views/Panels.h"

#include "engine/runtime/Runtime.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/ui/UIHelper.h"

namespace Lineups::Views::Edit {

void LineupInfoView::Init() {
  UIHelper::DetectInputChange(*ui->LabelInput, {lifetime, Signals->LabelChange});
  UIHelper::DetectInputSubmit(
      *ui->LabelInput,
      {lifetime, [this] { Runtime::Current().System<KeyboardFocus>().Lead(ui->SaveButton->GetObject()); }});
  UIHelper::DetectClick(*ui->CancelButton, {lifetime, Signals->Close});
  UIHelper::DetectClick(*ui->SaveButton, {lifetime, Signals->Save});
  ui->LineupNameObject->SetActive(false);
  ui->SaveButton->SetInteractable(false);
}

void LineupInfoView::UpdateLineupInfo(const EditLineup& lineup, bool firstTime) {
  // Setting the text counts as typing, so a line-up without a name takes the default name.
  ui->LabelInput->SetText(LineupLocalizer->Label(lineup, firstTime));
  // A line-up with a countdown hides its name field.
  ui->LineupNameObject->SetActive(!lineup.HasCountdown());
  ui->SaveButton->SetInteractable(lineup.valid());
}

// Has to run before SetValidation, which dereferences pop without a check.
void ValidationMessageView::Init() { pop.emplace(*ui->Box); }

void ValidationMessageView::SetValidation(bool active, const std::string& message) {
  // Without a message there is nothing to show, so the box stays closed even for an invalid
  // line-up.
  if (!active || message.empty()) return pop->Set(false);
  const std::string key = "errors." + message;
  // The message "few_cards" is looked up as "errors.few_cards". If that has no translation, the
  // raw message is shown.
  ui->Label->SetText(Babel->Has(key) ? Babel->Get(key) : message);
  pop->Set(true);
}

void LineupStatsView::Init() {
  ui->CardsValueSumTooltip->Fill(Localizer->CardSumHint());
  ui->CardsTransferValueTooltip->Fill(Localizer->TransferValueSumHint());
  ui->CardsTransferValueHolder->SetActive(false);
  ui->ElevenMarker->SetActive(false);
}

void LineupStatsView::UpdateLineupInfo(const EditLineup& lineup) {
  ui->CardsValueSumText->SetText(Localizer->LineupCardSum(lineup));
  ui->CardsAmountText->SetText(Localizer->FieldCards(lineup));
  ui->CardsTransferValueText->SetText(Localizer->LineupTransferValueSum(lineup));
  // Compares for equality, so one card fewer turns the marker off again.
  ui->ElevenMarker->SetActive(lineup.NumberOfCardsInFieldSlots() == AppConfig::Lineup::NumberOfFieldCards);
}

void AutocompleteView::Init() {
  UIHelper::DetectClick(*ui->AutocompleteButton, {lifetime, ShowAutocompleteSignal});
  Offer(false);
}

void AutocompleteView::ShowAutocompleteSelection(const std::vector<int>& limits) {
  using Qel::SelectionPopup::SelectionEntry;
  List<std::shared_ptr<SelectionEntry>> entries;
  const auto offer = [&](std::string label, int limit) {
    // Copies the limit, because the choice is made long after this method has returned.
    const Callback<> choose{lifetime, [this, limit] { Signals->Autocomplete.Dispatch(limit); }};
    entries.Add(std::make_shared<SelectionEntry>(std::move(label), choose));
  };
  // Comes first whatever the limits are. With the limits 100 and 150 the popup has three entries,
  // and an empty list still leaves this one.
  offer(Localizer->AutocompleteOptionUnrestricted(), Controllers::IEditOrCreateLineupController::NoLimit);
  for (const int limit : limits) offer(Localizer->AutocompleteOption(limit), limit);
  SelectionPopup->Ask(entries, "");
}

void AutocompleteMediator::LineupReady() {
  lineupListeners
      .Register(
          View->ShowAutocompleteSignal,
          [this] { View->ShowAutocompleteSelection(GameConfigController->Config().card_sum_restrictions()); })
      .Register(Signals->Autocomplete, [this](int limit) { Controller->RequestAutocomplete(limit); });
}

}  // namespace Lineups::Views::Edit
