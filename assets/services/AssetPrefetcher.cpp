/*
 * Loads the manifest, has obsolete files deleted, queues the files that are wanted early and
 * downloads them one after another. Each finished download calls `Next` for the following one,
 * while `info` carries the progress. A failure ends the run, and what is left in the queue is
 * dropped by the next run.
 */
#include "assets/services/AssetPrefetcher.h"

#include "assets/services/PrebundledAssets.h"
#include "engine/device/Files.h"

namespace Assets::Services {

void AssetPrefetcher::Prefetch(int sourceTypes) {
  info.Prepare();
  ManifestManager->Load()
      .Then(lifetime,
            [this, sourceTypes] {
              const auto manifest = ManifestManager->Manifest();
              Cleaner->RemoveObsoleteFiles(*manifest);
              queue.Clear();
              // The kinds are bits: 3 queues both bundles and static files.
              if (sourceTypes & SourceType::Bundle) Enqueue(manifest->Bundles);
              if (sourceTypes & SourceType::Static) Enqueue(manifest->Statics);
            })
      .Then(
          lifetime,
          [this] {
            // `Start(0)` would finish the run itself and `Next` would finish it again, so an empty
            // queue goes straight to `Next`.
            if (!queue.IsEmpty()) info.Start(queue.Count());
            Next();
          },
          [this](const std::exception&) { info.Error(); });
}

// That a file is there is enough: new content has a new name.
void AssetPrefetcher::Enqueue(const Models::AssetManifest::Entries<Models::AssetManifest::Source>& files) {
  for (const auto& [name, source] : files) {
    const bool isWanted =
        source->Loading == Models::LoadMode::Prefetch || source->Loading == Models::LoadMode::Embed;
    // Even an `Embed` file is downloaded when the program came without it.
    if (isWanted && !PrebundledAssets::Has(AssetLocations::LocalFileName(*source)) &&
        !Files::Exists(Locations->LocalPath(*source))) {
      queue.Add(source);
    }
  }
}

void AssetPrefetcher::Next() {
  if (queue.IsEmpty()) return info.Finish();
  const Models::Source source = queue.Dequeue();
  const auto download = Downloader->Download(source->Url, Locations->LocalPath(*source));
  download.OnProgress(lifetime, [this](float progress) { info.FileProgress(progress); });
  download.Then(
      lifetime,
      [this] {
        info.FileFinished();
        Next();
      },
      [this](const std::exception&) { info.Error(); });
}

}  // namespace Assets::Services
