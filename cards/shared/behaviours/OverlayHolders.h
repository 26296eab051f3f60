#pragma once

#include "cards/shared/services/Overlays.h"
#include "cards/sound/SoundManager.h"
#include "core/services/CardBoostResolver.h"

// Components on a card's picture that open the card's details. The view that owns the picture sets the card. A tap
// makes the sound of a button, also where other code reacts to it.
namespace Shared::Behaviours {

class CardOverlayHolder : public Qel::Mediation::View {
 public:
  Services::Overlay::CardPointer Card;
  Views::Combos CombosWithAvailability;
  std::string UserUid;
  Services::Overlay::BoostPointer CardBoost;  // null: looked up when the details are shown
  std::optional<int> SlotForBonus;

  virtual void Reset();  // forgets the card, and hides
  void PostConstruct() override;
  void UpdateOverlay(bool isShown);  // also for a view that takes the picture's presses

 protected:
  virtual void OnExplore(bool isExploring) { UpdateOverlay(isExploring); }
  virtual void OnAction() { UpdateOverlay(false); }
  virtual void Show(const Services::Overlay::CardOverlayInfo& info) { Overlay->Show(info); }
  virtual void Hide();
  virtual void Locate(Services::Overlay::CardOverlayInfo& info) const = 0;

 private:
  Injected<Services::Overlay::ICardOverlay> Overlay{this};
  Injected<Core::Services::ICardBoostResolver> CardBoostResolver{this};
  Injected<Utils::Sound::ISoundManager> Sound{this};
};

// Held down, a flat card shows the overlay.
class EngineUICardOverlayHolder : public CardOverlayHolder {
  void Locate(Services::Overlay::CardOverlayInfo& info) const override;
};

// The same in the 3D scene.
class ThreeDCardOverlayHolder : public CardOverlayHolder {
  void Locate(Services::Overlay::CardOverlayInfo& info) const override;
};

// Tapped, a flat card opens the lightbox, with what the `With…` operations have added.
class PersistentCardOverlayHolder : public EngineUICardOverlayHolder {
 public:
  PersistentCardOverlayHolder& WithBurnAction(int burnValue, Callback<> onBurn, bool canBurn,
                                              std::string canNotBurnReason);
  PersistentCardOverlayHolder& WithSwapAction(Callback<> onSwap);
  PersistentCardOverlayHolder& ResetActions();
  PersistentCardOverlayHolder& WithPagination(Callback<> onPrevious, Callback<> onNext);
  PersistentCardOverlayHolder& NoPagination();
  PersistentCardOverlayHolder& WithOwnedAmount(int amount);

  void Open() { UpdateOverlay(true); }
  void CloseOwn();  // hides the lightbox if this holder has opened it
  void Reset() override;

 private:
  void OnExplore(bool) override {}
  void OnAction() override { Open(); }
  void Show(const Services::Overlay::CardOverlayInfo& info) override;
  void Hide() override;

  Injected<Services::Overlay::ILightboxOverlay> LightboxOverlay{this};
  std::vector<Services::Overlay::ILightboxAction> lightboxActions;
  std::optional<Services::Overlay::LightboxPagination> pagination;
  int ownedAmount = 0;
};

}  // namespace Shared::Behaviours
