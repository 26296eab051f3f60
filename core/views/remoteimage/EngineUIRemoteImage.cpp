/*
 * Swaps the texture of a raw image for a downloaded one, using url to tell which request still
 * counts.
 */
#include "core/views/remoteimage/EngineUIRemoteImage.h"

#include "engine/ui/RawImage.h"

namespace Core::Views::RemoteImage {

void EngineUIRemoteImage::PostConstruct() { defaultTexture = Get<RawImage>()->GetTexture(); }

void EngineUIRemoteImage::Clear() {
  url.clear();
  Get<RawImage>()->SetTexture(defaultTexture);
}

void EngineUIRemoteImage::Render(const std::string& wanted) {
  if (wanted.empty()) return Clear();
  if (wanted == url) return;
  // Clear comes before the assignment because it empties url, which would make the callback drop
  // the wanted picture.
  Clear();
  url = wanted;
  TextureLoader->GetRemoteTexture(url, lifetime, [this, wanted](std::shared_ptr<Texture> texture) {
    if (wanted != url) return;
    Get<RawImage>()->SetTexture(std::move(texture));
    TextureReadySignal.Dispatch();
  });
}

}  // namespace Core::Views::RemoteImage
