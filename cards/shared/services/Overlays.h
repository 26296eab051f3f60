#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "base/signals/Callback.h"
#include "cards/shared/views/ComboCards.h"

// The two ways to look closely at a card: held down it shows the floating overlay, tapped the lightbox.
namespace Shared::Services {

class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual Signal<>& CardBurnedSignal() = 0;
};

namespace Overlay {

using CardPointer = std::shared_ptr<const Core::Models::Card>;
using BoostPointer = std::shared_ptr<const Core::Models::CardBoost>;

struct CardOverlayInfo {
  CardPointer Card;
  Views::Combos CombosWithAvailability;
  std::string HolderUserUid;  // empty: the own player
  BoostPointer CardBoost;
  Vector2 ScreenPoint;          // where the card is
  Vector2 LocalPositionAdjust;  // from that point to the card's centre
  std::optional<int> SlotForBonus;

  bool HasCombos() const { return !CombosWithAvailability.IsEmpty(); }
};

struct LightboxPagination {
  Callback<> OnPrevious, OnNext;
  bool HasPrevious() const { return static_cast<bool>(OnPrevious); }
  bool HasNext() const { return static_cast<bool>(OnNext); }
};

struct BurnAction {
  int BurnValue = 0;  // coins
  Callback<> OnBurn;
  bool CanBurn = true;
  std::string CanNotBurnReason;
};
struct SwapAction {
  Callback<> OnSwap;
};
using ILightboxAction = std::variant<BurnAction, SwapAction>;

struct LightboxOverlayInfo : CardOverlayInfo {
  int OwnedAmount = 0;
  std::optional<LightboxPagination> Pagination;
  std::vector<ILightboxAction> LightboxActions;
  const void* Opener = nullptr;  // tells the opener later whether the lightbox still shows his card
};

// The card overlay and the lightbox hide when a switch of screens starts.
class ICardOverlay {
 public:
  virtual ~ICardOverlay() = default;
  virtual void Show(const CardOverlayInfo& info) = 0;
  virtual void Hide() = 0;
};

class ILightboxOverlay {
 public:
  virtual ~ILightboxOverlay() = default;
  virtual void Show(const LightboxOverlayInfo& info) = 0;
  virtual void Hide() = 0;
  virtual void HideIfOpenedBy(const void* opener) = 0;
};

}  // namespace Overlay
}  // namespace Shared::Services
