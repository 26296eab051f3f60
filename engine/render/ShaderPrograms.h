#pragma once

#include <array>
#include <cstdint>

#include "engine/render/DrawList.h"

struct GraphicsMemory;

// One shader program for each combination of features, compiled when it is first needed. Nearly everything is drawn
// with the two simplest.
class ShaderPrograms {
 public:
  ShaderPrograms() = default;
  ~ShaderPrograms();
  ShaderPrograms(const ShaderPrograms&) = delete;
  ShaderPrograms& operator=(const ShaderPrograms&) = delete;

  // What a draw call needs besides its vertices, copied for the device's thread.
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
  static Uniforms UniformsOf(const DrawList::Call& call);  // after its textures were queued for upload
  void Use(const Uniforms& uniforms);
  // The number of feature combinations without a material. They come first.
  static constexpr unsigned WithoutMaterial = 4;

 private:
  enum Feature : unsigned { VertexColors = 1, Tinted = 2, HasMaterial = WithoutMaterial, All = 8 };
  struct Program {
    std::uint32_t handle = 0;
    int viewProjection, tint, mainColor, tone, mainScaleOffset, hasMask, foilScaleOffset, hasFoil;
  };
  const Program& Find(unsigned features);
  static void SetMaterial(const Program& program, const Uniforms& uniforms);

  std::array<Program, All> programs;
};
