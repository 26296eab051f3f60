/*
 * Checks how the controllers react when a server's answers are altered, refused or cut off. The
 * fixture creates the server and a player, points the configuration at that server and builds a
 * context whose injector hands out the controllers. A test queues an intervention for the next
 * message of a given name, triggers the request, lets time pass with Advance and then looks at the
 * signals heard. The order matters: the intervention must be waiting before the request, and the
 * answer needs the time to arrive.
 */
#include <gmock/gmock.h>

#include "backend/GameServer.h"
#include "core/Bindings.h"
#include "core/config/AppConfig.h"
#include "core/controllers/BootConfigController.h"
#include "core/controllers/RealtimeControllers.h"
#include "core/controllers/VersionController.h"
#include "core/tracking/TrackingController.h"
#include "engine/device/Desktop.h"
#include "engine/inject/Context.h"
#include "framework/RegisterTypes.h"
#include "framework/async/Timing.h"
#include "framework/hardware/EngineDeviceService.h"
#include "framework/i18n/Babel.h"
#include "framework/i18n/backends/StaticBackend.h"
#include "framework/remote/HttpActionApi.h"
#include "framework/remote/SmartfoxRealtimeApi.h"
#include "framework/spare/EngineRequestPerformerFactory.h"
#include "framework/suspending/Suspender.h"
#include "shell/commands/BootCommand.h"
#include "shell/services/remote/Endpoint.h"
#include "tests/support/EngineTest.h"

using namespace Core::Controllers;
using namespace Qel;
using Backend::GameServer;
using Backend::Player;
using testing::ElementsAre;

namespace {

// AsSingleton matters to the tests: a signal listened to through one Get must belong to the same
// controller that a later Get returns.
struct TestContext : Context {
  void MapBindings() override {
    injector.Bind<Remote::IRealtimeApi>().To<Remote::SmartfoxRealtimeApi>().AsSingleton();
    injector.Bind<Remote::IActionApi>().To<Remote::HttpActionApi>().AsSingleton();
    injector.Bind<Remote::IEndpoint>().To<::Services::Remote::Endpoint>().AsSingleton();
    injector.Bind<Network::Http::IClient>().To(std::make_shared<Network::Http::Client>(
        std::make_shared<Network::Http::EngineRequestPerformerFactory>()));
    injector.Bind<Suspending::ISuspender>().To<Suspending::Suspender>().AsSingleton();
    injector.Bind<Notifications::IPopupQueue>().To<Notifications::PopupQueue>().AsSingleton();
    injector.Bind<Notifications::INotifier>().To<Notifications::Notifier>().AsSingleton();
    injector.Bind<Async::ITiming>().To<Async::Timing>().AsSingleton();
    injector.Bind<Hardware::IDeviceService>().To<Hardware::EngineDeviceService>().AsSingleton();
    injector.Bind<Core::Services::ICampaignLoader>().To<::Services::TrackingCampaignLoader>().AsSingleton();
    const auto babel = std::make_shared<I18n::Babel>();
    babel->SetBackend(std::make_shared<I18n::Backends::StaticBackend>());
    babel->SetLocaleFromQel("en");
    injector.Bind<I18n::IBabel>().To(babel);
    Tracking::Bindings::Perform(*this);
    Core::Bindings::PerformGlobal(*this);
    injector.Bind<ServerMessageController>().AsSingleton();
    injector.Bind<KeepAliveController>().AsSingleton();
    injector.Bind<IUserController>().To<UserController>().AsSingleton();
    injector.Bind<IGameConfigController>().To<GameConfigController>().AsSingleton();
    Core::Bindings::PerformDashboard(*this);
  }
};

// The core against the local server, over real sockets.
class ConnectionTest : public EngineTest {
 protected:
  GameServer server{runtime};
  Player player = server.players.Create();
  std::vector<std::string> heard;
  // Declared after `heard` and so destroyed before it, because the listeners tied to it write into
  // that vector.
  Lifetime lifetime;

  ConnectionTest() {
    RegisterFrameworkTypes();
    // The server member exists before this body runs, so its address is known. It has to be set
    // before the context is created, since whatever the context builds may already read it.
    AppConfig::Build().CurrentConfig->BootServer = server.Address();
    Object& root = scene.Create("Root");
    root.tag = "Sections";
    root.Add<ContextRoot<TestContext>>();
  }
  template <class T>
  std::shared_ptr<T> Get() {
    return Context::Current()->injector.Get<T>();
  }
  void Note(Signal<>& signal, std::string name) {
    signal.AddListener(lifetime, [this, name] { heard.push_back(name); });
  }
  // Leaves an empty list behind, so each expectation covers just the signals since the previous
  // call. That is how `ElementsAre()` without arguments can show that nothing new was heard.
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }

