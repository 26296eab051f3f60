#pragma once

#include <vector>

#include "assets/services/PromisingCache.h"
#include "assets/services/backends/IAssetBackend.h"

namespace Assets::Services::Backends {

// Takes each file from the first backend that has it, and loads it once however many assets it holds.
class CachedBackend : public IAssetBackend {
 public:
  CachedBackend(std::shared_ptr<ILoadHelper> loadHelper,
                std::vector<std::shared_ptr<IAssetBackend>> backends);

  bool IsAvailable(const Models::Source& source) const override { return FindBackend(source) != nullptr; }
  Promise<Bundle> LoadBundle(const Models::Source& source) override { return bundleCache.Get(source); }
  Promise<Bytes> LoadStatic(const Models::Source& source) override { return staticCache.Get(source); }
  void Clear();  // keeps the bundles while a bundle is being loaded, and likewise the plain files

 private:
  IAssetBackend* FindBackend(const Models::Source& source) const;
  template <class File>
  std::function<Promise<File>(const Models::Source&)> Load(
      Promise<File> (IAssetBackend::*load)(const Models::Source&));

  std::shared_ptr<ILoadHelper> loadHelper;
  std::vector<std::shared_ptr<IAssetBackend>> backends;
  PromisingCache<Models::Source, Bundle> bundleCache;
  PromisingCache<Models::Source, Bytes> staticCache;
};

}  // namespace Assets::Services::Backends
