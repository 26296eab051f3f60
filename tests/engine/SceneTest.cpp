/*
 * Checks which callbacks components get, and in which order, while objects are created, switched
 * on and off, moved within the tree and destroyed. A witness component writes each callback into
 * one list, and reading the list empties it, so a check sees only what came since the last one. A
 * witness can also act once inside a chosen callback, which lets the tests change the tree in the
 * middle of a step. Destruction takes effect in the next frame, so the tests run frames before
 * they look at its results.
 */
#include <gmock/gmock.h>

#include "tests/support/EngineTest.h"

using testing::ElementsAre;

namespace {

// Lies outside the fixture because witnesses may still write to it while the scene is being taken
// down.
std::vector<std::string> calls;

// Writes down its callbacks as "<object> <callback>" and can do something inside one of them.
struct Witness : Component {
  void Wake() override { Note("wake"); }
  void OnAdded() override { Note("added"); }
  void OnEnable() override { Note("enable"); }
  void OnDisable() override { Note("disable"); }
  void Start() override { Note("start"); }
  void Update() override { Note("update"); }
  void OnDestroy() override { Note("destroy"); }

  void Note(const std::string& call) {
    calls.push_back(GetObject().name + " " + call);
    // Called after the note is written, so whatever it causes is listed behind its cause. It is
    // taken out before it runs and therefore works only once, even if it leads to the same
    // callback again.
    if (reaction && call == reactsTo) std::exchange(reaction, nullptr)();
  }
  std::string reactsTo;
  std::function<void()> reaction;
};

std::vector<std::string> Calls() { return std::exchange(calls, {}); }

}  // namespace

class SceneTest : public EngineTest {
 protected:
  // The base class is taken down after the destructor below has run, so notes written at that
  // point are left for the next test's constructor to clear.
  SceneTest() { calls.clear(); }
  ~SceneTest() override { calls.clear(); }

  Witness* AddWitness(Object& object) {
    auto* witness = object.Add<Witness>();
    // Drops the notes of the adding itself, but also any earlier ones that haven't been read.
    Calls();
    return witness;
  }
};

TEST_F(SceneTest, ComponentLivesThroughItsCallbacksInOrder) {
  Object& object = scene.Create("a");
  Ref<Witness> witness = object.Add<Witness>();
  EXPECT_THAT(Calls(), ElementsAre("a wake", "a added", "a enable"));
  Frames(2);
  // Start waits for the first frame and comes only once: enabling the component again later
  // doesn't repeat it.
  EXPECT_THAT(Calls(), ElementsAre("a start", "a update", "a update"));
  witness->SetEnabled(false);
  Frames();
  witness->SetEnabled(true);
  Frames();
  EXPECT_THAT(Calls(), ElementsAre("a disable", "a enable", "a update"));
  object.Destroy();
  // A second call changes nothing; the component still gets a single destroy.
  object.Destroy();
  EXPECT_TRUE(witness);
  Frames();
  // The object takes part in one more update before it is destroyed at the end of that frame.
  EXPECT_THAT(Calls(), ElementsAre("a update", "a disable", "a destroy"));
  EXPECT_FALSE(witness);
  EXPECT_THROW(witness->GetObject(), DestroyedObjectError);
  // An empty reference and one whose target was destroyed throw different errors.
  EXPECT_THROW(*Ref<Witness>(), InvalidOperationError);
}

TEST_F(SceneTest, ComponentAddedToAnInactiveObjectWakesAtOnce) {
  Object& object = scene.Create("a");
  object.SetActive(false);
  object.Add<Witness>();
  Frames();
  // Waking doesn't need an active object, but enabling, starting and updating do, and so the frame
  // adds nothing.
  EXPECT_THAT(Calls(), ElementsAre("a wake", "a added"));
  object.SetActive(true);
  EXPECT_THAT(Calls(), ElementsAre("a enable"));
}

