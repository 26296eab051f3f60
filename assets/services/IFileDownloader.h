#pragma once

#include <string>

#include "base/Promise.h"

namespace Assets::Services {

// Fetches files. A file appears under its path only when it has arrived completely; until then it has a temporary name.
class IFileDownloader {
 public:
  virtual ~IFileDownloader() = default;
  // Reports its progress. While a file is on its way, everybody who wants it gets the same promise.
  virtual Promise<> Download(const std::string& url, const std::string& path) = 0;
  virtual bool IsWriting(const std::string& path) const = 0;  // whether a download uses this temporary name
};

}  // namespace Assets::Services
