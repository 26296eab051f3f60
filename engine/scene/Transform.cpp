/*
 * Computes positions, sizes and matrices in a tree of objects when they are read, and keeps each
 * result until something it depends on changes. Setters store a layout value and call Touch, which
 * marks what is out of date here and below. Getters renew a marked value, asking the parent first
 * where they need it, and then clear the mark. World-space setters convert through the parent and
 * end in the local ones.
 */
#include "engine/scene/Transform.h"

#include "engine/scene/Object.h"

namespace {

// A factor of 0 gives 0 instead of a division by zero, so SetScale below a flattened parent stores
// 0 for that axis.
Vector3 Inverted(const Vector3& scale) {
  const auto invert = [](float factor) { return factor == 0 ? 0 : 1 / factor; };
  return {invert(scale.x), invert(scale.y), invert(scale.z)};
}

}  // namespace

Transform* Transform::Parent() const { return object.parent ? &object.parent->transform : nullptr; }

// If this transform is out of date, so are all below it, and the walk can stop.
void Transform::Touch(std::uint8_t parts) {
  // Bits that were already set have been passed down before, and a value below can't be renewed
  // without renewing what it reads above. Only newly set bits need the walk.
  const auto fresh = static_cast<std::uint8_t>(parts & ~stale);
  if (!fresh) return;
  stale |= fresh;
  object.Tell((fresh & World ? Class::SeesMoves : 0) | (fresh & Extent ? Class::SeesSizes : 0));
  if (fresh & Extent && object.parent) object.parent->Tell(Class::SeesChildren);
  if (fresh == Place) return;
  for (Object* child : object.children) {
    Transform& below = child->transform;
    const bool stretched = below.anchorMin != below.anchorMax;
    // A child's place depends on this size, but its own size does so only if its anchors lie
    // apart.
    below.Touch(World | (fresh & Extent ? Place : 0) | (fresh & Extent && stretched ? Extent : 0));
  }
}

Vector2 Transform::Size() const {
  if (stale & Extent) {
    const Transform* const parent = Parent();
    extent = sizeDelta;
    // Anchors 0 and 1 in a parent 1000 wide with a sizeDelta of -96 give 904. The condition must
    // agree with `stretched` in Touch, or a size would be kept too long.
    if (parent && anchorMin != anchorMax) extent = extent + parent->Size() * (anchorMax - anchorMin);
    stale &= ~Extent;
  }
  return extent;
}

