/*
 * Puts the flat layer of the match screen together and runs its small parts: round number,
 * surrender button and camera button. HudMediator mounts the part views once when the match
 * initializes, then fades the panel in when the match is ready and out when it finishes. Views
 * send signals and know nothing of the match; their mediators read the controller and act on it.
 * Perform() ties each view to its mediator, and NameTypes() registers the mappings and the
 * component under their names.
 */
#include "match/views/classic/hud/HudView.h"

#include "engine/inject/Context.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/notifications/Notifier.h"
#include "framework/ui/UIHelper.h"
#include "match/views/classic/helpers/Controls.h"
#include "match/views/classic/hud/RequiredAction.h"
#include "match/views/classic/hud/Teams.h"
#include "tournament/cups/views/CupsReminderBox.h"

namespace Match::Views::Classic::Hud {
namespace {

using Qel::Mediation::ViewMapping;

// Changes the colour of the countdown on its object, if there is one, when half of the time is gone.
struct HalfTimeColor : Component {
  Field<Graphic> Image{this, "Image"};
  Field<Color> Early{this, "Early"}, Late{this, "Late"};

  // Looks the countdown up in each frame, so it may be added or removed at any time; without one
  // the colour is Early. A normalized time of 0.49 still gives Early, 0.5 gives Late. The colour
  // is set only when it differs, which spares the graphic a write per frame.
  void LateUpdate() override {
    const auto* countdown = Get<Core::Views::Countdown::CountdownHolder>();
    const Color color = countdown && countdown->NormalizedTime() >= 0.5f ? Late : Early;
    if (color != Image->GetColor()) Image->SetColor(color);
  }
};

struct SurrenderMapping : ViewMapping {
  Field<Button> SurrenderButton{this, "SurrenderButton"};
};

class SurrenderView : public Qel::Mediation::Mapped<SurrenderMapping> {
 public:
  Signal<> SurrenderSignal;

  void Render(bool canSurrender) { Key().SetInteractable(canSurrender); }

 private:
  void PostConstruct() override { UIHelper::DetectClick(Key(), {lifetime, SurrenderSignal}); }
  Button& Key() { return *ui->SurrenderButton; }
};

class SurrenderMediator : public Base::GameMediator {
  // Rendered once by hand after registering, since the settings report only later changes and the
  // button must be right from the start.
  void OnMatchReady() override {
    listeners.Register(GameController->Settings, this, &SurrenderMediator::Render)
        .Register(View->SurrenderSignal, this, &SurrenderMediator::Ask);
    Render();
  }
  void Render() { View->Render(GameController->Settings.can_surrender()); }
  // The click alone gives nothing up: Surrender() is called from the callback handed to the
  // question.
  void Ask() {
    Notifier->ShowQuestion(Babel->Get("match.classic.surrender.confirm"), {}, {},
                           {lifetime, [this] { GameController->Teller->Surrender(); }});
  }

