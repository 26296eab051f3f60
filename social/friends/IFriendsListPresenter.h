/*
 * Declares an interface with which the friends list can be shown without knowing its view.
 */
#pragma once

namespace Friends::Presenters {

class IFriendsListPresenter {
 public:
  virtual ~IFriendsListPresenter() = default;
  virtual void Show() = 0;
};

}  // namespace Friends::Presenters
