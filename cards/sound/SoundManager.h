#pragma once

#include <memory>

#include "engine/device/AudioSource.h"

// The sounds of the game. One manager serves the whole process and survives scene changes.
//
//   Sound->Ambient().Play(Track::Menu);
//   Sound->Effect().Play(Effect::Click);
//   Sound->Effect().Play(Effect::CardFlipOver, index);
namespace Utils::Sound {

enum class Track { Menu, Game };

enum class Effect {
  Click,
  StartGame,
  EndGame,
  ClassicEvalDefault,
  ClassicEvalBurn,
  ClassicEvalBlueMagic,
  ClassicEvalRedSniper,
  ClassicEvalPurpleBullet,
  ClassicEvalGoldenBall,
  ClassicEvalSpecialArrow,
  Goal,
  Boo,
  AddCard,
  Timeout,
  Biiing,
  Bing,
  Achievement,
  CameraShutter,
  BoardWave,
  GamerBoardPhotoshoot,
  GamerBoardHealBasic,
  GamerBoardHealMagic,
  ExtraCardShow,
  HandCardDestroyBasic,
  CardFlipOver,  // one of several sounds, by the card's index
  CardPlaceOnHand,
  EnergyLoading,  // one of several sounds, by the amount
  EnergyLoaded,
  EnergyGold,
  GoalScreamMe,
  GoalScreamOpponent,
  GoalOnGoalCry,
  GoalOwnGoalRumble,
  GoalPointMe,
  GoalPointOpponent,
  FieldPlayerSpawnWhoosh,  // one of several sounds, by the card's style
  FieldPlayerSpawnLand,
  FieldPlayerHealBasic,
  FieldPlayerHealElectric,
  FieldPlayerHealDouble,
  FieldPlayerHealMagic,
  FieldPlayerAttackHit,
  FieldPlayerBasicHit,
  FieldPlayerElectricHit,
  FieldPlayerUltraHit,
  FieldPlayerHitLand,
  FieldPlayerDestroyHit,
  FieldPlayerDestroySuckIn,
  FieldPlayerOuch,
  FieldPlayerCardPfiff,
  FieldPlayerTypeSwitch,
  FieldPlayerAttackAgain,
  RoundExtra,
  FieldPlayerPossessedGo,
  FieldPlayerPossessedReturn,
  FieldPlayerGhostIn,
  FieldPlayerGhostOut,
  FieldPlayerGhostHit,
  CountdownAlertMain,
  CountdownAlertEnd,
};

class IMuteable {
 public:
  virtual ~IMuteable() = default;
  virtual void Mute() = 0;
  virtual void Unmute() = 0;
};

// Music in the background: one track at a time, with a crossfade between two. While muted it only remembers the track
// that was asked for last.
class IAmbientManager : public IMuteable {
 public:
  static constexpr float FadeTime = 3;
  virtual void Play(Track track, float seconds = FadeTime) = 0;
  virtual void Stop(float seconds = FadeTime) = 0;
};

// Short sounds. While muted, new ones are dropped, and those that play already go on.
class IEffectManager : public IMuteable {
 public:
  // The index chooses among the sounds of an effect that has several; beyond their ends it means the first or last.
  virtual void Play(Effect effect, int index = 0) = 0;
  virtual void CountdownAlertMain(float pitch, float volume) = 0;
};

class ISoundManager {
 public:
  virtual ~ISoundManager() = default;
  virtual IAmbientManager& Ambient() = 0;
  virtual IEffectManager& Effect() = 0;

  // The process's one sound manager, made at its first use, with each channel muted or not.
  static std::shared_ptr<ISoundManager> For(bool withAmbient, bool withEffect);
};

}  // namespace Utils::Sound
