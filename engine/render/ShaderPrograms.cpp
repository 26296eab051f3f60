/*
 * Draws with variants of a single pair of shader sources, which differ only in the defines put in
 * front of them. A draw call is first turned into a self-contained copy of its values, whose
 * feature bits say which variant it needs. With the GL context current, that copy then selects the
 * program, building it on first use, and sets its uniforms and textures. The feature bits decide
 * both which code is compiled in and which uniforms are set, so the two must stay in step.
 */
#include "engine/render/ShaderPrograms.h"

#include <GLES3/gl3.h>

#include <stdexcept>
#include <string>

#include "engine/render/Material.h"
#include "engine/render/Texture.h"

namespace {

// Texture units.
enum Unit { MainUnit, MaskUnit, FoilUnit };

// There is no version line here, because GLSL wants it before everything else and the defines have
// to follow it. `Find` puts both in front.
constexpr char VertexShader[] = R"(
uniform mat4 viewProjection;
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 vertexUv;
layout(location = 2) in vec4 vertexColor;
out vec2 uv;
out vec4 color;
void main() {
  gl_Position = viewProjection * vec4(position, 1.0);
  uv = vertexUv;
  color = vertexColor;
})";

// All colours are premultiplied by alpha.
constexpr char FragmentShader[] = R"(
precision mediump float;
uniform sampler2D mainTexture;
in highp vec2 uv;
in vec4 color;
out vec4 fragment;

#ifdef MATERIAL
uniform vec4 mainColor;
uniform vec2 tone;             // saturation and intensity
uniform highp vec4 mainScaleOffset;
uniform sampler2D mask;  // its alpha hides parts of the picture
uniform bool hasMask;
uniform sampler2D foil;        // repeats
uniform highp vec4 foilScaleOffset;
uniform bool hasFoil;

vec4 Sample() {
  vec4 texel = texture(mainTexture, uv * mainScaleOffset.xy + mainScaleOffset.zw) * mainColor;
  if (hasFoil) texel *= texture(foil, uv * foilScaleOffset.xy + foilScaleOffset.zw);
  float grey = dot(texel.rgb, vec3(0.299, 0.587, 0.114));
  texel.rgb = min(mix(vec3(grey), texel.rgb, tone.x) * tone.y, vec3(texel.a));
  if (hasMask) texel *= texture(mask, uv).a;
  return texel;
}
#else
vec4 Sample() { return texture(mainTexture, uv); }
#endif

#ifdef TINTED
uniform vec4 tint;  // mixed over the colour, as by a backdrop in front
#endif

void main() {
  fragment = Sample();
#ifdef VERTEX_COLORS
  fragment *= color;
#endif
#ifdef TINTED
  fragment.rgb = fragment.rgb * (1.0 - tint.a) + tint.rgb * fragment.a;
#endif
})";

// Returns a shader that the caller has to delete, or throws with the driver's message. The source
// must already begin with the version line.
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

// Needs the context to be current. Entries that were never built have the handle 0, which GL
// ignores.
ShaderPrograms::~ShaderPrograms() {
  for (const Program& program : programs) glDeleteProgram(program.handle);
}

// The feature bits are the index: vertex colours with a material give 1 + 4 = 5. Three bits reach
// at most 7, which fits the eight entries.
const ShaderPrograms::Program& ShaderPrograms::Find(unsigned features) {
  Program& program = programs[features];
  if (program.handle != 0) return program;
  std::string head = "#version 300 es\n";
  if (features & VertexColors) head += "#define VERTEX_COLORS\n";
  if (features & Tinted) head += "#define TINTED\n";
  if (features & HasMaterial) head += "#define MATERIAL\n";
  program.handle = glCreateProgram();
  for (const GLuint shader :
       {Compile(GL_VERTEX_SHADER, head + VertexShader), Compile(GL_FRAGMENT_SHADER, head + FragmentShader)}) {
    glAttachShader(program.handle, shader);
    // GL only marks an attached shader for deletion, so it lives until its program is deleted and
    // needs no handle kept here.
    glDeleteShader(shader);
  }
  glLinkProgram(program.handle);
  // A uniform that this variant lacks gets the location -1, which the glUniform calls silently
  // ignore. That is why all variants can share this code.
  auto find = [&](const char* name) { return glGetUniformLocation(program.handle, name); };
  program.viewProjection = find("viewProjection");
  program.tint = find("tint");
  program.mainColor = find("mainColor");
  program.tone = find("tone");
  program.mainScaleOffset = find("mainScaleOffset");
  program.hasMask = find("hasMask");
  program.foilScaleOffset = find("foilScaleOffset");
  program.hasFoil = find("hasFoil");
  // The calls below write to the program in use. Sampler units are part of a program's state, so
  // setting them once is enough.
  glUseProgram(program.handle);
  glUniform1i(find("mainTexture"), MainUnit);
  glUniform1i(find("mask"), MaskUnit);
  glUniform1i(find("foil"), FoilUnit);
  return program;
}

