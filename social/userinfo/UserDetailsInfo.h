/*
 * Describes a player's details twice: as schemas for the messages, and as models that read the
 * same keys. Update first turns the nested raw objects into models and then hands everything to
 * EventModel, from which the getters read by key. Counts that are missing read as 0, whereas the
 * stats of a missing mode read as null. A server without collections is covered too: its total is
 * entered as a single collection.
 */
#pragma once

#include "core/models/User.h"
#include "meta/xpprogress/XpProgressInfo.h"

namespace UserInfo {

// The details of a player, for every message that carries them.
namespace UserInfoObjects {
using namespace Core::Schemas::SchemaObjects;
inline const BasicSchema UserDetailsStats{{"xp_progress", XpProgress::SchemaObjects::XpProgress},
                                          {"challenges_won", Integer},
                                          {"challenges_lost", Integer},
                                          {"challenges_draw", Integer},
                                          {"cup_score", Integer},
                                          {"cups_first", Integer},
                                          {"cups_second", Integer}};
inline const BasicSchema Completion{{"collected", Integer}, {"total", Integer}, {"completed_at", String}};
// The entry of one collection is a Completion with a name; the total under "cards" has the same
// fields but no name.
inline const BasicSchema CollectionCards = BasicSchema{{"collection", String}} + Completion;
inline const BasicSchema UserDetails{{"user", User},
                                     {"collections", ArrayOf(CollectionCards)},
                                     {"cards", Completion},
                                     {"stats_evo", UserDetailsStats},
                                     {"stats_classic", UserDetailsStats},
                                     {"stats_h2h", UserDetailsStats},
                                     {"stats_reality", UserDetailsStats}};
}  // namespace UserInfoObjects

namespace Models {

// What a player has achieved in one mode.
class UserDetailsStatsInfo : public Qel::Models::EventModel {
 public:
  // Falls back to a new, empty model, where the stats getters of UserDetailsInfo fall back to
  // null. The localizer relies on this when it reads current_xp() without a check.
  auto xp_progress() const { return Val("xp_progress", Make<XpProgress::XpProgressInfo>()); }
  int challenges_won() const { return Val("challenges_won", 0); }
  int challenges_lost() const { return Val("challenges_lost", 0); }
  int challenges_draw() const { return Val("challenges_draw", 0); }
  int cup_score() const { return Val("cup_score", 0); }
  int cups_first() const { return Val("cups_first", 0); }
  int cups_second() const { return Val("cups_second", 0); }

  void Update(ApiObject data) override {
    // Has to come before the base call, which takes data over: the getter above expects a model
    // under this key, not the raw object.
    Nest<XpProgress::XpProgressInfo>(data, "xp_progress");
    EventModel::Update(std::move(data));
  }
};

// What the server tells about a player. An update replaces all of it.
class UserDetailsInfo : public Qel::Models::EventModel {
 public:
  class CollectionCards : public Qel::Models::Model {
   public:
    std::string collection() const { return Val("collection", ""); }
    int collected() const { return Val("collected", 0); }
    int total() const { return Val("total", 0); }
    std::string completed_at() const { return Val("completed_at", ""); }  // as the server writes dates
    bool HasCompleted() const { return !completed_at().empty(); }
    int Percentage() const {
      // Rounds down, so 299 of 300 gives 99 and 100 appears only once the total is reached. The
      // product is 64 bits wide because 100 * collected would overflow an int from about 21.5
      // million on. A total of 0 gives 0 instead of a division by zero.
      return total() ? static_cast<int>(std::int64_t{100} * collected() / total()) : 0;
    }
  };
  using Collections = List<std::shared_ptr<CollectionCards>>;
  using Stats = std::shared_ptr<UserDetailsStatsInfo>;  // or none

  auto user() const { return Val("user", Make<Core::Models::User>()); }
  const Collections& collections() const { return Get<Collections>("collections"); }
  auto cards() const { return Val("cards", Make<CollectionCards>()); }  // of all collections together
  Stats stats_evo() const { return Val<Stats>("stats_evo", nullptr); }
  Stats stats_classic() const { return Val<Stats>("stats_classic", nullptr); }
  Stats stats_h2h() const { return Val<Stats>("stats_h2h", nullptr); }
  Stats stats_reality() const { return Val<Stats>("stats_reality", nullptr); }
  bool HasStatsEvo() const { return stats_evo() != nullptr; }
  bool HasStatsClassic() const { return stats_classic() != nullptr; }
  bool HasStatsH2H() const { return stats_h2h() != nullptr; }
  bool HasStatsReality() const { return stats_reality() != nullptr; }

  // The player's cards of one collection, or none when there are collections and this isn't among them.
  std::shared_ptr<CollectionCards> CollectedCardsOfCollection(std::string_view collection) const {
    // Without collections the name asked for doesn't matter: the total is the answer, and an empty
    // model if there is no total either.
    if (collections().IsEmpty()) return cards();
    for (const auto& entry : collections())
      if (entry->collection() == collection) return entry;
    return nullptr;
  }

  void Update(ApiObject data) override {
    // A server that knows no collections counts all cards as one.
    const auto* listed = data.Get("collections").If<Qel::Remote::ApiCollection>();
    // Runs before the Nest calls because NestAll needs the raw object in the list. With cards of
    // 30 out of 120 and no collections, the list gets one entry without a name, so
    // CollectedCardsOfCollection("") finds it and its Percentage() is 25, while any other name
    // finds nothing.
    if ((!listed || listed->IsEmpty()) && data.Has("cards"))
      data["collections"] = Qel::Remote::ApiCollection{data.Get("cards")};
    Nest<Core::Models::User>(data, "user");
    NestAll<CollectionCards>(data, "collections");
    Nest<CollectionCards>(data, "cards");
    for (const char* mode : {"stats_evo", "stats_classic", "stats_h2h", "stats_reality"})
      Nest<UserDetailsStatsInfo>(data, mode);
    // Drops the values of the last update, so that a mode the new data leaves out reads as null
    // instead of keeping its old stats.
    Clear(false);
    EventModel::Update(std::move(data));
  }
};

}  // namespace Models
}  // namespace UserInfo
