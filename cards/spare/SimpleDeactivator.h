#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

namespace ComposedCardRenderer::Behaviours {

// Keeps a helper of a template hidden.
class SimpleDeactivator : public Component {
 public:
  void Wake() override { GetObject().SetActive(false); }
};

}  // namespace ComposedCardRenderer::Behaviours
