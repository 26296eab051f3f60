/*
 * Checks that versions are ordered number by number and parsed strictly, and that ranges include
 * both of their ends.
 */
#include <gmock/gmock.h>

#include "framework/types/Range.h"
#include "framework/types/SoftwareVersion.h"

using Qel::Types::Range;
using Qel::Types::SoftwareVersion;

namespace {

TEST(SoftwareVersion, ComparesAMissingNumberBelowAll) {
  const SoftwareVersion version = "9.1.1";
  EXPECT_LT(version, "9.1.2");
  EXPECT_LT(version, "9.2");
  // A missing number ranks below zero, so 9.1.1 comes before 9.1.1.0.
  EXPECT_LT(version, "9.1.1.0");
  EXPECT_GT(version, "9.1");
  EXPECT_GT(version, "9.0.9");
  EXPECT_EQ(version, "9.1.1");
  EXPECT_EQ(version.ToString(), "9.1.1");
  for (const char* text :
       {"", "9", "9.", "9.1.", "9.1.1.1.1", "9.1.1.1.", "9.x", "9.-1", " 9.1", "99999999999.1"})
    EXPECT_THROW(SoftwareVersion{text}, std::invalid_argument) << text;
}

TEST(Range, HoldsBothEnds) {
  const Range range(2, 4);
  EXPECT_THAT(range.AsList(), testing::ElementsAre(2, 3, 4));
  EXPECT_TRUE(range.ContainsRange({3, 4}) && range.IsInsideRange({0, 10}) &&
              !Range(3, 4).ContainsRange(range));
  EXPECT_EQ(range.ToString(), "[2 - 4]");
  // A range whose ends are turned round can be built, but it is invalid and behaves as empty.
  const Range turned(5, 3);
  EXPECT_TRUE(!turned.IsValid() && turned.Size() == 0 && !turned.ContainsValue(4) &&
              turned.AsList().IsEmpty());
  EXPECT_EQ(Range::Empty, Range::Empty);
  // Empty is not the same as the one-value range at -1, which would contain -1.
  EXPECT_NE(Range::Empty, Range(-1, -1));
  EXPECT_FALSE(Range::Empty.ContainsValue(-1));
}

}  // namespace
