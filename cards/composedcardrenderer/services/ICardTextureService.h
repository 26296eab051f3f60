#pragma once

#include <memory>
#include <string>

#include "base/Promise.h"
#include "core/models/CardRenderInfo.h"
#include "engine/render/Texture.h"

namespace ComposedCardRenderer::Services {

// A card on the pitch is small and seen at a slant, so it has a second design there, with less on it.
enum class CardFace { Print, Pitch };

// A component of the scene that shows a card's picture.
class IRenderIdentifier {
 public:
  virtual ~IRenderIdentifier() = default;
  virtual std::string SliceKey() const = 0;  // of the picture that it shows now; empty when it shows none
  virtual bool IsDestroyed() const = 0;
  virtual int Resolution() const = 0;  // the width in which it wants composed pictures
  virtual CardFace Face() const { return CardFace::Print; }
};

// The one source of card pictures. Cards with a design are composed of their player's photo and their values, all
// others are pictures as they were downloaded.
class ICardTextureService {
 public:
  virtual ~ICardTextureService() = default;
  // Fails when the asker has gone or shows another card by the time the picture is there.
  virtual Promise<std::shared_ptr<Texture>> Request(const Core::Models::CardRenderInfo& info,
                                                    IRenderIdentifier& asker, bool forceOriginal) = 0;
  // Called before the component shows something else. Composed pictures are shared, and freed with their last user.
  virtual void ReleaseRenderTexture(IRenderIdentifier& asker) = 0;
};

}  // namespace ComposedCardRenderer::Services
