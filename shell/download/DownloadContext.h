#pragma once

#include "engine/inject/Context.h"

namespace Download {

// Brings the assets up to date before the game or the sign-in.
class Context : public ::Context {
  void MapBindings() override;
};
using Root = ContextRoot<Context>;

}  // namespace Download
