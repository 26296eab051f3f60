#include <gmock/gmock.h>

#include <fstream>

#include "engine/inject/Context.h"
#include "engine/journey/Journey.h"
#include "engine/render/Label.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/RegisterTypes.h"
#include "framework/i18n/Babel.h"
#include "framework/i18n/backends/StaticBackend.h"
#include "framework/notifications/Notifier.h"
#include "framework/notifications/PopupViews.h"
#include "framework/queues/Q.h"
#include "framework/remote/rooms/RoomWalker.h"
#include "framework/sections/Switcher.h"
#include "framework/sections/viewbased/CanvasGroupTransitions.h"
#include "framework/sections/viewbased/SectionRealtimeMediator.h"
#include "framework/sections/viewbased/SubSectionMediator.h"
#include "framework/suspending/Suspender.h"
#include "tests/support/EngineTest.h"

using namespace Qel;
using namespace Qel::Sections;
using namespace Qel::Sections::ViewBased;
using testing::ElementsAre;

namespace {

// Global because the framework creates the views and mediators itself, so a test has no way to
// hand them a list. It outlives the tests, and the fixture therefore clears it.
std::vector<std::string> calls;
std::vector<std::string> Calls() { return std::exchange(calls, {}); }

// A room that admits the client when the test calls for it.
struct TestRoom : Remote::Rooms::NullRoom {
  // Static for the same reason: the mediator makes a new room for each visit, out of the test's
  // reach. Entering again overwrites them, so they belong to the latest visit.
  static inline Remote::Rooms::RoomCallback open, refuse;
  void Enter(Remote::Rooms::RoomCallback onSuccess, Remote::Rooms::RoomCallback onError) override {
    open = onSuccess;
    refuse = onError;
  }
};

struct TestApi : Remote::IRealtimeApi {
  void Init(const Remote::Smartfox::ConnectConfig&) override {}
  void Connect() override {}
  void Send(const std::string&, const ApiObject&) override {}
  void Join(const std::string&) override {}
  void Leave(const std::string&) override {}
  bool Ready() const override { return true; }
  bool Connected() const override { return true; }
};

struct BoxView : SubSectionView {
  void Init() override { calls.push_back("box view"); }
};
struct BoxMediator : SubSectionMediator {
  void Init() override { calls.push_back("box init"); }
  void Prepare() override { calls.push_back("box prepare"); }
  void Activate() override { calls.push_back("box activate"); }
  void Deactivate() override { calls.push_back("box deactivate"); }
  void Cleanup() override {
    calls.push_back("box cleanup");
    // The flag is cleared before the throw, so that one cleanup fails and the following ones work
    // again.
    if (std::exchange(breaks, false)) throw std::runtime_error("broken box");
  }
  static inline bool breaks = false;
};

struct ScreenView : SectionView {
  void Init() override {
    calls.push_back("view");
    // First has a Box and Second has none, so this one view class serves as a screen with a part
    // and as a screen without.
    if (GetObject().transform.GetObject().Find("Box")) GetObject().Find("Box")->Add<BoxView>();
  }
  Queues::Step GetInTransition() override {
    // Fading out and in takes 0.3 each, which fits into the one second that Go waits.
    return CanvasGroupTransitions::Fade::In(*GetInChildren<CanvasGroup>(), 0.3f);
  }
  Queues::Step GetOutTransition() override {
    return CanvasGroupTransitions::Fade::Out(*GetInChildren<CanvasGroup>(), 0.3f);
  }
};
struct ScreenMediator : SectionMediator {
  void Init(const Value& data) override {
    // Missing data is noted as "init " with nothing after it.
    calls.push_back("init " + (data.IsNull() ? "" : data.As<std::string>()));
    if (data == Value("broken")) throw std::runtime_error("broken screen");
    // Puts the failure off until Prepare, to break a screen whose Init went well.
    breaksLater = data == Value("broken later");
  }
  void Prepare() override {
    if (breaksLater) throw std::runtime_error("broken screen");
    calls.push_back("prepare");
  }
  bool breaksLater = false;
  void Activate() override { calls.push_back("activate"); }
  void Deactivate() override { calls.push_back("deactivate"); }
  void Cleanup() override { calls.push_back("cleanup"); }
};

struct LobbyView : SectionView {};
struct LobbyMediator : SectionRealtimeMediator {
  SectionRealtimeDoor ResolveDoor() override { return DoorTo(std::make_shared<TestRoom>()); }
  void OnDoorSuccess() override { calls.push_back("inside"); }
};

struct LonelyView : SectionView {};
// Nothing is bound for TestRoom, so this mediator cannot get what it asks for. UnfilledView has
// the same gap on the side of the view.
struct LonelyMediator : SectionMediator {
  Injected<TestRoom> Unbound{this};
};

// Has no mediator of its own in the context. Being derived from ScreenView does not help, as a
// mediator is looked up for the exact type.
struct UnboundView : ScreenView {};
struct UnfilledView : ScreenView {
  Injected<TestRoom> Unbound{this};
};
struct BrokenView : ScreenView {
  void Init() override { throw std::runtime_error("broken screen"); }
};
// Fails later than BrokenView, when the transition that brings the screen in is requested.
struct StuckView : ScreenView {
  Queues::Step GetInTransition() override { throw std::runtime_error("broken screen"); }
};

const auto babel = std::make_shared<I18n::Babel>();

struct TestContext : Context {
  // Everything but the translator is created anew with each context, so no history, popup or
  // holder of input passes from one test to the next. UnboundView is absent from the mediators on
  // purpose.
  void MapBindings() override {
    injector.Bind<I18n::IBabel>().To(babel);
    injector.Bind<Remote::IRealtimeApi>().To<TestApi>().AsSingleton();
    injector.Bind<Suspending::ISuspender>().To<Suspending::Suspender>().AsSingleton();
    injector.Bind<ISwitcher>().To<Switcher>().AsSingleton();
    injector.Bind<Notifications::IPopupQueue>().To<Notifications::PopupQueue>().AsSingleton();
    injector.Bind<Notifications::INotifier>().To<Notifications::Notifier>().AsSingleton();
    injector.Bind<Remote::Rooms::IDoorGuard>().To<Remote::Rooms::DoorGuard>().AsSingleton();
    injector.Bind<Remote::Rooms::IRoomWalker>().To<Remote::Rooms::RoomWalker>().AsSingleton();
    mediation.Bind<ScreenView>().To<ScreenMediator>();
    mediation.Bind<BoxView>().To<BoxMediator>();
    mediation.Bind<LonelyView>().To<LonelyMediator>();
    mediation.Bind<UnfilledView>().To<ScreenMediator>();
    mediation.Bind<BrokenView>().To<ScreenMediator>();
    mediation.Bind<StuckView>().To<ScreenMediator>();
    mediation.Bind<LobbyView>().To<LobbyMediator>();
  }
};

// The program's own resources, and two screens beside them.
RuntimeOptions WithScreens() {
  namespace fs = std::filesystem;
  RuntimeOptions options;
  // The process id keeps test programs that run at the same time out of each other's files.
  options.resources = fs::temp_directory_path() / ("brivantor-screens-" + std::to_string(getpid()));
  fs::create_directories(options.resources);
  for (const char* part : {"Qel", "Locales", "Pictures", "theme.xml"}) {
    // The source path is relative, so the tests have to be started from the folder that holds the
    // resources. Files left in the target by an earlier run are overwritten instead of failing the
    // copy.
    fs::copy(fs::path("resources") / part, options.resources / part,
             fs::copy_options::recursive | fs::copy_options::overwrite_existing);
  }
  std::ofstream(options.resources / "First.xml") << R"(<Group><Object name="Box"/></Group>)";
  std::ofstream(options.resources / "Second.xml")
      << R"(<Group><Button name="Play" anchor="top left"/><Button name="Train" anchor="bottom right"/></Group>)";
  return options;
}

class SectionsTest : public EngineTest {
 protected:
  // The files have to exist before the runtime gets its options, so they are written while the
  // base class's argument is evaluated.
  SectionsTest() : EngineTest(WithScreens()) {
    RegisterFrameworkTypes();
    babel->SetLocaleFromQel("en");
    babel->SetBackend(std::make_shared<I18n::Backends::StaticBackend>());
    Object& root = scene.Create("Root");
    root.Add<Canvas>();
    // Shown finds the parent of the screens by this tag.
    root.tag = "Sections";
    root.Add<ContextRoot<TestContext>>();
    switcher = Context::Current()->injector.Get<ISwitcher>();
    // The root is where the switcher ends up when the screen it would return to fails as well.
    switcher->Map<ScreenView>("First", "First").AsRoot();
    switcher->Map<ScreenView>("Second", "Second");
    // There is no file with this name, so the route exists but its screen cannot be loaded.
    switcher->Map<ScreenView>("Missing", "Nowhere");
    switcher->Map<LobbyView>("Lobby", "Second");
    switcher->Map<LonelyView>("Lonely", "Second");
    switcher->Map<UnboundView>("Unbound", "Second");
    switcher->Map<UnfilledView>("Unfilled", "Second");
    switcher->Map<BrokenView>("Broken", "Second");
    switcher->Map<StuckView>("Stuck", "Second");
    calls.clear();
  }
  // The runtime belongs to the base class and is still alive here, so the folder can be read from
  // its options.
  ~SectionsTest() override { std::filesystem::remove_all(runtime.options.resources); }

