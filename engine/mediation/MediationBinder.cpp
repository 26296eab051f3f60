/*
 * Finds mediators by the view's run-time class; an unbound class gets a shared empty list.
 */
#include "engine/mediation/MediationBinder.h"

const std::vector<const Class*>& MediationBinder::MediatorsOf(const Qel::Mediation::View& view) const {
  static const std::vector<const Class*> none;
  auto found = bindings.find(typeid(view));
  return found == bindings.end() ? none : found->second.mediators;
}