  Injected<SurrenderView> View{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

struct MoveCameraMapping : ViewMapping {
  Field<Button> ChangeCameraButton{this, "ChangeCameraButton"};
};

// Holding the button shows the opponent's half. Keys report no release here, so with the keyboard the camera stays
// there until the button is pressed again or loses the focus.
class MoveCameraView : public Qel::Mediation::Mapped<MoveCameraMapping>,
                       public IPointerDown,
                       public IPointerUp,
                       public IKeyboard {
 public:
  Signal<> ShowOpponent, ShowMe;

  // Drops the keyboard look without sending ShowMe. Render() comes with a change of state, and
  // there CameraControl chooses the camera's place.
  void Render(bool canLook) {
    looksByKeys = false;
    Button().SetInteractable(canLook);
  }

 private:
  void PostConstruct() override { Render(false); }
  // Losing the focus sends no event here, so the selected object is compared in each frame. The
  // flag is tested first, so the keyboard focus is looked up only while the keys hold the camera.
  void Update() override {
    if (looksByKeys && Runtime::Current().System<KeyboardFocus>().Selected() != &GetObject())
      LookByKeys(false);
  }
  void OnPointerDown(const PointerEvent&) override { ShowOpponent.Dispatch(); }
  void OnPointerUp(const PointerEvent&) override { ShowMe.Dispatch(); }
  // Return toggles: the first press sends ShowOpponent, the second ShowMe.
  void OnKey(const KeyEvent& event) override {
    if (event.key == Key::Return) LookByKeys(!looksByKeys);
  }
  void LookByKeys(bool looks) {
    // Set before the signal goes out, so that Update() and the next key press start from the new
    // value.
    looksByKeys = looks;
    (looks ? ShowOpponent : ShowMe).Dispatch();
  }
  ::Button& Button() { return *ui->ChangeCameraButton; }

  bool looksByKeys = false;
};

class MoveCameraMediator : public Base::GameMediator {
  // The button works in the two picks for which CameraControl goes to MeCloseup. ShowMe therefore
  // leads back to exactly the place the camera came from; another state added here would need the
  // same home place.
  void OnMatchReady() override {
    using Cam = Helpers::CameraControl::Cam;
    const auto allow = [this] { View->Render(true); };
    const auto forbid = [this] { View->Render(false); };
    ListenTo(GameController->States.OwnPickCard, allow, forbid);
    ListenTo(GameController->States.OwnPickPenaltyShooter, allow, forbid);
    listeners.Register(View->ShowOpponent, [this] { LookAt(Cam::OtherCloseup); })
        .Register(View->ShowMe, [this] { LookAt(Cam::MeCloseup); });
  }
  // A held button may be released after the state has moved on. Without the check, that late
  // ShowMe would draw the camera away from the place chosen for the new state.
  void LookAt(const char* camera) {
    if (InRelevantState()) CameraMan->FadeTo(camera, 0.75f)->Play();
  }

  Injected<MoveCameraView> View{this};
  Injected<Qel::CameraHelper::CameraMan> CameraMan{this};
};

class HudMediator : public Base::GameMediator {
  // The flag keeps a repeated initialization from adding a second view to each part.
  void OnMatchInitialize() override {
    if (!std::exchange(isMounted, true)) View->MountParts();
  }
  void OnMatchReady() override {
    const auto render = [this] { View->RenderRound(GameController->Round); };
    listeners.Register(GameController->Round, render);
    render();
    View->Panel->In(0.2f);
  }
  void OnMatchFinish() override { View->Panel->Out(false); }

  Injected<HudView> View{this};
  bool isMounted = false;
};

}  // namespace

// Defined here because the header only declares it, which keeps the mappings of the parts out of
// everything that includes HudView.
struct HudMapping : ViewMapping {
  Field<CanvasGroup> Panel{this, "Panel"};
  Field<TeamsMapping> Teams{this, "Teams"};
  Field<Object> Round{this, "Round"};  // hidden before the first round
  Field<Label> RoundLabel{this, "RoundLabel"};
  Field<SurrenderMapping> Surrender{this, "Surrender"};
  Field<MoveCameraMapping> MoveCamera{this, "MoveCamera"};
  Field<RequiredActionMapping> RequiredAction{this, "RequiredAction"};
  Field<Chat::Views::PublicChatSendMapping> PublicChat{this, "PublicChat"};
  Field<Object> ScreenshotButtonConfig{this, "ScreenshotButtonConfig"};
  Field<Tournament::Views::CupsReminder::CupsReminderBoxMapping> CupsReminder{this, "CupsReminder"};
};

// The fade needs the mapped panel, so it can't be made earlier. Panel is empty until then and must
// not be used.
void HudView::PostConstruct() { Panel.emplace(*ui->Panel); }

// Round 3 of 10 reads "3 / 10"; with a total of 0 it is just "3". At round 0 the text is set as
// well, but its object is hidden.
void HudView::RenderRound(const Models::Round& round) {
  std::string number = std::to_string(round.number());
  if (round.total()) number += " / " + std::to_string(round.total());
  ui->RoundLabel->SetText(Babel->Get("match.classic.round", "number", number));
  ui->Round->SetActive(round.number() > 0);
}

void HudView::MountParts() {
  ui->Teams->AddView<TeamsView>();
  ui->Surrender->AddView<SurrenderView>();
  ui->MoveCamera->AddView<MoveCameraView>();
  ui->RequiredAction->AddView<RequiredActionView>();
  ui->PublicChat->AddView<PublicChatSendView>();
  ui->CupsReminder->AddView<Tournament::Views::CupsReminder::CupsReminderBoxView>();
}

// A new part with its own mediator needs a line here besides the one in MountParts().
void Perform(Context& context) {
  context.mediation.Bind<HudView>().To<HudMediator>();
  context.mediation.Bind<SurrenderView>().To<SurrenderMediator>();
  context.mediation.Bind<MoveCameraView>().To<MoveCameraMediator>();
  context.mediation.Bind<TeamsView>().To<TeamsMediator>();
  context.mediation.Bind<RequiredActionView>().To<RequiredActionMediator>();
}

// HalfTimeColor and the mappings in the unnamed namespace can be reached only from here, so they
// have to be named here. The remaining types come from the headers of the other parts.
void NameTypes() {
  Class::Names<HalfTimeColor, HudMapping, SurrenderMapping, MoveCameraMapping, TeamsMapping, TeamMapping,
               BusyMapping, TrainerMapping, RequiredActionMapping, CardValueTypeIndicatorMapping>("Match");
}

}  // namespace Match::Views::Classic::Hud
