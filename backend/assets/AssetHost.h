#pragma once

#include <string>

#include "backend/web/WebServer.h"
#include "base/Value.h"

namespace Backend {

struct AssetWishes {
  const char* loading = "prefetch";  // or "lazy", "embed"
  bool encrypted = false;
};

// Serves the files that clients download, and their manifest at "/assets/manifest.json". A file's name ends in a hash
// of its content, so a changed file gets a new name.
//
//   assets.AddFile("config/cards.json", catalogue, {.encrypted = true});
//   assets.AddBundle("players", {{"evo/norrhamn/0_0", svg}, …}, ".svg");
class AssetHost {
 public:
  // If nothing has been added by the first request, it serves the game's own assets (Assets.h).
  explicit AssetHost(WebServer& web);

  void AddFile(const std::string& asset, std::string content, AssetWishes wishes = {});
  // Packs assets of one kind, given by name, into one file.
  void AddBundle(const std::string& name, const Dictionary<std::string, std::string>& contents,
                 const std::string& extension, AssetWishes wishes = {});

  std::string key;      // encrypts assets
  std::string address;  // the server's own

 private:
  WebReply Answer(const WebCall& call);
  std::string Manifest();
  std::string Encrypt(const std::string& content) const;
  // Keeps the file and returns its entry for the manifest. The address in the entry still lacks the host.
  Value Store(const std::string& name, const std::string& extension, std::string content,
              const AssetWishes& wishes);

  // Contents by name, also of replaced files, which older manifests still name.
  Dictionary<std::string, std::string> files;
  ValueDictionary bundles, statics, assets;
};

}  // namespace Backend
