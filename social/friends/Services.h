#pragma once

#include "core/models/filters/ListFilters.h"
#include "social/friends/Models.h"

namespace Friends::Services {

// Adds or removes a friend, or accepts a request: to the server these are the same.
class IFriendToggler {
 public:
  virtual ~IFriendToggler() = default;
  virtual void ToggleUserAsFriend(const UserPtr& user) = 0;
};

class IFriendValidator {
 public:
  virtual ~IFriendValidator() = default;
  virtual bool AvailableForFriendship(const UserPtr& user) const = 0;
};

class IOnlyFriendsFilter : public Core::Models::Filters::IListFilter<Core::Models::User>,
                           public Core::Models::Filters::ILiveFilter {};

}  // namespace Friends::Services
