#pragma once

#include <string>

namespace Assets::Services {

// The asset files that came with the program. Nobody downloads them.
class PrebundledAssets {
 public:
  static bool Has(const std::string& fileName);
};

}  // namespace Assets::Services
