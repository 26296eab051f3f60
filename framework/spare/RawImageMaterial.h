#pragma once

#include "engine/render/Material.h"
#include "engine/templates/Field.h"
#include "engine/ui/RawImage.h"

namespace Qel::Animation {

// Gives the raw image on its object a material that clips can animate: a copy, or the one that it shares.
class RawImageMaterial : public Component {
 public:
  Field<bool> UseOwnMaterial{this, "UseOwnMaterial", false};
  std::shared_ptr<::Material> Material;

  void Wake() override;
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

  void Start() override;
  void LateUpdate() override;  // after the clips

 private:
  Ref<RawImageMaterial> imageMaterial;
};

constexpr auto NamesOf(RawMaterialAnimationInterface::PropertyType) {
  using Type = RawMaterialAnimationInterface::PropertyType;
  return NamedValues<Type>({{"Float", Type::Float}, {"Vector", Type::Vector}, {"Color", Type::Color}});
}

}  // namespace Qel::Animation
