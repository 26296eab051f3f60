/*
 * Wires the friends module into the application context. Perform binds the controllers, the small
 * services defined here, the popup presenters and the mediators, then attaches two commands to the
 * start of the context. The services keep no state of their own: they forward to the singleton
 * controllers, so friendships have one source. TrackingCommand listens to the signals of those
 * same controllers and presenters and turns them into tracking events, which works only while they
 * are bound as singletons.
 */
#include "social/friends/Bindings.h"

#include "core/ModuleBoot.h"
#include "core/controllers/RealtimeControllers.h"
#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"
#include "framework/ui/EngineFactory.h"
#include "social/friends/Schemas.h"
#include "social/friends/views/Lists.h"
#include "social/friends/views/Search.h"

namespace Friends {

using namespace Friends::Controllers;
using namespace Friends::Presenters;
using namespace Friends::Services;
using namespace Friends::Views;

namespace {

class FriendToggler : public Service, public IFriendToggler {
  void ToggleUserAsFriend(const UserPtr& user) override { FriendsController->Toggle(user); }
  Injected<IFriendsController> FriendsController{this};
};

// Decides whether friendship can be offered for a user at all; whether the two are friends already
// plays no part.
class FriendValidator : public Service, public IFriendValidator {
  bool AvailableForFriendship(const UserPtr& user) const override {
    const auto& config = GameConfigController->Config();
    // Either mode turns friendship off for everybody, before the user is even looked at.
    if (config.lite_mode()->enabled() || config.beginners_mode()->enabled()) return false;
    // The null check must stay first, as the later conditions dereference the user. A null user
    // gives false.
    return user && !UserController->IsMe(user) && !user->guest() && !user->ai();
  }
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Controllers::IUserController> UserController{this};
};

class OnlyFriendsFilter : public Service, public IOnlyFriendsFilter {
  void Filter(List<UserPtr>& users) const override {
    // Removes from the caller's own list, in place. Null users go too, because IsFriend is false
    // for them.
    std::erase_if(users, [this](const UserPtr& user) { return !FriendsController->IsFriend(user); });
  }
  // Hands out the controller's own signal, so a list filtered here can be filtered again when
  // friendships change.
  Signal<>& ChangeSignal() override { return FriendsController->FriendshipsChanged; }
  Injected<IFriendsController> FriendsController{this};
};

// Serves every popup of the module. Interface must bring an OpenSignal and View a static Path;
// `this->` is needed because OpenSignal sits in a base that depends on a template parameter.
template <class Interface, class View>
class PopupPresenter : public Service, public Interface {
  void Show() override {
    // Goes out before the popup is created, so listeners can't expect to find the view yet.
    this->OpenSignal.Dispatch();
    Qel::UI::EngineFactory::Create<View>(View::Path).Show();
  }
};

using BootCommand = Core::ModuleBoot<FriendsSchemas, IFriendsController, ISearchUsersController,
                                     IStatusController, IGetFriendsController, IFriendRequestsController>;

// Adds listeners once and then only reacts. The requests popup has no listener here, so opening it
// sends no screen event.
class TrackingCommand : public Command {
  void Execute() override {
    using Tracking::Models::FriendsPayload;
    // One event for both: the client can't tell a request from an acceptance.
    FriendsController->FriendshipToggled.AddListener(lifetime, [this](const UserPtr&, bool isFriend) {
      // The flag is what the player asked for, noted before the request went out, and the signal
      // comes only after an answer without an error.
      if (!isFriend) return Events->FriendshipRemove.Dispatch();
      Events->FriendshipRequestSend.Dispatch();
      Events->FriendshipRequestAccept.Dispatch();
    });
    RequestsController->FriendRequestDeclinedSignal.AddListener(lifetime, Events->FriendshipRequestDecline);
    // A result arrives for each answered page, so turning pages within one search dispatches this
    // event again with the same query.
    SearchController->ResultReceivedSignal.AddListener(
        lifetime, [this](const std::string& query) { Events->FriendshipSearch.Dispatch({query}); });
    ListPresenter->OpenSignal.AddListener(
        lifetime, [this] { Screens->FriendsScreenSignal.Dispatch(FriendsPayload::List); });
    SearchPresenter->OpenSignal.AddListener(
        lifetime, [this] { Screens->FriendsScreenSignal.Dispatch(FriendsPayload::Search); });
  }
  Injected<Tracking::Signals::EventSignals> Events{this};
  Injected<Tracking::Signals::ScreenSignals> Screens{this};
  Injected<IFriendsController> FriendsController{this};
  Injected<IFriendRequestsController> RequestsController{this};
  Injected<ISearchUsersController> SearchController{this};
  Injected<IFriendsListPresenter> ListPresenter{this};
  Injected<ISearchUsersPresenter> SearchPresenter{this};
};

// Ties an interface to its presenter and the view to its mediator in one step, so a popup can't be
// bound by halves.
template <class Interface, class View, class Mediator>
void BindPopup(::Context& context) {
  context.injector.Bind<Interface>().template To<PopupPresenter<Interface, View>>().AsSingleton();
  context.mediation.Bind<View>().template To<Mediator>();
}

}  // namespace

void Bindings::Perform(::Context& context) {
  Injector& injector = context.injector;
  Controllers::Bind(injector);
  injector.Bind<IFriendToggler>().To<FriendToggler>().AsSingleton();
  injector.Bind<IFriendValidator>().To<FriendValidator>().AsSingleton();
  injector.Bind<IOnlyFriendsFilter>().To<OnlyFriendsFilter>().AsSingleton();

  BindPopup<IFriendsListPresenter, FriendsListView, FriendsListMediator>(context);
  BindPopup<IFriendRequestsListPresenter, FriendRequestsListView, FriendRequestsListMediator>(context);
  BindPopup<ISearchUsersPresenter, SearchUsersView, SearchUsersMediator>(context);
  context.mediation.Bind<FriendsStatusBoxView>().To<FriendsStatusBoxMediator>();
  // BootCommand is bound ahead of TrackingCommand, which injects controllers that BootCommand
  // lists.
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

// Needs no context and touches no binding, so it doesn't depend on Perform.
void Bindings::NameTypes() {
  Class::Names<FriendsListMapping, FriendMapping, FriendRequestsListMapping, FriendRequestMapping,
               SearchUsersMapping, UserResultMapping, FriendshipMapping, FriendsStatusBoxMapping>();
}

}  // namespace Friends