TEST_F(SceneTest, ActivityReachesTheWholeTreeInsideTheCall) {
  Object& top = scene.Create("top");
  Object& left = scene.Create("left", &top);
  Object& right = scene.Create("right", &top);
  for (Object* object : {&top, &left, &right}) AddWitness(*object);
  right.SetActive(false);
  Calls();
  top.SetActive(false);
  // Children are disabled before their parent and enabled after it. The right one was off already
  // and isn't told again.
  EXPECT_THAT(Calls(), ElementsAre("left disable", "top disable"));
  // Under an inactive parent this only sets the object's own switch; the callback follows when the
  // parent is switched on.
  right.SetActive(true);
  EXPECT_TRUE(right.ActiveSelf());
  EXPECT_FALSE(right.ActiveInHierarchy());
  top.SetActive(true);
  EXPECT_THAT(Calls(), ElementsAre("top enable", "left enable", "right enable"));
}

TEST_F(SceneTest, CallbackThatTurnsTheChangeRoundLeavesAConsistentState) {
  Object& top = scene.Create("top");
  Object& child = scene.Create("child", &top);
  Witness* const above = AddWitness(top);
  AddWitness(child);
  top.SetActive(false);
  Calls();
  above->reactsTo = "enable";
  // Switches the object off while it is still being switched on. The child must then get neither
  // an enable nor a disable.
  above->reaction = [&] { top.SetActive(false); };
  top.SetActive(true);
  EXPECT_THAT(Calls(), ElementsAre("top enable", "top disable"));
  EXPECT_FALSE(child.ActiveInHierarchy());
}

TEST_F(SceneTest, DestructionTakesChildrenFirstAndKeepsAllUsableUntilItsEnd) {
  Object& top = scene.Create("top");
  Object& child = scene.Create("child", &top);
  Witness* const above = AddWitness(top);
  Ref<Witness> below = AddWitness(child);
  Object& other = scene.Create("other");
  AddWitness(other);
  bool usable = false;
  above->reactsTo = "destroy";
  above->reaction = [&] {
    // The child's destroy callback has run by now, yet the child must still be readable from that
    // of its parent.
    usable = below && below->GetObject().name == "child";
    other.Destroy();
  };
  child.Destroy();
  top.Destroy();
  top.SetActive(false);
  EXPECT_EQ(scene.Find("child"), nullptr);
  // Drops the disable calls that switching off the top has just caused, which is why none are
  // expected for these two in the frame.
  Calls();
  Frames();
  // The other object is only destroyed from within a destroy callback, and still goes in the same
  // frame.
  EXPECT_THAT(Calls(), ElementsAre("other start", "other update", "child destroy", "top destroy",
                                   "other disable", "other destroy"));
  EXPECT_TRUE(usable);
  EXPECT_TRUE(scene.Roots().empty());
}

TEST_F(SceneTest, LifetimeOfAComponentEndsWithIt) {
  Witness* const witness = AddWitness(scene.Create("a"));
  witness->lifetime.OnEnd([] { calls.push_back("end"); });
  witness->Destroy();
  Frames();
  // The lifetime ends after the destroy callback, so that callback can still use what is bound to
  // it. Only the component goes; its object stays.
  EXPECT_THAT(Calls(), ElementsAre("a start", "a update", "a disable", "a destroy", "end"));
  EXPECT_TRUE(scene.Find("a")->Components().empty());
}

TEST_F(SceneTest, WhatStartsInsideTheStartStepIsReadyForTheSameUpdate) {
  Object& object = scene.Create("a");
  Witness* const witness = AddWitness(object);
  witness->reactsTo = "start";
  // The new object is created in the middle of the start step. It must be started in that same
  // step, ahead of every update.
  witness->reaction = [&] { scene.Create("b").Add<Witness>(); };
  Frames();
  EXPECT_THAT(Calls(),
              ElementsAre("a start", "b wake", "b added", "b enable", "b start", "a update", "b update"));
}

