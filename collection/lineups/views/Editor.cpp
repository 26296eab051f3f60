/*
 * Runs one visit to the line-up editor, from opening to leaving. Init connects the signals and
 * begins the visit, Activate asks the controller for a line-up, and the controller's signals then
 * set the flags or end the visit. Label and slot changes raised by the parts are written to the
 * controller's EditLineup. Leaving, deactivation and cleanup meet in EndVisit, which takes effect
 * once.
 */
#include "collection/lineups/views/Editor.h"

#include "framework/queues/Q.h"
#include "framework/sections/viewbased/Transition.h"
#include "framework/ui/UIHelper.h"

namespace Lineups::Views {

using namespace Edit;
using Qel::Queues::Q;

void OpenEditor(Qel::Sections::ISwitcher& switcher, Controllers::IEditOrCreateLineupController& controller,
                Models::EditOrCreatePayload payload) {
  // Init calls BeginVisit again when the screen comes up, so the controller gets two calls for one
  // opening.
  controller.BeginVisit();
  switcher.To(EditorSection, Value::Of(std::move(payload)));
}

void EditOrCreateView::Init() {
  lineupInfo = ui->LineupInfo->AddView<LineupInfoView>();
  ui->Field->AddView<FieldView>();
  ui->ValidationMessage->AddView<ValidationMessageView>();
  ui->Stats->AddView<LineupStatsView>();
  ui->Autocomplete->AddView<AutocompleteView>();
  ui->Countdown->AddView<CountdownView>();
  ui->AddonCards->AddView<AddonCardsView>();
  UIHelper::DetectClick(*ui->ToClassicWorldButton, {lifetime, ToClassicWorldSignal});
  UIHelper::DetectClick(*ui->ToRealityWorldButton, {lifetime, ToRealityWorldSignal});
  ui->CupsReminder->AddView<Tournament::Views::CupsReminder::CupsReminderBoxView>();
  // Starts invisible, because GetInTransition fades the dialog in.
  ui->Dialog->SetAlpha(0);
}

Qel::Queues::Step EditOrCreateView::GetInTransition() {
  // The camera is put in place before the parallel step, so that its move starts from there.
  return Q::Script(CameraMan->SetTo("LineupBefore"), Q::Parallel(CameraMan->FadeTo("LineupCloseup", 0.75f),
                                                                 Transition::Fading.In(*ui->Dialog)));
}

Qel::Queues::Step EditOrCreateView::GetOutTransition() {
  return Q::Parallel(CameraMan->FadeTo("LineupBefore", 0.45f), Transition::Fading.Out(*ui->Dialog));
}

void EditOrCreateView::SetRestricted(bool isRestricted) {
  lineupInfo->OfferCancel(!isRestricted);
  ui->WorldSwitchHolder->SetActive(!isRestricted && GameConfigController->Config().reality()->enabled() &&
                                   !OnboardingController->NeedMainMenuOnboarding());
}

void EditOrCreateView::ShowWorld(bool inReality) {
  ui->ToClassicWorldButton->GetObject().SetActive(inReality);
  ui->ToRealityWorldButton->GetObject().SetActive(!inReality);
}

void EditOrCreateMediator::Init(const Value& data) {
  // Other data leaves the default payload, whose empty LineupUid asks for a new line-up.
  if (const auto* given = data.If<Models::EditOrCreatePayload>()) payload = *given;
  const auto showWorld = [this] { View->ShowWorld(WorldResolver->InReality()); };
  listeners.Register(Signals->Close, this, &EditOrCreateMediator::Leave)
      .Register(Signals->Save, this, &EditOrCreateMediator::Save)
      .Register(Signals->LabelChange,
                [this](const std::string& text) { Controller->EditLineup()->SetLabel(text); })
      .Register(Signals->SlotsChange,
                [this](const Models::Slots& slots) { Controller->EditLineup()->SetSlots(slots); })
      .Register(View->ToClassicWorldSignal, [this] { WorldResolver->ToClassic(); })
      .Register(View->ToRealityWorldSignal, [this] { WorldResolver->ToReality(); })
      .Register(WorldResolver->ChangeSignal, showWorld);
  // EndVisit removes `listeners` but not these, so Leave and OnForceLeave check hasEnded
  // themselves.
  earlyListeners.Register(Controller->LineupsReadySignal, [this] { isReady = true; })
      .Register(Controller->LineupRefusedSignal,
                [this] {
                  // Once a line-up is ready, a refusal leaves the player with the one being
                  // edited.
                  if (!isReady) Leave();
                })
      .Register(Controller->LineupSavedSignal,
                [this] {
                  if (isSaving) Leave();  // else it answers the forced save of the visit before
                })
      .Register(Controller->ForceLeaveSignal, this, &EditOrCreateMediator::OnForceLeave)
      .Register(Controller->ErrorSignal, [this](const std::shared_ptr<Core::Models::Error>& error) {
        // With the flag down again, a forced leave after a failed save makes another attempt.
        isSaving = false;
        ShowError(*Notifier, error);
      });

  Controller->BeginVisit();
  CardBoostContextProvider->Register(Controller->CardBoosts());
  showWorld();
  View->SetRestricted(payload.IsCupLineup);
}

void EditOrCreateMediator::Activate() {
  if (hasEnded) return;
  // A line-up for a cup that arrived during the fade-in goes before the one that the player asked for.
  const auto loaded = Controller->EditLineup();
  // payload.EditLineup serves as a flag here: the line-up that is requested is the one the
  // controller holds.
  if (loaded && (payload.EditLineup || loaded->HasCountdown()))
    return Controller->RequestLineup({.EditLineup = loaded});
  // If the payload came with a line-up but the controller holds none, there is nothing to edit.
  // Otherwise the payload is requested, even if a line-up without a countdown is still loaded.
  payload.EditLineup ? Leave() : Controller->RequestLineup(payload);
}

void EditOrCreateMediator::Save() {
  // Set before the request, because the saved signal is ignored while this is false.
  isSaving = true;
  Controller->RequestSave();
}

void EditOrCreateMediator::OnForceLeave() {
  if (hasEnded) return;
  // A save that is under way already would store a new line-up twice.
  if (isReady && !isSaving) Save();
  // A line-up that was not ready is left without a save or a message. If the save was answered at
  // once, the visit has ended by now and the Leave below does nothing.
  if (isReady && !payload.IsCupLineup)
    Notifier->ShowNotification(Babel->Get("edit_or_create_lineup.force_leave_message"));
  Leave();
}

void EditOrCreateMediator::Leave() {
  if (hasEnded) return;
  // Comes before Back, so that a Deactivate caused by the switch finds the visit already ended.
  EndVisit();
  Switcher->Back();
}

void EditOrCreateMediator::EndVisit() {
  // The exchange sets the flag and reads its old value in one step, so the first caller does the
  // work and later ones return.
  if (std::exchange(hasEnded, true)) return;
  listeners.RemoveAll();
  Controller->EndVisit();
}

void EditOrCreateMediator::Cleanup() {
  EndVisit();
  Controller->CleanUp();
}

}  // namespace Lineups::Views
