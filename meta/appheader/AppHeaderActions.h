#pragma once

#include "core/controllers/RealtimeControllers.h"
#include "meta/appheader/AppHeaderController.h"
#include "social/friends/Presenters.h"

namespace AppHeader::Controllers {

// What the header's buttons do. A screen can put its own action in place of the usual one until the player leaves it;
// an empty one takes it away again.
class IAppHeaderActions {
 public:
  virtual ~IAppHeaderActions() = default;
  virtual void OnBack(Callback<> action) = 0;
  virtual void OnMore(Callback<> action) = 0;
  virtual void OnFriends(Callback<> action) = 0;
};

class AppHeaderActions : public Service, public IAppHeaderActions {
 public:
  void OnBack(Callback<> action) override { specialBackAction = std::move(action); }
  void OnMore(Callback<> action) override { specialMoreAction = std::move(action); }
  void OnFriends(Callback<> action) override { specialFriendsAction = std::move(action); }
  void OnStore(Callback<> action) { specialStoreAction = std::move(action); }  // stays on all screens

 private:
  void PostConstruct() override;
  void Forget();
  void ToFriends();
  void ToStore();

  Callback<> specialBackAction, specialMoreAction, specialFriendsAction, specialStoreAction;
  Injected<IAppHeaderController> Controller{this};
  Injected<Friends::Presenters::IFriendsListPresenter> FriendsListPresenter{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace AppHeader::Controllers
