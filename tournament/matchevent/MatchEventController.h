#pragma once

#include "core/controllers/base/ApiController.h"
#include "tournament/matchevent/Models.h"

namespace MatchEvent {

namespace Message {
inline constexpr const char *Get = "MatchEvent.Get", *Participate = "MatchEvent.Participate";
}

namespace Controllers {

// It never asks the server by itself: the home screen has it ask when the player enters the classic world, and when the
// countdown has run out.
class MatchEventController : public Core::Controllers::Base::ApiController {
 public:
  Models::MatchEventInfo Info;
  Models::BoxCountdownInfo CountdownInfo;

  void RequestMatchEvent() { Api->Send(Message::Get); }
  // The server's game start follows, or a message that says why not.
  void Participate() { Ask(Message::Participate); }

 private:
  void PostConstruct() override {
    Listen(Message::Get, Info);
    ListenForAnswer(Message::Participate);
  }
};

}  // namespace Controllers
}  // namespace MatchEvent
