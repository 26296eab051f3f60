#pragma once

#include <memory>
#include <string_view>

#include "engine/scene/Class.h"
#include "engine/scene/Object.h"
#include "engine/templates/Template.h"

namespace Qel::UI {

// Makes objects with a view on them. A template carries layout and a mapping only; who makes the copy decides which
// class drives it, so one template can serve several views.
//
//   auto& popup = EngineFactory::Create<ErrorView>("Qel/Notifications/Error");
//   auto& watcher = EngineFactory::CreateAsRoot<ApplicationLifecycle>(true);
//
// Everything but roots is placed below the scene's holder of screens; without one it stays at the scene's root.
class EngineFactory {
 public:
  static constexpr std::string_view HolderTag = "Sections";
  static Object* Holder();

  static Component& Create(const Class& type);  // on an object of its own, named after the class
  static Component& Create(const std::shared_ptr<Template>& source, const Class& type);
  static Component& Create(std::string_view path, const Class& type);
  static Component& CreateAsRoot(const Class& type, bool dontDestroyOnLoad);

  template <std::derived_from<Component> M, class... Source>
  static M& Create(const Source&... source) {
    return static_cast<M&>(Create(source..., Class::Of<M>()));
  }
  template <std::derived_from<Component> M>
  static M& CreateAsRoot(bool dontDestroyOnLoad) {
    return static_cast<M&>(CreateAsRoot(Class::Of<M>(), dontDestroyOnLoad));
  }
};

}  // namespace Qel::UI
