#pragma once

#include "engine/inject/Context.h"

namespace Main {

// The first scene with services: is this version still accepted, and where is everything?
class Context : public ::Context {
  void MapBindings() override;
};
using Root = ContextRoot<Context>;

void NameTypes();  // the types that the scene's templates name

}  // namespace Main
