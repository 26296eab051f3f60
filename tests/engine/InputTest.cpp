/*
 * Checks the path of input from a pointer or key to the component that handles it. Objects are
 * placed on a canvas or in the scene, Move, Press, Release and Click drive the pointer, and
 * witness components write what they hear into one shared list that Calls hands over. Frames
 * matters where a change has to be noticed without pointer movement. Advance lets time pass, on
 * which the guard against hasty presses depends.
 */
#include <gmock/gmock.h>

#include "engine/render/Camera.h"
#include "engine/render/Label.h"
#include "engine/render/Surface.h"
#include "engine/render/Theme.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Clip.h"
#include "engine/ui/KeyMarks.h"
#include "tests/support/UiTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> calls;
// Hands over the list and empties it, so each expectation covers the events since the last call.
std::vector<std::string> Calls() { return std::exchange(calls, {}); }

// Write down what they hear as "<object> <event>"; `reaction` runs inside the event that it is meant for.
struct Witness : Component {
  std::string reactsTo;
  std::function<void()> reaction;
  void Note(const std::string& event) {
    calls.push_back(GetObject().name + " " + event);
    // The reaction is taken out before it runs, so it runs once, and the temporary that holds it
    // lasts through the call even if the reaction destroys its owner.
    if (reaction && event == reactsTo) std::exchange(reaction, nullptr)();
  }
};
struct Hovered : Witness, IPointerEnter, IPointerExit {
  void OnPointerEnter(const PointerEvent&) override { Note("enter"); }
  void OnPointerExit(const PointerEvent&) override { Note("exit"); }
};
struct Pressed : Witness, IPointerDown, IPointerUp {
  void OnPointerDown(const PointerEvent&) override { Note("down"); }
  void OnPointerUp(const PointerEvent&) override { Note("up"); }
};
struct Clicked : Witness, IPointerClick {
  void OnPointerClick(const PointerEvent&) override { Note("click"); }
};
struct Dragged : Witness, IPointerDrag {
  void OnDragBegin(const PointerEvent&) override { Note("begin"); }
  // Logs the horizontal part of the movement, cut to a whole number; a purely vertical drag reads
  // 0.
  void OnDrag(const PointerEvent& event) override { Note("drag " + std::to_string(int(event.movement.x))); }
  void OnDragEnd(const PointerEvent&) override { Note("end"); }
};

}  // namespace

class InputTest : public UiTest {
 protected:
  InputTest() { calls.clear(); }
};

TEST_F(InputTest, PointerMeetsWhatLiesOnTop) {
  Object& back = Make<Graphic>("back", {0, 0, 400, 400});
  Object& child = Make<Graphic>("child", {0, 0, 100, 100}, back);
  Object& front = Make<Graphic>("front", {50, 50, 400, 400});
  EXPECT_EQ(hits.At({20, 20}).object, &child);
  EXPECT_EQ(hits.At({60, 60}).object, &front);
  EXPECT_EQ(hits.At({20, 200}).object, &back);
  EXPECT_EQ(hits.At({1000, 20}).object, nullptr);

  // Each of these uncovers what is behind, at once.
  front.Get<Graphic>()->SetCatchesHits(false);
  EXPECT_EQ(hits.At({60, 60}).object, &child);
  front.Get<Graphic>()->SetCatchesHits(true);
  front.Add<CanvasGroup>()->SetBlocksHits(false);
  EXPECT_EQ(hits.At({60, 60}).object, &child);
  front.Get<CanvasGroup>()->SetEnabled(false);
  EXPECT_EQ(hits.At({60, 60}).object, &front);
  // Puts back after front, and its child rises with it.
  back.SetSiblingIndex(1);
  EXPECT_EQ(hits.At({60, 60}).object, &child);
  child.Get<Graphic>()->SetEnabled(false);
  EXPECT_EQ(hits.At({60, 60}).object, &back);
  back.SetActive(false);
  EXPECT_EQ(hits.At({60, 60}).object, &front);
}

TEST_F(InputTest, ClipsCutHits) {
  Object& window = Make<Clip>("window", {100, 100, 100, 100});
  // Reaches from x 50 to 1050 on the canvas, of which the window lets through 100 to 200 and, once
  // widened, 100 to 400.
  Object& content = Make<Graphic>("content", {-50, -50, 1000, 100}, window);
  EXPECT_EQ(hits.At({150, 120}).object, &content);
  EXPECT_EQ(hits.At({90, 120}).object, nullptr);
  EXPECT_EQ(hits.At({250, 120}).object, nullptr);
  window.transform.SetWidth(300);
  EXPECT_EQ(hits.At({250, 120}).object, &content);
}

