/*
 * Brings the game's screen up and connects it to the controller. GameView owns two loaders, one
 * for the versus screen and one for the parts, and passes states on to the parts that accept them.
 * GameMediator reacts to signals of the room, the view and the controller's states, and tells the
 * controller when a step is done. Both loaders are used up once: the first in Activate, the second
 * after Initialize.
 */
#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"
#include "engine/mediation/Mapped.h"
#include "framework/camerahelper/CameraMan.h"
#include "framework/notifications/Notifier.h"
#include "framework/queues/Q.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "headtohead/game/IRoomResolver.h"
#include "headtohead/game/views/Parts.h"
#include "match/prescreen/VsScreenView.h"

// The screen "HeadToHead.Game", and how a game begins on it:
//
//   the room is joined and the screen is in    the versus screen comes          → Initialize
//   ← Initialize                               the parts load, and 2 s pass     → Initialized
//   ← Initialized                              the versus screen goes           → Ready
namespace HeadToHead::Game::Views {

namespace {

using PreScreen::Views::VsScreenView;
using Qel::UI::PrefabLoader;

struct GameMapping : ViewMapping {
  Field<Object> ContentHolder{this, "ContentHolder"};
};

class GameView : public Qel::Mediation::Mapped<GameMapping, Qel::Sections::ViewBased::SectionView> {
 public:
  Signal<> DialogsLoadedSignal;

  void Init() override {
    Object& holder = *ui->ContentHolder;
    preScreenLoader = std::make_unique<PrefabLoader>(holder);
    preScreenLoader->Register<VsScreenView>("Match/VsScreen");
    partsLoader = std::make_unique<PrefabLoader>(holder);
    for (const auto add : {AddHud, AddCards, AddField, AddNotices}) add(*partsLoader);
  }
  // The versus screen loads within the transition, because PlacePreScreen instantiates it without
  // waiting.
  Qel::Queues::Step GetInTransition() override {
    return Qel::Queues::Q::Script(CameraMan->SetTo("GameEvolution"), preScreenLoader->LoadQueue());
  }
  Qel::Queues::Step GetOutTransition() override { return CameraMan->SetTo("Top"); }

  // Consumes the loader, so it can be called only once, and only after the queue from
  // GetInTransition has run.
  VsScreenView* PlacePreScreen() {
    return std::exchange(preScreenLoader, nullptr)->Instantiate().First()->Get<VsScreenView>();
  }
  // Loads the parts, makes them and collects those that take states. Parts that aren't an
  // IStoreView, such as RevealCardsView, are made as well but follow signals alone.
  void LoadDialogs() {
    if (!partsLoader) return;
    partsLoader->LoadQueue()->Play(lifetime, [this] {
      // Checked again because StopLoading may have dropped the loader while the queue was running.
      if (!partsLoader) return;
      for (const auto& part : std::exchange(partsLoader, nullptr)->Instantiate())
        if (auto* view = dynamic_cast<IStoreView*>(part.Get())) storeViews.push_back(view);
      // Goes out after the views have been collected, so a state that changes in response already
      // reaches them.
      DialogsLoadedSignal.Dispatch();
    });
  }
  void StopLoading() { partsLoader = nullptr; }
  // Does nothing until the parts are loaded, as the list is still empty. The mediator may
  // therefore pass on states from the start.
  void Render(const GameState& state) {
    for (IStoreView* view : storeViews) view->Render(state);
  }

 private:
  Injected<Qel::CameraHelper::CameraMan> CameraMan{this};
  std::unique_ptr<PrefabLoader> preScreenLoader, partsLoader;
  std::vector<IStoreView*> storeViews;
};

class GameMediator : public Qel::Sections::ViewBased::SectionRealtimeMediator {
  static constexpr float MinSecondsToWait = 2;

