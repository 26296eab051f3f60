#pragma once

class Context;

// Pictures of cards, for the scenes that show any. The scene binds the assets and the clubs' logos itself.
namespace ComposedCardRenderer::Bindings {

void Perform(Context& context);

}  // namespace ComposedCardRenderer::Bindings
