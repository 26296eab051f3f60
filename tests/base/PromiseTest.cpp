/*
 * Checks how promises settle, pass results along a chain and let go of their callbacks. A test
 * usually keeps the resolver handed to the start function, registers callbacks under a lifetime
 * and settles the promise later, so that it controls the order of events. Errors travel down the
 * chain until a `Catch` takes them, and one that reaches no handler ends up in the log.
 */
#include "base/Promise.h"

#include <gmock/gmock.h>

#include <string>

using testing::ElementsAre;

namespace {

struct Steps {
  Lifetime lifetime;
  std::vector<std::string> seen;
  // The returned callback owns a copy of the text but points to this object, which must therefore
  // outlive its use.
  auto Write(std::string text) {
    return [this, text] { seen.push_back(text); };
  }
};

TEST(Promise, SettlesOnceAndCallsBackInOrder) {
  Steps steps;
  // Optional because a resolver exists only once the promise passes one to its start function,
  // which happens while the promise is being constructed.
  std::optional<Promise<int>::Resolver> resolver;
  Promise<int> promise([&](auto given) { resolver = given; });
  promise.OnProgress(steps.lifetime,
                     [&](float share) { steps.seen.push_back(std::to_string(share).substr(0, 3)); });
  promise.Then(steps.lifetime, steps.Write("first"));
  promise.Then(steps.lifetime, steps.Write("second"));
  EXPECT_THROW(promise.Result(), InvalidOperationError);
  resolver->Report(0.5f);
  resolver->Resolve(7);
  // The first settlement is final; a later value or error is ignored without an exception.
  resolver->Resolve(8);
  resolver->Reject(std::runtime_error("late"));
  // The promise is already settled, so the callback runs before `Then` returns.
  promise.Then(steps.lifetime, steps.Write("at once"));
  EXPECT_EQ(promise.Result(), 7);
  EXPECT_THAT(steps.seen, ElementsAre("0.5", "first", "second", "at once"));
}

TEST(Promise, ChainsValuesPromisesAndErrors) {
  Lifetime lifetime;
  std::optional<Promise<std::string>::Resolver> inner;
  // 2 becomes 4, then the third step waits for the inner promise, so the chain stays open until
  // "this" arrives. The next step throws it as an error, which skips the step after it and reaches
  // `Catch`, whose return value makes the chain succeed again.
  auto last =
      Promise<int>::Resolved(2)
          .Then(lifetime, [](int number) { return number * 2; })
          .Then(lifetime, [&](int) { return Promise<std::string>([&](auto given) { inner = given; }); })
          .Then(lifetime, [](const std::string& text) -> std::string { throw std::runtime_error(text); })
          .Then(lifetime, [](const std::string&) { return std::string("never"); })
          .Catch(lifetime, [](const std::exception& error) { return std::string("caught ") + error.what(); });
  EXPECT_FALSE(last.IsDone());
  inner->Resolve("this");
  EXPECT_EQ(last.Result(), "caught this");
}

TEST(Promise, RejectsWhatItsStartThrows) {
  Promise<int> promise([](auto) { throw std::runtime_error("no"); });
  EXPECT_THROW(promise.Result(), std::runtime_error);
}

TEST(Promise, CallsNothingWhoseLifetimeHasEnded) {
  Steps steps;
  std::optional<Promise<>::Resolver> resolver;
  Promise<> promise([&](auto given) { resolver = given; });
  {
    // Ends at the closing brace, before the promise is resolved, and takes its callback with it.
    Lifetime screen;
    promise.Then(screen, steps.Write("gone"));
  }
  promise.Then(steps.lifetime, steps.Write("here"));
  resolver->Resolve();
  EXPECT_THAT(steps.seen, ElementsAre("here"));
}

TEST(Promise, DropsItsCallbacksWhenNobodyCanSettleItAnyMore) {
  Lifetime lifetime;
  auto held = std::make_shared<int>();
  // The resolver is discarded at once, so neither callback can ever run. Both copies of `held`
  // must be released, which leaves only the local one.
  Promise<>([](auto) {}).Then(lifetime, [held] {}).Catch(lifetime, [held](const std::exception&) {});
  EXPECT_EQ(held.use_count(), 1);
}

TEST(Promise, LogsAnErrorThatNobodyAsksFor) {
  std::vector<std::string> lines;
  auto former = Log::SetSink([&](Log::Level, std::string_view line) { lines.emplace_back(line); });
  Lifetime lifetime;
  // The error belongs to the promise that `Then` returns, which nobody keeps or handles. The one
  // below is caught and must not be logged.
  Promise<>::Resolved().Then(lifetime, [] { throw std::runtime_error("lost"); });
  Promise<>::Rejected(std::runtime_error("seen")).Catch(lifetime, [](const std::exception&) {});
  // Put back before the check, so that a failing expectation leaves no sink behind that refers to
  // the local `lines`.
  Log::SetSink(former);
  EXPECT_THAT(lines, ElementsAre("std::runtime_error: lost"));
}

}  // namespace
