/*
 * Fills the achievement popups and stages their course, from those confirmed by a button to pack
 * openings and transient windows that give way to waiting popups. Render puts the achievement into
 * the view, and Appearance returns the step that plays it. For a pack opening Render must come
 * first, because it builds the pack that Appearance hands over.
 */
#include "meta/achievements/AchievementViews.h"

#include "core/config/AppConfig.h"
#include "core/views/popups/PopupMotion.h"
#include "engine/runtime/Runtime.h"
#include "framework/animation/AnimatorCrossFade.h"

namespace Achievements::Views {

using Core::Views::Popups::ClickOn;
using Qel::Queues::Q;

namespace {

constexpr float TweenFastOutDuration = 0.2f, MaxClickDuration = 0.3f;
// Indices of the layers in the pack opening's animator, so they have to match its setup.
constexpr int MainLayer = 0, MainInfoLayer = 1, EffectsLayer = 2;

}  // namespace

void ConfirmedAchievementView::Render(const Achievement& achievement) {
  ui->RewardLabel->SetText(AchievementLocalizer->LevelUpCoinAward(achievement));
  // An award of 0 coins still shows the holder; only a missing one hides it.
  ui->RewardHolder->SetActive(achievement.effect()->coins().has_value());
}

// Runs in sequence: slide in, wait for the button, slide out.
Step ConfirmedAchievementView::Appearance() {
  return Q::Script(Transition::Rising.In(*ui->Dialog, *ui->Backdrop), ClickOn(*ui->ConfirmButton),
                   Transition::Rising.Out(*ui->Dialog, *ui->Backdrop));
}

// The base class fills in the coins. The level comes from the achievement and is 0 if that names
// none.
void LevelUpAchievementView::Render(const Achievement& achievement) {
  ConfirmedAchievementView::Render(achievement);
  ui->NewUserLevel->AddView<Core::Views::Users::UserLevelView>()->Render(
      AchievementLocalizer->NewLevel(achievement), std::string(AppConfig::Achievements::GameModeForLevelUp),
      {});
}

void DivisionAchievementView::Render(const Achievement& achievement) {
  using Type = Models::AchievementType;
  ConfirmedAchievementView::Render(achievement);
  // At most one of the four holders is active, and none for a type that is not about divisions.
  ui->WinnerHolder->SetActive(achievement.type() == Type::DivisionWinner);
  ui->PromotedHolder->SetActive(achievement.type() == Type::DivisionPromoted);
  ui->StayedHolder->SetActive(achievement.type() == Type::DivisionStayed);
  ui->RelegatedHolder->SetActive(achievement.type() == Type::DivisionRelegated);
  ui->UserDivision->AddView<Core::Views::Users::UserDivisionView>()->Render(
      AchievementLocalizer->DivisionIcon(achievement));
}

void ObtrusiveAchievementView::Render(const Achievement& achievement) {
  ui->RenderUnseen(achievement);
  // Starts out transparent, as the transition in Appearance is yet to bring it in.
  ui->Backdrop->SetAlpha(0);
  ui->Cards->SetActiveSelf(achievement.hasAnyCards());
  ui->WithoutCards->SetActive(!achievement.hasAnyCards());
  // The view for the cards is only added when there are some to show.
  if (achievement.hasAnyCards()) ui->Cards->AddView<RewardedCardsView>()->Render(achievement);
}

// A click while the popup slides in counts, too: it closes the popup once that has arrived.
Step ObtrusiveAchievementView::Appearance() {
  const Step in = Q::Script(Q::Yielding(), Q::Delegation(lifetime, [this] { PlaySound(); }),
                            Transition::FromAbove.In(*ui->Achievement, *ui->Backdrop));
  return Q::Script(Q::Parallel(in, ClickOn(*ui->CloseButton)),
                   Transition::FromAbove.Out(*ui->Achievement, *ui->Backdrop));
}

void PackOpeningAchievementView::Render(const Achievement& achievement) {
  ui->Effects->AddView<EffectView>()->Render(achievement);
  const auto effect = achievement.effect();
  // Kept in a field, because the presenter receives it later, when the step from Appearance runs.
  pack = {.PackType = effect->pack_type(), .ClickToOpen = true};
  for (const auto& card : effect->cards())
    pack.Cards.push_back({card->card_id(), card->amount(), card->burned_for()});

  // Ties a step to the first dispatch of a signal. The lambda holds its own copy of the step
  // pointer, which keeps the step alive until then.
  const auto playOnce = [this](Signal<>& signal, const Step& step) {
    signal.AddOnce(lifetime, [step] { step->Play(); });
  };
  playOnce(PackOpeningSignals->OpenPackSignal,
           Q::Script(Q::Timeout(ui->MainInfoOutTimeout), Clip("MainInfo_Out", MainInfoLayer)));
  playOnce(PackOpeningSignals->PackOpenedSignal, Clip("Effects_In", EffectsLayer));
  playOnce(PackOpeningSignals->ContinueSignal, Clip("Out", MainLayer));
}

Step PackOpeningAchievementView::Appearance() {
  // This task ends when the presenter's result arrives and calls done. The "In" clip runs beside
  // it after its own timeout, so neither waits for the other to start.
  const Step opening = Q::Task(lifetime, [this](auto done) {
    PlaySound();
    PackOpeningPresenter->ReceivePack(pack, PackOpening::VerticalPositions::Positions::Bottom)
        .Then(lifetime, done);
    // Moves in front of the pack's popup, which may have been created after this.
    GetObject().SetSiblingIndex(std::numeric_limits<int>::max());
  });
  return Q::Parallel(opening, Q::Script(Q::Timeout(ui->AllInTimeout), Clip("In", MainLayer)));
}

Step PackOpeningAchievementView::Clip(const char* state, int layer) const {
  return std::make_shared<Qel::Animation::AnimatorCrossFade>(&*ui->Animator, state, 0, layer, false);
}

Step TransientAchievementView::Appearance() {
  // With a popup already waiting the window is skipped: an empty script has nothing to play.
  if (PopupQueue->KeepsPlayerWaiting()) return Q::Script();
  return Q::Script(Q::Yielding(), Q::Task(lifetime, [this](auto done) {
                     // Stored so that the task can be completed later; until done is called, the
                     // step stays open.
                     finish = done;
                     PlaySound();
                     TransientUpperWindowView::Present();
                   }));
}

void TransientAchievementView::OnPointerDown(const PointerEvent& event) {
  // Unscaled time keeps the length of a tap independent of a slowed or paused game clock.
  pressTime = Runtime::Current().clock.UnscaledTime();
  TransientUpperWindowView::OnPointerDown(event);
}

void TransientAchievementView::OnPointerUp(const PointerEvent& event) {
  // A press of 0.2 seconds closes the window, while one of 0.3 or more is left to the base class.
  const bool isTap = Runtime::Current().clock.UnscaledTime() - pressTime < MaxClickDuration;
  isTap ? Close() : TransientUpperWindowView::OnPointerUp(event);
}

// Gives way as soon as a popup is waiting, even if the window is already on show. This may call
// Close in frame after frame, which Close allows for.
void TransientAchievementView::Update() {
  if (!PopupQueue->KeepsPlayerWaiting()) return;
  ui->Cover->SetActive(true);
  Close();
}

void TransientAchievementView::Close() {
  // The exchange returns the old flag, so the base class closes only once however often this is
  // called. The flag is set before that call, so OutDuration already sees it.
  if (!std::exchange(isDismissed, true)) TransientUpperWindowView::Close();
}

// A window dismissed by a tap or a waiting popup leaves in 0.2 seconds; otherwise the usual
// duration applies.
float TransientAchievementView::OutDuration() const {
  return isDismissed ? TweenFastOutDuration : TransientUpperWindowView::OutDuration();
}

}  // namespace Achievements::Views
