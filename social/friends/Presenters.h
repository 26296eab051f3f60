#pragma once

#include "base/signals/Signal.h"

namespace Friends::Presenters {

// Each `Show` makes a new popup, which is destroyed when it closes.
class IPopupPresenter {
 public:
  virtual ~IPopupPresenter() = default;
  Signal<> OpenSignal;
  virtual void Show() = 0;
};

class IFriendsListPresenter : public IPopupPresenter {};
class IFriendRequestsListPresenter : public IPopupPresenter {};
class ISearchUsersPresenter : public IPopupPresenter {};

}  // namespace Friends::Presenters
