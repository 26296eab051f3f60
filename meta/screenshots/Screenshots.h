#pragma once

#include <chrono>
#include <optional>
#include <string>
#include <vector>

#include "base/signals/Signal.h"

class Context;

// The player photographs the game, keeps the pictures in a gallery and shares them. A screen gets its button from its
// template alone:
//
//   <Use path="IngameScreenshots/Button" anchor="top right" position="-48 -28" DoShareAtOnce="no"/>
namespace IngameScreenshots {

inline constexpr const char* HubSection = "IngameScreenshots.Hub";

struct ScreenshotSignals {
  Signal<bool> TakeScreenshot;           // whether he is offered to share it at once
  Signal<std::string> ShareScreenshot;   // the path of a full-size file
  Signal<std::string> DeleteScreenshot;  // the path of a thumbnail
  Signal<> ScreenshotFinished;           // the window that followed a capture has gone
  Signal<> ScreenshotFailed;
  Signal<> BackdropOut, CloseShareWindow;
};

// A picture's two files have the same name.
struct ScreenshotInfo {
  std::string FullSizePath, ThumbnailPath;
  bool WithDirectShare;
};

class IScreenshotsService {
 public:
  virtual ~IScreenshotsService() = default;
  virtual bool DoesThumbnailFolderExist() const = 0;  // from the first capture on
  virtual void Capture(bool withShare) = 0;
  // The paths of all thumbnails. Sorted as texts they are in the order of capture.
  virtual std::vector<std::string> GetThumbnails() const = 0;
  // When a picture was taken, or none for a file that has gone.
  virtual std::optional<std::chrono::system_clock::time_point> GetCreationTime(
      const std::string& path) const = 0;
  virtual std::string GetFullSizeFromThumbnail(const std::string& thumbnailPath) const = 0;
  // Deletes both files, as far as they are there.
  virtual void DeleteScreenshot(const std::string& thumbnailPath) = 0;
};

struct Bindings {
  static void Perform(::Context& context);
  static void NameTypes();
};

}  // namespace IngameScreenshots
