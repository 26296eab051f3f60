/*
 * Opens a screen for the tests' runtime and measures its frames, and holds the program's entry
 * point. `main` reads the options and hooks a `FrameMeter` into each runtime before its first
 * scene. From then on `EndFrame` runs at every present step and collects times, while `Measure`
 * clears them, runs the steps and prints what was collected. Both share `begun`, the moment from
 * which the next frame counts.
 */
#include "bench/stretches/Played.h"

#include <sched.h>
#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <thread>

#include "engine/render/CanvasRenderer.h"
#include "engine/render/Device.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Allocator.h"  // sets up the allocator

namespace {

// The second number in statm is the resident size in pages. With pages of 4096 bytes, 51200 pages
// are 209715200 bytes, and the shift by 20 bits makes 200 MB of them.
long ResidentMegabytes() {
  long all = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> all >> resident;
  return resident * sysconf(_SC_PAGESIZE) >> 20;
}

}  // namespace

double Milliseconds(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

double MillisecondsOf(const std::function<void()>& work) {
  const double begun = Milliseconds(CLOCK_MONOTONIC);
  work();
  return Milliseconds(CLOCK_MONOTONIC) - begun;
}

FrameMeter::FrameMeter(Runtime& runtime) : runtime(runtime) {
  runtime.System<Screen>().Open("Brivantor", width, height,
                                inWindow ? Screen::Kind::Window : Screen::Kind::Hidden);
  runtime.System<CanvasRenderer>();
  runtime.On(FrameStep::Present, runtime.lifetime, [this] { EndFrame(); });
}

FrameMeter::Times FrameMeter::Now() {
  return {Milliseconds(CLOCK_MONOTONIC), Milliseconds(CLOCK_THREAD_CPUTIME_ID)};
}

// Work between two frames, such as a click, counts for the later frame. Time spent waiting for workers counts for none.
void FrameMeter::EndFrame() {
  // The device has to finish first, or the clock would be read while the picture is still being
  // drawn.
  runtime.System<Screen>().GetDevice()->Finish();
  const Times now = Now();
  frames.push_back({now.whole - begun.whole, now.main - begun.main});
  const int pictures = runtime.System<CanvasRenderer>().FramesDrawn();
  // A frame counts as drawn only if the renderer's picture count has changed since the last one.
  if (std::exchange(picturesDrawn, pictures) != pictures) drawn.push_back(frames.back());
  // The wait ends after 100000 naps of at least 50 microseconds, some five seconds, even if the
  // runtime stays busy. `begun` is set after it, which keeps the wait out of the next frame.
  for (int i = 0; i < 100'000 && runtime.IsBusy(); ++i)
    std::this_thread::sleep_for(std::chrono::microseconds(50));
  begun = Now();
}

void FrameMeter::Measure(const std::string& name, const std::function<void()>& steps) {
  frames.clear();
  drawn.clear();
  begun = Now();
  steps();
  // Takes the value at the rounded-down position: of 10 frames, the half is at index 4 (9 * 0.5 =
  // 4.5) and part 1 is the last, the slowest. It sorts a copy, so the lists keep their order, and
  // gives 0 for no frames.
  const auto quantile = [](std::vector<Times> all, double Times::* clock, double part) {
    std::ranges::sort(all, {}, clock);
    return all.empty() ? 0 : all[static_cast<std::size_t>((all.size() - 1) * part)].*clock;
  };
  std::printf(
      "%-48s %4zu drawn | whole %5.1f, worst %5.1f ms | main thread %5.1f, worst %5.1f ms | %3ld MB\n",
      name.c_str(), drawn.size(), quantile(drawn, &Times::whole, 0.5), quantile(frames, &Times::whole, 1),
      quantile(drawn, &Times::main, 0.5), quantile(frames, &Times::main, 1), ResidentMegabytes());
  std::fflush(stdout);
}

int main(int count, char** arguments) {
  setenv("TMPDIR", "/dev/shm", 0);  // the game doesn't wait for the disk of the server, whose files lie there
  // A frame waits for all its threads, and other programs would delay them. The only processor can't be kept from these.
  constexpr sched_param Lowest{1};
  if (std::thread::hardware_concurrency() == 1 || sched_setscheduler(0, SCHED_RR, &Lowest) != 0)
    std::puts("Without real-time priority, single frames may take longer than the game needs.");
  GTEST_FLAG_SET(brief, true);
  testing::InitGoogleTest(&count, arguments);
  // GoogleTest has taken its own flags out of the arguments by now. `--size` needs two more words
  // after it, or it is ignored.
  for (int i = 1; i < count; ++i) {
    const std::string_view word = arguments[i];
    if (word == "--window") FrameMeter::inWindow = true;
    if (word == "--size" && i + 2 < count) {
      FrameMeter::width = std::stoi(arguments[++i]);
      FrameMeter::height = std::stoi(arguments[++i]);
    }
  }
  JourneyTest::beforeFirstScene = [](Runtime& runtime) { runtime.System<FrameMeter>(); };
  return RUN_ALL_TESTS();
}
