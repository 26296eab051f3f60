#include "engine/render/ShaderPrograms.h"

#include <GLES3/gl3.h>

#include <stdexcept>
#include <string>

#include "engine/render/Material.h"
#include "engine/render/Texture.h"

namespace {

// Units in which a call's textures stand.
enum Unit { PictureUnit, MaskUnit, FoilUnit };

constexpr char VertexShader[] = R"(
uniform mat4 view;
layout(location = 0) in vec3 place;
layout(location = 1) in vec2 texel;
layout(location = 2) in vec4 color;
out vec2 at;
out vec4 ink;
void main() {
  gl_Position = view * vec4(place, 1.0);
  at = texel;
  ink = color;
})";

// All colours are multiplied by their opacity.
constexpr char PointShader[] = R"(
precision mediump float;
uniform sampler2D picture;
in highp vec2 at;
in vec4 ink;
out vec4 point;

#ifdef MATERIAL
uniform vec4 tint;
uniform vec2 tone;             // saturation and intensity
uniform highp vec4 pictureMap; // scale and offset
uniform sampler2D mask;        // hides what is clear in it
uniform bool hasMask;
uniform sampler2D foil;        // repeats
uniform highp vec4 foilMap;
uniform bool hasFoil;

vec4 Shown() {
  vec4 shown = texture(picture, at * pictureMap.xy + pictureMap.zw) * tint;
  if (hasFoil) shown *= texture(foil, at * foilMap.xy + foilMap.zw);
  float grey = dot(shown.rgb, vec3(0.299, 0.587, 0.114));
  shown.rgb = min(mix(vec3(grey), shown.rgb, tone.x) * tone.y, vec3(shown.a));
  if (hasMask) shown *= texture(mask, at).a;
  return shown;
}
#else
vec4 Shown() { return texture(picture, at); }
#endif

#ifdef SHADED
uniform vec4 shade;            // as if a sheet of this colour lay over the whole picture
#endif

void main() {
  point = Shown();
#ifdef INKED
  point *= ink;
#endif
#ifdef SHADED
  point.rgb = point.rgb * (1.0 - shade.a) + shade.rgb * point.a;
#endif
})";

GLuint Compile(GLenum kind, const std::string& source) {
  const GLuint shader = glCreateShader(kind);
  const char* text = source.c_str();
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  GLint done = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
  if (!done) {
    char reason[512] = "";
    glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
    throw std::runtime_error(std::string("A shader doesn't compile: ") + reason);
  }
  return shader;
}

}  // namespace

ShaderPrograms::~ShaderPrograms() {
  for (const Program& program : programs) glDeleteProgram(program.handle);
}

const ShaderPrograms::Program& ShaderPrograms::Find(unsigned features) {
  Program& program = programs[features];
  if (program.handle != 0) return program;
  std::string head = "#version 300 es\n";
  if (features & Inked) head += "#define INKED\n";
  if (features & Shaded) head += "#define SHADED\n";
  if (features & HasMaterial) head += "#define MATERIAL\n";
  program.handle = glCreateProgram();
  for (const GLuint shader :
       {Compile(GL_VERTEX_SHADER, head + VertexShader), Compile(GL_FRAGMENT_SHADER, head + PointShader)}) {
    glAttachShader(program.handle, shader);
    glDeleteShader(shader);
  }
  glLinkProgram(program.handle);
  auto find = [&](const char* name) { return glGetUniformLocation(program.handle, name); };
  program.view = find("view");
  program.shade = find("shade");
  program.tint = find("tint");
  program.tone = find("tone");
  program.picture = find("pictureMap");
  program.hasMask = find("hasMask");
  program.foil = find("foilMap");
  program.hasFoil = find("hasFoil");
  glUseProgram(program.handle);
  glUniform1i(find("picture"), PictureUnit);
  glUniform1i(find("mask"), MaskUnit);
  glUniform1i(find("foil"), FoilUnit);
  return program;
}

ShaderPrograms::Settings ShaderPrograms::SettingsOf(const DrawList::Call& call) {
  Settings settings{.view = call.view, .shade = call.shade};
  // Pictures have their uppermost row first.
  for (int column = 0; column < 4; ++column) settings.view.m[column * 4 + 1] *= -1;
  if (call.isInked) settings.features |= Inked;
  if (call.shade.a > 0) settings.features |= Shaded;
  if (const Material* material = call.material.get()) {
    const auto map = [material](std::string_view property) -> Settings::Map {
      const auto [texture, scale, offset] = material->GetMap(property);
      return {texture ? texture->Memory() : nullptr, {scale.x, scale.y, offset.x, offset.y}};
    };
    settings.features |= HasMaterial;
    settings.picture = map(Material::MainTexture);
    settings.mask = map("_Mask_1");
    settings.foil = map("_Base");
    settings.tint = material->GetColor(Material::MainColor);
    settings.tone = {material->GetFloat("_Saturation"), material->GetFloat("_Intensity")};
  }
  settings.picture.texture = call.texture->Memory();
  return settings;
}

void ShaderPrograms::Use(const Settings& settings) {
  const Program& program = Find(settings.features);
  glUseProgram(program.handle);
  glUniformMatrix4fv(program.view, 1, GL_FALSE, settings.view.m);
  const Color& shade = settings.shade;
  if (settings.features & Shaded) glUniform4f(program.shade, shade.r, shade.g, shade.b, shade.a);
  if (settings.features & HasMaterial) SetMaterial(program, settings);
  glActiveTexture(GL_TEXTURE0 + PictureUnit);
  glBindTexture(GL_TEXTURE_2D, settings.picture.texture->texture);
}

void ShaderPrograms::SetMaterial(const Program& program, const Settings& settings) {
  const Color& tint = settings.tint;
  glUniform4f(program.tint, tint.r * tint.a, tint.g * tint.a, tint.b * tint.a, tint.a);
  glUniform2f(program.tone, settings.tone.x, settings.tone.y);
  auto bind = [](const Settings::Map& map, Unit unit, int place, int has) {
    glUniform4f(place, map.place.x, map.place.y, map.place.z, map.place.w);
    glUniform1i(has, map.texture != nullptr);
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, map.texture ? map.texture->texture : 0);
  };
  bind(settings.picture, PictureUnit, program.picture, -1);
  bind(settings.mask, MaskUnit, -1, program.hasMask);
  bind(settings.foil, FoilUnit, program.foil, program.hasFoil);
}
