#pragma once

#include "engine/render/Material.h"
#include "engine/templates/Field.h"
#include "engine/ui/RawImage.h"

namespace Qel::Animation {

// Gives the raw image on its object a material that clips can animate: a copy of its own, or the shared one.
class RawImageMaterial : public Component {
 public:
  Field<bool> UseOwnMaterial{this, "UseOwnMaterial", false};
  std::shared_ptr<::Material> Material;

  void Wake() override {
    auto* image = Get<RawImage>();
    if (!image) return;
    Material = image->GetMaterial();
    if (!Material || UseOwnMaterial) {
      Material = Material ? Material->Copy() : std::make_shared<::Material>();
      image->SetMaterial(Material);
    }
  }
};

// Values that clips move, written into the material in every frame.
class RawMaterialAnimationInterface : public Component {
 public:
  enum class PropertyType { Float, Vector, Color };
  struct Property : Record {
    Field<PropertyType> Type{this, "PropertyType"};
    Field<std::string> PropertyName{this, "PropertyName"};
  };
  // An entry takes the value of its kind and its position: the third one, a colour, is `color_2`.
  Fields<Property> properties{this, "properties"};

  Field<float> floats[5]{{this, "float_0", 0},
                         {this, "float_1", 0},
                         {this, "float_2", 0},
                         {this, "float_3", 0},
                         {this, "float_4", 0}};
  Field<Vector4> vectors[5]{{this, "vector_0", Optional},
                            {this, "vector_1", Optional},
                            {this, "vector_2", Optional},
                            {this, "vector_3", Optional},
                            {this, "vector_4", Optional}};
  Field<::Color> colors[5]{{this, "color_0", ::Color::White},
                           {this, "color_1", ::Color::White},
                           {this, "color_2", ::Color::White},
                           {this, "color_3", ::Color::White},
                           {this, "color_4", ::Color::White}};

  void Start() override { imageMaterial = Get<RawImageMaterial>(); }
  void LateUpdate() override {  // after the clips
    if (!imageMaterial || !imageMaterial->Material) return;
    Material& material = *imageMaterial->Material;
    // Only what differs, so that a picture at rest isn't drawn again.
    const auto write = [&](const std::string& name, const auto& value, auto get, auto set) {
      if (!((material.*get)(name) == value)) (material.*set)(name, value);
    };
    for (int i = 0; i < properties.Count(); ++i) {
      const std::string& name = properties[i].PropertyName;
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

 private:
  Ref<RawImageMaterial> imageMaterial;
};

constexpr auto NamesOf(RawMaterialAnimationInterface::PropertyType) {
  using Type = RawMaterialAnimationInterface::PropertyType;
  return NamedValues<Type>({{"Float", Type::Float}, {"Vector", Type::Vector}, {"Color", Type::Color}});
}

}  // namespace Qel::Animation
