/*
 * Runs the interface helpers in a test scene with simulated pointer, keyboard and frames, then
 * looks at the callbacks and objects that result. The fixture's callbacks write into one list,
 * told, and Told hands that list over and empties it, so each check sees only what happened since
 * the one before. Many effects need frames to pass between an action and its check. The pool and
 * the paginator at the end need no scene.
 */
#include <gmock/gmock.h>

#include "base/Errors.h"
#include "engine/inject/Context.h"
#include "engine/render/Camera.h"
#include "engine/render/Icon.h"
#include "engine/render/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/SceneInput.h"
#include "engine/ui/ScrollView.h"
#include "framework/RegisterTypes.h"
#include "framework/pooling/Pool.h"
#include "framework/selectionpopup/EngineSelectionPopup.h"
#include "framework/spare/Paginator.h"
#include "framework/ui/ColorHelper.h"
#include "framework/ui/InputWidgets.h"
#include "framework/ui/PositionHelper.h"
#include "framework/ui/PrefabLoader.h"
#include "framework/ui/RichText.h"
#include "framework/ui/ScrollRectHelper.h"
#include "framework/ui/SelectBox.h"
#include "framework/ui/UIHelper.h"
#include "framework/ui/ViewHelper.h"
#include "framework/ui/tooltip/Ani.h"
#include "tests/support/UiTest.h"

using namespace Qel::UI;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Supplies the popup that a select box asks for through its interface.
struct TestContext : Context {
  void MapBindings() override {
    injector.Bind<Qel::SelectionPopup::ISelectionPopup>().To<Qel::SelectionPopup::EngineSelectionPopup>();
  }
};

}  // namespace

class UiKitTest : public UiTest {
 protected:
  static void SetUpTestSuite() {
    RegisterEngineTypes();
    RegisterFrameworkTypes();
  }
  std::vector<std::string> told;
  // The text is captured by copy because the callback outlives this call; it stays connected for
  // as long as the runtime's lifetime.
  Callback<> Tell(std::string what) {
    return {runtime.lifetime, [this, what] { told.push_back(what); }};
  }
  Callback<bool> TellState(std::string what) {
    return {runtime.lifetime, [this, what](bool on) { told.push_back(what + (on ? " on" : " off")); }};
  }
  std::vector<std::string> Told() { return std::exchange(told, {}); }
};

TEST_F(UiKitTest, ControlCallsOnceForEachWiring) {
  auto& button = *Make<Graphic, Button>("button", {0, 0, 100, 100}).Get<Button>();
  UIHelper::DetectClick(button, Tell("a"));
  UIHelper::DetectClick(button, Tell("a"));
  UIHelper::DetectClick(button.GetObject(), Tell("object"));
  UIHelper::DetectClick(button.GetObject(), Tell("object"));
  UIHelper::DetectPressDown(button, Tell("down"));
  Click({50, 50});
  // Wiring the same callback twice gives two calls, not one. The press is reported before the
  // click.
  EXPECT_THAT(Told(), ElementsAre("down", "a", "a", "object", "object"));
  button.SetInteractable(false);
  Click({50, 50});
  // A button that isn't interactable keeps back its own clicks only. Presses, and clicks wired to
  // its object, still arrive.
  EXPECT_THAT(Told(), ElementsAre("down", "object", "object"));
}

