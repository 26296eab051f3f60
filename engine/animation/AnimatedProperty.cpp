/*
 * Finds a property of an object by the name a clip uses and wraps it in functions that read and
 * write it as up to four numbers, and parses the key values for such properties. Find tries the
 * fixed names first, then the fields of the object's components. ReadKey works from the name and
 * text alone, without an object, so its layout of the numbers must match what the write functions
 * take out again. Properties without a read function, "active" and "sprite", can't be blended. The
 * functions keep plain pointers or references to their owner and must not be called once it is
 * gone.
 */
#include "engine/animation/AnimatedProperty.h"

#include "engine/render/Sprite.h"
#include "engine/templates/FieldKind.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace {

using Key = AnimationClip::Key;
using Property = AnimatedProperty;

// Keys hold every kind of value as up to four numbers.
Vector4 ToNumbers(float value) { return {value}; }
Vector4 ToNumbers(Vector2 value) { return {value.x, value.y}; }
Vector4 ToNumbers(Vector3 value) { return {value.x, value.y, value.z}; }
Vector4 ToNumbers(Vector4 value) { return value; }
Vector4 ToNumbers(const Color& value) { return {value.r, value.g, value.b, value.a}; }

// The reverse of ToNumbers: takes as many numbers as the type has and ignores the rest.
template <class T>
T FromNumbers(const Vector4& numbers) {
  const auto& [x, y, z, w] = numbers;
  if constexpr (std::same_as<T, float>) return x;
  if constexpr (std::same_as<T, Vector2>) return {x, y};
  if constexpr (std::same_as<T, Vector3>) return {x, y, z};
  if constexpr (std::same_as<T, Vector4> || std::same_as<T, Color>) return {x, y, z, w};
}

// `get` and `set` are operations of the owner, or functions that take it.
template <class Owner, class Get, class Set>
Property Of(Owner& owner, Get get, Set set, bool isAngle = false) {
  using Value = std::decay_t<std::invoke_result_t<Get, Owner&>>;
  // std::invoke lets get and set be member functions or lambdas alike. Both are copied into the
  // closures, while the owner is held by reference.
  return {&owner, [=, &owner] { return ToNumbers(std::invoke(get, owner)); },
          [=, &owner](const Key& key) { std::invoke(set, owner, FromNumbers<Value>(key.value)); }, isAngle};
}

// Animates z alone. Position is a property of its own, so a track for each can run on the same
// object.
Property Depth(Transform& transform) {
  return Of(
      transform, [](Transform& t) { return t.LocalPosition().z; },
      [](Transform& t, float depth) {
        // Read afresh at each write, so that changes to x and y made in between aren't lost.
        const Vector3 position = t.LocalPosition();
        t.SetLocalPosition({position.x, position.y, depth});
      });
}

// A CanvasGroup takes precedence over a Graphic on the same object. With neither, the object has
// no alpha.
std::optional<Property> Alpha(Object& object) {
  if (auto* group = object.Get<CanvasGroup>()) return Of(*group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha);
  auto* graphic = object.Get<Graphic>();
  if (!graphic) return {};
  // A Graphic keeps its alpha inside its colour, so only that part is replaced and the tint stays.
  return Of(
      *graphic, [](Graphic& g) { return g.GetColor().a; },
      [](Graphic& g, float alpha) { g.SetColor(g.GetColor().WithAlpha(alpha)); });
}

std::optional<Property> Tint(Object& object) {
  auto* graphic = object.Get<Graphic>();
  return graphic ? std::optional(Of(*graphic, &Graphic::GetColor, &Graphic::SetColor)) : std::nullopt;
}

std::optional<Property> ShownSprite(Object& object) {
  auto* image = object.Get<Image>();
  if (!image) return {};
  // There is no value between two sprites, hence no read function.
  return Property{image, nullptr, [image](const Key& key) { image->SetSprite(key.sprite); }};
}