TEST_F(InputTest, ASlantedControlIsPressedWhereItIsSeen) {
  runtime.System<Theme>().slope = 0.2f;
  Style style;
  // With a slope of 0.2 an edge shifts by 40 over the height of 200. At y 190 the left button ends
  // at 198 and the right one begins at 218, so x 190 hits left; at y 10 they end at 162 and begin
  // at 182, so 165 hits neither.
  for (Look& look : style.looks) look.leftLeans = look.rightLeans = true;
  for (const float x : {0, 180}) {  // their upright rectangles overlap, as in every row of slanted buttons
    Object& button = Make<Surface, Label, Button>(x == 0 ? "left" : "right", {x, 0, 200, 200});
    button.Get<Surface>()->SetStyle(&style);
    // Fills the upright rectangle, so the slant of the button has to cut its child too. The hit is
    // this icon, and its parent gives the name.
    Make<Graphic>("icon", {0, 0, 200, 200}, button);
  }
  for (const auto& [point, name] : {std::pair{Vector2{190, 190}, "left"},
                                    {{195, 10}, "right"},
                                    {{225, 190}, "right"},
                                    {{165, 10}, "-"},
                                    {{375, 10}, "-"}}) {
    const Object* hit = hits.At(point).object;
    EXPECT_EQ(hit ? hit->Parent()->name : "-", name) << point.x << " " << point.y;
  }
}

TEST_F(InputTest, CanvasesLieByTheirOrder) {
  Object& popup = Make<Canvas, Graphic>("popup", {0, 0, 100, 100});
  Object& screen = Make<Graphic>("screen", {0, 0, 100, 100});
  Object& other = MakeCanvas("other");
  Object& notice = Make<Graphic>("notice", {0, 0, 100, 100}, other);
  EXPECT_EQ(hits.At({5, 5}).object, &notice);
  // Lifts the screen over the other canvas. The popup is a canvas inside this one and needs an
  // order of its own to pass its later sibling.
  canvas.Get<Canvas>()->SetSortingOrder(1);
  EXPECT_EQ(hits.At({5, 5}).object, &screen);
  popup.Get<Canvas>()->SetSortingOrder(2);
  EXPECT_EQ(hits.At({5, 5}).object, &popup);
}

TEST_F(InputTest, EnterAndExitReachTheHitObjectAndAllAboveIt) {
  Object& list = Make<Graphic, Hovered>("list", {0, 0, 300, 100});
  Make<Graphic, Hovered>("a", {0, 0, 100, 100}, list);
  Object& b = Make<Graphic, Hovered>("b", {100, 0, 100, 100}, list);
  Move({50, 50});
  EXPECT_THAT(Calls(), ElementsAre("a enter", "list enter"));
  Press({60, 50});
  Move({150, 50});  // also during a press that began elsewhere
  // The list hears nothing, since the pointer went from one of its children to the other without
  // leaving it.
  EXPECT_THAT(Calls(), ElementsAre("a exit", "b enter"));
  Release({250, 50});
  EXPECT_THAT(Calls(), ElementsAre("b exit"));
  // A pointer at rest notices what comes, moves and goes below it.
  b.transform.SetAnchoredPosition({200, 0});
  Frames();
  EXPECT_THAT(Calls(), ElementsAre("b enter"));
  b.Destroy();
  Frames();
  // The destroyed object gets no exit, and the list stays entered until the pointer leaves.
  EXPECT_THAT(Calls(), IsEmpty());
  pointer.Leave();
  EXPECT_THAT(Calls(), ElementsAre("list exit"));
}

TEST_F(InputTest, EventsGoToTheNearestHandlerOfTheirKind) {
  Object& outer = Make<Graphic, Pressed, Clicked, Clicked>("outer", {0, 0, 200, 200});
  Object& inner = Make<Graphic, Pressed>("inner", {0, 0, 100, 100}, outer);
  Make<Graphic>("text", {0, 0, 50, 50}, inner);
  Click({10, 10});
  // Inner has no click handler, so the click climbs to outer and reaches both of its components.
  EXPECT_THAT(Calls(), ElementsAre("inner down", "inner up", "outer click", "outer click"));
  inner.Get<Pressed>()->SetEnabled(false);
  Click({10, 10});
  EXPECT_THAT(Calls(), ElementsAre("outer down", "outer up", "outer click", "outer click"));
}

