#pragma once

#include <memory>
#include <string>

#include "base/signals/Signal.h"
#include "core/services/HostServices.h"
#include "engine/mediation/View.h"

namespace Core::Views::RemoteImage {

// Shows the picture at an address in the raw image of its object. Until the picture is there, or without an
// address, the raw image shows what the template gave it.
class EngineUIRemoteImage : public Qel::Mediation::View {
 public:
  Signal<> TextureReadySignal;
  void Render(const std::string& url);
  void Clear();

  void PostConstruct() override;

 private:
  Injected<Services::ITextureLoader> TextureLoader{this};
  std::shared_ptr<Texture> defaultTexture;
  std::string url;
};

}  // namespace Core::Views::RemoteImage
