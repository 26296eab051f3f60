/*
 * Turns the match event's numbers into text for the box at home and the popup. Countdowns are
 * formatted and then set into translated sentences, card amounts go into theirs as they are, and
 * coins are only formatted. It keeps no state, so the order of calls doesn't matter.
 */
#pragma once

#include "core/localizers/ITypeLocalizer.h"
#include "core/localizers/TimeLocalizer.h"
#include "engine/inject/Injected.h"
#include "framework/i18n/IBabel.h"

namespace MatchEvent::Localizers {

class MatchEventLocalizer : public Injectable {
 public:
  std::string CurrentCountdownText(int seconds) const {
    return Babel->Get("main_menu.classic.hint_event_match_time", "countdown", Times->Countdown(seconds));
  }
  std::string NextCountdownText(int seconds) const {
    return Babel->Get("main_menu.classic.hint_event_match_next", "countdown", Times->Countdown(seconds));
  }
  std::string CoinsReward(int coins) const { return Types->HumanNumber(coins); }
  std::string RewardCardAmount(int amount) const {
    return Babel->Get("matchevent.hub.reward.amount", "amount", amount);
  }

 private:
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::ITypeLocalizer> Types{this};
  Injected<Core::Localizers::ITimeLocalizer> Times{this};
};

}  // namespace MatchEvent::Localizers
