/*
 * Edits the player's emblem on the screen, by click and by key, and compares three places: the
 * editor's draft, the profile's header and what the server has stored. A colour is tried on the
 * draft at once, becomes part of it when accepted, and reaches the header only when the emblem is
 * saved. Other tests cover leaving with and without changes, refusals by the server and the
 * picker's choice of the nearest colour. The last one checks the field of colours by itself,
 * without a game.
 */
#include "core/tracking/Signals.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/ColorHelper.h"
#include "social/userinfo/views/EditEmblem.h"
#include "social/userinfo/views/UserInfoBoxView.h"
#include "tests/social/OwnProfileTest.h"

namespace {

using namespace UserInfo::Views;
using namespace ColorPicker;
using Core::Views::Emblem::EmblemLayerMapping;
using Qel::UI::ColorHelper;

class EmblemTest : public OwnProfileTest {
 protected:
  void Edit() { Do("click Profile", "click EditEmblem"); }
  // The colour as 0xRRGGBB. Part 0 is the rearmost image of the layer, which BackgroundColor1
  // sets, and part 1 belongs to BackgroundColor2.
  static unsigned ColorOf(const EmblemLayerMapping& layer, int part = 0) {
    return ColorHelper::Hex(layer.ImagesBackToFront[part]->GetColor());
  }
  auto& InEditor() { return *Find<EditEmblem::EditEmblemMapping>()->WorkInProgressEmblem; }
  auto& InHeader() { return *Find<UserInfoBoxMapping>()->Emblem; }
  // The option's name is on an object inside the row, so the way goes up to the row's mapping and
  // from there to its indicator.
  bool IsChosen(const char* option) {
    const Object& row = *Scene::Current().Find(option);
    return row.GetInParents<EditEmblem::EmblemOptionItemMapping>()->SelectionIndicator->ActiveSelf();
  }
  // Tiles are known by their original hue and not by the shade they are shown in, so 0x0000FF is
  // found even while the picker is at its darkest. The tile is renamed to be clickable by name.
  void Pick(unsigned hue) {
    for (ColorTileView* tile : All<ColorTileView>())
      if (ColorHelper::Hex(tile->originalTileColor) == hue) tile->GetObject().name = "Wanted";
    Do("click Wanted");
  }
};

TEST_F(EmblemTest, WhatIsSavedStandsInTheHeaderAlsoAfterARestart) {
  int saves = 0;
  Lifetime listening;
  Get<Tracking::Signals::EventSignals>()->EmblemSave.AddListener(listening, [&] { ++saves; });
  Edit();
  // The lion is locked: a click tells how to earn it and leaves the fox chosen.
  Do("click icon_fox", "click icon_lion");
  EXPECT_TRUE(IsChosen("icon_fox"));
  EXPECT_TRUE(Shows("Win 10 matches"));
  Do("click icon_ball");
  EXPECT_FALSE(IsChosen("icon_fox"));
  // The ball has no colour of its own to choose, so its swatch goes away.
  EXPECT_FALSE(Sees("IconColor1"));

  Do("click BackgroundColor2");
  Pick(0x0000FF);
  EXPECT_EQ(ColorOf(*InEditor().LayerBackground, 1), 0x0000FFu);
  // The draft has changed, the header must not have.
  EXPECT_NE(ColorOf(*InHeader().LayerBackground, 1), 0x0000FFu);
  Do("click AcceptColor", "click SaveEmblem");
  EXPECT_EQ(Place(), Profile);
  EXPECT_EQ(saves, 1);
  EXPECT_EQ(ColorOf(*InHeader().LayerBackground, 1), 0x0000FFu);

  // Starts the game again, so the header can only show what the server has kept.
  Start();
  EXPECT_EQ(ColorOf(*InHeader().LayerBackground, 1), 0x0000FFu);
  EXPECT_TRUE(InHeader().LayerIcon->ImagesBackToFront[0]->GetObject().ActiveSelf())
      << "the picture has loaded";
}

TEST_F(EmblemTest, OnlyWhoHasChangedSomethingIsAskedBeforeHeLeaves) {
  Edit();
  const unsigned stored = ColorOf(*InEditor().LayerBackground);
  // A declined colour leaves the draft as it was, so Cancel leaves without a question.
  Do("click BackgroundColor1", "click Black", "click DeclineColor", "click CancelEmblem");
  EXPECT_EQ(Place(), Profile);

  // Black is accepted here, but choosing another background brings that one's stored colours, and
  // nothing of the change is left.
  Do("click EditEmblem", "click BackgroundColor1", "click Black", "click AcceptColor", "click BackgroundTab",
     "click background_stripes", "click Back");
  EXPECT_EQ(Place(), Profile) << "the offer has kept its colours, which are the stored ones";

  // Leaving with the picker open raises the question as well. No must bring back both the black
  // draft and the picker, Yes drops both.
  Do("click EditEmblem", "click BackgroundColor1", "click Black", "click Back", "click No");
  EXPECT_EQ(ColorOf(*InEditor().LayerBackground), 0u);
  EXPECT_TRUE(Find<ColorPickerView>());
  Do("click Back", "click Yes");
  EXPECT_EQ(Place(), Profile);
  EXPECT_FALSE(Find<ColorPickerView>());
  Do("click EditEmblem");
  EXPECT_EQ(ColorOf(*InEditor().LayerBackground), stored);
}

TEST_F(EmblemTest, KeysAloneChooseAnOptionAndItsColour) {
  const auto selected = [this] { return program->runtime.System<KeyboardFocus>().Selected()->name; };
  // FAIL leaves only this lambda, so the steps after a missed target still run and may fail as
  // well.
  const auto tabTo = [&](const std::string& name) {
    for (int turns = 0; turns < 12; ++turns) {
      program->journey.Do("key Tab");
      if (selected() == name) return;
    }
    FAIL() << name << " is out of reach, or far away";
  };
  Edit();
  tabTo("icon_ball");
  program->runtime.System<KeyboardFocus>().GoTo(*Scene::Current().Find("SaveEmblem"));
  Do("key Up");
  EXPECT_EQ(selected(), "icon_ball") << "the list lies above, though its first icon lies aside";
  program->journey.DoAll("key Right\nkey Down\nkey Down\nkey Down\nkey Down\nkey Return");
  EXPECT_TRUE(IsChosen("icon_ship")) << "past the locked crown and the end of what is seen, but "
                                     << selected();
  Do("key Home");
  EXPECT_EQ(selected(), "icon_ball");
  program->runtime.System<KeyboardFocus>().GoTo(*Scene::Current().Find("icon_stag"));
  // The focused icon scrolls out of view. Return must neither choose it nor fall through to the
  // Save button.
  Do("key PageDown", "key PageDown", "key Return");
  EXPECT_TRUE(Sees("CancelEmblem")) << "nothing is saved because the chosen icon has been scrolled away";
  Do("key End");
  EXPECT_EQ(selected(), "icon_wheel");
  Do("key Down");
  EXPECT_EQ(selected(), "CancelEmblem");
  tabTo("BackgroundTab");
  Do("key Return");
  EXPECT_EQ(selected(), "background_stripes");
  // 1 is the top of the list, which the new tab has to show from its beginning.
  EXPECT_EQ(Scene::Current().Find("OptionItemsList")->GetInChildren<ScrollView>()->Position().y, 1);
  Do("key Right", "key Return");
  EXPECT_TRUE(IsChosen("background_plain"));

  const unsigned offered = ColorOf(*InEditor().LayerBackground);
  tabTo("BackgroundColor1");
  // Return opens the picker, Left tries a hue on the draft, and Escape takes it back.
  Do("key Return", "key Left", "key Escape");
  EXPECT_FALSE(Find<ColorPickerView>());
  EXPECT_EQ(ColorOf(*InEditor().LayerBackground), offered);

  // The focus is on the swatch again after Escape, so Return reopens the picker. Right takes the
  // next hue, Tab goes over to the shades, and Right takes the next of those.
  Do("key Return", "key Right", "key Tab", "key Right");
  EXPECT_EQ(ColorOf(*InEditor().LayerBackground), 0x5783D9u) << "the next hue, in the next shade";
  Do("key Return");
  EXPECT_EQ(selected(), "BackgroundColor1") << "Return keeps what the arrows have chosen";
  tabTo("SaveEmblem");
  Do("key Return");
  EXPECT_EQ(ColorOf(*InHeader().LayerBackground), 0x5783D9u);
}

TEST_F(EmblemTest, AnotherSwatchTakesThePickersPlaceAndTheColourStays) {
  Edit();
  // Clicking the second swatch counts as accepting black for the first. The decline afterwards
  // concerns only the second.
  Do("click BackgroundColor1", "click Black", "click BackgroundColor2", "click DeclineColor");
  EXPECT_FALSE(Find<ColorPickerView>());
  EXPECT_EQ(ColorOf(*InEditor().LayerBackground), 0u);
}

TEST_F(EmblemTest, ARefusalSavesNothingAndLosesNothing) {
  Server().interventions.Next("Me.EditEmblem", {.error = "Not now."});
  // Waits for the first save that really reaches the server, which is not the one right below.
  Server().interventions.Next("Me.SaveEmblem", {.error = "Not yet."});
  Edit();
  Do("click Ok", "click SaveEmblem");
  EXPECT_FALSE(Shows("Not yet.")) << "there was no emblem to send";

  // The editor opens with an emblem this time, so the save is sent and meets the refusal armed
  // above.
  Do("click Back", "click EditEmblem", "click icon_fox", "click SaveEmblem");
  EXPECT_TRUE(Shows("Not yet."));
  // The refused draft still counts as a change: Cancel asks, and No returns to it with the fox
  // chosen.
  Do("click Ok", "click CancelEmblem", "click No");
  EXPECT_TRUE(IsChosen("icon_fox"));
  Do("click SaveEmblem");
  EXPECT_THAT(ToText(Me().Emblem()), testing::HasSubstr("icon_fox"));
}

TEST_F(EmblemTest, ThePickerOpensOnTheNearestColourThatItHas) {
  // Stored colour and the picker's nearest one. 0x006410 is (0, 100, 16) and becomes (0, 102, 21),
  // 0xF00A05 is (240, 10, 5) and becomes pure red.
  const std::pair<int, unsigned> cases[] = {
      {0xFFFFFF, 0xFFFFFF}, {0xF00A05, 0xFF0000}, {0x006410, 0x006615}, {0, 0}};
  Do("click Profile");
  for (const auto& [stored, nearest] : cases) {
    const auto layer = [](const char* uid, const char* option, int color) {
      return ValueDictionary{{"uid", uid},
                             {"option", ValueDictionary{{"uid", option}, {"colors", std::vector{color}}}}};
    };
    Me().SetFact("emblem_layers", ValueList{layer("background", "background_plain", stored)});
    // From the second case on, the editor is still open and has to be left, as a stored colour is
    // read only when it opens.
    if (Place() == Editor) Do("click CloseColor", "click CancelEmblem");
    Do("click EditEmblem", "click BackgroundColor1");
    EXPECT_EQ(ColorOf(*InEditor().LayerBackground), nearest) << std::hex << stored;
  }
  // The last case is black, so the focus has to stand on its tile.
  EXPECT_EQ(program->runtime.System<KeyboardFocus>().Selected()->name, "Black") << "which Return would keep";
  Pick(0x0000FF);
  // 0x33 is 51, a fifth of full blue.
  EXPECT_EQ(ColorOf(*InEditor().LayerBackground), 0x000033u)
      << "a hue leads out of black, into the darkest shade";
}

TEST_F(EmblemTest, ASwatchThatAnOptionDoesNotHaveClosesItsPicker) {
  Edit();
  Do("click BackgroundTab", "click BackgroundColor2");
  const auto controller = Get<UserInfo::Controllers::IEmblemController>();
  const auto plain = controller->EditEmblemInfo.GetOptionsForLayer("background")[1]->option();
  // Sent as a signal, so the option changes under the open picker without a click that could close
  // it.
  Get<UserInfo::EditEmblemSignals>()->UpdateOptionSignal.Dispatch(plain);
  Do("wait 0");
  EXPECT_FALSE(Find<ColorPickerView>());
  EXPECT_TRUE(plain->Equals(controller->EditableEmblem->GetOptionForLayer("background").get()));
}

TEST(ColorField, IsAHexagonOfDifferentColoursThatBlend) {
  const std::vector<ColorTile> tiles = ColorField(5);
  // A centre and five rings around it: 1 + 6 + 12 + 18 + 24 + 30.
  ASSERT_EQ(tiles.size(), 91u);
  int neighbours = 0;
  for (const ColorTile& one : tiles) {
    for (const ColorTile& other : tiles) {
      // Tiles further apart than this aren't neighbours.
      if (&one == &other ||
          std::hypot(one.position.x - other.position.x, one.position.y - other.position.y) > 1100)
        continue;
      ++neighbours;
      const float step =
          std::max({std::abs(one.color.r - other.color.r), std::abs(one.color.g - other.color.g),
                    std::abs(one.color.b - other.color.b)});
      // The largest change in one channel. At 0.2 a step, the five rings lead through a channel's
      // whole range.
      EXPECT_NEAR(step, 0.2f, 0.001f);
    }
  }
  // 61 inner tiles have six neighbours, 24 on the edges four and the 6 corners three, which makes
  // 480. Each of the 240 pairs is met twice, once from either side.
  EXPECT_EQ(neighbours, 2 * 240);
}

}  // namespace
