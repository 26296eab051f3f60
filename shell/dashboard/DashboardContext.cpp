/*
 * Puts the signed-in game together: MapBindings fills the injector, the mediation and the
 * commands, and a table of modules adds the features in a fixed order. At the start,
 * PrepareCommand loads the card catalogue, the modules' own start commands follow, and BootCommand
 * sets up the realtime API. When that reports that it is ready, BOOT_EVENT_DONE switches to the
 * "Connect" screen, whose mediator opens the connection. The order of the bindings is therefore
 * the order of the start, and moving a line can change what is there when a command runs.
 */
#include "shell/dashboard/DashboardContext.h"

#include "account/profile/Bindings.h"
#include "cards/composedcardrenderer/Bindings.h"
#include "cards/evolution/Evolution.h"
#include "cards/shared/Bindings.h"
#include "cards/shared/views/GuestOverlay.h"
#include "cards/shared/views/cardfilter/Config.h"
#include "collection/binder/Bindings.h"
#include "collection/lineups/Bindings.h"
#include "collection/training/Training.h"
#include "core/Bindings.h"
#include "core/localizers/ArgsLocalizer.h"
#include "core/localizers/CardLocalizer.h"
#include "core/localizers/CommonWorldLocalizer.h"
#include "core/localizers/PlayerRestrictionLocalizer.h"
#include "core/localizers/TimeLocalizer.h"
#include "core/localizers/TypeLocalizer.h"
#include "core/localizers/UserLocalizer.h"
#include "core/services/CardBoostContextProvider.h"
#include "core/services/CardBoostResolver.h"
#include "core/services/ICardRepository.h"
#include "core/services/MeUserComparer.h"
#include "engine/runtime/EngineBeat.h"
#include "framework/remote/rooms/RoomWalker.h"
#include "headtohead/game/Bindings.h"
#include "headtohead/lobbies/Bindings.h"
#include "match/Bindings.h"
#include "match/Presentation.h"
#include "meta/achievements/Achievements.h"
#include "meta/ads/RewardedVideo.h"
#include "meta/analytics/Bindings.h"
#include "meta/announcements/Bindings.h"
#include "meta/appheader/Bindings.h"
#include "meta/dailytasks/Bindings.h"
#include "meta/interstitial/Interstitial.h"
#include "meta/news/Bindings.h"
#include "meta/onboarding/Bindings.h"
#include "meta/screenshots/Screenshots.h"
#include "meta/usersurvey/Bindings.h"
#include "meta/weeklychallenge/Bindings.h"
#include "meta/xpprogress/Bindings.h"
#include "shell/GlobalBindings.h"
#include "shell/behaviours/CameraManInitializer.h"
#include "shell/commands/SceneCommands.h"
#include "shell/credits/Credits.h"
#include "shell/dashboard/Connection.h"
#include "shell/dashboard/adapters/DivisionsRulesService.h"
#include "shell/dashboard/adapters/FriendsService.h"
#include "shell/dashboard/adapters/HeadToHeadRoomResolver.h"
#include "shell/dashboard/adapters/LobbiesPlugin.h"
#include "shell/dashboard/adapters/MatchEventPlugin.h"
#include "shell/dashboard/adapters/MatchPlugin.h"
#include "shell/dashboard/adapters/MissionPlugins.h"
#include "shell/dashboard/adapters/SagaPlugin.h"
#include "shell/dashboard/adapters/SharedPlugin.h"
#include "shell/dashboard/adapters/ShopPlugins.h"
#include "shell/dashboard/adapters/SwapMarketPlugin.h"
#include "shell/dashboard/adapters/TournamentPlugin.h"
#include "shell/dashboard/adapters/UserInfoAdapters.h"
#include "shell/dashboard/adapters/VIPsPlugin.h"
#include "shell/dashboard/adapters/VirtualBinderPlugin.h"
#include "shell/dashboard/adapters/YoutubersPlugin.h"
#include "shell/dashboard/settings/Settings.h"
#include "shell/mainmenu/Bindings.h"
#include "shell/mainmenu/controllers/Worlds.h"
#include "shell/serverconsole/ServerConsole.h"
#include "shell/services/AssetServices.h"
#include "shell/services/PlayerServices.h"
#include "shell/services/rooms/RoomResolver.h"
#include "shop/codes/Scanners.h"
#include "shop/hub/Bindings.h"
#include "social/challenges/Bindings.h"
#include "social/divisions/Bindings.h"
#include "social/friends/Bindings.h"
#include "social/rankings/Bindings.h"
#include "social/userinfo/Bindings.h"
#include "tournament/cups/Bindings.h"
#include "tournament/matchevent/Bindings.h"
#include "tournament/saga/Bindings.h"

