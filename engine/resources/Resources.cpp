/*
 * Indexes the resource folder once and serves assets from that index. Both ways of loading find
 * the file through `FileOf`, run the kind's `read` and then its finishing function, and share the
 * results in `loaded`. `Load` does all this at once; `Begin` leaves only the reading to a worker,
 * so that `loaded` is touched on the main thread.
 */
#include "engine/resources/Resources.h"

#include "base/Errors.h"
#include "engine/device/Files.h"
#include "engine/runtime/Runtime.h"
#include "engine/templates/Values.h"

namespace fs = std::filesystem;

namespace {

auto& Kinds() {
  static std::map<std::type_index, std::shared_ptr<const void>> kinds;
  return kinds;
}

}  // namespace

std::string Resources::File::Bytes() const {
  if (content) return *content;
  if (auto bytes = Files::Read(file)) return *std::move(bytes);
  throw std::runtime_error(file.string() + " can't be read");
}

Resources::Resources(Runtime& runtime) : runtime(runtime) {
  const fs::path& root = runtime.options.resources;
  std::error_code none;
  // With the error code, a missing root folder leaves the index empty instead of throwing.
  for (const auto& entry : fs::recursive_directory_iterator(root, none)) {
    const std::string name = entry.path().lexically_relative(root).string();
    // A folder `Logos` is entered as `Logos/`, so that `Folder` works like any other extension.
    files.emplace(entry.is_directory() ? name + Folder : name, entry.path());
  }
}

Resources::~Resources() = default;

Resources& Resources::Current() { return Runtime::Current().System<Resources>(); }

void Resources::AddKind(std::type_index type, Kind kind) {
  // `emplace` keeps the first registration of a type and ignores later ones. As entries are never
  // removed, pointers from `KindOf` stay valid.
  Kinds().emplace(type, std::make_shared<const Kind>(std::move(kind)));
}

const Resources::Kind* Resources::KindOf(std::type_index type) {
  const auto found = Kinds().find(type);
  return found == Kinds().end() ? nullptr : static_cast<const Kind*>(found->second.get());
}

std::vector<std::string> Resources::ExtensionsOf(std::type_index type) {
  const Kind* const kind = KindOf(type);
  return kind ? kind->extensions : std::vector<std::string>();
}

const fs::path* Resources::FileOf(std::type_index type, std::string_view path) const {
  const Kind* const kind = KindOf(type);
  if (!kind) throw InvalidOperationError(std::string("Nothing loads ") + type.name() + ".");
  // The order of the extensions decides when several files share a path: the first one that exists
  // wins.
  for (const std::string& extension : kind->extensions) {
    const auto found = files.find(std::string(path) + extension);
    if (found != files.end()) return &found->second;
  }
  return nullptr;
}

std::shared_ptr<void> Resources::Load(std::type_index type, std::string_view path) {
  const auto key = std::pair(type, std::string(path));
  // An empty entry counts as found too, so a failed asset isn't read again at each call.
  if (const auto found = loaded.find(key); found != loaded.end()) return found->second;
  const fs::path* const file = FileOf(type, path);
  if (!file) return nullptr;
  // While it is being read it counts as missing: an asset can't contain itself.
  std::shared_ptr<void>& asset = loaded[key];
  // The reference into the map survives nested loads, since inserting into a `std::map` moves no
  // entries. If reading throws, the entry stays empty.
  Guarded([&] { asset = KindOf(type)->read({key.second, *file})(); });
  return asset;
}

void Resources::Begin(std::type_index type, std::string_view path,
                      std::function<void(std::shared_ptr<void>)> done) {
  auto key = std::pair(type, std::string(path));
  const fs::path* const file = FileOf(type, path);
  if (!file || loaded.contains(key)) {
    // Even a known answer is posted, so that `done` never runs before `Begin` returns. `Load` then
    // finds the entry, or gives none for a missing file.
    runtime.PostLater([this, key, done = std::move(done)] { done(Load(key.first, key.second)); });
    return;
  }
  runtime.InBackground(
      [this, key = std::move(key), file = *file, kind = KindOf(type), done = std::move(done)]() mutable {
        Finish finish;
        Guarded([&] { finish = kind->read({key.second, file}); });
        // Moves the callback to the main thread with the answer, so that its captures aren't destroyed here.
        return [this, key, finish = std::move(finish), done = std::move(done)] {
          // Another load may have finished first. There must be only one object for each asset.
          auto& asset = loaded[key];
          // `finish` is empty if reading threw; then the entry stays empty and `done` gets none.
          if (!asset && finish) Guarded([&] { asset = finish(); });
          done(asset);
        };
      });
}

// A count of 1 means that only `loaded` holds the asset. If a sprite holds the last other
// reference to a texture, dropping the sprite takes the texture from 2 to 1, and at the latest the
// next pass drops it. Empty entries have a count of 0 and go as well, so failed assets can be
// tried again.
Promise<> Resources::UnloadUnused() {
  return Promise<>([this](auto resolver) {
    runtime.PostLater([this, resolver] {
      // Repeats, because dropping one asset may leave others unused.
      const auto isUnused = [](const auto& entry) { return entry.second.use_count() <= 1; };
      while (std::erase_if(loaded, isUnused) > 0) continue;
      resolver.Resolve();
    });
  });
}

std::vector<std::string> Resources::All(std::type_index type) const {
  std::vector<std::string> all;
  for (const auto& [name, file] : files) {
    for (const std::string& extension : KindOf(type)->extensions) {
      if (name.ends_with(extension)) all.push_back(name.substr(0, name.size() - extension.size()));
    }
  }
  return all;
}

// Unlike `Load`, turns a missing or unreadable asset into an exception.
std::shared_ptr<void> FindAsset(const std::type_info& kind, std::string_view path) {
  std::shared_ptr<void> asset = Resources::Current().Load(kind, path);
  if (!asset) throw ValueError("the path of an asset that can be read");
  return asset;
}
