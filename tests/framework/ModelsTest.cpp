#include <gmock/gmock.h>

#include "framework/models/EventCollection.h"
#include "framework/models/EventModel.h"

using Qel::Models::ApiObject;
using Qel::Models::ChangedAttributes;
using Qel::Remote::ApiCollection;
using testing::ElementsAre;

namespace {

class Player : public Qel::Models::EventModel {
 public:
  std::string label() const { return Val("label", "nobody"); }
  int level() const { return Val("level", 1); }
  void SetLevel(int value) { Set("level", value); }
};

class Match : public Qel::Models::EventModel {
 public:
  std::shared_ptr<Player> host() const { return Val("host", Make<Player>()); }
  const List<std::shared_ptr<Player>>& guests() const { return Get<List<std::shared_ptr<Player>>>("guests"); }
  void Update(ApiObject data) override {
    Nest<Player>(data, "host");
    NestAll<Player>(data, "guests");
    EventModel::Update(std::move(data));
  }
};

TEST(Model, TurnsNestedPayloadsIntoModelsAndLeavesThePayloadAlone) {
  const ApiObject payload{{"host", ApiObject{{"label", "Ann"}}},
                          {"guests", ApiCollection{ApiObject{{"level", 3}}, nullptr, ApiObject{}}}};
  auto match = Make<Match>(payload);
  EXPECT_EQ(match->host()->label(), "Ann");
  ASSERT_EQ(match->guests().Count(), 2);
  EXPECT_EQ(match->guests()[0]->level(), 3);
  EXPECT_TRUE(payload.Get("host").Is<ApiObject>());
}

}  // namespace
