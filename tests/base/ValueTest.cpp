/*
 * Checks the dynamically typed Value and the JSON reader and writer that work on it. The Value
 * tests fix how content is asked for: by exact type, or for shared objects by class, base or
 * interface. The JSON tests parse texts into Values, compare them with ones built by hand and
 * write them back, in full or masked for logs. They lean on Value equality, which tells an int
 * from a double.
 */
#include "base/Value.h"

#include <gtest/gtest.h>

#include "base/Json.h"

namespace {

struct Named {
  virtual ~Named() = default;
  virtual std::string Name() const = 0;
};
struct Team : Storable {
  int points = 3;
};
// Named isn't a Storable, so asking a Value for it takes a cast across to the second base.
struct Club : Team, Named {
  std::string Name() const override { return "Kiel"; }
};
struct Place {
  int row;
};

TEST(Value, ConvertsNothingSilently) {
  const Value number = 12;
  EXPECT_EQ(number.As<int>(), 12);
  EXPECT_THROW(number.As<double>(), ValueKindError);
  // Even a widening that loses nothing is refused.
  EXPECT_THROW(number.As<std::int64_t>(), ValueKindError);
  EXPECT_THROW(number.As<std::string>(), ValueKindError);
  EXPECT_THROW(number.As<Place>(), ValueKindError);
  EXPECT_THROW(number.As<std::shared_ptr<Team>>(), ValueKindError);
  EXPECT_FALSE(Value(1.5f).Is<double>());
  EXPECT_FALSE(Value().Is<std::string>());
}

TEST(Value, HoldsObjectsByClassBaseAndInterface) {
  const Value value = std::make_shared<Club>();
  EXPECT_EQ(value.As<std::shared_ptr<Team>>()->points, 3);
  EXPECT_EQ(value.As<std::shared_ptr<Named>>()->Name(), "Kiel");
  EXPECT_EQ(value.As<std::shared_ptr<Team>>(), value.As<std::shared_ptr<Club>>());
  EXPECT_FALSE(Value(std::make_shared<Team>()).Is<std::shared_ptr<Club>>());
  // An empty Value yields a null pointer when asked for an object, and a null pointer put in makes
  // an empty Value.
  EXPECT_EQ(Value().As<std::shared_ptr<Club>>(), nullptr);
  EXPECT_TRUE(Value(std::shared_ptr<Club>()).IsNull());
  EXPECT_EQ(Value::Of(Place{4}).As<Place>().row, 4);
}

TEST(Value, KnowsTheVerySameThingAgain) {
  const Value text = "Kiel";
  const Value copy = text;
  // SameAs asks for identity: a copy shares its text with the source, while an equal text made
  // anew is another one. Numbers have no identity, so one isn't even the same as itself.
  EXPECT_TRUE(copy.SameAs(text));
  EXPECT_FALSE(text.SameAs("Kiel"));
  EXPECT_TRUE(Value().SameAs(nullptr));
  const Value number = 1;
  EXPECT_FALSE(number.SameAs(number));
  EXPECT_EQ(text, Value("Kiel"));
  EXPECT_NE(Value(1), Value(1.0));
}

TEST(Value, SurvivesAssignmentFromItsOwnInside) {
  Value value = ValueList{Value(ValueList{"deep"})};
  // The right side lies inside the list that value is about to let go, so it has to be secured
  // before the old content is freed.
  value = value.As<ValueList>()[0];
  EXPECT_EQ(value, Value(ValueList{"deep"}));
  Value& self = value;
  value = std::move(self);
  EXPECT_EQ(value, Value(ValueList{"deep"}));
}

TEST(Json, KeepsOrderAndTellsNumbersApart) {
  // 2147483648 is one more than a 32-bit int holds, so it becomes a double, as do numbers with a
  // point or an exponent. The last number is 2^53 + 1, which no double can hold exactly, yet
  // writing and parsing must agree on it.
  const std::string text =
      R"({"z":1,"a":[2147483648,1.0,2e3,-0.5],"é\"\n\u0001":null,"b":{},"c":[],"d":true,"big":9007199254740993})";
  const Value value = Json::Parse(text);
  auto& object = value.As<ValueDictionary>();
  EXPECT_EQ(object.Keys().Join(" "), "z a é\"\n\x01 b c d big");
  EXPECT_EQ(object.Get("z"), Value(1));
  EXPECT_EQ(object.Get("a"), Value(ValueList{2147483648.0, 1.0, 2000.0, -0.5}));
  EXPECT_TRUE(object.ContainsKey("é\"\n\x01"));
  EXPECT_TRUE(object.Get("d").As<bool>());
  EXPECT_EQ(Json::Parse(Json::Write(value)), value);
}

TEST(Json, WritesArraysAndHidesSecretsFromLogs) {
  const Value value =
      ValueDictionary{{"cards", std::vector{1, 2}},
                      {"flags", std::vector{true, false}},
                      {"user", ValueDictionary{{"access_token", "x"}, {"Password", "y"}, {"codes", 1.5f}}}};
  EXPECT_EQ(Json::Write(value),
            R"({"cards":[1,2],"flags":[true,false],"user":{"access_token":"x","Password":"y","codes":1.5}})");
  EXPECT_EQ(
      Json::WriteForLog(value),
      R"({"cards":[1,2],"flags":[true,false],"user":{"access_token":"***","Password":"***","codes":1.5}})");
  EXPECT_EQ(value.ToString(),
            "<ApiObject cards:[1,2] flags:[true,false] user:<ApiObject access_token:*** "
            "Password:*** codes:1.5>>");
}

TEST(Json, RefusesWhatIsNoCompleteText) {
  const std::string whole = R"({"a":[1,{"b":"\u00e4ö"}],"c":-1.5e3,"d":null})";
  ASSERT_NO_THROW(Json::Parse(whole));
  for (std::size_t length = 0; length < whole.size(); ++length)
    EXPECT_THROW(Json::Parse(whole.substr(0, length)), Json::ParseError) << length;
  for (std::string text : {"{\"a\":1}{", "{'a':1}", "\"\xC3\"", "\"\xED\xA0\x80\"", "nul", "01", "[1,]",
                           "123456789012345678901234567890"})
    EXPECT_THROW(Json::Parse(text), Json::ParseError) << text;
  EXPECT_THROW(Json::Parse(std::string_view()), Json::ParseError);
  EXPECT_THROW(Json::Parse(std::string(1'000'000, '[')), Json::ParseError);
  // Well-formed, so it can be refused for its depth alone; without a limit a recursive parser
  // would run out of stack.
  EXPECT_THROW(Json::Parse(std::string(1'000'000, '[') + std::string(1'000'000, ']')), Json::ParseError);
}

}  // namespace
