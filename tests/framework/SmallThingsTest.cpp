/*
 * Checks small helpers by what they return, throw or call: query editing, user agents, versions,
 * ranges, hooks and logging. Most of it works on values alone. The hook test keeps the finish
 * callback of a waiting action and calls it later from outside. The logger test swaps the
 * process-wide sink for its own and must put the former one back.
 */
#include <gmock/gmock.h>

#include "base/Log.h"
#include "base/Value.h"
#include "framework/hooks/Hook.h"
#include "framework/logging/Logger.h"
#include "framework/network/UriBuilder.h"
#include "framework/network/UserAgentBuilder.h"
#include "framework/types/Range.h"
#include "framework/types/SoftwareVersion.h"

using Qel::Network::UriBuilder;
using Qel::Types::Range;
using Qel::Types::SoftwareVersion;
using testing::ElementsAre;

namespace {

TEST(UriBuilder, EditsTheQueryByName) {
  UriBuilder builder("https://kiel.example/a?x=1&flag&token=ab%3D%3D&sum=1=2#end");
  builder.AddParam("x", "2 3").SetParam("new", "ä,b");
  // AddParam keeps the x that is there, while SetParam splits its value at the comma into two
  // entries. Untouched ones are normalised too: flag gains an equals sign, and the second one in
  // sum is escaped.
  EXPECT_EQ(builder.ToString(),
            "https://kiel.example/a?x=1&x=2+3&flag=&token=ab%3D%3D&sum=1%3D2&new=%C3%A4&new=b#end");
  // Names match whatever their case, so setting X replaces x.
  builder.SetParam("X", "4").SetParams(Dictionary<std::string, std::string>{{"flag", "on"}});
  EXPECT_EQ(UriBuilder::ParseQueryString(builder.ToString()).Get("x"), "4");
  EXPECT_EQ(UriBuilder("http://a/").AddParam("b", "").ToString(), "http://a/?b=");
  // Only the first question mark opens the query; the second belongs to the value of next and is
  // escaped.
  EXPECT_EQ(UriBuilder("http://a/?next=/a?b=1&x=2").AddParam("y", "3").ToString(),
            "http://a/?next=%2Fa%3Fb%3D1&x=2&y=3");
  EXPECT_THROW(UriBuilder("a/b"), std::invalid_argument);
}

TEST(UserAgentBuilder, LeavesOutWhatIsEmpty) {
  EXPECT_EQ(Qel::Network::UserAgentBuilder("X", "1", "Z").Append("Y").Append("", "2").ToString(),
            "X/1 (Z) Y /2");
}

TEST(SoftwareVersion, ComparesAMissingNumberBelowAll) {
  const SoftwareVersion version = "9.1.1";
  EXPECT_LT(version, "9.1.2");
  EXPECT_LT(version, "9.2");
  EXPECT_LT(version, "9.1.1.0");
  EXPECT_GT(version, "9.1");
  EXPECT_GT(version, "9.0.9");
  EXPECT_EQ(version, "9.1.1");
  EXPECT_EQ(version.ToString(), "9.1.1");
  // Two to four plain numbers are accepted, so one or five fail, as do a trailing dot, a sign, a
  // space and a number beyond 32 bits.
  for (const char* text :
       {"", "9", "9.", "9.1.", "9.1.1.1.1", "9.1.1.1.", "9.x", "9.-1", " 9.1", "99999999999.1"})
    EXPECT_THROW(SoftwareVersion{text}, std::invalid_argument) << text;
}

TEST(Range, HoldsBothEnds) {
  const Range range(2, 4);
  EXPECT_THAT(range.AsList(), ElementsAre(2, 3, 4));
  EXPECT_TRUE(range.ContainsRange({3, 4}) && range.IsInsideRange({0, 10}) &&
              !Range(3, 4).ContainsRange(range));
  EXPECT_EQ(range.ToString(), "[2 - 4]");
  const Range turned(5, 3);
  EXPECT_TRUE(!turned.IsValid() && turned.Size() == 0 && !turned.ContainsValue(4) &&
              turned.AsList().IsEmpty());
  EXPECT_EQ(Range::Empty, Range::Empty);
  EXPECT_NE(Range::Empty, Range(-1, -1));
  EXPECT_FALSE(Range::Empty.ContainsValue(-1));
}

TEST(Hook, RunsItsActionsOneAfterAnotherEachTime) {
  Qel::Hooks::Hook hook;
  Lifetime lifetime;
  std::vector<std::string> calls;
  std::function<void()> goOn;
  auto finished = [&] { calls.push_back("end"); };
  hook.Run(lifetime, finished);
  EXPECT_THAT(std::exchange(calls, {}), ElementsAre("end"));

  hook.Add(lifetime, [&](auto finish) {
    calls.push_back("waits");
    goOn = finish;
  });
  {
    // This lifetime ends with the block and takes its action along, so "gone" is never noted.
    Lifetime screen;
    hook.Add(screen, [&](auto) { calls.push_back("gone"); });
  }
  hook.Prepend(lifetime, [&](auto finish) {
    calls.push_back("first");
    finish();
  });
  for (int round = 0; round < 2; ++round) {
    hook.Run(lifetime, finished);
    EXPECT_THAT(std::exchange(calls, {}), ElementsAre("first", "waits"));
    goOn();
    // A second call of the same finish does nothing, so "end" comes once.
    goOn();
    EXPECT_THAT(std::exchange(calls, {}), ElementsAre("end"));
  }
}

TEST(Logger, BuildsOnlyLinesThatAreWritten) {
  std::vector<std::string> lines;
  auto former = Log::SetSink([&](Log::Level, std::string_view line) { lines.emplace_back(line); });
  const Qel::Logging::Logger logger("Room");
  // Nothing at this level is written here, so the callable must not run; its throw would fail the
  // test.
  logger.Log([]() -> std::string { throw std::runtime_error("built"); });
  logger.Warn("left", Value(), 3);
  logger.Error([] { return "gone"; });
  // The sink refers to the local lines, so it must not stay installed after the test.
  Log::SetSink(former);
  EXPECT_THAT(lines, ElementsAre("[Room] left null 3 ", "[Room] gone"));
}

}  // namespace
