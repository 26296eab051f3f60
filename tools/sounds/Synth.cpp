/*
 * Turns layers into samples and measures how loud a wave is to the ear. Play follows a layer's
 * gliding pitch sample by sample, makes the instrument's raw sound from sines or filtered noise,
 * shapes it and adds it to the wave; a crowd goes to PlayCrowd instead. Filters remember the
 * samples before, so a sound gets fresh ones. The caller's Noise moves on with every draw, so the
 * order of layers matters.
 */
#include "tools/sounds/Synth.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr float Turn = 2 * std::numbers::pi_v<float>;

float Sine(double phase) { return static_cast<float>(std::sin(phase)); }

// Partials of a struck thing: pitch and strength, and how long each rings compared with the first.
struct Partial {
  float pitch, gain, ring;
};
constexpr Partial wood[] = {{1, 1, 1}, {3.93f, 0.28f, 0.3f}, {9.5f, 0.1f, 0.12f}};
constexpr Partial glass[] = {{1, 1, 1}, {2.76f, 0.35f, 0.6f}, {5.4f, 0.16f, 0.35f}, {8.9f, 0.06f, 0.2f}};

// The envelope of a sound: struck instruments ring out, swelling ones rise and fall.
float Envelope(const Layer& layer, float time, float ring = 1) {
  if (time < layer.attack) return 0.5f - 0.5f * std::cos(Turn / 2 * time / layer.attack);
  const float past = (time - layer.attack) / (layer.length - layer.attack);
  const float close = std::min(1.0f, (1 - past) * 12);
  // An attack below 0.02 seconds marks a struck sound. It dies away exponentially: with a ring of
  // 0.3 it has decayed as far after 30 percent of the time as one with a ring of 1 at the end.
  if (layer.attack < 0.02f) return std::exp(-5.5f * past / ring) * close;
  return 0.5f + 0.5f * std::cos(Turn / 2 * past);
}

// A resonance that lets through what lies around its pitch.
class Filter {
 public:
  float Pass(float input, float pitch, float narrow) {
    // The pitch is capped near 6785 Hz, as a filter of this kind becomes unstable when its step
    // grows too large.
    const float step = 2 * std::sin(Turn / 2 * std::min(pitch, Rate / 6.5f) / Rate);
    low += step * band;
    band += step * (input - low - (1 - 0.97f * narrow) * 1.6f * band);
    return band;
  }

 private:
  float low = 0, band = 0;
};

template <std::size_t N>
float Strike(const Partial (&partials)[N], const Layer& layer, float time, double phase, float pitch) {
  float sum = 0;
  for (const auto& partial : partials) {
    // Partials near half the sample rate are left out, because above it they would fold back as
    // false lower tones. The highest glass partial goes once the pitch passes about 2252 Hz.
    if (partial.pitch * pitch > Rate / 2.2f) continue;
    sum += partial.gain * Sine(phase * partial.pitch) * Envelope(layer, time, partial.ring);
  }
  return sum;
}

void PlayCrowd(const Layer& layer, Noise& noise, float* out, std::size_t length) {
  constexpr int Voices = 40;
  const float first = 380 + 420 * layer.colour, second = 820 + 420 * layer.colour;
  for (int voice = 0; voice < Voices; ++voice) {
    // Each voice of the crowd has its own pitch with a slight vibrato, and begins a little late.
    const float own = std::exp2(noise.Between(-0.6f, 0.7f)), late = noise.Between(0, 0.12f * layer.length);
    const float sway = noise.Between(3, 6), swing = noise.Between(0.01f, 0.03f),
                shift = noise.Between(0, Turn);
    Filter throat, mouth;
    float phase = 0;
    for (std::size_t i = 0; i < length; ++i) {
      const float time = static_cast<float>(i) / Rate;
      if (time < late) continue;
      const float part = time / layer.length;
      const float pitch = layer.from * std::pow(layer.to / layer.from, part) * own *
                          (1 + swing * std::sin(Turn * sway * time + shift));
      // Here the phase counts turns from 0 to 1, not radians as in Play, and makes a sawtooth.
      phase += pitch / Rate;
      phase -= std::floor(phase);
      const float voiceAndBreath = (1 - 2 * phase) + 0.5f * noise.Next();
      const float sound =
          throat.Pass(voiceAndBreath, first, 0.85f) + 0.6f * mouth.Pass(voiceAndBreath, second, 0.85f);
      // Voices out of step add up in power, so dividing by the root of their number keeps 40 about
      // as loud as one.
      out[i] += layer.gain * Envelope(layer, time) * sound / std::sqrt(static_cast<float>(Voices));
    }
  }
}

}  // namespace

