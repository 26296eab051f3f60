#include "engine/mediation/View.h"

#include "engine/inject/Context.h"
#include "engine/runtime/Runtime.h"

namespace Qel::Mediation {

void View::OnAdded() {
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

}  // namespace Qel::Mediation
