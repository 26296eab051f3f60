/*
 * Shows one of four views depending on the state of the cup: waiting, waiting for a match, dropped
 * out or finished. A mediator template ties each view to one state of the machine, hands it the
 * state's model on entry and hides it on exit. The two waiting views keep that model and count
 * down from it every second, while the two end views fill their labels once for each entry and
 * offer a button to leave. Every view hides itself in Init, so nothing shows until its mediator
 * finds its state current.
 */
#include "tournament/cups/views/CupStates.h"

#include "core/localizers/ArgsLocalizer.h"
#include "core/localizers/TimeLocalizer.h"
#include "engine/inject/Context.h"
#include "engine/runtime/EngineBeat.h"
#include "framework/ui/UIHelper.h"
#include "tournament/cups/TournamentSignals.h"

namespace Tournament::Views::Cup {

namespace {

using Controllers::CupMachine;
using Core::Views::Users::UserItemView;
using Core::Views::Users::UserLevelView;
using Qel::Sections::ViewBased::SubSectionView;
namespace States = Models::States;

// Shows its view while its state is the current one.
template <class StateView, auto State>
class StateSubMediator : public SubMediator {
  void CupReady(Controllers::ICupController& cup) override {
    // State is a pointer to a member of the machine, so each instance of the template picks its
    // state at compile time.
    const auto state = cup.States.*State;
    const auto show = [this, state] {
      // The pointer to the model shares ownership with the state, so a view that keeps its model
      // keeps the whole state alive. The view is filled before it becomes visible.
      View->Show({state, &state->Model});
      GetObject().SetActive(true);
    };
    // This signal covers entering again as well, so Show must cope with a second call without an
    // exit in between.
    earlyListeners.Register(state->EnterOrReenterSignal, show).Register(state->ExitSignal, [this] {
      GetObject().SetActive(false);
    });
    // A state that is already current may have sent its signal before anyone listened here.
    // Without this line its view would stay hidden until the state is entered again.
    if (cup.States.Current() == state) show();
  }
  Injected<StateView> View{this};
};

// A player with his level; empty without one.
class Contender {
 public:
  // Has to come before ShowFirstOf, which uses both views unchecked.
  void Mount(Core::Views::Users::UserItemMapping& itemUi, Core::Views::Users::UserLevelMapping& levelUi) {
    item = itemUi.AddView<UserItemView>();
    level = levelUi.AddView<UserLevelView>();
  }
  void ShowFirstOf(const Models::Users& users) const {
    item->SetUser(Models::FirstOf(users));
    level->Render(Models::FirstOf(users), std::nullopt);
  }

 private:
  Ref<UserItemView> item;
  Ref<UserLevelView> level;
};

template <class Model>
class CountdownView : public Qel::Mediation::Mapped<CountdownMapping, SubSectionView> {
 public:
  // The first rendering has no model yet and just empties the label. The beat goes on calling
  // RenderCountdown after the view is hidden.
  void Init() override {
    SecondsBeat->BeatSignal().AddListener(lifetime, [this] { RenderCountdown(); });
    RenderCountdown();
    GetObject().SetActive(false);
  }

 protected:
  void Count(std::shared_ptr<const Model> value) {
    model = std::move(value);
    // Renders at once, or the old time would stand there until the next beat.
    RenderCountdown();
  }

 private:
  void RenderCountdown() {
    // -1 means that there is nothing to count. Zero still counts: 1 and 0 are both shown, and only
    // below that do the text and its holder disappear.
    const int seconds = model ? Models::WholeSeconds(model->TimeLeft()) : -1;
    ui->CountdownLabel->SetText(seconds < 0 ? "" : TimeLocalizer->Countdown(seconds));
    ui->CountdownHolder->SetActive(seconds >= 0);
  }

  Injected<Qel::Timing::IBeat> SecondsBeat{this, Qel::Timing::BeatType::BySecond};
  Injected<Core::Localizers::ITimeLocalizer> TimeLocalizer{this};
  // Null until the first Count. It is kept because each beat asks it for the time left anew.
  std::shared_ptr<const Model> model;
};

class CupWaitView : public Qel::Mediation::Mapped<CupWaitMapping, CountdownView<States::Wait>> {
 public:
  void Show(std::shared_ptr<const States::Wait> wait) {
    // The type completes the key: "pause" would give "cup.state.wait.type.pause". A type without a
    // text leaves the label empty.
    const std::string key = "cup.state.wait.type." + wait->type();
    ui->TypeLabel->SetText(Babel->Has(key) ? ArgsLocalizer->Localize(key, wait->args()) : "");
    // Comes last, because the move leaves wait empty.
    Count(std::move(wait));
  }

