#pragma once

#include <cstdint>
#include <memory>

#include "base/Color.h"
#include "base/Vector.h"
#include "engine/scene/Component.h"

class Material;
class Mesh;

// Something that can be seen in the rectangle of its object, and that catches pointer hits there. A plain
// graphic shows nothing and only catches hits.
class Graphic : public Component {
 public:
  // Multiplies what the graphic shows.
  const Color& GetColor() const { return color; }
  void SetColor(const Color& value) { Set(color, value); }

  // Whether a pointer above the rectangle meets this graphic, or what lies behind it.
  bool CatchesHits() const { return catchesHits; }
  void SetCatchesHits(bool value);

  const std::shared_ptr<Material>& GetMaterial() const { return material; }  // none = the usual one
  void SetMaterial(std::shared_ptr<Material> value) { Set(material, std::move(value)); }

  // Fills the empty mesh with what the graphic shows in `rect`, its object's rectangle in local units.
  virtual void Build(Mesh& /*mesh*/, const Rect& /*rect*/) {}
  // A part of the graphic that nothing shows through, in local units; it may be empty.
  virtual Rect Solid() const { return {}; }
  // What the graphic shows has changed: the next picture asks `Build` again. All setters call it, and so does a
  // new size of the rectangle.
  void MarkChanged() { Note(Shape); }

  // The size it would take by itself, for layouts; (0, 0) when it has none.
  virtual Vector2 NaturalSize() const { return {}; }
  virtual float NaturalHeight(float /*width*/) const { return NaturalSize().y; }  // a text needs the width
  // Call it when the natural size has changed: layouts and fitters that depend on it work again in this frame.
  void MarkNaturalSizeChanged();

  // What has to be updated before the next frame is drawn; see DrawOrder.h.
  enum Change : std::uint8_t {
    Shape = 1,     // ask `Build`
    Position = 2,  // the same mesh elsewhere
    Alpha = 4,     // the same mesh under another alpha of the groups above
  };
  std::uint8_t Changes() const { return changes; }

  // When the graphic came into view, in unscaled seconds.
  double SeenSince() const { return seenSince; }
  // For an object that stays but means something else from now on, such as a button with a new offer: it counts as one
  // that has just come into view.
  static void Renew(const Object& object);

  // Overrides must call these.
  void OnMoved() override { Note(Position); }
  void OnResized() override { Note(Shape); }

 protected:
  // Writes a field that decides what the graphic shows.
  template <class T>
  void Set(T& field, std::type_identity_t<T> value) {
    if (field == value) return;
    field = std::move(value);
    MarkChanged();
  }

 private:
  friend class CanvasGroup;
  friend class DrawOrder;
  void Note(std::uint8_t change);

  Color color = Color::White;
  std::shared_ptr<Material> material;
  int index = 0;                   // in the drawing order
  std::uint64_t orderVersion = 0;  // the version of the drawing order that `index` belongs to
  double seenSince = 0;
  std::uint8_t changes = Shape;
  bool catchesHits = true;
};
