#pragma once

#include "account/profile/models/Profile.h"
#include "base/signals/Signal.h"
#include "core/controllers/base/ApiController.h"
#include "core/controllers/tellers/TellerWithClientInfo.h"
#include "core/models/Error.h"
#include "framework/models/EventCollection.h"

// The questions about the player that the web server answers. Input is blocked until it has.
namespace Profile::Controllers {

class IProfileController {
 public:
  virtual ~IProfileController() = default;
  virtual const std::shared_ptr<Models::ProfileStatus>& Info() const = 0;  // of the latest answer
  Signal<std::shared_ptr<Core::Models::Error>> ErrorSignal;
  Signal<std::shared_ptr<Models::UpdateResult>> UpdateProfileSignal;
  Signal<> ProfileStatusSignal;
  virtual void RetrieveProfileStatus() = 0;
  virtual void UpdateProfile(const Dictionary<std::string, std::string>& fields) = 0;
};

// What the form offers to choose from.
class IProfileSetupController {
 public:
  virtual ~IProfileSetupController() = default;
  Qel::Models::EventCollection<Models::ClubInfo> Clubs;
  Qel::Models::EventCollection<Models::CountryInfo> Countries;
  std::string CurrentCountry;  // where the server believes the player to be
  virtual void Load() = 0;     // does nothing once the choices are there
};

class IUsernameGeneratorController {
 public:
  virtual ~IUsernameGeneratorController() = default;
  virtual Models::UsernameGeneratorInfo& Info() = 0;
  Signal<> RetrieveSignal, UpdateSignal;
  Signal<std::shared_ptr<Core::Models::Error>> ErrorSignal;
  virtual void Request(int amount) = 0;  // of new names
  virtual void Update(const std::string& username) = 0;
};

class ProfileController : public Core::Controllers::Base::ActionController, public IProfileController {
 public:
  const std::shared_ptr<Models::ProfileStatus>& Info() const override { return info; }
  void RetrieveProfileStatus() override;
  void UpdateProfile(const Dictionary<std::string, std::string>& fields) override;

 private:
  void PostConstruct() override;
  void OnStatus(const ServerEvent& event);
  void OnUpdate(const ServerEvent& event);

  Injected<Core::Controllers::Tellers::TellerWithClientInfo> Client{this};
  const std::shared_ptr<Models::ProfileStatus> info = Make<Models::ProfileStatus>();
};

class ProfileSetupController : public Core::Controllers::Base::ActionController,
                               public IProfileSetupController {
 public:
  void Load() override;

 private:
  void PostConstruct() override;
  void OnSetup(const ServerEvent& event);
};

class UsernameGeneratorController : public Core::Controllers::Base::ActionController,
                                    public IUsernameGeneratorController {
 public:
  Models::UsernameGeneratorInfo& Info() override { return info; }
  void Request(int amount) override;
  void Update(const std::string& username) override;

 private:
  void PostConstruct() override;
  void OnRetrieve(const ServerEvent& event);
  void OnUpdate(const ServerEvent& event);
  Models::UsernameGeneratorInfo info;
};

}  // namespace Profile::Controllers
