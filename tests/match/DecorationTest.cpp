/*
 * Checks small parts of a match on their own, without staging one. The two drawing tests put a
 * component on a bare picture, run frames and read the values back from the material. The last
 * test needs no engine, as it only updates an offer.
 */
#include <gtest/gtest.h>

#include "engine/render/Material.h"
#include "engine/ui/RawImage.h"
#include "match/models/PickAoD.h"
#include "match/spare/Decoration.h"
#include "tests/support/EngineTest.h"

namespace {

// What templates can use without the rest of a match.
struct DecorationTest : EngineTest {
  Object& picture = scene.Create("picture");
  const std::shared_ptr<Material> material = std::make_shared<Material>();

  DecorationTest() { picture.Add<RawImage>()->SetMaterial(material); }
};

TEST_F(DecorationTest, ATextureDriftsOn) {
  auto& drift = *picture.Add<PreScreen::Views::UVAnimator>();
  drift.Property = "_Base";
  drift.StartOffset = Vector2{0.5f, 0};
  drift.Speed = Vector2{0.1f, -0.2f};
  // Ten frames of 0.1 make a second: 0.5 + 0.1 = 0.6 for x and 0 - 0.2 = -0.2 for y. Each
  // tolerance is a little over one frame's step.
  for (int i = 0; i < 10; ++i) Frame(0.1);
  EXPECT_NEAR(material->GetMap("_Base").offset.x, 0.6f, 0.011f);
  EXPECT_NEAR(material->GetMap("_Base").offset.y, -0.2f, 0.021f);
}

TEST_F(DecorationTest, AFadedCardGetsItsColoursBack) {
  auto& colours = *picture.Add<Match::Views::Classic::Cards::ColorSaturation>();
  colours.Renderer = Ref<Graphic>(picture.Get<RawImage>());
  material->SetFloat("_Saturation", 0);
  material->SetFloat("_Intensity", 0.5f);
  colours.Render();
  Frame(0.1);
  EXPECT_LT(material->GetFloat("_Saturation"), 1);
  // The colours come back over several frames: not after 0.1 seconds, but fully after 0.4.
  for (int i = 0; i < 3; ++i) Frame(0.1);
  EXPECT_EQ(material->GetFloat("_Saturation"), 1);
  EXPECT_EQ(material->GetFloat("_Intensity"), 1);
}

TEST(AdditionalsTest, AnOfferGainsAndLosesItsKinds) {
  Match::Models::PickAoDInfo offer;
  offer.Update({{"additionals", ValueList{ValueDictionary{{"type", "combo"}, {"required", true}}}}});
  auto& kinds = offer.additionals;
  EXPECT_TRUE(kinds.EnsureAdditionalForType("combo")->required());
  // Asking for a kind that isn't there adds it as not required, which makes two.
  EXPECT_FALSE(kinds.EnsureAdditionalForType("bonus")->required());
  EXPECT_EQ(kinds.Items.Count(), 2);
  EXPECT_TRUE(kinds.RemoveAdditionalForType("combo"));
  EXPECT_FALSE(kinds.RemoveAdditionalForType("combo"));
  offer.Update({{"card_id", 5}});
  EXPECT_TRUE(kinds.Items.IsEmpty()) << "it was the last pick's";
}

}  // namespace
