/*
 * Fills the list of line-ups and turns clicks on its rows into requests. ManageLineupsView makes
 * one row for each line-up, plus one with the add button while there is room, and each row draws
 * its line-up through FormationView. A click dispatches a shared signal with the row's current
 * line-up, and ManageLineupsMediator answers it by calling the controller, by asking first or by
 * opening the editor. The rows change only when LineupListSignal brings the next Render.
 */
#include "collection/lineups/views/ManageLineups.h"

#include "collection/lineups/views/Editor.h"
#include "framework/ui/UIHelper.h"

namespace Lineups::Views {

using Models::LineupPointer;

namespace ManageLineups {

// Goes by the slot objects of the template, not by the line-up's slots. With 18 objects and 11
// slots, objects 11 to 17 are hidden.
void FormationView::Render(const Models::Lineup& lineup) {
  const Models::Slots& slots = lineup.slots();
  for (int slot = 0; slot < ui->PlayerCardSlots.Count(); ++slot)
    ui->PlayerCardSlots[slot]->SetActive(slot < std::ssize(slots) && slots[slot] != Models::NoCard);

  // Runs parallel to AddonCardType::All: the graphic at index i shows the add-on type at index i.
  // Both lists must change together, and All needs at least as many entries as this one.
  const Field<Graphic>* addons[] = {&ui->LogoSlot,       &ui->MascotSlot,   &ui->TrainerSlot,
                                    &ui->StadiumSlot,    &ui->TeamLogoSlot, &ui->TeamLineupSlot,
                                    &ui->TeamMomentSlot, &ui->TeamSkinSlot};
  int shown = 0;
  for (std::size_t i = 0; i < std::size(addons); ++i) {
    const auto addon = lineup.addon_cards.GetAddonForType(Models::AddonCardType::All[i]);
    (*addons[i])->GetObject().SetActive(addon != nullptr);
    // An add-on that the line-up doesn't offer is hidden and not counted. One that is offered but
    // has no card is counted, in the colour for empty ones.
    if (!addon) continue;
    (*addons[i])->SetColor(addon->HasCard() ? ui->AddonColor : ui->EmptyAddonColor);
    ++shown;
  }
  const auto& sizes = ui->AddonSlotSizesByCount;
  // The count of visible add-ons is the index, and the last size serves for all higher counts.
  // With the sizes 60, 50 and 40, no add-on gives 60, one gives 50, and five give min(5, 2) = 2,
  // so 40. Without sizes the present cell width is kept, which also makes the cell square.
  const float size = sizes.Count() > 0 ? static_cast<float>(sizes[std::min(shown, sizes.Count() - 1)])
                                       : ui->AddonsLayouter->CellSize().x;
  ui->AddonsLayouter->SetCellSize({size, size});
}

void LineupItemView::PostConstruct() {
  formation = ui->Formation->AddView<FormationView>();
  ui->ActiveTooltip->Fill(Localizer->ActiveLineupHint());
  const std::pair<Button&, Signal<LineupPointer>&> actions[] = {
      {*ui->SetActiveButton, Signals->ActivateLineupSignal},
      {*ui->DeleteButton, Signals->DeleteLineupSignal},
      {*ui->EditButton, Signals->EditLineupSignal},
      {*ui->DuplicateButton, Signals->DuplicateLineupSignal}};
  for (const auto& action : actions) {
    UIHelper::DetectClick(action.first,
                          {lifetime, [this, &signal = action.second] { signal.Dispatch(currentLineup); }});
  }
  UIHelper::DetectClick(*ui->AddButton, {lifetime, Signals->CreateLineupSignal});
}

void LineupItemView::Render(ButtonsActivation buttons, LineupPointer lineup) {
  currentLineup = lineup;
  // Sets the button and its icon together, so that an icon can't look active on a button that
  // takes no clicks.
  const auto offer = [this](Button& button, Graphic& icon, bool isOffered, Color otherwise) {
    button.SetInteractable(isOffered);
    icon.SetColor(isOffered ? *ui->ActiveColor : otherwise);
  };
  ui->AddButton->GetObject().SetActive(buttons.AddActivation);
  offer(*ui->SetActiveButton, *ui->SetActiveIcon, buttons.SetActiveActivation, ui->HiddenColor);
  offer(*ui->DeleteButton, *ui->DeleteIcon, buttons.DeleteActivation, ui->InactiveColor);
  offer(*ui->DuplicateButton, *ui->DuplicateIcon, buttons.DuplicateActivation, ui->InactiveColor);

  // A row with neither a line-up nor the add button is hidden as a whole. That is how surplus rows
  // disappear.
  GetObject().SetActive(lineup || buttons.AddActivation);
  ui->WithLineup->SetActive(lineup != nullptr);
  ui->NoLineup->SetActive(!lineup);
  ui->ActiveMarker->SetActive(lineup && lineup->is_active());
  ui->TitleLabel->SetText(lineup ? Localizer->Label(*lineup) : "");
  // The lines above cope with a missing line-up, but those below dereference it.
  if (!lineup) return;
  ui->CardSumLabel->SetText(Localizer->LineupCardSum(*lineup));
  formation->Render(*lineup);
}

}  // namespace ManageLineups

void ManageLineupsView::Init() {
  ui->InfoText->SetText(Localizer->ManageLineupsInfo());
  for (int place = 0; place < ui->FreePlaces.Count(); ++place)
    ui->FreePlaces[place]->SetActive(place < GameConfigController->Config().max_lineups());
  UIHelper::DetectClick(*ui->CardTrainingButton, {lifetime, Signals->OpenCardTrainingSignal});
}

void ManageLineupsView::Render(const List<LineupPointer>& lineups) {
  const int most = GameConfigController->Config().max_lineups(), size = lineups.Count();
  const bool hasRoom = size < most;
  // hasRoom counts as 1 for the add row: 3 line-ups with a limit of 5 need 4 rows, and 5 line-ups
  // need 5. Rows are added but not removed, so later lists use them again.
  while (std::ssize(lineupViews) < size + hasRoom) {
    lineupViews.emplace_back(
        Template::Copy(ui->LineupPrefab, &*ui->LineupHolder).Add<ManageLineups::LineupItemView>());
  }
  for (int index = 0; index < size; ++index) {
    const bool isActive = lineups[index]->is_active();
    // The active line-up can be neither activated again nor deleted, and the last one left can't
    // be deleted either.
    lineupViews[index]->Render({.SetActiveActivation = !isActive,
                                .DeleteActivation = size >= 2 && !isActive,
                                .DuplicateActivation = hasRoom},
                               lineups[index]);
  }
  // The first row after the line-ups gets the add button if there is room. Rows left over from a
  // longer list get nothing and hide themselves.
  for (int index = size; index < std::ssize(lineupViews); ++index)
    lineupViews[index]->Render({.AddActivation = hasRoom && index == size}, nullptr);
}

void ManageLineupsMediator::Init(const Value&) {
  // The signal only says that there is a list; the listener fetches it from the controller.
  earlyListeners.Register(Controller->LineupListSignal, [this] { View->Render(Controller->Lineups()); });
  listeners.Register(Signals->OpenCardTrainingSignal, [this] { Switcher->To("CardTraining"); })
      .Register(Signals->ActivateLineupSignal,
                [this](const LineupPointer& lineup) {
                  if (!lineup->is_active()) Controller->SetActiveLineup(lineup->lineup_uid());
                })
      .Register(Signals->DeleteLineupSignal, this, &ManageLineupsMediator::AskToDelete)
      .Register(Signals->EditLineupSignal,
                [this](const LineupPointer& lineup) {
                  OpenEditor(*Switcher, *EditController, {lineup->lineup_uid()});
                })
      .Register(Signals->DuplicateLineupSignal,
                [this](const LineupPointer& lineup) { Controller->DuplicateLineup(lineup->lineup_uid()); })
      .Register(Signals->CreateLineupSignal, [this] { OpenEditor(*Switcher, *EditController, {}); });
}

// The callback holds its own copy of the pointer, because the reference may be invalid by the time
// the question is answered.
void ManageLineupsMediator::AskToDelete(const LineupPointer& lineup) {
  Notifier->ShowQuestion(Localizer->DeleteLineupQuestion(), {}, {},
                         {lifetime, [this, lineup] { Controller->DeleteLineup(lineup->lineup_uid()); }});
}

}  // namespace Lineups::Views
