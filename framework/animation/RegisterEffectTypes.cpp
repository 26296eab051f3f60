#include "framework/RegisterTypes.h"
#include "framework/particles/decors/Decor.h"
#include "framework/spare/RawImageMaterial.h"
#include "framework/spare/TransformInterpolation.h"

void RegisterEffectTypes() {
  using namespace Qel;
  Class::Name<Animation::RawImageMaterial>("RawImageMaterial");
  Class::Name<Animation::RawMaterialAnimationInterface>("RawMaterialAnimationInterface");
  Class::Name<Animation::TransformInterpolation>("TransformInterpolation");
  Class::Name<Particles::Decors::Decor>("Decor");
  Class::Name<Particles::Decors::DecorMapping>("DecorMapping");
}
