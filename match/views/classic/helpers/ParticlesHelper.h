#pragma once

#include "engine/animation/ParticleSystem.h"

// Starts effects as if they had played for a while. One that plays already goes on undisturbed.
namespace Match::Views::Classic::Helpers::ParticlesHelper {

using Systems = Fields<ParticleSystem>;

inline void PrewarmAndPlayParticles(const Systems& systems) {
  for (const auto& system : systems) {
    system->Prewarm = true;
    if (!system->IsPlaying()) system->Play();
  }
}

inline void HideParticles(const Systems& systems) {
  for (const auto& system : systems) system->GetObject().SetActive(false);
}

inline void ShowAndPrewarmParticles(const Systems& systems) {
  for (const auto& system : systems) system->GetObject().SetActive(true);
  PrewarmAndPlayParticles(systems);
}

}  // namespace Match::Views::Classic::Helpers::ParticlesHelper
