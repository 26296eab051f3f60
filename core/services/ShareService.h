#pragma once

#include <string>

namespace Core::Services {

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

}  // namespace Core::Services