// Holds the textures by shared pointers, so they outlive the draw call until the copy is used. The
// call must have a texture, while a material is optional.
ShaderPrograms::Uniforms ShaderPrograms::UniformsOf(const DrawList::Call& call) {
  Uniforms uniforms{.viewProjection = call.viewProjection, .tint = call.tint};
  // Render targets store their top row first, as textures do, so y is flipped.
  for (int column = 0; column < 4; ++column) uniforms.viewProjection.m[column * 4 + 1] *= -1;
  if (call.hasVertexColors) uniforms.features |= VertexColors;
  // A tint with alpha 0 would change nothing, so such a call gets by with the simpler program.
  if (call.tint.a > 0) uniforms.features |= Tinted;
  if (const Material* material = call.material.get()) {
    // A map without a texture keeps a null pointer, from which `SetMaterial` later tells the
    // shader to skip it. Scale goes into x and y, offset into z and w, as the shader reads them.
    const auto map = [material](std::string_view property) -> Uniforms::Map {
      const auto [texture, scale, offset] = material->GetMap(property);
      return {texture ? texture->Memory() : nullptr, {scale.x, scale.y, offset.x, offset.y}};
    };
    uniforms.features |= HasMaterial;
    uniforms.mainTexture = map(Material::MainTexture);
    uniforms.mask = map("_Mask_1");
    uniforms.foil = map("_Base");
    uniforms.mainColor = material->GetColor(Material::MainColor);
    uniforms.tone = {material->GetFloat("_Saturation"), material->GetFloat("_Intensity")};
  }
  // The call's own texture replaces the one from the material, of which only scale and offset
  // remain in effect.
  uniforms.mainTexture.texture = call.texture->Memory();
  return uniforms;
}

void ShaderPrograms::Use(const Uniforms& uniforms) {
  const Program& program = Find(uniforms.features);
  glUseProgram(program.handle);
  glUniformMatrix4fv(program.viewProjection, 1, GL_FALSE, uniforms.viewProjection.m);
  const Color& tint = uniforms.tint;
  if (uniforms.features & Tinted) glUniform4f(program.tint, tint.r, tint.g, tint.b, tint.a);
  if (uniforms.features & HasMaterial) SetMaterial(program, uniforms);
  // `SetMaterial` leaves the foil's unit active, so the main one must be selected again before
  // binding.
  glActiveTexture(GL_TEXTURE0 + MainUnit);
  glBindTexture(GL_TEXTURE_2D, uniforms.mainTexture.texture->texture);
}

// Expects the program to be in use already, and one that was built with the material feature.
void ShaderPrograms::SetMaterial(const Program& program, const Uniforms& uniforms) {
  const Color& mainColor = uniforms.mainColor;
  // The shader works with premultiplied colours, so (1, 0.5, 0) with alpha 0.5 is passed as (0.5,
  // 0.25, 0).
  glUniform4f(program.mainColor, mainColor.r * mainColor.a, mainColor.g * mainColor.a,
              mainColor.b * mainColor.a, mainColor.a);
  glUniform2f(program.tone, uniforms.tone.x, uniforms.tone.y);
  // Callers pass -1 for a uniform that the map doesn't have: the main texture has no flag, and the
  // mask no scale and offset.
  auto bind = [](const Uniforms::Map& map, Unit unit, int scaleOffset, int has) {
    glUniform4f(scaleOffset, map.scaleOffset.x, map.scaleOffset.y, map.scaleOffset.z, map.scaleOffset.w);
    glUniform1i(has, map.texture != nullptr);
    glActiveTexture(GL_TEXTURE0 + unit);
    // Binding 0 clears what an earlier draw left on this unit.
    glBindTexture(GL_TEXTURE_2D, map.texture ? map.texture->texture : 0);
  };
  bind(uniforms.mainTexture, MainUnit, program.mainScaleOffset, -1);
  bind(uniforms.mask, MaskUnit, -1, program.hasMask);
  bind(uniforms.foil, FoilUnit, program.foilScaleOffset, program.hasFoil);
}
