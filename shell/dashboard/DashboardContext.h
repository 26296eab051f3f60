#pragma once

#include "engine/inject/Context.h"

namespace Dashboard {

// The game itself, for players who are signed in.
class Context : public ::Context {
  void MapBindings() override;
};
using Root = ContextRoot<Context>;

void NameTypes();  // the types that the templates of this scene and of all its modules name

}  // namespace Dashboard
