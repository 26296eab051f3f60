#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "base/Color.h"
#include "base/Vector.h"

class Texture;

// Named values for a shader. Several graphics may share a material; `Copy` makes one that can be changed for a single
// graphic. Unknown names are ignored with a warning.
class Material {
 public:
  struct Map {
    std::shared_ptr<Texture> texture;
    Vector2 scale{1, 1};
    Vector2 offset;
  };

  explicit Material(std::string shader = "Graphic");
  std::shared_ptr<Material> Copy() const { return std::make_shared<Material>(*this); }

  // A property that is missing or of another type reads as zero, white or no texture.
  float GetFloat(std::string_view property) const;
  Vector4 GetVector(std::string_view property) const;
  Color GetColor(std::string_view property) const;
  Map GetMap(std::string_view property) const;
  void SetFloat(std::string_view property, float value);
  void SetVector(std::string_view property, Vector4 value);
  void SetColor(std::string_view property, Color value);
  void SetTexture(std::string_view property, std::shared_ptr<Texture> texture);
  void SetTextureScale(std::string_view property, Vector2 scale);
  void SetTextureOffset(std::string_view property, Vector2 offset);

  static constexpr std::string_view MainColor = "_Color";
  static constexpr std::string_view MainTexture = "_MainTex";

  std::vector<std::shared_ptr<Texture>> Textures() const;  // all that are set
  std::uint32_t Version() const { return version; }        // incremented by every change

 private:
  using Value = std::variant<float, Vector4, Color, Map>;
  template <class T>
  T Read(std::string_view property) const;
  template <class T>
  T* Find(std::string_view property);

  std::string shader;
  std::map<std::string, Value, std::less<>> values;
  std::uint32_t version = 0;
};
