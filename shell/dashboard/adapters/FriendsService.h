/*
 * Answers the tracking code's question for the number of friends by asking the friends controller
 * anew at each call; nothing is cached.
 */
#pragma once

#include "core/tracking/Campaigns.h"
#include "shell/dashboard/adapters/Adapter.h"
#include "social/friends/Controllers.h"

namespace Dashboard::Services {

class FriendsService : public Adapter<Tracking::Services::IFriendsService, FriendsService> {
  int NumberOfFriends() const override { return FriendsController->NumberOfFriends(); }

  Injected<Friends::Controllers::IFriendsController> FriendsController{this};
};

}  // namespace Dashboard::Services
