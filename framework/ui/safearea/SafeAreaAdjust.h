#pragma once

#include "engine/templates/Field.h"

namespace Qel::UI::SafeArea {

enum class SimulationMode { None, iPhoneX, iPhoneXMax };

constexpr auto NamesOf(SimulationMode) {
  return NamedValues<SimulationMode>({{"None", SimulationMode::None},
                                      {"iPhoneX", SimulationMode::iPhoneX},
                                      {"iPhoneXMax", SimulationMode::iPhoneXMax}});
}

// One element, and which of its anchors follow the safe area.
struct Adjustment : Record {
  Field<Transform> Target{this, "Target", Optional};
  Field<bool> AnchorMinX{this, "AnchorMinX", false};
  Field<bool> AnchorMaxX{this, "AnchorMaxX", false};
  Field<bool> AnchorMinY{this, "AnchorMinY", false};
  Field<bool> AnchorMaxY{this, "AnchorMaxY", false};
};

// Keeps elements clear of notches and round corners.
class SafeAreaAdjust : public Component {
 public:
  Field<SimulationMode> Simulate{this, "Simulate", SimulationMode::None};  // for layout tools
  Fields<Adjustment> Adjustments{this, "Adjustments", Optional};

  void Wake() override { Adjust(); }
  void Update() override { Adjust(); }

 private:
  void Adjust();
  Rect lastSafeArea;
};

}  // namespace Qel::UI::SafeArea
