#pragma once

#include "engine/ui/RawImage.h"

namespace ComposedCardRenderer::Views {

// A picture that is cut off by the surface it lies on, leaning sides and round corners included. Its own rectangle may
// reach beyond the surface's.
class InsetImage : public RawImage {
 public:
  void Build(Mesh& mesh, const Rect& rect) override;
};

}  // namespace ComposedCardRenderer::Views
