#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct Sprite;

namespace Qel::UI {

// The pictures of one folder as sprites, by name or by their place in alphabetical order. Each is loaded when
// it is first asked for.
class SpriteCollection {
 public:
  explicit SpriteCollection(const std::string& folder);

  int Count() const { return static_cast<int>(names.size()); }
  std::shared_ptr<Sprite> operator[](int index) const;              // or none
  std::shared_ptr<Sprite> operator[](std::string_view name) const;  // or none

 private:
  std::string folder;
  std::vector<std::string> names;
};

}  // namespace Qel::UI

using SpriteAtlas = Qel::UI::SpriteCollection;
