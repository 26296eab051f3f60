#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <vector>

#include "base/signals/Callback.h"
#include "engine/scene/Component.h"

class Runtime;

// A sound from a file. It is read when something wants to play it.
class AudioClip {
 public:
  explicit AudioClip(std::filesystem::path file) : file(std::move(file)) {}

 private:
  friend class Audio;
  friend class AudioSource;
  enum class State { Unread, Reading, Ready };

  std::filesystem::path file;
  State state = State::Unread;
  float length = 0;     // in seconds
  unsigned buffer = 0;  // of the sound system, none without a device
  std::vector<Callback<>> waiting;
};

// Plays one clip. Without a sound device it is silent and otherwise behaves the same: what plays, and until
// when, goes by the program's clock.
class AudioSource : public Component {
 public:
  std::shared_ptr<AudioClip> clip;
  bool loop = false;

  void Play();  // from the beginning, also when it plays already
  void Stop();
  bool IsPlaying() const;

  float Volume() const { return volume; }
  void SetVolume(float value);  // 0 to 1
  void SetPitch(float value);   // 1 = as recorded

  void Wake() override;
  void OnDestroy() override;

 private:
  void Begin();

  float volume = 1;
  float pitch = 1;
  double started = 0;
  std::uint32_t plays = 0;  // calls of `Play`: a clip that is read late must not begin for an earlier one
  bool playing = false;
  unsigned voice = 0;  // of the sound system
};

// The sound device, opened with the first sound.
class Audio {
 public:
  explicit Audio(Runtime& runtime);
  ~Audio();

  // Reads the clip in the background; `ready` is called when that is done, at once when it was done before.
  void Prepare(const std::shared_ptr<AudioClip>& clip, const Callback<>& ready = {});

 private:
  struct Output;
  Runtime& runtime;
  std::shared_ptr<Output> output;  // none without a device; shared with readers in the background
};
