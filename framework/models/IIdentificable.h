/*
 * Lets callers get an object's `uid` without knowing its class.
 */
#pragma once

#include <string>

namespace Qel::Models {

class IIdentificable {
 public:
  virtual ~IIdentificable() = default;
  virtual std::string uid() const = 0;
};

}  // namespace Qel::Models