// A field at a known offset inside its component.
template <class T>
Property InField(Component& component, std::uint32_t offset) {
  // The offset counts from the FieldOwner part of the component, which need not lie at the
  // component's own address. The cast to FieldOwner must therefore come before the step to bytes.
  // T has to be the exact type of the field.
  auto* value = reinterpret_cast<T*>(reinterpret_cast<char*>(static_cast<FieldOwner*>(&component)) + offset);
  // Writes straight into the field, without a setter, so the component isn't told of the change.
  return {&component, [=] { return ToNumbers(*value); },
          [=](const Key& key) { *value = FromNumbers<T>(key.value); }};
}

// The first component with a usable field of that name wins. A field that holds many values or has
// an unsupported type doesn't end the search; the next component gets its turn.
std::optional<Property> FieldNamed(Object& object, std::string_view name) {
  for (const auto& component : object.Components()) {
    const FieldList::Info* field = component->GetClass().Fields().Find(name);
    if (!field || field->kind->many) continue;
    // InField reinterprets memory, so each type is compared exactly before its pointer is made.
    const std::type_info& type = field->kind->type;
    if (type == typeid(float)) return InField<float>(*component, field->offset);
    if (type == typeid(Vector2)) return InField<Vector2>(*component, field->offset);
    if (type == typeid(Vector3)) return InField<Vector3>(*component, field->offset);
    if (type == typeid(Vector4)) return InField<Vector4>(*component, field->offset);
    if (type == typeid(Color)) return InField<Color>(*component, field->offset);
  }
  return {};
}

}  // namespace

// The fixed names hide fields of the same name: a component's own "size" can't be reached here.
std::optional<AnimatedProperty> AnimatedProperty::Find(Object& object, std::string_view name) {
  Transform& transform = object.transform;
  if (name == "position") return Of(transform, &Transform::AnchoredPosition, &Transform::SetAnchoredPosition);
  if (name == "depth") return Depth(transform);
  if (name == "size") return Of(transform, &Transform::SizeDelta, &Transform::SetSizeDelta);
  // The last argument marks the value as an angle.
  if (name == "rotation")
    return Of(transform, &Transform::LocalEulerAngles, &Transform::SetLocalEulerAngles, true);
  if (name == "scale") return Of(transform, &Transform::LocalScale, &Transform::SetLocalScale);
  if (name == "alpha") return Alpha(object);
  if (name == "color") return Tint(object);
  // Any x other than 0 activates the object; ReadKey stores 0 or 1.
  if (name == "active")
    return AnimatedProperty{&object, nullptr,
                            [&](const AnimationClip::Key& key) { object.SetActive(key.value.x != 0); }};
  if (name == "sprite") return ShownSprite(object);
  return FieldNamed(object, name);
}

void AnimatedProperty::ReadKey(std::string_view property, std::string_view text, AnimationClip::Key& key) {
  if (property == "sprite") {
    // An empty text leaves the key without a sprite, so that a clip can also take an image away.
    if (!text.empty()) key.sprite = std::static_pointer_cast<Sprite>(FindAsset(typeid(Sprite), text));
    return;
  }
  if (property == "active") {
    // The flag is parsed as a bool and kept in x, where Find's write function looks for it.
    bool active = false;
    ReadValue(text, active);
    key.value.x = active;
    return;
  }
  // The "#" lets colour fields with names of their own be written as colours too. Without it their
  // values are read as plain numbers.
  if (property == "color" || text.starts_with('#')) {
    Color color;
    ReadValue(text, color);
    key.value = ToNumbers(color);
    return;
  }
  const auto words = Split(text, ' ');
  if (words.empty() || words.size() > 4) throw ValueError("followed by one to four numbers");
  // Numbers that aren't given stay 0: "5" for a position means x 5 and y 0.
  float numbers[4]{};
  for (std::size_t i = 0; i < words.size(); ++i) ReadValue(words[i], numbers[i]);
  key.value = {numbers[0], numbers[1], numbers[2], numbers[3]};
  // A single number is shorthand for two properties: scale "2" becomes 2, 2, 2, and rotation "90"
  // becomes 0, 0, 90, a turn about z.
  if (words.size() > 1) return;
  if (property == "scale") key.value = {key.value.x, key.value.x, key.value.x};
  if (property == "rotation") key.value = {0, 0, key.value.x};
}
