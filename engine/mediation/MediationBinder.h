/*
 * Keeps a list of mediator classes for each view class. `Bind` hands out the entry itself and `To`
 * appends to it, so chained or repeated calls add mediators in their order and replace none.
 */
#pragma once

#include <typeindex>
#include <vector>

#include "base/collections/Dictionary.h"
#include "engine/mediation/View.h"
#include "engine/scene/Class.h"

// Binds a view class, but no class derived from it, to its mediators:
//
//   mediation.Bind<LoginView>().To<LoginMediator>();
class MediationBinder {
 public:
  class Binding {
   public:
    template <std::derived_from<Qel::Mediation::Mediator> M>
    Binding& To() {
      mediators.push_back(&Class::Of<M>());
      return *this;
    }

   private:
    friend class MediationBinder;
    std::vector<const Class*> mediators;
  };

  template <std::derived_from<Qel::Mediation::View> V>
  Binding& Bind() {
    return bindings[typeid(V)];
  }
  const std::vector<const Class*>& MediatorsOf(const Qel::Mediation::View& view) const {
    return bindings.Get(typeid(view)).mediators;
  }

 private:
  Dictionary<std::type_index, Binding> bindings;
};
