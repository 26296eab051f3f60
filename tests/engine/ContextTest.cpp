/*
 * Starts a context with bindings chosen by the test and checks the order in which services,
 * commands, views and mediators come to life. They write what happens to them into one shared
 * list, and Calls hands that list over and empties it, so each check sees just what came since the
 * one before. Start stores the bindings, adds the root object and returns the context that has
 * become current. Views may be made before or after that, which decides when they are set up.
 */
#include "engine/inject/Context.h"

#include <gmock/gmock.h>

#include "engine/mediation/ViewMapping.h"
#include "engine/templates/TemplateReader.h"
#include "tests/support/EngineTest.h"

using testing::ElementsAre;

namespace {

std::vector<std::string> calls;

std::vector<std::string> Calls() { return std::exchange(calls, {}); }

// A context whose bindings the test writes.
struct TestContext : Context {
  // Static, because the root makes the context itself and the test has no instance to hand its
  // bindings to. They must be set before the root is added.
  static inline std::function<void(Context&)> bindings;
  void MapBindings() override {
    if (bindings) bindings(*this);
  }
};

struct Tool : Service {
  void PostConstruct() override { calls.push_back("service"); }
};

template <int Number>
struct Step : Command {
  void Execute() override { calls.push_back("step " + std::to_string(Number)); }
};

struct Waiting : Command {
  static inline Waiting* current = nullptr;
  void Execute() override {
    current = this;
    // Hold keeps the commands behind this one from running until the test calls Release through
    // the pointer kept in current.
    Hold();
    calls.push_back("waiting");
  }
  using Command::Release;
};

struct Hasty : Command {
  Injected<Tool> service{this};
  void Execute() override {
    Hold();
    // Releasing inside Execute runs the rest of the sequence at once, before this method returns,
    // so its own note comes last.
    Release();
    calls.push_back("hasty after the rest");
  }
};

struct Failing : Command {
  void Execute() override {
    Hold();
    throw std::runtime_error("no such command");
  }
};

struct Booting : EventCommand {
  void Execute() override { dispatcher->Dispatch("BOOT"); }
};

// Views and mediators write down what happens to them.
struct Noted : Qel::Mediation::View {
  Injected<Tool> service{this};
  void PostConstruct() override { calls.push_back(GetObject().name + " set up"); }
};

struct IScreen {
  virtual ~IScreen() = default;
  virtual std::string Title() const = 0;
};

struct Part : Noted {};
struct Screen : Noted, IScreen {
  std::string Title() const override { return GetObject().name; }
  void PostConstruct() override {
    Noted::PostConstruct();
    EXPECT_TRUE(Get<Qel::Mediation::ViewMapping>()->IsAwake());
    // A view added while its parent is being set up must be set up at once and get its mediator
    // before the parent does.
    GetObject().GetScene().Create("added", &GetObject()).Add<Part>();
  }
};

struct PartMediator : Qel::Mediation::Mediator {
  Injected<Part> View{this};
  void OnRegister() override { calls.push_back(View->GetObject().name + " mediated"); }
};
struct ScreenMediator : Qel::Mediation::EventMediator {
  Injected<IScreen> View{this};
  void OnRegister() override { calls.push_back(View->Title() + " mediated"); }
  void OnRemove() override {
    // The view must already be marked as destroyed when its mediator is removed; otherwise the
    // extra words make the comparison fail.
    calls.push_back(View->Title() + " removed" + (Get<Screen>()->IsDestroyed ? "" : " too early"));
  }
};
struct Second : ScreenMediator {};

}  // namespace

class ContextTest : public EngineTest {
 protected:
  ContextTest() { calls.clear(); }
  // The bindings are static and outlive the test, so they are dropped here lest the next context
  // run them.
  ~ContextTest() override { TestContext::bindings = nullptr; }

  Context& Start(std::function<void(Context&)> bindings) {
    TestContext::bindings = std::move(bindings);
    scene.Create("Root").Add<ContextRoot<TestContext>>();
    return *Context::Current();
  }