TEST_F(InputTest, ClickNeedsPressAndReleaseOverTheSameHandler) {
  Make<Graphic, Pressed, Clicked>("a", {0, 0, 100, 100});
  Make<Graphic, Pressed, Clicked>("b", {100, 0, 100, 100});
  Press({50, 50});
  Release({150, 50});
  EXPECT_THAT(Calls(), ElementsAre("a down", "a up"));
  Press({50, 50});
  Move({150, 50});
  Release({60, 60});  // it has come back
  EXPECT_THAT(Calls(), ElementsAre("a down", "a up", "a click"));
}

TEST_F(InputTest, DragBeginsBeyondTheThresholdAndFollowsThePointerEverywhere) {
  Make<Graphic, Pressed, Clicked, Dragged>("card", {0, 0, 100, 100});
  Press({50, 50});
  Move({55, 50});
  EXPECT_THAT(Calls(), ElementsAre("card down"));
  Move({60, 50});
  Move({900, 50});
  // Five units are within the threshold, ten are not. Movement counts from the last event: 60 - 55
  // gives 5 and 900 - 60 gives 840.
  EXPECT_THAT(Calls(), ElementsAre("card begin", "card drag 5", "card drag 840"));
  Release({60, 60});  // its own drag doesn't take the click away
  EXPECT_THAT(Calls(), ElementsAre("card up", "card end", "card click"));
}

TEST_F(InputTest, DragOfAnotherObjectEndsThePress) {
  Object& list = Make<Graphic, Dragged>("list", {0, 0, 400, 400});
  Make<Graphic, Pressed, Clicked>("button", {0, 0, 100, 100}, list);
  Press({50, 50});
  Move({50, 70});
  // The nearest drag handler is the list, not the pressed button, so the button gets its up at
  // once and no click later. The 0 is the x part of a vertical move.
  EXPECT_THAT(Calls(), ElementsAre("button down", "button up", "list begin", "list drag 0"));
  Release({50, 70});
  EXPECT_THAT(Calls(), ElementsAre("list end"));
  // Above the distance of 20 moved below, so the press stays a click.
  pointer.dragThreshold = 40;
  Press({50, 50});
  Release({50, 70});
  EXPECT_THAT(Calls(), ElementsAre("button down", "button up", "button click"));
}

TEST_F(InputTest, CapturedEventsStopWithTheirObject) {
  Object& card = Make<Graphic, Pressed, Clicked, Dragged>("card", {0, 0, 100, 100});
  Press({50, 50});
  Move({70, 50});
  card.SetActive(false);
  Calls();
  Move({80, 50});
  Release({80, 50});
  EXPECT_THAT(Calls(), IsEmpty());
  card.SetActive(true);
  Press({50, 50});
  card.Destroy();
  Frames();
  Move({80, 50});
  Release({80, 50});
  EXPECT_THAT(Calls(), ElementsAre("card down"));
}

TEST_F(InputTest, HandlersMayChangeAnything) {
  Object& one = Make<Graphic, Pressed, Clicked, Clicked>("one", {0, 0, 100, 100});
  auto* first = one.Get<Clicked>();
  first->reactsTo = "click";
  first->reaction = [&] {
    one.Destroy();
    one.SetActive(false);
    // Thrown after the object is gone, to show that neither stops the second Clicked; the
    // exception ends up in the log.
    throw std::runtime_error("handler failed");
  };
  Click({50, 50});
  // All handlers on the object still get the event.
  EXPECT_THAT(Calls(), ElementsAre("one down", "one up", "one click", "one click"));
  EXPECT_TRUE(TakeLog("handler failed"));
  Click({50, 50});
  Frames();
  EXPECT_THAT(Calls(), IsEmpty());
}

TEST_F(InputTest, FullScreenElementBlocksFromTheMomentItIsActive) {
  Object& buy = Make<Graphic, Pressed, Clicked, Dragged>("buy", {0, 0, 100, 100});
  Object& blocker = Make<Graphic>("blocker", {0, 0, 1920, 1440});
  blocker.SetActive(false);
  auto* click = buy.Get<Clicked>();
  click->reactsTo = "click";
  click->reaction = [&] { blocker.SetActive(true); };
  Click({50, 50});
  Click({50, 50});  // the second tap of a double tap, in the same frame
  EXPECT_THAT(Calls(), ElementsAre("buy down", "buy up", "buy click"));

  // A press that began before ends there and doesn't become a click, even if the blocker goes in time.
  blocker.SetActive(false);
  Press({50, 50});
  blocker.SetActive(true);
  // The frame notices that the press is covered and ends it with an up; the later move of 40
  // therefore begins no drag.
  Frames();
  blocker.SetActive(false);
  Frames();
  Move({90, 50});
  Release({50, 50});
  EXPECT_THAT(Calls(), ElementsAre("buy down", "buy up"));
}

