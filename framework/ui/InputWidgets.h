#pragma once

#include <utility>

#include "engine/templates/Field.h"
#include "engine/ui/Graphic.h"

// Small components that adjust input to the device.
namespace Qel::UI {

// Shows nothing and catches hits. On tablets it reaches further than its template says: a finger is larger there than
// what it aims at.
class HitArea : public Graphic {
 public:
  Field<Vector2> LargeDeviceOffsetMin{this, "LargeDeviceOffsetMin", Vector2{-10, -10}};
  Field<Vector2> LargeDeviceOffsetMax{this, "LargeDeviceOffsetMax", Vector2{10, 10}};

  // Set by the tool that shows templates: the areas that catch hits are then outlined, those on phones in pink and
  // those on tablets in blue.
  static inline bool ShowsOutlines = false;

  void Wake() override;
  void Build(Mesh& mesh, const Rect& rect) override;

 private:
  std::pair<Vector2, Vector2> LargeDeviceOffsets() const;
};

// The Tab key goes round the controls of the topmost layer, with Shift the other way. Back from a popup it goes on
// where it was.
class EventSystemTabHandler : public Component {
 public:
  void Wake() override;

 private:
  void SelectNext();
};

// Scales the drag threshold from 96 dots per inch to the screen's density.
class EventSystemAdjustDragThreshold : public Component {
 public:
  static constexpr float ReferenceDpi = 96;
  void Wake() override;
};

}  // namespace Qel::UI
