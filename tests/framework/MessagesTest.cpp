/*
 * Checks how message payloads are filtered by schemas in both directions, how schemas are found
 * and added up, and how server events behave. The converter tests pass payloads through the Emblem
 * schema, which nests Layer once directly and once in an array, so that the filter has to work at
 * depth. Where the log matters, LogLines gathers what is written while it is in scope.
 */
#include <gmock/gmock.h>

#include "base/Log.h"
#include "framework/remote/EventDispatcher.h"
#include "framework/remote/smartfox/ObjectConverter.h"
#include "framework/remote/smartfox/schema/SchemaFascade.h"

using namespace Qel::Remote;
using namespace Qel::Remote::Smartfox;
using namespace Qel::Remote::Smartfox::Schema::Base;
using enum BasicTypes;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

const BasicSchema Layer{{"uid", String}, {"colors", IntegerArray}};
const BasicSchema Emblem{
    {"top", Layer}, {"layers", ArrayOf(Layer)}, {"size", Integer}, {"tags", StringArray}};

// Redirects the log for as long as it lives and puts the former sink back at the end. The text is
// declared before the sink is set, so it exists by the time a line can arrive. The sink holds this
// object's address, so the object must stay where it is.
struct LogLines {
  std::string text;
  Log::Sink former =
      Log::SetSink([this](Log::Level, std::string_view line) { text += std::string(line) + "\n"; });
  ~LogLines() { Log::SetSink(former); }
};

TEST(ObjectConverter, LetsOnlyTheSchemasKeysPass) {
  const ApiObject layer{{"uid", "icon"}, {"colors", std::vector{1, 2}}, {"secret", 1}};
  const ApiObject clean{{"uid", "icon"}, {"colors", std::vector{1, 2}}};
  // "more" at the top and "secret" inside each layer are not in the schema and are dropped. The
  // keys come out in the schema's order, top, layers, size, although the data has them the other
  // way round, and the absent "tags" is not added.
  const ApiObject data{{"more", 5}, {"size", 3}, {"layers", ApiCollection{layer, layer}}, {"top", layer}};
  const ApiObject passed{{"top", clean}, {"layers", ApiCollection{clean, clean}}, {"size", 3}};
  EXPECT_EQ(ObjectConverter::APItoSFS(data, Emblem), passed);
  EXPECT_EQ(ObjectConverter::SFStoAPI(data, Emblem), passed);
  EXPECT_THAT(ObjectConverter::APItoSFS(data, Emblem).Keys(), ElementsAre("top", "layers", "size"));
}

TEST(ObjectConverter, TreatsNullByTypeAndDirection) {
  LogLines log;
  // A null object and a null array of objects disappear in both directions, while a null array of
  // strings is passed on as null.
  const ApiObject nulls{{"top", nullptr}, {"layers", nullptr}, {"tags", nullptr}};
  const ApiObject size{{"size", nullptr}};
  const ApiObject gap{{"layers", ApiCollection{ApiObject{}, nullptr}}};
  const ApiObject onlyTags{{"tags", nullptr}};
  EXPECT_EQ(ObjectConverter::APItoSFS(nulls, Emblem), onlyTags);
  EXPECT_EQ(ObjectConverter::SFStoAPI(nulls, Emblem), onlyTags);
  // A null number is an error on the way out but is merely left out on the way in. The same goes
  // for a null inside an array of objects: outgoing it throws, incoming the array shrinks from two
  // entries to one.
  EXPECT_THROW(ObjectConverter::APItoSFS(size, Emblem), std::runtime_error);
  EXPECT_TRUE(ObjectConverter::SFStoAPI(size, Emblem).IsEmpty());
  EXPECT_THROW(ObjectConverter::APItoSFS(gap, Emblem), std::runtime_error);
  EXPECT_THAT(log.text, Not(HasSubstr("casting failed")));
  EXPECT_EQ(ObjectConverter::SFStoAPI(gap, Emblem), (ApiObject{{"layers", ApiCollection{ApiObject{}}}}));
}

