/*
 * Models a cup as the server describes it, and turns its relative times into moments on the local
 * clock. The server sends milliseconds, so a model notes when its data arrived and counts from
 * there. Typed getters read the stored data and mostly fall back to a default when a field is
 * missing. Nested objects are made into models during Update, except for the config, which is
 * built on request.
 */
#pragma once

#include <algorithm>
#include <chrono>

#include "core/config/AppConfig.h"
#include "core/models/Restriction.h"
#include "engine/runtime/Runtime.h"
#include "framework/models/EventModel.h"
#include "framework/models/IIdentificable.h"

namespace Tournament::Models {

using Moment = std::chrono::system_clock::time_point;
using TimeSpan = Moment::duration;

// The seconds as countdowns show them: cut towards zero.
inline int WholeSeconds(TimeSpan span) {
  // 1.9 seconds give 1, and -0.5 gives 0 rather than -1.
  return static_cast<int>(std::chrono::duration_cast<std::chrono::seconds>(span).count());
}

// A model whose milliseconds count from the arrival of its latest data.
class StampedModel : public Qel::Models::EventModel {
 public:
  void Update(ApiObject data) override {
    // Stamped before the data goes in, so that whoever reacts to the change already counts from
    // the new arrival.
    lastUpdateTime = Now();
    EventModel::Update(std::move(data));
  }

 protected:
  static Moment Now() { return Runtime::Current().clock.Wall(); }
  Moment MomentIn(int millis) const { return lastUpdateTime + std::chrono::milliseconds(millis); }

 private:
  Moment lastUpdateTime;  // long ago, before the first data
};

// Any other brand is legal too, and gets the fallback's picture.
struct CupBrand {
  static constexpr auto Unlimited = "unlimited", EightRandom = "8random", PickFromRandom = "pick_from_random",
                        TwoVsTwo = "2vs2", SingleTeam = "single_team", SingleEdition = "single_edition",
                        Youtuber = "youtuber", Evolution = "evolution", DoubleCoins = "double_coins";
};

class CupConfig : public Qel::Models::Model {
 public:
  static constexpr auto UnknownType = "unknown";
  static std::shared_ptr<CupConfig> In(const Model& owner) {
    // Builds a new object on each call, so keep the result when reading several fields.
    return Make<CupConfig>(owner.Get<ApiObject>("config"));
  }

  std::string cup_type() const { return Val("cup_type", UnknownType); }
  std::string cup_brand() const { return Val("cup_brand", ""); }
  std::string label() const { return Val("label", ""); }
  bool friendly() const { return Val("friendly", true); }
  int max_users() const { return Val("max_users", -1); }  // -1 = no limit
  // Without a restriction in the data this is an empty one, so callers needn't test for null.
  auto restriction() const { return Val("restriction", Make<Core::Models::Restriction>()); }

  void Update(ApiObject data) override {
    // Has to come before the base update, which takes the data away; the getter expects a model,
    // not the raw object.
    Nest<Core::Models::Restriction>(data, "restriction");
    Model::Update(std::move(data));
  }
};

// A cup as lobbies and reminders list it.
class Cup : public StampedModel, public Qel::Models::IIdentificable {
 public:
  static std::shared_ptr<Cup> In(const ApiObject& message) {
    const auto* cup = message.Get("cup").If<ApiObject>();
    // Without a "cup" object in the message, this is a cup of defaults with an empty uid, not
    // null.
    return Make<Cup>(cup ? *cup : ApiObject());
  }

  std::string uid() const override { return Val("uid", ""); }
  std::shared_ptr<CupConfig> config() const { return CupConfig::In(*this); }
  int num_users() const { return Val("num_users", 0); }
  bool open() const { return Val("open", false); }
  std::string pretty_start_date() const { return Val("pretty_start_date", ""); }
  int millis_until_start() const { return Val("millis_until_start", 0); }
  std::string pretty_join_date() const { return Val("pretty_join_date", ""); }
  int millis_until_join() const { return Val("millis_until_join", 0); }
  auto restriction_fulfillment() const {
    return Val("restriction_fulfillment", Make<Core::Models::RestrictionFulfillment>());
  }

  Moment Start() const { return MomentIn(millis_until_start()); }
  // Negative once the start has passed. If 90000 milliseconds arrive at 12:00:00, Start is
  // 12:01:30, and at 12:00:30 one minute is left.
  TimeSpan TimeUntilStart() const { return Start() - Now(); }
  TimeSpan TimeUntilJoin() const { return MomentIn(millis_until_join()) - Now(); }
  // Also true before any data and when the message names no start, as the milliseconds then
  // default to 0 and count from a moment already reached.
  bool HasStarted() const { return TimeUntilStart() <= TimeSpan::zero(); }
  bool IsAvailableOnMobile() const {
    // A cup without a type is looked up as "unknown".
    return std::ranges::count(AppConfig::Cups::SupportedCupTypes, config()->cup_type()) > 0;
  }

  void Update(ApiObject data) override {
    Nest<Core::Models::RestrictionFulfillment>(data, "restriction_fulfillment");
    StampedModel::Update(std::move(data));
  }
};

}  // namespace Tournament::Models
