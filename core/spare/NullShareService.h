#pragma once

#include "core/services/ShareService.h"

namespace Core::Services {

// Stands in on platforms without a share dialog.
class NullShareService : public IShareSevice {
 public:
  void Share(const std::string&, const std::string&) override {}
};

}  // namespace Core::Services
