#pragma once

#include <array>
#include <cstdint>

#include "engine/render/DrawList.h"

struct GraphicsMemory;

// The programs that colour each point. Nearly everything is drawn by the two simplest ones; the others are compiled
// when something first needs them.
class ShaderPrograms {
 public:
  ShaderPrograms() = default;
  ~ShaderPrograms();
  ShaderPrograms(const ShaderPrograms&) = delete;
  ShaderPrograms& operator=(const ShaderPrograms&) = delete;

  // All that a call says but its vertices, copied for the device's thread.
  struct Uniforms {
    struct Map {
      std::shared_ptr<GraphicsMemory> texture;  // or none
      Vector4 scaleOffset;
    };
    unsigned features = 0;
    Matrix viewProjection;
    Color tint;
    Map mainTexture, mask, foil;
    Color mainColor;
    Vector2 tone;
  };
  static Uniforms UniformsOf(const DrawList::Call& call);  // after its textures were delivered
  void Use(const Uniforms& uniforms);

 private:
  enum Feature : unsigned { VertexColors = 1, Tinted = 2, HasMaterial = 4, All = 8 };
  struct Program {
    std::uint32_t handle = 0;
    int viewProjection, tint, mainColor, tone, mainScaleOffset, hasMask, foilScaleOffset, hasFoil;
  };
  const Program& Find(unsigned features);
  static void SetMaterial(const Program& program, const Uniforms& uniforms);

  std::array<Program, All> programs;
};