TEST_F(UiKitTest, PressAndHoldExploresAQuickTapActs) {
  Object& card = Make<Graphic>("card", {0, 0, 100, 100});
  Make<Graphic, Button>("beside", {100, 0, 100, 100});
  UIHelper::DetectExplore(card, TellState("explore"), Tell("act"));
  // Sixty days are 5184000 seconds, where neighbouring floats lie half a second apart, so a press
  // of a tenth could not be measured with them.
  Frame(60 * 24 * 60 * 60 + 0.2);  // also in a game that has been open for weeks, when a float is 0.2 s off
  // The slow frame falls between press and release. The tap must still count as quick, although
  // 0.4 seconds have gone by when the release is handled.
  for (const double slowFrame : {0.0, 0.3}) {
    Press({50, 50});
    Advance(0.1);
    Frame(slowFrame);
    Release({50, 50});
    EXPECT_THAT(Told(), ElementsAre("explore on", "explore off", "act"));
  }
  Press({50, 50});
  Advance(1);
  Release({50, 50});
  // Held for a full second, the press has only explored, so there is no "act".
  EXPECT_THAT(Told(), ElementsAre("explore on", "explore off"));
  // A press that began elsewhere starts exploring when it reaches the element, and stops there when it ends.
  Make<Graphic>("picture", {200, 0, 100, 100});
  Make<Graphic, ScrollView>("list", {300, 0, 100, 100});
  Make<Graphic, InputField>("field", {400, 0, 100, 100});
  // The elements made so far grow a second old before the guard gets its reaction time. Only "new"
  // has just appeared when the presses begin.
  Advance(1);
  guard.reactionTime = PressGuard::UsualReactionTime;
  Make<Graphic>("new", {500, 0, 100, 100});
  Frames();
  // The places are the middles of the neighbours: the button, the picture, the scroll view, the
  // input field, the new element, and an empty spot at 650. Presses that begin on the scroll view,
  // the field or the new element don't explore the card.
  for (const auto& [place, explores] :
       {std::pair{150, true}, {250, true}, {350, false}, {450, false}, {550, false}, {650, true}}) {
    Press({static_cast<float>(place), 50});
    Move({50, 50});
    Release({50, 50});
    // Two stands for "on" and "off"; a press that began elsewhere never acts.
    EXPECT_EQ(Told().size(), explores ? 2 : 0) << place;
  }
  Press({50, 50});
  // Switching the card off in the middle of a press ends the exploring without a release, and
  // without acting.
  card.SetActive(false);
  EXPECT_THAT(Told(), ElementsAre("explore on", "explore off"));
}

TEST_F(UiKitTest, TwoClicksInTimeAreADoubleClick) {
  auto& button = *Make<Graphic, Button>("button", {0, 0, 100, 100}).Get<Button>();
  UIHelper::DetectDoubleClick(button, Tell("double"));
  // The third click begins a new pair, the fourth is too late for it.
  for (const double pause : {1.0, 0.3, 0.2, 0.5}) {
    Advance(pause);
    Click({50, 50});
  }
  EXPECT_THAT(Told(), ElementsAre("double"));
  Advance(1);
  focus.Select(&button.GetObject());
  // Pressing Return twice on the selected button is a double click too. The second before it keeps
  // the last mouse click from pairing with the first key.
  for (int i = 0; i < 2; ++i) keyboard.Press({Key::Return});
  EXPECT_THAT(Told(), ElementsAre("double"));
}

TEST_F(UiKitTest, ChildrenComeAndGoInOrder) {
  Object& holder = Make("holder", {10, 10, 100, 100});
  holder.layer = 7;
  for (const char* name : {"a", "b", "c"}) Make(name, {5, 5, 10, 10}, holder);
  std::vector<std::string> names;
  // The children are visited from last to first, so the callback may detach the one it is given
  // without another being skipped.
  ViewHelper::ForEachChildTransform(holder.transform, [&](Transform& child) {
    names.push_back(child.GetObject().name);
    child.GetObject().SetParent(nullptr);
  });
  EXPECT_THAT(names, ElementsAre("c", "b", "a"));

  Object& child = *scene.Find("a");
  child.transform.SetLocalScale({2, 2, 2});
  // The new child loses its own position and scale and takes over the layer of its parent.
  ViewHelper::MakeChild(&holder, &child);
  EXPECT_EQ(child.transform.LocalPosition(), Vector3());
  EXPECT_EQ(child.transform.LocalScale(), (Vector3{1, 1, 1}));
  EXPECT_EQ(child.layer, 7);
  ViewHelper::EmptyTransform(holder.transform);
  // The child is switched off at once, but the holder is checked for being empty only after a
  // frame. The reference must not be used beyond that.
  EXPECT_FALSE(child.ActiveSelf());
  Frames();
  EXPECT_THAT(holder.Children(), IsEmpty());
}

