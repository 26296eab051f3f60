#pragma once

#include <string>

#include "core/models/Utm.h"
#include "engine/inject/Injected.h"

namespace Core::Services {

// The campaign that has brought the player here. The app chooses among those who know of one.
class ICampaignLoader {
 public:
  virtual ~ICampaignLoader() = default;
  virtual Models::Utm Current() const = 0;
};

class IAdvertisingIdLoader {
 public:
  virtual ~IAdvertisingIdLoader() = default;
  virtual std::string AdvertisingId() const = 0;  // empty = none
};

class NullAdvertisingIdLoader : public IAdvertisingIdLoader {
 public:
  std::string AdvertisingId() const override { return ""; }
};

// Offers a file and a text to others; either may be empty.
class IShareSevice {
 public:
  virtual ~IShareSevice() = default;
  virtual void Share(const std::string& filePath, const std::string& text) = 0;
};

class PlatformShareService : public IShareSevice {
 public:
  void Share(const std::string& filePath, const std::string& text) override;
};

// For a place that has nobody to share with.
class NullShareService : public IShareSevice {
 public:
  void Share(const std::string&, const std::string&) override {}
};

}  // namespace Core::Services
