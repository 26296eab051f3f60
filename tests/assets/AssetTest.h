/*
 * Lets a test play scene after scene against a local game server that hands out files from a map,
 * so that requests, disk contents and loaded assets can be checked. NextScene swaps the injection
 * context, while the session, level loader, config, texts, server and folder stay for the whole
 * test. Host has to fill the map before Prefetch, Load or Text need the manifest, and these three
 * advance the time by a second so that answers can arrive. Asked and FilesOnDevice then tell what
 * was requested and what was left on the disk.
 */
#pragma once

#include <gmock/gmock.h>

#include "assets/Bindings.h"
#include "assets/services/IAssetManager.h"
#include "assets/services/IAssetPrefetcher.h"
#include "assets/services/ICurrentSession.h"
#include "assets/services/IManifestManager.h"
#include "backend/GameServer.h"
#include "base/Json.h"
#include "core/models/boot/Config.h"
#include "core/services/LevelLoader.h"
#include "engine/device/Files.h"
#include "engine/inject/Context.h"
#include "engine/resources/Resources.h"
#include "framework/i18n/Babel.h"
#include "framework/i18n/backends/StaticBackend.h"
#include "framework/notifications/Notifier.h"
#include "framework/remote/PinnedCertificatesHandler.h"
#include "framework/sections/Switcher.h"
#include "framework/suspending/Suspender.h"
#include "tests/support/EngineTest.h"

// One scene after another with its assets, downloaded from the local server:
//
//   Host(R"({"a": {"url": "@/a-1.txt", "loading": "prefetch"}})", {{"a-1.txt", "content"}});
//   Prefetch();
//   EXPECT_EQ(Text("a"), "content");
class AssetTest : public EngineTest {
 protected:
  // Both fields are read on every call, so a test can change them in the middle of a scene.
  struct Session : Assets::Services::ICurrentSession {
    bool isLoggedIn = false;
    std::string region;
    bool IsLoggedIn() const override { return isLoggedIn; }
    std::string Region() const override { return region; }
  };
  // Names are appended, so two loads show up as one joined text and an empty text means that no
  // level was loaded. The sign-in level is noted as "Start".
  struct LevelLoader : Core::Services::ILevelLoader {
    std::string loaded;
    void LoadMain() override { loaded += "Main"; }
    void LoadDownload() override { loaded += "Download"; }
    void LoadSignin() override { loaded += "Start"; }
    void LoadDashboard() override { loaded += "Dashboard"; }
  };

  // Every new context is bound to these same instances, so what a test sets or reads here carries
  // over from scene to scene.
  const std::shared_ptr<Session> session = std::make_shared<Session>();
  const std::shared_ptr<LevelLoader> levels = std::make_shared<LevelLoader>();
  const std::shared_ptr<Core::Models::Boot::Config> config = Make<Core::Models::Boot::Config>();
  const std::shared_ptr<Qel::I18n::Babel> babel = std::make_shared<Qel::I18n::Babel>();
  Backend::GameServer server{runtime, {"", runtime.options.settings.string()}};
  Dictionary<std::string, std::string> hosted;  // contents of the files by name
  std::vector<std::string> asked;               // names of the requested files, in order
  Lifetime lifetime;
  const std::string folder = (data / "assets").string();

  // The base class is constructed first, because the server below already reads the path of the
  // settings file from the runtime. SettingsFile is static, as no member exists at that point.
  AssetTest() : EngineTest({.settings = SettingsFile()}) {
    server.web.On("/files/", [this](const Backend::WebCall& call) {
      const std::string name = call.path.substr(std::string("/files/").size());
      // The name is noted before the lookup, so a file that isn't hosted counts as asked for, too,
      // although it is answered with 404.
      asked.push_back(name);
      const std::string* content = hosted.Find(name);
      return content ? Backend::WebReply{200, *content} : Backend::WebReply{404, ""};
    });
    // The manifest is served by the handler above like any other file, which is why "manifest"
    // turns up in Asked.
    config->Update({{"assets", ValueDictionary{{"manifest", "/files/manifest"}}}});
    NextScene();
  }
  ~AssetTest() override {
    // The scene isn't a member of this class and would outlive the members here. Clearing it first
    // lets its objects go while the context and the server still exist.
    scene.Clear();
    context.reset();
    std::filesystem::remove(runtime.options.settings);
  }

