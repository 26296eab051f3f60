/*
 * Offers a view to the current context when it is added and again at its start, and tells its
 * mediators when it goes.
 */
#include "engine/mediation/View.h"

#include "base/Errors.h"
#include "base/TypeName.h"
#include "engine/inject/Context.h"
#include "engine/mediation/Mapped.h"
#include "engine/runtime/Runtime.h"

namespace Qel::Mediation {

void View::OnAdded() {
  // Set before `Register`, so that the context can already read it there.
  added = true;
  if (Context* context = Context::Current()) context->Register(*this);
}

void View::Start() {
  if (Context* context = Context::Current()) context->Register(*this);
}

void View::OnDestroy() {
  IsDestroyed = true;
  for (Mediator* mediator : mediators) Guarded([&] { mediator->OnRemove(); });
}

void ThrowMissingMapping(const std::type_info& mapping) {
  throw InvalidOperationError("A view's object has no " + TypeName(mapping) + ".");
}

}  // namespace Qel::Mediation