TEST_F(InputTest, APressCountsOnlyForWhatThePlayerCouldSee) {
  guard.reactionTime = PressGuard::UsualReactionTime;
  Make<Graphic, Button, Clicked>("old", {0, 0, 100, 100});
  Object& drawer = Make<Graphic, Dragged>("drawer", {0, 200, 100, 100});
  Advance(1);
  Click({50, 50});
  Object& dialog = Make<Graphic, Clicked>("new", {0, 0, 100, 100});
  // Waits, then presses by pointer and by key, so a refusal has to hold for both. It returns what
  // was logged since the last call, including clicks made before it.
  const auto press = [&](double wait) {
    Advance(wait);
    Click({50, 50});
    keyboard.Click(&dialog);
    return Calls();
  };
  // The one click comes from before the dialog; the presses 0.2 after its arrival are dropped.
  EXPECT_THAT(press(0.2), ElementsAre("old click")) << "the second half of a double click";
  EXPECT_EQ(focus.Selected()->name, "old") << "nor does it take the keys away";
  EXPECT_THAT(press(0.4), ElementsAre("new click"));
  // Counts as a new arrival, so 0.2 is too soon again.
  Graphic::Renew(dialog);
  EXPECT_THAT(press(0.2), IsEmpty());

  dialog.SetActive(false);
  EXPECT_THAT(press(0.2), IsEmpty()) << "nor does the pointer press what has lain under the dialog";
  // Same button, 30 to the right of where the pointer had rested; the move is what lets the press
  // count.
  Click({80, 50});
  EXPECT_THAT(Calls(), ElementsAre("old click")) << "unless it has moved there";

  // A request blocks input until its answer comes.
  Advance(1);
  Click({50, 50});
  Object& blocker = Make<Graphic>("blocker", {0, 0, 1920, 1440});
  Advance(0.1);
  blocker.SetActive(false);
  // The click comes from before the blocker; the second press, 0.2 after it, is dropped.
  EXPECT_THAT(press(0.1), ElementsAre("old click")) << "what is asked for twice by one hasty hand comes once";
  EXPECT_THAT(press(0.6), ElementsAre("old click"));
  blocker.SetActive(true);
  Advance(1);
  Click({80, 50});
  blocker.SetActive(false);
  Advance(0.3);
  Click({80, 50});
  EXPECT_THAT(Calls(), ElementsAre("old click"))
      << "what came too early elsewhere doesn't delay the next one";
  Advance(1);
  Click({500, 500});
  Click({80, 50});
  EXPECT_THAT(Calls(), ElementsAre("old click")) << "nor does a press that has met nothing";
  blocker.SetActive(true);
  Advance(1);
  Click({80, 50});
  // Two presses 0.2 apart meet the blocker, and the third follows after another 0.2, so it counts
  // as going on. The single press on the blocker before, with a wait of 0.3, delayed nothing.
  Advance(0.2);
  Click({80, 50});
  blocker.SetActive(false);
  EXPECT_THAT(press(0.2), IsEmpty()) << "but whoever goes on pressing has to pause";
  Advance(1);
  Click({500, 500});
  Click({500, 500});
  EXPECT_THAT(press(0.2), ElementsAre("old click")) << "not for two presses elsewhere";

  // Has just appeared under the pointer's next press, yet a drag that begins on it reaches the
  // drawer; 90 - 50 gives the 40.
  Make<Graphic, Clicked>("row", {0, 0, 100, 50}, drawer);
  Frames();
  Press({50, 220});
  Move({90, 220});
  Release({90, 220});
  EXPECT_THAT(Calls(), ElementsAre("drawer begin", "drawer drag 40", "drawer end"));
}

TEST_F(InputTest, WhoeverGoesOnPressingBuysNothingWhenTheFocusReturnsToAPrice) {
  guard.reactionTime = PressGuard::UsualReactionTime;
  Object& price = Make<Graphic, Button, SpendsCoins>("price", {0, 0, 100, 100});
  int bought = 0;
  price.Get<Button>()->Clicked.AddListener(runtime.lifetime, [&bought] { ++bought; });
  Advance(2);
  guard.RefuseNext(price);
  // The pauses add up to 2.6, more than the 2 that suffice below, so the wait runs from the last
  // press and not from RefuseNext.
  for (const double pause : {0.3, 0.7, 0.9, 0.7}) {
    Advance(pause);
    keyboard.Click(&price);
  }
  EXPECT_EQ(bought, 0);
  Advance(2);
  keyboard.Click(&price);
  EXPECT_EQ(bought, 1);

  // Each page comes with a request, and its input blocker.
  Object& forward = Make<Graphic, Button, RightKey>("forward", {200, 0, 100, 100});
  Object& blocker = Make<Graphic>("blocker", {0, 0, 1920, 1440});
  int pages = 0;
  forward.Get<Button>()->Clicked.AddListener(runtime.lifetime, [&pages] { ++pages; });
  Advance(1);
  // The button is uncovered just before each press and the presses are 0.3 apart, yet all seven
  // count, unlike those on the price.
  for (int press = 0; press < 7; ++press) {
    blocker.SetActive(false);
    keyboard.Click(&forward);
    blocker.SetActive(true);
    Advance(0.3);
  }
  EXPECT_EQ(pages, 7);
}

