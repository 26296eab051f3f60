/*
 * Turns the server's messages about a classic match into scores, players and the current state of
 * the match. Prepare() fills the models from the start data and registers a handler for each
 * message; Activate() in the base class then lets them through. A handler updates its model first,
 * then moves `States`, and some finally dispatch a `GameEvent`, so listeners find the new data in
 * place. CleanUp() ends this and resets the states.
 */
#include "match/controllers/classic/GameController.h"

#include "match/schemas/MatchClassicSchemas.h"

namespace Match::Controllers::Classic {

using Qel::Remote::ApiCollection;

void GameController::Prepare(std::shared_ptr<Core::Models::MatchInfo> match,
                             std::shared_ptr<Core::Models::ClassicGameStart> start,
                             std::shared_ptr<Core::Models::User> currentUser) {
  // Checked before anything is changed, because both teams are read below.
  if (!start->ContainsKey("team_a") || !start->ContainsKey("team_b"))
    throw IllegialServerMessageException("Requires team_a and team_b in MatchStart");
  // Runs before the rest, which needs the user and the start it stores. `start` is copied, not
  // moved, since its teams are still to be read.
  BaseGameController::Prepare(std::move(match), start, std::move(currentUser));
  Teller = std::make_unique<GameTeller>(ScopedRealtimeApi);
  PublicChat = std::make_unique<ChatController>(*ScopedRealtimeApi);
  RegisterBoosts();
  Subscribe();

  Round.SetNumber(1);
  Settings.SetCanSurrender(false);
  Teams.TeamA->Init(start->team_a());
  Teams.TeamB->Init(start->team_b());
  const std::string uid = CurrentUserUid();
  // The viewer's side is worked out once here: a player of team A gets true and false, a mere
  // onlooker false twice.
  States.RegularEval->Result.Viewer = {uid, Teams.TeamA->HasPlayer(uid), Teams.TeamB->HasPlayer(uid)};
  ReadBoosts();
  // Comes last, so that whoever reacts to this state finds teams, viewer and boosts filled.
  States.To(States.Prepared);
}

void GameController::Subscribe() {
  namespace Name = Message::Classic;
  // One row for each message: its name, the method that handles it and the text for the log. A new
  // message needs only a new row and its method.
  struct Handler {
    const char* message;
    void (GameController::*handle)(Payload);
    const char* logged;
  };
  // Static because the listeners below keep references to these rows long after Subscribe() has
  // returned.
  static constexpr Handler Handlers[] = {
      {Name::Initialize, &GameController::OnInitialize, "ServerInitialize"},
      {Name::Ready, &GameController::OnReady, "ServerReady"},
      {Name::State, &GameController::OnState, "ServerState:"},
      {Name::RoundEval, &GameController::OnRoundEval, "ServerRoundEval:"},
      {Name::CoinFlip, &GameController::OnCoinFlip, "ServerCoinFlip:"},
      {Name::RevealCard, &GameController::OnRevealCard, "ServerRevealCard:"},
      {"Match.GameFinished", &GameController::OnFinished, "ServerFinished:"},
      {Name::HoverSlot, &GameController::OnHoverSlot, "ServerHoverSlot:"},
      {Name::Timeout, &GameController::OnTimeout, "ServerTimeout"},
      {Name::PickCard, &GameController::OnPickCard, "ServerPickCard"},
      {Name::PreviewPickEffect, &GameController::OnPreviewPickEffect, "ServerPreviewPickEffect:"},
      {Name::Surrender, &GameController::OnSurrender, "ServerSurrender"}};
  for (const Handler& handler : Handlers) {
    listeners.Register(ScopedRealtimeApi->dispatcher, handler.message,
                       [this, &handler](const ServerEvent& event) {
                         // Logged before it is handled, so a message whose handler throws still
                         // appears in the log.
                         logger.Log(handler.logged, event);
                         (this->*handler.handle)(event.o);
                       });
  }
}

// Starts from an empty collection, so reading twice doesn't double the boosts. An entry without a
// user or a list is skipped, and the others still count.
void GameController::ReadBoosts() {
  CardBoosts->Clear();
  for (const Value& entry : ClassicGameStart->user_boosts()) {
    const auto* uid = entry.As<ApiObject>().Get("user_uid").If<std::string>();
    const auto* boosts = entry.As<ApiObject>().Get("boosts").If<ApiCollection>();
    if (!uid || !boosts) continue;
    for (const Value& boost : *boosts)
      CardBoosts->Add(*uid, Make<Core::Models::CardBoost>(boost.As<ApiObject>()));
  }
}

void GameController::PickSubstitute(int outSlot, int fromSlot, int toSlot) {
  Ask([&] { Teller->PickSubstitute(outSlot, fromSlot, toSlot); });
}

void GameController::CleanUp() {
  logger.Log("CleanUp controller");
  Deactivate();
  // There is no chat yet if Prepare() hasn't run to that point.
  if (PublicChat) PublicChat->Deactivate();
  // The next screen may have brought boosts of its own by now.
  if (ContextProvider->CurrentContext() == CardBoosts) ContextProvider->Clear();
  States.To(States.Reset);
}

void GameController::OnInitialize(Payload) {
  IsInitialized = true;
  // A repeated message doesn't enter the state again, but the event is still dispatched.
  if (!States.IsIn(States.Initialized)) States.To(States.Initialized);
  dispatcher.Dispatch(GameEvent::INIT);
}

void GameController::OnReady(Payload) {
  IsReady = true;
  if (!States.IsIn(States.Playing)) States.To(States.Playing);
  dispatcher.Dispatch(GameEvent::READY);
}

void GameController::OnState(Payload state) {
  Suspender->Finish(this);  // first, so that no failing view keeps the input blocked
  // A field that is absent or of another type leaves the old value standing; this holds for each
  // of the numbers here.
  if (const auto score = state.Get("team_a_score").If<int>()) Teams.TeamA->SetScore(*score);
  if (const auto score = state.Get("team_b_score").If<int>()) Teams.TeamB->SetScore(*score);
  if (const auto total = state.Get("num_rounds").If<int>()) Round.SetTotal(*total);
  if (const auto number = state.Get("round_number").If<int>()) Round.SetNumber(*number);
  if (const auto* players = state.Get("players").If<ApiCollection>()) {
    for (const Value& entry : *players) {
      const auto* uid = entry.As<ApiObject>().Get("user_uid").If<std::string>();
      // Players that neither team knows are skipped.
      if (const auto player = uid ? Teams.FindPlayer(*uid) : nullptr) player->Update(entry.As<ApiObject>());
    }
  }

  const auto* action = state.Get("required_action").If<ApiObject>();
  // Onlookers never own an action, even if the server names one.
  const bool isOwn = action && IsCurrentUserInMatch() && action->Get("user_uid") == Value(CurrentUserUid());
  // The player's own action selects its state. An action of somebody else, or none at all, gives
  // `Turn`.
  States.To(isOwn ? States.FindState(*action) : States.Turn);

  if (const auto can = state.Get("can_surrender").If<bool>()) Settings.SetCanSurrender(*can);
  dispatcher.Dispatch(GameEvent::SERVER_STATE);
}

void GameController::OnRoundEval(Payload evaluation) {
  // If both kinds were present, the regular one would win. With neither, the exception leaves the
  // state as it was.
  if (const auto* regular = evaluation.Get("regular").If<ApiObject>()) {
    States.RegularEval->Update(*regular);
    States.To(States.RegularEval);
  } else if (const auto* foul = evaluation.Get("foul").If<ApiObject>()) {
    States.FoulEval->Update(*foul);
    States.To(States.FoulEval);
  } else {
    throw IllegialServerMessageException("Unsupported Match.Classic.RoundEval");
  }
}

void GameController::OnCoinFlip(Payload flip) {
  States.CoinFlip->Update(flip);
  States.To(States.CoinFlip);
}

void GameController::OnRevealCard(Payload reveal) {
  States.RevealCard->Update(reveal);
  States.To(States.RevealCard);
}

void GameController::OnFinished(Payload result) {
  States.Finished->Update(result);
  // The result is stored before the state changes, and the event follows last, so its listeners
  // can read the finished state.
  States.To(States.Finished);
  dispatcher.Dispatch(GameEvent::FINISH);
}

void GameController::OnHoverSlot(Payload hover) {
  const auto* uid = hover.Get("user_uid").If<std::string>();
  const auto slot = hover.Get("slot").If<int>();
  // The player's own hovering is known already, so its echo is ignored, as is a message without a
  // user or a slot.
  if (!uid || !slot || *uid == CurrentUserUid()) return;
  if (const auto player = Teams.FindPlayer(*uid)) player->SetHoveredSlot(*slot);
}

}  // namespace Match::Controllers::Classic
