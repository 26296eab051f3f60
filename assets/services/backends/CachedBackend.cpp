/*
 * Routes each request to the first backend that has the file and remembers the result. The two
 * caches call the function made by Load when they don't hold a file, and that function picks the
 * backend. Bundles and plain files are cached and cleared apart from each other.
 */
#include "assets/services/backends/CachedBackend.h"

#include <algorithm>

namespace Assets::Services::Backends {

// The order of `backends` is their priority.
CachedBackend::CachedBackend(std::shared_ptr<ILoadHelper> loadHelper,
                             std::vector<std::shared_ptr<IAssetBackend>> backends)
    : loadHelper(std::move(loadHelper)),
      backends(std::move(backends)),
      bundleCache(Load(&IAssetBackend::LoadBundle)),
      staticCache(Load(&IAssetBackend::LoadStatic)) {}

IAssetBackend* CachedBackend::FindBackend(const Models::Source& source) const {
  const auto found =
      std::ranges::find_if(backends, [&](const auto& backend) { return backend->IsAvailable(source); });
  return found == backends.end() ? nullptr : found->get();
}

template <class File>
std::function<Promise<File>(const Models::Source&)> CachedBackend::Load(
    Promise<File> (IAssetBackend::*load)(const Models::Source&)) {
  // The backend is chosen at each load, not at construction, so a file that has since arrived on
  // disk is found there. The function holds `this`, so the object must stay where it is.
  return [this, load](const Models::Source& source) {
    if (auto* const backend = FindBackend(source)) return (backend->*load)(source);
    return Promise<File>::Rejected(std::runtime_error("No backend is able to provide: " + source->Name));
  };
}

void CachedBackend::Clear() {
  if (!bundleCache.IsPending()) {
    // Unloading comes before clearing, because afterwards the cache could no longer name the
    // bundles that the helper must forget.
    bundleCache.ForEach([this](const Bundle& bundle) { loadHelper->UnloadBundle(bundle); });
    bundleCache.Clear();
  }
  if (!staticCache.IsPending()) staticCache.Clear();
}

}  // namespace Assets::Services::Backends
