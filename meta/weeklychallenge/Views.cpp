/*
 * Draws the weekly challenge in the box and in the popup, both from the same ChallengeInfo. The
 * mediators listen for a new state and pass the model to their views, which hand it on to the
 * smaller views for decoration, progress and reward. Init adds those smaller views, so it has to
 * run before the first Render or Show. The presenter decides whether a popup is opened or the
 * present one is refreshed.
 */
#include "framework/ui/EngineFactory.h"
#include "framework/ui/UIHelper.h"
#include "meta/weeklychallenge/WeeklyChallengeBox.h"

namespace WeeklyChallenge::Views {

using namespace Models;

// This must happen before the first Render, which replaces the picture.
void ProgressStepView::PostConstruct() { emptySprite = ui->ProgressImage->GetPicture(); }

void ProgressStepView::Render(std::optional<ProgressStepState> state) {
  GetObject().SetActive(state.has_value());
  // A missing state equals neither Full nor Fail, so a hidden step goes back to the empty picture.
  ui->ProgressImage->SetPicture(state == ProgressStepState::Full   ? ui->FullSprite.Get()
                                : state == ProgressStepState::Fail ? ui->FailSprite.Get()
                                                                   : emptySprite);
}

void ProgressView::PostConstruct() {
  // The steps start hidden, so the layout's whole row doesn't show before there is a challenge.
  for (const auto& step : ui->ProgressSteps)
    steps.emplace_back(step->AddView<ProgressStepView>())->Render({});
}

void ProgressView::Render(const ChallengeInfo& challenge) {
  const auto objectives = challenge.objectives();
  // Once the challenge can't be fulfilled any more, the open objectives count as failed; those
  // already done stay full.
  const auto notDone = challenge.can_be_fulfilled() ? ProgressStepState::Empty : ProgressStepState::Fail;
  // With 7 steps, 5 objectives and 2 of them fulfilled, steps 0 and 1 are full, 2 to 4 are empty
  // or failed, and 5 and 6 are hidden. Objectives beyond the number of steps are not drawn.
  for (int i = 0; i < std::ssize(steps); ++i) {
    const auto state = i < objectives->fulfilled() ? ProgressStepState::Full : notDone;
    steps[i]->Render(i < objectives->total() ? std::optional(state) : std::nullopt);
  }
  if (const auto& text = ui->ProgressText)
    text->SetText(challenge.isValidChallenge() ? Localizer->ProgressLabel(challenge) : "");
}

void WeeklyChallengeBoxView::Init() {
  UIHelper::DetectClick(*ui->ShowPopupButton, {lifetime, BoxSignals->ShowWeeklyChallengePopup});
  progressView = ui->Progress->AddView<ProgressView>();
}

void WeeklyChallengeBoxView::Render(const ChallengeInfo& challenge) {
  // The box disappears by itself when an update brings no objectives.
  GetObject().SetActive(challenge.isValidChallenge());
  progressView->Render(challenge);
}

void WeeklyChallengeBoxMediator::Init() {
  earlyListeners
      .Register(WeeklyChallengeController->StateChangedSignal, this, &WeeklyChallengeBoxMediator::Render)
      .Register(BoxSignals->ShowWeeklyChallengePopup, [this] { PopupPresenter->Show(); });
}

void DecorationView::Render(const ChallengeInfo& challenge) {
  const bool isHeadToHead = challenge.relevant_for() == RelevantGameMode::HeadToHead;
  const bool isClassic = challenge.relevant_for() == RelevantGameMode::Classic;
  // A mode that is missing or unknown gets the generic picture.
  ui->GameModeImage->SetPicture(isHeadToHead ? ui->ModeHeadToHead
                                : isClassic  ? ui->ModeClassic
                                             : ui->ModeGeneric);

  // Each type has one picture for head to head and one for the other modes, generic included.
  // Match events look the same in both, so they name one field twice.
  const struct {
    std::string_view type;
    const Field<Picture>&headToHead, &other;
  } pictures[] = {
      {ChallengeType::MatchEvents, ui->TypeMatchEvents, ui->TypeMatchEvents},
      {ChallengeType::AscendLevels, ui->TypeAscendLevelsH2H, ui->TypeAscendLevelsClassic},
      {ChallengeType::WinMatchesAi, ui->TypeWinMatchesAiH2H, ui->TypeWinMatchesAiClassic},
      {ChallengeType::WinMatches1vs1, ui->TypeWinMatches1vs1H2H, ui->TypeWinMatches1vs1Classic},
      {ChallengeType::ChallengeFriends, ui->TypeChallengeFriendsH2H, ui->TypeChallengeFriendsClassic},
  };
  for (const auto& [type, headToHead, other] : pictures)
    if (type == challenge.type())
      return ui->ChallengeTypeImage->SetPicture(isHeadToHead ? headToHead : other);
  // Reached for unlock_cards, which the table leaves out, and for a type that is empty or unknown.
  ui->ChallengeTypeImage->SetPicture(ui->TypeUnlockCards);
}

void RewardView::Render(const ChallengeInfo& challenge) {
  // The base class draws the reward itself, and this class adds the label. A challenge without a
  // reward passes the empty one, so there is an object to show in that case too.
  Show(*challenge.reward());
  ui->RewardLabel->SetText(Localizer->RewardLabel(challenge));
}

void WeeklyChallengePopupView::Init() {
  decorationView = ui->Decoration->AddView<DecorationView>();
  progressView = ui->Progress->AddView<ProgressView>();
  rewardView = ui->Reward->AddView<RewardView>();
  // A click beside the popup closes it just like the close button.
  for (const auto* button : {&ui->BackdropButton, &ui->CloseButton})
    UIHelper::DetectClick(**button, {lifetime, HideSignal});
  motion.Init(*ui->Popup, *ui->Backdrop);
}

void WeeklyChallengePopupView::Show(const ChallengeInfo& challenge) {
  // A beat or a new state can still come in while the popup closes, and must not bring it back.
  if (IsHiding()) return;
  // The challenge may end while its popup is open; the next refresh then closes it.
  if (!challenge.isValidChallenge()) return Hide();
  motion.Show();
  ui->TimeLeftLabel->SetText(Localizer->TimeLeftLabel(challenge));
  // The time left doesn't matter once the challenge is fulfilled.
  ui->TimeLeftLabel->GetObject().SetActive(!challenge.fulfilled());
  ui->ChallengeTitle->SetText(challenge.title());
  ui->ChallengeDescription->SetText(challenge.description());
  // The two groups follow separate flags from the server, so neither is derived from the other.
  for (const auto& indicator : ui->FailedIndicators) indicator->SetActive(!challenge.can_be_fulfilled());
  for (const auto& indicator : ui->FulfilledIndicators) indicator->SetActive(challenge.fulfilled());
  decorationView->Render(challenge);
  progressView->Render(challenge);
  rewardView->Render(challenge);
}

void WeeklyChallengePopupMediator::OnRegister() {
  listeners.Register(View->HideSignal, [this] { View->Hide(); })
      .Register(WeeklyChallengeController->StateChangedSignal, this, &WeeklyChallengePopupMediator::Refresh)
      .Register(SomeSecondsBeat->BeatSignal(), this, &WeeklyChallengePopupMediator::Refresh)
      .AddAll();
  View->Init();
}

// A popup that is closing can't show the new state, so another one opens.
void WeeklyChallengePopupPresenter::Show() {
  // The new popup goes into view before Show is called, so the next call finds it and refreshes it
  // instead of opening another.
  if (!view || view->IsHiding())
    view = &Qel::UI::EngineFactory::Create<WeeklyChallengePopupView>(
        "WeeklyChallenge/Popup/WeeklyChallengePopup");
  view->Show(WeeklyChallengeController->ChallengeInfo());
}

}  // namespace WeeklyChallenge::Views
