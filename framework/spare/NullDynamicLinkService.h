#pragma once

#include "framework/hardware/DynamicLinkService.h"

namespace Qel::Hardware {

// Stands in where a build has no such links.
class NullDynamicLinkService : public IDynamicLinkService {};

}  // namespace Qel::Hardware
