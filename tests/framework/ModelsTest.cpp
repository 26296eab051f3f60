/*
 * Checks the attribute models: defaults on reading, payloads that become nested models, the
 * notices that changes send, collections of models, and saving to a key-value store. Player and
 * Match are small models with typed accessors over their attributes. Notices records what a model
 * announces, and its Take empties the record, so each expectation sees just what came since the
 * last one.
 */
#include <gmock/gmock.h>

#include "framework/modelpersistence/ModelPersistence.h"
#include "framework/models/EventCollection.h"
#include "framework/models/EventModel.h"

using Qel::ModelPersistence::ModelPersistence;
using Qel::Models::ChangedAttributes;
using Qel::Models::EventCollection;
using Qel::Remote::ApiCollection;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Player : public Qel::Models::EventModel {
 public:
  std::string label() const { return Val("label", "nobody"); }
  int level() const { return Val("level", 1); }
};

class Match : public Qel::Models::EventModel {
 public:
  // The fallback is a new Player, so an absent host still gives the caller a model to read
  // defaults from.
  std::shared_ptr<Player> host() const { return Val("host", Make<Player>()); }
  const List<std::shared_ptr<Player>>& guests() const { return Get<List<std::shared_ptr<Player>>>("guests"); }
  // The data comes by value, so nesting changes this copy and not the caller's payload. It has to
  // happen before the base class stores the data, or the accessors would find plain objects
  // instead of models.
  void Update(ApiObject data) override {
    Nest<Player>(data, "host");
    NestAll<Player>(data, "guests");
    EventModel::Update(std::move(data));
  }
};

// Writes down the notices of a model.
struct Notices {
  Lifetime lifetime;
  std::vector<std::string> seen;
  // The listener holds this object's address and is tied to its lifetime member, so a Notices must
  // not be moved while it listens.
  explicit Notices(Qel::Models::EventModel& model) {
    model.ChangeSignal.AddListener(
        lifetime, [this](const ChangedAttributes& names) { seen.push_back(names.Join(" ")); });
  }
  auto Take() { return std::exchange(seen, {}); }
};

TEST(Model, ReadsDefaultsForAbsentAndNullOnly) {
  auto player = Make<Player>({{"label", ""}, {"level", nullptr}});
  EXPECT_EQ(player->label(), "");
  EXPECT_EQ(player->level(), 1);
  // Null brings the default back, but 0 is a value like any other and is kept.
  player->Update({{"label", nullptr}, {"level", 0}});
  EXPECT_EQ(player->label(), "nobody");
  EXPECT_EQ(player->level(), 0);
  // An attribute set to null still counts as an attribute, yet it is left out of the dictionary.
  EXPECT_THAT(player->attributes(), ElementsAre("label", "level"));
  EXPECT_THAT(player->ToDictionary().Keys(), ElementsAre("level"));
  // Set takes a value of any kind; the mismatch shows on reading, where 1.0 is not converted to an
  // int.
  player->Set("level", 1.0);
  EXPECT_THROW(player->level(), ValueKindError);
}

TEST(Model, TurnsNestedPayloadsIntoModelsAndLeavesThePayloadAlone) {
  const ApiObject payload{{"host", ApiObject{{"label", "Ann"}}},
                          {"guests", ApiCollection{ApiObject{{"level", 3}}, nullptr, "no payload"}}};
  auto match = Make<Match>(payload);
  EXPECT_EQ(match->host()->label(), "Ann");
  ASSERT_EQ(match->guests().Count(), 2);
  EXPECT_EQ(match->guests()[0]->level(), 3);
  EXPECT_EQ(match->guests()[1]->level(), 1);
  EXPECT_TRUE(payload.Get("host").Is<ApiObject>());

  const auto host = match->host();
  match->Update(match->ToDictionary());  // models stay what they are
  EXPECT_EQ(match->host(), host);
  // A host that is no payload does not break the accessor, which falls back to a default player.
  match->Update({{"host", true}});
  EXPECT_EQ(match->host()->label(), "nobody");
}

TEST(EventModel, AnnouncesWritesByIdentityAndUpdatesWhole) {
  auto player = Make<Player>({{"level", 5}, {"label", "Ann"}});
  Notices notices(*player);
  // A write is compared by identity, not by content. The 5 is announced although the level was 5
  // already, and so is a new "Ann", while writing back the very value that was read is silent, as
  // is a null for an attribute that is not there.
  player->Set("level", 5);
  player->Set("label", (*player)["label"]);
  player->Set("absent", nullptr);
  player->Set("label", "Ann");
  EXPECT_THAT(notices.Take(), ElementsAre("level", "label"));
  // An update sends one notice with all the names it was given, changed or not. An empty update
  // sends one too, without names, which joins to "".
  player->Update({{"level", 5}, {"rank", 2}});
  player->Update({});
  EXPECT_THAT(notices.Take(), ElementsAre("level rank", ""));
  player->Clear();
  EXPECT_THAT(notices.Take(), IsEmpty());
  player->Clear(true);
  EXPECT_THAT(notices.Take(), ElementsAre(""));
  EXPECT_THAT(player->attributes(), IsEmpty());
}

