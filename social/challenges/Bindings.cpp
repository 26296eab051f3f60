/*
 * Lets players challenge one another to a match and shows the challenges they receive. The
 * controller keeps the list in step with the server and sends new challenges and refusals. A
 * challenge that the server accepts raises `ChallengeCreatedSignal`, which moves the challenger to
 * "PreMatch" and is also tracked. Received ones reach the player through the manager's notice,
 * which the switcher observer turns off when a change of screen starts and on again when it ends
 * on a suitable one.
 */
#include "social/challenges/Bindings.h"

#include "core/ModuleBoot.h"
#include "core/controllers/base/ApiController.h"
#include "core/controllers/base/ListController.h"
#include "core/models/Error.h"
#include "core/schemas/SchemaObjects.h"
#include "core/tracking/Signals.h"
#include "engine/inject/Context.h"
#include "framework/ui/EngineFactory.h"
#include "social/challenges/ChallengeView.h"
#include "social/challenges/UserChallengeView.h"

namespace UserChallenges {

using namespace UserChallenges::Controllers;
using namespace UserChallenges::Views;

namespace {

namespace Message::Match::PreChallenge {
constexpr const char *Create = "Match.Pre.Challenge.Create", *List = "Match.Pre.Challenge.List",
                     *Refuse = "Match.Pre.Challenge.Refuse";
}
namespace Name = Message::Match::PreChallenge;

struct UserChallengesSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  UserChallengesSchemas() {
    namespace Objects = Core::Schemas::SchemaObjects;
    using Objects::String;
    // The request is a match configuration with one more key, just as `CreateChallenge` builds it.
    // The answer may hold a match or an error, and `OnCreated` tells them apart.
    DescriptionFor(Name::Create)
        .Request(Objects::MatchConfig + Objects::BasicSchema{{"challengee", String}})
        .Response(Objects::Match + Objects::Error);
    DescriptionFor(Name::Refuse).Request({{"challenge_match_uid", String}});
    DescriptionFor(Name::List).Response(Objects::List(Objects::MatchChallengeItem));
  }
};

class UserChallengeController : public Core::Controllers::Base::ApiController,
                                public IUserChallengeController {
 public:
  void PostConstruct() override {
    list.BindToApi(Name::List, Api.Shared());
    ListenForAnswer(Name::Create, &UserChallengeController::OnCreated);
    ListenForAnswer(Name::Refuse);  // the server sends the new list by itself
  }

  Models::ChallengeList& ChallengeListItems() override { return *list.Items; }
  void CreateChallenge(const std::string& challengeeUid, const Core::Models::MatchConfig& config) override {
    ApiObject request = config.ToDictionary();
    request["challengee"] = challengeeUid;
    Ask(Name::Create, request);
  }
  void RefuseChallenge(const std::string& challengeMatchUid) override {
    Ask(Name::Refuse, {{"challenge_match_uid", challengeMatchUid}});
  }

 private:
  void OnCreated(const ServerEvent& event) {
    // An error is shown to the player and raises no signal, so the screen stays and nothing is
    // tracked.
    if (!Core::Models::ShowError(*Notifier, event))
      ChallengeCreatedSignal.Dispatch(Make<Core::Models::MatchInfo>(event.o));
  }

  Core::Controllers::Base::ListController<Models::MatchChallengeItem> list;
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

// The challenger waits in the room of his match.
class UserChallengeObserver : public Service {
  void PostConstruct() override {
    Controller->ChallengeCreatedSignal.AddListener(
        lifetime,
        [this](const std::shared_ptr<Core::Models::MatchInfo>& match) { Switcher->To("PreMatch", match); });
  }
  Injected<IUserChallengeController> Controller{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

// While active, shows the notice of the newest challenge in the list. Otherwise hides it.
class UserChallengeManager : public Service {
 public:
  void Activate() {
    // Checks only when the state changes from `Recording` to `Live`, which catches up with
    // whatever the list received in between. A second call in a row does nothing.
    if (std::exchange(state, ManagerState::Live) == ManagerState::Recording) Check();
  }
  void Deactivate() {
    // Later changes still reach the list, but they bring up no notice until `Activate`.
    state = ManagerState::Recording;
    if (notice) notice->Hide();
  }

 private:
  enum class ManagerState { Recording, Live };

  void PostConstruct() override {
    Controller->ChallengeListItems().ChangeSignal.AddListener(lifetime, [this] {
      if (state == ManagerState::Live) Check();
    });
  }
  void Check() {
    const Models::ChallengeList& challenges = Controller->ChallengeListItems();
    // An empty list never creates the notice. Once it exists it is given empty lists too, so that
    // it learns when the last challenge has gone.
    if (!notice && challenges.Count() > 0)
      notice = &Qel::UI::EngineFactory::Create<ChallengeView>("UserChallenges/UserChallengePopup");
    if (notice) notice->UpdateChallenges(challenges);
  }

  ManagerState state = ManagerState::Recording;
  Ref<ChallengeView> notice;  // made for the first challenge, and kept
  Injected<IUserChallengeController> Controller{this};
};

// No notice shows during a switch, or on the screens that are omitted.
class UserChallengeSwitcherObserver : public Service {
 public:
  // Returns itself so that calls can be chained.
  UserChallengeSwitcherObserver& Omit(std::string section) {
    omitted.Add(std::move(section));
    return *this;
  }
  std::string ToString() const {
    std::string text = "<UserChallengeSwitcherObserver omitting: ";
    // Each name is followed by a comma, the last one too: omitting just "Cup" ends in "omitting:
    // Cup, >".
    for (const std::string& section : omitted) text += section + ", ";
    return text + ">";
  }

 private:
  void PostConstruct() override {
    // Hides the notice at the start of every switch, whatever its target.
    Switcher->Signals.FromStart.AddListener(lifetime, [this] {
      logger.Log("Deactivate");
      Manager->Deactivate();
    });
    Switcher->Signals.ToFinish.AddListener(lifetime, [this](const std::string& section) {
      // The manager is still inactive from the start of the switch, so doing nothing is enough to
      // keep the notice away. Challenges that arrive here are shown on the next screen that is not
      // omitted.
      if (section.empty() || omitted.Contains(section)) return logger.Log("Ignoring: " + section);
      logger.Log("Activate for: " + section);
      Manager->Activate();
    });
  }
  List<std::string> omitted;
  const Qel::Logging::Logger logger{"UserChallengeSwitcherObserver"};
  Injected<UserChallengeManager> Manager{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

// Completes the module's usual start by filling the observer's list of omitted screens. The names
// must match the sections that the switcher reports, since they are compared as they stand.
struct BootCommand : Core::ModuleBoot<UserChallengesSchemas, UserChallengeObserver> {
  void Execute() override {
    ModuleBoot::Execute();
    // Screens on which no challenge may interrupt the player.
    SwitcherObserver->Omit("Connect")
        .Omit("PreMatch")
        .Omit("Game")
        .Omit("MatchFinished")
        .Omit("EditOrCreateLineup")
        .Omit("EditEmblem")  // whoever accepts would lose his changes
        .Omit("Cup")
        .Omit("WebView")
        .Omit("Flashdoor")
        .Omit("Evolution.Game")
        .Omit("HeadToHead.Game");
    Qel::Logging::Logger("UserChallenges").Log(SwitcherObserver->ToString());
  }
  // Bound as a singleton, so the list filled here is the one that the running observer consults.
  Injected<UserChallengeSwitcherObserver> SwitcherObserver{this};
};

// Passes the two signals straight on to their tracking counterparts, with the same arguments. Only
// challenges that the server has created are counted, not mere requests.
class TrackingCommand : public Command {
  void Execute() override {
    Controller->ChallengeCreatedSignal.AddListener(lifetime, EventSignals->UserChallenge);
    Signals->AcceptChallenge.AddListener(lifetime, EventSignals->UserChallengeAccepted);
  }
  Injected<IUserChallengeController> Controller{this};
  Injected<ChallengeSignals> Signals{this};
  Injected<Tracking::Signals::EventSignals> EventSignals{this};
};

}  // namespace

void Bindings::Perform(::Context& context) {
  Injector& injector = context.injector;
  // Has to be a singleton: the observer, the manager and the tracking listen to the signals and
  // the list of this one object, and a second instance would leave them without events.
  injector.Bind<IUserChallengeController>().To<UserChallengeController>().AsSingleton();
  injector.Bind<UserChallengeManager>().AsSingleton();
  injector.Bind<UserChallengeObserver>().AsSingleton();
  injector.Bind<UserChallengeSwitcherObserver>().AsSingleton();
  injector.Bind<UserChallengePreparer>().AsSingleton();
  injector.Bind<ChallengeSignals>().AsSingleton();

  context.mediation.Bind<ChallengeView>().To<ChallengeMediator>();
  context.mediation.Bind<UserChallengeView>().To<UserChallengeMediator>();
  // Both commands run at the start of the context, so screens and tracking are connected before
  // the player can send a challenge.
  context.commands.Bind(ContextEvent::Start).To<BootCommand>().To<TrackingCommand>();
}

void Bindings::NameTypes() { Class::Names<ChallengeMapping, UserChallengeMapping>(); }

}  // namespace UserChallenges
