/*
 * Turns presses on a card's picture into calls to the overlay or the lightbox. UpdateOverlay
 * gathers the public fields into one info, lets Locate add the place on the screen and passes it
 * to Show; derived classes replace these steps. In the base class exploring shows the details, and
 * its end or a tap hides them, while the persistent holder ignores exploring and opens on a tap.
 * Without a card nothing opens. What the chained setters store is copied at the next Show.
 */
#include "cards/shared/behaviours/OverlayHolders.h"

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"

namespace Shared::Behaviours {

using namespace Services::Overlay;

void CardOverlayHolder::PostConstruct() {
  UIHelper::DetectExplore(GetObject(), {lifetime, [this](bool isExploring) { OnExplore(isExploring); }},
                          {lifetime, [this] {
                             // A picture without a card makes no sound and does nothing.
                             if (!Card) return;
                             Sound->Effect().Play(Utils::Sound::Effect::Click);
                             OnAction();
                           }});
}

void CardOverlayHolder::Reset() {
  Card = nullptr;
  CombosWithAvailability.Clear();
  UserUid.clear();
  CardBoost = nullptr;
  SlotForBonus.reset();
  Hide();
}

void CardOverlayHolder::Hide() {
  if (Overlay) Overlay->Hide();
}

void CardOverlayHolder::UpdateOverlay(bool isShown) {
  // Hiding comes before the test for a card, so it also works once the card has been taken away.
  if (!isShown) return Hide();
  if (!Card) return;
  CardOverlayInfo info{Card, CombosWithAvailability, UserUid,
                       CardBoost ? CardBoost : CardBoostResolver->ResolveCardBoost(UserUid, Card.get())};
  info.SlotForBonus = SlotForBonus;
  Locate(info);
  Show(info);
}

void EngineUICardOverlayHolder::Locate(CardOverlayInfo& info) const {
  const Transform& transform = GetTransform();
  const auto* canvas = GetInParents<Canvas>();
  info.ScreenPoint = WorldToScreen(transform.Position(), canvas ? canvas->WorldCamera() : nullptr);
  // The point above is that of the pivot, and this leads from there to the centre. A size of 200
  // by 300 with its pivot at (0, 1) gives (100, -150).
  info.LocalPositionAdjust = transform.SizeDelta() * (Vector2{0.5f, 0.5f} - transform.Pivot());
}

// Sets the point alone: a 3D card's position is used without a correction for a pivot.
void ThreeDCardOverlayHolder::Locate(CardOverlayInfo& info) const {
  const Camera* camera = Qel::UI::ViewHelper::FindCameraForLayer(GetObject().layer);
  info.ScreenPoint = camera ? Vector2(camera->WorldToScreen(GetTransform().Position())) : Vector2{0.5f, 0.5f};
}

PersistentCardOverlayHolder& PersistentCardOverlayHolder::WithBurnAction(int burnValue, Callback<> onBurn,
                                                                         bool canBurn,
                                                                         std::string canNotBurnReason) {
  // Actions add up in the order of the calls. A view that uses the holder again has to call
  // ResetActions first, or the old ones stay.
  lightboxActions.emplace_back(
      BurnAction{burnValue, std::move(onBurn), canBurn, std::move(canNotBurnReason)});
  return *this;
}

PersistentCardOverlayHolder& PersistentCardOverlayHolder::WithSwapAction(Callback<> onSwap) {
  lightboxActions.emplace_back(SwapAction{std::move(onSwap)});
  return *this;
}

PersistentCardOverlayHolder& PersistentCardOverlayHolder::ResetActions() {
  lightboxActions.clear();
  return *this;
}

PersistentCardOverlayHolder& PersistentCardOverlayHolder::WithPagination(Callback<> onPrevious,
                                                                         Callback<> onNext) {
  // Replaces both callbacks together. An empty one means that there is no card in that direction,
  // as HasPrevious and HasNext tell.
  pagination = {std::move(onPrevious), std::move(onNext)};
  return *this;
}

PersistentCardOverlayHolder& PersistentCardOverlayHolder::NoPagination() {
  pagination.reset();
  return *this;
}

PersistentCardOverlayHolder& PersistentCardOverlayHolder::WithOwnedAmount(int amount) {
  ownedAmount = amount;
  return *this;
}

void PersistentCardOverlayHolder::Reset() {
  // The base calls the virtual Hide, so this closes the lightbox and not the floating overlay.
  CardOverlayHolder::Reset();
  ResetActions().WithOwnedAmount(0);
}

void PersistentCardOverlayHolder::Show(const CardOverlayInfo& info) {
  // The values must follow the order of the fields in LightboxOverlayInfo, after the base part.
  LightboxOverlayInfo whole{info, ownedAmount, pagination, lightboxActions, this};
  // Clears the slot in the copy alone, so the lightbox gets none and the caller's info keeps its
  // own.
  whole.SlotForBonus.reset();
  LightboxOverlay->Show(whole);
}

void PersistentCardOverlayHolder::Hide() {
  if (LightboxOverlay) LightboxOverlay->Hide();
}

void PersistentCardOverlayHolder::CloseOwn() {
  // Passes the same pointer that Show stored as the opener, by which holders are told apart.
  if (LightboxOverlay) LightboxOverlay->HideIfOpenedBy(this);
}

}  // namespace Shared::Behaviours