TEST_F(UiKitTest, ColorsSurviveTheWayThroughTheirCode) {
  // Half of 255 is 127.5, which rounds up to 128, or 80 in hex.
  EXPECT_EQ(ColorHelper::EncodeAsHex({1, 0.5f, 0}), "FF8000");
  // Every byte value must come back unchanged from its float, which a conversion that cuts off
  // instead of rounding could miss.
  for (std::uint32_t grey = 0; grey < 256; ++grey) {
    const std::uint32_t code = grey << 16 | grey << 8 | grey;
    EXPECT_EQ(ColorHelper::Hex(ColorHelper::HexColor(code)), code);
  }
  // Spaces around the code and small letters are accepted; spaces inside, a prefix, a colour name
  // or nine digits are not.
  EXPECT_EQ(ColorHelper::DecodeFromHex(" 0000ff "), (Color{0, 0, 1}));
  for (const char* wrong : {"", "0x12", "12 34", "red", "123456789"})
    EXPECT_THROW(ColorHelper::DecodeFromHex(wrong), std::invalid_argument) << wrong;
}

TEST_F(UiKitTest, PlacesFollowPointerAndView) {
  Object& panel = Make("panel", {0, 0, 200, 100});
  Move({960, 9000});
  EXPECT_EQ(PositionHelper::MousePositionAsLocalPosition(panel.transform), (Vector2{100, 100}));
  panel.transform.SetAnchoredPosition({2.5f, -3.5f});
  PositionHelper::MakePixelPerfect(panel.transform);
  // 2.5 becomes 2 and -3.5 becomes -4. Rounding halves away from zero would give 3 and break this.
  EXPECT_EQ(panel.transform.AnchoredPosition(), (Vector2{2, -4}));

  Object& view = Make<Graphic, ScrollView>("view", {0, 0, 400, 100});
  Object& content = Make("content", {0, 0, 1000, 100}, view);
  Object& target = Make("target", {450, 0, 100, 100}, content);
  view.Get<ScrollView>()->SetContent(&content);
  // The middle of the target lies at 450 + 50 = 500. To centre it in a view 400 wide, the content
  // moves by 500 - 200 = 300, which is half of the 1000 - 400 = 600 it can scroll.
  EXPECT_FLOAT_EQ(ScrollRectHelper::NormalizeScrollCenter(*view.Get<ScrollView>(), target.transform,
                                                          ScrollRectHelper::Axis::Horizontal),
                  0.5f);
}

TEST_F(UiKitTest, TooltipPopsUpAndVanishes) {
  Object& bubble = Make("bubble", {0, 0, 10, 10});
  int hidden = 0;
  Tooltip::Ani ani(bubble, [&] { ++hidden; });
  EXPECT_FALSE(bubble.ActiveSelf());
  // Counts the ticks until the condition holds. It gives up after about a hundred, so an animation
  // that never ends fails the test instead of hanging it.
  const auto ticksUntil = [&](auto done) {
    for (int tick = 1;; ++tick) {
      Frames();
      ani.Tick();
      if (done() || tick > 100) return tick;
    }
  };
  ani.Show();
  // The bubble must have grown to full size first, or the ticks counted for hiding would start
  // from a smaller one.
  ticksUntil([&] { return bubble.transform.LocalScale().x == 1; });
  ani.Hide();
  EXPECT_EQ(ticksUntil([&] { return ani.Hidden; }), 14);
  EXPECT_FALSE(bubble.ActiveSelf());
  EXPECT_EQ(hidden, 1);
}

TEST_F(UiKitTest, APrefabLoaderCopiesItsBatchOnceAndMayEndWhileItLoads) {
  PrefabLoader loader(canvas);
  loader.Register<Graphic>("ObbCheck/Testling").Register<Graphic>("ObbCheck/Testling");
  // The batch can't be copied before its queue has loaded.
  EXPECT_THROW(loader.Instantiate(), InvalidOperationError);
  int finished = 0;
  loader.LoadQueue()->Play([&] { ++finished; });
  // This loader is gone at the end of the statement, while its queue is still to finish; its
  // callback must arrive all the same.
  PrefabLoader(canvas).Register<Graphic>("ObbCheck/Testling").LoadQueue()->Play([&] { ++finished; });
  Frames(5);
  EXPECT_EQ(finished, 2);
  EXPECT_EQ(loader.Instantiate().Count(), 2);
  // The first call used the batch up, so the second has nothing to copy. The canvas holds just
  // those two, as the short-lived loader never made its copy.
  EXPECT_TRUE(loader.Instantiate().IsEmpty());
  EXPECT_EQ(canvas.Children().size(), 2u);
}

