/*
 * Declares the box with the own player and its mediator. The view only draws a user it is given
 * and reports clicks. The mediator knows the user controller and the section switcher, and
 * connects both to the view between OnRegister and OnRemove.
 */
#pragma once

#include "core/controllers/IUserController.h"
#include "core/views/emblem/EmblemView.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "framework/sections/ISwitcher.h"
#include "social/userinfo/UserDetailsLocalizer.h"

namespace UserInfo::Views {

struct UserInfoBoxMapping : Qel::Mediation::ViewMapping {
  Field<Button> UserInfoButton{this, "UserInfoButton"};
  Field<Label> UsernameLabel{this, "UsernameLabel"};
  Field<Core::Views::Emblem::EmblemMapping> Emblem{this, "Emblem"};
};

// The own player in the header, and the way to his profile.
class UserInfoBoxView : public Qel::Mediation::Mapped<UserInfoBoxMapping> {
 public:
  Signal<> UserInfoSignal;
  void PostConstruct() override;
  // Can be called as often as the user changes, since it replaces both the emblem and the name.
  void UpdateUserInfo(const std::shared_ptr<Core::Models::User>& user);

 private:
  Ref<Core::Views::Emblem::EmblemView> emblemView;
  Injected<Localizers::IUserDetailsLocalizer> Localizer{this};
};

class UserInfoBoxMediator : public Qel::Mediation::Mediator {
  void OnRegister() override;
  // The listeners call into this mediator, so they must be gone before it is.
  void OnRemove() override { listeners.Clear(); }
  void ToProfile();

  Listeners listeners;
  Injected<UserInfoBoxView> View{this};
  Injected<Core::Controllers::IUserController> UserController{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace UserInfo::Views