TEST(ObjectConverter, ReportsWhatDoesNotFitWithoutSecrets) {
  const BasicSchema schema{{"login", BasicSchema{{"level", Integer}}}};
  // The level is a 64-bit 3 where the schema wants Integer, so the conversion throws although the
  // number itself would fit.
  const ApiObject data{{"login", ApiObject{{"level", std::int64_t(3)}, {"auth_token", "hush"}}}};
  const struct {
    ApiObject (*convert)(const ApiObject&, const BasicSchema&);
    const char *inner, *outer;
  } directions[] = {{ObjectConverter::APItoSFS, ": <ApiObject level:3", ": <ApiObject login:"},
                    {ObjectConverter::SFStoAPI, R"(: {"level":3)", R"(: {"login":)"}};
  // The failure is logged for the inner object and again for the outer one, as ApiObject text in
  // one direction and as JSON in the other. The value of auth_token must appear in neither.
  for (const auto& [convert, inner, outer] : directions) {
    LogLines log;
    EXPECT_THROW(convert(data, schema), ValueKindError);
    EXPECT_THAT(log.text, HasSubstr(inner));
    EXPECT_THAT(log.text, HasSubstr(outer));
    EXPECT_THAT(log.text, Not(HasSubstr("hush")));
  }
  // Text where the schema wants an object does not throw; the key is just left out.
  EXPECT_TRUE(ObjectConverter::APItoSFS({{"login", "no object"}}, schema).IsEmpty());
}

TEST(Schemas, AreFoundInTheFirstProviderThatHasThem) {
  struct Provider : SchemaProviderAdapter {
    explicit Provider(const BasicSchema& schema) {
      DescriptionFor("Save").Request(schema);
      // A name can be described once per provider; a second description of "Save" is refused.
      EXPECT_THROW(DescriptionFor("Save"), std::invalid_argument);
    }
  };
  Schema::SchemaFascade schemas;
  // Both providers know "Save", and the one added first answers.
  schemas.AddSchemaProvider(std::make_shared<Provider>(BasicSchema{{"first", Integer}}));
  schemas.AddSchemaProvider(std::make_shared<Provider>(BasicSchema{{"second", Integer}}));
  ASSERT_TRUE(schemas.RequestFor("Save"));
  EXPECT_EQ(schemas.RequestFor("Save")->begin()->Key(), "first");
  // A described message without a result schema yields an empty schema, whereas a name that no
  // provider knows yields null.
  EXPECT_EQ(schemas.ResultFor("Save")->begin(), schemas.ResultFor("Save")->end());
  EXPECT_EQ(schemas.RequestFor("Load"), nullptr);
}

TEST(Schemas, AddUpAndTheLastTypeOfAKeyWins) {
  // "a" keeps its place from the left side but takes its type from the right, so Integer becomes
  // bool.
  const BasicSchema sum =
      BasicSchema{{"error", String}, {"a", Integer}} + BasicSchema{{"b", Float}, {"a", Boolean}};
  std::string text;
  for (auto& [key, type] : sum) text += key + ":" + KindName(type.Kind()) + " ";
  EXPECT_EQ(text, "error:text a:bool b:float ");
}

TEST(ServerEvent, IsAnErrorWhenItNamesOne) {
  // What counts is whether "error" is null, not whether it says anything: an empty text is still
  // an error.
  EXPECT_FALSE((ServerEvent{"Save", {{"error", nullptr}}}.IsError()));
  EXPECT_TRUE((ServerEvent{"Save", {{"error", ""}}}.IsError()));
  Qel::Remote::EventDispatcher dispatcher;
  Listeners listeners;
  std::string seen;
  listeners.Register(dispatcher, "Ready", [&](const ServerEvent& event) { seen = event.ToString(); })
      .AddAll();
  // Dispatching a bare name still delivers an event, with an empty object as its data.
  dispatcher.Dispatch("Ready");
  EXPECT_EQ(seen, "<Ready <ApiObject>>");
}

}  // namespace
