/*
 * Connects the line-up module to the application: its controllers, signals, views, sections and
 * start commands. `Perform` makes the bindings, and the commands it binds to the start event boot
 * the module and begin tracking. After that the work is driven by signals: a line-up that is ready
 * may open the editor, and ready, saved and deleted line-ups are reported to tracking. The
 * controllers are singletons, so all these listeners watch the same state.
 */
#include "collection/lineups/Bindings.h"

#include "collection/lineups/views/Editor.h"
#include "collection/lineups/views/ManageLineups.h"
#include "collection/spare/NewLineupView.h"
#include "core/ModuleBoot.h"
#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"
#include "engine/templates/Elements.h"

namespace Lineups {

using namespace Controllers;
using namespace Views;
using namespace Views::Edit;

namespace {

// Opens the editor on a line-up that the player hasn't asked for.
class LineupsReadyObserver : public Service {
 public:
  void PostConstruct() override {
    // The signal also fires for line-ups that the player did ask for, so `NeedsEditor` has to
    // filter. The controller updates its flags before it dispatches a line-up from the server,
    // which lets this listener rely on them.
    Controller->LineupsReadySignal.AddListener(lifetime, [this] {
      if (Controller->NeedsEditor())
        OpenEditor(*Switcher, *Controller, {.EditLineup = Controller->EditLineup(), .IsCupLineup = true});
    });
  }

 private:
  Injected<IEditOrCreateLineupController> Controller{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

struct BootCommand
    : Core::ModuleBoot<Schemas::LineupSchemas, LineupsReadyObserver, IManageLineupsController> {
  BootCommand() : ModuleBoot("Lineups") {}
};

// Only listens and reports; it changes no line-up. Listening to the controllers' and the list's
// signals keeps tracking calls out of the views and controllers.
class TrackingCommand : public Command {
  void Execute() override {
    EditController->LineupsReadySignal.AddListener(lifetime, [this] {
      const auto lineup = EditController->EditLineup();
      // The second value marks a line-up that has no uid yet, the third one that has a countdown.
      ScreenSignals->LineupScreenSignal.Dispatch(
          {lineup->lineup_uid(), !lineup->HasUid(), lineup->HasCountdown()});
    });
    EditController->LineupSavedSignal.AddListener(
        lifetime, [this](const std::shared_ptr<Models::Save>& save) {
          // Whether the line-up is new comes from the server's answer, because after saving it has
          // a uid in either case.
          EventSignals->LineupSave.Dispatch({save->lineup_uid(), save->is_new(), false});
        });
    // This comes from the signals of the list, since the list controller offers none for a
    // deletion. It therefore doesn't depend on the server's answer.
    ListSignals->DeleteLineupSignal.AddListener(lifetime, [this](const Models::LineupPointer& lineup) {
      EventSignals->LineupDelete.Dispatch({lineup->lineup_uid(), lineup->lineup_uid().empty(), false});
    });
  }
  Injected<Tracking::Signals::ScreenSignals> ScreenSignals{this};
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
  Injected<IEditOrCreateLineupController> EditController{this};
  Injected<ManageLineupsSignals> ListSignals{this};
};

}  // namespace

void Bindings::Perform(Context& context) {
  Injector& injector = context.injector;
  injector.Bind<Localizers::ILineupLocalizer>().To<Localizers::LineupLocalizer>().AsSingleton();
  // Binds the list and the editor controller as singletons. A second instance of the editor
  // controller would hold its own line-up and visit flags, and the observer above would then judge
  // by the wrong ones.
  Controllers::Bind(injector);
  // The signal objects are singletons too, as a listener hears a dispatch only on the same
  // instance.
  injector.Bind<ManageLineupsSignals>().AsSingleton();
  injector.Bind<EditOrCreateSignals>().AsSingleton();
  injector.Bind<LineupsReadyObserver>().AsSingleton();

  context.mediation.Bind<ManageLineupsView>().To<ManageLineupsMediator>();
  context.mediation.Bind<EditOrCreateView>().To<EditOrCreateMediator>();
  context.mediation.Bind<FieldView>().To<FieldMediator>();
  context.mediation.Bind<LineupInfoView>().To<LineupInfoMediator>();
  context.mediation.Bind<ValidationMessageView>().To<ValidationMessageMediator>();
  context.mediation.Bind<LineupStatsView>().To<LineupStatsMediator>();
  context.mediation.Bind<AutocompleteView>().To<AutocompleteMediator>();
  context.mediation.Bind<CountdownView>().To<CountdownMediator>();
  context.mediation.Bind<AddonCardsView>().To<AddonCardsMediator>();
  context.mediation.Bind<AddonCardView>().To<AddonCardMediator>();

  // The switcher is taken from the injector here, so its own binding must exist before this method
  // runs.
  const auto switcher = injector.Get<Qel::Sections::ISwitcher>();
  switcher->Map<ManageLineupsView>("ManageLineups", "Lineups/Sections/Section - ManageLineups");
  switcher->Map<EditOrCreateView>(EditorSection, "Lineups/Sections/Section - EditOrCreateLineup");

  // Both commands wait for the start event, by which time the bindings above have been made.
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

// Needs no context and binds nothing. It registers the mapping types by name and the slot
// behaviour as the element "LineupSlot".
void Bindings::NameTypes() {
  Class::Names<ManageLineupsMapping, ManageLineups::LineupItemMapping, ManageLineups::NewLineupMapping,
               ManageLineups::NewLineupView, LineupInfoMapping, LineupStatsMapping>();
  Class::Names<ManageLineups::FormationMapping, EditOrCreateMapping, ValidationMessageMapping,
               AutocompleteMapping, CountdownMapping, FieldMapping>("Lineups");
  Elements::Add<SlotBehaviour>("LineupSlot");
  Class::Names<SlotMapping, CardMapping, AddonCardsMapping, AddonCardMapping>("Lineups");
}

}  // namespace Lineups
