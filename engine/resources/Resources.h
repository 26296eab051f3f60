#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "base/Lifetime.h"
#include "base/Promise.h"

class Runtime;

// The program's own files: templates, pictures, texts, by path without extension and by kind.
//
//   auto dialog = resources.Load<Template>("Qel/Notifications/Notification");
//   auto logo = co_await resources.LoadAsync<Sprite>("TeamLogos/" + uid);
//
// Paths may come from a server: they are looked up among the files that exist, never joined into a file's path. A file
// that is missing or of another kind gives none, without an error. What was loaded is kept until `UnloadUnused`.
class Resources {
 public:
  explicit Resources(Runtime& runtime);
  ~Resources();
  static Resources& Current();  // the runtime's

  template <class T>
  std::shared_ptr<T> Load(std::string_view path) {
    return std::static_pointer_cast<T>(Load(typeid(T), path));
  }
  template <class T>
  bool Has(std::string_view path) const {
    return FileOf(typeid(T), path);
  }

  // A load whose answer always comes in a later frame, exactly once.
  template <class T>
  class Loading {
   public:
    bool IsDone() const { return state->done; }
    std::shared_ptr<T> Result() const { return std::static_pointer_cast<T>(state->asset); }

   private:
    friend class Resources;
    struct State {
      bool done = false;
      std::shared_ptr<void> asset;
    };
    explicit Loading(std::shared_ptr<State> state) : state(std::move(state)) {}
    std::shared_ptr<State> state = std::make_shared<State>();
  };
  template <class T>
  Loading<T> LoadAsync(std::string_view path) {
    auto state = std::make_shared<typename Loading<T>::State>();
    Begin(typeid(T), path, [state](std::shared_ptr<void> asset) { *state = {true, std::move(asset)}; });
    return Loading<T>(state);
  }
  template <class T>
  void LoadAsync(std::string_view path, Lifetime& lifetime, std::function<void(std::shared_ptr<T>)> done) {
    Begin(typeid(T), path, [watch = lifetime.Watched(), done = std::move(done)](std::shared_ptr<void> asset) {
      if (watch.Alive()) done(std::static_pointer_cast<T>(std::move(asset)));
    });
  }

  // Drops what nobody holds any more, in a later frame, and gives its memory back to the system.
  Promise<> UnloadUnused();

  // Paths of all files of a kind, in alphabetical order.
  template <class T>
  std::vector<std::string> All() const {
    return All(typeid(T));
  }

  struct File {
    std::string path;  // as asked for
    std::filesystem::path file;
    std::shared_ptr<const std::string> content;  // if the bytes are in memory; `file` only names them then
    std::string Bytes() const;
  };
  static constexpr const char* Folder = "/";  // the extension of an asset that is a whole folder

  // Teaches the program a kind of asset. `read` may run on a worker thread and does the slow part, without
  // touching anything shared; the function that it returns finishes on the main thread. Both may throw: that
  // is logged, and the answer is none.
  //
  //   Resources::AddKind<Texture>({".png", ".jpg"}, [](const Resources::File& file) {
  //     auto pixels = std::make_shared<Pixels>(Pixels::Decode(file.Bytes()));
  //     return [=] { return std::make_shared<Texture>(path, std::move(*pixels)); };
  //   });
  using Finish = std::function<std::shared_ptr<void>()>;
  template <class T, class Read>
  static void AddKind(std::vector<std::string> extensions, Read read) {
    AddKind(typeid(T), {std::move(extensions), [read](const File& file) -> Finish {
                          return [finish = read(file)]() mutable { return std::shared_ptr<void>(finish()); };
                        }});
  }

  // Reads a file that comes from elsewhere, such as a download, as the program's own files are read.
  static Finish Read(std::type_index type, const File& file) { return KindOf(type)->read(file); }
  static std::vector<std::string> ExtensionsOf(std::type_index type);  // none when nothing loads such a type

 private:
  struct Kind {
    std::vector<std::string> extensions;
    std::function<Finish(const File&)> read;
  };

  static void AddKind(std::type_index type, Kind kind);
  static const Kind* KindOf(std::type_index type);
  friend class TemplateReader;
  friend std::shared_ptr<void> FindAsset(const std::type_info& kind, std::string_view path);
  const std::filesystem::path* FileOf(std::type_index type, std::string_view path) const;
  std::shared_ptr<void> Load(std::type_index type, std::string_view path);
  void Begin(std::type_index type, std::string_view path, std::function<void(std::shared_ptr<void>)> done);
  std::vector<std::string> All(std::type_index type) const;

  Runtime& runtime;
  std::map<std::string, std::filesystem::path, std::less<>> files;  // by path with extension
  std::map<std::pair<std::type_index, std::string>, std::shared_ptr<void>> loaded;
};

// A text file, also JSON.
struct TextAsset {
  std::string text;
};
