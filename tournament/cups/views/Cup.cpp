/*
 * Builds the screen of a running cup and ties its life to that of the cup's controller. When the
 * screen is prepared, CupMediator starts the cup, and the ready signal lets the mediators of the
 * parts attach to its models; from there, changes of the data render the views. Leaving goes
 * through a surrender question where the server requires one, and the screen closes once the
 * surrender is accepted. Deactivating the screen ends the cup's controller.
 */
#include "tournament/cups/views/Cup.h"

#include "engine/inject/Context.h"
#include "engine/mediation/Mapped.h"
#include "framework/notifications/Notifier.h"
#include "framework/sections/viewbased/DialogSectionView.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "tournament/cups/CupTracking.h"
#include "tournament/cups/IPlugin.h"
#include "tournament/cups/TournamentSignals.h"
#include "tournament/cups/views/CupResults.h"
#include "tournament/cups/views/CupStates.h"
#include "tournament/cups/views/Shared.h"

namespace Tournament::Views::Cup {

namespace {

using namespace Qel::Sections::ViewBased;

struct CupBrandStatsMapping : Qel::Mediation::ViewMapping {
  Field<Label> CupLabelText{this, "CupLabelText"};
  Field<CupBrandMapping> CupBrand{this, "CupBrand"};
};

class CupBrandStatsView : public Qel::Mediation::Mapped<CupBrandStatsMapping, SubSectionView> {
 public:
  void Init() override {
    ui->CupLabelText->SetText("");
    brand = ui->CupBrand->AddView<CupBrandView>();
  }
  void Render(const Models::CupStats& stats) {
    // Kept in a variable, because each call of config() builds the object again.
    const auto config = stats.config();
    ui->CupLabelText->SetText(config->label());
    brand->Render(config->cup_brand());
  }

 private:
  Ref<CupBrandView> brand;
};

struct CupStatsMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Users::GameModeMapping> GameMode{this, "GameMode"};
  Field<Label> PlayersStartedLabel{this, "PlayersStartedLabel"}, PlayersLeftLabel{this, "PlayersLeftLabel"};
  Field<Label> PhaseLabel{this, "PhaseLabel"};
};

class CupStatsView : public Qel::Mediation::Mapped<CupStatsMapping, SubSectionView> {
 public:
  void Init() override {
    // The dashes stand until the first figures arrive.
    for (const auto* label : {&ui->PlayersStartedLabel, &ui->PlayersLeftLabel, &ui->PhaseLabel})
      (*label)->SetText("-");
    ui->GameMode->AddView<Core::Views::Users::GameModeView>()->Render(std::nullopt);
  }
  void Render(const Models::CupStats& stats) {
    ui->PhaseLabel->SetText(std::to_string(stats.current_phase()));
    ui->PlayersLeftLabel->SetText(std::to_string(stats.num_players_left()));
    ui->PlayersStartedLabel->SetText(std::to_string(stats.num_players_started()));
  }
};

// Serves every view of this screen that has a Render for CupStats, so the view type is all that
// differs.
template <class StatsView>
class StatsMediator : public SubMediator {
  void CupReady(Controllers::ICupController& cup) override {
    // The listener hangs on the very model that it reads. A shared pointer in the capture would
    // make the model keep itself alive.
    earlyListeners.Register(*cup.CupStats, [this, stats = cup.CupStats.get()] { View->Render(*stats); });
  }
  Injected<StatsView> View{this};
};

struct CupMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<CupBrandStatsMapping> Branding{this, "Branding"};
  Field<CupStatsMapping> Statistics{this, "Statistics"};
  Field<CupStatesMapping> States{this, "States"};
  Field<CupMatchesMapping> Matches{this, "Matches"};
  Field<CupTreeMapping> Tree{this, "Tree"};
  Field<Object> ScreenshotButtonConfig{this, "ScreenshotButtonConfig"};
};

