#pragma once

#include "core/models/Countdown.h"

namespace Lobbies::Models::Matchmaking {

struct SearchingMatch : Qel::Models::Model {
  std::string message() const { return Val("message", ""); }
};

struct MatchFound : Qel::Models::Model {
  bool requires_confirmation() const { return Val("requires_confirmation", false); }
  std::shared_ptr<Core::Models::Countdown> cd = Make<Core::Models::Countdown>();
  bool IsMissed() const { return requires_confirmation() && cd->is_relevant() && cd->left() <= 0; }

  // An update without a countdown stops it.
  void Update(ApiObject data) override {
    if (const auto* countdown = data.Get("cd").If<ApiObject>()) {
      cd->Update(*countdown);
    } else {
      cd = Make<Core::Models::Countdown>();
    }
    Model::Update(std::move(data));
  }
};

// Whether matches count for the player's rating; `info` tells him why they don't.
struct PeriodInfo : Qel::Models::EventModel {
  bool competitive() const { return Val("competitive", true); }
  std::string info() const { return Val("info", ""); }
};

}  // namespace Lobbies::Models::Matchmaking
