#pragma once

#include "social/friends/Models.h"

class Injector;

// Whatever the player asks for here blocks input until its answer; the status comes in the background.
namespace Friends::Controllers {

// Who the player's friends are, as the server has pushed it.
class IFriendsController {
 public:
  virtual ~IFriendsController() = default;
  Signal<> FriendshipsChanged;
  Signal<UserPtr, bool> FriendshipToggled;  // true when he was to become a friend

  virtual bool IsFriend(const UserPtr& user) const = 0;
  virtual bool OnlyFriendly(const UserPtr& user) const = 0;
  virtual void Toggle(const UserPtr& user) = 0;
  bool HasFriends() const { return NumberOfFriends() > 0; }
  virtual int NumberOfFriends() const = 0;
};

class IPagingController {
 public:
  virtual ~IPagingController() = default;
  virtual void PrevPage() = 0;  // both do nothing where there is no such page
  virtual void NextPage() = 0;
};

class IListController : public IPagingController {
 public:
  virtual void FetchPage(int perPage, int page) = 0;  // begins on the first page if `perPage` has changed
  virtual void ReloadPage() = 0;                      // the page requested last, if any
};

class IGetFriendsController : public IListController {
 public:
  Signal<> FriendsReceivedSignal;
  Models::GetFriends FriendsOnPage;
};

class IFriendRequestsController : public IListController {
 public:
  Signal<> FriendRequestsReceivedSignal, FriendRequestDeclinedSignal;
  Models::GetFriendRequests FriendRequestsOnPage;
  virtual void DeclineFriendRequest(const UserPtr& user) = 0;
};

class ISearchUsersController : public IPagingController {
 public:
  Signal<std::string> ResultReceivedSignal;  // with the query of the latest request
  Models::SearchUsers SearchResult;
  virtual void FetchPage(const std::string& query, int perPage, int page) = 0;
  virtual void FirstPage() = 0;
};

class IStatusController {
 public:
  virtual ~IStatusController() = default;
  Models::StatusInfo StatusInfo;
  Signal<> StatusChangedSignal;
  virtual void RequestStatusInfo() = 0;
  virtual void SetVisibility(const std::string& visibility) = 0;  // shows with the next status
};

void Bind(Injector& injector);

}  // namespace Friends::Controllers
