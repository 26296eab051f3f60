#pragma once

#include <algorithm>

#include "meta/xpprogress/XpProgressInfo.h"

// How much of the bar of the current level is filled. The highest level has no next one, so its bar is full.
namespace XpProgress::XpProgressVisualizer {

inline int LevelSpan(const XpProgressInfo& info) { return info.next_level_xp() - info.current_level_xp(); }
inline bool IsNegativeProgress(const XpProgressInfo& info) { return info.current_xp() < info.previous_xp(); }
inline bool HasProgress(const XpProgressInfo& info) {
  return info.previous_xp() != -1 && info.current_xp() != info.previous_xp();
}
// The bar only shows the new level, so after a step it may be shorter than before.
inline bool HasNewLevel(const XpProgressInfo& info) {
  if (!HasProgress(info)) return false;
  const int step = IsNegativeProgress(info) ? info.next_level_xp() : info.current_level_xp();
  return (info.previous_xp() < step) != (info.current_xp() < step);
}

inline int CurrentLevelXpAbsolute(const XpProgressInfo& info) {
  return std::max(0, info.current_xp() - info.current_level_xp());
}
inline float CurrentLevelXpRelative(const XpProgressInfo& info) {
  if (LevelSpan(info) <= 0) return info.IsValid() ? 1 : 0;
  return static_cast<float>(CurrentLevelXpAbsolute(info)) / static_cast<float>(LevelSpan(info));
}

// The part of the gain or loss that lies within the current level.
inline int CurrentLevelProgressAbsolute(const XpProgressInfo& info) {
  const bool fromAbove = IsNegativeProgress(info) && info.next_level_xp() < info.previous_xp();
  return info.current_xp() -
         (fromAbove ? info.next_level_xp() : std::max(info.previous_xp(), info.current_level_xp()));
}
inline float CurrentLevelProgressRelative(const XpProgressInfo& info) {
  if (!info.HasPreviousXP() || LevelSpan(info) <= 0) return 0;
  return static_cast<float>(CurrentLevelProgressAbsolute(info)) / static_cast<float>(LevelSpan(info));
}

inline float XPProgressBarWidth(const XpProgressInfo& info) { return CurrentLevelProgressRelative(info); }
// What the player had before and still has.
inline float XPBarWidth(const XpProgressInfo& info) {
  const bool gained = HasProgress(info) && !IsNegativeProgress(info);
  return CurrentLevelXpRelative(info) - (gained ? XPProgressBarWidth(info) : 0);
}

}  // namespace XpProgress::XpProgressVisualizer
