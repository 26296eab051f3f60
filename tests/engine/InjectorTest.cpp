/*
 * Checks how an injector builds, shares, replaces and ends services. The services write their name
 * into one shared list when PostConstruct runs, so a test binds types, calls Get or Inject and
 * compares that list with the expected order. Tests about a context's end put the injector in an
 * inner block, so that it is destroyed before the checks while objects outside live on.
 */
#include "engine/inject/Injector.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

std::vector<std::string> made;  // names in the order in which they were set up

struct Clockwork : Service {
  void PostConstruct() override { made.push_back("Clockwork"); }
};

struct Post : Service {
  Injected<Clockwork> clock{this};
  void PostConstruct() override { made.push_back("Post"); }
};

struct Base : Service {
  Injected<Post> post{this};
  void PostConstruct() override { made.push_back("Base"); }
};

// Overrides PostConstruct without calling Base's, so setting one up adds "Derived" and no "Base"
// to the list.
struct Derived : Base {
  Injected<Clockwork> clock{this};
  void PostConstruct() override { made.push_back("Derived"); }
};

// A ring of two, of which the second also needs something that a test may leave unbound.
struct Missing {};
struct Right;
struct ILeft {
  virtual ~ILeft() = default;
  virtual Right& Other() = 0;
};
struct Right : Service {
  Injected<ILeft> left{this};
  Injected<Missing> missing{this};
  void PostConstruct() override { made.push_back("Right"); }
};
struct Left : Service, ILeft {
  Injected<Clockwork> clock{this};
  Injected<Right> right{this};
  Right& Other() override { return *right; }
  void PostConstruct() override { made.push_back("Left"); }
};

struct Number {
  int value;
};

enum class Beat { Second, Minute };

struct InjectorTest : testing::Test {
  // The list outlives the fixture that the framework creates for each test, so it has to be
  // emptied here.
  InjectorTest() { made.clear(); }
  Injector injector;
};

}  // namespace

TEST_F(InjectorTest, MakesADependencyCompletelyBeforeTheNextOneABaseClassFirst) {
  injector.Bind<Clockwork>().AsSingleton();
  injector.Bind<Post>().AsSingleton();
  injector.Bind<Derived>().AsSingleton();
  auto derived = injector.Get<Derived>();
  // The inherited post comes first and needs a clock, so Clockwork finishes before Post. Derived's
  // own clock then finds the singleton and adds no second entry.
  EXPECT_THAT(made, ElementsAre("Clockwork", "Post", "Derived"));
  EXPECT_EQ(derived->clock.Shared(), derived->post->clock.Shared());
}

TEST_F(InjectorTest, RingsGetTheObjectsThatAreStillBeingMade) {
  injector.Bind<Clockwork>().AsSingleton();
  injector.Bind<ILeft>().To<Left>().AsSingleton();
  injector.Bind<Right>().AsSingleton();
  injector.Bind<Missing>();
  auto left = injector.Get<ILeft>();
  // Left is begun first but finishes last: Right is made for its field and receives the unfinished
  // Left.
  EXPECT_THAT(made, ElementsAre("Clockwork", "Right", "Left"));
  EXPECT_EQ(left->Other().left.Shared(), left);
}

TEST_F(InjectorTest, AFailedCallLeavesNothingHalfMadeBehind) {
  injector.Bind<Clockwork>().AsSingleton();
  injector.Bind<ILeft>().To<Left>().AsSingleton();
  injector.Bind<Right>().AsSingleton();
  EXPECT_THAT([&] { injector.Get<ILeft>(); },
              ThrowsMessage<InvalidOperationError>(AllOf(HasSubstr("Missing"), HasSubstr("Right"))));

  // The clock was complete and depends on neither of them, so it stays.
  injector.Bind<Missing>();
  auto left = injector.Get<ILeft>();
  EXPECT_EQ(&left->Other(), injector.Get<Right>().get());
  // One Clockwork after two calls shows that the second call used the clock of the failed one,
  // which had set up neither Right nor Left.
  EXPECT_THAT(made, ElementsAre("Clockwork", "Right", "Left"));
}

