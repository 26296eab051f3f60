#pragma once

#include "engine/inject/Context.h"

namespace Start {

// Where players sign in. Who is known passes through without noticing.
class Context : public ::Context {
  void MapBindings() override;
};
using Root = ContextRoot<Context>;

void NameTypes();  // those that the scene's templates name, with those of its modules

}  // namespace Start
