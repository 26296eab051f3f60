/*
 * Lets animated values reach the material of a raw image. RawImageMaterial picks the material when
 * it wakes, and RawMaterialAnimationInterface compares its values with that material in every
 * LateUpdate and writes the changed ones.
 */
#include "framework/spare/RawImageMaterial.h"

namespace Qel::Animation {

void RawImageMaterial::Wake() {
  auto* image = Get<RawImage>();
  if (!image) return;
  Material = image->GetMaterial();
  // An image without a material gets a new one in any case. Otherwise, without UseOwnMaterial, the
  // changes go into the very material that the image came with.
  if (!Material || UseOwnMaterial) {
    Material = Material ? Material->Copy() : std::make_shared<::Material>();
    image->SetMaterial(Material);
  }
}

void RawMaterialAnimationInterface::Start() { imageMaterial = Get<RawImageMaterial>(); }

void RawMaterialAnimationInterface::LateUpdate() {
  // Checked in each frame, since the image or its material may be missing.
  if (!imageMaterial || !imageMaterial->Material) return;
  Material& material = *imageMaterial->Material;
  // Only what differs, so that a picture at rest isn't drawn again.
  const auto write = [&](const std::string& name, const auto& value, auto get, auto set) {
    if (!((material.*get)(name) == value)) (material.*set)(name, value);
  };
  for (int i = 0; i < properties.Count(); ++i) {
    const std::string& name = properties[i].PropertyName;
    // There are five fields of each kind. A sixth entry, at i = 5, is written as 0, a default
    // vector or white.
    const bool hasValue = i < 5;
    switch (*properties[i].Type) {
      case PropertyType::Float:
        write(name, hasValue ? *floats[i] : 0, &Material::GetFloat, &Material::SetFloat);
        break;
      case PropertyType::Vector:
        write(name, hasValue ? *vectors[i] : Vector4(), &Material::GetVector, &Material::SetVector);
        break;
      case PropertyType::Color:
        write(name, hasValue ? *colors[i] : Color::White, &Material::GetColor, &Material::SetColor);
        break;
    }
  }
}

}  // namespace Qel::Animation
