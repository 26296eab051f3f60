/*
 * Holds a shader's values by name, each with a fixed type. The constructor copies the neutral
 * values from a table, and that copy decides which names exist and which type each accepts, since
 * the setters overwrite entries but never add one. Getters go through Read, which is silent about
 * a mismatch, and setters through Find, which warns about it and counts the version up.
 */
#include "engine/render/Material.h"

#include <utility>

#include "base/Log.h"

namespace {

using Properties = std::map<std::string_view, std::variant<float, Vector4, Color, Material::Map>>;

// The properties of each shader, with their neutral values.
const std::map<std::string_view, Properties>& Shaders() {
  // Built on the first call, so a material constructed during static initialization finds it
  // filled.
  static const std::map<std::string_view, Properties> shaders{
      {"Graphic",
       {{"_Color", Color::White},
        {"_MainTex", Material::Map{}},
        {"_Saturation", 1.0f},
        {"_Intensity", 1.0f},
        {"_Mask_1", Material::Map{}},
        {"_Base", Material::Map{}}}},
  };
  return shaders;
}

}  // namespace

Material::Material(std::string name) : shader(std::move(name)) {
  const auto found = Shaders().find(shader);
  // Leaves the material without properties: every getter then returns a default value, and every
  // setter warns and stores nothing.
  if (found == Shaders().end()) {
    Log::Error("There is no shader \"" + shader + "\".");
    return;
  }
  for (const auto& [property, value] : found->second) values.emplace(property, value);
}

template <class T>
T Material::Read(std::string_view property) const {
  const auto found = values.find(property);
  if (found == values.end()) return {};
  const T* value = std::get_if<T>(&found->second);
  return value ? *value : T{};
}

template <class T>
T* Material::Find(std::string_view property) {
  const auto found = values.find(property);
  T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
  if (!value) Log::Warning("The shader " + shader + " has no such property " + std::string(property) + ".");
  // Counts before the caller writes and without comparing, so setting an equal value counts too.
  ++version;
  return value;
}

float Material::GetFloat(std::string_view property) const { return Read<float>(property); }
Vector4 Material::GetVector(std::string_view property) const { return Read<Vector4>(property); }
Color Material::GetColor(std::string_view property) const { return Read<Color>(property); }
Material::Map Material::GetMap(std::string_view property) const { return Read<Map>(property); }

void Material::SetFloat(std::string_view property, float value) {
  if (float* found = Find<float>(property)) *found = value;
}
void Material::SetVector(std::string_view property, Vector4 value) {
  if (Vector4* found = Find<Vector4>(property)) *found = value;
}
void Material::SetColor(std::string_view property, Color value) {
  if (Color* found = Find<Color>(property)) *found = value;
}
// Replaces only the texture; scale and offset stay as they were.
void Material::SetTexture(std::string_view property, std::shared_ptr<Texture> texture) {
  if (Map* found = Find<Map>(property)) found->texture = std::move(texture);
}
void Material::SetTextureScale(std::string_view property, Vector2 scale) {
  if (Map* found = Find<Map>(property)) found->scale = scale;
}
void Material::SetTextureOffset(std::string_view property, Vector2 offset) {
  if (Map* found = Find<Map>(property)) found->offset = offset;
}

// The order is that of the property names, and a texture set for two properties appears twice.
std::vector<std::shared_ptr<Texture>> Material::Textures() const {
  std::vector<std::shared_ptr<Texture>> textures;
  for (const auto& [property, value] : values) {
    const Map* map = std::get_if<Map>(&value);
    if (map && map->texture) textures.push_back(map->texture);
  }
  return textures;
}
