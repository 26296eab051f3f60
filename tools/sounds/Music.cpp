/*
 * Composes two stereo loops whose end runs into their beginning. Both pieces lay pads, bass,
 * wandering notes and noises into a Mixer, at places counted in beats, and hand it to Finish. The
 * echo comes last, because it is worked out from the whole sum. All chance in a piece comes from
 * one Noise with a fixed seed, so the music is the same each time, and reordering the calls that
 * draw from it changes what follows.
 */
#include "tools/sounds/Music.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

using enum Instrument;
using namespace Note;

namespace {

constexpr float Turn = 2 * std::numbers::pi_v<float>;

// Puts sounds into a loop, at a place in beats and from the left (-1) to the right (1).
class Mixer {
 public:
  // The length is fixed here: 96 beats at 74 a minute are 77.8 seconds. The samples start as
  // zeros, so Add can simply sum.
  Mixer(float beatsPerMinute, int beats) : beat(60 / beatsPerMinute) {
    const auto length = static_cast<std::size_t>(beat * static_cast<float>(beats) * Rate);
    loop.left.resize(length);
    loop.right.resize(length);
  }

  // The place must not be negative, since it becomes an unsigned index. What passes the end goes
  // on at the beginning.
  void Add(const Wave& wave, float at, float side) {
    const auto start = static_cast<std::size_t>(at * beat * Rate);
    // The squares of both gains add up to 1, so a sound keeps its power wherever it stands: 0.71
    // and 0.71 in the middle, 1 and 0 at the far left.
    const float toLeft = std::sqrt((1 - side) / 2), toRight = std::sqrt((1 + side) / 2);
    for (std::size_t i = 0; i < wave.size(); ++i) {
      const std::size_t place = (start + i) % loop.left.size();
      loop.left[place] += toLeft * wave[i];
      loop.right[place] += toRight * wave[i];
    }
  }

  float beat;  // in seconds
  Loop loop;
};

// A soft held tone: two strings a hair apart, with little above the second partial.
Wave Pad(float pitch, float length, float gain) {
  Wave wave(static_cast<std::size_t>(length * Rate));
  const float rise = 0.3f * length, fall = 0.45f * length;
  for (std::size_t i = 0; i < wave.size(); ++i) {
    const double time = static_cast<double>(i) / Rate;
    // Of 10 seconds the tone rises for 3, holds until 5.5 and falls for the last 4.5; the smallest
    // of the three values decides.
    const float open =
        std::min({1.0f, static_cast<float>(time) / rise, (length - static_cast<float>(time)) / fall});
    const float shape = 0.5f - 0.5f * std::cos(Turn / 2 * open);
    double sum = 0;
    for (const double detune : {0.9985, 1.0015}) {
      const double phase = 2 * std::numbers::pi * pitch * detune * time;
      sum += std::sin(phase) + 0.22 * std::sin(2 * phase) + 0.07 * std::sin(3 * phase);
    }
    wave[i] = gain * shape * static_cast<float>(sum) / 2;
  }
  return wave;
}

// A room around the loop. It runs twice through, so that the beginning already holds the end's echo.
void AddRoom(Wave& wave, const std::array<int, 4>& echoes, float gain) {
  Wave room(wave.size());
  for (const int delay : echoes) {
    std::vector<float> line(static_cast<std::size_t>(delay));
    std::size_t at = 0;
    float dull = 0;
    for (std::size_t i = 0; i < 2 * wave.size(); ++i) {
      const float echo = line[at];
      // Each trip through the line loses some brightness and keeps at most 0.78 of its strength.
      // That factor must stay below 1, or the echo would grow instead of dying away.
      dull += 0.35f * (echo - dull);
      line[at] = wave[i % wave.size()] + 0.78f * dull;
      at = (at + 1) % line.size();
      if (i >= wave.size()) room[i - wave.size()] += gain * echo / 4;
    }
  }
  for (std::size_t i = 0; i < wave.size(); ++i) wave[i] += room[i];
}

// Single struck notes, few and never the same twice, that walk along the scale in small steps.
void Wander(Mixer& mixer, Noise& noise, Instrument instrument, const std::vector<float>& scale, int beats,
            float density, float gain) {
  int note = static_cast<int>(scale.size()) / 2;
  for (float at = 0; at < static_cast<float>(beats); at += 0.5f) {
    const bool offBeat = at != std::floor(at);
    // With a density of 0.42 a note falls on about 42 of 100 full beats and 29 of 100 half beats.
    if (noise.Between(0, 1) > density * (offBeat ? 0.7f : 1.0f)) continue;
    note = std::clamp(note + static_cast<int>(std::lround(noise.Between(-2.4f, 2.4f))), 0,
                      static_cast<int>(scale.size()) - 1);
    const float pitch = scale[static_cast<std::size_t>(note)], loud = gain * noise.Between(0.55f, 1),
                side = noise.Between(-0.6f, 0.6f);
    Wave wave;
    Play({instrument, 0, 1.3f, pitch, pitch, loud, 0.004f}, noise, wave);
    mixer.Add(wave, at, side);
    // Reuses the wave, so it has to follow the first Add.
    for (float& value : wave) value *= 0.3f;
    mixer.Add(wave, at + 1.5f, -side);  // and an answer from the other side
  }
}

// The delays differ between left and right, so the echoes don't coincide. The mixer's loop is
// moved out, so nothing may be added afterwards.
Loop Finish(Mixer& mixer) {
  AddRoom(mixer.loop.left, {1557, 2117, 3001, 4231}, 0.5f);
  AddRoom(mixer.loop.right, {1617, 2243, 2903, 4421}, 0.5f);
  return std::move(mixer.loop);
}

}  // namespace

