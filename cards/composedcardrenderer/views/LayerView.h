#pragma once

#include "core/models/CardRenderInfo.h"
#include "engine/mediation/View.h"
#include "engine/mediation/ViewMapping.h"
#include "engine/templates/Field.h"

namespace ComposedCardRenderer::Views {

using Core::Models::CardRenderInfo;

// Fills one layer of a card's design. The mapping on the same object says with what.
template <class Mapping>
class LayerView : public Qel::Mediation::View {
 public:
  void PostConstruct() override { ui = Get<Mapping>(); }

 protected:
  Mapping* ui = nullptr;
};

}  // namespace ComposedCardRenderer::Views
