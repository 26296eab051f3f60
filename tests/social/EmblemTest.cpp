#include "core/tracking/Signals.h"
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
  static unsigned ColorOf(const EmblemLayerMapping& layer, int part = 0) {
    return ColorHelper::Hex(layer.ImagesBackToFront[part]->GetColor());
  }
  auto& InEditor() { return *Find<EditEmblem::EditEmblemMapping>()->WorkInProgressEmblem; }
  auto& InHeader() { return *Find<UserInfoBoxMapping>()->Emblem; }
  bool IsChosen(const char* option) {
    const Object& row = *Scene::Current().Find(option);
    return row.GetInParents<EditEmblem::EmblemOptionItemMapping>()->SelectionIndicator->ActiveSelf();
  }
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
  Do("click icon_fox", "click icon_lion");
  EXPECT_TRUE(IsChosen("icon_fox"));
  EXPECT_TRUE(Shows("Win 10 matches"));
  Do("click icon_ball");
  EXPECT_FALSE(IsChosen("icon_fox"));
  EXPECT_FALSE(Sees("IconColor1"));

  Do("click BackgroundColor2");
  Pick(0x0000FF);
  EXPECT_EQ(ColorOf(*InEditor().LayerBackground, 1), 0x0000FFu);
  EXPECT_NE(ColorOf(*InHeader().LayerBackground, 1), 0x0000FFu);
  Do("click AcceptColor", "click SaveEmblem");
  EXPECT_EQ(Place(), Profile);
  EXPECT_EQ(saves, 1);
  EXPECT_EQ(ColorOf(*InHeader().LayerBackground, 1), 0x0000FFu);

  Start();
  EXPECT_EQ(ColorOf(*InHeader().LayerBackground, 1), 0x0000FFu);
  EXPECT_TRUE(InHeader().LayerIcon->ImagesBackToFront[0]->GetObject().ActiveSelf())
      << "the picture has loaded";
}

TEST_F(EmblemTest, OnlyWhoHasChangedSomethingIsAskedBeforeHeLeaves) {
  Edit();
  const unsigned stored = ColorOf(*InEditor().LayerBackground);
  Do("click BackgroundColor1", "click Black", "click DeclineColor", "click CancelEmblem");
  EXPECT_EQ(Place(), Profile);

  Do("click EditEmblem", "click BackgroundColor1", "click Black", "click AcceptColor", "click BackgroundTab",
     "click background_stripes", "click Back");
  EXPECT_EQ(Place(), Profile) << "the offer has kept its colours, which are the stored ones";

  Do("click EditEmblem", "click BackgroundColor1", "click Black", "click Back", "click No");
  EXPECT_EQ(ColorOf(*InEditor().LayerBackground), 0u);
  EXPECT_TRUE(Find<ColorPickerView>());
  Do("click Back", "click Yes");
  EXPECT_EQ(Place(), Profile);
  EXPECT_FALSE(Find<ColorPickerView>());
  Do("click EditEmblem");
  EXPECT_EQ(ColorOf(*InEditor().LayerBackground), stored);
}

TEST_F(EmblemTest, ARefusalSavesNothingAndLosesNothing) {
  Server().interventions.Next("Me.EditEmblem", {.error = "Not now."});
  Server().interventions.Next("Me.SaveEmblem", {.error = "Not yet."});
  Edit();
  Do("click Ok", "click SaveEmblem");
  EXPECT_FALSE(Shows("Not yet.")) << "there was no emblem to send";

  Do("click Back", "click EditEmblem", "click icon_fox", "click SaveEmblem");
  EXPECT_TRUE(Shows("Not yet."));
  Do("click Ok", "click CancelEmblem", "click No");
  EXPECT_TRUE(IsChosen("icon_fox"));
  Do("click SaveEmblem");
  EXPECT_THAT(ToText(Me().Emblem()), testing::HasSubstr("icon_fox"));
}

TEST_F(EmblemTest, ThePickerOpensOnTheNearestColourThatItHas) {
  const std::pair<int, unsigned> cases[] = {
      {0xFFFFFF, 0xFFFFFF}, {0xF00A05, 0xFF0000}, {0x006410, 0x006615}, {0, 0}};
  Do("click Profile");
  for (const auto& [stored, nearest] : cases) {
    const auto layer = [](const char* uid, const char* option, int color) {
      return ValueDictionary{{"uid", uid},
                             {"option", ValueDictionary{{"uid", option}, {"colors", std::vector{color}}}}};
    };
    Me().SetFact("emblem_layers", ValueList{layer("background", "background_plain", stored)});
    if (Place() == Editor) Do("click CloseColor", "click CancelEmblem");
    Do("click EditEmblem", "click BackgroundColor1");
    EXPECT_EQ(ColorOf(*InEditor().LayerBackground), nearest) << std::hex << stored;
  }
  Pick(0x0000FF);
  EXPECT_EQ(ColorOf(*InEditor().LayerBackground), 0x000033u)
      << "a hue leads out of black, into the darkest shade";
}

TEST_F(EmblemTest, ASwatchThatAnOptionDoesNotHaveClosesItsPicker) {
  Edit();
  Do("click BackgroundTab", "click BackgroundColor2");
  const auto controller = Get<UserInfo::Controllers::IEmblemController>();
  const auto plain = controller->EditEmblemInfo.GetOptionsForLayer("background")[1]->option();
  Get<UserInfo::EditEmblemSignals>()->UpdateOptionSignal.Dispatch(plain);
  Do("wait 0");
  EXPECT_FALSE(Find<ColorPickerView>());
  EXPECT_TRUE(plain->Equals(controller->EditableEmblem->GetOptionForLayer("background").get()));
}

TEST(ColorField, IsAHexagonOfDifferentColoursThatBlend) {
  const std::vector<ColorTile> tiles = ColorField(5);
  ASSERT_EQ(tiles.size(), 91u);
  int neighbours = 0;
  for (const ColorTile& one : tiles) {
    for (const ColorTile& other : tiles) {
      if (&one == &other ||
          std::hypot(one.position.x - other.position.x, one.position.y - other.position.y) > 1100)
        continue;
      ++neighbours;
      const float step =
          std::max({std::abs(one.color.r - other.color.r), std::abs(one.color.g - other.color.g),
                    std::abs(one.color.b - other.color.b)});
      EXPECT_NEAR(step, 0.2f, 0.001f);
    }
  }
  EXPECT_EQ(neighbours, 2 * 240);
}

}  // namespace
