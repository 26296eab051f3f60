#pragma once

#include "shop/codes/Scanners.h"

namespace Ocr::Services {

// Stands in on a device without a camera.
class NullScanner : public ICodeScanner {
  bool IsAvailable() const override { return false; }
  void Open(const std::string&, const std::string&) override {}
};

}  // namespace Ocr::Services
