/*
 * Declares the screen's view and mediator along with those of the versus screen in front of it.
 * The two mediators don't refer to each other but share InitializationSignals: ClassicMediator
 * asks for the versus screen to be shown or hidden, and PreScreenView reports when that is done.
 * ClassicMediator waits for dialogs and pictures before it asks for the hiding. ClassicView owns
 * one prefab loader for each batch and gives it up when its prefabs are instantiated.
 */
#pragma once

#include "cards/composedcardrenderer/services/TextureSuspender.h"
#include "core/tracking/Signals.h"
#include "engine/mediation/Mapped.h"
#include "framework/async/ITiming.h"
#include "framework/notifications/Notifier.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "framework/ui/PrefabLoader.h"
#include "match/prescreen/VsScreenView.h"
#include "match/services/IPlugin.h"
#include "match/views/classic/base/GameMediator.h"
#include "match/views/classic/helpers/Runtime.h"

// The screen "Game", and how a match begins on it:
//
//   the room is joined and the screen is in    the versus screen comes      → Initialize
//   ← Initialize                               HUD, dialogs and cards load behind it
//   all is there                               the versus screen goes       → Ready
namespace Match::Views::Classic {

// Show is answered by Shown and Hide by Hidden. The two Loaded signals between them may come in
// either order. TexturesLoadedSignal can also be sent by a timer, so it is no proof that all the
// pictures are there.
struct InitializationSignals {
  Signal<> ShowPrescreenSignal, PrescreenShownSignal;
  Signal<> DialogsLoadedSignal, TexturesLoadedSignal;
  Signal<> HidePrescreenSignal, PrescreenHiddenSignal;
};

Tracking::Models::MatchStartPayload TrackingOf(const Core::Models::GameStart& start);

struct ClassicMapping : Qel::Mediation::ViewMapping {
  Field<Object> Playfield{this, "Playfield"};
  Field<Object> DialogHolder{this, "DialogHolder"};
};

class ClassicView : public Qel::Mediation::Mapped<ClassicMapping, Qel::Sections::ViewBased::SectionView> {
 public:
  void Init() override;
  Qel::Queues::Step GetInTransition() override;

  // Works once for each Init: the loader is taken out of the field and is gone after the call.
  void InstantiatePreScreen() { std::exchange(preScreenLoader, nullptr)->Instantiate(); }
  void LoadDialogs();
  // A load still under way then finds no loader and instantiates nothing.
  void StopLoading() { dialogLoader = nullptr; }

 private:
  Injected<InitializationSignals> Signals{this};
  Injected<Qel::CameraHelper::CameraMan> CameraMan{this};
  std::unique_ptr<Qel::UI::PrefabLoader> preScreenLoader, dialogLoader;
};

class ClassicMediator : public Qel::Sections::ViewBased::SectionRealtimeMediator {
 public:
  void Init(const Value& data) override;

 private:
  Qel::Sections::ViewBased::SectionRealtimeDoor ResolveDoor() override;
  void OnDoorSuccess() override;
  void OnDoorError() override;
  void Prepare() override;
  void Activate() override;
  void Deactivate() override;
  void Cleanup() override;

  bool IsOwnMatch() const { return gameStart && Runtime->IsFor(*gameStart); }  // until the next game start
  // Also false before a game start has come in, because IsOwnMatch is asked first.
  bool IsRunning() const;
  void OnInitialized();
  void OnDialogsLoaded();
  // Called after each of the two reports and acts only on the second, whichever that is.
  void HidePrescreenWhenLoaded();
  void OnFinished();

  Injected<ClassicView> View{this};
  Injected<Controllers::Classic::GameController> GameController{this};
  Injected<Helpers::Runtime> Runtime{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<ComposedCardRenderer::Services::ITextureSuspender> TextureSuspender{this};
  Injected<InitializationSignals> Signals{this};
  Injected<Services::IPlugin> Plugin{this};
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
  Injected<Qel::Async::ITiming> Timing{this};

  std::optional<Core::Models::GameStart> gameStart;
  // The first remembers a room that was joined before the screen became active. The other two are
  // the conditions for hiding the versus screen. None of them is set back, so they hold for a
  // single match start.
  bool didJoinRoom = false, didTexturesFinished = false, didDialogsFinished = false;
  // Filled in Init, active from OnInitialized on, and cleared when the wait is over or the screen
  // goes.
  Listeners initializeListeners;
  Lifetime loading;  // of the timers that end the wait for the cards' pictures
};

struct PreScreenMapping : Qel::Mediation::ViewMapping {
  Field<PreScreen::Views::VsScreenMapping> VsScreen{this, "VsScreen"};
};

class PreScreenView : public Qel::Mediation::Mapped<PreScreenMapping> {
 public:
  // Set in PostConstruct. The mediator's Show and its answer to HidePrescreenSignal rely on it.
  Ref<PreScreen::Views::VsScreenView> VsScreen;

  void PostConstruct() override;

 private:
  Injected<Qel::CameraHelper::CameraMan> CameraMan{this};
  Injected<Helpers::CameraControl> CameraControl{this};
  Injected<InitializationSignals> Signals{this};
};

class PreScreenMediator : public Base::GameMediator {
  void OnRegister() override;
  void Show();

  Injected<PreScreenView> View{this};
  Injected<InitializationSignals> Signals{this};
};

}  // namespace Match::Views::Classic
