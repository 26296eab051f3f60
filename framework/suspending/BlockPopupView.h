#pragma once

#include <optional>

#include "engine/mediation/Mapped.h"
#include "engine/templates/Field.h"

namespace Qel::Suspending {

struct BlockPopupMapping : Mediation::ViewMapping {
  Field<Object> Kringler{this, "Kringler"};
};

// Swallows all input while it is active. Its busy indicator shows up only when the wait gets long; all times are
// unscaled.
class BlockPopupView : public Qel::Mediation::Mapped<BlockPopupMapping> {
 public:
  static constexpr float HideSeconds = 0.1f;
  static constexpr float ToSilenceSeconds = 0.5f;
  static constexpr float ToKringlerSeconds = 2.5f;

  static BlockPopupView& CreateInstance();

  void Show(bool silentMode);  // blocks at once
  void Hide();                 // in a moment, unless it is shown again before

  void PostConstruct() override;
  void Update() override;

 private:
  // The seconds until the popup hides, and until its busy indicator vanishes or shows up. Empty while that isn't due.
  std::optional<float> hideCountdown, silenceCountdown, kringlerCountdown;
};

}  // namespace Qel::Suspending
