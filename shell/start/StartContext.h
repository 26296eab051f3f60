#pragma once

#include "engine/inject/Context.h"

namespace Start {

// The scene in which players sign in. A player whose sign-in is remembered only passes through it.
class Context : public ::Context {
  void MapBindings() override;
};
using Root = ContextRoot<Context>;

void NameTypes();  // the types that the templates of the scene and of its modules name

}  // namespace Start
