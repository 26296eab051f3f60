#pragma once

#include "cards/shared/views/MappedView.h"
#include "core/models/CardRenderInfo.h"

namespace ComposedCardRenderer::Views {

using Core::Models::CardRenderInfo;

// Fills one layer of a card's design. The mapping on the same object says with what.
template <class Mapping>
using LayerView = Shared::Views::MappedView<Mapping>;

}  // namespace ComposedCardRenderer::Views