Noise::Noise(const std::string& seed) : state(2166136261u) {
  for (const char c : seed) state = (state ^ static_cast<unsigned char>(c)) * 16777619u;
  // A state of zero would stay zero for ever in Next.
  state |= 1;
}

float Noise::Next() {
  state ^= state << 13;
  state ^= state >> 17;
  state ^= state << 5;
  return static_cast<float>(static_cast<std::int32_t>(state)) / 2147483648.0f;
}

void Play(const Layer& layer, Noise& noise, Wave& wave) {
  const auto start = static_cast<std::size_t>(layer.at * Rate),
             length = static_cast<std::size_t>(layer.length * Rate);
  // Keeps what is already there. The pointer is taken after the growth, which may move the
  // samples.
  wave.resize(std::max(wave.size(), start + length));
  float* out = wave.data() + start;
  if (layer.instrument == Instrument::Crowd) return PlayCrowd(layer, noise, out, length);

  Filter filter, second;
  double phase = 0;
  float held = 0;
  for (std::size_t i = 0; i < length; ++i) {
    const float time = static_cast<float>(i) / Rate;
    const float pitch = layer.from * std::pow(layer.to / layer.from, time / layer.length);
    // Must not be wrapped at a full turn: the partials multiply it by uneven numbers such as 2.76,
    // and would jump.
    phase += Turn * pitch / Rate;
    float sound = 0;
    switch (layer.instrument) {
      case Instrument::Drum:
        sound = Sine(phase) * Envelope(layer, time);
        break;
      case Instrument::Wood:
        sound = Strike(wood, layer, time, phase, pitch);
        break;
      case Instrument::Glass:
        sound = Strike(glass, layer, time, phase, pitch);
        break;
      case Instrument::Spark:
        if (i % 180 == 0) held = std::max(0.0f, noise.Next());  // it jumps 245 times a second
        sound = held * filter.Pass(Sine(phase + 3 * std::sin(phase * 1.5)), 2.5f * pitch, 0.3f) *
                Envelope(layer, time);
        break;
      case Instrument::Air:
        sound = second.Pass(filter.Pass(noise.Next(), pitch, layer.colour), pitch, layer.colour) *
                Envelope(layer, time);
        break;
      case Instrument::Whistle: {
        const float pea = 0.7f + 0.3f * std::sin(Turn * 38 * time);
        // The whistle has its own edges, 15 ms in and 30 ms out, instead of Envelope, so the
        // layer's attack doesn't matter.
        const float edge = std::min(1.0f, std::min(time / 0.015f, (layer.length - time) / 0.03f));
        sound = edge * pea *
                (Sine(phase) + 0.5f * Sine(phase * 1.06) + 0.15f * filter.Pass(noise.Next(), pitch, 0.6f));
        break;
      }
      case Instrument::Crowd:
        break;
    }
    out[i] += layer.gain * sound;
  }
}

float Loudness(const Wave& wave) {
  // The ear is dull for low tones: a gentle slope below 500 Hz, then the loudest tenth of a second.
  const float keep = std::exp(-Turn * 500 / Rate);
  const std::size_t window = Rate / 10;
  float low = 0, sum = 0, most = 0;
  std::vector<float> power(wave.size());
  for (std::size_t i = 0; i < wave.size(); ++i) {
    low = keep * low + (1 - keep) * wave[i];
    const float heard = wave[i] - 0.75f * low;
    power[i] = heard * heard;
    // The newest sample comes in and the one that leaves the window goes out. A wave shorter than
    // the window is still divided by all of it, so a brief click counts as quieter.
    sum += power[i] - (i >= window ? power[i - window] : 0);
    most = std::max(most, sum);
  }
  // The tiny addend keeps silence and an empty wave at -120 decibels instead of minus infinity.
  return 10 * std::log10(most / static_cast<float>(window) + 1e-12f);
}
