/*
 * Checks who is called, and who no longer is, when signals, dispatchers and listener groups change
 * in the middle of a dispatch. Each subscription is bound to a lifetime, and the end of that
 * lifetime, of the signal or of the group must cut the connection from whichever side goes first.
 * The tests record calls as texts and compare them in order, which shows both missing and surplus
 * calls.
 */
#include <gmock/gmock.h>

#include "base/events/Dispatcher.h"
#include "base/signals/Callback.h"
#include "base/signals/Signal.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Calls = std::vector<std::string>;

// Writes down its calls.
struct Screen {
  Lifetime lifetime;
  Calls calls;
  void OnTap() { calls.push_back("tap"); }
  void OnNumber(int number) { calls.push_back(std::to_string(number)); }
};

TEST(Signal, KnowsAnObjectsOperationAgain) {
  Screen screen;
  Signal<int> signal;
  signal.AddListener(screen.lifetime, &screen, &Screen::OnNumber);
  // The same object with the same operation is registered once only, so 7 is recorded once and a
  // single removal is enough. `OnTap` may leave out the signal's argument.
  signal.AddListener(screen.lifetime, &screen, &Screen::OnNumber);
  signal.AddListener(screen.lifetime, &screen, &Screen::OnTap);
  signal.Dispatch(7);
  signal.RemoveListener(&screen, &Screen::OnNumber);
  signal.Dispatch(8);
  EXPECT_THAT(screen.calls, ElementsAre("7", "tap", "tap"));
}

TEST(Signal, FixesItsListenersWhenADispatchStarts) {
  Screen screen;
  Lifetime lifetime;
  Signal<int> signal;
  // The first dispatch still calls the removed `OnNumber` and not yet the added `OnTap`. The
  // second one finds the new state, so it adds "tap" and no "2".
  signal.AddListener(lifetime, [&] {
    signal.RemoveListener(&screen, &Screen::OnNumber);
    signal.AddListener(lifetime, &screen, &Screen::OnTap);
  });
  signal.AddListener(lifetime, &screen, &Screen::OnNumber);
  signal.Dispatch(1);
  EXPECT_THAT(screen.calls, ElementsAre("1"));
  signal.Dispatch(2);
  EXPECT_THAT(screen.calls, ElementsAre("1", "tap"));
}

TEST(Signal, NeverCallsWhatHasEndedInTheMiddleOfADispatch) {
  Signal<int> signal;
  Calls calls;
  Lifetime lifetime;
  auto screen = std::make_unique<Screen>();
  auto group = std::make_unique<Listeners>();
  auto owner = std::make_unique<Lifetime>();
  // Ending an owner acts at once, in contrast to `RemoveListener` above: the three listeners
  // behind this one are skipped even in the dispatch that is already running.
  signal.AddListener(lifetime, [&] {
    screen.reset();
    group.reset();
    owner.reset();
  });
  signal.AddListener(lifetime, screen.get(), &Screen::OnNumber);  // the object's own lifetime counts too
  signal.AddListener(*owner, [&] { calls.push_back("owner"); });
  group->Register(signal, [&] { calls.push_back("group"); }).AddAll();
  signal.Dispatch(1);
  signal.Dispatch(2);
  EXPECT_THAT(calls, IsEmpty());
}

TEST(Signal, OutlivesItsOwnEndDuringADispatch) {
  auto signal = std::make_unique<Signal<std::string>>();
  Lifetime lifetime;
  Calls calls;
  // Destroys the signal from within its own dispatch. The remaining listeners must still be
  // called, and with a value that is still intact.
  signal->AddListener(lifetime, [&] { signal.reset(); });
  signal->AddListener(lifetime, [&](const std::string& value) { calls.push_back(value); });
  signal->AddOnce(lifetime, [&](const std::string& value) { calls.push_back(value + " once"); });
  signal->Dispatch("last");
  EXPECT_THAT(calls, ElementsAre("last", "last once"));
}

TEST(Signal, LosesNoOneShotListener) {
  Signal<> signal;
  Lifetime lifetime;
  Calls calls;
  signal.AddListener(lifetime, [&] {
    // The condition holds in the first dispatch only, so this listener adds a single one-shot.
    if (calls.empty()) signal.AddOnce(lifetime, [&] { calls.push_back("added by a regular one"); });
  });
  // Runs once and throws after adding another one-shot. Both added ones must wait for the second
  // dispatch and survive the exception, while this one must not come back; the third dispatch adds
  // nothing.
  signal.AddOnce(lifetime, [&] {
    calls.push_back("first");
    signal.AddOnce(lifetime, [&] { calls.push_back("added by a one-shot one"); });
    throw std::runtime_error("first");
  });
  EXPECT_THROW(signal.Dispatch(), std::runtime_error);
  EXPECT_THAT(calls, ElementsAre("first"));
  signal.Dispatch();
  EXPECT_THAT(calls, ElementsAre("first", "added by a regular one", "added by a one-shot one"));
  signal.Dispatch();
  EXPECT_EQ(calls.size(), 3u);
}

