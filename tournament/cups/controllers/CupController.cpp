/*
 * Runs the player's stay in one cup, from the start of its screen to the end. StartCup has the
 * repository create and initialize a controller, then announces it; from then on server messages
 * fill its models and move its state machine. LeaveCup empties the repository, cleans the
 * controller up and announces that too. The repository and the start controller are shared
 * singletons, while a controller serves a single cup.
 */
#include "tournament/cups/controllers/CupController.h"

#include "core/controllers/base/ApiController.h"
#include "core/controllers/base/ListController.h"
#include "core/models/Error.h"
#include "engine/inject/Context.h"
#include "framework/notifications/Notifier.h"
#include "tournament/cups/Message.h"

namespace Tournament::Controllers {

namespace {

class CupController : public Core::Controllers::Base::ScopedApiController, public ICupController {
  void Init(const std::string& cupUid) override {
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
  void Surrender() override { Ask(Message::Cup::Surrender); }
  void CleanUp() override {
    Deactivate();
    States.To(States.Reset);
    // The listeners have to go before the models: OnStats and OnTree use the pointers that are
    // reset below without a check.
    listeners.Clear();
    matches.Disable();
    CupMatches.reset();
    CupStats.reset();
    CupTree.reset();
    logger.Log("CleanUp controller");
  }

  void OnState(const ServerEvent& event) {
    logger.Log([&] { return "OnCupState: " + ToText(event.o); });
    // A message without this flag, or with one that isn't a bool, keeps the last known value,
    // which starts as true.
    RequireSurrenderToLeave =
        event.o.Get("require_surrender_to_leave").If<bool>().value_or(RequireSurrenderToLeave);
    const auto enter = [&](const char* key, const auto& state) {
      const auto* data = event.o.Get(key).template If<ApiObject>();
      if (!data) return false;
      state->Model.Update(*data);
      States.To(state);
      return true;
    };
    // The first key that holds an object wins and the rest are not looked at: with both
    // "dropped_out" and "wait", the state becomes DroppedOut. If none fits, the state stays, but
    // the signal still fires, since the flag above may have changed.
    enter("cup_finished", States.CupFinished) || enter("dropped_out", States.DroppedOut) ||
        enter("wait_for_match", States.WaitForMatch) || enter("wait", States.Wait);
    CupStateChangeSignal.Dispatch();
  }
  void OnStats(const ServerEvent& event) {
    logger.Log([&] { return "onCupStats: " + ToText(event.o); });
    CupStats->Update(event.o);
  }
  void OnTree(const ServerEvent& event) {
    logger.Log([&] { return "onCupTree: " + ToText(event.o); });
    if (const auto* tree = event.o.Get("tree").If<Qel::Remote::ApiCollection>()) CupTree->Update(*tree);
  }
  void OnSurrender(const ServerEvent& event) {
    // Comes before the check, so that it happens on a refusal as well as on consent.
    Suspender->Finish(this);
    if (!Core::Models::ShowError(*Notifier, event)) CupSurrenderSignal.Dispatch();
  }

  Injected<Qel::Notifications::INotifier> Notifier{this};
  Core::Controllers::Base::ListController<Models::CupMatchInfo> matches;
  Listeners listeners;
  const Qel::Logging::Logger logger{"CupController"};
};

class CupControllerRepository : public ICupControllerRepository {
  void InitializeCupController(const std::string& cupUid) override {
    // A second call keeps the first controller even if the uid differs, so KillCupController has
    // to come between two cups.
    if (CupController) return;
    CupController = Context::Current()->injector.Get<ICupController>();
    CupController->Init(cupUid);
  }
  void KillCupController() override {
    // The repository is emptied before CleanUp, so whoever reacts to the reset finds no controller
    // there. The local pointer keeps it alive until CleanUp is through, and a second call does
    // nothing.
    if (const auto live = std::exchange(CupController, nullptr)) live->CleanUp();
  }
};

class CupStartController : public Service, public ICupStartController {
  void StartCup(const std::string& cupUid) override {
    logger.Log("StartCup: " + cupUid);
    Repository->InitializeCupController(cupUid);
    // Listeners dereference the repository's controller, so it must be in place by now.
    CupReadySignal.Dispatch();
  }
  void LeaveCup() override {
    logger.Log("LeaveCup");
    Repository->KillCupController();
    CupLeftSignal.Dispatch();
  }

  Injected<ICupControllerRepository> Repository{this};
  const Qel::Logging::Logger logger{"CupStartController"};
};

}  // namespace

void Bind(Injector& injector) {
  // Not a singleton, because CleanUp leaves a controller without its models and unfit for another
  // cup.
  injector.Bind<ICupController>().To<CupController>();
  injector.Bind<ICupControllerRepository>().To<CupControllerRepository>().AsSingleton();
  injector.Bind<ICupStartController>().To<CupStartController>().AsSingleton();
}

}  // namespace Tournament::Controllers
