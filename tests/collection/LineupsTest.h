#pragma once

#include "backend/catalogue/Cards.h"
#include "cards/shared/views/CardPicker.h"
#include "collection/lineups/Controllers.h"
#include "framework/remote/IRealtimeApi.h"
#include "tests/game/JourneyTest.h"

// A new guest before the list of his line-ups.
class LineupsTest : public JourneyTest {
 protected:
  static constexpr const char *TheList = "Dashboard, ManageLineups",
                              *Editor = "Dashboard, EditOrCreateLineup",
                              *Training = "Dashboard, CardTraining";
  using Picker = Shared::Views::CardPicker::PickCardExplorerView;

  void SetUp() override {
    Start();
    Do("click Guest");
    ToTheList();
  }
  void ToTheList() { Do("click Line-ups"); }

  const auto& Listed() { return Get<Lineups::Controllers::IManageLineupsController>()->Lineups(); }
  auto EditController() { return Get<Lineups::Controllers::IEditOrCreateLineupController>(); }
  auto Edited() { return EditController()->EditLineup(); }

  // Clicks one of several objects of the same name.
  void Click(Object& object) {
    const std::string name = std::exchange(object.name, "Target");
    const Ref<Object> clicked = &object;
    Step("click Target");
    if (clicked) clicked->name = name;
    Do("wait 0");
  }
  // Takes the open picker's first card that is dimmed, or the first that isn't; gives its id.
  int Pick(bool isDimmed = false) {
    using namespace Shared::Views;
    const auto& shelf = *Find<CardPicker::PickCardExplorerMapping>()->ItemsHolder;
    for (auto* cell : shelf.GetAllInChildren<CardPicker::CardMapping>()) {
      if (cell->SilentBackground->ActiveSelf() != isDimmed) continue;
      const int id = cell->Card->CardImage->Card()->id();
      Click(cell->GetObject());
      return id;
    }
    throw std::runtime_error("the picker offers no such card");
  }
  // How many messages of this name come from now on.
  const int& Count(const char* message) {
    Get<Qel::Remote::IRealtimeApi>()->dispatcher.AddSubscriber(lifetime, message,
                                                               [this, message] { ++counts[message]; });
    return counts[message];
  }
  void GrantAllCards() {
    std::vector<int> all;
    for (const Backend::Card* card : Backend::AllCards()) all.push_back(card->id());
    Me().Grant({.cards = all, .quiet = true});
  }

  Lifetime lifetime;

 private:
  std::map<std::string, int> counts;
};
