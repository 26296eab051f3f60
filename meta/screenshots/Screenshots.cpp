/*
 * Takes, stores and deletes the pictures and wires the module together. Views send
 * ScreenshotSignals, and ScreenshotsObserver turns them into calls of the screenshot service, the
 * share service or the notifier. A capture goes from the flash and the grabbed frame to a
 * background job that writes both files, and then back to the overlay or to ScreenshotFailed.
 * TrackingCommand listens to the same signals on its own. Perform binds all this and ties the boot
 * and tracking commands to the start of the context.
 */
#include "meta/screenshots/Screenshots.h"

#include <filesystem>

#include "core/ModuleBoot.h"
#include "core/services/ShareService.h"
#include "core/tracking/Signals.h"
#include "engine/device/Files.h"
#include "engine/inject/Context.h"
#include "engine/render/ScreenCapture.h"
#include "engine/runtime/Background.h"
#include "framework/logging/Logger.h"
#include "framework/ui/EngineFactory.h"
#include "meta/screenshots/Buttons.h"
#include "meta/screenshots/Gallery.h"

namespace IngameScreenshots {

using namespace Views;

namespace {

constexpr int ThumbnailWidth = 300;

// The parts run from year to millisecond with fixed widths, so the names sort as texts by local
// time.
std::string FileName(std::chrono::system_clock::time_point time) {
  const std::time_t seconds = std::chrono::system_clock::to_time_t(time);
  const auto milliseconds =
      std::chrono::duration_cast<std::chrono::milliseconds>(time.time_since_epoch()).count();
  std::tm local{};
  char date[32];
  std::strftime(date, sizeof date, "%Y-%m-%d-%H-%M-%S-", localtime_r(&seconds, &local));
  // Adding 1000 and cutting the first digit pads with zeros: 7 ms becomes 1007 and then "007".
  return "Screenshot_" + (date + std::to_string(1000 + milliseconds % 1000).substr(1)) + ".png";
}

void WritePng(const std::string& path, const Pixels& picture) {
  const std::vector<std::byte> png = picture.EncodePng();
  Files::Write(path, {reinterpret_cast<const char*>(png.data()), png.size()});
}

// On a worker. It leaves both files or none, and returns the thumbnail.
Pixels Save(const Pixels& picture, const ScreenshotInfo& info) try {
  // Keeps the picture's shape: 1920 x 1080 gives 300 * 1080 / 1920 = 168.75, which is cut to 168.
  const float height =
      static_cast<float>(ThumbnailWidth * picture.height) / static_cast<float>(picture.width);
  Pixels thumbnail = Scaled(picture, ThumbnailWidth, static_cast<int>(height));
  // The full-size file goes first, because the gallery lists thumbnails: a new picture can't
  // appear there before its full size is written.
  WritePng(info.FullSizePath, picture);
  WritePng(info.ThumbnailPath, thumbnail);
  return thumbnail;
} catch (...) {
  std::error_code ignored;
  // The error code keeps remove from throwing, so that the original error is the one passed on.
  std::filesystem::remove(info.FullSizePath, ignored);
  throw;
}

class ScreenshotsService : public Service, public IScreenshotsService {
  void PostConstruct() override {
    view = &Qel::UI::EngineFactory::Create<ScreenshotView>("IngameScreenshots/ScreenshotView");
  }

  bool DoesThumbnailFolderExist() const override {
    std::error_code ignored;
    return std::filesystem::is_directory(thumbnailFolder, ignored);
  }

  void Capture(bool withShare) override {
    view->ShowFlash();
    // Both paths take their name from one reading of the clock; GetFullSizeFromThumbnail relies on
    // the names being equal.
    const std::string name = FileName(Runtime::Current().clock.Wall());
    const ScreenshotInfo info{fullSizeFolder + name, thumbnailFolder + name, withShare};
    // Goes by value into the callbacks, since they may run after Capture has returned.
    capture.Take()
        .Then(lifetime,
              [info](const ScreenCapture::Shot& picture) {
                return Background([picture, info] { return Save(*picture, info); });
              })
        .Then(
            lifetime,
            [this, info](const Pixels& thumbnail) {
              view->ShowOverlay(std::make_shared<Texture>("Thumbnail", thumbnail), info);
            },
            [this](const std::exception& error) {
              logger.Error(std::string("Screenshot could not be saved: ") + error.what());
              // Enables the screenshot button again and has the observer show the error.
              Signals->ScreenshotFailed.Dispatch();
            });
  }

