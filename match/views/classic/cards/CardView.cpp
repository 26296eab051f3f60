/*
 * Shows a player's card on the pitch and turns gestures on it into game actions. Render takes
 * store, card and slot from the state, picks the motion, leaves the movement to MovingCard and
 * opens the details box while the card is lifted. Gestures run the other way: MovingCard asks
 * ActionFor and dispatches what it returns, and the card moves at the next Render. So a Render has
 * to come before any gesture can have an effect. The pool uses the data of the last Render to
 * recognise a released view.
 */
#include "match/views/classic/cards/CardView.h"

#include "engine/animation/Tweens.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"

namespace Match::Views::Classic::Cards {

namespace Game = Actions::Game;

// The numbers are the least and greatest height, the lower and upper share of the screen, and the
// tilt. On a phone a lifted card stays between 23% and 40% of the screen's height.
CardView::CardView()
    : Mapped({.FocusOnPhone = {1.05f, 1.15f, 0.23f, 0.4f, -28},
              .FocusOnTablet = {0.6f, 0.9f, 0.15f, 1, -28},
              .FollowingHeight = 0.5f}) {}

void CardView::PostConstruct() {
  comboIndicatorView = ui->ComboIndicator->AddView<ComboIndicatorView>();
  revealedView = ui->RevealedIndicator->AddView<RevealedView>();
  detailsView = ui->Details->AddView<DetailsView>();
  MovingCard::PostConstruct();
}

void CardView::Render(Stores::GameStore& from, Stores::CardInfoPtr shown, Transform& target,
                      std::optional<int> number) {
  // In the order of `CardState`.
  constexpr Motion Motions[] = {Motion::OnSlot,    Motion::Hovered, Motion::Available, Motion::Focusing,
                                Motion::Following, Motion::Snapped, Motion::Hidden,    Motion::Selectable};
  store = &from;
  card = std::move(shown);
  playerUid = from.State().Player.Uid;
  slot = number;

  // This comes before the lines below, because IsInHand, CurrentMotion and IsHeldByKeys answer for
  // the new motion only after it.
  Move(Motions[static_cast<int>(card->State)], target);
  comboIndicatorView->Render(*card);
  revealedView->Render(*card);
  cardView->Render(card->Image, *card->RenderInfo, card->Boost.get());
  ui->DefaultPicture->SetActive(!card->Image);
  cardView->ShowPitchFace(slot && !IsInHand());
  ShowDetails(CurrentMotion() == Motion::Focusing || IsHeldByKeys());
}

void CardView::ShowDetails(bool shows) {
  constexpr float NoRoomAbove = 0.55f;  // from this share of the screen's height on
  CanvasGroup& box = *ui->Details->Box;
  // Without a change nothing is rendered or faded again, although Render comes with each new
  // state.
  if (shows == box.GetObject().ActiveSelf()) return;
  Tweens::Stop(Ref(&box));
  box.GetObject().SetActive(shows);
  if (!shows) return;
  ui->CardAnimatorController->CancelAnimation();
  // With the pointer at 0.4 of the height the box goes to the top position, at 0.6 to the bottom
  // one. On a phone the share ends at 0.4, so only keys lead to the bottom there.
  detailsView->Render(*card, slot);
  // Above a card that is held by keys, the frame of the focus would cover the goal.
  box.GetTransform().SetAnchoredPosition(
      FocusY() < NoRoomAbove && !IsHeldByKeys() ? ui->DetailsPositionTop : ui->DetailsPositionBottom);
  box.SetAlpha(0);
  Tweens::Fade(box, 1, 0.1f);
}

// Beside the outermost cards the box would reach beyond a narrow screen.
void CardView::LateUpdate() {
  if (!ui->Details->GetObject().ActiveSelf()) return;
  Transform& box = ui->Details->GetTransform();
  const auto corners = box.WorldCorners();
  const float left = Camera::Main()->WorldToScreen(corners[0]).x,
              right = Camera::Main()->WorldToScreen(corners[3]).x;
  const float unitsPerPixel = box.Width() * box.LocalScale().x / (right - left);
  const float width = static_cast<float>(Runtime::Current().System<Screen>().Width()), margin = width / 64;
  const Vector2 place = box.AnchoredPosition();
  // Both limits are offsets of the box, hence the present offset in them. On a screen 1280 wide
  // the margin is 20. If the right edge is at 1300 with one unit per pixel and offset 0, `most` is
  // -40 and the box moves there. If both sides can't fit, the left one wins.
  const float least = place.x + (margin - left) * unitsPerPixel,
              most = place.x + (width - margin - right) * unitsPerPixel;
  box.SetAnchoredPosition({std::max(least, std::min(0.0f, most)), place.y});
}

bool CardView::IsFor(const Stores::PlayerInfo& player, const Stores::CardInfo& other) const {
  // Releasing a view leaves `card` and `playerUid` as they are, which is how the pool finds it
  // again.
  return card && playerUid == player.Uid && card->IsFor(other);
}

void CardView::OnEnterMakePickOnYourField() {
  // The first call uses up the highlight, even if the card is hidden or it is the other player's.
  // The test for an active object comes first because a released view has no store.
  if (std::exchange(firstTurnHighlightDone, true)) return;
  if (GetObject().ActiveSelf() && store->State().IsMe) ui->CardAnimatorController->AnimateHighlight();
}

std::optional<MovingCard::Action> CardView::ActionFor(Gesture gesture, IDropZone* zone) const {
  if (!slot) return {};
  if (gesture == Gesture::Focus) return Game::FocusCard{*slot};
  if (gesture == Gesture::Follow) return Game::FollowCard{*slot};
  if (gesture == Gesture::Return) return Game::ReturnCard{*slot};
  // Snapping and dropping need a zone for slots that is free for this one; a null zone fails the
  // cast too. MovingCard also calls this just to probe zones, so it must not change anything.
  const auto* forSlots = dynamic_cast<ISlotDropZone*>(zone);
  if (!forSlots || !forSlots->IsFreeFor(*slot)) return {};
  return gesture == Gesture::Snap ? forSlots->Snap(*slot) : forSlots->Drop(*slot);
}

void CardView::OnPointerClick(const PointerEvent&) {
  if (CurrentMotion() == Motion::Selectable && slot) store->Dispatch(Game::SelectCard{*slot});
}

void CardView::OnKey(const KeyEvent& event) {
  if (CurrentMotion() == Motion::Selectable && event.key == Key::Return) return OnPointerClick({});
  MovingCard::OnKey(event);
}

CardViewPool::CardViewPool(Object& parent, std::shared_ptr<Template> prefab)
    : Pool([parent = Ref(&parent), prefab] { return Template::Copy(prefab, &*parent).Add<CardView>(); },
           [](Ref<CardView> view) { view->GetObject().Destroy(); }, 0) {}

Ref<CardView> CardViewPool::GetFor(const Stores::PlayerInfo& player, const Stores::CardInfo& card) {
  // A view that is already acquired isn't found here; that is what Find is for.
  const Ref<CardView> view = released.Find([&](const auto& one) { return one->IsFor(player, card); });
  if (!view) return Acquire();
  released.Remove(view);
  acquired.Add(view);
  return view;
}

Ref<CardView> CardViewPool::Find(const Stores::PlayerInfo& player, const Stores::CardInfo& card) const {
  return acquired.Find([&](const auto& one) { return one->IsFor(player, card); });
}

}  // namespace Match::Views::Classic::Cards
