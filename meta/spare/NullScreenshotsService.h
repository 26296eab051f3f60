#pragma once

#include "meta/screenshots/Screenshots.h"

namespace IngameScreenshots {

// For a game without screenshots: it has none and takes none.
class NullScreenshotsService : public IScreenshotsService {
 public:
  bool DoesThumbnailFolderExist() const override { return false; }
  void Capture(bool) override {}
  std::vector<std::string> GetThumbnails() const override { return {}; }
  std::optional<std::chrono::system_clock::time_point> GetCreationTime(const std::string&) const override {
    return {};
  }
  std::string GetFullSizeFromThumbnail(const std::string&) const override { return ""; }
  void DeleteScreenshot(const std::string&) override {}
};

}  // namespace IngameScreenshots
