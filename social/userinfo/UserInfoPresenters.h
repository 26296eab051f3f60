/*
 * Declares the popup and the overlay for a player, each as a view interface and a presenter that
 * drives it. A presenter gets its view once from the factory, in PostConstruct, and reuses it for
 * every player. Show asks the validator first and does nothing for a player it turns down, so rows
 * can call it without checking.
 */
#pragma once

#include "core/models/User.h"
#include "framework/async/ITiming.h"
#include "framework/sections/ISwitcher.h"
#include "social/userinfo/UserDetails.h"

// The two looks at a player that every row of players offers: a tap opens the popup, and holding shows the overlay.
namespace UserInfo {

using UserPointer = std::shared_ptr<Core::Models::User>;

namespace Views {

class IUserInfoPopupView {
 public:
  virtual ~IUserInfoPopupView() = default;
  Signal<> CloseSignal;
  virtual void Show(const UserPointer& user) = 0;
  virtual void Hide() = 0;
};

class IUserInfoOverlayView {
 public:
  virtual ~IUserInfoOverlayView() = default;
  virtual void Show(const UserPointer& user) = 0;
  virtual void Hide() = 0;
};

class IUserInfoViewFactory {
 public:
  virtual ~IUserInfoViewFactory() = default;
  virtual Ref<IUserInfoOverlayView> CreateOverlayView() = 0;
  virtual Ref<IUserInfoPopupView> CreatePopupView() = 0;
};

}  // namespace Views

namespace Controllers {

class IUserInfoPopupPresenter {
 public:
  virtual ~IUserInfoPopupPresenter() = default;
  // Raised only for a player who passes the validator, and before the view is shown.
  Signal<UserPointer> OpenSignal;
  virtual void Show(const UserPointer& user) = 0;
  virtual void Hide() = 0;
};

class UserInfoPopupPresenter : public Service, public IUserInfoPopupPresenter {
 public:
  void Show(const UserPointer& user) override;
  void Hide() override;

 private:
  void PostConstruct() override;

  Ref<Views::IUserInfoPopupView> view;
  // Filled once in PostConstruct but active only between Show and Hide, so a hidden popup doesn't
  // react to section changes.
  Listeners whileShown;
  Injected<Views::IUserInfoViewFactory> Factory{this};
  Injected<Services::IUserInfoValidator> Validator{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

class UserInfoOverlayPresenter : public Service {
 public:
  static constexpr float AUTO_HIDE_TIME = 4;  // seconds

  void Show(const UserPointer& user);
  void Hide();

 private:
  void PostConstruct() override { view = Factory->CreateOverlayView(); }
  void StopTimer();

  Ref<Views::IUserInfoOverlayView> view;
  // The pending hide, or null when no countdown has been started or it was stopped. Each Show
  // replaces it, so at most one is held.
  std::shared_ptr<Qel::Async::IDeferred> autoHide;
  Injected<Views::IUserInfoViewFactory> Factory{this};
  Injected<Services::IUserInfoValidator> Validator{this};
  Injected<Qel::Async::ITiming> Timing{this};
};

}  // namespace Controllers
}  // namespace UserInfo