Rect Transform::LocalRect() const {
  const Vector2 size = Size();
  return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

Vector2 Transform::AnchorPoint() const {
  const Transform* const parent = Parent();
  if (!parent) return {};
  const Vector2 share = anchorMin + (anchorMax - anchorMin) * pivot;
  // With both anchors at 0 and a parent 1000 wide with pivot 0.5 this is 1000 * (0 - 0.5) = -500,
  // its left edge.
  return parent->Size() * (share - parent->pivot);
}

Vector2 Transform::FlatPosition() const {
  if (stale & Place) {
    place = AnchorPoint() + anchoredPosition;
    stale &= ~Place;
  }
  return place;
}

Vector3 Transform::LocalPosition() const {
  const Vector2 flat = FlatPosition();
  return {flat.x, flat.y, depth};
}

void Transform::SetLocalPosition(Vector3 position) {
  const Vector2 anchored = Vector2(position) - AnchorPoint();
  if (anchored == anchoredPosition && position.z == depth) return;
  depth = position.z;
  anchoredPosition = anchored;
  Touch(Place | World);
}

void Transform::SetLocalRotation(const Quaternion& value) {
  if (rotation == value) return;
  rotation = value;
  Touch(World);
}

Vector3 Transform::LocalEulerAngles() const { return rotation.Euler(); }
void Transform::SetLocalEulerAngles(Vector3 degrees) { SetLocalRotation(Quaternion::FromEuler(degrees)); }

void Transform::SetLocalScale(Vector3 value) {
  if (scale == value) return;
  scale = value;
  Touch(World);
}

const Matrix& Transform::LocalToWorld() const {
  if (stale & World) {
    world = Matrix::Compose(LocalPosition(), rotation, scale);
    // The parent's matrix stands on the left, because a point goes through the local one first.
    // Reading it also renews the parent before this mark is cleared.
    if (const Transform* const parent = Parent()) world = parent->LocalToWorld() * world;
    stale &= ~World;
  }
  return world;
}

Matrix Transform::WorldToLocal() const { return LocalToWorld().Inverse(); }
Vector3 Transform::ToWorld(Vector3 localPoint) const { return LocalToWorld().Point(localPoint); }
Vector3 Transform::ToLocal(Vector3 worldPoint) const { return WorldToLocal().Point(worldPoint); }

Vector3 Transform::Position() const {
  const Matrix& matrix = LocalToWorld();
  return {matrix.m[12], matrix.m[13], matrix.m[14]};
}

void Transform::SetPosition(Vector3 position) {
  const Transform* const parent = Parent();
  SetLocalPosition(parent ? parent->ToLocal(position) : position);
}

Quaternion Transform::Rotation() const {
  const Transform* const parent = Parent();
  return parent ? parent->Rotation() * rotation : rotation;
}

void Transform::SetRotation(const Quaternion& value) {
  const Transform* const parent = Parent();
  SetLocalRotation(parent ? parent->Rotation().Inverse() * value : value);
}

Vector3 Transform::Scale() const {
  const Transform* const parent = Parent();
  return parent ? parent->Scale() * scale : scale;
}

void Transform::SetScale(Vector3 value) {
  const Transform* const parent = Parent();
  SetLocalScale(parent ? value * Inverted(parent->Scale()) : value);
}

Vector3 Transform::Up() const { return Rotation() * Vector3::Up; }

Vector2 Transform::OffsetMin() const { return anchoredPosition - sizeDelta * pivot; }
Vector2 Transform::OffsetMax() const { return anchoredPosition + sizeDelta * (Vector2{1, 1} - pivot); }

void Transform::SetAnchors(Vector2 min, Vector2 max) {
  anchorMin = min;
  anchorMax = max;
  Touch(All);
}

void Transform::SetPivot(Vector2 value) {
  pivot = value;
  // The size stays the same, but only a fresh Extent makes Touch mark the Place of the children.
  Touch(All);  // the children's positions are relative to the pivot
}

void Transform::SetAnchoredPosition(Vector2 value) {
  if (anchoredPosition == value) return;
  anchoredPosition = value;
  Touch(Place | World);
}

void Transform::SetSizeDelta(Vector2 value) {
  if (sizeDelta == value) return;
  sizeDelta = value;
  Touch(Extent | World);
}

void Transform::SetOffsetMin(Vector2 value) {
  // Read before the size changes, because it depends on sizeDelta. With an upper offset of 50, a
  // new lower one of 10 and pivot 0.5, the size becomes 40 and the position 30, so the upper
  // corner stays at 50.
  const Vector2 offsetMax = OffsetMax();
  SetSizeDelta(offsetMax - value);
  SetAnchoredPosition(value + sizeDelta * pivot);
}

void Transform::SetOffsetMax(Vector2 value) {
  const Vector2 offsetMin = OffsetMin();
  SetSizeDelta(value - offsetMin);
  SetAnchoredPosition(offsetMin + sizeDelta * pivot);
}

// Size() - sizeDelta is the share that comes from the anchors. If that is 1000 and sizeDelta is
// -96, asking for 800 stores -96 + 800 - 904 = -200.
void Transform::SetSize(Vector2 size) { SetSizeDelta(sizeDelta + size - Size()); }
void Transform::SetWidth(float width) { SetSize({width, Size().y}); }
void Transform::SetHeight(float height) { SetSize({Size().x, height}); }

std::array<Vector3, 4> Transform::WorldCorners() const {
  const Rect rect = LocalRect();
  const float right = rect.x + rect.width;
  const float top = rect.y + rect.height;
  const Matrix& matrix = LocalToWorld();
  return {matrix.Point({rect.x, rect.y}), matrix.Point({rect.x, top}), matrix.Point({right, top}),
          matrix.Point({right, rect.y})};
}