  void Init(const Value&) override {
    game = Runtime.Shared();
    auto& states = game->Controller.States;
    earlyListeners.Register(game->Store.ChangeSignal, [this] { View->Render(game->Store.State()); })
        .Register(game->Controller.SurrenderSignal, this, &GameMediator::TrackSurrender)
        .Register(states.Initialize->EnterSignal, this, &GameMediator::OnInitialize)
        .Register(View->DialogsLoadedSignal, this, &GameMediator::OnLoadStep)
        .Register(states.Initialized->EnterSignal, this, &GameMediator::HidePreScreen)
        .Register(states.Finished->EnterSignal, this, &GameMediator::OnFinished);
  }

  Qel::Sections::ViewBased::SectionRealtimeDoor ResolveDoor() override {
    return DoorTo(RoomResolver->ForMatch(*game->GameStart.MatchInfo));
  }
  // Joining the room and activating the screen can finish in either order. Both call
  // ShowPreScreen, and the later call gets through.
  void OnDoorSuccess() override {
    didJoinRoom = true;
    ShowPreScreen();
  }
  void OnDoorError() override {
    if (!IsFinished())
      Notifier->ShowError("lobby.error.join_match", "", "", {lifetime, [this] { Switcher->Back(); }});
  }

  void Activate() override {
    // The game may already be over when the screen comes in. There is then no versus screen to
    // place, and the mediator goes straight on to the result.
    if (IsFinished()) return OnFinished();
    versus = View->PlacePreScreen();
    versus->InDone.AddOnce(handshake, [this] { game->Controller.TellInitialize(); });
    versus->OutDone.AddOnce(handshake, [this] {
      versus->GetObject().SetActive(false);
      game->Controller.TellReady();
    });
    ShowPreScreen();
  }
  void Deactivate() override {
    // Ends the callbacks of the versus screen and the minimum wait, so that none of them drives
    // the controller after the screen has been left.
    handshake.End();
    View->StopLoading();
  }

  void ShowPreScreen() {
    if (!versus || !didJoinRoom) return;
    const auto& gamers = game->GameStart.HeadToHead->gamers();
    auto left = gamers.First(), right = gamers.Last();
    // Puts the player himself on the left. If he is already first, or neither gamer is himself,
    // the order stays as it came.
    if (right->is_self()) std::swap(left, right);
    versus->Show(left->user(), right->user(), "head_to_head");
  }
  void OnInitialize() {
    View->LoadDialogs();
    Timer->After(handshake, MinSecondsToWait, [this] { OnLoadStep(); });
  }
  // Called once by the loaded parts and once by the timer, in either order. The count goes from 2
  // to 1 to 0, and only the second call reports to the controller.
  void OnLoadStep() {
    if (--loadStepsLeft == 0) game->Controller.TellInitialized();
  }
  void HidePreScreen() {
    if (versus) versus->Hide();
  }

  bool IsFinished() const { return game->Controller.States.Current() == game->Controller.States.Finished; }
  // Reached from the Finished signal and from Activate. The flag lets only the first of them
  // switch the section.
  void OnFinished() {
    if (!std::exchange(didLeave, true))
      Switcher->ForgetAndTo("MatchFinished", game->Controller.States.Finished->Info);
  }
  void TrackSurrender() {
    using Tracking::Models::MatchStartPayload;
    EventSignals->MatchSurrenderEventSignal.Dispatch(MatchStartPayload{
        game->GameStart.MatchInfo, Make<MatchStartPayload::TrackingInfo>(game->GameStart.Tracking)});
  }

  Injected<GameView> View{this};
  Injected<Helpers::Runtime> Runtime{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::Async::ITiming> Timer{this};
  Injected<Services::IRoomResolver> RoomResolver{this};
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
  std::shared_ptr<Helpers::Runtime> game;
  Ref<VsScreenView> versus;
  bool didJoinRoom = false, didLeave = false;
  int loadStepsLeft = 2;  // the parts, and the shortest wait
  Lifetime handshake;
};

}  // namespace

void BindScreen(Context& context) {
  context.injector.Get<Qel::Sections::ISwitcher>()->Map<GameView>(
      "HeadToHead.Game", "HeadToHead/Sections/Section - HeadToHead.Game");
  context.mediation.Bind<GameView>().To<GameMediator>();
}

void NameScreenTypes() { Class::Name<GameMapping>("HeadToHead.GameMapping"); }

}  // namespace HeadToHead::Game::Views