  void Go(const char* target, Value data = {}) {
    switcher->To(target, std::move(data));
    Advance(1);
  }
  // Joins the names of all screens in the holder, skipping children without a section view.
  // Expecting a single name therefore also checks that the screen before it is gone.
  std::string Shown() const {
    const auto* holder = scene.FindWithTag("Sections");
    std::string names;
    for (const Object* child : holder->Children()) {
      if (!child->Get<SectionView>()) continue;
      names += (names.empty() ? "" : " ") + child->name;
    }
    return names;
  }
  template <class T>
  std::shared_ptr<T> Get() {
    return Context::Current()->injector.Get<T>();
  }
  bool IsBlocked() {
    // An overlay that was not created yet and one that is inactive both mean that input is free.
    const Object* overlay = scene.Find("BlockOverlay");
    return overlay && overlay->ActiveInHierarchy();
  }
  void Click(std::string name) { journey.Do("click " + name); }

  std::shared_ptr<ISwitcher> switcher;
  Journey journey{runtime, time};
};

}  // namespace

TEST_F(SectionsTest, AScreenAndItsPartsLiveInOrder) {
  switcher->Signals.FromStart.AddListener(runtime.System<Scene>().SceneLifetime(),
                                          [](std::string name) { calls.push_back("from " + name); });
  switcher->Signals.ToFinish.AddListener(runtime.System<Scene>().SceneLifetime(),
                                         [](std::string name) { calls.push_back("to " + name); });
  Go("First", "hello");
  // A part goes through each stage just before its screen does, and the finish signal comes after
  // both are active. There is no "from" on the first switch, as there was no screen to leave.
  EXPECT_THAT(Calls(), ElementsAre("view", "box view", "box init", "init hello", "box prepare", "prepare",
                                   "box activate", "activate", "to First"));
  Go("Second");
  // The old screen is deactivated and cleaned up completely before the view of the new one is set
  // up.
  EXPECT_THAT(Calls(), ElementsAre("from First", "box deactivate", "deactivate", "box cleanup", "cleanup",
                                   "view", "init ", "prepare", "activate", "to Second"));
  EXPECT_EQ(Shown(), "Second");
  EXPECT_FALSE(IsBlocked());
}

