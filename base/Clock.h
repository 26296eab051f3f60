#pragma once

#include <chrono>
#include <limits>
#include <memory>

// Where time comes from. The program uses `SystemTime`, tests step a `ManualTime` by hand.
class TimeSource {
 public:
  virtual ~TimeSource() = default;
  virtual double Seconds() const = 0;  // since the start of the process, sleep included; never goes back
  virtual std::chrono::system_clock::time_point Wall() const = 0;
};

class SystemTime : public TimeSource {
 public:
  double Seconds() const override;
  std::chrono::system_clock::time_point Wall() const override;
};

class ManualTime : public TimeSource {
 public:
  explicit ManualTime(std::chrono::system_clock::time_point start = {}) : start(start) {}
  void Pass(double more) { seconds += more; }
  double Seconds() const override { return seconds; }
  std::chrono::system_clock::time_point Wall() const override;

 private:
  double seconds = 0;
  std::chrono::system_clock::time_point start;
};

// The clocks of the program, all from one source.
//
//   Time, Delta                  scaled time: passes only while frames run, at most 0.33 s for each frame
//   UnscaledTime, UnscaledDelta  counts pauses, constant within a frame
//   RealTime                     since the start of the process, read at the moment of the call
//   Wall                         date and time of day (UTC), read at the moment of the call
class Clock {
 public:
  static constexpr double LongestDelta = 0.33;

  explicit Clock(std::shared_ptr<TimeSource> source = std::make_shared<SystemTime>());

  void NextFrame();  // the frame loop calls it, and nobody else
  // Scaled time gets no further than this many seconds from now, until `GoOn`.
  void StandStillAfter(double seconds) { limit = scaled + seconds; }
  void GoOn() { limit = std::numeric_limits<double>::infinity(); }

  // Moments are doubles, and whoever keeps one does so, too: after weeks a float would count in quarters of a second.
  double Time() const { return scaled; }
  float Delta() const { return static_cast<float>(scaledDelta); }
  double UnscaledTime() const { return unscaled; }
  float UnscaledDelta() const { return static_cast<float>(unscaledDelta); }
  double RealTime() const { return source->Seconds(); }
  std::chrono::system_clock::time_point Wall() const { return source->Wall(); }

 private:
  std::shared_ptr<TimeSource> source;
  double scaled = 0;
  double scaledDelta = 0;
  double limit = std::numeric_limits<double>::infinity();
  double unscaled;
  double unscaledDelta = 0;
};