namespace Dashboard {

namespace {

// A feature: its `Bindings` and the adapter that gives it what it asks of its host, bound in the order given.
struct Module {
  // Plain function pointers, so that rows of quite different types fit into one array.
  void (*perform)(::Context&);
  void (*nameTypes)();
};
template <class Set>
void NameTypesOf() {
  // A set without a static NameTypes is skipped at compile time. This lets adapters that have only
  // Perform stand in a row.
  if constexpr (requires { Set::NameTypes(); }) Set::NameTypes();
}
// Lambdas without captures convert to the function pointers of Module, which keeps the table
// constexpr. The comma folds run from left to right: Row<A, B> performs A, then B, and names their
// types in the same order.
template <class... Sets>
constexpr Module Row{[](::Context& context) { (Sets::Perform(context), ...); },
                     [] { (NameTypesOf<Sets>(), ...); }};

// The order is behaviour: the modules' start commands run in it. Their `Bindings` also give the screens their names. Some
// calls name screens that this game doesn't have: "GetCoins", "DecksList", and those of the swap market and the VIP events.
// The switcher logs such a call, and the player stays where he is.
constexpr Module Modules[] = {
    Row<MainMenu::Bindings>,
    Row<AppHeader::Bindings>,
    Row<Credits::Bindings>,
    Row<ComposedCardRenderer::Bindings>,
    Row<Match::Bindings, Match::Presentation, Services::MatchPlugin>,
    Row<Lobbies::Bindings, Services::LobbiesPlugin>,
    Row<Rankings::Bindings>,
    Row<VirtualBinder::Bindings, Services::VirtualBinderPlugin>,
    Row<Tournament::Bindings, Services::TournamentPlugin>,
    Row<Shop::Bindings, Services::ShopPlugin>,
    Row<Saga::Bindings, Services::SagaPlugin>,
    Row<Lineups::Bindings>,
    Row<Achievements::Bindings>,
    Row<Codes::Bindings, Services::CodesPlugin>,
    Row<Ocr::Bindings>,
    Row<Qr::Bindings>,
    Row<Friends::Bindings>,
    Row<Ads::NullBindings>,
    Row<Services::InAppPurchasePlugin, InAppPurchase::Bindings>,
    Row<Announcements::Bindings>,
    Row<UserInfo::Bindings, Services::UserInfoPlugin>,
    Row<UserChallenges::Bindings>,
    Row<ServerConsole::Bindings>,
    Row<DailyTasks::Bindings, Services::DailyTasksPlugin>,
    Row<WeeklyChallenge::Bindings>,
    Row<XpProgress::Bindings>,
    Row<CardTraining::Bindings>,
    Row<News::Bindings, Services::NewsWebViews>,
    Row<Youtubers::NullBindings, Services::YoutubersPlugin>,
    Row<UserSurvey::Bindings, Services::UserSurveyPlugin>,
    Row<MatchEvent::Bindings, Services::MatchEventPlugin>,
    Row<PackOpening::Bindings, Services::PackOpeningPlugin>,
    Row<Services::VIPsPlugin>,
    Row<IngameScreenshots::Bindings>,
    Row<Evolution::Bindings>,
    Row<HeadToHead::Game::Bindings, Services::HeadToHeadRoomResolver>,
    Row<Onboarding::Bindings>,
    Row<Interstitial::Bindings>,
    Row<Services::DivisionsRulesService, Divisions::Bindings>,
    Row<Services::SwapMarketPlugin>,
};

// Links BootCommand, which dispatches it, to the switch command bound in MapBindings.
constexpr const char* BootEventDone = "BOOT_EVENT_DONE";

// Waits for the card catalogue. If it can't be read, the player goes back to the download.
class PrepareCommand : public Command {
  void Execute() override {
    // Loading ends in a callback, so the command has to stay open after Execute returns. Only the
    // success callback releases it; after a failure the way on is LoadMain, not the rest of the
    // start.
    Hold();
    CardRepository->LoadFrom(*CardsConfigLoader, lifetime, [this] { Release(); }, [this] { OnFailed(); });
  }
  void OnFailed() {
    Notifier->ShowError("download.failure", "", "",
                        {lifetime, [this] {
                           // The asset is forgotten by name before the main level loads. In the
                           // other order, the download could begin while the asset manager still
                           // knows the catalogue that couldn't be read.
                           AssetManager->Forget(::Services::AssetsCardConfigLoader::AssetName);
                           LevelLoader->LoadMain();
                         }});
  }
  Injected<Core::Services::ICardRepository> CardRepository{this};
  Injected<Core::Services::Tools::ICardsConfigLoader> CardsConfigLoader{this};
  Injected<Assets::Services::IAssetManager> AssetManager{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
};

// Starts the beats and sets up the connection; the first screen opens it.
class BootCommand : public EventCommand {
  void Execute() override {
    // Keeps the command open until OnReady, because the API reports its readiness by a message.
    Hold();
    // Both beats share one interface and differ by their BeatType key. BindBeats only creates
    // them; they are begun here, with 1 for BySecond and 20 for BySomeSeconds.
    SecondsBeat->Begin(1);
    SomeSecondsBeat->Begin(20);
    // Registered before InitApi, so that a Ready message sent during the set-up isn't missed.
    ready
        .Register(RealtimeApi->dispatcher, Qel::Remote::Message::Connection::Ready, this,
                  &BootCommand::OnReady)
        .AddAll();
    // Only hands over the server's address and the login data. The tries begin later, when
    // ConnectMediator is activated and calls Connect.
    ConnectController->InitApi();
  }
  void OnReady() {
    // Only the first Ready counts. With the listener still in place, another one would release the
    // command again and switch the player back to the "Connect" screen.
    ready.RemoveAll();
    Release();
    dispatcher->Dispatch(BootEventDone);
  }
  Listeners ready;
  Injected<Qel::Remote::IRealtimeApi> RealtimeApi{this};
  Injected<Controllers::IDisconnectController> DisconnectController{this};
  Injected<Controllers::IConnectController> ConnectController{this};
  Injected<Qel::Timing::IBeat> SecondsBeat{this, Qel::Timing::BeatType::BySecond};
  Injected<Qel::Timing::IBeat> SomeSecondsBeat{this, Qel::Timing::BeatType::BySomeSeconds};
};

// Tells analytics the player's properties after each change.
class TrackingCommand : public Command {
  // The signal itself is the listener, so a change of the player and a change of his friendships
  // both arrive as the same user event. Nothing is held here: the command is done once both
  // listeners are added, and they last as long as its lifetime.
  void Execute() override {
    UserController->Me()->ChangeSignal.AddListener(lifetime, EventSignals->UserEventSignal);
    FriendsController->FriendshipsChanged.AddListener(lifetime, EventSignals->UserEventSignal);
  }
  Injected<Friends::Controllers::IFriendsController> FriendsController{this};
  Injected<Core::Controllers::IUserController> UserController{this};
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
};

// Each localizer is a singleton, so all who inject it share one object.
void BindLocalizers(Injector& injector) {
  using namespace Core::Localizers;
  injector.Bind<ITypeLocalizer>().To<TypeLocalizer>().AsSingleton();
  injector.Bind<ICardLocalizer>().To<CardLocalizer>().AsSingleton();
  injector.Bind<IUserLocalizer>().To<UserLocalizer>().AsSingleton();
  injector.Bind<ITimeLocalizer>().To<TimeLocalizer>().AsSingleton();
  injector.Bind<IArgsLocalizer>().To<ArgsLocalizer>().AsSingleton();
  injector.Bind<Shared::Views::CardFilter::ICardFilterLocalizer>()
      .To<Shared::Views::CardFilter::CardFilterLocalizer>()
      .AsSingleton();
  // Bound under its own class, without an interface, so users have to inject the class itself.
  injector.Bind<CommonWorldLocalizer>().AsSingleton();
  injector.Bind<IPlayerRestrictionLocalizer>().To<PlayerRestrictionLocalizer>().AsSingleton();
}

// Creates both beats as components of one new scene object and binds these instances, so a current
// scene has to exist when this runs. The BeatType key is what tells the two bindings of IBeat
// apart; an injection has to name the same key, as BootCommand does.
void BindBeats(Injector& injector) {
  using namespace Qel::Timing;
  Object& beats = Scene::Current().Create("Beats");
  injector.Bind<IBeat>(BeatType::BySecond).To(*beats.Add<EngineBeat>());
  injector.Bind<IBeat>(BeatType::BySomeSeconds).To(*beats.Add<EngineBeat>());
}

}  // namespace

// Settings isn't a row of the table, so it is named by a call of its own. A module added to the
// table is covered by the loop.
void NameTypes() {
  Class::Name<Root>("Dashboard.Root");
  Settings::NameTypes();
  for (const Module& module : Modules) module.nameTypes();
}

// Start commands run as their bindings stand here, so every module has added its messages before the first connection
// attempt.
void Context::MapBindings() {
  using namespace Core;
  // Bound before anything else here, so that the card catalogue is loaded before the modules'
  // start commands, which may need cards.
  commands.Bind(ContextEvent::Start).To<PrepareCommand>();
  // A template argument can't be a string literal, but it can be an array with static storage. The
  // text has to equal the name under which ConnectView is mapped below.
  static constexpr char First[] = "Connect";
  commands.Bind(BootEventDone).To<Shell::SwitchCommand<First>>();
  GlobalBindings::Perform(*this);
  Services::FriendsService::Perform(*this);
  Tracking::Trackers::Analytics::Bindings::PerformDashboard(*this);
  // The scene has to contain a CameraManInitializer already, as its camera man is fetched at once
  // and bound as a finished instance.
  const Ref<CameraManInitializer> cameras = Scene::Current().FindFirst<CameraManInitializer>();
  injector.Bind<Qel::CameraHelper::CameraMan>().To(cameras->GetCameraMan());

  // Taken from the injector in the middle of the bindings, so ISwitcher has to be bound before
  // this line.
  const auto switcher = injector.Get<Qel::Sections::ISwitcher>();
  injector.Bind<Core::Controllers::ServerMessageController>().AsSingleton();
  injector.Bind<Core::Controllers::IUserController>().To<Core::Controllers::UserController>().AsSingleton();
  injector.Bind<Core::Controllers::IGameConfigController>()
      .To<Core::Controllers::GameConfigController>()
      .AsSingleton();

  // Ties the screen's name to its view and its prefab. The mediator is bound to the view
  // separately, further down.
  switcher->Map<Connect::ConnectView>("Connect", "Dashboard/Sections/Section - Connect");
  injector.Bind<Core::Controllers::KeepAliveController>().AsSingleton();
  // The leading colons are needed: the using directive above also makes Core::Controllers visible
  // as Controllers, and the plain name would be ambiguous. As a singleton, the controller that
  // BootCommand sets up is the same one that ConnectMediator connects.
  injector.Bind<::Controllers::IConnectController>().To<::Controllers::ConnectController>().AsSingleton();
  injector.Bind<::Controllers::IDisconnectController>()
      .To<::Controllers::DisconnectController>()
      .AsSingleton();

  injector.Bind<Core::Services::ICardBoostContextProvider>()
      .To<Core::Services::CardBoostContextProvider>()
      .AsSingleton();
  injector.Bind<Core::Services::ICardBoostResolver>().To<Core::Services::CardBoostResolver>().AsSingleton();

  injector.Bind<Qel::Remote::Rooms::IDoorGuard>().To<Qel::Remote::Rooms::DoorGuard>().AsSingleton();
  // Without the leading colons, Services would mean Dashboard::Services, where the adapters live.
  injector.Bind<::Services::Rooms::IRoomResolver>().To<::Services::Rooms::RoomResolver>().AsSingleton();
  injector.Bind<Qel::Remote::Rooms::IRoomWalker>().To<Qel::Remote::Rooms::RoomWalker>().AsSingleton();

  BindLocalizers(injector);
  Settings::Bind(*this);
  Profile::Bindings::Perform(*this);
  injector.Bind<Profile::Services::IPlugin>().To<::Services::ProfilePlugin>().AsSingleton();
  BindBeats(injector);
  // Uses a row outside the table, so that the shared bindings and their plugin are in place before
  // the first module of the table is performed.
  Row<Shared::Bindings, Services::SharedPlugin>.perform(*this);
  injector.Bind<Core::Services::IMeUserComparer>().To<Core::Services::MeUserComparer>().AsSingleton();
  mediation.Bind<Connect::ConnectView>().To<Connect::ConnectMediator>();
  mediation.Bind<Shared::Views::GuestOverlay::GuestOverlayView>()
      .To<Shared::Views::GuestOverlay::GuestOverlayMediator>();

  Core::Bindings::PerformDashboard(*this);
  Services::UserInfoPresenter::Perform(*this);
  injector.Bind<Core::Services::IWorldResolver>().To<MainMenu::Controllers::WorldResolver>().AsSingleton();
  // Performs the rows from top to bottom. Start commands that a module binds here land between
  // PrepareCommand and BootCommand.
  for (const Module& module : Modules) module.perform(*this);

  // Has to stay behind the loop. Bound earlier, BootCommand would set up the API before the
  // modules' start commands had their turn.
  commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

}  // namespace Dashboard
