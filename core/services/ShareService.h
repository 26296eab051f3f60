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

// For platforms without a share dialog.
class NullShareService : public IShareSevice {
 public:
  void Share(const std::string&, const std::string&) override {}
};

}  // namespace Core::Services
