/*
 * Checks the conventions and numeric edges of the maths types, the random numbers and the clock.
 * Rotations are made from angles in degrees and compared by the vectors or angles they yield,
 * within a small tolerance where rounding is expected. The clock tests replace the source of time:
 * one with a time moved by hand, the other by shifting the system's boot clock for a child
 * process.
 */
#include "base/Maths.h"

#include <gtest/gtest.h>
#include <sched.h>

#include <fstream>

#include "base/Clock.h"
#include "base/Matrix.h"
#include "base/Quaternion.h"
#include "base/Random.h"

namespace {

void ExpectNear(Vector3 found, Vector3 wanted) {
  EXPECT_LT((found - wanted).Length(), 1e-3f) << found.x << " " << found.y << " " << found.z << " is not "
                                              << wanted.x << " " << wanted.y << " " << wanted.z;
}

TEST(Quaternion, TurnsCounterClockwiseAboutZ) {
  ExpectNear(Quaternion::FromEuler({0, 0, 90}) * Vector3::Right, Vector3::Up);
  ExpectNear(Quaternion::FromEuler({0, 90, 0}) * Vector3::Forward, Vector3::Right);
  // Turning up by 90 about z gives left, and turning that about y gives forward. With y first, up
  // would stay as it is and end at left.
  ExpectNear(Quaternion::FromEuler({0, 90, 90}) * Vector3::Up, Vector3::Forward);  // z before y
}

TEST(Quaternion, GivesItsAnglesBack) {
  // Angles come back between 0 and 360, so 350 isn't returned as -10. With x at 90 the other two
  // turn about the same axis, and only their combination is fixed; the expected answer puts all of
  // it into y.
  for (Vector3 angles : {Vector3{10, 20, 30}, Vector3{350, 200, 90}, Vector3{89, 0, 359}, Vector3{90, 45, 0}})
    ExpectNear(Quaternion::FromEuler(angles).Euler(), angles);
}

TEST(Quaternion, HasNoAngleToItself) {
  for (float degrees = 0; degrees < 360; degrees += 7) {
    const Quaternion rotation = Quaternion::FromEuler({degrees, 2 * degrees, 3 * degrees});
    // Exactly 0 is demanded, so rounding errors must not appear as a tiny angle.
    EXPECT_EQ(AngleBetween(rotation, rotation), 0) << degrees;
    EXPECT_NEAR(AngleBetween(rotation, rotation * Quaternion::FromEuler({0, 0, 30})), 30, 0.01f) << degrees;
  }
}

TEST(Quaternion, FindsTheWayBetweenDirections) {
  // The list contains exact opposites, for which no single axis of rotation is given, and vectors
  // that are not of length 1.
  const Vector3 directions[] = {{1, 2, 3}, {-1, -2, -3}, {0, 1, 0}, {0, -5, 0}, {0, 0, -1}, {1, 0, 0}};
  for (Vector3 from : directions)
    for (Vector3 to : directions) ExpectNear(Quaternion::FromTo(from, to) * Normalized(from), Normalized(to));
  // A vector without length has no direction, so the result is the rotation that changes nothing.
  EXPECT_EQ(Quaternion::FromTo({}, {1, 0, 0}), Quaternion());
  EXPECT_EQ(Quaternion::About({}, 90), Quaternion());
}

TEST(Quaternion, BlendsTheShortestWay) {
  const Quaternion from = Quaternion::FromEuler({0, 0, 350});
  const Quaternion to = Quaternion::FromEuler({0, 0, 30});
  // The short way from 350 to 30 is 40 degrees through 0, so its middle is 10. A share of 2 stops
  // at 30, or unclamped goes 80 degrees to 430, which is 70.
  ExpectNear(Slerp(from, to, 0.5f).Euler(), {0, 0, 10});
  ExpectNear(Slerp(from, to, 2).Euler(), {0, 0, 30});
  ExpectNear(SlerpUnclamped(from, to, 2).Euler(), {0, 0, 70});
}

TEST(Matrix, GoesThereAndBack) {
  const Matrix place = Matrix::Compose({1, 2, 3}, Quaternion::FromEuler({10, 20, 30}), {2, 3, 4});
  ExpectNear(place.Inverse().Point(place.Point({5, 6, 7})), {5, 6, 7});
  // Scaling comes before moving: 1 * 2 + 1 = 3, and likewise 4 and 5.
  ExpectNear(Matrix::Compose({1, 2, 3}, {}, {2, 2, 2}).Point({1, 1, 1}), {3, 4, 5});
  const Matrix lens = Matrix::Perspective(90, 2, 1, 100);
  // With a 90 degree view the half height at distance 1 is 1, and the aspect of 2 makes the half
  // width 2. The point is therefore a corner of the near plane, whose depth is -1; the far plane
  // has 1.
  ExpectNear(lens.Point({2, 1, 1}), {1, 1, -1});
  ExpectNear(lens.Point({0, 0, 100}), {0, 0, 1});
  // A scale of zero cannot be undone; the inverse then holds a 0 here and not an infinite number.
  EXPECT_EQ(Matrix::Compose({}, {}, {}).Inverse().At(0, 0), 0);
}

TEST(Maths, RoundsAndCompares) {
  EXPECT_EQ(RoundHalfEven(2.5f), 2);
  EXPECT_EQ(RoundHalfEven(3.5f), 4);
  // Adding 360 to so small a number rounds to 360 itself in a float, which lies outside the range
  // and must become 0.
  EXPECT_EQ(WrapAngle(-1e-9f), 0);
  EXPECT_EQ(WrapAngle(-90), 270);
  EXPECT_TRUE(Approximately(1, 1.0000005f));
  EXPECT_FALSE(Approximately(1, 1.00001f));
  EXPECT_TRUE(Approximately(0, 0));
}

TEST(Random, ReachesBothEnds) {
  Random random(1);
  bool low = false, high = false;
  for (int i = 0; i < 200; ++i) {
    const int number = random.Below(3);
    ASSERT_TRUE(number >= 0 && number < 3);
    low |= number == 0;
    high |= number == 2;
    const float share = random.Between(-1, 1);
    ASSERT_TRUE(share >= -1 && share <= 1);
  }
  EXPECT_TRUE(low && high);
  EXPECT_EQ(random.Below(0), 0);
}

TEST(Clock, SkipsPausesInScaledTimeOnly) {
  auto time = std::make_shared<ManualTime>();
  Clock clock(time);
  time->Pass(0.02);
  clock.NextFrame();
  time->Pass(60);
  // Only `RealTime` follows the source at once; the other times stand still until the next frame
  // begins.
  EXPECT_FLOAT_EQ(clock.UnscaledTime(), 0.02f);
  EXPECT_FLOAT_EQ(clock.RealTime(), 60.02f);
  clock.NextFrame();
  // A frame advances scaled time by 0.33 seconds at most, so the pause of 60 adds 0.33 to the
  // former 0.02. The unscaled delta keeps the full 60.
  EXPECT_FLOAT_EQ(clock.Delta(), 0.33f);
  EXPECT_FLOAT_EQ(clock.Time(), 0.35f);
  EXPECT_FLOAT_EQ(clock.UnscaledDelta(), 60);
}

TEST(Clock, CountsTheHoursThatTheComputerSleeps) {
  // For processes that begin from now on, the computer has slept an hour longer.
  if (unshare(CLONE_NEWTIME) != 0) GTEST_SKIP() << "only root may do this";
  // The offset has to be written before the first process enters the new time namespace. Flushing
  // inside the check makes a refused write visible in the state of the stream.
  ASSERT_TRUE(std::ofstream("/proc/self/timens_offsets") << "boottime 3600 0" << std::flush);
  const double before = SystemTime().Seconds();
  // The exit test runs its statement in a child process, which sees the shifted clock, while
  // `before` was read in the parent. The difference must be about 3600 seconds.
  EXPECT_EXIT(std::exit(SystemTime().Seconds() - before > 3599 ? 0 : 1), testing::ExitedWithCode(0), "");
}

}  // namespace