TEST_F(UiKitTest, SelectBoxOffersItsEntries) {
  scene.Create("Root").Add<ContextRoot<TestContext>>();
  canvas.tag = "Sections";
  Frames();
  auto& box = *Open(R"(<SelectBox anchor="bottom left" size="400 100"/>)").Get<SelectBox>();
  Frames();
  const auto label = [&] { return box.GetObject().Get<Label>()->Text(); };
  box.ChangeSignal.AddListener(runtime.lifetime,
                               [this](const Value& value) { told.push_back(value.As<std::string>()); });
  Click({50, 50});  // nothing to offer yet
  const Value german = "de", english = "en";
  box.Init({{german, "Deutsch"}, {english, "English"}}, nullptr, "Language");
  EXPECT_EQ(label(), "");
  box.SetValue(german);
  box.SetValue(german);
  box.SetValue("fr");
  EXPECT_EQ(label(), "Deutsch");
  // One change is told: setting the same value again is silent, and "fr" is refused because it
  // isn't among the entries.
  EXPECT_THAT(Told(), ElementsAre("de"));

  auto& numbers = *Open(R"(<SelectBox size="1 1"/>)").Get<SelectBox>();
  Frames();
  // The listener is in place before Init, so a change told by Init would be counted as well.
  numbers.ChangeSignal.AddListener(runtime.lifetime,
                                   [this](const Value& value) { told.push_back(ToText(value)); });
  numbers.Init({{1, "One"}, {true, "Any"}}, 1, "Number");
  for (const Value& again : {Value(1), Value(true), Value(true)}) numbers.SetValue(again);
  EXPECT_EQ(Told().size(), 2u);

  // Opens the popup by a click on the box, finds the entry by its index and clicks its middle.
  // Entry 0 is Deutsch and must show an icon exactly while the box does. A failed ASSERT leaves
  // only this lambda, not the whole test.
  const auto choose = [&](const char* name) {
    Click({50, 50});
    Frames(2);
    Object* const entry = canvas.Find(std::string("SelectionPopupList/Popup/ItemWrapper/Content/") + name);
    ASSERT_TRUE(entry);
    const Object* const current = canvas.Find("SelectionPopupList/Popup/ItemWrapper/Content/0");
    EXPECT_EQ(current->GetInChildren<Icon>() != nullptr, label() == "Deutsch");
    const Transform& place = entry->transform;
    Click(WorldToScreen(place.ToWorld(place.LocalRect().Centre()), nullptr));
    Frames();
  };
  box.ResetTo("de");  // a text of its own
  choose("0");
  choose("1");
  EXPECT_EQ(label(), "English");
  choose("1");
  // Choosing the value that is already set tells nothing, so of the three choices only the first
  // change to English counts.
  EXPECT_THAT(Told(), ElementsAre("en"));
  box.ResetTo("fr");  // isn't offered
  choose("1");
  // The reset itself is silent, but it replaced English, so choosing English is a change again.
  EXPECT_THAT(Told(), ElementsAre("en"));
  EXPECT_FALSE(canvas.Find("SelectionPopupList"));
  Click({50, 50});
  Frames();
  Click({10, 1400});  // beside the popup
  Frames();
  EXPECT_FALSE(canvas.Find("SelectionPopupList"));
  EXPECT_THAT(Told(), IsEmpty());

  Click({50, 50});
  Frames();
  EXPECT_TRUE(canvas.Find("SelectionPopupList"));
  box.GetObject().Destroy();
  Frames(2);
  EXPECT_FALSE(canvas.Find("SelectionPopupList")) << "its screen may be left while the player chooses";
}

