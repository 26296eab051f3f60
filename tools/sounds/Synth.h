#pragma once

#include <cstdint>
#include <string>
#include <vector>

// A small synthesizer. Everything that the game sounds like is made of the same few instruments, tuned to one scale.

constexpr int Rate = 44100;
using Wave = std::vector<float>;

// D major, so any two notes of the game go together.
namespace Note {
constexpr float D2 = 73.42f, Fs2 = 92.50f, G2 = 98.00f, A2 = 110.00f, B2 = 123.47f, D3 = 146.83f,
                E3 = 164.81f, Fs3 = 185.00f, G3 = 196.00f, A3 = 220.00f, B3 = 246.94f, Cs4 = 277.18f,
                D4 = 293.66f, E4 = 329.63f, Fs4 = 369.99f, G4 = 392.00f, A4 = 440.00f, B4 = 493.88f,
                D5 = 587.33f, E5 = 659.26f, Fs5 = 739.99f, A5 = 880.00f, B5 = 987.77f, D6 = 1174.66f,
                E6 = 1318.51f, Fs6 = 1479.98f, A6 = 1760.00f;
}

enum class Instrument {
  Drum,     // a plain tone; gliding down fast it is a kick
  Wood,     // a struck bar
  Glass,    // a struck bell, short
  Spark,    // a crackling buzz
  Air,      // noise around a pitch: wind, paper, shutters
  Whistle,  // the referee's
  Crowd,    // many voices
};

// One sound of an instrument. It begins at once, or swells for `attack` seconds, and is silent after `length`.
struct Layer {
  Instrument instrument;
  float at, length;
  float from, to;  // pitch in hertz; it glides evenly for the ear
  float gain;
  float attack = 0.001f;
  float colour = 0.5f;  // Air: how narrow; Crowd: 0 "ooh" to 1 "aah"
};

class Noise {
 public:
  explicit Noise(const std::string& seed);
  float Next();  // -1 to 1
  float Between(float low, float high) { return low + (high - low) * (Next() + 1) / 2; }

 private:
  std::uint32_t state;
};

// Adds the layer to the wave, which grows as needed.
void Play(const Layer& layer, Noise& noise, Wave& wave);

// The level at which the ear hears the wave's loudest moment, in decibels.
float Loudness(const Wave& wave);
