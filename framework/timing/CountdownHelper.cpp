/*
 * Works out the seconds left from the clock at each tick instead of counting ticks, so late ticks
 * don't add up to an error.
 */
#include "framework/timing/CountdownHelper.h"

#include <algorithm>
#include <cmath>

#include "engine/runtime/Runtime.h"

namespace Qel::Timing {

namespace {

double Now() { return Runtime::Current().clock.UnscaledTime(); }

}  // namespace

void CountdownHelper::Set(int seconds, State next) {
  secondsTotal = secondsLeft = seconds;
  state = next;
  lastFilled = Now();
}

void CountdownHelper::Init(int seconds) {
  Set(seconds, seconds == InitSeconds ? State::Initial : State::Countdown);
}

void CountdownHelper::Fill(int seconds) {
  if (seconds >= 0) {
    Set(seconds, State::Countdown);
  } else {
    Set(RefillDelay, State::WaitForRefill);
  }
}

bool CountdownHelper::TickAndCheckForRefill() {
  if (state == State::Initial) return false;
  // The tick that returned true left this below 0; the next one starts the 60 seconds, unless
  // `Fill` came in between.
  if (secondsLeft < 0) Set(RefillDelay, State::WaitForRefill);
  // A started second counts in full: of 10 seconds, 6 are left after 3.2, and -1 is reached just
  // after 10.
  secondsLeft = secondsTotal - static_cast<int>(std::ceil(Now() - lastFilled));
  return secondsLeft < 0;
}

int CountdownHelper::SecondsLeft() const { return state == State::Countdown ? std::max(secondsLeft, 0) : 0; }

}  // namespace Qel::Timing
