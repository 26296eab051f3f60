/*
 * Drives a machine over a small tree of states and compares the order in which states are left and
 * entered. Each state writes its name with a sign into one shared list: plus for entering, minus
 * for leaving, equals for being asked for again. The machine's change signal adds "changed" to the
 * same list, so its place among the steps is checked as well.
 */
#include <gmock/gmock.h>

#include "framework/states/SignalingState.h"
#include "framework/states/TransitionMachine.h"

using namespace Qel::States;
using testing::ElementsAre;
using testing::ThrowsMessage;

namespace {

std::vector<std::string> calls;

struct Noted : SignalingState {
  using SignalingState::SignalingState;
  void Enter() override { calls.push_back("+" + Name()); }
  void Exit() override { calls.push_back("-" + Name()); }
  void Reentrant() override { calls.push_back("=" + Name()); }
};

}  // namespace

// The members depend on their order: children exist before the parents that take them, and all
// states before the machine.
struct TransitionMachineTest : testing::Test {
  std::shared_ptr<Noted> a1 = std::make_shared<Noted>("A1"), b1 = std::make_shared<Noted>("B1");
  std::shared_ptr<Noted> a = std::make_shared<Noted>("A", List<StatePtr>{a1});
  std::shared_ptr<Noted> b = std::make_shared<Noted>("B", List<StatePtr>{b1});
  std::shared_ptr<Noted> root = std::make_shared<Noted>("R", List<StatePtr>{a, b}),
                         other = std::make_shared<Noted>("S");
  TransitionMachine machine{List<StatePtr>{root, other}};
  Lifetime lifetime;

  TransitionMachineTest() {
    // The list is global and outlives each fixture, so it starts empty here.
    calls.clear();
    machine.StateChangeSignal.AddListener(lifetime, [] { calls.push_back("changed"); });
  }
  std::vector<std::string> To(const StatePtr& state) {
    machine.To(state);
    return std::exchange(calls, {});
  }
};

TEST_F(TransitionMachineTest, LeavesAndEntersWhatLiesBetweenTwoStates) {
  EXPECT_THAT(To(a1), ElementsAre("+R", "+A", "+A1", "changed"));
  // R is above both states and is neither left nor entered.
  EXPECT_THAT(To(b1), ElementsAre("-A1", "-A", "+B", "+B1", "changed"));
  // Asking for the current state only calls Reentrant; there is no "changed".
  EXPECT_THAT(To(b1), ElementsAre("=B1"));
  EXPECT_THAT(To(root), ElementsAre("-B1", "-B", "changed"));
  EXPECT_THAT(To(b1), ElementsAre("+B", "+B1", "changed"));
  EXPECT_THAT(To(other), ElementsAre("-B1", "-B", "-R", "+S", "changed"));
}

TEST_F(TransitionMachineTest, AStateAskedForOnTheWayFollowsRightAfterAlsoWhenAListenerThrows) {
  To(a1);
  // The request arrives while A is being left. The way to B1 is still finished, "changed"
  // included, then the one to S follows, and only then does the exception reach the caller.
  a->ExitSignal.AddListener(lifetime, [&] {
    machine.To(other);
    throw std::runtime_error("no such view");
  });
  EXPECT_THAT([&] { machine.To(b1); }, ThrowsMessage<std::runtime_error>("no such view"));
  EXPECT_EQ(machine.Current(), other);
  EXPECT_THAT(calls, ElementsAre("-A1", "-A", "+B", "+B1", "changed", "-B1", "-B", "-R", "+S", "changed"));
}

TEST_F(TransitionMachineTest, RefusesStatesThatItDoesNotKnowOrKnowsAlready) {
  EXPECT_THAT([&] { machine.AddState(a1); },
              ThrowsMessage<Paths::PathException>("There is already a path to: A1"));
  To(a);
  EXPECT_THAT([&] { machine.To(std::make_shared<Noted>("X")); },
              ThrowsMessage<Paths::PathException>("PathResolver doesn't know about state: X (to)"));
  EXPECT_EQ(machine.Current(), a);
  Paths::PathResolver resolver;
  resolver.AddState(root);
  // The shared parent R is left out between two branches, but a state that is itself an end of the
  // path stays in.
  EXPECT_EQ(resolver.PathFromTo(a1, b1).ToString(), "[A1,A,B,B1,]");
  EXPECT_EQ(resolver.PathFromTo(a1, a).ToString(), "[A1,A,]");
  EXPECT_EQ(resolver.PathFromTo(root, a1).ToString(), "[R,A,A1,]");
}