TEST_F(InjectorTest, ARingWithoutASingletonIsAnErrorAndNoEndlessLoop) {
  injector.Bind<Clockwork>().AsSingleton();
  // With no singleton to hand back, Left would need a new Right and that one a new Left, without
  // end.
  injector.Bind<ILeft>().To<Left>();
  injector.Bind<Right>();
  injector.Bind<Missing>();
  EXPECT_THROW(injector.Get<ILeft>(), InvalidOperationError);
}

TEST_F(InjectorTest, TheEndFreesRingsAndEmptiesEveryField) {
  auto outside = std::make_shared<Post>();
  std::weak_ptr<ILeft> left;
  std::vector<std::string> ended;
  {
    Injector context;
    context.Bind<Clockwork>().AsSingleton();
    context.Bind<ILeft>().To<Left>().AsSingleton();
    context.Bind<Right>().AsSingleton();
    context.Bind<Missing>();
    context.Inject(*outside);
    left = context.Get<ILeft>();
    context.Get<Clockwork>()->lifetime.OnEnd([&] { ended.push_back("Clockwork"); });
    context.Get<Right>()->lifetime.OnEnd([&, right = context.Get<Right>().get()] {
      ended.push_back(right->left.IsFilled() ? "Right, still filled" : "Right, empty");
    });
  }
  // Right was completed after the clock but ends before it, and its fields can still be used while
  // its callbacks run.
  EXPECT_THAT(ended, ElementsAre("Right, still filled", "Clockwork"));
  EXPECT_TRUE(left.expired());
  EXPECT_THROW(*outside->clock, DestroyedObjectError);
  EXPECT_THROW(*Post().clock, InvalidOperationError);  // never filled: a fault, not an end
}

TEST_F(InjectorTest, AKeptFieldStaysFilled) {
  struct Archive : Injectable {
    Injected<Missing> paper{this, Kept};
  };
  Archive archive;
  {
    Injector context;
    context.Bind<Missing>().AsSingleton();
    context.Inject(archive);
  }
  EXPECT_NO_THROW(*archive.paper);
}

TEST_F(InjectorTest, AGivenObjectIsSetUpOnceInEachContext) {
  auto shared = std::make_shared<Post>();
  std::vector<Clockwork*> clocks;
  for (int i = 0; i < 2; ++i) {
    Injector context;
    context.Bind<Clockwork>().AsSingleton();
    context.Bind<Post>().To(shared);
    // Not a singleton, so each Get sets up a new Base, while the shared Post is set up at the
    // first one and again in the next context.
    context.Bind<Base>();
    context.Get<Base>();
    context.Get<Base>();
    context.Inject(*shared);
    EXPECT_EQ(shared->clock.Shared(), context.Get<Clockwork>());
  }
  EXPECT_THAT(made, ElementsAre("Clockwork", "Post", "Base", "Base", "Clockwork", "Post", "Base", "Base"));
}

TEST_F(InjectorTest, BindingsAreFoundByTypeAndNameAndMayBeReplaced) {
  struct Listener : Service {
    Injected<Number> second{this, Beat::Second};
    Injected<Number> minute{this, "minute"};
  };
  injector.Bind<Number>(Beat::Second).To(std::make_shared<Number>(1));
  injector.Bind<Number>("minute").To(std::make_shared<Number>(60));
  injector.Bind<Listener>();
  auto before = injector.Get<Listener>();
  // A std::string finds the same binding as the literal. The listener made before keeps 60, since
  // its field was filled from the old binding.
  injector.Bind<Number>(std::string("minute")).To(std::make_shared<Number>(61));
  auto after = injector.Get<Listener>();
  EXPECT_THAT((std::vector{before->second->value, before->minute->value, after->minute->value}),
              ElementsAre(1, 60, 61));

  // The enumerator is a different name from the string "minute", which is still bound.
  EXPECT_FALSE(injector.IsBound<Number>(Beat::Minute));
  injector.Unbind<Number>(Beat::Second);
  EXPECT_THAT([&] { injector.Get<Listener>(); }, ThrowsMessage<InvalidOperationError>(HasSubstr("Beat 0")));
}
