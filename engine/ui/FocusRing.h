#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

// Shows which control the keys go to, whatever its style and background. A scene has one, above all else; the theme's
// style "focus-ring" gives its two colours. It is hidden while the player uses the pointer.
class FocusRing : public Graphic {
 public:
  bool IsShown() const { return !line.empty(); }

  void Wake() override { SetCatchesHits(false); }
  void LateUpdate() override;
  void Build(Mesh& mesh, const Rect& rect) override;

 private:
  std::vector<Vector2> LineAround(const Object& control) const;

  std::vector<Vector2> line;
};
