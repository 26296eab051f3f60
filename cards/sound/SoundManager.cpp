/*
 * Plays two looping music tracks and a table of short effects through audio sources that all sit
 * on one object kept across scenes. ISoundManager::For finds or creates that object, whose
 * component loads the clips in Wake and then drives the fades of the music from Update. Effects
 * need no update: a call picks a source by the enum's value and starts it. The mute state lives in
 * the shared manager, so a call of For overrides what an earlier one has set for both channels.
 */
#include "cards/sound/SoundManager.h"

#include <algorithm>
#include <array>
#include <optional>
#include <string>

#include "engine/resources/Resources.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

namespace Utils::Sound {

namespace {

constexpr float AmbientMax = 0.3f;  // the full volume of a track
constexpr float MuteTime = 0.3f;

// The file of each effect, and how many numbered ones there are of it.
struct EffectFile {
  const char* path;
  int count = 0;
};
// The rows stand in the order of Effect, whose value is the index into the sources built from
// them. A count of 0 means one file with the bare name; the 5 of Card/FlipOver means the files
// FlipOver1 to FlipOver5.
constexpr EffectFile EffectFiles[] = {
    {"Click"},
    {"StartGame"},
    {"EndGame"},
    {"ClassicEval/Default"},
    {"ClassicEval/Burn"},
    {"ClassicEval/BlueMagic"},
    {"ClassicEval/RedSniper"},
    {"ClassicEval/PurpleBullet"},
    {"ClassicEval/GoldenBall"},
    {"ClassicEval/SpecialArrow"},
    {"Goal"},
    {"Boo"},
    {"AddCard"},
    {"Timeout"},
    {"Biiing"},
    {"Bing"},
    {"Achievement"},
    {"CameraShutter"},
    {"Board/Wave"},
    {"GamerBoard/PhotoShoot"},
    {"GamerBoard/HealBasic"},
    {"GamerBoard/HealMagic"},
    {"Hand/ExtraCardShow"},
    {"Hand/DestroyCardBasic"},
    {"Card/FlipOver", 5},
    {"Card/PlaceOnDeck"},
    {"Energy/Loading", 5},
    {"Energy/Loaded"},
    {"Energy/Gold"},
    {"Goal/ScreamMe"},
    {"Goal/ScreamOpponent"},
    {"Goal/OwnGoalCry"},
    {"Goal/OwnGoalRumble"},
    {"Goal/PointMe"},
    {"Goal/PointOpponent"},
    {"FieldPlayer/SpawnWhoosh", 3},
    {"FieldPlayer/SpawnLand"},
    {"FieldPlayer/Heal/Basic"},
    {"FieldPlayer/Heal/Electric"},
    {"FieldPlayer/Heal/Double"},
    {"FieldPlayer/Heal/Magic"},
    {"FieldPlayer/Hit/Attack"},
    {"FieldPlayer/Hit/Basic"},
    {"FieldPlayer/Hit/Electric"},
    {"FieldPlayer/Hit/Ultra"},
    {"FieldPlayer/Hit/Land"},
    {"FieldPlayer/DestroyHit"},
    {"FieldPlayer/DestroySuckIn"},
    {"FieldPlayer/Ouch"},
    {"FieldPlayer/RedCardWhistle"},
    {"FieldPlayer/TypeSwitch"},
    {"FieldPlayer/DoubleAttack"},
    {"Round/Extra"},
    {"FieldPlayer/PossessedGo"},
    {"FieldPlayer/PossessedReturn"},
    {"FieldPlayer/Ghost/In"},
    {"FieldPlayer/Ghost/Out"},
    {"FieldPlayer/Ghost/Hit"},
    {"CountDown/AlertMain"},
    {"CountDown/AlertEnd"},
};
// This catches a missing or extra row, but not two rows that have changed places: they would play
// each other's sound.
static_assert(std::size(EffectFiles) == static_cast<std::size_t>(Effect::CountdownAlertEnd) + 1);

AudioSource& AddSource(Object& object, const std::string& path) {
  auto& source = *object.Add<AudioSource>();
  source.clip = Resources::Current().Load<AudioClip>("Sounds/" + path);
  return source;
}

class AmbientManager : public IAmbientManager {
 public:
  explicit AmbientManager(Object& object)
      : tracks{Music{&AddSource(object, "MenuAmbient")}, Music{&AddSource(object, "GameAmbient")}} {
    for (Music& music : tracks) {
      music.source->loop = true;
      // Silent at first, so that the first fade-in rises from 0.
      music.source->SetVolume(0);
    }
  }

  void Play(Track track, float seconds) override {
    // Noted before the mute check, so that Unmute can start what was asked for in the meantime.
    last = track;
    if (isMuted) return;
    Music& music = Of(track);
    if (current && *current != track) {
      FadeOut(*current, seconds);
      music.source->Stop();  // it begins anew, also while it still fades out
    }
    current = track;
    // A track that is rising or at its steady volume is left alone; a repeated call would
    // otherwise start its fade over.
    if (music.fade == Fade::In || (music.fade == Fade::None && music.source->IsPlaying())) return;
    if (!music.source->IsPlaying()) music.source->Play();
    // Begin starts from the present volume, so the current track, called back in the middle of its
    // fade-out, rises from there without a jump.
    music.Begin(Fade::In, seconds);
  }
  void Stop(float seconds) override {
    if (current && Of(*current).source->IsPlaying()) FadeOut(*current, seconds);
  }
  void Mute() override {
    if (isMuted) return;
    // Calls Begin and not FadeOut, which would let a slow fade-out run on: a track with 2 s left
    // must also be silent within MuteTime.
    for (Music& music : tracks)
      if (music.source->IsPlaying()) music.Begin(Fade::Out, MuteTime);
    isMuted = true;
  }
  void Unmute() override {
    // Cleared first, since Play does nothing but remember the track while this is set.
    isMuted = false;
    if (last) Play(*last, MuteTime);
  }