  // Init comes before Connect, as it supplies host, zone and credentials. Advance gives the login
  // time to finish and the configuration time to follow: the match test hears "config" right after
  // this call.
  void LogIn() {
    const auto api = Get<Remote::IRealtimeApi>();
    Remote::Smartfox::ConnectConfig config;
    config.Transport.Host = "127.0.0.1";
    config.Transport.Port = server.RealtimePort();
    config.Transport.Zone = "Game";
    config.Login = {player.uid, player.Password(), Dictionary<std::string, std::string>{}};
    api->Init(config);
    api->Connect();
    Advance(0.3);
  }
};

}  // namespace

TEST_F(ConnectionTest, VersionAndBootDecideHowItGoesOn) {
  const auto version = Get<IVersionController>();
  Note(version->VersionMatchSignal, "match");
  Note(version->VersionMismatchSignal, "mismatch");
  Note(version->CommunicationErrorSignal, "no version");
  const std::string own = AppVersion;
  // The server's number acts as a lower limit, not as an exact match: the program's own version
  // and 0.1 give "match", 999.0 gives "mismatch", and so does the own version with ".0" added.
  // "nine" can't be read as a version and ends in "no version", like the cut connection below.
  for (const std::string& number :
       {own, std::string("0.1"), std::string("999.0"), own + ".0", std::string("nine")}) {
    server.interventions.Next("version", {.change = [number](ValueDictionary& o) { o["version"] = number; }});
    version->GetVersion();
    Advance(0.2);
  }
  server.interventions.Next("version", {.cut = true});
  version->GetVersion();
  Advance(0.2);
  EXPECT_THAT(Heard(), ElementsAre("match", "match", "mismatch", "mismatch", "no version", "no version"));

  const auto boot = Get<IBootConfigController>();
  Note(boot->GameConfigLoadedSignal, "loaded");
  Note(boot->GameIsOverSignal, "over");
  Note(boot->CommunicationErrorSignal, "no boot");
  const std::vector<std::function<void(ValueDictionary&)>> changes = {
      [](ValueDictionary& o) { o["locales"] = 5; },
      [](ValueDictionary& o) { o["assets"] = ValueDictionary(); },
      [](ValueDictionary& o) {
        // An empty list where a dictionary belongs still loads, and an empty game_over doesn't end
        // the game. The last change, with a title in it, does.
        for (const char* section : {"game_over", "web_signup", "features", "corvan"})
          o[section] = ValueList();
      },
      [](ValueDictionary& o) { o["game_over"] = ValueDictionary{{"title", "Bye"}}; },
  };
  for (const auto& change : changes) {
    server.interventions.Next("boot", {.change = change});
    boot->Load();
    Advance(0.2);
  }
  EXPECT_THAT(Heard(), ElementsAre("no boot", "no boot", "loaded", "over"));
  EXPECT_TRUE(TakeLog("locales"));
  EXPECT_EQ(boot->Config().smartfox()->port(), server.RealtimePort());
}