TEST_F(UiKitTest, LinksInTextsReactToThePointer) {
  EXPECT_EQ(RichTextLinkBuilder("terms", "Terms").WithUnderline().WithBold().ToString(),
            "<b><u><link=terms>Terms</link></u></b>");
  auto& label = *Make<Label>("label", {100, 100, 800, 100}).Get<Label>();
  label.SetText("read <link=terms>the terms</link> or <link=help>help</link>");
  auto& linked = *label.GetObject().Add<RichTextLinkedText>();
  linked.ClickSignal.AddListener(runtime.lifetime, [this](const std::string& id) { told.push_back(id); });
  Frames();
  // The middle of a link on the screen, and the colour that its first character has.
  const auto place = [&](int link) {
    const auto& clusters = label.Clusters();
    const Label::Link& span = label.Links()[link];
    // Corner 0 of the first cluster and corner 2 of the last are taken as opposite, so half their
    // sum is the middle. This holds while the link stays on one line.
    return WorldToScreen(
        label.GetTransform().ToWorld((clusters[span.firstCluster].corners[0] +
                                      clusters[span.firstCluster + span.clusterCount - 1].corners[2]) *
                                     0.5f),
        nullptr);
  };
  const auto colors = [&] {
    std::string text;
    for (const Label::Link& link : label.Links())
      text += label.Clusters()[link.firstCluster].paint.value_or(Color::White).Hex();
    return text;
  };
  Move(place(0));
  Frames();
  // The link under the pointer is black, the other one blue.
  EXPECT_EQ(colors(), "#000000#0000FF");
  Press(place(1));
  Frames();
  // The pressed link is red, and the one the pointer has left is blue again.
  EXPECT_EQ(colors(), "#0000FF#FF0000");
  Release(place(1));
  // This click meets no link, so only the release on the second one gives its id.
  Click({105, 105});
  EXPECT_THAT(Told(), ElementsAre("help"));
  label.SetText("<link=x>other</link>");
  // A new text and a new width both change the layout, and the link must have its colour again
  // after each.
  label.GetTransform().SetWidth(500);
  Frames();
  EXPECT_EQ(colors(), "#0000FF");
  label.GetTransform().SetWidth(90);
  Frames();
  EXPECT_EQ(colors(), "#0000FF");
}

TEST_F(UiKitTest, DragThresholdFollowsTheScreen) {
  Object& object = scene.Create("EventSystem");
  // A value other than the expected 10, so that the result can only come from the component.
  pointer.dragThreshold = 40;
  object.Add<SceneInput>();
  object.Add<EventSystemAdjustDragThreshold>();
  EXPECT_EQ(pointer.dragThreshold, 10);  // the density is unknown
}

TEST(PoolTest, GivesTheLastReturnedFirst) {
  struct Thing : Qel::Pooling::IPoolable {
    void Acquire() override { ++uses; }
    void Release() override { --uses; }
    int uses = 0;
  };
  List<std::shared_ptr<Thing>> cleaned;
  Qel::Pooling::Pool<Thing> pool([] { return std::make_shared<Thing>(); },
                                 [&](std::shared_ptr<Thing> thing) { cleaned.Add(thing); }, 2);
  const auto a = pool.Acquire(), b = pool.Acquire(), c = pool.Acquire();
  // c is returned twice, but the second time must not release it again, or its count would fall to
  // -1.
  for (const auto& thing : {a, b, c, c}) pool.Release(thing);
  EXPECT_EQ(c->uses, 0);
  EXPECT_EQ(pool.Acquire(), c);
  pool.Release(c);
  pool.ShrinkToMinimum();
  // Three things lie in the pool and the minimum is two, so one goes: c, the last returned.
  EXPECT_THAT(cleaned, ElementsAre(c));
  EXPECT_EQ(pool.CurrentPoolSize(), 2);
}

TEST(PaginatorTest, CutsIntoPages) {
  Qel::Pagination::Paginator<int> pages;
  pages.UpdatePages({1, 2, 3, 4, 5, 6, 7, 8, 9, 10}, 4, 99);
  // Ten items in pages of four make three pages, the last with 9 and 10. Page 99 is brought down
  // to 3, and going on from there stays at 3.
  EXPECT_THAT(pages.CurrentPage().Items, ElementsAre(9, 10));
  EXPECT_TRUE(pages.HasPreviousPage());
  pages.GoToNextPage();
  EXPECT_EQ(pages.CurrentPageNumber(), 3);
  pages.UpdatePages({}, 4, 0);
  EXPECT_THAT(pages.CurrentPage().Items, IsEmpty());
  // Without items there is still a page 1, which is empty, and the requested 0 is raised to it.
  EXPECT_EQ(pages.CurrentPageNumber(), 1);
}
