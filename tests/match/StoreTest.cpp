/*
 * Drives the stores mostly by dispatched actions and checks two things: the state they show and
 * the requests they send. Ask sends a state with a required action, Act dispatches to the player's
 * own store, and Heard returns the requests and empties the record. What a test expects therefore
 * depends on where Heard was called last, and some calls are there only to clear it.
 */
#include "framework/suspending/BlockPopupView.h"
#include "tests/match/StagedMatchTest.h"

namespace {

using namespace Match::Actions::Game;
using Match::Stores::CardState;
using Match::Stores::SlotState;
using Match::Stores::StoreType;

// The stores by their actions alone: what they show, and what they send.
class StoreTest : public StagedMatchTest {
 protected:
  // The base makes the rival and the server's handlers, which Stage needs. Each test then begins
  // with both boards up and no question asked.
  void SetUp() override {
    StagedMatchTest::SetUp();
    Stage();
  }
  // The fold over the comma dispatches strictly from left to right, so the order of the arguments
  // is the order of play.
  template <class... Actions>
  void Act(const Actions&... actions) {
    (Store().Dispatch(actions), ...);
  }
  std::vector<int> SlotsThatAre(SlotState state) {
    std::vector<int> numbers;
    for (const auto& slot : Mine().Slots)
      if (slot.State == state) numbers.push_back(slot.SlotNumber);
    return numbers;
  }
  const Match::Stores::AddonsInfo& Addons() { return Mine().PickAod.Addons; }
  // The type and the index, which counts from 0, as in "modification 4".
  std::string Page() {
    return Addons().Browse.CurrentType + " " + std::to_string(Addons().Browse.CurrentIndex);
  }
};

TEST_F(StoreTest, APickDisarmsItselfUntilItIsAskedForAgain) {
  Act(PickCard{7});
  EXPECT_EQ(Heard(), "") << "nobody has asked";

  // The second time shows that a new request arms the pick again and that its state refills slot
  // 7, which the first pick has emptied.
  for (int request = 0; request < 2; ++request) {
    Ask("pick_card");
    EXPECT_EQ(Mine().Slots[7].Card->State, CardState::Active);
    // Focusing sends the hover and the first PickCard sends the pick. That disarms the store, so
    // the second PickCard for 7 and the one for 6 send nothing.
    Act(FocusCard{7}, FollowCard{7}, SnapCard{7}, PickCard{7}, PickCard{6});
    EXPECT_EQ(Heard(), "HoverSlot {slot:7}; PickCard {slot:7}");
    EXPECT_TRUE(Mine().Slots[7].IsEmpty());
    EXPECT_EQ(Mine().Pick.PickedCards.at(0)->CardId, CardIn(7).id());
    EXPECT_EQ(Mine().Slots[6].Card->State, CardState::Passive);
  }

  Ask("pick_penalty_shooter");
  Act(PickCard{12}, PickCard{14});
  EXPECT_EQ(Heard(), "PickPenaltyShooter {slot:12}");

  Ask("pick_opponent_card", {{"type", "scout"}});
  EXPECT_EQ(Theirs().Slots[4].Card->State, CardState::Selectable);
  for (int slot : {4, 5}) Store(StoreType::Other).Dispatch(SelectCard{slot});
  EXPECT_EQ(Heard(), "PickOpponentCard {slot:4}");
  EXPECT_EQ(Theirs().Slots[4].Card->State, CardState::Hovered);
  EXPECT_EQ(Theirs().Slots[5].Card->State, CardState::Passive);
}

TEST_F(StoreTest, ASubstituteGoesWhereHisLetterFits) {
  Ask("pick_card", {{"can_substitute", true}});
  Act(DropCard{7}, FocusCard{16});
  // Slot 7 is free since the drop and slot 8 from the start. Slots 3 and 11 are free as well, but
  // not for a midfielder.
  EXPECT_EQ(SlotsThatAre(SlotState::Active), (std::vector{7, 8}));
  Act(ReturnCard{16}, FocusCard{6});
  EXPECT_TRUE(SlotsThatAre(SlotState::Active).empty()) << "he is on the field already";
  Act(ReturnCard{6});
  Do("wait 0.1", "click Cancel");
  ASSERT_FALSE(Mine().Slots[7].IsEmpty());
  EXPECT_EQ(Mine().Slots[7].Card->CardId, CardIn(7).id());
  EXPECT_TRUE(Mine().Substitute.IsPickingOut());
  // Clears the hovers so far, so that the next expectation sees only its own requests.
  Heard();

  // The substitute may go to another slot than the one left empty: 1 goes out, 17 comes in at 8.
  Act(DropCard{1}, FocusCard{17}, SnapCard{17, 8});
  EXPECT_EQ(SlotsThatAre(SlotState::SnappedTo), std::vector{8});
  Act(PlaceCard{17, 8});
  EXPECT_EQ(Heard(), "HoverSlot {slot:17}; PickSubstitute {out_slot:1,from_slot:17,to_slot:8}");
  EXPECT_TRUE(Find<Qel::Suspending::BlockPopupView>());
  // This state is the server's answer. It lifts the popup and brings the full board back, slot 1
  // included.
  Ask("pick_card");
  EXPECT_FALSE(Find<Qel::Suspending::BlockPopupView>());
  EXPECT_FALSE(Mine().Slots[1].IsEmpty()) << "the server has kept the board as it was";

  Ask("pick_card", {{"can_substitute", true}});
  Act(DropCard{1}, FocusCard{17}, SnapCard{17, 8}, FocusCard{16}, PlaceCard{16, 7});
  EXPECT_THAT(Heard(), testing::HasSubstr("{out_slot:1,from_slot:16,to_slot:7}")) << "the later one counts";
}

TEST_F(StoreTest, AddonsArePagedChosenAndRequired) {
  const auto& all = Backend::AllCards();
  const auto id = [&](int index) { return all[index]->id(); };
  const auto entry = [](const std::string& type, int card) {
    return "{type:" + type + ",card_id:" + std::to_string(card) + "}";
  };
  // Of the seven modifications id(0) comes twice and is merged into one entry with the amount 2,
  // and 987654 is no known card. That leaves five entries: 2, 1, 1, 1, 1.
  const ValueList offer{
      ValueDictionary{{"type", "bonus"}, {"required", true}, {"possible_card_ids", std::vector{id(9)}}},
      ValueDictionary{{"type", "modification"},
                      {"possible_card_ids", std::vector{id(0), id(1), id(0), 987654, id(2), id(3), id(4)}}}};
  Ask("pick_aod", {{"slot", 7}, {"card_id", CardIn(7).id()}, {"additionals", offer}});
  EXPECT_EQ(Mine().PickAod.EstimatedEffect, CardIn(7).card_values());
  EXPECT_EQ(Mine().Slots[6].Card->State, CardState::Hide);
  EXPECT_EQ(Addons().GetAvailable("modification")->PossibleCards.ConvertAll([](auto& card) {
    return card->Amount;
  }),
            (List<int>{2, 1, 1, 1, 1}));

  // "combo" isn't offered, so it doesn't become the current type.
  Act(SelectAvailableAddonsPrevPage{}, SelectAvailableAddonsCurrentType{"combo"},
      SelectAvailableAddonsNextPage{}, SelectAvailableAddonsNextPage{});
  EXPECT_EQ(Page(), "modification 4");
  // The fifth card was alone on its page. Taking it empties that page, and browsing falls back to
  // the start.
  Act(DropAvailableAddon{id(4)});
  EXPECT_EQ(Page(), "modification 0") << "that page is gone";
  // The required bonus is still missing, and an entry without a type and with card -1 goes ahead
  // of the modification.
  EXPECT_EQ(Heard(), "PreviewPickEffect {card_id:-1,additionals:[" + entry("", -1) + "," +
                         entry("modification", id(4)) + "]}");
  Tell("Match.Classic.PreviewPickEffect", {{"estimated_effect", std::vector{1, 2, 3, 4, 10}}});
  // Only one modification can be used: id(1) takes the place of id(4), which returns to the end of
  // the offer.
  Act(DropAvailableAddon{id(1)});
  EXPECT_EQ(Addons().GetAvailable("modification")->PossibleCards.Last()->AddonId, id(4));
  // Called for its wait as well, in which the estimate arrives. Attack is the third number of that
  // list.
  Heard();
  EXPECT_EQ(Mine().PickAod.EstimatedEffect.Attack, 3);

  // Without the required bonus the letter isn't sent; the store turns to the page of the missing
  // type instead.
  Act(PickCardValueType{"A"});
  EXPECT_EQ(Heard(), "");
  EXPECT_EQ(Page(), "bonus 0");
  Act(DropAvailableAddon{id(9)}, RemoveUsedAddon{"modification", id(1)});
  Heard();
  // The first letter is final: neither the second one nor the abort is sent after it.
  Act(PickCardValueType{"G"}, PickCardValueType{"A"}, AbortPickCardValueType{});
  EXPECT_EQ(Heard(), "PickAod {aod:G,additionals:[" + entry("bonus", id(9)) + "]}");
}

TEST_F(StoreTest, WhatIsMeantForOthersOrUnknownIsLeftOut) {
  ValueDictionary state = State();
  state["required_action"] = ValueDictionary{{"user_uid", rival.uid}, {"pick_card", ValueDictionary()}};
  Tell("Match.Classic.State", state);
  state["required_action"] = ValueDictionary{{"user_uid", Uid()}, {"pick_card", ValueDictionary()}};
  state["scope"] = "match_another";
  // Pushed directly, because Tell would overwrite the foreign scope. The action in this state is
  // valid and is used again below, in the right scope.
  Me().Push("Match.Classic.State", state);
  Tell("Match.Classic.HoverSlot", {{"user_uid", Uid()}, {"slot", 1}});
  Tell("Match.Classic.HoverSlot", {{"user_uid", rival.uid}, {"slot", 2}});
  Step("wait 0.1");
  EXPECT_TRUE(States().IsIn(States().Turn));
  // A hover under the player's own uid is ignored, while the rival's is shown.
  EXPECT_FALSE(Mine().Player.HoveredSlot);
  EXPECT_EQ(Theirs().Slots[2].Card->State, CardState::Hovered);

  // Slot 99 doesn't exist and 8 is empty, so only the card in 3 counts as picked. Its id is
  // unknown, so it has no card data.
  const ValueDictionary odd{{"user_uid", Uid()},
                            {"slots", ValueList{ValueDictionary{{"slot", 3}, {"card_id", 987654}}}},
                            {"pick", ValueDictionary{{"slots", std::vector{99, 3, 8}}}}};
  Tell("Match.Classic.State",
       {{"players", ValueList{odd}}, {"required_action", state.Get("required_action")}});
  Step("wait 0.5");
  ASSERT_EQ(Mine().Pick.PickedCards.size(), 1u);
  EXPECT_FALSE(Mine().Pick.PickedCards[0]->Card);
  EXPECT_FALSE(Theirs().Slots[2].IsEmpty()) << "a state that doesn't name him leaves his board alone";
}

}  // namespace
