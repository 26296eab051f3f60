#pragma once

#include <vector>

#include "engine/animation/Stepped.h"
#include "engine/render/Sprite.h"
#include "engine/templates/Field.h"
#include "engine/ui/Graphic.h"

// Moving sprites for sparkles and bursts. They start anywhere in the object's rectangle and move with it; a
// negative scale mirrors them. Two numbers are a range that each particle takes its own value from.
class ParticleSystem : public Stepped<FrameStep::Particles, Graphic> {
 public:
  Fields<Sprite> Sprites{this, "sprites", Optional};      // one of them each; none: a plain square
  Field<float> Rate{this, "rate", 20};                    // new ones in a second
  Field<float> Burst{this, "burst", 0};                   // new ones at the start
  Field<float> Duration{this, "duration", 0};             // seconds of new ones; 0: until `Stop`
  Field<Vector2> Life{this, "life", {1, 1}};              // seconds
  Field<Vector2> Speed{this, "speed", {200, 300}};        // units in a second
  Field<Vector2> Direction{this, "direction", {0, 360}};  // degrees; 90 is up
  Field<Vector2> Gravity{this, "gravity", {0, 0}};
  Field<Vector2> Sizes{this, "sizes", {40, 0}};            // from the start to the end of a life
  Field<Vector2> Spin{this, "spin", {0, 0}};               // degrees in a second
  Field<Color> EndColor{this, "end-color", Color::Clear};  // begins with the graphic's
  Field<bool> Prewarm{this, "prewarm", false};             // begins as if it had played for a while
  Field<bool> PlaysAtOnce{this, "plays", false};

  void Play();
  void Stop();  // those on their way finish it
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
  float owed = 0;  // of a new particle
  bool emitting = false;
};
