#pragma once

#include <array>
#include <cstdint>

#include "base/Matrix.h"
#include "base/Quaternion.h"
#include "base/Vector.h"
#include "engine/scene/Ref.h"

class Object;

// The transform of an object: position, rotation and scale, and a rectangle that is laid out within the parent's.
// An object that isn't part of a screen simply has a rectangle without size. Everything is computed when it
// is read and then kept until something above changes; inactive objects answer as well.
//
// The rectangle: two anchor points, as shares of the parent's rectangle, and the distances of the own corners
// from them. The pivot is the point of the own rectangle (as shares of its size) that the position means, and
// around which it turns and grows. Lengths are in canvas units.
class Transform final : public SceneThing {
 public:
  explicit Transform(Object& object) : object(object) {}
  Object& GetObject() const { return object; }
  Transform* Parent() const;

  // Relative to the parent's pivot. For a rectangle this follows from its anchors; writing it moves the rectangle.
  Vector3 LocalPosition() const;
  void SetLocalPosition(Vector3 position);
  const Quaternion& LocalRotation() const { return rotation; }
  void SetLocalRotation(const Quaternion& rotation);
  Vector3 LocalEulerAngles() const;  // degrees, 0 to below 360
  void SetLocalEulerAngles(Vector3 degrees);
  Vector3 LocalScale() const { return scale; }
  void SetLocalScale(Vector3 value);

  // The same measured in the world.
  Vector3 Position() const;
  void SetPosition(Vector3 position);
  Quaternion Rotation() const;
  void SetRotation(const Quaternion& rotation);
  Vector3 Scale() const;  // its own times those of everything above
  void SetScale(Vector3 value);
  Vector3 Up() const;

  const Matrix& LocalToWorld() const;
  Matrix WorldToLocal() const;
  Vector3 ToWorld(Vector3 localPoint) const;
  Vector3 ToLocal(Vector3 worldPoint) const;

  // How the rectangle is laid out.
  Vector2 AnchorMin() const { return anchorMin; }
  Vector2 AnchorMax() const { return anchorMax; }
  Vector2 Pivot() const { return pivot; }
  Vector2 AnchoredPosition() const { return anchoredPosition; }  // of the pivot, from the anchors
  Vector2 SizeDelta() const { return sizeDelta; }                // size beyond the distance of the anchors
  Vector2 OffsetMin() const;  // lower left corner from the lower left anchor
  Vector2 OffsetMax() const;  // upper right corner from the upper right anchor
  void SetAnchors(Vector2 min, Vector2 max);
  void SetPivot(Vector2 value);
  void SetAnchoredPosition(Vector2 value);
  void SetSizeDelta(Vector2 value);
  void SetOffsetMin(Vector2 value);
  void SetOffsetMax(Vector2 value);

  // The resulting rectangle. Setting the width or the height keeps the anchors and the other length.
  Vector2 Size() const;
  float Width() const { return Size().x; }
  float Height() const { return Size().y; }
  void SetSize(Vector2 size);
  void SetWidth(float width);
  void SetHeight(float height);
  Rect LocalRect() const;                       // around the pivot
  std::array<Vector3, 4> WorldCorners() const;  // bottom left, top left, top right, bottom right

 private:
  friend class Object;
  friend class TemplateCopy;
  // The values that have to be computed again. Those of everything below that depend on them are marked, too.
  enum Stale : std::uint8_t { Place = 1, Extent = 2, World = 4, All = 7 };
  void Touch(std::uint8_t parts);
  Vector2 AnchorPoint() const;  // where the pivot would be without offset, from the parent's pivot
  Vector2 FlatPosition() const;

  Object& object;
  Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
  Vector2 anchoredPosition, sizeDelta;
  float depth = 0;  // z of the local position
  Quaternion rotation;
  Vector3 scale{1, 1, 1};

  mutable std::uint8_t stale = All;
  mutable Vector2 place, extent;
  mutable Matrix world;
};