// The mediators of these parts must be listening before CupMediator::Prepare starts the cup,
// because the ready signal is sent once per start.
class CupView : public DialogSectionView<CupMapping, Transition::FromAbove> {
  void Init() override {
    ui->Branding->AddView<CupBrandStatsView>();
    ui->Statistics->AddView<CupStatsView>();
    ui->States->AddView<CupStatesView>();
    ui->Matches->AddView<CupMatchesView>();
    ui->Tree->AddView<CupTreeView>();
  }
};

class CupMediator : public SectionRealtimeMediator {
  void Init(const Value& data) override { uid = data.As<std::string>(); }

  void Prepare() override {
    // The order matters: the repository has no controller for this cup until StartCup has run. The
    // parts attach during that call, so they are bound before this mediator adds its own
    // listeners.
    StartController->StartCup(uid);
    cup = Repository->CupController;
    Plugin->OnAppHeaderBack({stay, [this] { Leave(); }});
    listeners.Register(Signals->LeaveCupSignal, this, &CupMediator::Leave)
        .Register(cup->CupSurrenderSignal, [this] { Switcher->Back(); });
  }
  void Deactivate() override {
    // Ends the open question and the header's back action first. A late "yes" would otherwise
    // reach Surrender with a controller whose models are already gone.
    stay.End();
    StartController->LeaveCup();
  }

  SectionRealtimeDoor ResolveDoor() override { return DoorTo(Plugin->RoomForCup(uid)); }
  void OnDoorError() override {
    // Without the room there is no cup to show, so the screen goes back, but only after the error
    // message.
    Notifier->ShowError("cup.join_error", "", "", {stay, [this] { Switcher->Back(); }});
  }

  void Leave() {
    // Three outcomes: a question while surrender is required, nothing while a match is about to
    // begin, and otherwise straight back. The flag starts as true, so the question also appears
    // before the first state message.
    if (cup->RequireSurrenderToLeave) {
      Notifier->ShowQuestion(Babel->Get("cup.surrender.confirm"), Babel->Get("gen.yes"), Babel->Get("gen.no"),
                             {stay, [this] { Surrender(); }});
    } else if (cup->States.Current() != cup->States.WaitForMatch) {
      Switcher->Back();
    }
  }
  void Surrender() {
    // Tracked only while the player is still in the cup; someone who has dropped out or finished
    // isn't counted as surrendering. The request goes out in both cases, and the screen stays
    // until CupSurrenderSignal brings the consent.
    if (!cup->States.HasEnded())
      EventSignals->TournamentSurrenderEventSignal.Dispatch(
          TrackingOf(*cup, TournamentTrackingState::InBetween));
    cup->Surrender();
  }

  Injected<Controllers::ICupStartController> StartController{this};
  Injected<Controllers::ICupControllerRepository> Repository{this};
  Injected<Services::IPlugin> Plugin{this};
  Injected<TournamentSignals> Signals{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
  std::string uid;
  std::shared_ptr<Controllers::ICupController> cup;  // held, because its own signal may end this screen
  Lifetime stay;  // a match or the editor can take the screen from under an open question
};

}  // namespace

// Registers the screen under its name and pairs its views with their mediators. CupStatesView
// binds its own parts, so a view added for a state belongs there.
void Bind(Context& context) {
  context.injector.Get<Qel::Sections::ISwitcher>()->Map<CupView>("Cup", "Tournament/Sections/Section - Cup");
  context.mediation.Bind<CupView>().To<CupMediator>();
  context.mediation.Bind<CupBrandStatsView>().To<StatsMediator<CupBrandStatsView>>();
  context.mediation.Bind<CupStatsView>().To<StatsMediator<CupStatsView>>();
  context.mediation.Bind<CupTreeView>().To<CupTreeMediator>();
  context.mediation.Bind<CupMatchesView>().To<CupMatchesMediator>();
  CupStatesView::Bind(context);
}

void NameTypes() {
  Class::Names<CupMapping, CupBrandStatsMapping, CupStatsMapping, CupStatesMapping, CupWaitMapping,
               CupWaitForMatchMapping, DroppedOutMapping, CupFinishedMapping, CupTreeMapping,
               CupTreeSlotMapping, CupMatchesMapping, CupMatchMapping, CupMatchTeamInfoMapping>();
}

}  // namespace Tournament::Views::Cup
