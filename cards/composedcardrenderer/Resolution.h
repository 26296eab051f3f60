#pragma once

#include "engine/templates/Values.h"

// How large composed cards are drawn, by how large they are shown and by the device's memory.
namespace ComposedCardRenderer::Resolution {

enum class Quality { Low, Medium, High };
constexpr auto NamesOf(Quality) {
  return NamedValues<Quality>({{"low", Quality::Low}, {"medium", Quality::Medium}, {"high", Quality::High}});
}

struct ResolutionResolver {
  int ram;  // in MB, 0 = unknown

  static constexpr int LowResolution = 256, MediumResolution = 512, HighResolution = 1024;

  int Resolve(Quality quality) const {
    constexpr int LowRam = 512, MediumRam = 1024, HighRam = 2048;
    if (ram != 0 && ram <= LowRam) return LowResolution;
    if (quality == Quality::Low) return ram > MediumRam ? MediumResolution : LowResolution;
    return ram > HighRam ? HighResolution : MediumResolution;
  }
  // The same for a picture that is never shown wider than `seenWidth` pixels. A picture of twice that width or more
  // would be jagged, because drawing skips pixels then.
  int Resolve(Quality quality, float seenWidth) const {
    constexpr int Least = 64;
    int resolution = Resolve(quality);
    while (resolution > Least && static_cast<float>(resolution) / 2 >= seenWidth) resolution /= 2;
    return resolution;
  }
};

}  // namespace ComposedCardRenderer::Resolution
