/*
 * Starts the download of asset files and moves on when its state changes. Init subscribes to the
 * changes, Activate starts the prefetch, and OnProgress then reacts to each state, ending in
 * Advance or in an error message.
 */
#include "assets/views/DownloadProgressMediator.h"

#include "assets/services/I18nBackend.h"

namespace Assets::Views {

using Services::DownloadState;
namespace SourceType = Services::SourceType;

void DownloadProgressMediator::Init(const Value&) {
  listeners.Register(AssetPrefetcher->Info().ChangeSignal, this, &DownloadProgressMediator::OnProgress);
}

void DownloadProgressMediator::Activate() {
  Suspender->Delay(this, false);
  const bool isLoggedIn = CurrentSession->IsLoggedIn();
  // Without a login only the static files are fetched. The bundles wait until there is a session.
  AssetPrefetcher->Prefetch(isLoggedIn ? SourceType::Bundle | SourceType::Static : SourceType::Static);
}

void DownloadProgressMediator::OnProgress() {
  const auto& info = AssetPrefetcher->Info();
  // Activate asked for a delay. The first state after Ready ends it, including Finish and Error,
  // where no progress was shown.
  if (info.State != DownloadState::Ready) Suspender->Finish(this);
  if (info.State == DownloadState::Start) View->Show(info);
  if (info.State == DownloadState::Finish) Advance();
  if (info.State == DownloadState::Error)
    View->ShowDownloadError({lifetime, [this] { LevelLoader->LoadMain(); }});
}

void DownloadProgressMediator::Advance() {
  if (CurrentSession->IsLoggedIn()) return LevelLoader->LoadDashboard();
  // Must happen before the sign-in loads, so that its texts can come from the files just fetched.
  Services::I18nBackend::Install(*Babel, AssetManager.Shared());
  LevelLoader->LoadSignin();
}

}  // namespace Assets::Views
