/*
 * Shows one step of a tour and keeps its dialog and arrow in line with an element of the scene.
 * `Render` lets go of the former target and fills the dialog; `Update` then looks for the new
 * target, unlocks its button, and places dialog and arrow anew at each call. The positions are
 * reckoned in the local units of the full-size container. Clicks on the dialog's buttons and on
 * the target leave as signals, and whoever listens decides on the next step.
 */
#include "meta/onboarding/OnboardingStepView.h"

#include <algorithm>
#include <numbers>

#include "engine/scene/Scene.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/Pointer.h"
#include "framework/ui/UIHelper.h"

namespace Onboarding::Views {

namespace {

Vector2 AnchorFor(Gravity gravity, const OnboardingStepMapping& ui) {
  return gravity == Gravity::Top      ? ui.AnchorWhenTop
         : gravity == Gravity::Right  ? ui.AnchorWhenRight
         : gravity == Gravity::Bottom ? ui.AnchorWhenBottom
         : gravity == Gravity::Left   ? ui.AnchorWhenLeft
                                      : ui.AnchorWhenCentered;
}

// A negative `by` shrinks: 1000 x 600 grown by (-100, -50) becomes 800 x 500, with its corner
// moved by (100, 50).
Rect Grown(const Rect& rect, Vector2 by) {
  return {rect.x - by.x, rect.y - by.y, rect.width + 2 * by.x, rect.height + 2 * by.y};
}

// The part of an element that lies within a container, in the container's units.
Rect PartWithin(const Transform& element, const Transform& container) {
  const auto corners = element.WorldCorners();
  const Vector3 low = container.ToLocal(corners[0]), high = container.ToLocal(corners[2]);
  const Rect room = container.LocalRect();
  const float left = std::max(low.x, room.x), bottom = std::max(low.y, room.y);
  // Limited to 0, so that an element outside of the container gets an empty part and not a
  // negative size.
  return {left, bottom, std::max(0.f, std::min(high.x, room.Right()) - left),
          std::max(0.f, std::min(high.y, room.Top()) - bottom)};
}

// The nearest point within `room` and outside of `taken`, or else only within `room`.
Vector2 StepAside(Vector2 wanted, const Rect& taken, const Rect& room) {
  // If the dialog is larger than the screen, `room` has a negative size. The outer `std::max` then
  // lets the left and lower edges win, where `std::clamp` would be undefined.
  wanted = {std::max(room.x, std::min(wanted.x, room.Right())),
            std::max(room.y, std::min(wanted.y, room.Top()))};
  if (!taken.Contains(wanted)) return wanted;
  std::optional<Vector2> best;
  // Tries the way straight to each edge of `taken`. If that spans 300 to 700 across and 200 to 400
  // upwards, (350, 300) is 50 from the left edge, 350 from the right and 100 from the others, so
  // it moves to (300, 300), if `room` contains that.
  for (const Vector2 place : {Vector2{taken.x, wanted.y}, Vector2{taken.Right(), wanted.y},
                              Vector2{wanted.x, taken.y}, Vector2{wanted.x, taken.Top()}}) {
    if (room.Contains(place) && (!best || (place - wanted).Length() < (*best - wanted).Length()))
      best = place;
  }
  return best.value_or(wanted);
}

// From a point towards the middle of a rectangle, as far as its edge.
Vector2 WayTo(const Rect& rect, Vector2 from) {
  const Vector2 way = rect.Centre() - from;
  const auto shareInside = [](float side, float distance) {
    return std::abs(distance) > side / 2 ? side / 2 / std::abs(distance) : 1;
  };
  // The smaller share belongs to the side that the line crosses. For a rectangle 200 wide whose
  // middle lies 400 to the right at the same height, the shares are 0.25 and 1, which leaves a way
  // of 300. From a point inside, both are 1 and the way is zero.
  return way * (1 - std::min(shareInside(rect.width, way.x), shareInside(rect.height, way.y)));
}

}  // namespace

OnboardingTargetable* OnboardingTargetable::Find(const std::string& target) {
  // Without this, a step that has no target would match a marker whose own name is empty.
  if (target.empty()) return nullptr;
  for (auto* marker : Scene::Current().FindAll<OnboardingTargetable>())
    if (*marker->Target == target) return marker;
  return nullptr;
}

void OnboardingStepView::PostConstruct() {
  pop.emplace(*ui->Dialog);
  ui->Backdrop->SetActive(false);
  UIHelper::DetectClick(*ui->SkipButton, {lifetime, SkipSignal});
  UIHelper::DetectClick(*ui->ContinueButton, {lifetime, ContinueSignal});
}

void OnboardingStepView::Render(std::optional<StepInfo> step) {
  // Also forgets the last search, so the new step's target is looked for even if the scene hasn't
  // changed since.
  DetachTarget();
  currentStep = step;
  // Set here and not in `Fill`, which is skipped without a step: the buttons have to stop reacting
  // when the dialog goes out, too.
  ui->SkipButton->SetInteractable(step && step->WithSkip);
  ui->ContinueButton->SetInteractable(step && step->WithContinue);
  ui->Backdrop->SetActive(step && step->WithContinue);
  if (step) Fill(*step);
  pop->Set(step.has_value());
}

void OnboardingStepView::Fill(const StepInfo& step) const {
  Transform& dialog = ui->Dialog->GetTransform();
  const Vector2 anchor = AnchorFor(step.Gravity, *ui);
  const bool isAside = step.Gravity == Gravity::Left || step.Gravity == Gravity::Right;
  // With both anchors on one point, the position is an offset from it. Zero is where a dialog
  // without a target stays; `PointAtTarget` sets another one.
  dialog.SetAnchors(anchor, anchor);
  dialog.SetAnchoredPosition({});
  dialog.SetWidth(isAside ? ui->WidthWhenASide : ui->WidthWhenCentered);

  const auto write = [](Label& label, const std::string& text) {
    label.SetText(text);
    label.GetObject().SetActive(!text.empty());
  };
  write(*ui->TitleLabel, step.Title);
  write(*ui->InstructionLabel, step.Instruction);
  write(*ui->HintLabel, step.Hint);
  ui->ActionsHolder->SetActive(step.WithSkip || step.WithContinue);
  ui->SkipButton->GetObject().SetActive(step.WithSkip);
  ui->ContinueButton->GetObject().SetActive(step.WithContinue);
  // Stays hidden until `AttachTarget` has found something to point at.
  ui->Arrow->SetActive(false);
}

void OnboardingStepView::Update() {
  if (!currentStep) return;
  if (!target) AttachTarget();
  // Checked again after the search, so that a target found just now is pointed at in the same
  // update, before the arrow can be seen in its old place.
  if (target) PointAtTarget();
  FollowPointer();
}

// The target may be created after the step has begun, when the server has answered.
void OnboardingStepView::AttachTarget() {
  const std::uint64_t tree = GetObject().GetScene().TreeVersion();
  // Stores the present version and leaves if the last search saw the same one, as it would find
  // nothing new. A step's first search isn't skipped, because `DetachTarget` has emptied the
  // stored version.
  if (std::exchange(searchedTree, tree) == tree) return;
  target = OnboardingTargetable::Find(currentStep->Target);
  ui->Arrow->SetActive(static_cast<bool>(target));
  if (!target || !target->Button) return;
  target->Button->SetInteractable(true);
  target->Button->Clicked.AddListener(lifetime, this, &OnboardingStepView::OnTargetClicked);
  // With a continue button the backdrop keeps the target from being pressed, so the keyboard's
  // focus isn't led there.
  if (!currentStep->WithContinue)
    Runtime::Current().System<KeyboardFocus>().Lead(target->Button->GetObject());
}

void OnboardingStepView::DetachTarget() {
  if (target && target->Button) {
    // The listener's lifetime is that of the view, which outlasts the step. Left in place, it
    // would report clicks on a former target as clicks on the present one.
    target->Button->Clicked.RemoveListener(this, &OnboardingStepView::OnTargetClicked);
    target->Button->SetInteractable(false);
  }
  target = nullptr;
  searchedTree.reset();
}

// Gravity alone would put the dialog on top of its target on some shapes of screen, and far away on others.
void OnboardingStepView::PointAtTarget() const {
  const Transform& container = ui->FullSizeContainer->transform;
  Transform &dialog = ui->Dialog->GetTransform(), &arrow = ui->Arrow->transform;
  const Rect screen = container.LocalRect(), aim = PartWithin(target->GetTransform(), container);
  const Vector2 half = dialog.Size() / 2, gap{ui->RoomForArrow, ui->RoomForArrow};

  // The dialog's resting place: on a screen of 2000 x 1000 with its corner at (-1000, -500), the
  // anchor (0.5, 0.3) gives (0, -200).
  const Vector2 anchor = screen.Corner() + screen.Size() * dialog.AnchorMin();
  const Vector2 distance = WayTo(aim, anchor);
  // Moves only as far as the arrow would be too long: with a limit of 640, a distance of 1000
  // moves the dialog by 360 and one of 500 not at all. At distance 0 the quotient is infinite, is
  // cut to 1, and the dialog stays.
  const Vector2 wanted = anchor + distance * (1 - std::min(1.f, ui->LongestArrow / distance.Length()));
  // Reduces the dialog to its middle: the target grows by half the dialog and the gap, and the
  // screen shrinks by half the dialog. A point that suits both keeps the whole dialog on the
  // screen and clear of its target.
  const Vector2 place = StepAside(wanted, Grown(aim, half + gap), Grown(screen, -half));
  dialog.SetAnchoredPosition(place - anchor);

  // Measured again from the final place, since the dialog may have moved or stepped aside.
  const Vector2 way = WayTo(aim, place);
  arrow.SetHeight(way.Length());
  // An arrow that isn't turned points down, hence the 90: for a target straight to the right
  // `std::atan2` gives 0, and a quarter turn swings the arrow from down to right.
  arrow.SetLocalEulerAngles({0, 0, std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float> + 90});
}

// A dialog without buttons lets clicks through.
void OnboardingStepView::FollowPointer() {
  if (currentStep->WithSkip || currentStep->WithContinue) return ui->Everything->SetAlpha(1);
  if (Runtime::Current().System<Pointer>().Touch()) return pop->Out(true);
  // Brings the dialog back after the touch. The check keeps the motion from being started again at
  // each update.
  if (!pop->IsIn()) pop->In(true);
}

}  // namespace Onboarding::Views
