/*
 * Reads sound files in the background and plays them through OpenAL, with one voice for each
 * source. Play notes the time and asks Prepare for the clip; Prepare has it read by a background
 * job, whose returned function marks the clip as ready and calls everyone who waits, which leads
 * to Begin. IsPlaying goes by the clock and the clip's length and never asks the voice, so its
 * answer is the same without a device.
 */
#include "engine/device/AudioSource.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <sndfile.h>

#include <algorithm>
#include <mutex>
#include <utility>

#include "base/Log.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

struct Audio::Output {
  std::once_flag opened;
  ALCdevice* device = nullptr;
  ALCcontext* context = nullptr;
  std::vector<ALuint> buffers;  // main thread

  // Takes up to a fifth of a second, so it happens in the background.
  bool Open() {
    // Several readers may arrive at once: one opens the device and the others wait for it. A
    // failure counts as done too, so a missing device isn't looked for again.
    std::call_once(opened, [this] {
      device = alcOpenDevice(nullptr);
      context = device ? alcCreateContext(device, nullptr) : nullptr;
      if (context)
        alcMakeContextCurrent(context);
      else
        Log::Info("There is no sound device, so the game is silent.");
    });
    return context;
  }
  ~Output() {
    if (context) {
      // Buffers can only be deleted while their context is current, and the device can only close
      // after its context is gone.
      if (!buffers.empty()) alDeleteBuffers(static_cast<ALsizei>(buffers.size()), buffers.data());
      alcMakeContextCurrent(nullptr);
      alcDestroyContext(context);
    }
    if (device) alcCloseDevice(device);
  }
};

namespace {

struct Sound {
  int rate = 0, channels = 0;
  float length = 0;
  std::vector<short> samples;
};

// Without samples only the header is read, which is enough for the length that IsPlaying needs.
Sound ReadSound(const std::filesystem::path& path, bool withSamples) {
  SF_INFO info{};
  const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file(sf_open(path.c_str(), SFM_READ, &info), sf_close);
  Sound sound;
  // A refused file gives a length of 0, so its clip still becomes ready, stays silent and is over
  // at once unless it loops.
  if (!file || info.channels < 1 || info.channels > 2 || info.samplerate <= 0) {
    Log::Warning("No sound can be read from " + path.string());
    return sound;
  }
  sound.rate = info.samplerate;
  sound.channels = info.channels;
  sound.length = static_cast<float>(info.frames) / static_cast<float>(info.samplerate);
  // Reads piece by piece, because a damaged file may claim any length.
  constexpr sf_count_t Piece = 1 << 16;
  for (std::size_t read = 0; withSamples;) {
    sound.samples.resize(read + static_cast<std::size_t>(Piece * info.channels));
    const sf_count_t frames = sf_readf_short(file.get(), sound.samples.data() + read, Piece);
    read += static_cast<std::size_t>(std::max<sf_count_t>(frames, 0) * info.channels);
    // A short read is the end, and so is an error. A stereo file of 70000 frames gives 65536 and
    // then 4464 frames, so the samples are cut to 140000.
    if (frames < Piece) {
      sound.samples.resize(read);
      break;
    }
  }
  return sound;
}

}  // namespace

Audio::Audio(Runtime& runtime) : runtime(runtime) {
  if (runtime.options.headless) return;
  output = std::make_shared<Output>();
  // The sound pauses while the window is hidden.
  runtime.OnPause(runtime.lifetime, [this](bool paused) {
    // Only the listener's gain changes, so each voice keeps the volume it was given.
    if (output->context) alListenerf(AL_GAIN, paused ? 0 : 1);
  });
}

Audio::~Audio() = default;

void Audio::Prepare(const std::shared_ptr<AudioClip>& clip, const Callback<>& ready) {
  if (clip->state == AudioClip::State::Ready) return ready();
  if (ready) clip->waiting.push_back(ready);
  // The reading under way will serve this caller as well, so a file isn't read twice.
  if (clip->state == AudioClip::State::Reading) return;

  clip->state = AudioClip::State::Reading;
  // The job holds the clip and the output itself and has its own copy of the path, so it doesn't
  // depend on this object.
  runtime.InBackground([clip, output = output, file = clip->file] {
    const bool audible = output && output->Open();
    const Sound sound = ReadSound(file, audible);
    ALuint buffer = 0;
    if (!sound.samples.empty()) {
      alGenBuffers(1, &buffer);
      alBufferData(buffer, sound.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, sound.samples.data(),
                   static_cast<ALsizei>(sound.samples.size() * sizeof(short)), sound.rate);
    }
    return [clip, output, buffer, length = sound.length] {
      if (buffer) output->buffers.push_back(buffer);
      clip->buffer = buffer;
      clip->length = length;
      clip->state = AudioClip::State::Ready;
      // The list is emptied before the calls, so a callback may call Prepare again without
      // disturbing the loop.
      for (const auto& call : std::exchange(clip->waiting, {})) call();
    };
  });
}

void AudioSource::Wake() {
  // Effects are loaded in advance, because they have to start at once. Music may start later, and needs more memory.
  if (clip && !loop) GetObject().GetScene().runtime.System<Audio>().Prepare(clip);
}

void AudioSource::Play() {
  if (!clip) return;
  Runtime& runtime = GetObject().GetScene().runtime;
  // Time counts from the call and not from the first sound, so reading the file is part of it.
  started = runtime.clock.RealTime();
  playing = true;
  runtime.System<Audio>().Prepare(clip, {lifetime, [this, play = ++plays] {
                                           // If Play is called twice before the clip is read, both
                                           // callbacks arrive, but only the one with the latest
                                           // number begins. After Stop none does.
                                           if (playing && play == plays) Begin();
                                         }});
}

void AudioSource::Begin() {
  if (!clip->buffer) return;
  if (!voice) alGenSources(1, &voice);
  // OpenAL refuses a new buffer for a voice that is still playing.
  alSourceStop(voice);
  alSourcei(voice, AL_BUFFER, static_cast<ALint>(clip->buffer));
  alSourcei(voice, AL_LOOPING, loop);
  alSourcef(voice, AL_GAIN, volume);
  alSourcef(voice, AL_PITCH, pitch);
  alSourcePlay(voice);
}

void AudioSource::Stop() {
  playing = false;
  if (voice) alSourceStop(voice);
}

bool AudioSource::IsPlaying() const {
  if (!playing) return false;
  // Until the clip is read its length is unknown, so the source counts as playing.
  if (loop || clip->state != AudioClip::State::Ready) return true;
  // At pitch 2 a clip of 3 seconds is over after 1.5.
  return GetObject().GetScene().runtime.clock.RealTime() - started < clip->length / pitch;
}

void AudioSource::SetVolume(float value) {
  volume = std::clamp(value, 0.0f, 1.0f);
  if (voice) alSourcef(voice, AL_GAIN, volume);
}

void AudioSource::SetPitch(float value) {
  // The pitch has to stay above 0, because IsPlaying divides by it.
  pitch = std::max(value, 0.01f);
  if (voice) alSourcef(voice, AL_PITCH, pitch);
}

void AudioSource::OnDestroy() {
  playing = false;
  if (voice) alDeleteSources(1, &voice);
  voice = 0;
}