TEST_F(SectionsTest, TheWayBack) {
  Go("First", "1");
  Go("Second", "2");
  Go("First", "3");
  // The entries are 1, 2, 3, so this leads to 2, and what is left is 1, 2.
  switcher->Back();
  Advance(1);
  EXPECT_EQ(switcher->CurrentHistoryEntry()->Data, Value("2"));

  // The current entry is forgotten before the new one is added: 1, 2 becomes 1, 4, and going back
  // leads to 1.
  switcher->ForgetAndTo("Second", "4");
  Advance(1);
  switcher->Back();
  Advance(1);
  EXPECT_EQ(switcher->CurrentHistoryEntry()->Data, Value("1"));
  switcher->Back();  // from the first screen there is no way back
  Advance(1);
  EXPECT_EQ(Shown(), "First");

  // Starts the history afresh with the root screen, given the data "root", and puts Second on top
  // of it, so one step back reaches the root.
  switcher->RootAndTo("Second", "5", "root");
  Advance(1);
  switcher->Back();
  Advance(1);
  EXPECT_EQ(switcher->CurrentHistoryEntry()->Data, Value("root"));
}

TEST_F(SectionsTest, TheWayBackLeadsTheKeysToWhereTheyWere) {
  KeyboardFocus& focus = runtime.System<KeyboardFocus>();
  Go("Second");
  // Moves the selection away from Play, where a visit begins, so that restoring it can be told
  // apart from starting over.
  focus.GoTo(*scene.Find("Train"));
  journey.Do("key Return");
  Go("First");
  // First has no button that could take the focus.
  EXPECT_EQ(focus.Selected(), nullptr);
  switcher->Back();
  Advance(1);
  EXPECT_EQ(focus.Selected(), scene.Find("Train"));
  Go("First");
  Go("Second");
  EXPECT_EQ(focus.Selected(), scene.Find("Play")) << "a new visit begins at the top";
}

