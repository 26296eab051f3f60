#include "engine/RegisterTypes.h"
#include "engine/device/AudioSource.h"
#include "engine/device/WebView.h"
#include "engine/resources/Resources.h"
#include "engine/templates/Elements.h"

void RegisterDeviceTypes() {
  Resources::AddKind<AudioClip>({".ogg"}, [](const Resources::File& file) {
    return [path = file.file] { return std::make_shared<AudioClip>(path); };
  });
  Elements::Setting("clip", &AudioSource::clip);
  Elements::Setting("loop", &AudioSource::loop);
  Elements::Setting("volume", &AudioSource::SetVolume);
  Elements::Setting("pitch", &AudioSource::SetPitch);
  Elements::Add<AudioSource>("Sound");
  Elements::Add<WebView>("WebView");
  WebView::Register();
}
