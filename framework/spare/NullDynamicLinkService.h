#pragma once

#include "framework/hardware/DynamicLinkService.h"

namespace Qel::Hardware {

// For a build without such links.
class NullDynamicLinkService : public IDynamicLinkService {};

}  // namespace Qel::Hardware
