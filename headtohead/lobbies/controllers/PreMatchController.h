/*
 * Follows one match at a time through messages scoped to it, and sends the player's wishes about
 * seat, readiness and kicking. Init has to come before any request, since it sets the scope; it
 * may be called again to move on to another match. Updates go straight into the shared match
 * object, while a kick or a cancellation is passed on as a signal.
 */
#pragma once

#include "base/signals/Listeners.h"
#include "core/controllers/base/ApiController.h"
#include "core/models/MatchInfo.h"
#include "headtohead/lobbies/Message.h"

namespace Lobbies::Controllers {

// Mirrors the waiting room of one match.
class PreMatchController : public Core::Controllers::Base::ScopedApiController {
 public:
  std::shared_ptr<Core::Models::MatchInfo> Match;  // the caller's own object, updated in place
  Signal<> GotKickedSignal, ServerCanceledSignal;

  void Init(std::shared_ptr<Core::Models::MatchInfo> match) {
    namespace Pre = Message::Match::Pre;
    // Drops the listeners of the previous match first, or they would go on changing the object set
    // below.
    Deactivate();
    Match = std::move(match);
    // A match with uid "42" gets the scope "match_42"; `match` must not be null.
    InitForScope("match_" + Match->uid());
    auto& dispatcher = ScopedRealtimeApi->dispatcher;
    // GotKicked and Cancelled end the wait too, though they answer none of this class's requests.
    for (const char* message : {Pre::ToggleReady, Pre::Kick, Pre::Sit, Pre::GotKicked, Pre::Cancelled})
      listeners.Register(dispatcher, message, [this] { Suspender->Finish(this); });
    listeners.Register(dispatcher, Pre::Update, [this](const ServerEvent& event) { Match->Update(event.o); })
        .Register(dispatcher, Pre::GotKicked, GotKickedSignal)
        .Register(dispatcher, Pre::Cancelled, ServerCanceledSignal)
        .AddAll();
  }

  void RequestSit(int sitNumber) { Ask(Message::Match::Pre::Sit, {{"seat", sitNumber}}); }
  void ToggleReadyState() { Ask(Message::Match::Pre::ToggleReady); }
  void Kick(const Core::Models::User& user) { Ask(Message::Match::Pre::Kick, {{"user_uid", user.uid()}}); }

  void Deactivate() override {
    listeners.Clear();
    ScopedApiController::Deactivate();
  }

 private:
  Listeners listeners;
};

}  // namespace Lobbies::Controllers
