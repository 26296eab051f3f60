/*
 * Lets code ask for an advertising id without knowing its source, and has an implementation that
 * reports none.
 */
#pragma once

#include <string>

namespace Core::Services {

class IAdvertisingIdLoader {
 public:
  virtual ~IAdvertisingIdLoader() = default;
  virtual std::string AdvertisingId() const = 0;  // empty = none
};

class NullAdvertisingIdLoader : public IAdvertisingIdLoader {
 public:
  std::string AdvertisingId() const override { return ""; }
};

}  // namespace Core::Services
