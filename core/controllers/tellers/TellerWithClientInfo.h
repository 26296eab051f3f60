#pragma once

#include <string>

#include "core/services/AdvertisingIdLoader.h"
#include "core/services/ICampaignLoader.h"
#include "engine/inject/Injected.h"
#include "framework/hardware/IDeviceService.h"
#include "framework/i18n/IBabel.h"
#include "framework/remote/ApiObject.h"

namespace Core::Controllers::Tellers {

// Introduces the client to the web server: sign-in, accounts, boot.
class TellerWithClientInfo : public Service {
 public:
  // What the client says of itself, and the action's own keys behind it.
  ApiObject ClientInfo(const ApiObject& own = {}) const;

 protected:
  virtual std::string CurrentLocale() const;

  Injected<Qel::Hardware::IDeviceService> DeviceService{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Services::ICampaignLoader> CampaignLoader{this};
  Injected<Services::IAdvertisingIdLoader> AdvertisingIdLoader{this};
};

}  // namespace Core::Controllers::Tellers
