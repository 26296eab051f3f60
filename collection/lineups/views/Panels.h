/*
 * Declares the panels for the name and the save button, the validation message, the statistics,
 * autocompletion and the countdown. Each has a mapping for its scene objects, a view that only
 * draws, and a mediator that feeds the view from the line-up. Mediators work at two moments:
 * LineupReady for what is done once for a line-up, and OnEditLineupChange for what must follow its
 * changes. What the player does goes out through EditOrCreateSignals.
 */
#pragma once

#include "collection/lineups/views/EditMediator.h"
#include "core/views/countdown/Countdowns.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/InputField.h"
#include "framework/selectionpopup/ISelectionPopup.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"

// The small parts of the editor, around the pitch.
namespace Lineups::Views::Edit {

struct LineupInfoMapping : Qel::Mediation::ViewMapping {
  Field<InputField> LabelInput{this, "LabelInput"};
  Field<Button> CancelButton{this, "CancelButton"}, SaveButton{this, "SaveButton"};
  Field<Object> LineupNameObject{this, "LineupNameObject"};
};

class LineupInfoView
    : public Qel::Mediation::Mapped<LineupInfoMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Init() override;
  void UpdateLineupInfo(const EditLineup& lineup, bool firstTime);
  // Hides the whole button, while saving is only made unavailable by UpdateLineupInfo.
  void OfferCancel(bool isOffered) { ui->CancelButton->GetObject().SetActive(isOffered); }

 private:
  Injected<EditOrCreateSignals> Signals{this};
  Injected<Localizers::ILineupLocalizer> LineupLocalizer{this};
};

class LineupInfoMediator : public EditMediator<LineupInfoView> {
  // The exchange hands over true at the first change and false from then on, so the localizer can
  // treat the first label differently from later ones.
  void OnEditLineupChange() override { View->UpdateLineupInfo(*lineup, std::exchange(firstTime, false)); }
  // Belongs to the mediator and is not set back here, so it covers the mediator's whole life and
  // not each single line-up.
  bool firstTime = true;
};

struct ValidationMessageMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Box{this, "Box"};
  // The colons are needed: the member has the same name as the global type and would hide it
  // inside this struct.
  Field<::Label> Label{this, "Label"};
};

class ValidationMessageView
    : public Qel::Mediation::Mapped<ValidationMessageMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Init() override;
  // Active means that there is an error to show, so the mediator passes the opposite of valid().
  void SetValidation(bool active, const std::string& message);

 private:
  Injected<Qel::I18n::IBabel> Babel{this};
  // Optional because it is built on the box, which is taken from the mapping in Init and not at
  // construction.
  std::optional<Qel::UI::Animation::Pop> pop;
};

class ValidationMessageMediator : public EditMediator<ValidationMessageView> {
  // Only asks for a validation. The message itself is drawn from the line-up's own valid() and
  // error() at its next change.
  void LineupReady() override { Controller->RequestValidation(); }
  void OnEditLineupChange() override { View->SetValidation(!lineup->valid(), lineup->error()); }
};

struct LineupStatsMapping : Qel::Mediation::ViewMapping {
  Field<Label> CardsValueSumText{this, "CardsValueSumText"}, CardsAmountText{this, "CardsAmountText"},
      CardsTransferValueText{this, "CardsTransferValueText"};
  Field<Qel::UI::Tooltip::TooltipArea> CardsValueSumTooltip{this, "CardsValueSumTooltip"},
      CardsTransferValueTooltip{this, "CardsTransferValueTooltip"};
  Field<Object> CardsTransferValueHolder{this, "CardsTransferValueHolder"};
  Field<Object> ElevenMarker{this, "ElevenMarker"};  // shown while just enough players are on the pitch
};

class LineupStatsView
    : public Qel::Mediation::Mapped<LineupStatsMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  void Init() override;
  void UpdateLineupInfo(const EditLineup& lineup);

 private:
  Injected<Localizers::ILineupLocalizer> Localizer{this};
};

class LineupStatsMediator : public EditMediator<LineupStatsView> {
  void OnEditLineupChange() override { View->UpdateLineupInfo(*lineup); }
};

struct AutocompleteMapping : Qel::Mediation::ViewMapping {
  Field<Button> AutocompleteButton{this, "AutocompleteButton"};
};

class AutocompleteView
    : public Qel::Mediation::Mapped<AutocompleteMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  // Kept apart from the shared signals, since it only tells the view's own mediator that the
  // button was clicked. The limit chosen afterwards goes out through EditOrCreateSignals.
  Signal<> ShowAutocompleteSignal;

  void Init() override;
  void Offer(bool isOffered) { ui->AutocompleteButton->GetObject().SetActive(isOffered); }
  void ShowAutocompleteSelection(const std::vector<int>& limits);
  // The popup is not a part of this view, so hiding the button would not close it.
  void CloseSelection() { SelectionPopup->Abort(); }

 private:
  Injected<EditOrCreateSignals> Signals{this};
  Injected<Qel::SelectionPopup::ISelectionPopup> SelectionPopup{this};
  Injected<Localizers::ILineupLocalizer> Localizer{this};
};

class AutocompleteMediator : public EditMediator<AutocompleteView> {
  void LineupReady() override;
  // Can change with each edit, so the button comes and goes while the player works.
  void OnEditLineupChange() override { View->Offer(lineup->can_autocomplete()); }
  // Closes an open selection, so that no limit can be chosen for a line-up that has been left.
  void LeaveLineup() override { View->CloseSelection(); }

  Injected<EditOrCreateSignals> Signals{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
};

struct CountdownMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Countdown::CountdownHolder> Countdown{this, "Countdown"};
};

class CountdownView
    : public Qel::Mediation::Mapped<CountdownMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  // Hidden at first; UpdateLineupInfo shows the panel only for a line-up that has a countdown.
  void Init() override { GetObject().SetActive(false); }
  void UpdateLineupInfo(const EditLineup& lineup) {
    GetObject().SetActive(lineup.HasCountdown());
    // The countdown is read only if there is one. The object is switched on before its countdown
    // starts.
    if (lineup.HasCountdown()) ui->Countdown->Init(lineup.countdown);
  }
};

class CountdownMediator : public EditMediator<CountdownView> {
  // Done when the line-up is ready and not at each change, so editing doesn't start the countdown
  // again.
  void LineupReady() override { View->UpdateLineupInfo(*lineup); }
};

}  // namespace Lineups::Views::Edit
