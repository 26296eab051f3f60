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
  struct Settings {
    struct Map {
      std::shared_ptr<GraphicsMemory> texture;  // or none
      Vector4 place;                            // scale and offset
    };
    unsigned features = 0;
    Matrix view;
    Color shade;
    Map picture, mask, foil;
    Color tint;
    Vector2 tone;
  };
  static Settings SettingsOf(const DrawList::Call& call);  // after its textures were delivered
  void Use(const Settings& settings);

 private:
  enum Feature : unsigned { Inked = 1, Shaded = 2, HasMaterial = 4, All = 8 };
  struct Program {
    std::uint32_t handle = 0;
    int view, shade, tint, tone, picture, hasMask, foil, hasFoil;
  };
  const Program& Find(unsigned features);
  static void SetMaterial(const Program& program, const Settings& settings);

  std::array<Program, All> programs;
};
