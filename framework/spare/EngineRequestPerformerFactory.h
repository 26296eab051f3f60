/*
 * Makes a new EngineRequestPerformer at each call, so that callers share none through the factory.
 */
#pragma once

#include "framework/network/http/EngineRequestPerformer.h"

namespace Qel::Network::Http {

class EngineRequestPerformerFactory : public IRequestPerformerFactory {
 public:
  std::shared_ptr<IRequestPerformer> Build() override { return std::make_shared<EngineRequestPerformer>(); }
};

}  // namespace Qel::Network::Http
