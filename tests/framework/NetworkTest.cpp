/*
 * Checks how query parameters are added, replaced and encoded, and how a user agent string is put
 * together from parts that may be empty.
 */
#include <gmock/gmock.h>

#include "framework/network/UriBuilder.h"
#include "framework/network/UserAgentBuilder.h"

using Qel::Network::UriBuilder;

namespace {

TEST(UriBuilder, EditsTheQueryByName) {
  UriBuilder builder("https://kiel.example/a?x=1&flag&token=ab%3D%3D&sum=1=2#end");
  // AddParam keeps the x that is there, and the comma splits the value of "new" into two
  // parameters.
  builder.AddParam("x", "2 3").SetParam("new", "ä,b");
  EXPECT_EQ(builder.ToString(),
            "https://kiel.example/a?x=1&x=2+3&flag=&token=ab%3D%3D&sum=1%3D2&new=%C3%A4&new=b#end");
  // Names match regardless of case, so "X" replaces both x parameters with the single value 4.
  builder.SetParam("X", "4").SetParams(Dictionary<std::string, std::string>{{"flag", "on"}});
  EXPECT_EQ(UriBuilder::ParseQueryString(builder.ToString()).Get("x"), "4");
  EXPECT_EQ(UriBuilder("http://a/").AddParam("b", "").ToString(), "http://a/?b=");
  // The query starts at the first question mark and a name ends at its first equals sign; later
  // ones belong to the value and are encoded.
  EXPECT_EQ(UriBuilder("http://a/?next=/a?b=1&x=2").AddParam("y", "3").ToString(),
            "http://a/?next=%2Fa%3Fb%3D1&x=2&y=3");
  EXPECT_THROW(UriBuilder("a/b"), std::invalid_argument);
}

TEST(UserAgentBuilder, LeavesOutWhatIsEmpty) {
  EXPECT_EQ(Qel::Network::UserAgentBuilder("X", "1", "Z").Append("Y").Append("", "2").ToString(),
            "X/1 (Z) Y /2");
}

}  // namespace
