/*
 * Turns a challenge into the translated texts for time left, progress and reward. The methods read
 * the model at the time of the call and keep nothing, so a text goes stale until it is asked for
 * again. Numbers for time and coins are formatted first, whereas the progress counts go in as they
 * are.
 */
#pragma once

#include "core/localizers/ITypeLocalizer.h"
#include "framework/i18n/IBabel.h"
#include "meta/weeklychallenge/Models.h"

namespace WeeklyChallenge::Localizers {

class IWeeklyChallengeLocalizer {
 public:
  virtual ~IWeeklyChallengeLocalizer() = default;
  virtual std::string TimeLeftLabel(const Models::ChallengeInfo& challenge) const = 0;
  virtual std::string ProgressLabel(const Models::ChallengeInfo& challenge) const = 0;
  virtual std::string RewardLabel(const Models::ChallengeInfo& challenge) const = 0;
};

class WeeklyChallengeLocalizer : public IWeeklyChallengeLocalizer, public Injectable {
 public:
  static constexpr int SecondsPerMinute = 60, SecondsPerHour = 3600, SecondsPerDay = 86400;
  // A larger unit starts at two, so "1 day" or "1 hour" doesn't come up: 172800 seconds are 2
  // days, 172799 are 47 hours and 7199 are 119 minutes.
  static constexpr int MinSecondsForHours = 2 * SecondsPerHour, MinSecondsForDays = 2 * SecondsPerDay;

  std::string TimeLeftLabel(const Models::ChallengeInfo& challenge) const override {
    // The countdown runs on below zero until the next update, and a negative time must not be
    // shown.
    const int seconds = std::max(0, challenge.seconds_left());
    // The unit is both the end of the translation key and the name of the placeholder, so the
    // texts must use the same words. The division rounds down: 59 seconds become 0 minutes.
    const auto in = [&](const std::string& unit, int length) {
      return Babel->Get("weekly_challenge.time_left." + unit, unit,
                        TypeLocalizer->HumanNumber(seconds / length));
    };
    if (seconds >= MinSecondsForDays) return in("days", SecondsPerDay);
    return seconds >= MinSecondsForHours ? in("hours", SecondsPerHour) : in("minutes", SecondsPerMinute);
  }
  std::string ProgressLabel(const Models::ChallengeInfo& challenge) const override {
    const auto objectives = challenge.objectives();
    return Babel->Get("weekly_challenge.progress", "amount", objectives->fulfilled(), "total",
                      objectives->total());
  }
  std::string RewardLabel(const Models::ChallengeInfo& challenge) const override {
    const auto reward = challenge.reward();
    // A reward with neither cards nor coins also ends up with the coins text, showing its amount.
    const char* key = !reward->HasCards()  ? "weekly_challenge.reward.info_coins"
                      : reward->HasCoins() ? "weekly_challenge.reward.info_coins_and_cards"
                                           : "weekly_challenge.reward.info_cards";
    // The amount is passed for each of the three texts, the one for cards alone included.
    return Babel->Get(key, "coins", TypeLocalizer->HumanNumber(reward->coins()));
  }

 private:
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::ITypeLocalizer> TypeLocalizer{this};
};

}  // namespace WeeklyChallenge::Localizers
