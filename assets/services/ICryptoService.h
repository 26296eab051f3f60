#pragma once

#include <string>
#include <string_view>

namespace Assets::Services {

// Opens encrypted assets. Any thread may call.
class ICryptoService {
 public:
  virtual ~ICryptoService() = default;
  virtual std::string Decrypt(std::string_view data) const = 0;  // throws when the key or the data is wrong
};

}  // namespace Assets::Services
