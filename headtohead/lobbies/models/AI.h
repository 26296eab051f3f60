#pragma once

#include "core/models/Emblem.h"

namespace Lobbies::Models {

// A computer opponent that the player can choose.
struct AI : Qel::Models::Model {
  std::string ai_uid() const { return Val("ai_uid", ""); }
  std::string name() const { return Val("name", ""); }
  std::shared_ptr<Core::Models::Emblem> emblem() const {
    return Val("emblem", Core::Models::Emblem::Empty());
  }

  void Update(ApiObject data) override {
    Nest<Core::Models::Emblem>(data, "emblem");
    Model::Update(std::move(data));
  }
};

}  // namespace Lobbies::Models