TEST_F(SectionsTest, OneSwitchAtATime) {
  switcher->To("First");
  // Asked while the first switch is still running. It is not lost but carried out afterwards, and
  // two seconds are enough for both.
  switcher->To("Second");
  switcher->Back();  // asked from nowhere, dropped
  Advance(2);
  EXPECT_EQ(Shown(), "Second");
  EXPECT_EQ(switcher->Last()->Name, "First");
  EXPECT_FALSE(IsBlocked());
}

TEST_F(SectionsTest, ScreensThatFailLeaveInputFree) {
  Go("First");
  switcher->To("Missing");
  Advance(2);
  EXPECT_TRUE(TakeLog("There is no screen \"Nowhere\""));
  // The missing file leaves the player on the screen he came from.
  EXPECT_EQ(Shown(), "First");

  // The faults strike at different stages: the mediator's Init and Prepare, the view's Init, the
  // transition, the mediator's injection, the missing mediator and the view's injection. The
  // complaint is a text that has to turn up in the log.
  const struct {
    const char *screen, *data, *complaint;
  } faults[] = {{"Second", "broken", "broken screen"},
                {"Second", "broken later", "broken screen"},
                {"Broken", "", "broken screen"},
                {"Stuck", "", "broken screen"},
                {"Lonely", "", "TestRoom"},
                {"Unbound", "", "UnboundView"},
                {"Unfilled", "", "TestRoom"}};
  for (const auto& [screen, data, complaint] : faults) {
    SCOPED_TRACE(std::string(screen) + " " + data);
    // ForgetAndTo is the harder case, because it gives up the entry for First before the new
    // screen fails, and the player still has to get back there.
    for (const auto way : {&ISwitcher::To, &ISwitcher::ForgetAndTo}) {
      // Drops what the round before wrote down, so that "activate" is counted for this round
      // alone.
      Calls();
      (switcher.get()->*way)(screen, data);
      Advance(2);
      EXPECT_TRUE(TakeLog(complaint));
      EXPECT_THAT(Calls(), testing::Contains("activate").Times(1)) << "only the screen that he is back on";
      EXPECT_EQ(Shown(), "First");
      EXPECT_EQ(switcher->CurrentHistoryEntry()->Name, "First");
      EXPECT_FALSE(IsBlocked());
    }
  }

  switcher->To("Unknown");
  // An unknown route is turned down within the call, so no time has to pass before the log and the
  // input are checked.
  EXPECT_TRUE(TakeLog("No route defined for: Unknown"));
  EXPECT_FALSE(IsBlocked());
}

TEST_F(SectionsTest, TheLastResortIsTheRoot) {
  Go("Second");
  // Spoils the data of the entry for Second, so that going back there fails just like the broken
  // screen does. That leaves the root, and the three seconds give time for all the attempts.
  switcher->ReplaceCurrent("Second", "broken");
  switcher->ForgetAndTo("Broken");
  Advance(3);
  EXPECT_TRUE(TakeLog("broken screen"));
  EXPECT_EQ(Shown(), "First");
  EXPECT_FALSE(IsBlocked());
}

TEST_F(SectionsTest, AScreenThatWasLeftGoesWhateverHappens) {
  Go("First");
  // The part throws while First is being cleaned up. That is logged, but it must not keep the old
  // screen in the scene or stop the new one.
  BoxMediator::breaks = true;
  Go("Second");
  EXPECT_TRUE(TakeLog("broken box"));
  EXPECT_EQ(Shown(), "Second");
}

TEST_F(SectionsTest, ARoomIsEnteredWhileTheScreenFadesIn) {
  Go("First");
  Calls();
  Go("Lobby");
  // The fade is long over by now; input stays blocked because the room has not answered yet.
  EXPECT_TRUE(IsBlocked());
  TestRoom::open();
  Advance(0.2);
  EXPECT_THAT(Calls(), testing::Contains("inside"));
  EXPECT_FALSE(IsBlocked());

  Go("Lobby");
  // Refuses the second visit only. The switcher goes back one entry, and that is the first visit
  // to the same screen.
  TestRoom::refuse();
  Advance(1);
  EXPECT_TRUE(TakeLog("enter -> failed"));
  EXPECT_EQ(switcher->CurrentHistoryEntry()->Name, "Lobby");  // the earlier visit
}

