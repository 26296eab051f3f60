/*
 * Decides which backend has a file, and downloads files that are asked for. The embedded backend
 * looks the name up among the bundled files, the prefetched one checks the disk. The lazy one
 * downloads to the path where the prefetched backend looks, then lets that backend do the loading.
 */
#include "assets/services/backends/AssetBackends.h"

#include "assets/services/PrebundledAssets.h"
#include "engine/device/Files.h"

namespace Assets::Services::Backends {

bool EmbedBackend::IsAvailable(const Models::Source& source) const {
  return PrebundledAssets::Has(AssetLocations::LocalFileName(*source));
}

bool PrefetchedBackend::IsAvailable(const Models::Source& source) const {
  return Files::Exists(PathOf(source));
}

Promise<Bundle> LazyBackend::LoadBundle(const Models::Source& source) {
  return Fetch(source).Then(lifetime, [this, source] { return Prefetched->LoadBundle(source); });
}

Promise<Bytes> LazyBackend::LoadStatic(const Models::Source& source) {
  return Fetch(source).Then(lifetime, [this, source] { return Prefetched->LoadStatic(source); });
}

Promise<> LazyBackend::Fetch(const Models::Source& source) {
  // The target must be the same LocalPath that PrefetchedBackend reads, or the check below fails
  // after every download.
  return Downloader->Download(source->Url, Locations->LocalPath(*source))
      .Then(
          lifetime,
          [this, source] {
            // Throwing here rejects the promise, so LoadBundle and LoadStatic don't go on to read
            // a missing file.
            if (!Prefetched->IsAvailable(source)) throw std::runtime_error("Show now be available");
          },
          [](const std::exception&) { throw std::runtime_error("Download failed"); });
}

}  // namespace Assets::Services::Backends
