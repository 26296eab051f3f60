#include "tournament/cups/controllers/CupController.h"

#include "core/models/Error.h"
#include "engine/inject/Context.h"
#include "tournament/cups/Message.h"

namespace Tournament::Controllers {

using Qel::Remote::ServerEvent;

void CupController::Init(const std::string& cupUid) {
  InitForScope("cup_" + cupUid);
  matches.BindToApi(Message::Cup::Matches, BaseApi.Shared());  // that message has no scope
  CupMatches = matches.Items;
  States.To(States.Ready);
  auto& dispatcher = ScopedRealtimeApi->dispatcher;
  listeners.Register(dispatcher, Message::Cup::State, this, &CupController::OnState)
      .Register(dispatcher, Message::Cup::Stats, this, &CupController::OnStats)
      .Register(dispatcher, Message::Cup::Surrender, this, &CupController::OnSurrender)
      .Register(dispatcher, Message::Cup::Tree, this, &CupController::OnTree)
      .AddAll();
}

void CupController::Surrender() { Ask(Message::Cup::Surrender); }

void CupController::CleanUp() {
  Deactivate();
  States.To(States.Reset);
  listeners.Clear();
  matches.Disable();
  CupMatches.reset();
  CupStats.reset();
  CupTree.reset();
  logger.Log("CleanUp controller");
}

void CupController::OnState(const ServerEvent& event) {
  logger.Log([&] { return "OnCupState: " + ToText(event.o); });
  RequireSurrenderToLeave =
      event.o.Get("require_surrender_to_leave").If<bool>().value_or(RequireSurrenderToLeave);
  const auto enter = [&](const char* key, const auto& state) {
    const auto* data = event.o.Get(key).template If<Models::ApiObject>();
    if (!data) return false;
    state->Model.Update(*data);
    States.To(state);
    return true;
  };
  enter("cup_finished", States.CupFinished) || enter("dropped_out", States.DroppedOut) ||
      enter("wait_for_match", States.WaitForMatch) || enter("wait", States.Wait);
  CupStateChangeSignal.Dispatch();
}

void CupController::OnStats(const ServerEvent& event) {
  logger.Log([&] { return "onCupStats: " + ToText(event.o); });
  CupStats->Update(event.o);
}

void CupController::OnTree(const ServerEvent& event) {
  logger.Log([&] { return "onCupTree: " + ToText(event.o); });
  if (const auto* tree = event.o.Get("tree").If<Qel::Remote::ApiCollection>()) CupTree->Update(*tree);
}

void CupController::OnSurrender(const ServerEvent& event) {
  Suspender->Finish(this);
  if (!Core::Models::ShowError(*Notifier, event)) CupSurrenderSignal.Dispatch();
}

void CupControllerRepository::InitializeCupController(const std::string& cupUid) {
  if (CupController) return;
  CupController = Context::Current()->injector.Get<ICupController>();
  CupController->Init(cupUid);
}

void CupControllerRepository::KillCupController() {
  if (const auto live = std::exchange(CupController, nullptr)) live->CleanUp();
}

void CupStartController::StartCup(const std::string& cupUid) {
  logger.Log("StartCup: " + cupUid);
  Repository->InitializeCupController(cupUid);
  CupReadySignal.Dispatch();
}

void CupStartController::LeaveCup() {
  logger.Log("LeaveCup");
  Repository->KillCupController();
  CupLeftSignal.Dispatch();
}

}  // namespace Tournament::Controllers
