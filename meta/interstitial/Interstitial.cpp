/*
 * Asks the server, once a match is over, whether a popup is due, and opens it if the answer isn't
 * empty. The observer links the parts: leaving the section "MatchFinished" makes the controller
 * send its request, and the controller's signal brings the answer back to the observer, which
 * creates the popup. From there the player either closes it or is led to the section
 * "StartConnect". The text of the answer decides only whether the popup opens, not which one.
 */
#include "meta/interstitial/Interstitial.h"

#include "core/ModuleBoot.h"
#include "core/controllers/base/ApiController.h"
#include "core/schemas/SchemaObjects.h"
#include "core/views/popups/PopupMotion.h"
#include "engine/inject/Context.h"
#include "engine/mediation/Mapped.h"
#include "engine/templates/Field.h"
#include "engine/ui/Button.h"
#include "framework/sections/ISwitcher.h"
#include "framework/ui/EngineFactory.h"
#include "framework/ui/UIHelper.h"

namespace Interstitial {

namespace {

constexpr const char* Message = "Me.Interstitial";

struct MeSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  MeSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    DescriptionFor(Message).Response({{"show", String}});
  }
};

struct PopupMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"}, Backdrop{this, "Backdrop"};
  Field<Button> CloseButton{this, "CloseButton"};
  Fields<Button> ContinueButtons{this, "ContinueButtons"};
};

class PopupView : public Qel::Mediation::Mapped<PopupMapping> {
 public:
  void Show() {
    motion.Init(*ui->Dialog, *ui->Backdrop);
    // The buttons get their listeners only when the motion calls back, so a click before that
    // neither closes the popup nor switches the section.
    motion.Show([this] { DetectClicks(); });
  }

 private:
  void DetectClicks() {
    UIHelper::DetectClick(*ui->CloseButton, {open, [this] { Close(); }});
    for (const Ref<Button>& button : ui->ContinueButtons)
      UIHelper::DetectClick(*button, {open, [this] { Continue(); }});
  }
  void Continue() {
    Switcher->To("StartConnect");
    Close();
  }
  // Both ways out end here. Ending `open` before the dismissal removes the click listeners, so a
  // second click while the popup is going away can't switch or dismiss again.
  void Close() {
    open.End();
    motion.Dismiss();
  }

  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Core::Views::Popups::PopupMotion motion{*this, Transition::Rising};
  Lifetime open;  // of the buttons' listeners
};

class InterstitialController : public Core::Controllers::Base::ApiController {
 public:
  Signal<std::string> InterstitialSignal;  // what the server wants shown; empty for nothing

  void Request() { Ask(Message); }

 private:
  void PostConstruct() override { ListenForAnswer(Message, &InterstitialController::OnAnswer); }
  // An answer without a text in "show" is passed on as an empty one, which the observer takes as
  // nothing to show.
  void OnAnswer(const ServerEvent& event) { InterstitialSignal.Dispatch(event.o.Get("show").TextOr("")); }
};

class InterstitialObserver : public Service {
  void PostConstruct() override {
    Switcher->Signals.FromFinish.AddListener(lifetime, [this](const std::string& left) {
      // The signal tells of other sections too; leaving those sends no request.
      if (left == "MatchFinished") Controller->Request();
    });
    Controller->InterstitialSignal.AddListener(lifetime, [](const std::string& show) {
      if (!show.empty())
        Qel::UI::EngineFactory::Create<PopupView>("Interstitial/Popup - ConnectAccount").Show();
    });
  }
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<InterstitialController> Controller{this};
};

using BootCommand = Core::ModuleBoot<MeSchemas, InterstitialObserver>;

}  // namespace

void Bindings::Perform(::Context& context) {
  // A singleton, because the signal is a field of the controller: the observer has to listen to
  // the same instance that gets the answer.
  context.injector.Bind<InterstitialController>().AsSingleton();
  context.injector.Bind<InterstitialObserver>().AsSingleton();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() { Class::Names<PopupMapping>("Interstitial"); }

}  // namespace Interstitial
