/*
 * Turns the address of a picture into a texture, either by a download each time or through copies
 * kept on disk. GetRemoteTexture asks the virtual Find for the picture. The base class goes
 * straight to Load, while the cached class first looks for a file named after a checksum of the
 * URL and calls Fetch when there is none or it can't be read. Load serves web addresses and cached
 * files alike. The steps in between run under the manager's own lifetime, only the caller's
 * callback under the caller's.
 */
#include "assets/services/TextureManagers.h"

#include <cstdio>

#include "base/text/Utf8.h"
#include "engine/device/Files.h"
#include "engine/net/WebRequests.h"
#include "engine/resources/Resources.h"
#include "engine/runtime/Background.h"
#include "framework/io/Path.h"

namespace Assets::Services {

// On a failure or an empty URL `done` is not called at all, so callers must be content with no
// answer.
void UncachedTextureManager::GetRemoteTexture(const std::string& url, Lifetime& lifetime,
                                              std::function<void(std::shared_ptr<Texture>)> done) {
  if (url.empty()) return;
  const Promise<Loaded> picture = Find(url);
  picture.Then(
      lifetime, [done = std::move(done)](const Loaded& loaded) { done(loaded.texture); },
      [](const std::exception&) {});
  // A second handler on the same promise, tied to the manager: the warning is logged even if the
  // caller's lifetime has ended by then.
  picture.Catch(own, [this](const std::exception& error) {
    logger.Warn(error.what());
    return Loaded();
  });
}

Promise<UncachedTextureManager::Loaded> UncachedTextureManager::Load(const std::string& address) {
  logger.Log("Loading:", address);
  auto& requests = Runtime::Current().System<WebRequests>();
  return requests.Send(WebRequest::Get(address), own).Then(own, [this, address](const WebAnswer& answer) {
    // Only an HTTP error has a status worth reporting. The other failures bring their own text.
    if (answer.outcome == WebAnswer::Outcome::HttpError)
      throw std::runtime_error("Status: " + std::to_string(answer.status) + " for " + address);
    if (answer.outcome != WebAnswer::Outcome::Done) throw std::runtime_error(answer.error);
    // Shared, because the decoding job and the later write to the cache both need the bytes after
    // the answer is gone.
    const auto bytes = std::make_shared<const std::string>(answer.body);
    const Resources::File file{address, address, bytes};
    // The background job only prepares the picture. The texture comes from calling `finish` in the
    // step after it.
    return Background([file] { return Resources::Read(typeid(Texture), file); })
        .Then(own, [bytes](const Resources::Finish& finish) {
          return Loaded{std::static_pointer_cast<Texture>(finish()), bytes};
        });
  });
}

// Two checksums, each over every second UTF-16 unit.
std::string CachedTextureManager::FileName(std::string_view url) {
  // Even positions feed the first sum and odd ones the second, with unsigned wrap-around. For "a"
  // the sums are 5381 * 33 ^ 97 = 177604 and the untouched 5381, which gives the name 162CB7BD.
  // Any change here makes the copies already on disk impossible to find.
  std::uint32_t sums[] = {5381, 5381};
  std::size_t at = 0;
  for (const char16_t unit : ToUtf16(url)) {
    std::uint32_t& sum = sums[at++ % 2];
    sum = sum * 33 ^ unit;
  }
  // Eight hex digits and the closing zero.
  char name[9];
  std::snprintf(name, sizeof name, "%08X", sums[0] + sums[1] * 1566083941u);
  return name;
}

std::string CachedTextureManager::CacheDirectory() {
  return Qel::IO::Path::Combine({Runtime::Current().System<Folders>().Persistent(), "cachedTextures"});
}

Promise<UncachedTextureManager::Loaded> CachedTextureManager::Find(const std::string& url) {
  const std::string path = Qel::IO::Path::Combine({CacheDirectory(), FileName(url)});
  if (!Files::Exists(path)) {
    logger.Log("No file cache present");
    return Fetch(url, path);
  }
  logger.Log([&] { return "Using file cache for: " + url + " (" + FileName(url) + ")"; });
  // A copy that fails to load is deleted before the new download, so it can't fail again at the
  // next request.
  return Load("file://" + path).Catch(own, [this, url, path](const std::exception&) {
    Files::Delete(path);
    return Fetch(url, path);
  });
}

Promise<UncachedTextureManager::Loaded> CachedTextureManager::Fetch(const std::string& url,
                                                                    const std::string& path) {
  // Load rejects what it can't decode, so only real pictures reach the disk.
  return Load(url).Then(own, [this, path](const Loaded& loaded) {
    logger.Log("Write to file cache:", path);
    return Background([path, bytes = loaded.bytes] { Files::Write(path, *bytes); })
        .Catch(own,
               [this](const std::exception& error) {
                 // A failed write costs only the copy: the error ends here and the next step still
                 // hands over the picture.
                 logger.Warn("Exception while writing file", error.what());
               })
        .Then(own, [loaded] { return loaded; });
  });
}

void CachedTextureManager::CleanUpCache() {
  try {
    if (!Files::Exists(CacheDirectory())) return;
    // With a limit of 12 hours, a sweep at 20:00 deletes a file made at 07:59 and keeps one made
    // at 08:00.
    const auto limit = Runtime::Current().clock.Wall() - CacheExpiry;
    for (const std::string& path : Files::List(CacheDirectory())) {
      if (Files::CreationTime(path) >= limit) continue;
      logger.Log("Remove expired file:", path);
      Files::Delete(path);
    }
  } catch (const std::exception& error) {
    // The try block surrounds the whole loop, so the first error ends the sweep and leaves the
    // remaining files for the next one.
    logger.Warn("Exception while removing file", error.what());
  }
}

void CachedTextureManager::Clear() {
  if (!Files::Exists(CacheDirectory())) return;
  logger.Log("Delete directory:", CacheDirectory());
  Files::DeleteFolder(CacheDirectory());
}

}  // namespace Assets::Services
