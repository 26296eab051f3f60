/*
 * Makes .ogg files loadable as audio clips and web views usable as elements; the loader keeps its
 * own path, so it doesn't depend on `file`.
 */
#include "engine/RegisterTypes.h"
#include "engine/device/AudioSource.h"
#include "engine/device/WebView.h"
#include "engine/resources/Resources.h"
#include "engine/templates/Elements.h"

void RegisterDeviceTypes() {
  Resources::AddKind<AudioClip>({".ogg"}, [](const Resources::File& file) {
    return [path = file.file] { return std::make_shared<AudioClip>(path); };
  });
  Elements::Add<WebView>("WebView");
  WebView::Register();
}
