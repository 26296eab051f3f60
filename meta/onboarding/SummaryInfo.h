/*
 * Reads from the server's summary which onboarding tours are due. Update turns the entries under
 * "onboardings" into OnboardingScenario models, and the Need methods look one up by its uid on
 * each call, so an answer holds only until the next Update.
 */
#pragma once

#include <algorithm>
#include <array>
#include <string_view>

#include "framework/models/EventModel.h"

namespace Onboarding::Models {

// The tours, as the server names them.
namespace OnboardingUid {
inline constexpr std::string_view MainMenu = "main_menu", EvoMatch = "evolution_match",
                                  EvoDecks = "evolution_decks", EvoDeckbuilding = "evolution_deckbuilding";
inline constexpr std::array All{MainMenu, EvoMatch, EvoDecks, EvoDeckbuilding};
}  // namespace OnboardingUid

// Missing fields read as empty or false, so a scenario without force isn't due.
class OnboardingScenario : public Qel::Models::Model {
 public:
  std::string uid() const { return Val("uid", ""); }
  bool force() const { return Val("force", false); }
  bool completed() const { return Val("completed", false); }
};

// Which tours the player still has before him. One that the server doesn't list isn't due.
class SummaryInfo : public Qel::Models::EventModel {
 public:
  const auto& onboardings() const { return Get<List<std::shared_ptr<OnboardingScenario>>>("onboardings"); }

  bool NeedMainMenuOnboarding() const { return Needs(OnboardingUid::MainMenu); }
  bool NeedEvoMatchOnboarding() const { return Needs(OnboardingUid::EvoMatch); }
  bool NeedEvoDecksOnboarding() const { return Needs(OnboardingUid::EvoDecks); }
  bool NeedEvoDeckbuildingOnboarding() const { return Needs(OnboardingUid::EvoDeckbuilding); }

  void Update(ApiObject data) override {
    Clear(false);
    // The nested models are built before the next line moves data away.
    NestAll<OnboardingScenario>(data, "onboardings");
    EventModel::Update(std::move(data));
  }

 private:
  // Due means forced and not completed: force true with completed false gives true, while force
  // false gives false either way.
  bool Needs(std::string_view uid) const {
    const auto first = std::ranges::find(onboardings(), uid, &OnboardingScenario::uid);
    return first != onboardings().end() && (*first)->force() && !(*first)->completed();
  }
};

}  // namespace Onboarding::Models