  void Update() {
    for (Music& music : tracks) music.Update();
  }

 private:
  enum class Fade { None, In, Out };
  // A track and its one fade. Both curves bend down, so that two tracks never sound at full volume together.
  struct Music {
    Ref<AudioSource> source;
    Fade fade = Fade::None;
    double start = 0;
    float duration = 0, startVolume = 0;

    void Begin(Fade kind, float seconds) {
      fade = kind;
      start = Runtime::Current().clock.RealTime();
      duration = seconds;
      startVolume = source->Volume();
    }
    void Update() {
      if (fade == Fade::None) return;
      const auto passed = static_cast<float>(Runtime::Current().clock.RealTime() - start);
      // A duration of 0 counts as finished, which avoids the division and ends the fade at the
      // next Update.
      const float share = duration > 0 ? std::clamp(passed / duration, 0.0f, 1.0f) : 1;
      // Halfway through a full crossfade the share is 0.5, and both tracks are at 0.3 * 0.25 =
      // 0.075.
      source->SetVolume(fade == Fade::In ? startVolume + (AmbientMax - startVolume) * share * share
                                         : startVolume * (share - 1) * (share - 1));
      if (share < 1) return;
      if (fade == Fade::Out) source->Stop();
      fade = Fade::None;
    }
  };

  Music& Of(Track track) { return tracks[static_cast<std::size_t>(track)]; }
  void FadeOut(Track track, float seconds) {
    // A fade-out under way keeps its pace; a new start would draw it out.
    if (Of(track).fade != Fade::Out) Of(track).Begin(Fade::Out, seconds);
  }

  // In the order of Track, which Of uses as the index.
  std::array<Music, 2> tracks;
  // The track started last and the one asked for last. They differ after a request for another
  // track while muted.
  std::optional<Track> current, last;
  bool isMuted = false;
};

class EffectManager : public IEffectManager {
 public:
  explicit EffectManager(Object& object) {
    for (const EffectFile& file : EffectFiles) {
      auto& group = sources.emplace_back();
      if (file.count == 0) group.push_back(&AddSource(object, file.path));
      for (int i = 1; i <= file.count; ++i)
        group.push_back(&AddSource(object, file.path + std::to_string(i)));
    }
  }
  void Play(Effect effect, int index) override {
    if (isMuted) return;
    const auto& group = sources[static_cast<std::size_t>(effect)];
    // For five sounds, index 0 plays the first and 7 is clamped to 4, the fifth. The constructor
    // puts at least one source in each group, so the upper bound is never negative.
    group[static_cast<std::size_t>(std::clamp(index, 0, static_cast<int>(group.size()) - 1))]->Play();
  }
  void CountdownAlertMain(float pitch, float volume) override {
    const auto& source = sources[static_cast<std::size_t>(Effect::CountdownAlertMain)].front();
    // Pitch and volume stay on the source, so a later plain Play of this effect uses them too.
    source->SetPitch(pitch);
    source->SetVolume(volume);
    Play(Effect::CountdownAlertMain, 0);
  }
  void Mute() override { isMuted = true; }
  void Unmute() override { isMuted = false; }

 private:
  std::vector<std::vector<Ref<AudioSource>>> sources;
  bool isMuted = false;
};

// Lives on the kept object that holds all sources.
class EngineSoundManager : public Component, public ISoundManager {
 public:
  static constexpr const char* ObjectName = "Sounds/SoundCollection";

  IAmbientManager& Ambient() override { return *ambient; }
  IEffectManager& Effect() override { return *effect; }

  // Both channels need the object to put their sources on. For uses them right after the component
  // is added, so this has to have run by then.
  void Wake() override {
    ambient.emplace(GetObject());
    effect.emplace(GetObject());
  }
  void Update() override { ambient->Update(); }

 private:
  std::optional<AmbientManager> ambient;
  std::optional<EffectManager> effect;
};

EngineSoundManager& Instance() {
  Scene& scene = Scene::Current();
  // The object is looked up by the name it was created with, so a later call gets the same manager
  // and loads no clip twice.
  if (const Object* const object = scene.Find(EngineSoundManager::ObjectName)) {
    return *object->Get<EngineSoundManager>();
  }
  Object& object = scene.Create(EngineSoundManager::ObjectName);
  object.KeepAcrossScenes();
  return *object.Add<EngineSoundManager>();
}

void Switch(IMuteable& channel, bool on) { on ? channel.Unmute() : channel.Mute(); }

}  // namespace

std::shared_ptr<ISoundManager> ISoundManager::For(bool withAmbient, bool withEffect) {
  EngineSoundManager& manager = Instance();
  Switch(manager.Ambient(), withAmbient);
  Switch(manager.Effect(), withEffect);
  // A shared_ptr with an empty owner: it points to the manager but counts no references, so
  // dropping it deletes nothing and holding it keeps nothing alive.
  return {std::shared_ptr<void>(), &manager};  // the scene owns it
}

}  // namespace Utils::Sound
