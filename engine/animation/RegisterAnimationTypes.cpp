/*
 * Registers the loader for `.anim` files, the names of the animation classes and the template
 * element for particles.
 */
#include "engine/RegisterTypes.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ParticleSystem.h"
#include "engine/resources/Resources.h"
#include "engine/resources/XmlFile.h"
#include "engine/templates/Elements.h"

void RegisterAnimationTypes() {
  Resources::AddKind<AnimatorStates>({".anim"}, [](const Resources::File& file) {
    // The `XmlFile` is made right away, but the states are built from it only when the returned
    // function is called.
    return [xml = std::make_shared<XmlFile>(file.file.string(), file.Bytes())] {
      return AnimatorStates::Read(*xml);
    };
  });
  Class::Names<Animator, ClipPlayer, ParticleSystem>();
  Elements::Add<ParticleSystem>("Particles");
}