TEST_F(SceneTest, ExceptionInACallbackIsLoggedAndTheNextOneRuns) {
  Witness* const first = AddWitness(scene.Create("a"));
  AddWitness(scene.Create("b"));
  first->reactsTo = "update";
  first->reaction = [] { throw std::runtime_error("broken"); };
  Frames();
  // The throwing update was noted before it threw, and the other object still gets its own.
  EXPECT_THAT(Calls(), ElementsAre("a start", "b start", "a update", "b update"));
  EXPECT_TRUE(TakeLog("broken"));
}

TEST_F(SceneTest, FindsObjectsAndComponents) {
  struct Plain : Component {};
  Object& root = scene.Create("root");
  // The name itself contains a slash, so a path can't simply be split at each slash to find the
  // child below.
  Object& hidden = scene.Create("Sounds/Collection", &root);
  Object& leaf = scene.Create("leaf", &hidden);
  auto* const onRoot = root.Add<Witness>();
  auto* const onLeaf = leaf.Add<Witness>();
  leaf.tag = "Sections";

  EXPECT_EQ(scene.Find("Sounds/Collection"), &hidden);
  EXPECT_EQ(scene.FindWithTag("Sections"), &leaf);
  hidden.SetActive(false);
  // A search of the scene passes over inactive objects, while a search by path from an object, as
  // below, still finds them.
  EXPECT_EQ(scene.Find("Sounds/Collection"), nullptr);
  EXPECT_EQ(scene.FindWithTag("Sections"), nullptr);

  EXPECT_EQ(root.Find("Sounds/Collection/leaf"), &leaf);
  EXPECT_EQ(root.Find("Sounds/Collection/leaf/"), nullptr);
  EXPECT_EQ(root.Get<Plain>(), nullptr);
  EXPECT_EQ(hidden.GetInParents<Witness>(), onRoot);
  // Without the flag, components below an inactive object don't count, even if it is where the
  // search begins.
  EXPECT_EQ(hidden.GetInChildren<Component>(), nullptr);
  EXPECT_EQ(hidden.GetInChildren<Component>(true), onLeaf);
  EXPECT_THAT(root.GetAllInChildren<Witness>(true), ElementsAre(onRoot, onLeaf));
  EXPECT_EQ(scene.FindFirst<Witness>(), onRoot);
}

TEST_F(SceneTest, TreeCanBeRebuilt) {
  Object& top = scene.Create("top");
  Object& one = scene.Create("one", &top);
  Object& two = scene.Create("two", &top);
  Object& three = scene.Create("three", &top);
  three.SetSiblingIndex(0);
  // An index past the end means the last place, which gives three, two, one.
  one.SetSiblingIndex(99);
  EXPECT_THAT(top.Children(), ElementsAre(&three, &two, &one));
  // An object can't be put below its own child, as that would close a ring. The tree stays as it
  // was.
  EXPECT_THROW(top.SetParent(&two), InvalidOperationError);
  two.SetParent(&one);
  top.SetActive(false);
  EXPECT_FALSE(two.ActiveInHierarchy());
  // Activity follows the new place at once: off below the inactive top, on again as a root.
  two.SetParent(nullptr);
  EXPECT_TRUE(two.ActiveInHierarchy());
  EXPECT_THAT(scene.Roots(), ElementsAre(&top, &two));
}

TEST_F(SceneTest, PauseReachesActiveComponents) {
  struct Sleeper : Component {
    void OnPause(bool paused) override { calls.push_back(paused ? "pause" : "resume"); }
  };
  scene.Create("a").Add<Sleeper>();
  Object& off = scene.Create("b");
  off.Add<Sleeper>();
  off.SetActive(false);
  runtime.SetPaused(true);
  // The state doesn't change here, so no second call may follow. The inactive object hears of
  // neither the pause nor its end.
  runtime.SetPaused(true);
  runtime.SetPaused(false);
  EXPECT_THAT(Calls(), ElementsAre("pause", "resume"));
}
