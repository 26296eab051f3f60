/*
 * Drives the keyboard focus through small screens and checks which object is selected and which
 * clicks arrive. A test places named objects, presses keys and reads the path back as a string of
 * names, either from Tab() or from `clicks`, to which the handlers append. The rectangles matter:
 * they decide the reading order, what is covered and which neighbour an arrow finds, and y grows
 * upwards. After a page is opened, hidden or destroyed, Frames() usually lets the focus catch up
 * before it is checked.
 */
#include "engine/render/Backdrop.h"
#include "engine/render/Label.h"
#include "engine/render/Surface.h"
#include "engine/render/Theme.h"
#include "engine/ui/Button.h"
#include "engine/ui/Clip.h"
#include "engine/ui/FocusRing.h"
#include "engine/ui/InputField.h"
#include "engine/ui/KeyMarks.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/InputWidgets.h"
#include "framework/ui/UIHelper.h"
#include "tests/support/UiTest.h"

namespace {

class FocusTest : public UiTest {
 protected:
  static constexpr Rect All{0, 0, 1920, 1440};
  std::string clicks;

  FocusTest() { canvas.Add<Qel::UI::EventSystemTabHandler>(); }

  // The names that the selection passes.
  std::string Tab(int times, bool shift = false) {
    std::string names;
    while (times-- > 0) {
      keyboard.Press({Key::Tab, shift});
      // A dash stands for no selection, so a press that finds nothing still leaves its mark in the
      // result.
      names += focus.Selected() ? focus.Selected()->name : "-";
    }
    return names;
  }
  template <class... Components>
  Object& Clickable(std::string name, Rect place) {
    Object& object = Make<Components...>(name, place);
    // The handler keeps its own copy of the name, because the parameter is gone when the click
    // comes.
    UIHelper::DetectClick(object, {runtime.lifetime, [this, name] { clicks += name; }});
    return object;
  }
};

TEST_F(FocusTest, TabGoesRoundWhatCouldBeClicked) {
  auto& field = *Make<Graphic, InputField>("a", {0, 300, 400, 100}).Get<InputField>();
  auto& actsAtOnce = *Make<Graphic, Button>("b", {0, 100, 200, 100}).Get<Button>();
  // It has no Button: a click handler alone is enough to make it a stop for Tab.
  Clickable<Graphic>("c", {200, 100, 200, 100});
  Make<Graphic, Button>("disabled", {0, 500, 200, 100}).Get<Button>()->SetInteractable(false);
  // It begins above the 1440 units of All, so it is out of sight and Tab leaves it out.
  Make<Graphic, Button>("outside", {0, 1500, 200, 100});
  Make<Graphic, Button>("covered", {0, 700, 200, 100});
  // Same rectangle as "covered" and made after it, so it lies on top and takes that button out of
  // the round.
  Make<Graphic>("cover", {0, 700, 200, 100});
  EXPECT_EQ(Tab(4), "abca");
  keyboard.Write("x");
  EXPECT_EQ(field.Text(), "x");
  field.Submitted.AddListener(runtime.lifetime, [this](const auto&) { clicks += "a"; });
  // The field has the focus here, and Space belongs to its text. If it submitted the field,
  // `clicks` would begin with "a" below.
  keyboard.ReleaseSpace();
  EXPECT_EQ(Tab(4, true), "cbac");
  keyboard.ReleaseSpace();
  EXPECT_EQ(clicks, "c");
  // This listener waits for the press rather than the click, and Return must reach it as well.
  UIHelper::DetectPressDown(actsAtOnce, {runtime.lifetime, [this] { clicks += "b"; }});
  Tab(1, true);
  keyboard.Press({Key::Return});
  EXPECT_EQ(clicks, "cb");
  // The button loses its use but not its place in the round: Tab goes on from "b" to "c" instead
  // of starting again at "a".
  actsAtOnce.SetInteractable(false);
  EXPECT_EQ(Tab(1), "c");
}

TEST_F(FocusTest, ASpaceThatWasTypedPressesNothingAfterwards) {
  Make<Graphic, InputField>("a", {0, 300, 400, 100});
  Clickable<Graphic, Button>("b", {0, 100, 200, 100});
  Tab(1);
  keyboard.Write(" ");
  EXPECT_EQ(Tab(1), "b") << "before he lets go of the Space bar";
  // This release belongs to the Space that was typed in the field, although "b" has the focus by
  // now, so it is swallowed. The next one counts.
  keyboard.ReleaseSpace();
  EXPECT_EQ(clicks, "");
  keyboard.ReleaseSpace();
  EXPECT_EQ(clicks, "b");
}

TEST_F(FocusTest, AHitAreaWithASizeOfItsOwnGrowsWhereItStands) {
  Object& area = Make<>("area", {500, 500, 200, 100});
  area.Add<Qel::UI::HitArea>();
  // The rectangle spans 500 to 700 by 500 to 600. The two points lie 5 units outside opposite
  // corners, so the area has grown on all four sides without moving.
  EXPECT_EQ(hits.At({495, 495}).object, &area);
  EXPECT_EQ(hits.At({705, 605}).object, &area);
}

TEST_F(FocusTest, APopupTakesTheKeysAndGivesThemBack) {
  const auto& ring = *Make<Canvas, FocusRing>("ring", All).Get<FocusRing>();
  Clickable<Graphic, Button>("a", {0, 0, 200, 100});
  Clickable<Graphic, Button>("b", {200, 0, 200, 100});
  EXPECT_EQ(Tab(2), "ab");
  Frames();
  EXPECT_TRUE(ring.IsShown());

  Object& backdrop = Clickable<Backdrop>("x", All);
  Object& ok = Clickable<Graphic, Button>("y", {500, 500, 200, 100});
  Object& no = Clickable<Graphic, Button>("n", {800, 500, 200, 100});
  keyboard.Press({Key::Return});
  EXPECT_EQ(clicks, "") << "a question isn't answered blindly";
  Frames();
  EXPECT_TRUE(ring.IsShown());
  keyboard.Press({Key::Escape});
  EXPECT_EQ(clicks, "x");
  // The first Tab lands on "n", so the focus was on "y" already. It then goes round inside the
  // popup and never reaches "a" or "b" below.
  EXPECT_EQ(Tab(3), "nyn");
  // The focus stays on a button that is greyed out under it. In the second round "y", grey until
  // then, works again while "n" goes grey, and the focus must still be on "n". The loop leaves "n"
  // greyed, which is why it is enabled afterwards.
  for (Object* greyed : {&ok, &no}) {
    focus.GoTo(*greyed);
    for (Object* one : {&ok, &no}) one->Get<Button>()->SetInteractable(one != greyed);
    Frames();
    EXPECT_EQ(focus.Selected(), greyed) << "it doesn't jump to a button that works again";
  }
  no.Get<Button>()->SetInteractable(true);

  for (Object* part : {&backdrop, &ok, &no}) part->SetActive(false);
  Frames();
  EXPECT_TRUE(ring.IsShown()) << "at once, where it was";
  // The focus was on "b" before the popup. It has come back there, so the next Tab wraps round to
  // "a".
  EXPECT_EQ(Tab(2), "ab");
  Click({50, 50});
  for (const Key key : {Key::Escape, Key::V}) keyboard.Press({key});
  Frames();
  EXPECT_FALSE(ring.IsShown()) << "Escape and letters are for players with a mouse, too";
}

TEST_F(FocusTest, WhatOpensWhileThePlayerUsesTheKeysShowsWhatReturnWouldDo) {
  // Time matters in this test: a page that is 1 frame old still lets the focus move on to the main
  // button, while one that is 60 frames old keeps it where it is.
  guard.reactionTime = PressGuard::UsualReactionTime;
  const Style plain, primary{.takesReturn = true}, deliberate{.takesFocus = false};
  // Opens a page with buttons side by side, at x 300, 600 and so on, tells where the focus begins,
  // and clears the screen for the next call. With a pause, frames run after each button, so the
  // second one joins a page on which the first may have the focus already.
  const auto open = [&](std::initializer_list<std::pair<const char*, const Style*>> buttons, int pause = 0) {
    Object& page = Make<Backdrop>("page", All);
    for (float x = 0; const auto& [name, style] : buttons) {
      Make<Surface, Label, Button>(name, {x += 300, 500, 200, 100}, page).Get<Surface>()->SetStyle(style);
      if (pause > 0) Frames(pause);
    }
    Frames();
    const std::string begins = focus.Selected() ? focus.Selected()->name : "-";
    page.Destroy();
    Frames();
    return begins;
  };
  EXPECT_EQ(open({{"a", &plain}}), "-") << "he uses the pointer";
  // There is no button left to select. The key press alone tells that the player has changed from
  // the pointer to the keys, and from here on pages begin with a focus.
  Tab(1);
  EXPECT_EQ(open({{"a", &plain}, {"b", &primary}}), "b");
  EXPECT_EQ(open({{"a", &plain}, {"b", &primary}}, 1), "b") << "it comes into view a moment later";
  EXPECT_EQ(open({{"a", &plain}, {"b", &primary}}, 60), "a") << "Return may be under way";
  // A button whose style refuses the focus is passed over even if it comes first, and a page that
  // has no other begins without a focus.
  EXPECT_EQ(open({{"yes", &deliberate}, {"no", &plain}}), "no");
  EXPECT_EQ(open({{"buy", &deliberate}}), "-");
}

TEST_F(FocusTest, ADialogThatOpensAgainDoesNotBeginOnTheDangerousButtonOnWhichItWasLeft) {
  static const Style plain, deliberate{.takesFocus = false};  // the scene outlives the test
  Make<Graphic>("home", All);  // without a layer below, nothing would remember the dialog
  Make<Backdrop>("page", All);
  Make<Graphic, Button>("row", {0, 0, 200, 100});
  Tab(1);
  Object& profile = Make<Backdrop>("profile", All);
  Make<Surface, Label, Button>("close", {0, 500, 200, 100}, profile).Get<Surface>()->SetStyle(&plain);
  Make<Surface, Label, Button>("end", {300, 500, 200, 100}, profile).Get<Surface>()->SetStyle(&deliberate);
  std::string way;
  for (const bool isOpen : {true, false, true}) {
    profile.SetActive(isOpen);
    Frames();
    way += focus.Selected()->name + " ";
    // Leaves the dialog on the button that must not get the focus by itself. The next round closes
    // it in this state, and the last one shows that it begins on "close" again.
    if (isOpen) focus.GoTo(*scene.Find("end"));
  }
  EXPECT_EQ(way, "close row close ");
}

TEST_F(FocusTest, TheFocusWaitsElsewhereUntilWhatItIsMeantForCanBeUsed) {
  Tab(1);
  for (const bool hasMoved : {false, true}) {
    Object& page = Make<Backdrop>("page", All);
    Make<Graphic, Button>("mute", {0, 500, 200, 100}, page);
    Make<Graphic, Button>("flag", {300, 500, 200, 100}, page);
    Object& card = Make<Graphic, Button>("card", {600, 500, 200, 100}, page);
    card.Get<Button>()->SetInteractable(false);
    // The wish is kept while "card" can't be used, and "mute" has the focus meanwhile. Once "card"
    // works, the focus goes there, unless the player has moved it himself: in the second round Tab
    // has led to "flag", and there it stays.
    focus.Lead(card);
    Frames();
    EXPECT_EQ(focus.Selected()->name, "mute");
    if (hasMoved) Tab(1);
    card.Get<Button>()->SetInteractable(true);
    Frames();
    EXPECT_EQ(focus.Selected()->name, hasMoved ? "flag" : "card");
    page.Destroy();
    Frames();
  }
}

TEST_F(FocusTest, TheKeyThatClosesAPackBuysNoOther) {
  Clickable<Graphic, Button>("a", {0, 0, 200, 100});
  Clickable<Graphic, Button, SpendsCoins>("price", {300, 0, 200, 100});
  Tab(2);
  Object& pack = Make<Backdrop>("pack", All);
  Make<Graphic, Button>("continue", {0, 300, 200, 100}, pack);
  Frames();
  EXPECT_EQ(focus.Selected()->name, "continue");
  // The focus was on "price" when the pack opened, but a button that spends coins doesn't get it
  // back. It goes to "a" beside it, where all three presses of Return land.
  pack.Destroy();
  Frames(60);
  for (int press = 0; press < 3; ++press) keyboard.Press({Key::Return});
  EXPECT_EQ(clicks, "aaa") << "the neighbour of what he has bought";
  keyboard.Press({Key::Right});
  EXPECT_EQ(focus.Selected()->name, "price") << "one arrow leads back";
  Click({350, 50});
  EXPECT_EQ(clicks, "aaaprice");
  keyboard.Press({Key::Return});
  EXPECT_EQ(clicks, "aaaprice") << "nor does Return after a click";
}

TEST_F(FocusTest, KeysReachWhatLiesFarAsideAndThePageButtons) {
  Make<Graphic, Button, BackKey>("back", {0, 1300, 100, 100});
  Object& tile = Make<Graphic, Button>("tile", {1000, 600, 800, 300});
  Make<Graphic, Button>("small", {1600, 700, 100, 100});
  Make<Graphic, Button>("corner", {0, 300, 100, 100});
  // By its height "back" would be read first, yet Tab begins with "tile".
  EXPECT_EQ(Tab(1), "tile") << "nobody opens a page to leave it at once";
  // An arrow has to find a button that lies inside the tile's own rectangle, and also one below it
  // that ends 900 units to the left of the tile.
  for (const auto& [key, name] : {std::pair{Key::Right, "small"}, {Key::Down, "corner"}}) {
    focus.GoTo(tile);
    keyboard.Press({key});
    EXPECT_EQ(focus.Selected()->name, name);
  }
  Clickable<Graphic, Button, RightKey>("n", {900, 0, 100, 100});
  // The focus is on "corner", but PageDown presses the button that carries RightKey.
  keyboard.Press({Key::PageDown});
  EXPECT_EQ(clicks, "n");
}

TEST_F(FocusTest, RowsComeAsOneReadsAndAreScrolledIntoView) {
  Object& view = Make<Graphic, Clip, ScrollView>("view", {0, 0, 400, 300});
  Object& content = Make("content", {0, -700, 400, 1000}, view);
  view.Get<ScrollView>()->SetContent(&content);
  Object& last = Make<Graphic, Button>("b", {0, 0, 400, 100}, content);
  // It starts 50 units higher than "a", but both end at 1000, so they make one row and are read
  // from left to right. The order in which the buttons were made doesn't count.
  Make<Graphic, Button>("i", {350, 950, 50, 50}, content);
  Make<Graphic, Button>("a", {0, 900, 350, 100}, content);
  EXPECT_EQ(Tab(3), "aib");
  // At first only the upper 300 of the 1000 units are in view. Tab has scrolled "b" from the very
  // bottom into sight, and Up scrolls back, after which the same point hits nothing but the view.
  EXPECT_EQ(hits.At({50, 50}).object, &last);
  keyboard.Press({Key::Up});
  EXPECT_EQ(hits.At({50, 50}).object, &view);
}

TEST_F(FocusTest, ReturnPressesTheOneMainButtonWhileNothingHasTheFocus) {
  const Style style{.takesReturn = true};
  const auto addMain = [&](const char* name, float x) {
    Clickable<Surface, Label, Button>(name, {x, 500, 200, 100}).Get<Surface>()->SetStyle(&style);
  };
  Clickable<Graphic, Button>("a", {0, 0, 200, 100});
  addMain("m", 0);
  keyboard.ReleaseSpace();
  EXPECT_EQ(clicks, "") << "he may be typing beside a field";
  keyboard.Press({Key::Return});
  EXPECT_EQ(clicks, "m");
  Tab(1);
  keyboard.Press({Key::Return});
  EXPECT_EQ(clicks, "ma");
  Button& used = *focus.Selected()->Get<Button>();
  // The greyed button keeps the focus, so Return has a target that ignores it and doesn't fall
  // through to the main button "m".
  used.SetInteractable(false);
  keyboard.Press({Key::Return});
  EXPECT_EQ(clicks, "ma") << "one press too many";
  used.SetInteractable(true);
  // With the focus still on "a", Return would press that button and say nothing about the choice
  // between two main ones.
  focus.Select(nullptr);
  addMain("n", 500);
  keyboard.Press({Key::Return});
  EXPECT_EQ(clicks, "ma") << "which of the two?";
}

TEST_F(FocusTest, EscapeClosesWhatIsOpenBeforeItLeadsBack) {
  Object& inner = Clickable<Graphic, Button, EscapeKey>("i", {400, 0, 100, 100});
  Object& cross = Clickable<Graphic, Button, EscapeKey>("x", {0, 0, 100, 100});
  cross.Get<EscapeKey>()->ComesLast = true;
  Clickable<Graphic, Button, BackKey>("b", {200, 0, 100, 100});
  // Each Escape presses one button, which is then hidden so that the next press finds the next in
  // line: "i", then "x" because it comes last of those with EscapeKey, and finally "b" with
  // BackKey.
  for (Object* open : {&inner, &cross}) {
    keyboard.Press({Key::Escape});
    open->SetActive(false);
  }
  keyboard.Press({Key::Escape});
  EXPECT_EQ(clicks, "ixb");
}

TEST_F(FocusTest, ArrowsMoveTheFocusAndTheCrossComesLast) {
  // Its place at the top would make it the first stop, but ComesLast puts it behind "c".
  Make<Graphic, Button, EscapeKey>("x", {1000, 1000, 100, 100}).Get<EscapeKey>()->ComesLast = true;
  Make<Graphic, Button>("a", {0, 800, 900, 100});
  Make<Graphic, Button>("b", {0, 600, 900, 100});
  Make<Graphic, InputField>("c", {0, 400, 900, 100});
  EXPECT_EQ(Tab(4), "abcx");
  std::string way;
  // The way starts on "x". Left stays on the field, hence the second "c", whereas Up leaves it.
  // Right finds "x" from "a" because it is only 100 units further right and 100 higher.
  for (const Key key : {Key::Down, Key::Down, Key::Down, Key::Left, Key::Up, Key::Up, Key::Right}) {
    keyboard.Press({key});
    way += focus.Selected()->name;
  }
  EXPECT_EQ(way, "abccbax") << "the field keeps the arrows that move in it";
}

TEST_F(FocusTest, AnArrowDoesNotJumpToAFarCorner) {
  Make<Graphic, Button>("x", {1000, 700, 100, 100});
  Make<Graphic, Button>("a", {300, 0, 300, 100});
  focus.GoTo(*scene.Find("a"));
  // "x" is 400 units further right but 600 higher, so it lies more above than beside, and the
  // focus stays.
  keyboard.Press({Key::Right});
  EXPECT_EQ(focus.Selected()->name, "a");
}

TEST_F(FocusTest, ArrowsGoAlongARowOfCardsAndThenTurnThePage) {
  Clickable<Graphic, Button, LeftKey>("<", {0, 0, 100, 100});
  Clickable<Graphic, Button, RightKey>(">", {1000, 0, 100, 100});
  for (const char* card : {"a", "b"})
    Clickable<Graphic, Button>(card, {*card == 'a' ? 0.f : 500.f, 500, 400, 300});
  // The picture is higher than the cards, but Tab goes from ">" to "a" without stopping at it.
  Clickable<Graphic, Button, PointerOnly>("picture", {0, 1000, 400, 300});
  keyboard.Press({Key::Right});
  EXPECT_EQ(clicks, ">");
  EXPECT_EQ(Tab(3), "<>a");
  // From "a", Right goes to "b". Right again finds no further card and presses ">". Left returns
  // to "a", and Left from there presses "<".
  for (const Key key : {Key::Right, Key::Right, Key::Left, Key::Left}) keyboard.Press({key});
  EXPECT_EQ(clicks, ">><");
  EXPECT_EQ(focus.Selected()->name, "a");
}

TEST_F(FocusTest, AfterAChoiceInAListTheKeysGoOnAtItsField) {
  for (const char* field : {"a", "b", "c"})
    Clickable<Graphic, Button>(field, {300.f * (*field - 'a'), 0, 200, 100});
  EXPECT_EQ(Tab(2), "ab");
  Object& list = Make<Graphic, Clip, ScrollView>("list", All);
  Object& rows = Make("rows", {0, -1000, 1920, 2440}, list);
  list.Get<ScrollView>()->SetContent(&rows);
  // The rows are shifted down by 1000, which puts this one at 1300 on the screen, within view.
  Make<Graphic, Button>("row", {0, 2300, 400, 100}, rows);
  keyboard.Press({Key::Down});
  ASSERT_EQ(focus.Selected()->name, "row");
  list.Destroy();
  Frames();
  // The first Tab returns to "b", where the focus was before the list opened, and only the second
  // goes on to "c".
  EXPECT_EQ(Tab(2), "bc");
}

TEST_F(FocusTest, WhatHidesWithItsPopupLeavesTheFocusToItsNeighbour) {
  std::map<std::string, Object*> buttons;
  for (const char* name : {"a", "b", "c"})
    buttons[name] = &Clickable<Graphic, Button>(name, {300.f * (*name - 'a'), 0, 200, 100});
  EXPECT_EQ(Tab(3), "abc");
  Object& popup = Make<Backdrop>("popup", All);
  Make<Graphic, Button>("p", {0, 300, 200, 100}, popup);
  EXPECT_EQ(Tab(1), "p");
  // "c" had the focus before the popup and would get it back. As it is hidden by then, "b" beside
  // it takes over.
  buttons["c"]->SetActive(false);
  popup.Destroy();
  Frames();
  Frames();
  EXPECT_EQ(focus.Selected()->name, "b");
}

TEST_F(FocusTest, ALongTextIsReadWithTheKeysUntilALinkComesIntoView) {
  Object& view = Make<Graphic, Clip, ScrollView>("view", {0, 0, 400, 300});
  Object& text = Make("text", {0, -1700, 400, 2000}, view);
  const ScrollView& scroll = *view.Get<ScrollView>();
  view.Get<ScrollView>()->SetContent(&text);
  Make<Graphic, Button>("link", {0, 0, 400, 100}, text);
  Make<Graphic, Button>("back", {0, 1000, 100, 100});
  const auto press = [&](Key key) {
    keyboard.Press({key});
    return scroll.Position().y;
  };
  // The position runs from 1 at the top to 0 at the end.
  EXPECT_LT(press(Key::Down), 1);
  EXPECT_EQ(press(Key::Home), 1);
  EXPECT_EQ(press(Key::Up), 1);
  // PageDown moves by nine tenths of the view, 270 of 300 units, so 30 units of the old text stay
  // in sight. The text can be scrolled by 2000 - 300 = 1700.
  EXPECT_NEAR(press(Key::PageDown), 1 - 270.0f / 1700, 0.001);
  EXPECT_EQ(focus.Selected(), nullptr);
  EXPECT_EQ(press(Key::End), 0);
  // The link at the bottom of the text is in view now, so the arrow selects it instead of
  // scrolling.
  press(Key::Up);
  EXPECT_EQ(focus.Selected()->name, "link");
}

TEST_F(FocusTest, AKeyGoesToALinkFurtherDownRatherThanBackAndPressesItOnlyInView) {
  Make<Graphic, Button, BackKey>("back", {0, 1300, 100, 100});
  Object& view = Make<Graphic, Clip, ScrollView>("view", {0, 0, 400, 300});
  Object& text = Make("text", {0, -1700, 400, 2000}, view);
  view.Get<ScrollView>()->SetContent(&text);
  Object& link = Make<Graphic, Button>("link", {0, 0, 400, 100}, text);
  UIHelper::DetectClick(link, {runtime.lifetime, [this] { clicks += "l"; }});
  EXPECT_EQ(Tab(1), "link");
  // Scrolls to the top while the link far below keeps the focus. The first Return only brings it
  // back into view, and the second presses it.
  view.Get<ScrollView>()->SetPosition({0, 1});
  keyboard.Press({Key::Return});
  EXPECT_EQ(clicks, "") << "out of view";
  keyboard.Press({Key::Return});
  EXPECT_EQ(clicks, "l");
}

TEST_F(FocusTest, APageButtonThatIsCoveredForAMomentKeepsTheFocus) {
  Make<Graphic, Button, LeftKey>("<", {0, 0, 100, 100});
  Make<Graphic, Button, RightKey>(">", {1000, 0, 100, 100});
  Tab(2);
  // It hides ">" for two frames. The focus must not have passed to "<" in that time.
  Object& cover = Make<Graphic>("cover", {900, 0, 400, 200});
  Frames(2);
  cover.Destroy();
  Frames(2);
  EXPECT_EQ(focus.Selected()->name, ">");
}

TEST_F(FocusTest, TheFocusGoesAlongWhenKeysScrollAList) {
  Object& view = Make<Graphic, Clip, ScrollView>("view", {0, 0, 400, 300});
  Object& rows = Make("rows", {0, -700, 400, 1000}, view);
  view.Get<ScrollView>()->SetContent(&rows);
  for (int row = 0; row < 10; ++row)
    Make<Graphic, Button>(std::to_string(row), {0, 900 - 100.f * static_cast<float>(row), 400, 100}, rows);
  // A long list fills rows when they come into view.
  rows.Children()[9]->SetActive(false);
  view.Get<ScrollView>()->Moved.AddListener(runtime.lifetime, [&] { rows.Children()[9]->SetActive(true); });
  Frames();
  // Whatever Moved did during that frame, the last row has to be hidden before End is pressed. The
  // scrolling then brings it to life, and the focus must still find it.
  rows.Children()[9]->SetActive(false);
  focus.GoTo(*rows.Children()[1]);
  keyboard.Press({Key::End});
  EXPECT_EQ(focus.Selected()->name, "9");
  focus.LeaveToPointer(nullptr);
  keyboard.Press({Key::Down});
  EXPECT_TRUE(focus.Selected()) << "a list that begins at its end";
  keyboard.Press({Key::Home});
  EXPECT_EQ(focus.Selected()->name, "0");
  keyboard.Press({Key::PageDown});
  // The view shows 270 to 570 units from the top. Row 5 spans 500 to 600, so it counts although
  // its lowest 30 units are cut off, and the focus doesn't scroll on to show them.
  EXPECT_EQ(focus.Selected()->name, "5") << "the last in view";
  EXPECT_NEAR(view.Get<ScrollView>()->Position().y, 1 - 270.0f / 700, 0.001f) << "nothing is skipped";
}

}  // namespace
