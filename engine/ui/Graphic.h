#pragma once

#include <memory>

#include "base/Color.h"
#include "base/Vector.h"
#include "engine/scene/Component.h"

class Canvas;
class Material;
class Mesh;

// Something that can be seen in the rectangle of its object, and that catches pointer hits there. A plain
// graphic shows nothing and only catches hits.
class Graphic : public Component {
 public:
  // Multiplies what the graphic shows.
  const Color& GetColor() const { return color; }
  void SetColor(const Color& value);

  // Whether a pointer above the rectangle meets this graphic, or what lies behind it.
  bool catchesHits = true;

  const std::shared_ptr<Material>& GetMaterial() const { return material; }  // none = the usual one
  void SetMaterial(std::shared_ptr<Material> value);

  // Fills the empty mesh with what the graphic shows in `rect`, its object's rectangle in local units.
  virtual void Build(Mesh& /*mesh*/, const Rect& /*rect*/) {}
  // What the graphic shows has changed: the next picture asks `Build` again. All setters call it, and so does
  // the layout when the rectangle has another size; a graphic that only moves isn't built again.
  void MarkChanged();

  // The size it would take by itself, for layouts; (0, 0) when it has none.
  virtual Vector2 NaturalSize() const { return {}; }

 private:
  friend class CanvasRenderer;
  Color color = Color::White;
  std::shared_ptr<Material> material;
  bool changed = true;
};
