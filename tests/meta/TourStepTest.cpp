/*
 * Checks the parts a tour is built from: the summary that says whether it is due, the manager that
 * freezes controls, and the dialog of a step. The summary test works on plain values. The others
 * start the game as a guest and find their objects by name in the current scene, where
 * `World.Home` carries both the added layers and the tour's dialog.
 */
#include <gmock/gmock.h>

#include "engine/ui/Canvas.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/ScrollView.h"
#include "meta/onboarding/Tour.h"
#include "tests/game/JourneyTest.h"

using namespace Onboarding::Views;

TEST(TourSummaryTest, TheFirstEntryOfATourSaysWhetherItIsDue) {
  const auto tour = [](bool force, bool completed, const char* uid = "main_menu") {
    return ValueDictionary{{"uid", uid}, {"force", force}, {"completed", completed}};
  };
  // The first entry with content decides: a due tour behind one that isn't due counts for nothing,
  // while an empty dictionary is passed over. Being due takes the right uid, `force` set and
  // `completed` not set.
  const std::pair<ValueList, bool> cases[] = {
      {{tour(true, false)}, true},
      {{tour(true, true)}, false},
      {{tour(false, false)}, false},
      {{tour(true, false, "evolution_match")}, false},
      {{tour(false, false), tour(true, false)}, false},
      {{ValueDictionary(), tour(true, false), tour(true, true)}, true},
  };
  Onboarding::Models::SummaryInfo summary;
  for (const auto& [tours, isDue] : cases) {
    summary.Update({{"onboardings", tours}});
    EXPECT_EQ(summary.NeedMainMenuOnboarding(), isDue) << testing::PrintToString(Value(tours));
  }
  summary.Update({});  // as a refusal reads
  EXPECT_FALSE(summary.NeedMainMenuOnboarding());
}

// The building blocks, on a home screen without a tour of its own.
class TourStepTest : public JourneyTest {
 protected:
  TourStepTest() {
    Start();
    Do("click Guest");
  }
  static Object& Named(const char* name) { return *Scene::Current().Find(name); }
  static Object& Layer(int order) {
    Object& layer = Scene::Current().Create("Layer", &Named("World.Home"));
    layer.Add<Canvas>()->SetSortingOrder(order);
    return layer;
  }
};

TEST_F(TourStepTest, WhatLiesBelowTheDialogIsFrozenAndComesBackAsItWas) {
  // The line runs between sorting orders 11 and 12: what lies on 11 freezes, what lies on 12 goes
  // on working.
  Object& below = Layer(11);
  Button *frozen = below.Add<Button>(), *locked = below.Add<Button>(), *above = Layer(12).Add<Button>();
  ScrollView* list = below.Add<ScrollView>();
  list->horizontal = false;
  locked->SetInteractable(false);
  Object& gone = Layer(0);
  gone.Add<Button>();

  InteractabilityManager manager;
  // The second round finds the controls already frozen. If the manager took that for their former
  // state, the reset would leave them frozen.
  for (int twice = 0; twice < 2; ++twice) {
    manager.DeactivateButtons();
    manager.DeactivateScrollElements();
  }
  EXPECT_FALSE(frozen->Interactable() || list->vertical);
  EXPECT_TRUE(above->Interactable());

  // This layer held a button when the manager froze things, so the reset has to cope with one that
  // no longer exists.
  gone.Destroy();
  program->journey.Frame();
  manager.ResetButtonsInteractability();
  manager.ResetScrollInteractability();
  EXPECT_TRUE(frozen->Interactable() && list->vertical);
  // These two were off beforehand, so a reset that simply switched everything on would fail here.
  EXPECT_FALSE(locked->Interactable() || list->horizontal);
}

TEST_F(TourStepTest, TheDialogKeepsOffItsTargetAndGivesWayToTheFinger) {
  Object& tour = *Named("World.Home").Find("Tour");
  tour.SetActive(true);
  auto& step = *tour.GetInChildren<OnboardingStepView>();
  const auto& ui = *step.Get<OnboardingStepMapping>();
  Named("PrefillCode").SetActive(false);  // it covers the target

  // The target lies where the gravity would put the dialog. The arrow's tip touches its edge.
  Do("key Tab");
  step.Render({{.Title = "Cards",
                .Gravity = Gravity::Right,
                .WithSkip = true,
                .Target = "classic_get_cards_button"}});
  for (const char* size : {"size 960 720", "size 1600 720"}) {
    Do(size);
    const float targetsTop = Named("ActivateCards").transform.WorldCorners()[1].y;
    const auto arrow = ui.Arrow->transform.WorldCorners();
    EXPECT_GT(ui.Dialog->GetTransform().WorldCorners()[0].y, targetsTop) << size;
    // The tip is the middle of the arrow's edge between corners 0 and 3, which holds even if the
    // arrow is turned.
    EXPECT_NEAR((arrow[0].y + arrow[3].y) / 2, targetsTop, 0.1) << size;
  }
  EXPECT_EQ(program->runtime.System<KeyboardFocus>().Selected(), &Named("ActivateCards")) << "after a key";
  step.Render({{.WithContinue = true, .Target = "lineups_button"}});
  Do("wait 0");
  EXPECT_NE(program->runtime.System<KeyboardFocus>().Selected(), &Named("Lineups"))
      << "nothing to press there";

  // Without a target to point at, the hint still shows, the arrow goes, and the target of the
  // first step stays locked.
  step.Render({{.Hint = "Anywhere", .Target = "nothing of that name"}});
  Do("wait 0");
  EXPECT_TRUE(Shows("Anywhere"));
  EXPECT_FALSE(ui.Arrow->ActiveSelf());
  EXPECT_FALSE(Named("ActivateCards").Get<Button>()->Interactable());
  // The finger stays down until `release`, and the hint is hidden for just that long.
  Do("press 5 5");
  EXPECT_FALSE(Shows("Anywhere"));
  Do("release");
  EXPECT_TRUE(Shows("Anywhere"));
}
