/*
 * Creates objects in the current scene and puts the component that drives them on top. The path
 * overload loads a template and passes it on; the template overload copies it below the holder,
 * and without a template a new object named after the class is used.
 */
#include "framework/ui/EngineFactory.h"

#include "engine/resources/Resources.h"
#include "engine/scene/Scene.h"
#include "framework/ui/ViewHelper.h"

namespace Qel::UI {

namespace {

Object& MakeNamed(const Class& type) { return Scene::Current().Create("_" + ShortTypeName(type.Type())); }

}  // namespace

Object* EngineFactory::Holder() { return Scene::Current().FindWithTag(HolderTag); }

Component& EngineFactory::Create(const Class& type) {
  Object& object = MakeNamed(type);
  // Placed first, so the component is added to an object that already has its parent.
  ViewHelper::MakeChild(Holder(), &object);
  return *object.Add(type);
}

Component& EngineFactory::Create(const std::shared_ptr<Template>& source, const Class& type) {
  return *ViewHelper::AddChild(Holder(), source).Add(type);
}

Component& EngineFactory::Create(std::string_view path, const Class& type) {
  return Create(Resources::Current().Load<Template>(path), type);
}

Component& EngineFactory::CreateAsRoot(const Class& type, bool dontDestroyOnLoad) {
  Object& object = MakeNamed(type);
  // Marked before the component is added, which thus joins an object that is already kept.
  if (dontDestroyOnLoad) object.KeepAcrossScenes();
  return *object.Add(type);
}

}  // namespace Qel::UI
