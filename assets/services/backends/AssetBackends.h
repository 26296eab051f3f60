/*
 * Offers three sources for the files of the manifest behind one interface. The two on-device
 * sources share their loading code and differ in the path they build and in how they test for a
 * file. The third downloads first and then delegates to the backend injected as "prefetch".
 */
#pragma once

#include "assets/services/AssetLocations.h"
#include "assets/services/IFileDownloader.h"
#include "assets/services/backends/IAssetBackend.h"
#include "engine/inject/Injected.h"

namespace Assets::Services::Backends {

// Files that are on the device.
class FileBackend : public Injectable, public IAssetBackend {
 public:
  Promise<Bundle> LoadBundle(const Models::Source& source) override {
    return LoadHelper->LoadBundle(PathOf(source));
  }
  Promise<Bytes> LoadStatic(const Models::Source& source) override {
    return LoadHelper->LoadStatic(PathOf(source));
  }

 protected:
  // The one thing a subclass must supply for loading: both load methods pass its result to the
  // load helper.
  virtual std::string PathOf(const Models::Source& source) const = 0;
  Injected<AssetLocations> Locations{this, Kept};

 private:
  Injected<ILoadHelper> LoadHelper{this, Kept};
};

// Files that came with the program.
class EmbedBackend : public FileBackend {
 public:
  bool IsAvailable(const Models::Source& source) const override;

 private:
  std::string PathOf(const Models::Source& source) const override { return Locations->EmbedPath(*source); }
};

// Downloaded files.
class PrefetchedBackend : public FileBackend {
 public:
  // Looks at the disk at each call, so a file counts as available as soon as it has been
  // downloaded.
  bool IsAvailable(const Models::Source& source) const override;

 private:
  std::string PathOf(const Models::Source& source) const override { return Locations->LocalPath(*source); }
};

// All files of the manifest, which this downloads.
class LazyBackend : public Injectable, public IAssetBackend {
 public:
  // Claims each source without a check, and a failed download shows only in the promise.
  // CachedBackend takes the first backend that says yes, so in its list this one must come after
  // the others, which would otherwise never be asked.
  bool IsAvailable(const Models::Source&) const override { return true; }
  Promise<Bundle> LoadBundle(const Models::Source& source) override;
  Promise<Bytes> LoadStatic(const Models::Source& source) override;

 private:
  Promise<> Fetch(const Models::Source& source);

  Injected<AssetLocations> Locations{this, Kept};
  Injected<IFileDownloader> Downloader{this, Kept};
  // Must resolve to a backend that reads from LocalPath, since Fetch downloads to there.
  Injected<IAssetBackend> Prefetched{this, "prefetch", Kept};
  Lifetime lifetime;
};

}  // namespace Assets::Services::Backends
