#pragma once

#include <chrono>

#include "assets/services/ITextureManager.h"
#include "base/Promise.h"
#include "framework/logging/Logger.h"

namespace Assets::Services {

// Downloads a picture at each request.
class UncachedTextureManager : public ITextureManager {
 public:
  void CleanUpCache() override {}
  void GetRemoteTexture(const std::string& url, Lifetime& lifetime,
                        std::function<void(std::shared_ptr<Texture>)> done) override;
  void Clear() override {}

 protected:
  struct Loaded {
    std::shared_ptr<Texture> texture;
    std::shared_ptr<const std::string> bytes;
  };
  Promise<Loaded> Load(const std::string& address);  // rejected when the download fails or is no picture
  virtual Promise<Loaded> Find(const std::string& url) { return Load(url); }

  const Qel::Logging::Logger logger{"TextureManager"};
  Lifetime own;
};

// Keeps a copy of each picture on the device. Old copies are deleted when the program next starts.
class CachedTextureManager : public UncachedTextureManager {
 public:
  void CleanUpCache() override;
  void Clear() override;

  static std::string FileName(std::string_view url);

 private:
  static constexpr std::chrono::hours CacheExpiry{12};
  static std::string CacheDirectory();
  Promise<Loaded> Find(const std::string& url) override;
  Promise<Loaded> Fetch(const std::string& url, const std::string& path);
};

}  // namespace Assets::Services