 private:
  Injected<Qel::I18n::IBabel> Babel{this};
  Injected<Core::Localizers::IArgsLocalizer> ArgsLocalizer{this};
};

class CupWaitForMatchView
    : public Qel::Mediation::Mapped<CupWaitForMatchMapping, CountdownView<States::WaitForMatch>> {
 public:
  void Init() override {
    opponent.Mount(*ui->UserItem, *ui->UserLevel);
    // Without this call the countdown wouldn't tick and the view wouldn't start hidden.
    CountdownView::Init();
  }
  void Show(std::shared_ptr<const States::WaitForMatch> wait) {
    opponent.ShowFirstOf(wait->opponents());
    Count(std::move(wait));
  }

 private:
  Contender opponent;
};

// For a player who has nothing left to play.
template <class Mapping>
class EndView : public Qel::Mediation::Mapped<Mapping, SubSectionView> {
 public:
  void Init() override {
    // The base class depends on Mapping, so ui and lifetime are found only through this->. The
    // click just sends the signal; leaving is up to whoever listens.
    UIHelper::DetectClick(*this->ui->LeaveButton, {this->lifetime, Signals->LeaveCupSignal});
    this->GetObject().SetActive(false);
  }

 private:
  Injected<TournamentSignals> Signals{this};
};

class DroppedOutView : public EndView<DroppedOutMapping> {
 public:
  void Show(std::shared_ptr<const States::DroppedOut> out) {
    ui->RoundInfoLabel->SetText(Babel->Get("cup.state.dropped_out.round", "round", out->phase()));
  }

 private:
  Injected<Qel::I18n::IBabel> Babel{this};
};

class CupFinishedView : public EndView<CupFinishedMapping> {
 public:
  void Init() override {
    // Both have to be mounted before the first Show, which fills them.
    winner.Mount(*ui->Winner, *ui->WinnerUserLevel);
    runnerUp.Mount(*ui->RunnerUp, *ui->RunnerUpUserLevel);
    EndView::Init();
  }
  void Show(std::shared_ptr<const States::CupFinished> end) {
    constexpr auto NothingLabel = "-";
    winner.ShowFirstOf(end->firsts());
    runnerUp.ShowFirstOf(end->seconds());
    ui->WinnerBackground->SetActive(end->HasFirsts());
    // The dash means that nobody holds the place, so a score of 0 still reads "0". With a winner
    // on 3 and no runner-up, the labels read "3" and "-".
    ui->WinnerScore->SetText(end->HasFirsts() ? std::to_string(end->first_score()) : NothingLabel);
    ui->RunnerUpScore->SetText(end->HasSeconds() ? std::to_string(end->second_score()) : NothingLabel);
  }

 private:
  Contender winner, runnerUp;
};

}  // namespace

// Each state view needs its own line here; without a mediator it would stay hidden after Init.
void CupStatesView::Bind(Context& context) {
  context.mediation.Bind<CupWaitView>().To<StateSubMediator<CupWaitView, &CupMachine::Wait>>();
  context.mediation.Bind<CupWaitForMatchView>()
      .To<StateSubMediator<CupWaitForMatchView, &CupMachine::WaitForMatch>>();
  context.mediation.Bind<DroppedOutView>().To<StateSubMediator<DroppedOutView, &CupMachine::DroppedOut>>();
  context.mediation.Bind<CupFinishedView>().To<StateSubMediator<CupFinishedView, &CupMachine::CupFinished>>();
}

// Creates all four views at once, whatever the current state is; the mediators then switch between
// them.
void CupStatesView::PostConstruct() {
  ui->Wait->AddView<CupWaitView>();
  ui->WaitForMatch->AddView<CupWaitForMatchView>();
  ui->DroppedOut->AddView<DroppedOutView>();
  ui->CupFinished->AddView<CupFinishedView>();
}

}  // namespace Tournament::Views::Cup