  void NextScene() {
    // Assigning alone would build the new context while the old one is still alive. The reset
    // makes sure that there are never two at once.
    context.reset();
    context = std::make_unique<TestContext>(*this);
    context->Start();
  }
  template <class T>
  std::shared_ptr<T> Get() {
    // Resolves in the current context, so whatever was fetched before NextScene belongs to the
    // scene before.
    return context->injector.Get<T>();
  }

  // "@" in an address stands for the folder of the files. Every static file is an asset under its own name.
  void Host(std::string statics, Dictionary<std::string, std::string> files, std::string bundles = "{}",
            ValueDictionary assets = {}) {
    const Value parsed = Json::Parse(statics);
    for (const auto& [name, file] : parsed.As<ValueDictionary>())
      if (!assets.ContainsKey(name)) assets[name] = ValueDictionary{{"source", "static://" + name}};
    // The statics and bundles go in as they were written, so their order in the manifest is the
    // one in the test.
    std::string manifest = R"({"version": "1", "statics": )" + statics + R"(, "bundles": )" + bundles +
                           R"(, "assets": )" + Json::Write(assets) + "}";
    // Runs until no "@" is left, so neither the server's address nor a file name may contain one.
    // "@/a-1.txt" becomes the address followed by "/files/a-1.txt", from which the handler reads
    // the name "a-1.txt".
    for (std::size_t at; (at = manifest.find('@')) != manifest.npos;)
      manifest.replace(at, 1, server.Address() + "/files");
    // Replaces all files of an earlier call. The manifest has to be added afterwards, or this
    // assignment would drop it.
    hosted = std::move(files);
    hosted["manifest"] = std::move(manifest);
  }
  // Fetches static files only, unless the caller passes the flag for bundles as well.
  void Prefetch(int types = Assets::Services::SourceType::Static) {
    Get<Assets::Services::IAssetPrefetcher>()->Prefetch(types);
    Advance(1);
  }
  // Empties the list as it returns it, so each call tells only the requests since the call before.
  std::vector<std::string> Asked() { return std::exchange(asked, {}); }
  std::vector<std::string> FilesOnDevice() {
    std::vector<std::string> names;
    // The folder may not exist before the first download, which counts as no files.
    if (!Files::Exists(folder)) return names;
    for (const std::string& path : Files::List(folder))
      names.push_back(std::filesystem::path(path).filename());
    return names;
  }

  // What a request brings, or the error.
  template <class M>
  std::shared_ptr<M> Load(const std::string& asset, std::string& error) {
    // When neither a value nor a failure comes within the second, the result is null and the error
    // keeps what the caller put into it.
    std::shared_ptr<M> loaded;
    Get<Assets::Services::IAssetManager>()->Request<M>(asset).Then(
        lifetime, [&](const std::shared_ptr<M>& value) { loaded = value; },
        [&](const std::exception& failure) { error = failure.what(); });
    Advance(1);
    return loaded;
  }
  // Gives the error message in place of the text, so one comparison in a test covers both success
  // and failure.
  std::string Text(const std::string& asset) {
    std::string error;
    const auto text = Load<TextAsset>(asset, error);
    return text ? text->text : error;
  }

 private:
  struct TestContext : Context {
    explicit TestContext(AssetTest& test) : test(test) {}
    void MapBindings() override {
      using namespace Qel;
      injector.Bind<Suspending::ISuspender>().To<Suspending::Suspender>().AsSingleton();
      injector.Bind<Sections::ISwitcher>().To<Sections::Switcher>().AsSingleton();
      injector.Bind<Notifications::IPopupQueue>().To<Notifications::PopupQueue>().AsSingleton();
      injector.Bind<Notifications::INotifier>().To<Notifications::Notifier>().AsSingleton();
      // Bound to the test's own object, as are the session, the levels and the config below, so
      // these survive the change of contexts.
      injector.Bind<I18n::IBabel>().To(test.babel);
      Assets::Bindings::Perform(*this);
      injector.Bind<Assets::Services::ICurrentSession>().To(test.session);
      injector.Bind<Core::Services::ILevelLoader>().To(test.levels);
      injector.Bind<Core::Models::Boot::Config>().To(test.config);
      injector.Bind<Remote::PinnedCertificatesHandler>().To(
          std::make_shared<Remote::PinnedCertificatesHandler>(List<std::string>{}));
    }
    AssetTest& test;
  };
  // The process id keeps test programs that run side by side from sharing a settings file. The
  // destructor removes the file.
  static std::string SettingsFile() {
    return std::filesystem::temp_directory_path() /
           ("brivantor-assets-" + std::to_string(getpid()) + ".json");
  }
  std::unique_ptr<TestContext> context;
};
