// Makes the game's sounds: `build/development/sounds` writes them to resources/Sounds, or to the folder given.

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <stdexcept>
#include <string>

#include "tools/sounds/Effects.h"
#include "tools/sounds/Music.h"

namespace {

void Scale(Wave& wave, float gain) {
  for (float& value : wave) value *= gain;
}

// As loud as wanted; peaks that no longer fit are rounded off.
void SetLoudness(Wave& wave, float decibels) {
  // A wave measured at -22 decibels and wanted at -16 is multiplied by 10^(6/20), about 2.
  Scale(wave, std::pow(10.0f, (decibels - Loudness(wave)) / 20));
  // Bends 0.1 hardly at all but 2 down to 0.96, so the samples end within -1 and 1.
  for (float& value : wave) value = std::tanh(value);
}

// Needs at least one channel, and all of the same length, because the first one's length drives
// the loop.
void Write(const std::string& path, const std::vector<const Wave*>& channels, double quality) {
  std::filesystem::create_directories(std::filesystem::path(path).parent_path());
  SF_INFO info{};
  info.samplerate = Rate;
  info.channels = static_cast<int>(channels.size());
  info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
  SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
  if (!file) throw std::runtime_error(path + ": " + sf_strerror(nullptr));
  sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
  std::vector<float> frames;
  for (std::size_t i = 0; i < channels[0]->size(); ++i) {
    for (const Wave* channel : channels) frames.push_back((*channel)[i]);
  }
  // Written in pieces, because the encoder's stack overflows with a whole minute.
  const std::size_t step = 4096 * channels.size();
  // The step is a multiple of the channel count, so a piece never splits a frame; sf_write_float
  // counts samples, not frames.
  for (std::size_t i = 0; i < frames.size(); i += step) {
    sf_write_float(file, frames.data() + i, static_cast<sf_count_t>(std::min(step, frames.size() - i)));
  }
  sf_close(file);
}

}  // namespace

int main(int count, char** arguments) {
  const std::string folder = count > 1 ? arguments[1] : "resources/Sounds";
  for (const auto& effect : Effects()) {
    // Seeded by the effect's own name, so adding or reordering other effects doesn't change how it
    // sounds.
    Noise noise(effect.name);
    Wave wave;
    for (const auto& layer : effect.layers) Play(layer, noise, wave);
    SetLoudness(wave, -16 + effect.level);
    Write(folder + "/" + effect.name + ".ogg", {&wave}, 0.4);
  }
  for (const auto& [name, loopOf] :
       {std::pair("MenuAmbient", &MenuMusic), std::pair("GameAmbient", &GameMusic)}) {
    Loop loop = loopOf();
    // One gain, measured on the left, serves both sides, so the balance between them stays as it
    // was mixed.
    const float gain = std::pow(10.0f, (-17 - Loudness(loop.left)) / 20);
    Scale(loop.left, gain);
    Scale(loop.right, gain);
    Write(folder + "/" + name + ".ogg", {&loop.left, &loop.right}, 0.25);
  }
}
