#include "engine/animation/AnimatedProperty.h"

#include <array>
#include <charconv>

#include "base/Quaternion.h"
#include "engine/render/Sprite.h"
#include "engine/templates/FieldKind.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace {

using Key = AnimationClip::Key;
using Property = AnimatedProperty;

Vector4 FromColor(const Color& color) { return {color.r, color.g, color.b, color.a}; }
Color ToColor(const Vector4& value) { return {value.x, value.y, value.z, value.w}; }

// `get` takes the owner, `set` the owner and the value.
template <class Owner, class Get, class Set>
Property Of(Owner& owner, Get get, Set set) {
  Owner* thing = &owner;
  return {thing, [=] { return get(*thing); }, [=](const Key& key) { set(*thing, key.value); }};
}

Property Position(Object& object) {
  return Of(
      object.transform, [](Transform& t) { return Vector4{t.AnchoredPosition().x, t.AnchoredPosition().y}; },
      [](Transform& t, Vector4 value) { t.SetAnchoredPosition({value.x, value.y}); });
}

Property Depth(Object& object) {
  return Of(
      object.transform, [](Transform& t) { return Vector4{t.LocalPosition().z}; },
      [](Transform& t, Vector4 value) {
        Vector3 place = t.LocalPosition();
        t.SetLocalPosition({place.x, place.y, value.x});
      });
}

Property Size(Object& object) {
  return Of(
      object.transform, [](Transform& t) { return Vector4{t.SizeDelta().x, t.SizeDelta().y}; },
      [](Transform& t, Vector4 value) { t.SetSizeDelta({value.x, value.y}); });
}

Property Rotation(Object& object) {
  Property rotation = Of(
      object.transform,
      [](Transform& t) {
        Vector3 degrees = t.LocalEulerAngles();
        return Vector4{degrees.x, degrees.y, degrees.z};
      },
      [](Transform& t, Vector4 value) { t.SetLocalEulerAngles({value.x, value.y, value.z}); });
  rotation.isAngle = true;
  return rotation;
}

Property Scale(Object& object) {
  return Of(
      object.transform,
      [](Transform& t) {
        Vector3 scale = t.LocalScale();
        return Vector4{scale.x, scale.y, scale.z};
      },
      [](Transform& t, Vector4 value) { t.SetLocalScale({value.x, value.y, value.z}); });
}

std::optional<Property> Alpha(Object& object) {
  if (auto* group = object.Get<CanvasGroup>()) {
    return Of(
        *group, [](CanvasGroup& g) { return Vector4{g.Alpha()}; },
        [](CanvasGroup& g, Vector4 value) { g.SetAlpha(value.x); });
  }
  if (auto* graphic = object.Get<Graphic>()) {
    return Of(
        *graphic, [](Graphic& g) { return Vector4{g.GetColor().a}; },
        [](Graphic& g, Vector4 value) { g.SetColor(g.GetColor().WithAlpha(value.x)); });
  }
  return {};
}

std::optional<Property> Tint(Object& object) {
  auto* graphic = object.Get<Graphic>();
  if (!graphic) return {};
  return Of(
      *graphic, [](Graphic& g) { return FromColor(g.GetColor()); },
      [](Graphic& g, Vector4 value) { g.SetColor(ToColor(value)); });
}

Property Active(Object& object) {
  return {&object, nullptr, [&object](const Key& key) { object.SetActive(key.value.x != 0); }};
}

std::optional<Property> Picture(Object& object) {
  auto* image = object.Get<Image>();
  if (!image) return {};
  return Property{image, nullptr, [image](const Key& key) { image->SetSprite(key.sprite); }};
}

// A field at a known offset inside its component.
template <class T, class Read, class Write>
Property InField(Component& component, std::uint32_t offset, Read read, Write write) {
  auto* value = reinterpret_cast<T*>(reinterpret_cast<char*>(static_cast<FieldOwner*>(&component)) + offset);
  return {&component, [=] { return read(*value); }, [=](const Key& key) { *value = write(key.value); }};
}

std::optional<Property> FieldNamed(Object& object, std::string_view name) {
  for (const auto& component : object.Components()) {
    const FieldList::Info* field = component->GetClass().Fields().Find(name);
    if (!field || field->kind->many) continue;
    const std::type_info& type = field->kind->type;
    if (type == typeid(float)) {
      return InField<float>(
          *component, field->offset, [](float v) { return Vector4{v}; }, [](Vector4 v) { return v.x; });
    }
    if (type == typeid(Vector2)) {
      return InField<Vector2>(
          *component, field->offset, [](Vector2 v) { return Vector4{v.x, v.y}; },
          [](Vector4 v) { return Vector2{v.x, v.y}; });
    }
    if (type == typeid(Vector3)) {
      return InField<Vector3>(
          *component, field->offset, [](Vector3 v) { return Vector4{v.x, v.y, v.z}; },
          [](Vector4 v) { return Vector3{v.x, v.y, v.z}; });
    }
    if (type == typeid(Vector4)) {
      return InField<Vector4>(
          *component, field->offset, [](Vector4 v) { return v; }, [](Vector4 v) { return v; });
    }
    if (type == typeid(Color)) return InField<Color>(*component, field->offset, FromColor, ToColor);
  }
  return {};
}

constexpr std::pair<std::string_view, std::optional<Property> (*)(Object&)> Properties[] = {
    {"position", [](Object& o) { return std::optional(Position(o)); }},
    {"depth", [](Object& o) { return std::optional(Depth(o)); }},
    {"size", [](Object& o) { return std::optional(Size(o)); }},
    {"rotation", [](Object& o) { return std::optional(Rotation(o)); }},
    {"scale", [](Object& o) { return std::optional(Scale(o)); }},
    {"alpha", Alpha},
    {"color", Tint},
    {"active", [](Object& o) { return std::optional(Active(o)); }},
    {"sprite", Picture},
};

}  // namespace

std::optional<AnimatedProperty> AnimatedProperty::Find(Object& object, std::string_view name) {
  for (const auto& [property, find] : Properties) {
    if (property == name) return find(object);
  }
  return FieldNamed(object, name);
}

void AnimatedProperty::ReadKey(std::string_view property, std::string_view text, AnimationClip::Key& key) {
  if (property == "sprite") {
    if (!text.empty()) key.sprite = std::static_pointer_cast<Sprite>(FindAsset(typeid(Sprite), text));
    return;
  }
  if (property == "active") {
    bool active = false;
    ReadValue(text, active);
    key.value.x = active;
    return;
  }
  if (property == "color" || text.starts_with('#')) {
    Color color;
    ReadValue(text, color);
    key.value = FromColor(color);
    return;
  }
  std::array<float*, 4> numbers{&key.value.x, &key.value.y, &key.value.z, &key.value.w};
  std::size_t count = 0;
  while (!text.empty()) {
    if (count == numbers.size()) throw ValueError("at most four numbers");
    std::size_t end = std::min(text.find(' '), text.size());
    ReadValue(text.substr(0, end), *numbers[count++]);
    text.remove_prefix(std::min(text.find_first_not_of(' ', end), text.size()));
  }
  if (count == 0) throw ValueError("followed by numbers");
  if (count > 1) return;
  if (property == "scale") key.value = {key.value.x, key.value.x, key.value.x};
  if (property == "rotation") key.value = {0, 0, key.value.x};
}
