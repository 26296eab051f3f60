#pragma once

#include <memory>

#include "core/localizers/UserLocalizer.h"
#include "core/views/emblem/EmblemView.h"
#include "engine/mediation/Mapped.h"

namespace Core::Views::Users {

// An area that shows more of a player: held, a small overlay; tapped, all his details.
class UserInfoHolder : public Qel::Mediation::View {
 public:
  std::shared_ptr<Models::User> User;
  void PostConstruct() override;
  void SetUser(std::shared_ptr<Models::User> value);

 private:
  Injected<Services::IUserInfoPresenter> Presenter{this};
};

struct UserItemMapping : Qel::Mediation::ViewMapping {
  Field<bool> ShowCountryFlag{this, "ShowCountryFlag", false};
  Field<bool> ShowCountryCode{this, "ShowCountryCode", false};
  Field<Emblem::EmblemMapping> Emblem{this, "Emblem", Optional};
  Field<Label> Username{this, "Username", Optional};
  Field<Object> UsernameHolder{this, "UsernameHolder", Optional};
  Field<UserInfoHolder> OverlayHolder{this, "OverlayHolder", Optional};
};

// A player in a list or on a seat: his name, his emblem and his flag, as far as the template has them.
class UserItemView : public Qel::Mediation::Mapped<UserItemMapping> {
 public:
  void PostConstruct() override;
  // Passing the same object again doesn't redraw it, even if its attributes have changed.
  void SetUser(std::shared_ptr<Models::User> value);

 private:
  void Draw();
  Injected<Localizers::IUserLocalizer> Localizer{this};
  std::shared_ptr<Models::User> user;
  Ref<Emblem::EmblemView> emblemView;
};

}  // namespace Core::Views::Users
