#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/inject/Injected.h"

// Makes services and fills their fields. Services form rings, so nothing goes through constructors: an object is
// constructed, registered when it is a singleton, filled field by field, and then set up with `PostConstruct`.
//
//   injector.Bind<IBeat>(BeatType::BySecond).To(beat);       // a given object
//   injector.Bind<ISwitcher>().To<Switcher>().AsSingleton(); // one for the context, made at its first injection
//   injector.Bind<ISelectionPopup>().To<SelectionPopup>();   // a new one for every injection
//
// A later binding of the same key replaces the earlier one; who holds the old object keeps it. A missing binding
// is an error that names the type, the name and who asked.
class Injector {
 public:
  template <class T>
  class Binding;

  Injector();
  ~Injector();  // ends as `End` does

  template <class T>
  Binding<T> Bind(BindingName name = {});
  template <class T>
  void Unbind(BindingName name = {});
  template <class T>
  bool IsBound(BindingName name = {}) const;
  template <class T>
  std::shared_ptr<T> Get(BindingName name = {});

  // Fills an object made by hand and sets it up, once in this context; a second call does nothing.
  void Inject(Injectable& object);
  void Inject(const std::shared_ptr<Injectable>& object);  // the same, and keeps it until the end

  // Empties every field that this injector filled, which breaks the rings, and drops the singletons.
  void End();
};
