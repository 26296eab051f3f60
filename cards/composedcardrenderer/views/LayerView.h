#pragma once

#include "core/models/CardRenderInfo.h"
#include "engine/mediation/Mapped.h"

namespace ComposedCardRenderer::Views {

using Core::Models::CardRenderInfo;

// Fills one layer of a card's design. The mapping on the same object says with what.
template <class Mapping>
using LayerView = Qel::Mediation::Mapped<Mapping>;

}  // namespace ComposedCardRenderer::Views
