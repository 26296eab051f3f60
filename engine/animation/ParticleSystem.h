#pragma once

#include <vector>

#include "engine/animation/Stepped.h"
#include "engine/render/Sprite.h"
#include "engine/templates/Field.h"
#include "engine/ui/Graphic.h"

// Moving sprites for sparkles and bursts. They start anywhere in the object's rectangle and move with it; a negative
// scale mirrors them. Fields with two numbers are ranges, from which each particle gets a random value.
class ParticleSystem : public Stepped<FrameStep::Particles, Graphic> {
 public:
  // Each particle shows a random one, or a plain square if there is none.
  Fields<Sprite> Sprites{this, "sprites", Optional};
  Field<float> Rate{this, "rate", 20};              // new particles per second
  Field<float> Burst{this, "burst", 0};             // particles at the start
  Field<float> Duration{this, "duration", 0};       // seconds in which new particles appear; 0: until `Stop`
  Field<Vector2> Life{this, "life", {1, 1}};        // seconds
  Field<Vector2> Speed{this, "speed", {200, 300}};  // units per second
  Field<Vector2> Direction{this, "direction", {0, 360}};  // degrees; 90 is up
  Field<Vector2> Gravity{this, "gravity", {0, 0}};
  Field<Vector2> Sizes{this, "sizes", {40, 0}};            // at the start and at the end of a particle's life
  Field<Vector2> Spin{this, "spin", {0, 0}};               // degrees per second
  Field<Color> EndColor{this, "end-color", Color::Clear};  // particles start in the graphic's colour
  Field<bool> Prewarm{this, "prewarm", false};             // starts as if it had played for a while
  Field<bool> PlaysAtOnce{this, "plays", false};

  void Play();
  void Stop();  // existing particles live on to their end
  bool IsPlaying() const { return emitting || !particles.empty(); }

  void Wake() override;
  void Step(float seconds) override;
  void Build(Mesh& mesh, const Rect& rect) override;

 private:
  struct Particle {
    Vector2 position, speed;
    float age, life;
    float angle, spin;
    int sprite;
  };
  void Emit(int count);
  void Move(float seconds);

  std::vector<Particle> particles;
  float time = 0;
  float owed = 0;  // fraction of the next particle
  bool emitting = false;
};
