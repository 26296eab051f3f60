/*
 * Answers where an asset is by parsing its source string anew at each call, so nothing is stored.
 */
#pragma once

#include <string>

#include "assets/models/AssetManifest.h"

namespace Assets::Services {

// Reads where an asset is: "bundle://<bundle>/<name>" or "static://<file>". Missing parts are empty.
class AssetSourceHelper {
 public:
  using Asset = Models::AssetManifest::Asset;

  // Testing the bundle is enough, since `Bundled` fills both parts or neither.
  static bool IsBundled(const Asset& asset) { return !BundleName(asset).empty(); }
  static std::string BundleName(const Asset& asset) { return Bundled(asset).bundle; }
  static std::string NameInBundle(const Asset& asset) { return Bundled(asset).name; }
  // Any text after the prefix counts, slashes included.
  static bool IsStatic(const Asset& asset) { return !StaticName(asset).empty(); }
  static std::string StaticName(const Asset& asset);

 private:
  struct Place {
    std::string bundle, name;
  };
  static Place Bundled(const Asset& asset);
};

}  // namespace Assets::Services
