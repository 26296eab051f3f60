/*
 * Asks the server for a player's details and passes the answer on as a model. The schemas fix the
 * shape of both messages, and the controller sends the uid without returning anything: the answer
 * comes later through OnDetails, which dispatches it to the listeners of
 * UserDetailsReceivedSignal. The signal doesn't say who asked, so a listener has to look at the
 * user inside the details. Separately, the validator keeps players flagged as ai out of the
 * overlay and the popup.
 */
#pragma once

#include "core/controllers/base/ApiController.h"
#include "social/userinfo/UserDetailsInfo.h"

namespace UserInfo {

namespace Message {
inline constexpr const char *UserDetails = "User.Details", *UserInfo = "User.Info";
}

namespace Schemas {
struct UserInfoSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  UserInfoSchemas() {
    using namespace UserInfoObjects;
    DescriptionFor(Message::UserDetails).Request(UserUid).Response({{"details", UserDetails}});
    DescriptionFor(Message::UserInfo).Request(UserUid).Response(Error + BasicSchema{{"user", User}});
  }
};
}  // namespace Schemas

namespace Controllers {

class IUserDetailsController {
 public:
  virtual ~IUserDetailsController() = default;
  // Raised for every answer, whichever view has asked.
  Signal<std::shared_ptr<Models::UserDetailsInfo>> UserDetailsReceivedSignal;
  virtual void RequestUserDetails(const std::string& userUid, bool silent) = 0;
};

class UserDetailsController : public Core::Controllers::Base::ApiController, public IUserDetailsController {
 public:
  void RequestUserDetails(const std::string& userUid, bool silent) override {
    const ApiObject request{{"uid", userUid}};
    // Either way the request is the same and its answer ends up in OnDetails; only the manner of
    // sending differs.
    silent ? Api->Send(Message::UserDetails, request) : Ask(Message::UserDetails, request);
  }

 private:
  void PostConstruct() override { ListenForAnswer(Message::UserDetails, &UserDetailsController::OnDetails); }
  void OnDetails(const ServerEvent& event) {
    // An answer without a "details" object is dropped, so listeners hear nothing of it.
    if (const auto* details = event.o.Get("details").If<ApiObject>())
      UserDetailsReceivedSignal.Dispatch(Make<Models::UserDetailsInfo>(*details));
  }
};

}  // namespace Controllers

namespace Services {

// Tells whose details can be shown.
class IUserInfoValidator {
 public:
  virtual ~IUserInfoValidator() = default;
  virtual bool HasOverlayInfoAvailable(const Core::Models::User& user) const = 0;
  virtual bool HasPopupInfoAvailable(const Core::Models::User& user) const = 0;
};

class UserInfoValidator : public IUserInfoValidator {
  bool HasOverlayInfoAvailable(const Core::Models::User& user) const override { return !user.ai(); }
  bool HasPopupInfoAvailable(const Core::Models::User& user) const override { return !user.ai(); }
};

}  // namespace Services
}  // namespace UserInfo