TEST_F(InputTest, BoxesInTheSceneAreMetBehindAllCanvases) {
  Object& eye = scene.Create("eye");
  eye.tag = Camera::MainTag;
  eye.transform.SetPosition({0, 0, -10});
  eye.Add<Camera>();
  const auto makeBox = [this](std::string name, Vector3 place) -> Object& {
    Object& box = scene.Create(std::move(name));
    box.transform.SetPosition(place);
    box.transform.SetLocalEulerAngles({0, 45, 0});
    box.Add<BoxCollider>();
    box.Add<Clicked>();
    return box;
  };
  makeBox("far", {0, 0, 5});
  Object& near = makeBox("near", {0, 0, 0});
  const Vector2 middle{960, 720};
  Click(middle);
  near.Get<BoxCollider>()->SetEnabled(false);
  Click(middle);
  EXPECT_EQ(hits.At({960, 1000}).object, nullptr);
  Make<Graphic, Clicked>("button", {900, 700, 100, 100});
  Click(middle);
  EXPECT_THAT(Calls(), ElementsAre("near click", "far click", "button click"));

  guard.reactionTime = PressGuard::UsualReactionTime;
  canvas.SetActive(false);
  Advance(1);
  Click(middle);
  Object& far = *scene.Find("far");
  far.Get<BoxCollider>()->SetEnabled(false);
  // The same 0.1 as with the canvas below: a box that returns takes the press at once, while one
  // uncovered by a closed canvas doesn't.
  Advance(0.1);
  far.Get<BoxCollider>()->SetEnabled(true);
  Click(middle);
  EXPECT_THAT(Calls(), ElementsAre("far click", "far click"))
      << "a card that was lifted can be grabbed again at once";
  canvas.SetActive(true);
  Advance(1);
  Click(middle);
  canvas.SetActive(false);
  Advance(0.1);
  Click(middle);
  EXPECT_THAT(Calls(), ElementsAre("button click"))
      << "nor does a second press go through what the first has closed";
}

TEST_F(InputTest, TouchIsThePointerWhileItIsPressed) {
  Move({30, 40});
  EXPECT_EQ(pointer.Now().position, (Vector2{30, 40}));
  EXPECT_EQ(pointer.Touch(), std::nullopt);
  Press({30, 40});
  Move({35, 40});
  EXPECT_EQ(pointer.Touch(), (Vector2{35, 40}));
  Release({35, 40});
  EXPECT_EQ(pointer.Touch(), std::nullopt);
}

TEST_F(InputTest, KeysGoToTheSelectedControlUnlessItIsCovered) {
  Object& first = Make<Graphic, Button>("first", {0, 300, 100, 100});
  Object& second = Make<Graphic, Button>("second", {0, 100, 100, 100});
  int clicks = 0;
  second.Get<Button>()->Clicked.AddListener(runtime.lifetime, [&] { ++clicks; });
  Click({50, 350});
  EXPECT_EQ(focus.Selected(), &first);
  second.Get<Button>()->Select();
  keyboard.Press({Key::Return});
  EXPECT_EQ(clicks, 1);
  EXPECT_TRUE(keyboard.WentDown(Key::Return));
  Frames();
  // A key counts as gone down during the frame of the press, and Frames ends that frame.
  EXPECT_FALSE(keyboard.WentDown(Key::Return));

  Object& blocker = Make<Graphic>("blocker", {0, 0, 1920, 1440});
  keyboard.Press({Key::Return});
  EXPECT_EQ(clicks, 1);
  Click({50, 50});  // beside all controls
  EXPECT_EQ(focus.Selected(), nullptr);
  blocker.SetActive(false);
  second.Get<Button>()->Select();
  // Deactivation clears the selection at once, without a frame in between.
  second.SetActive(false);
  EXPECT_EQ(focus.Selected(), nullptr);
}
