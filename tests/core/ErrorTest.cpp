/*
 * Checks that an error generated locally reads like a server's refusal, and that an argument left
 * out stays absent.
 */
#include <gmock/gmock.h>

#include "core/models/Error.h"
#include "core/spare/ErrorFactory.h"

TEST(ErrorTest, AnAnswerMadeByTheClientReadsLikeARefusalOfTheServer) {
  using Core::Api::Factories::Error::Generate;
  EXPECT_EQ(Core::Models::GetError({"", Generate("full", "Cup")})->ToString(), "<Error full with: Cup>");
  EXPECT_FALSE(Generate("full").Has("error_arg"));
}
