#include <gmock/gmock.h>

#include "base/events/Dispatcher.h"
#include "base/signals/Signal.h"

using testing::ElementsAre;

namespace {

// Writes down who was called.
struct Screen {
  Lifetime lifetime;
  std::vector<std::string> calls;
  void OnTap() { calls.push_back("tap"); }
  void OnNumber(int number) { calls.push_back(std::to_string(number)); }
};

TEST(Signal, CallsAnOperationOfAnObjectOnceHoweverOftenItWasAdded) {
  Screen screen;
  Signal<int> signal;
  signal.AddListener(screen.lifetime, &screen, &Screen::OnNumber);
  signal.AddListener(screen.lifetime, &screen, &Screen::OnNumber);
  signal.AddListener(screen.lifetime, &screen, &Screen::OnTap);
  signal.Dispatch(7);
  signal.RemoveListener(&screen, &Screen::OnNumber);
  signal.Dispatch(8);
  EXPECT_THAT(screen.calls, ElementsAre("7", "tap", "tap"));
}

}  // namespace