Loop MenuMusic() {
  constexpr int Beats = 96;
  Mixer mixer(74, Beats);
  Noise noise("menu");
  // Open chords without a goal, eight beats each: nothing asks to be resolved, so nothing tires.
  const std::array<std::array<float, 5>, 6> chords = {{
      {D2, A3, D4, E4, Fs4},
      {G2, B3, D4, Fs4, A4},
      {B2, A3, D4, Fs4, A4},
      {A2, B3, E4, A4, Cs4},
      {G2, A3, B3, D4, Fs4},
      {D3, A3, E4, Fs4, A4},
  }};
  for (int i = 0; i < Beats / 8; ++i) {
    const auto& chord = chords[static_cast<std::size_t>(i) % chords.size()];
    const auto at = static_cast<float>(8 * i);
    for (std::size_t voice = 1; voice < chord.size(); ++voice) {
      // The pad begins a beat before its chord and lasts 11 beats, so neighbours overlap by three.
      // The first would begin at -1, which Add can't take, so it starts at beat 95 and runs across
      // the seam.
      mixer.Add(Pad(chord[voice], 11 * mixer.beat, 0.1f),
                at - 1 + (i == 0 ? static_cast<float>(Beats) : 0.0f),
                0.3f * static_cast<float>(voice) - 0.75f);
    }
    for (const float beat : {0.0f, 3.5f, 4.0f}) {
      Wave bass;
      Play({Drum, 0, 1.8f, chord[0], chord[0], beat == 3.5f ? 0.1f : 0.24f, 0.012f}, noise, bass);
      mixer.Add(bass, at + beat, 0);
    }
  }
  Wander(mixer, noise, Wood, {A3, B3, D4, E4, Fs4, A4, B4, D5, E5}, Beats, 0.42f, 0.16f);
  Wander(mixer, noise, Glass, {A4, D5, E5, Fs5, A5}, Beats, 0.07f, 0.07f);
  for (int beat = 0; beat < Beats; ++beat) {
    Wave brush;
    Play({Air, 0, 0.1f, 5200, 4200, beat % 2 == 1 ? 0.05f : 0.022f, 0.012f, 0.2f}, noise, brush);
    mixer.Add(brush, static_cast<float>(beat), 0.25f);
  }
  return Finish(mixer);
}

Loop GameMusic() {
  constexpr int Beats = 112;
  Mixer mixer(92, Beats);
  Noise noise("game");
  const std::array<std::array<float, 4>, 7> chords = {{
      {B2, Fs3, B3, D4},
      {G2, G3, B3, D4},
      {D3, Fs3, A3, E4},
      {A2, E3, B3, Cs4},
      {B2, Fs3, A3, D4},
      {G2, G3, A3, E4},
      {Fs2, Fs3, B3, E4},
  }};
  // These are 14 chords of eight beats, so the seven go round exactly twice.
  for (int i = 0; i < Beats / 8; ++i) {
    const auto& chord = chords[static_cast<std::size_t>(i) % chords.size()];
    const auto at = static_cast<float>(8 * i);
    for (std::size_t voice = 1; voice < chord.size(); ++voice) {
      mixer.Add(Pad(chord[voice], 11 * mixer.beat, 0.09f),
                at - 1 + (i == 0 ? static_cast<float>(Beats) : 0.0f),
                0.4f * static_cast<float>(voice) - 0.8f);
    }
    // A quiet pulse keeps the match moving.
    for (int eighth = 0; eighth < 16; ++eighth) {
      Wave pulse;
      Play({Drum, 0, 0.3f, chord[0], chord[0], eighth % 4 == 0 ? 0.2f : 0.09f, 0.008f}, noise, pulse);
      mixer.Add(pulse, at + static_cast<float>(eighth) / 2, 0);
    }
  }
  Wander(mixer, noise, Wood, {Fs3, A3, B3, D4, E4, Fs4, A4, B4}, Beats, 0.3f, 0.13f);
  // Counts half beats, so the louder brushes at 2 and 6 fall on beats 1 and 3.
  for (int beat = 0; beat < 2 * Beats; ++beat) {
    Wave brush;
    Play({Air, 0, 0.06f, 5600, 4600, beat % 4 == 2 ? 0.045f : 0.018f, 0.01f, 0.2f}, noise, brush);
    mixer.Add(brush, static_cast<float>(beat) / 2, -0.25f);
  }
  // Far away, the stadium breathes.
  for (int breath = 0; breath < Beats / 8; ++breath) {
    Wave crowd;
    // A breath swells for 7 beats and fades for 7, while the next begins after 8, so they overlap.
    Play({Air, 0, 14 * mixer.beat, 420, 520, 0.035f, 7 * mixer.beat, 0.1f}, noise, crowd);
    mixer.Add(crowd, static_cast<float>(8 * breath), breath % 2 == 0 ? 0.5f : -0.5f);
  }
  return Finish(mixer);
}
