#pragma once

namespace Qel::Timing {

// A countdown from the seconds that the server told, which says when to ask the server again: once when the
// time has run out, then every minute until `Fill` brings a new one. Its owner ticks it every second.
class CountdownHelper {
 public:
  enum class State { Initial, Countdown, WaitForRefill };
  static constexpr int InitSeconds = 0;
  static constexpr int RefillDelay = 60;

  void Init(int seconds);  // 0: nothing to count
  void Fill(int seconds);  // below 0: the server doesn't know, so ask again in a minute
  bool TickAndCheckForRefill();

  int SecondsLeft() const;
  int SecondsTotal() const { return state == State::Countdown ? secondsTotal : 0; }

 private:
  void Set(int seconds, State next);

  int secondsTotal = 0;
  int secondsLeft = 0;  // may fall below 0
  State state = State::Initial;
  double lastFilled = 0;
};

}  // namespace Qel::Timing
