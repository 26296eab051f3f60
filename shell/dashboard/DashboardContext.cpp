#include "shell/dashboard/DashboardContext.h"

#include "account/profile/Bindings.h"
#include "cards/composedcardrenderer/Bindings.h"
#include "core/Bindings.h"
#include "core/localizers/CardLocalizer.h"
#include "core/localizers/PlayerRestrictionLocalizer.h"
#include "core/localizers/SmallLocalizers.h"
#include "core/localizers/TypeLocalizer.h"
#include "core/localizers/UserLocalizer.h"
#include "core/services/CardBoostContextProvider.h"
#include "core/services/CardBoostResolver.h"
#include "core/services/ICardRepository.h"
#include "core/services/MeUserComparer.h"
#include "engine/runtime/EngineBeat.h"
#include "framework/remote/rooms/RoomWalker.h"
#include "meta/appheader/Bindings.h"
#include "meta/xpprogress/Bindings.h"
#include "shell/GlobalBindings.h"
#include "shell/behaviours/CameraManInitializer.h"
#include "shell/commands/SceneCommands.h"
#include "shell/credits/Credits.h"
#include "shell/dashboard/Connection.h"
#include "shell/dashboard/LaterModules.h"
#include "shell/dashboard/settings/Settings.h"
#include "shell/mainmenu/Bindings.h"
#include "shell/mainmenu/controllers/Worlds.h"
#include "shell/services/AssetServices.h"
#include "shell/services/PlayerServices.h"
#include "shell/services/rooms/RoomResolver.h"
#include "social/userinfo/Bindings.h"

namespace Dashboard {

namespace {

constexpr const char* BootEventDone = "BOOT_EVENT_DONE";

// Nothing begins before the cards are known. Without them the player goes back to the download.
class PrepareCommand : public Command {
  void Execute() override {
    Hold();
    CardRepository->LoadFrom(
        *CardsConfigLoader, lifetime, [this] { Release(); }, [this] { OnFailed(); });
  }
  void OnFailed() {
    Notifier->ShowError("download.failure", "", "",
                        {lifetime, [this] {
                           AssetManager->Forget(Services::AssetsCardConfigLoader::AssetName);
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
    Hold();
    SecondsBeat->Begin(1);
    SomeSecondsBeat->Begin(20);
    ready
        .Register(RealtimeApi->dispatcher, Qel::Remote::Message::Connection::Ready, this,
                  &BootCommand::OnReady)
        .AddAll();
    ConnectController->InitApi();
  }
  void OnReady() {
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

// Analytics describes the player anew whenever he has changed.
class TrackingCommand : public Command {
  void Execute() override {
    UserController->Me()->ChangeSignal.AddListener(lifetime,
                                                   [this] { EventSignals->UserEventSignal.Dispatch(); });
  }
  Injected<Core::Controllers::IUserController> UserController{this};
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
};

void BindLocalizers(Injector& injector) {
  using namespace Core::Localizers;
  injector.Bind<ITypeLocalizer>().To<TypeLocalizer>().AsSingleton();
  injector.Bind<ICardLocalizer>().To<CardLocalizer>().AsSingleton();
  injector.Bind<IUserLocalizer>().To<UserLocalizer>().AsSingleton();
  injector.Bind<ITimeLocalizer>().To<TimeLocalizer>().AsSingleton();
  injector.Bind<IArgsLocalizer>().To<ArgsLocalizer>().AsSingleton();
  injector.Bind<CommonWorldLocalizer>().AsSingleton();
  injector.Bind<IPlayerRestrictionLocalizer>().To<PlayerRestrictionLocalizer>().AsSingleton();
}

void BindBeats(Injector& injector) {
  using namespace Qel::Timing;
  Object& beats = Scene::Current().Create("Beats");
  injector.Bind<IBeat>(BeatType::BySecond).To(*beats.Add<EngineBeat>());
  injector.Bind<IBeat>(BeatType::BySomeSeconds).To(*beats.Add<EngineBeat>());
}

}  // namespace

// The order is behaviour: the modules' start commands run as their bindings stand here, and all of them have added their
// messages before the first connection attempt.
void Context::MapBindings() {
  using namespace Core;
  commands.Bind(ContextEvent::Start).To<PrepareCommand>();
  static constexpr char First[] = "Connect";
  commands.Bind(BootEventDone).To<Shell::SwitchCommand<First>>();
  GlobalBindings::Perform(*this);
  const Ref<CameraManInitializer> cameras = Scene::Current().FindFirst<CameraManInitializer>();
  injector.Bind<Qel::CameraHelper::CameraMan>().To(cameras->GetCameraMan());

  const auto switcher = injector.Get<Qel::Sections::ISwitcher>();
  injector.Bind<Core::Controllers::ServerMessageController>().AsSingleton();
  injector.Bind<Core::Controllers::IUserController>().To<Core::Controllers::UserController>().AsSingleton();
  injector.Bind<Core::Controllers::IGameConfigController>()
      .To<Core::Controllers::GameConfigController>()
      .AsSingleton();

  switcher->Map<Connect::ConnectView>("Connect", "Dashboard/Sections/Section - Connect");
  injector.Bind<Core::Controllers::KeepAliveController>().AsSingleton();
  injector.Bind<::Controllers::IConnectController>().To<::Controllers::ConnectController>().AsSingleton();
  injector.Bind<::Controllers::IDisconnectController>()
      .To<::Controllers::DisconnectController>()
      .AsSingleton();

  injector.Bind<Core::Services::ICardBoostContextProvider>()
      .To<Core::Services::CardBoostContextProvider>()
      .AsSingleton();
  injector.Bind<Core::Services::ICardBoostResolver>().To<Core::Services::CardBoostResolver>().AsSingleton();

  injector.Bind<Qel::Remote::Rooms::IDoorGuard>().To<Qel::Remote::Rooms::DoorGuard>().AsSingleton();
  injector.Bind<::Services::Rooms::IRoomResolver>().To<::Services::Rooms::RoomResolver>().AsSingleton();
  injector.Bind<Qel::Remote::Rooms::IRoomWalker>().To<Qel::Remote::Rooms::RoomWalker>().AsSingleton();

  BindLocalizers(injector);
  Settings::Bind(*this);
  Profile::Bindings::Perform(*this);
  injector.Bind<Profile::Services::IPlugin>().To<::Services::ProfilePlugin>().AsSingleton();
  BindBeats(injector);
  injector.Bind<Core::Services::IMeUserComparer>().To<Core::Services::MeUserComparer>().AsSingleton();
  mediation.Bind<Connect::ConnectView>().To<Connect::ConnectMediator>();

  Core::Bindings::PerformDashboard(*this);
  ComposedCardRenderer::Bindings::Perform(*this);
  injector.Bind<Core::Services::IWorldResolver>().To<MainMenu::Controllers::WorldResolver>().AsSingleton();
  MainMenu::Bindings::Perform(*this);
  AppHeader::Bindings::Perform(*this);
  Credits::Bindings::Perform(*this);
  UserInfo::Bindings::Perform(*this);
  XpProgress::Bindings::Perform(*this);
  injector.Bind<Evolution::Controllers::ICardController>()
      .To<Evolution::Controllers::CardController>()
      .AsSingleton();
  BindLaterModules(*this);

  commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

}  // namespace Dashboard
