#pragma once

#include "core/schemas/SchemaObjects.h"
#include "framework/models/EventModel.h"

namespace XpProgress {

// A player's experience and the level that it has brought him to. An update replaces all of it.
class XpProgressInfo : public Qel::Models::EventModel {
 public:
  int current_xp() const { return Val("current_xp", -1); }
  int previous_xp() const { return Val("previous_xp", -1); }  // before what is being shown, such as a match
  int current_level() const { return Val("current_level", -1); }
  int best_level() const { return Val("best_level", -1); }
  int next_level() const { return Val("next_level", -1); }
  int next_level_xp() const { return Val("next_level_xp", -1); }        // where the next level begins
  int current_level_xp() const { return Val("current_level_xp", -1); }  // where this one began
  std::string current_division_icon_classic() const { return Val("current_division_icon_classic", ""); }
  std::string best_division_icon_classic() const { return Val("best_division_icon_classic", ""); }

  bool IsValid() const { return !(*this)["current_xp"].IsNull(); }
  bool HasPreviousXP() const { return !(*this)["previous_xp"].IsNull(); }

  void Update(ApiObject data) override {
    Clear(false);
    EventModel::Update(std::move(data));
  }
};

namespace SchemaObjects {
using namespace Core::Schemas::SchemaObjects;
// The schema of such a record, for every message that carries one.
inline const BasicSchema XpProgress{{"current_xp", Integer},
                                    {"previous_xp", Integer},
                                    {"current_level", Integer},
                                    {"best_level", Integer},
                                    {"next_level", Integer},
                                    {"next_level_xp", Integer},
                                    {"current_level_xp", Integer},
                                    {"current_division_icon_classic", String},
                                    {"best_division_icon_classic", String}};
}  // namespace SchemaObjects

}  // namespace XpProgress
