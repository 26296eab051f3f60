#pragma once

#include <optional>
#include <string>

#include "core/models/Emblem.h"
#include "framework/models/EventModel.h"

namespace Core::Models {

// A player as the server describes him: oneself, an opponent, a friend or a computer opponent.
class User : public Qel::Models::EventModel, public Qel::Models::IIdentificable {
 public:
  std::string uid() const override { return Val("uid", ""); }
  std::string label() const { return Val("label", ""); }
  // The name of the division's icon, for example "second_3".
  std::string division_icon_classic() const { return Val("division_icon_classic", ""); }
  std::shared_ptr<Emblem> emblem() const { return Val("emblem", Emblem::Empty()); }
  std::string country_iso3() const { return Val("country_iso3", ""); }
  bool admin() const { return Val("admin", false); }
  bool ai() const { return Val("ai", false); }
  bool guest() const { return Val("guest", false); }

  // Not every player has every level.
  std::optional<int> _level_evo() const { return (*this)["level_evo"].If<int>(); }
  std::optional<int> _level_classic() const { return (*this)["level_classic"].If<int>(); }
  std::optional<int> _level_h2h() const { return (*this)["level_h2h"].If<int>(); }
  std::optional<int> _level_reality() const { return (*this)["level_reality"].If<int>(); }
  bool HasLevelEvo() const { return _level_evo().has_value(); }
  bool HasLevelClassic() const { return _level_classic().has_value(); }
  bool HasLevelH2H() const { return _level_h2h().has_value(); }
  bool HasLevelReality() const { return _level_reality().has_value(); }
  int level_evo() const { return _level_evo().value_or(0); }
  int level_classic() const { return _level_classic().value_or(0); }
  int level_h2h() const { return _level_h2h().value_or(0); }
  int level_reality() const { return _level_reality().value_or(0); }

  // An update without an emblem removes it, and one without "guest" means that the player is no guest.
  void Update(ApiObject data) override {
    Nest<Emblem>(data, "emblem");
    for (const char* name : {"emblem", "guest"})
      if (!data.Has(name)) data[name] = nullptr;
    EventModel::Update(std::move(data));
  }
};

// The own player's position in the ranking of all players.
class MeUserTracking : public Qel::Models::Model {
 public:
  int rank() const { return Val("rank", -1); }
  int percentage() const { return Val("percentage", -1); }

  void Update(ApiObject data) override {
    if (auto* tracking = data.Get("tracking").If<ApiObject>()) Model::Update(*tracking);
  }
};

}  // namespace Core::Models
