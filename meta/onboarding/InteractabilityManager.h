#pragma once

#include <optional>
#include <vector>

#include "engine/scene/Ref.h"

class ScrollView;
class Selectable;

namespace Onboarding::Views {

// Freezes the interface for a tour, and gives it back as it was. It remembers the controls of its first call: later
// ones aren't frozen.
class InteractabilityManager {
 public:
  // From this drawing order on, everything stays usable: the tour's dialog, and what opens by itself above it.
  static constexpr int SaveLayers = 12;

  void DeactivateButtons();
  void ResetButtonsInteractability();
  void DeactivateScrollElements();
  void ResetScrollInteractability();

 private:
  struct ControlInfo {
    Ref<Selectable> control;
    bool interactable;
  };
  struct ScrollInfo {
    Ref<ScrollView> view;
    bool horizontal, vertical;
  };
  using Controls = std::vector<ControlInfo>;

  template <class Control>
  static Controls Record();
  static void Switch(const Controls& controls, bool asRecorded);
  void SwitchScrolling(bool asRecorded) const;

  std::optional<Controls> buttons, scrollBars;
  std::vector<ScrollInfo> scrollViews;
};

}  // namespace Onboarding::Views
