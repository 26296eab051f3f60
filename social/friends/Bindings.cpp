#include "social/friends/Bindings.h"

#include "core/controllers/RealtimeControllers.h"
#include "engine/inject/Context.h"
#include "social/friends/Schemas.h"
#include "social/friends/views/Widgets.h"

namespace Friends {

using namespace Friends::Controllers;
using namespace Friends::Services;
using namespace Friends::Views;

namespace {

class FriendToggler : public Service, public IFriendToggler {
  void ToggleUserAsFriend(const UserPtr& user) override { FriendsController->Toggle(user); }
  Injected<IFriendsController> FriendsController{this};
};

class FriendValidator : public Service, public IFriendValidator {
  bool AvailableForFriendship(const UserPtr& user) const override {
    const auto& config = GameConfigController->Config();
    if (config.lite_mode()->enabled() || config.beginners_mode()->enabled()) return false;
    return user && !UserController->IsMe(user) && !user->guest() && !user->ai();
  }
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Controllers::IUserController> UserController{this};
};

class OnlyFriendsFilter : public Service, public IOnlyFriendsFilter {
  void Filter(List<UserPtr>& users) const override {
    std::erase_if(users, [this](const UserPtr& user) { return !FriendsController->IsFriend(user); });
  }
  Signal<>& ChangeSignal() override { return FriendsController->FriendshipsChanged; }
  Injected<IFriendsController> FriendsController{this};
};

class BootCommand : public Command {
  void Execute() override {
    RealtimeApi->SchemaFascade.AddSchemaProvider(std::make_shared<FriendsSchemas>());
  }
  Injected<Qel::Remote::IRealtimeApi> RealtimeApi{this};
  // These listen from now on, and so before any view does.
  Injected<IFriendsController> FriendsController{this};
  Injected<ISearchUsersController> SearchUsersController{this};
  Injected<IStatusController> StatusController{this};
  Injected<IGetFriendsController> GetFriendsController{this};
  Injected<IFriendRequestsController> FriendRequestsController{this};
};

}  // namespace

void Bindings::Perform(::Context& context) {
  Injector& injector = context.injector;
  Controllers::Bind(injector);
  injector.Bind<IFriendToggler>().To<FriendToggler>().AsSingleton();
  injector.Bind<IFriendValidator>().To<FriendValidator>().AsSingleton();
  injector.Bind<IOnlyFriendsFilter>().To<OnlyFriendsFilter>().AsSingleton();

  context.mediation.Bind<FriendsStatusBoxView>().To<FriendsStatusBoxMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() {
  Class::Name<FriendshipMapping>("FriendshipMapping");
  Class::Name<FriendsStatusBoxMapping>("FriendsStatusBoxMapping");
}

}  // namespace Friends
