/*
 * Simulates particles and builds their mesh. `Play` starts the emission, and each step ages and
 * moves the existing particles before it emits new ones. `Build` derives size and colour from the
 * share of its life that a particle has behind it. Stepping goes on after the emission has ended,
 * until the last particle is gone.
 */
#include "engine/animation/ParticleSystem.h"

#include <cmath>

#include "base/Maths.h"
#include "base/Random.h"
#include "engine/render/Mesh.h"
#include "engine/ui/Image.h"

namespace {

float Among(const Vector2& range) { return Random::Shared().Between(range.x, range.y); }

Vector2 Rotated(Vector2 way, float degrees) {
  const float sine = std::sin(degrees * ToRadians), cosine = std::cos(degrees * ToRadians);
  return {way.x * cosine - way.y * sine, way.x * sine + way.y * cosine};
}

}  // namespace

void ParticleSystem::Wake() {
  SetCatchesHits(false);
  if (PlaysAtOnce) Play();
}

void ParticleSystem::Play() {
  emitting = true;
  // Particles of an earlier run stay; only the clock and the fraction owed start again.
  time = owed = 0;
  Emit(static_cast<int>(Burst));
  if (!Prewarm) return;
  constexpr int Steps = 20;
  // Runs through the longest possible life in equal steps: with a life of up to 2 seconds, 20
  // steps of 0.1 seconds. Afterwards the clock is set back, so this time doesn't count towards
  // `Duration`.
  for (int i = 0; i < Steps; ++i) Move(Life->y / Steps);
  time = 0;
}

void ParticleSystem::Stop() { emitting = false; }

void ParticleSystem::Step(float seconds) {
  if (!IsPlaying()) return;
  Move(seconds);
  // The step that removes the last particle gets here as well, so its disappearance is marked too.
  MarkChanged();
}

void ParticleSystem::Move(float seconds) {
  // Removing first keeps every remaining age below its life, so the share in `Build` stays below
  // 1.
  std::erase_if(particles, [&](Particle& particle) { return (particle.age += seconds) >= particle.life; });
  for (Particle& particle : particles) {
    particle.speed += *Gravity * seconds;
    particle.position += particle.speed * seconds;
    particle.angle += particle.spin * seconds;
  }
  if (!emitting) return;
  time += seconds;
  // At a rate of 20 and steps of 0.016 seconds, 0.32 particles are added each time. The fourth
  // step reaches 1.28, emits one and keeps 0.28.
  owed += Rate * seconds;
  Emit(static_cast<int>(owed));
  owed -= std::floor(owed);
  if (Duration > 0 && time >= Duration) emitting = false;
}

void ParticleSystem::Emit(int count) {
  const Rect area = GetTransform().LocalRect();
  for (int i = 0; i < count; ++i) {
    const Vector2 position{Among({area.x, area.Right()}), Among({area.y, area.Top()})};
    const Vector2 speed = Rotated({Among(Speed), 0}, Among(Direction));
    particles.push_back(
        {position, speed, 0, Among(Life), 0, Among(Spin), Random::Shared().Below(Sprites.Count())});
  }
}

void ParticleSystem::Build(Mesh& mesh, const Rect& /*rect*/) {
  for (const Particle& particle : particles) {
    const float share = particle.age / particle.life;
    const Color color = LerpUnclamped(GetColor(), *EndColor, share);
    const float half = LerpUnclamped(Sizes->x, Sizes->y, share) / 2;
    Mesh::Corners corners = Mesh::CornersOf({-half, -half, 2 * half, 2 * half});
    // Corners are turned around the particle's centre, which is the origin until the position is
    // added.
    for (Vector2& corner : corners) corner = particle.position + Rotated(corner, particle.angle);

    const Sprite* sprite = Sprites.Count() > 0 ? Sprites[particle.sprite].get() : nullptr;
    if (!sprite || !sprite->texture) {
      mesh.AddShape(corners, color);
      continue;
    }
    mesh.AddQuad(sprite->texture, corners, Mesh::UvCornersOf(UvOf(*sprite, sprite->region)), color);
  }
}
