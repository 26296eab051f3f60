#pragma once

#include "assets/services/IAssetManager.h"
#include "assets/services/IAssetPrefetcher.h"
#include "assets/services/ICurrentSession.h"
#include "assets/views/DownloadProgressView.h"
#include "core/services/LevelLoader.h"
#include "framework/sections/viewbased/SectionMediator.h"
#include "framework/suspending/ISuspender.h"

namespace Assets::Views {

// Brings the files up to date, then takes the player on: to the game, or to the sign-in. When that fails,
// back to where the program starts.
class DownloadProgressMediator : public Qel::Sections::ViewBased::SectionMediator {
 public:
  void Init(const Value& data) override;

 private:
  void Activate() override;
  void OnProgress();
  void Advance();

  Injected<DownloadProgressView> View{this};
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
  Injected<Services::IAssetPrefetcher> AssetPrefetcher{this};
  Injected<Services::IAssetManager> AssetManager{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Services::ICurrentSession> CurrentSession{this};
  Injected<Qel::Suspending::ISuspender> Suspender{this};
};

}  // namespace Assets::Views
