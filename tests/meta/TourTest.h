#pragma once

#include "backend/commands/match/MatchTable.h"
#include "engine/ui/Reach.h"
#include "meta/onboarding/OnboardingStepView.h"
#include "tests/game/JourneyTest.h"

// A new player's first minutes.
class TourTest : public JourneyTest {
 protected:
  TourTest() { eventful = true; }

  void Arrive() {
    Start();
    Do("click Guest");
    OpenThePack();
  }
  void OpenThePack() { Do("click OpenPack", "wait 1", "click Continue", "wait 3"); }

  // From the welcome on.
  void WalkToTheFirstMatch() {
    Step("welcome", "ContinueTour");
    Step("get_cards", "ActivateCards");
    Do("click Back");
    Step("virtual_binder", "Binder");
    Do("click league", "click Back");
    Step("start_match", "Poster");
    Step("select_opponent", "TrainClassic");
  }
  void WinTheMatch() {
    Backend::DecideMatch(Me(), 1, 0);
    Do("wait 8");
    ASSERT_EQ(Place(), "Dashboard, MatchFinished");
    Do("click Continue", "wait 1");
  }

  // The step shows, nothing but the button and the way out can be used, and the player presses the button:
  // in its middle, or where `aim` lies.
  void Step(const std::string& name, const std::string& button, const std::string& aim = {}) {
    SCOPED_TRACE(name);
    EXPECT_TRUE(Shows(name.find('.') == name.npos ? "main_menu.onboarding." + name + ".title" : name));
    EXPECT_THAT(Usable(), testing::UnorderedElementsAre(button, "SkipTour"));
    Do("click " + (aim.empty() ? button : aim));
  }
  std::vector<std::string> Usable() {
    std::vector<std::string> names;
    for (const Object* control : program->runtime.System<Reach>().Controls()) names.push_back(control->name);
    return names;
  }
  bool ShowsAStep() { return Scene::Current().Find("SkipTour"); }
};