TEST_F(SectionsTest, PopupsShowOneAtATime) {
  const auto notifier = Get<Notifications::INotifier>();
  Lifetime lifetime;
  // The callback throws after it has noted the answer, to check that the queue still goes on to
  // the next popup.
  notifier->ShowNotification("Hello", {lifetime, [] {
                                         calls.push_back("read");
                                         throw std::runtime_error("after reading");
                                       }});
  notifier->ShowError("Conflict", "", "");
  // Only the first button gets a text of its own; the other one falls back to "No".
  notifier->ShowQuestion("Sure?", "Aye", {}, {lifetime, [] { calls.push_back("yes"); }},
                         {lifetime, [] { calls.push_back("no"); }});
  Advance(1);
  // Three popups were asked for, but the later two wait until the one before them is closed.
  EXPECT_EQ(scene.FindAll<Notifications::AbstractNotificationView>().size(), 1u);
  EXPECT_EQ(scene.Find("Message")->Get<Label>()->Text(), "Hello");
  Click("Ok");
  Advance(1);
  EXPECT_TRUE(TakeLog("after reading"));
  EXPECT_EQ(scene.Find("Message")->Get<Label>()->Text(), "That didn't work. Please try again.");
  Click("Ok");
  Advance(1);
  EXPECT_EQ(scene.Find("Yes")->Get<Label>()->Text(), "Aye");
  EXPECT_EQ(scene.Find("No")->Get<Label>()->Text(), "No");
  Click("Yes");
  Click("No");  // too late
  Advance(1);
  EXPECT_THAT(Calls(), ElementsAre("read", "yes"));
}

TEST_F(SectionsTest, AQuestionLeavesWithWhoeverAskedIt) {
  const auto notifier = Get<Notifications::INotifier>();
  Lifetime match;
  // The question belongs to the lifetime in its callback. When that ends, the popup closes without
  // an answer and the next one takes its place.
  notifier->ShowQuestion("Give up?", {}, {}, {match, [] {}});
  notifier->ShowNotification("Next");
  Advance(1);
  EXPECT_EQ(scene.Find("Message")->Get<Label>()->Text(), "Give up?");
  match.End();
  Advance(1);
  EXPECT_EQ(scene.Find("Message")->Get<Label>()->Text(), "Next");
}

TEST_F(SectionsTest, InputIsBlockedForAsLongAsSomebodyHoldsIt) {
  const auto suspender = Get<Suspending::ISuspender>();
  // Only the addresses matter, as they tell the holders apart; two separate variables have
  // different ones.
  const int a = 0, b = 0;
  const auto isBusy = [&] { return scene.Find("Busy") != nullptr; };
  suspender->Delay(&a, false);
  // The same holder again is not counted twice: the single Finish further down releases it.
  suspender->Delay(&a, false);
  suspender->Delay(&b, true);
  EXPECT_TRUE(IsBlocked());
  // The busy indicator is not shown at once. It appears between 2.4 and 2.6 seconds after the
  // first delay, so short waits pass without it.
  Advance(2.4);
  EXPECT_FALSE(isBusy());
  Advance(0.2);
  EXPECT_TRUE(isBusy());
  // Only the silent holder is left now, so the indicator goes away while input stays blocked.
  suspender->Finish(&a);
  EXPECT_TRUE(suspender->IsSilent());
  Advance(0.6);
  EXPECT_FALSE(isBusy());
  suspender->Finish(&b);
  // Blocking goes on for a moment after the last holder has finished, which lets the next holder
  // take over without a gap.
  EXPECT_TRUE(IsBlocked());
  suspender->Delay(&a, false);  // in time, so nothing flickers
  Advance(0.2);
  EXPECT_TRUE(IsBlocked());
  suspender->Delay(&a, true);  // only silent holders are left before the indicator shows
  // Longer than the indicator needs to appear, so its absence is due to the holder having turned
  // silent.
  Advance(3);
  EXPECT_FALSE(isBusy());
  suspender->Finish(&a);
  Advance(0.2);
  EXPECT_FALSE(IsBlocked());
}
