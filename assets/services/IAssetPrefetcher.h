#pragma once

#include "assets/services/DownloadInfo.h"

namespace Assets::Services {

// Kinds of files; they can be added up.
namespace SourceType {
inline constexpr int Unknown = 0, Bundle = 1, Static = 2;
}

// Brings the device's files up to date with a new manifest: deletes what it doesn't name, and downloads what
// is wanted before the player goes on.
class IAssetPrefetcher {
 public:
  virtual ~IAssetPrefetcher() = default;
  virtual DownloadInfo& Info() = 0;  // every run ends in `Finish` or `Error`
  virtual void Prefetch(int sourceTypes) = 0;
};

}  // namespace Assets::Services