  static void BindViews(Context& context) {
    context.injector.Bind<Tool>().AsSingleton();
    context.mediation.Bind<Part>().To<PartMediator>();
    context.mediation.Bind<Screen>().To<ScreenMediator>().To<Second>();
  }
};

TEST_F(ContextTest, RunsTheCommandsOfAnEventOneAfterAnotherAndOnce) {
  Context& context = Start([](Context& context) {
    context.injector.Bind<Tool>().AsSingleton();
    context.commands.Bind(ContextEvent::Start).To<Step<1>>().To<Waiting>();
    context.commands.Bind("BOOT").To<Step<5>>();
    // A second binding for the same event adds to the first: these commands follow the waiting
    // one.
    context.commands.Bind(ContextEvent::Start).To<Failing>().To<Hasty>().To<Booting>().To<Step<2>>();
  });
  EXPECT_THAT(Calls(), ElementsAre("step 1", "waiting"));
  Listeners listeners;
  listeners.Register(context.dispatcher, "BOOT", [] { calls.push_back("heard"); }).AddAll();
  Waiting::current->Release();
  // The service appears when the first command that needs it is made. The failing command is
  // logged and doesn't stop the sequence, although it held it. "BOOT" reaches the listener before
  // its own command.
  EXPECT_THAT(Calls(), ElementsAre("service", "heard", "step 5", "step 2", "hasty after the rest"));
  EXPECT_TRUE(TakeLog("no such command"));
  Waiting::current->Release();
  context.dispatcher.Dispatch(ContextEvent::Start);
  EXPECT_THAT(Calls(), ElementsAre());
}

TEST_F(ContextTest, SetsAnAddedViewUpWithAllThatCameWithItsTemplate) {
  Class::Name<Part>("Part");
  Class::Name<Qel::Mediation::ViewMapping>("ViewMapping");
  XmlFile file("screen", R"(
    <Object name="screen" mapping="ViewMapping">
      <Object name="box">
        <Component type="Part"/>
        <Object name="hidden" active="no"><Component type="Part"/></Object>
      </Object>
    </Object>)");
  auto source = TemplateReader::Read(file, "screen");
  Start(BindViews);

  Object& object = Template::Copy(source);
  EXPECT_THAT(Calls(), ElementsAre());
  auto* screen = object.Add<Screen>();
  // Setting up goes from the innermost object outwards, even through the inactive one, and
  // mediators follow from the outside in. The screen has two mediators, hence its two entries.
  EXPECT_THAT(Calls(), ElementsAre("service", "hidden set up", "box set up", "screen set up", "added set up",
                                   "added mediated", "screen mediated", "screen mediated", "box mediated",
                                   "hidden mediated"));
  EXPECT_TRUE(screen->Get<Qel::Mediation::EventMediator>());
  Frames();
  object.Destroy();
  Frames();
  EXPECT_THAT(Calls(), ElementsAre("screen removed", "screen removed"));

  // Without a view above it, a view of a template follows at its start.
  Template::Copy(source).Find("box/hidden")->SetActive(true);
  Frames();
  EXPECT_THAT(Calls(), ElementsAre("box set up", "box mediated", "hidden set up", "hidden mediated"));
}

TEST_F(ContextTest, AViewThatWakesBeforeTheContextFollowsAtItsStart) {
  auto* early = scene.Create("early").Add<Part>();
  EXPECT_FALSE(early->service);
  Frames();
  // This view hasn't had its first frame when the context starts, so it still gets its service.
  // The early one has had its frame and stays without.
  auto* late = scene.Create("late").Add<Part>();
  Start(BindViews);
  Frames(2);
  EXPECT_FALSE(early->service);
  EXPECT_TRUE(late->service);
  EXPECT_THAT(Calls(), ElementsAre("service", "late set up", "late mediated"));
}
