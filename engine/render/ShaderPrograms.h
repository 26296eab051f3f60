#pragma once

#include <array>
#include <cstdint>

#include "engine/render/DrawList.h"

// The programs that colour each point. Nearly everything is drawn by the two simplest ones; the others are compiled
// when something first needs them.
class ShaderPrograms {
 public:
  ShaderPrograms() = default;
  ~ShaderPrograms();
  ShaderPrograms(const ShaderPrograms&) = delete;
  ShaderPrograms& operator=(const ShaderPrograms&) = delete;

  // Sets up everything for the call but its vertices. Its textures are in the graphics memory already.
  void Use(const DrawList::Call& call);

 private:
  enum Feature : unsigned { Inked = 1, Shaded = 2, HasMaterial = 4, All = 8 };
  struct Program {
    std::uint32_t handle = 0;
    int view, shade, tint, tone, picture, hasMask, foil, hasFoil;
  };
  const Program& Find(unsigned features);
  static void SetMaterial(const Program& program, const Material& material);

  std::array<Program, All> programs;
};