  std::vector<std::string> GetThumbnails() const override {
    // Before the first capture there is no folder to list.
    if (!DoesThumbnailFolderExist()) return {};
    auto paths = Files::List(thumbnailFolder);
    std::erase_if(paths, [](const std::string& path) { return !path.ends_with(".png"); });
    return paths;
  }

  std::optional<std::chrono::system_clock::time_point> GetCreationTime(
      const std::string& path) const override {
    return Files::Exists(path) ? std::optional(Files::CreationTime(path)) : std::nullopt;
  }

  std::string GetFullSizeFromThumbnail(const std::string& thumbnailPath) const override {
    // Only the folder is exchanged; whether the full-size file exists isn't checked.
    return fullSizeFolder + std::filesystem::path(thumbnailPath).filename().string();
  }

  void DeleteScreenshot(const std::string& thumbnailPath) override {
    Files::Delete(thumbnailPath);
    Files::Delete(GetFullSizeFromThumbnail(thumbnailPath));
  }

  Injected<ScreenshotSignals> Signals{this};
  ScreenCapture& capture = Runtime::Current().System<ScreenCapture>();
  // root must stay first, as members are initialised in the order of declaration. Each folder ends
  // in a slash because file names are appended directly.
  const std::string root = Runtime::Current().System<Folders>().Persistent() + "/Brivantor_Screenshots/",
                    fullSizeFolder = root + "FullSize/", thumbnailFolder = root + "Thumbnail/";
  Qel::Logging::Logger logger{"Screenshot Service"};
  Ref<ScreenshotView> view;
};

class ScreenshotsObserver : public Service {
  void PostConstruct() override {
    Signals->TakeScreenshot.AddListener(lifetime,
                                        [this](bool withShare) { Screenshots->Capture(withShare); });
    Signals->DeleteScreenshot.AddListener(
        lifetime, [this](const std::string& path) { Screenshots->DeleteScreenshot(path); });
    Signals->ShareScreenshot.AddListener(lifetime,
                                         [this](const std::string& path) { ShareSevice->Share(path, ""); });
    Signals->ScreenshotFailed.AddListener(lifetime,
                                          [this] { Notifier->ShowError("screenshots.save.error"); });
  }
  Injected<ScreenshotSignals> Signals{this};
  Injected<IScreenshotsService> Screenshots{this};
  Injected<Core::Services::IShareSevice> ShareSevice{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

using BootCommand = Core::ModuleBoot<ScreenshotsObserver>;

// Reports requests, not results: a capture counts as taken even if saving it fails later.
class TrackingCommand : public Command {
  void Execute() override {
    Signals->TakeScreenshot.AddListener(lifetime, EventSignals->ScreenshotTake);
    Signals->ShareScreenshot.AddListener(lifetime, EventSignals->ScreenshotShare);
    Signals->DeleteScreenshot.AddListener(lifetime, EventSignals->ScreenshotDelete);
  }
  Injected<ScreenshotSignals> Signals{this};
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
};

}  // namespace

void Bindings::Perform(::Context& context) {
  // Makes the gallery reachable under HubSection, the name that the hub button switches to.
  context.injector.Get<Qel::Sections::ISwitcher>()->Map<HubView>(
      HubSection, "IngameScreenshots/Sections/Section - IngameScreenshotsHub");
  context.injector.Bind<IScreenshotsService>().To<ScreenshotsService>().AsSingleton();
  // One instance for all, or a signal sent by a view would miss the listeners on another.
  context.injector.Bind<ScreenshotSignals>().AsSingleton();
  context.injector.Bind<ScreenshotsObserver>().AsSingleton();
  context.mediation.Bind<HubView>().To<HubMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

void Bindings::NameTypes() {
  Class::Names<ScreenshotButtonConfigMapping, ScreenshotButtonConfigView, ScreenshotButtonMapping,
               HubButtonConfigMapping, ScreenshotMapping, FlashMapping, ThumbnailMapping,
               FileSavedInfoMapping, ShareWindowMapping>();
  Class::Names<HubMapping, ItemMapping>("IngameScreenshots");
}

}  // namespace IngameScreenshots
