/*
 * Notes from the messages that arrive during startup whether a match or cup is to be resumed, and
 * after "ClientReady" announces the first screen, switching to the home screen only if there is
 * none.
 */
#include "shell/mainmenu/controllers/Startup.h"

#include "core/models/GameStart.h"
#include "tournament/cups/models/Cup.h"

namespace MainMenu::Controllers {

namespace {

// A server may announce matches in modes that this client doesn't have.
bool IsPlayable(const ApiObject& start) {
  const auto match = Core::Models::GameStart::From(start);
  return match.HeadToHead || (match.Classic && match.Classic->Is1vs1());
}

}  // namespace

void StartupController::PostConstruct() {
  listeners
      .Register(Api->dispatcher, Qel::Remote::Message::Connection::AnyMessage, this,
                &StartupController::OnMessage)
      .Register(Api->dispatcher, "ClientReady",
                [this](const ServerEvent& event) {
                  if (event.IsError()) return;  // the connection is given up
                  Suspender->Delay(this, false);
                  // OnMessage goes on listening during this delay, so a match announced just after
                  // "ClientReady" still keeps the home screen away.
                  Timing->After(lifetime, 0.2f, [this] { Start(); });
                })
      .AddAll();
}

void StartupController::OnMessage(const ServerEvent& event) {
  CollectedMessages.Add(event.message);
  isResuming =
      isResuming ||
      (event.message == "Cup.Continue" && Tournament::Models::Cup::In(event.o)->IsAvailableOnMobile()) ||
      (event.message == "Match.GameStart" && event.o.Has("match") && IsPlayable(event.o));
}

void StartupController::Start() {
  // A second "ClientReady" within the delay schedules a second start. The first one clears the
  // listeners, so the second ends here.
  if (!listeners.Active()) return;
  listeners.Clear();
  Suspender->Finish(this);
  WillStart.Dispatch(isResuming ? "" : "World.Home");
  if (!isResuming) Switcher->RootAndTo("World.Home");
}

}  // namespace MainMenu::Controllers
