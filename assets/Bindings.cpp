/*
 * Connects the asset module to a scene: its two sections with their mediators, its services and a
 * command for the start. `Perform` runs for every scene, so what is bound as a singleton belongs
 * to that scene's injector. The manifest, the load helper and the downloader come from `Shared`
 * instead and outlive the change of scene.
 */
#include "assets/Bindings.h"

#include "assets/Entry.h"
#include "assets/services/AesCryptoService.h"
#include "assets/services/AssetManager.h"
#include "assets/services/AssetPrefetcher.h"
#include "assets/services/EngineFileDownloader.h"
#include "assets/services/ManifestManager.h"
#include "assets/services/TextureManagers.h"
#include "assets/services/backends/AssetBackends.h"
#include "assets/services/backends/EngineLoadHelper.h"
#include "assets/views/AssetExplorer.h"
#include "assets/views/DownloadProgressMediator.h"
#include "engine/inject/Context.h"
#include "engine/runtime/Runtime.h"

namespace Assets {

using namespace Services;
using namespace Services::Backends;

namespace {

// Bound as values that all scenes share.
struct Shared {
  // `Runtime::System` creates this object and hands it the runtime, which isn't needed here.
  explicit Shared(Runtime&) {}
  const std::shared_ptr<ManifestManager> manifestManager = std::make_shared<ManifestManager>();
  const std::shared_ptr<EngineLoadHelper> loadHelper = std::make_shared<EngineLoadHelper>();
  const std::shared_ptr<EngineFileDownloader> downloader = std::make_shared<EngineFileDownloader>();
  // Lives here and not in `BootCommand`, because each scene has its own command.
  bool cleanedUp = false;
};
Shared& OfProcess() { return Runtime::Current().System<Shared>(); }

// Old pictures are deleted at the start of the program, because later some are in use.
class BootCommand : public Command {
  void Execute() override {
    // `std::exchange` sets the flag and returns its old value. The first scene gets false and
    // cleans up; the second gets true and skips it. The flag is set before the cleaning, so a
    // cleaning that throws isn't tried again by the next scene.
    if (!std::exchange(OfProcess().cleanedUp, true)) TextureManager->CleanUpCache();
  }
  Injected<ITextureManager> TextureManager{this};
};

}  // namespace

void Bindings::Perform(Context& context) {
  Injector& injector = context.injector;
  injector.Get<Qel::Sections::ISwitcher>()->Map<Views::DownloadProgressView>(
      "Download", "Assets/Sections/Section - Download");
  context.mediation.Bind<Views::DownloadProgressView>().To<Views::DownloadProgressMediator>();
  using namespace Views::AssetExplorer;
  injector.Get<Qel::Sections::ISwitcher>()->Map<AssetExplorerView>("Explorer",
                                                                   "Assets/Sections/Section - Explorer");
  context.mediation.Bind<AssetExplorerView>().To<AssetExplorerMediator>();
  injector.Bind<AssetExplorerSignals>().AsSingleton();

  injector.Bind<IEntry>().To<Entry>().AsSingleton();
  // Bound to an existing object, so a later scene gets the same downloader and still knows which
  // files are being written.
  injector.Bind<IFileDownloader>().To(OfProcess().downloader);
  injector.Bind<ILoadHelper>().To(OfProcess().loadHelper);
  injector.Bind<ITextureManager>().To<CachedTextureManager>().AsSingleton();
  injector.Bind<AssetCleaner>().AsSingleton();
  injector.Bind<AssetLocations>().AsSingleton();
  injector.Bind<AssetCache>().AsSingleton();
  injector.Bind<BundleLoader>().AsSingleton();
  injector.Bind<StaticLoader>().AsSingleton();
  injector.Bind<ICryptoService>().To<AesCryptoService>().AsSingleton();
  // The manifest loaded in one scene is thus still there in the next.
  injector.Bind<IManifestManager>().To(OfProcess().manifestManager);
  injector.Bind<IAssetManager>().To<AssetManager>().AsSingleton();
  // The three backends share one interface and differ by name. `AssetCache` asks for exactly these
  // names, so a change here must be made there too.
  injector.Bind<IAssetBackend>("embed").To<EmbedBackend>().AsSingleton();
  injector.Bind<IAssetBackend>("prefetch").To<PrefetchedBackend>().AsSingleton();
  injector.Bind<IAssetBackend>("lazy").To<LazyBackend>().AsSingleton();
  injector.Bind<IAssetPrefetcher>().To<AssetPrefetcher>().AsSingleton();

  // Every scene binds the command, and the `cleanedUp` flag limits it to one cleaning per run.
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

}  // namespace Assets
