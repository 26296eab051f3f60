#pragma once

#include "core/models/Utm.h"

namespace Core::Services {

// The campaign that has brought the player here. The app chooses among those that its collectors have found.
class ICampaignLoader {
 public:
  virtual ~ICampaignLoader() = default;
  virtual Models::Utm Current() const = 0;
};

}  // namespace Core::Services
