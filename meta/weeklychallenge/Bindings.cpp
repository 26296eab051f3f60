/*
 * Wires up the weekly challenge and holds its controller, which turns two server messages into one
 * shared ChallengeInfo. Either message updates that model and then fires StateChangedSignal, on
 * which the box and an open popup redraw themselves. Show also opens the popup. Perform has to
 * bind everything before the context's Start event runs the boot command.
 */
#include "meta/weeklychallenge/Bindings.h"

#include "core/ModuleBoot.h"
#include "core/controllers/base/ApiController.h"
#include "engine/inject/Context.h"
#include "meta/weeklychallenge/WeeklyChallengeBox.h"

namespace WeeklyChallenge {

namespace {

// State is both sent as a request and listened for, while Show is just listened for here.
constexpr const char *State = "WeeklyChallenge.State", *Show = "WeeklyChallenge.Show";

struct WeeklyChallengeSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  WeeklyChallengeSchemas() {
    using namespace Missions::SchemaObjects;
    const BasicSchema objectives{{"total", Integer}, {"fulfilled", Integer}};
    const BasicSchema challenge{{"seconds_left", Integer}, {"can_be_fulfilled", Boolean},
                                {"fulfilled", Boolean},    {"reward", Reward},
                                {"title", String},         {"description", String},
                                {"relevant_for", String},  {"type", String},
                                {"objectives", objectives}};
    // State wraps the challenge in "running" and Show has it at the top level; OnState and OnShow
    // unpack them accordingly, so schema and handler must change together.
    DescriptionFor(State).Response({{"running", challenge}});
    DescriptionFor(Show).Response(challenge);
  }
};

class WeeklyChallengeController : public Core::Controllers::Base::ApiController,
                                  public Controllers::IWeeklyChallengeController {
  const Models::ChallengeInfo& ChallengeInfo() const override { return info; }
  void RequestState() override { Api->Send(State); }
  // The stored seconds survive an update without a challenge while the countdown starts anew, so
  // without this check an old 500 would be counted down again from 500.
  int SecondsLeft() const override { return info.isValidChallenge() ? info.seconds_left() : -1; }

  void PostConstruct() override {
    Listen(State, &WeeklyChallengeController::OnState);
    Listen(Show, &WeeklyChallengeController::OnShow);
  }
  void OnState(const ServerEvent& event) {
    // With no running challenge an empty object is passed on, which clears the objectives and so
    // makes the challenge invalid.
    const auto* running = event.o.Get("running").If<ApiObject>();
    info.Update(running ? *running : ApiObject());
    StateChangedSignal.Dispatch();
  }
  void OnShow(const ServerEvent& event) {
    info.Update(event.o);
    // The signal comes after the update, as listeners read the model, and before the popup is
    // asked for, so the box and an open popup are redrawn first.
    StateChangedSignal.Dispatch();
    PopupPresenter->Show();
  }

  Models::ChallengeInfo info;
  Injected<Views::WeeklyChallengePopupPresenter> PopupPresenter{this};
};

using BootCommand = Core::ModuleBoot<WeeklyChallengeSchemas, Controllers::IWeeklyChallengeController>;

}  // namespace

void Bindings::Perform(Context& context) {
  using namespace Views;
  Injector& injector = context.injector;
  injector.Bind<Controllers::IWeeklyChallengeController>().To<WeeklyChallengeController>().AsSingleton();
  injector.Bind<Localizers::IWeeklyChallengeLocalizer>()
      .To<Localizers::WeeklyChallengeLocalizer>()
      .AsSingleton();
  // The view fires this signal and the mediator listens to it, so both need the same instance.
  injector.Bind<WeeklyChallengeBoxSignals>().AsSingleton();
  // The presenter remembers the open popup; a second instance would not know of it and would open
  // another.
  injector.Bind<WeeklyChallengePopupPresenter>().AsSingleton();
  context.mediation.Bind<WeeklyChallengeBoxView>().To<WeeklyChallengeBoxMediator>();
  context.mediation.Bind<WeeklyChallengePopupView>().To<WeeklyChallengePopupMediator>();
  context.commands.Bind(ContextEvent::Start).To<BootCommand>();
}

void Bindings::NameTypes() {
  using namespace Views;
  Class::Names<WeeklyChallengeBoxMapping, WeeklyChallengePopupMapping>();
  // ProgressMapping is also the name of a type in XpProgress, which passes its own module name in
  // the same way.
  Class::Names<ProgressMapping, ProgressStepMapping, DecorationMapping, RewardMapping>("WeeklyChallenge");
}

}  // namespace WeeklyChallenge
