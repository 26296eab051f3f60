/*
 * Catches the lines of a Logger in a sink of its own to check which are written and how their
 * parts are joined.
 */
#include <gmock/gmock.h>

#include "base/Log.h"
#include "base/Value.h"
#include "framework/logging/Logger.h"

namespace {

TEST(Logger, BuildsOnlyLinesThatAreWritten) {
  std::vector<std::string> lines;
  auto former = Log::SetSink([&](Log::Level, std::string_view line) { lines.emplace_back(line); });
  const Qel::Logging::Logger logger("Room");
  // This callback throws if it is called, so the test also shows that a line at this level is
  // dropped before it is built.
  logger.Log([]() -> std::string { throw std::runtime_error("built"); });
  logger.Warn("left", Value(), 3);
  logger.Error([] { return "gone"; });
  Log::SetSink(former);
  EXPECT_THAT(lines, testing::ElementsAre("[Room] left null 3 ", "[Room] gone"));
}

}  // namespace
