/*
 * Holds the data that controllers of one match share: the match, its start, the current user and
 * everybody seated. Prepare() fills it and opens the match's scope, Activate() switches the
 * registered listeners on, and Deactivate() removes them before it ends the scope.
 */
#pragma once

#include "base/events/Dispatcher.h"
#include "base/signals/Listeners.h"
#include "core/controllers/base/ApiController.h"
#include "core/models/GameStart.h"
#include "match/models/Players.h"

namespace Match::Controllers {

// The milestones of a match, each told after its message has been applied.
enum class GameEvent { INIT, READY, SERVER_STATE, FINISH, NOTIFICATION_TIMEOUT, SURRENDER };

// Follows the messages of one match, and knows its players.
class BaseGameController : public Core::Controllers::Base::ScopedApiController {
 public:
  Emitter<GameEvent> dispatcher;
  std::shared_ptr<Core::Models::MatchInfo> Match;
  std::shared_ptr<Core::Models::ClassicGameStart> ClassicGameStart;
  std::shared_ptr<Core::Models::User> CurrentUser;
  Models::UserList Users;

  std::string CurrentUserUid() const { return CurrentUser->uid(); }
  // The pointer is checked first because CurrentUserUid() reads through it.
  bool IsCurrentUserInMatch() const { return CurrentUser && Users.Find(CurrentUserUid()); }

  virtual void Prepare(std::shared_ptr<Core::Models::MatchInfo> match,
                       std::shared_ptr<Core::Models::ClassicGameStart> classicGameStart,
                       std::shared_ptr<Core::Models::User> currentUser) {
    Match = std::move(match);
    ClassicGameStart = std::move(classicGameStart);
    CurrentUser = std::move(currentUser);
    // Cleared so that a second Prepare() doesn't keep the players of the former match.
    Users.Clear();
    for (const auto& seat : Match->seats())
      if (seat->has_user()) Users.Add(seat->user());
    // Uses the member, since the parameter `match` has been moved from.
    InitForScope("match_" + Match->uid());
  }
  void Activate() { listeners.AddAll(); }
  void Deactivate() override {
    listeners.RemoveAll();
    ScopedApiController::Deactivate();
  }

 protected:
  Listeners listeners;
};

}  // namespace Match::Controllers
