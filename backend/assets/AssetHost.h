#pragma once

#include <string>
#include <string_view>

#include "backend/web/WebServer.h"
#include "base/Value.h"

namespace Backend {

struct AssetWishes {
  const char* loading = "prefetch";  // or "lazy", "embed"
  bool encrypted = false;
};

// The files that clients download, and their table of contents at "/assets/manifest.json". A file's name ends
// in a sum of its content, so whatever changes comes under a new name.
//
//   assets.AddFile("config/cards.json", catalogue, {.encrypted = true});
//   assets.AddBundle("players", {{"evo/norrhamn/0_0", svg}, …}, ".svg");
class AssetHost {
 public:
  // Unless something has been added before the first client asks, it holds what the game needs (Assets.h).
  explicit AssetHost(WebServer& web);

  void AddFile(const std::string& asset, std::string content, AssetWishes wishes = {});
  // Assets of one kind in one file, by name.
  void AddBundle(const std::string& name, const Dictionary<std::string, std::string>& contents,
                 const std::string& extension, AssetWishes wishes = {});

  std::string key;      // of encrypted assets
  std::string address;  // the server's own

 private:
  WebReply Answer(const WebCall& call);
  std::string Manifest();
  std::string Encrypt(const std::string& content) const;
  // Its entry in the manifest, with an address that lacks the host.
  Value Store(const std::string& name, const std::string& extension, std::string content,
              const AssetWishes& wishes);

  Dictionary<std::string, std::string> files;  // contents by name; they stay when the manifest drops them
  ValueDictionary bundles, statics, assets;
};

}  // namespace Backend