TEST_F(ConnectionTest, FromTheLoginToAMatch) {
  const auto config = Get<IGameConfigController>();
  Note(config->ConfigSignal, "config");
  LogIn();
  EXPECT_THAT(Heard(), ElementsAre("config"));
  EXPECT_TRUE(config->Config().head_to_head()->enabled());
  EXPECT_EQ(Get<IUserController>()->Me()->uid(), player.uid);
  EXPECT_TRUE(Get<IUserController>()->Me()->emblem()->ContainsKey("layers"));

  // A refused configuration changes nothing.
  server.interventions.Next("GameConfig", {.error = "closed"});
  Get<Remote::IRealtimeApi>()->Send("GameConfig");
  Advance(0.2);
  EXPECT_THAT(Heard(), ElementsAre());
  EXPECT_TRUE(config->Config().head_to_head()->enabled());

  // The server sets the pace of the signs of life, and the latest word counts.
  int signs = 0;
  Get<Remote::IRealtimeApi>()->dispatcher.AddSubscriber(lifetime, "KeepAlive", [&] { ++signs; });
  server.interventions.Next("ClientReady", {.error = "closed"});
  // A trap: if the client sent Tracking.Ready after the refused ClientReady, the connection would
  // be cut and Connected would be false. It has to be taken back before the ClientReady that
  // succeeds, or it would spring then.
  server.interventions.Next("Tracking.Ready", {.cut = true});
  Get<Remote::IRealtimeApi>()->Send("ClientReady");
  Advance(0.2);
  EXPECT_EQ(signs, 0);
  EXPECT_TRUE(Get<Remote::IRealtimeApi>()->Connected()) << "tracking has begun after a refusal";
  server.interventions.Take("Tracking.Ready");
  Get<Remote::IRealtimeApi>()->Send("ClientReady");
  Advance(0.2);
  EXPECT_EQ(signs, 1);
  // Both pushes count, which takes the signs from 1 to 3. The first sets five seconds; the second
  // names no time, is logged and leaves the five standing. So one more sign falls within the next
  // 5.2 seconds and makes 4.
  server.realtime.Find(player.uid)->Send("KeepAlive", {{"next_in", 5}});
  server.realtime.Find(player.uid)->Send("KeepAlive", {});
  Advance(5.2);
  EXPECT_TRUE(TakeLog("without saying when"));
  EXPECT_EQ(signs, 4);

  std::string started;
  Get<IGameStartController>()->GameStartSignal.AddListener(
      lifetime, [&](const Core::Models::GameStart& start) {
        started = start.MatchInfo->uid();
        EXPECT_TRUE(start.Classic && start.Classic->Is1vs1() && !start.HeadToHead);
        EXPECT_EQ(start.MatchInfo->FindUser("b")->label(), "Mira");
        EXPECT_TRUE(start.MatchInfo->HasFreeSeat());
      });
  auto* guest = server.realtime.Find(player.uid);
  // This start must be stopped before the signal, because the listener dereferences MatchInfo at
  // once.
  guest->Send("Match.GameStart", {{"classic", ValueDictionary()}});
  // Seat 0 has no user and is the free one. One uid in each team makes it one against one.
  guest->Send(
      "Match.GameStart",
      {{"match",
        ValueDictionary{{"uid", "m1"},
                        {"seats", ValueList{ValueDictionary{{"seat", 0}},
                                            ValueDictionary{{"seat", 1},
                                                            {"user", ValueDictionary{{"uid", "b"},
                                                                                     {"label", "Mira"}}}}}}}},
       {"classic", ValueDictionary{{"team_a", std::vector<std::string>{"a"}},
                                   {"team_b", std::vector<std::string>{"b"}}}}});
  guest->Send("Server.Message", {{"msg", "Kick-off in ten minutes"}});
  Advance(0.5);
  EXPECT_TRUE(TakeLog("without a match"));
  EXPECT_EQ(started, "m1");
  EXPECT_TRUE(scene.Find("Message"));

  server.realtime.DropAll();
  // Forty seconds cover eight intervals of five, so signs that went on would have moved the count.
  Advance(40);
  EXPECT_EQ(signs, 4);
}

TEST_F(ConnectionTest, TheCampaignOfALinkWins) {
  const auto campaigns = Get<Core::Services::ICampaignLoader>();
  auto& desktop = runtime.System<Desktop>();
  EXPECT_FALSE(campaigns->Current().HasAny());
  desktop.SetOpenedAddress("game://open?utm_source=letter");
  // The opening address is picked up on the return from a pause.
  runtime.SetPaused(true);
  runtime.SetPaused(false);
  EXPECT_EQ(campaigns->Current().Source, "letter");
  // A link replaces the whole campaign instead of merging: the expected value has no Source,
  // though "letter" was there before. The second question mark inside `next` must not disturb the
  // parsing.
  desktop.LinkReceived.Dispatch("https://example.org/?utm_campaign=cup&next=/a?b=1", "");
  EXPECT_EQ(campaigns->Current(), Core::Models::Utm{.Campaign = "cup"});
  // An empty link withdraws the last one, and the opening address counts again.
  desktop.LinkReceived.Dispatch("", "");
  EXPECT_EQ(campaigns->Current().Source, "letter");

  desktop.LinkReceived.Dispatch("https://example.org/?utm_campaign=final", "");
  scene.Load("Stage");
  Advance(0.1);
  // Makes sure that the old context is gone, so "final" can't come from its loader.
  ASSERT_FALSE(Context::Current());
  scene.Create("Root").Add<ContextRoot<TestContext>>();
  EXPECT_EQ(Get<Core::Services::ICampaignLoader>()->Current().Campaign, "final") << "in another scene";
}