TEST(EventModel, CallsACallbackWithoutNamesForEachRegistration) {
  struct {
    Lifetime lifetime;
    int redrawn = 0;
    void Redraw() { ++redrawn; }
  } screen;
  using Screen = decltype(screen);
  const auto player = Make<Player>();
  Listeners one, other;
  // The same callback registered three times is called three times per change. RemoveAll then
  // takes away the two registrations of its own Listeners, so the next change adds one call: 3 + 1
  // = 4.
  one.Register(*player, &screen, &Screen::Redraw).Register(*player, &screen, &Screen::Redraw).AddAll();
  other.Register(*player, &screen, &Screen::Redraw).AddAll();
  player->Set("level", 2);
  EXPECT_EQ(screen.redrawn, 3);
  one.RemoveAll();
  player->Set("level", 3);
  EXPECT_EQ(screen.redrawn, 4);
}

TEST(EventCollection, SignalsOncePerChange) {
  const auto a = Make<Player>(), b = Make<Player>(), x = Make<Player>();
  EventCollection<Player> players;
  int notices = 0;
  Listeners listeners;
  listeners.Register(players, [&] { ++notices; }).AddAll();
  // Runs one change and returns how many notices that change alone caused.
  auto after = [&](auto change) {
    notices = 0;
    change();
    return notices;
  };
  EXPECT_EQ(after([&] { players.AddRange({a, b}); }), 1);
  // With two players the valid indexes are 0 and 1, so this write is ignored without a signal.
  // Insert further down is stricter and throws for an index past the end.
  EXPECT_EQ(after([&] { players.Set(2, x); }), 0);
  EXPECT_EQ(after([&] { players.Remove(x); }), 0);
  // The result is false because x is not in the collection, but a and b are removed all the same,
  // with a single signal.
  EXPECT_EQ(after([&] { EXPECT_FALSE(players.BulkRemove({a, x, b})); }), 1);
  EXPECT_TRUE(players.IsEmpty());
  // Clearing signals even when the collection was empty already.
  EXPECT_EQ(after([&] { players.Clear(); }), 1);
  EXPECT_EQ(after([&] { players.Reset({x, a}); }), 1);
  EXPECT_THROW(players.Insert(3, b), std::out_of_range);
  EXPECT_EQ(players[-1], nullptr);
  EXPECT_EQ(players[2], nullptr);
  EXPECT_EQ(players.First(), x);
}

struct Store : KeyValueStore {
  void Changed() override {}
};

TEST(ModelPersistence, KeepsMappedAttributesUnderTheirKeys) {
  using enum ModelPersistence::DumpType;
  Store store;
  const ModelPersistence::Mapping mapping{
      {"locale", String}, {"sound", Bool}, {"volume", Float}, {"tries", Integer}};
  // "other" is not in the mapping, so it is not saved, and "tries" is in the mapping but not in
  // the model.
  auto saved = Make<Player>({{"locale", "de"}, {"sound", false}, {"volume", 0.1f}, {"other", 1}});
  ModelPersistence(store, *saved, "AppSettings", "singleton", mapping).Save();
  EXPECT_EQ(store.GetString("ModelPersistence.2019.AppSettings.singleton.locale"), "de");

  auto loaded = Make<Player>({{"tries", 3}});
  Notices notices(*loaded);
  ModelPersistence persistence(store, *loaded, "AppSettings", "singleton", mapping);
  // Nothing is stored under this id, so loading changes nothing and sends no notice.
  ModelPersistence(store, *loaded, "AppSettings", "another", mapping).Load();
  EXPECT_THAT(notices.Take(), IsEmpty());
  persistence.Load();
  // All stored attributes arrive in one update, in the order of the mapping. "tries" has no stored
  // value and keeps its 3.
  EXPECT_THAT(notices.Take(), ElementsAre("locale sound volume"));
  EXPECT_EQ(loaded->ToDictionary(),
            (ApiObject{{"tries", 3}, {"locale", "de"}, {"sound", false}, {"volume", 0.1f}}));

  // Saving a null removes the stored key, so that an old value does not come back with the next
  // load.
  loaded->Set("locale", nullptr);
  persistence.Save();
  EXPECT_FALSE(store.Has(persistence.KeyFor("locale")));
  persistence.Delete("sound");
  EXPECT_FALSE(store.Has(persistence.KeyFor("sound")));
  EXPECT_TRUE(store.Has(persistence.KeyFor("volume")));
  // The mapping says Integer, and saving checks the kind instead of converting the text.
  loaded->Set("tries", "three");
  EXPECT_THROW(persistence.Save(), ValueKindError);
}

}  // namespace