TEST(Signal, LeavesNothingBehindInEitherDirection) {
  auto held = std::make_shared<int>();
  Lifetime longer;
  // `kept` outlives the lifetime of its listener, and `gone` ends before the lifetime of its own.
  // In both cases the closure must be released, so that `held` is down to one owner.
  Signal<> kept;
  {
    Lifetime shorter;
    kept.AddListener(shorter, [held] {});
    Signal<> gone;
    gone.AddListener(longer, [held] {});
  }
  EXPECT_FALSE(kept.HasListeners());
  EXPECT_EQ(held.use_count(), 1);
}

TEST(Callback, ListensToNothingOnceItsLifetimeHasEnded) {
  std::optional<Lifetime> owner(std::in_place);
  const Callback<> kept(*owner, [] {});
  // The callback has to recognise the end of its own lifetime by something other than the address,
  // or it would listen under the new one.
  owner.emplace();  // somebody else's, at the same address
  Signal<> signal;
  kept.ListenTo(signal);
  EXPECT_FALSE(signal.HasListeners());
}

TEST(Callback, StaysWholeWhileItIsReplacedByItsOwnCall) {
  Lifetime lifetime;
  struct {
    Callback<> callback;
    std::weak_ptr<int> content;
    bool stayed = false;
  } test;
  auto content = std::make_shared<int>();
  test.content = content;
  // The closure is the only strong owner of `content` after the move. If the weak pointer is still
  // valid after the replacement, the closure has survived until the end of its call.
  test.callback = {lifetime, [&test, content = std::move(content)] {
                     auto& outside = test;  // the closure may be gone below
                     outside.callback = {};
                     outside.stayed = !outside.content.expired();
                   }};
  test.callback();
  EXPECT_TRUE(test.stayed);
}

TEST(Dispatcher, DoesNotCallASubscriberThatWasRemovedMeanwhile) {
  Dispatcher<std::string, int> dispatcher;
  Screen screen;
  Lifetime lifetime;
  dispatcher.AddSubscriber(lifetime, "Score", [&] {
    // A dispatcher differs from a signal here: a subscriber removed during a dispatch is skipped
    // in that same dispatch. An added one still waits for the next.
    dispatcher.RemoveSubscriber("Score", &screen, &Screen::OnNumber);
    dispatcher.AddSubscriber(lifetime, "Score", &screen, &Screen::OnTap);
  });
  dispatcher.AddSubscriber(lifetime, "Score", &screen, &Screen::OnNumber);
  // Types are compared with regard to case, so this subscriber hears none of the dispatches below.
  dispatcher.AddSubscriber(lifetime, "score", &screen, &Screen::OnNumber);
  dispatcher.Dispatch("Score", 1);
  EXPECT_THAT(screen.calls, IsEmpty());
  dispatcher.Dispatch("Score", 2);
  dispatcher.Dispatch("Unknown", 3);
  EXPECT_THAT(screen.calls, ElementsAre("tap"));
}

TEST(Listeners, SwitchAllSubscriptionsOnAndOff) {
  Signal<int> signal;
  Emitter<std::string> emitter;
  Screen screen;
  Listeners group;
  auto raise = [&] {
    signal.Dispatch(1);
    emitter.Dispatch("Tap");
    // Hands over the recorded calls and empties the list, so each check sees only its own round.
    return std::exchange(screen.calls, {});
  };
  // Registering alone connects nothing while the group is off. Neither the double registration nor
  // the double `AddAll` leads to a second call.
  group.Register(signal, &screen, &Screen::OnNumber).Register(signal, &screen, &Screen::OnNumber);
  EXPECT_THAT(raise(), IsEmpty());
  group.AddAll().AddAll();
  EXPECT_THAT(raise(), ElementsAre("1"));
  group.Register(emitter, "Tap", &screen, &Screen::OnTap);  // at once: the group is on
  EXPECT_THAT(raise(), ElementsAre("1", "tap"));
  // `RemoveAll` disconnects but remembers the registrations, so `AddAll` can restore them. `Clear`
  // forgets them.
  group.RemoveAll();
  EXPECT_THAT(raise(), IsEmpty());
  group.AddAll();
  EXPECT_THAT(raise(), ElementsAre("1", "tap"));
  group.Clear();
  group.AddAll();
  EXPECT_THAT(raise(), IsEmpty());
}

TEST(Listeners, OutliveTheirSignals) {
  Listeners group;
  auto signal = std::make_unique<Signal<>>();
  group.Register(*signal, [] {}).AddAll();
  signal.reset();
  // The registration now refers to a signal that is gone. Switching must pass over it and still
  // change the state of the group.
  group.RemoveAll().AddAll();
  EXPECT_TRUE(group.Active());
}

TEST(Listeners, RefuseAnEmptyCallback) {
  Signal<> signal;
  Emitter<std::string> emitter;
  // Takes either a signal or an emitter with its type, and returns the text of the error, which
  // names the missing argument. An empty result would mean that nothing was thrown.
  const auto missing = [](auto&... source) -> std::string {
    try {
      Listeners().Register(source..., std::function<void()>());
    } catch (const MissingArgumentError& error) {
      return error.what();
    }
    return "";
  };
  EXPECT_EQ(missing(signal), "callback");
  EXPECT_EQ(missing(emitter, "Tap"), "subscriber");
}

}  // namespace
