/*
 * Plays on a staged match, first with the pointer and then with keys alone. A test asks for an
 * action, makes the gestures and compares the messages that reached the server, as Heard gives
 * them, with what the cards show. Heard empties its record when it is read, so a bare call
 * discards what came before. The fields mine, theirs, played and scouted shape the state that Tell
 * sends, so they have to be set before the state is told or an action asked.
 */
#include "engine/ui/HitTest.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/Reach.h"
#include "framework/notifications/Notifier.h"
#include "match/views/classic/playfield/FieldViews.h"
#include "tests/match/Gestures.h"
#include "tests/match/StagedMatchTest.h"

namespace {

using namespace Match::Views::Classic;
using Match::Stores::CardState;
using testing::HasSubstr;

// The cards of the pitch, by the pointer alone.
class PitchTest : public Gestures<StagedMatchTest> {
 protected:
  void SetUp() override {
    StagedMatchTest::SetUp();
    Stage();
  }
  // Reads the player's store and not the view. The slot must still hold a card.
  CardState StateOf(int slot) { return Mine().Slots[slot].Card->State; }
  bool IsSeen(const std::string& place) { return At(place).ActiveInHierarchy(); }
  // Names the first image that is switched on and has a texture. This tells the small face on the
  // pitch, "PitchFace", from the full one in the hand, "Print".
  static std::string FaceOf(Component& card) {
    for (const RawImage* image : card.GetObject().GetAllInChildren<RawImage>())
      if (image->Enabled() && image->GetTexture()) return image->GetObject().name;
    return "none";
  }

  static int Addon(int index) {
    return Backend::CardsOfType(Core::Models::CardType::Modification).at(index)->id();
  }
  static int Bonus() { return Backend::CardsOfType(Core::Models::CardType::Action).at(0)->id(); }
  // Asks for the letter of card 7 with an add-on of each type on offer. The six modifications hold
  // the first one twice, so five different ones are shown, and the second offer is Addon(1). Only
  // the bonus is required.
  void OfferAddons() {
    const auto offer = [](const char* type, std::vector<int> ids, bool required = false) {
      return ValueDictionary{{"type", type}, {"required", required}, {"possible_card_ids", ids}};
    };
    Ask("pick_aod",
        {{"slot", 7},
         {"card_id", CardIn(7).id()},
         {"additionals",
          ValueList{offer("combo", {CardIn(9).id()}),
                    offer("modification", {Addon(0), Addon(0), Addon(1), Addon(2), Addon(3), Addon(4)}),
                    offer("bonus", {Bonus()}, true)}}});
  }
};

TEST_F(PitchTest, ACardIsLiftedReturnedAndPlayed) {
  Drag(Own(7), "PickZone");
  EXPECT_EQ(Heard(), "") << "it isn't his turn";

  Ask("pick_card");
  auto* const card = CardOn(Own(7));
  ASSERT_TRUE(card);
  EXPECT_EQ(FaceOf(*card), "PitchFace");
  Press(Own(7));
  EXPECT_EQ(FaceOf(*card), "Print");
  MoveTo(Own(7), {25, 0});
  Step("wait 0.3");
  // The card rises while its shadow stays at height 0, and it is drawn over its neighbour.
  EXPECT_GT(card->GetTransform().Position().y, 0.59f);
  EXPECT_NEAR(card->Get<Cards::MovingCardMapping>()->Shadow->Position().y, 0, 1e-4f) << "lies on the ground";
  EXPECT_GT(card->GetInChildren<Canvas>()->SortingOrder(),
            CardOn(Own(6))->GetInChildren<Canvas>()->SortingOrder());
  EXPECT_TRUE(Shows(std::to_string(CardIn(7).card_values().TotalSum))) << "its details";

  MoveTo(Own(9));
  Step("wait 0.4");
  // The centres are compared on the screen, because the lifted card hangs above the slot and their
  // places in the world differ.
  EXPECT_LT((Journey::CentreOf(card->GetObject()) - Journey::CentreOf(At(Own(9)))).Length(), 2);
  EXPECT_FALSE(Find<Cards::DetailsView>());
  EXPECT_TRUE(IsSeen("Footballs"));
  MoveTo("PickZone");
  // The zone takes hold of the card before the button is released. Moving off again has to let it
  // go, so the release that follows plays nothing.
  EXPECT_EQ(StateOf(7), CardState::Snapped);
  MoveTo(Own(9));
  Do("release");
  EXPECT_EQ(CardOn(Own(7)), card);
  EXPECT_EQ(FaceOf(*card), "PitchFace");
  EXPECT_FALSE(IsSeen("Footballs"));
  Drag(Own(16), "PickZone");
  // The lift that was taken back leaves its HoverSlot and no PickCard. The card from the bench is
  // reported as lifted too, but not as played.
  EXPECT_EQ(Heard(), "HoverSlot {slot:7}; HoverSlot {slot:16}") << "nobody plays from the bench";

  Drag(Own(7), "PickZone");
  EXPECT_EQ(Heard(), "HoverSlot {slot:7}; PickCard {slot:7}");
  EXPECT_EQ(CardOn("PickZone"), card);
  EXPECT_EQ(FaceOf(*card), "Print");
}

TEST_F(PitchTest, ALetterIsChosenOrThePickIsTakenBack) {
  const ValueDictionary answer{{"slot", 7}, {"card_id", CardIn(7).id()}, {"restricted_aod", "D"}};
  Ask("pick_aod", answer);
  // The other cards leave the pitch while a letter is chosen.
  EXPECT_FALSE(CardOn(Own(6)));
  EXPECT_FALSE(IsSeen("Addons"));
  // Only D is allowed, so this click must send nothing and the abort is all that is heard.
  Step("click " + PointOf(At("ChooseA")));
  Step("click Abort");
  EXPECT_EQ(Heard(), "AbortPickAod");

  Ask("pick_card");
  EXPECT_TRUE(CardOn(Own(7)));
  Ask("pick_aod", answer);
  // The defence is the one value that can be chosen here, so it has to be readable.
  EXPECT_TRUE(Shows(std::to_string(CardIn(7).card_values().Defense)));
  Step("click ChooseD");
  EXPECT_THAT(Heard(), testing::StartsWith("PickAod {aod:D"));
}

TEST_F(PitchTest, AddonsArePagedDraggedInAndRemoved) {
  OfferAddons();
  Drag("Offer1", "BonusSlot");
  EXPECT_EQ(Heard(), "") << "that slot is of another type";
  auto* const partner = CardOn("Offer1");
  Drag("Offer1", "ComboSlot");
  EXPECT_EQ(CardOn("ComboSlot"), partner);
  EXPECT_FALSE(CardOn("Offer1"));

  Step("click " + PointOf(At("ModificationTab")));
  // Equal add-ons share one offer that shows their number.
  EXPECT_TRUE(Shows("2")) << "copies of the first";
  Drag("Offer2", "ModificationSlot");
  Drag("ModificationSlot", "Offer4");
  EXPECT_TRUE(CardOn("ModificationSlot")) << "only its key takes it out";
  Step("wait 0.5", "click " + PointOf(*At("ModificationSlot").GetInChildren<Button>()->GetObject().Parent()));
  // The five kinds make a page of four and a last page with one, so there is a first offer here
  // and no second.
  Do("click Next");
  EXPECT_FALSE(CardOn("ModificationSlot"));
  EXPECT_FALSE(CardOn("Offer2"));
  Do("click Prev", "click Next");
  // The list of messages below expects Addon(1), which is the one just taken out, so an add-on
  // that comes back goes to the end.
  Drag("Offer1", "ModificationSlot");
  // Discards what the drags have sent, so that the next check sees only the click.
  Heard();

  EXPECT_FALSE(IsSeen("Required"));
  // The required bonus is still missing. The click must not send the pick, it brings up the
  // warning instead.
  Do("click ChooseA");
  EXPECT_EQ(Heard(), "");
  EXPECT_TRUE(IsSeen("Required"));
  EXPECT_TRUE(At("BonusSlot").Find("Call/Missing")->ActiveInHierarchy());
  Drag("Offer1", "BonusSlot");
  Heard();
  Step("click ChooseA");
  EXPECT_EQ(Heard(), "PickAod {aod:A,additionals:[{type:combo,card_id:" + std::to_string(CardIn(9).id()) +
                         "},{type:modification,card_id:" + std::to_string(Addon(1)) +
                         "},{type:bonus,card_id:" + std::to_string(Bonus()) + "}]}");
}

TEST_F(PitchTest, ASubstitutionIsAbortedHalfwayAndThenMade) {
  Ask("pick_card");
  Drag(Own(7), "DropZone");
  EXPECT_TRUE(CardOn(Own(7))) << "he has no substitution left";

  // The same drag as above, and only the permission in the request makes the zone take the card.
  Ask("pick_card", {{"can_substitute", true}});
  Drag(Own(7), "DropZone");
  EXPECT_TRUE(CardOn("DropZone"));
  EXPECT_TRUE(IsSeen("Bench"));
  Do("wait 0", "click AbortSubstitution");
  EXPECT_TRUE(CardOn(Own(7)));
  EXPECT_FALSE(IsSeen("Bench"));
  // A card from the bench can't be the one who goes out.
  Drag(Own(16), "DropZone");
  EXPECT_TRUE(CardOn(Own(16)));
  Hold(Own(7), Own(8));
  Step("wait 0.3");
  EXPECT_GT(Find<Playfield::PlaceMovingCardHintMapping>()->Footballs[0]->transform.Position().x,
            At(Own(8)).transform.Position().x)
      << "the footballs lead to the round";
  Do("release");

  Drag(Own(7), "DropZone");
  // Slot 3 refuses this card, so it returns to the bench while the substitution stays open.
  Drag(Own(16), Own(3));
  EXPECT_TRUE(CardOn(Own(16))) << "he is no defender";
  Heard();
  // The new card passes over the free slot 7 and is released on 8. So the slot he takes needn't be
  // the one that was left, and only the place of the release counts.
  Hold(Own(16), Own(7));
  MoveTo(Own(8));
  Step("release");
  EXPECT_EQ(Heard(), "HoverSlot {slot:16}; PickSubstitute {out_slot:7,from_slot:16,to_slot:8}");
}

TEST_F(PitchTest, KeysAlonePlayAndSubstitute) {
  // Tabs on until the card has the focus and lifts it with Return. The limit of 40 ends the search
  // for a card that can't be reached, and the assertion then reports it.
  const auto take = [this](const std::string& place) {
    const KeyboardFocus& focus = Runtime::Current().System<KeyboardFocus>();
    const Object* const card = &CardOn(place)->GetObject();
    for (int tries = 0; tries < 40 && focus.Selected() != card; ++tries) Step("key Tab");
    ASSERT_EQ(focus.Selected(), card);
    Do("key Return");
  };
  Ask("pick_card", {{"can_substitute", true}});
  for (const char* away : {"key Escape", "key Tab"}) {
    take(Own(7));
    EXPECT_EQ(StateOf(7), CardState::Snapped);
    EXPECT_TRUE(Find<Cards::DetailsView>()) << "nobody sees where he would aim a penalty";
    for (const char* zone : {"PickZone", "DropZone"})
      EXPECT_TRUE(At(zone).GetInChildren<Label>()) << zone << " isn't seen";
    Do(away);
    EXPECT_TRUE(CardOn(Own(7))) << away;
  }
  take(Own(16));
  EXPECT_TRUE(CardOn(Own(16))) << "no zone takes him";
  take(Own(7));
  // The lifted card begins at the zone for playing. Right has nowhere to go from there, Left leads
  // to the zone for substitutions, and Return drops it.
  Do("key Right");  // there is nothing further to the right
  EXPECT_EQ(StateOf(7), CardState::Snapped);
  Do("key Left", "key Return");
  // The focus goes to the bench by itself, so one Return lifts the new card and the next puts him
  // in.
  EXPECT_EQ(Runtime::Current().System<KeyboardFocus>().Selected(), &CardOn(Own(16))->GetObject());
  Do("key Return");
  Heard();
  Step("key Return");
  EXPECT_THAT(Heard(), HasSubstr("PickSubstitute {out_slot:7,from_slot:16"));

  // A fresh state clears away the substitution, so the next checks start from a full pitch.
  Tell("Match.Classic.State", State());
  Ask("pick_card");
  take(Own(7));
  Do("key Escape");
  // Each key starts where the one before has ended: from 7 down to 2, back up to 7, left to 6 and
  // up to 12.
  for (const auto& [key, slot] : {std::pair{"key Down", 2}, {"key Up", 7}, {"key Left", 6}, {"key Up", 12}}) {
    Step(key);
    EXPECT_EQ(Runtime::Current().System<KeyboardFocus>().Selected(), &CardOn(Own(slot))->GetObject()) << key;
  }
  take(Own(6));
  Step("key Return");
  EXPECT_THAT(Heard(), HasSubstr("PickCard {slot:6}"));
  Ask("pick_aod", {{"slot", 6}, {"card_id", CardIn(6).id()}});
  // No arrow is needed, because the focus already stands on a value.
  Step("key Return");
  EXPECT_THAT(Heard(), HasSubstr("PickAod {aod:G"));

  Tell("Match.Classic.State", State());
  OfferAddons();
  Runtime::Current().System<KeyboardFocus>().GoTo(Find<Playfield::Addons::CardView>()->GetObject());
  Do("key Return", "key Escape");
  EXPECT_EQ(Heard(), "") << "only the add-on goes back";
}

TEST_F(PitchTest, ArrowsCrossTheGapThatPlayedCardsLeave) {
  KeyboardFocus& focus = Runtime::Current().System<KeyboardFocus>();
  // With 7 and 9 gone, Right from 6 has to reach 10, and Left leads back. With 6 gone as well, the
  // row between 12 and 2 is thinned out, and Down has to pass through it.
  for (const auto& [gone, from, key, to] : {std::tuple{std::set{7, 9}, 6, "key Right", 10},
                                            {std::set{7, 9}, 10, "key Left", 6},
                                            {std::set{6, 7, 9}, 12, "key Down", 2}}) {
    played = gone;
    Ask("pick_card");
    Step("wait 1");
    focus.GoTo(CardOn(Own(from))->GetObject());
    Step(key);
    EXPECT_EQ(focus.Selected(), &CardOn(Own(to))->GetObject()) << key;
  }
}

TEST_F(PitchTest, ByKeysADuelBeginsAtTheValueAndEveryArrowFindsIt) {
  KeyboardFocus& focus = Runtime::Current().System<KeyboardFocus>();
  Reach& reach = Runtime::Current().System<Reach>();
  const auto isAtValue = [&] {
    return focus.Selected() && focus.Selected()->Get<Playfield::ChooseMapping>();
  };
  const Core::Models::CardValues& values = CardIn(7).card_values();
  const std::string highest = std::to_string(std::max({values.Attack, values.Defense, values.GameControl}));
  // The first duel adds the emoji, the paging and the way back to the cards. The second leaves
  // them out, takes the partner out of its slot again and stays open for the walk over the
  // controls at the end.
  for (int duel = 0; duel < 2; ++duel) {
    Ask("pick_card");
    // Inside the loop this name is the card and hides the fixture's set of slots. The card is kept
    // to see whether the focus returns to it.
    Object& played = CardOn(Own(7))->GetObject();
    focus.GoTo(played);
    Do("key Return", "key Return");
    OfferAddons();
    ASSERT_TRUE(isAtValue());
    // The focus begins at the highest of the three values, which is what one would most likely
    // play.
    EXPECT_EQ(focus.Selected()->Get<Playfield::ChooseMapping>()->ValueLabel->Text(), highest);
    Tell("Match.Classic.PreviewPickEffect", {{"estimated_effect", std::vector{999, 1, 2, 3, 10}}});
    Step("wait 0.1");
    EXPECT_EQ(focus.Selected()->name, "ChooseD") << "the server counts in what helps him";
    if (duel == 0) {
      // The first Return opens the emojis and the second sends one. If the focus then stood on a
      // value, one more Return would play the card.
      focus.GoTo(*Scene::Current().Find("Say"));
      Do("key Return", "key Return", "wait 1");
      EXPECT_FALSE(isAtValue()) << "whoever has sent an emoji doesn't mean to play the card";
    }
    for (const std::string type : {"Modification", "Bonus", "Combo"}) {
      // A tab without a button to press is passed over.
      if (Button* const tab = At(type + "Tab").GetInChildren<Button>()) {
        focus.GoTo(tab->GetObject());
        Step("key Return");
        EXPECT_EQ(focus.Selected(), &CardOn("Offer1")->GetObject()) << type;
      }
      if (type == "Modification" && duel == 0) {
        for (const std::string arrow : {"Next", "Prev"}) {
          focus.GoTo(At(arrow));
          Step("key Return");
          EXPECT_EQ(focus.Selected(), &CardOn("Offer1")->GetObject()) << arrow;
        }
      }
      // Whatever tab is open, Down from any of the values has to lead to a card and not past it.
      for (const char* value : {"ChooseD", "ChooseA", "ChooseG"}) {
        focus.GoTo(At(value));
        Step("key Down");
        EXPECT_TRUE(focus.Selected()->Get<Cards::MovingCard>()) << type << " below " << value;
      }
      focus.GoTo(At("ChooseD"));
      // Two steps from D reach G, so neither may stray into the add-ons.
      Do("key Right", "key Right");
      EXPECT_EQ(focus.Selected()->name, "ChooseG") << "past the " << type;
      focus.GoTo(CardOn("Offer1")->GetObject());
      // The first Return lifts the offer and the second puts it into the slot of its type. The
      // focus goes back to the values, ready to play.
      Do("key Return", "key Return");
      EXPECT_TRUE(CardOn(type + "Slot"));
      EXPECT_TRUE(isAtValue()) << "after the " << type;
      if (duel == 0 || type != "Combo") continue;
      // The slot's own button takes the partner out, and the focus has to return to the values
      // from there too.
      focus.GoTo(At("ComboSlot").GetInChildren<Button>()->GetObject());
      Do("key Return");
      EXPECT_FALSE(CardOn("ComboSlot"));
      EXPECT_TRUE(isAtValue()) << "without it";
    }
    if (duel > 0) continue;
    // Takes the pick back. The new turn then starts at the card that was in the duel.
    Do("key Escape");
    Ask("pick_card");
    Step("wait 0.1");
    EXPECT_EQ(focus.Selected(), &played);
  }
  // Starts from each control on the pitch except Abort. Right must not leave the pitch, and at
  // most three steps up have to reach a value, so nobody gets stuck on the way.
  for (Object* control : reach.Controls()) {
    if (!control->GetInParents<Canvas>()->Outermost().IsInWorld() || control->name == "Abort") continue;
    focus.GoTo(*control);
    Step("key Right");
    EXPECT_TRUE(focus.Selected()->GetInParents<Canvas>()->Outermost().IsInWorld()) << control->name;
    for (int steps = 0; steps < 3 && !isAtValue(); ++steps) Step("key Up");
    EXPECT_TRUE(isAtValue()) << "from " << control->name << " he comes to "
                             << (focus.Selected() ? focus.Selected()->name : "nothing");
  }
}

TEST_F(PitchTest, ByKeysAReturnAfterAnEmojiNeitherPlaysTheCardNorTakesItBack) {
  KeyboardFocus& focus = Runtime::Current().System<KeyboardFocus>();
  Ask("pick_card");
  focus.GoTo(CardOn(Own(7))->GetObject());
  focus.GoTo(*Scene::Current().Find("Say"));
  Do("key Return", "key Return", "wait 1");
  // During a turn the emoji leads to the cards, where a Return is still useful.
  EXPECT_TRUE(focus.Selected()->Get<Cards::MovingCard>()) << "an emoji leads back to the cards";
  Do("wait 10", "key Return", "key Return");
  Ask("pick_aod", {{"slot", 7}, {"card_id", CardIn(7).id()}});
  focus.GoTo(*Scene::Current().Find("Say"));
  Do("key Return", "key Return", "wait 1");
  // Empties the record, so that the last Return alone is judged. Neither a PickAod nor an
  // AbortPickAod may come from it.
  Heard();
  Do("key Return");
  EXPECT_EQ(Heard(), "");
}

TEST_F(PitchTest, ByKeysARequiredAddOnComesBeforeTheValue) {
  KeyboardFocus& focus = Runtime::Current().System<KeyboardFocus>();
  Ask("pick_card");
  focus.GoTo(CardOn(Own(7))->GetObject());
  Do("key Return", "key Return");
  OfferAddons();
  EXPECT_TRUE(Shows("Still missing: Bonus card."));
  Heard();
  // The bonus is missing, so this Return sends nothing and takes the focus to the offer instead.
  Do("key Return");
  EXPECT_EQ(Heard(), "");
  EXPECT_EQ(focus.Selected(), &CardOn("Offer1")->GetObject());
  // Lifts the bonus, puts it into its slot and chooses the value, all without an arrow.
  Do("key Return", "key Return", "key Return");
  EXPECT_THAT(Heard(), HasSubstr("{type:bonus,card_id:" + std::to_string(Bonus())));
}

TEST_F(PitchTest, ByKeysATurnBeginsAtTheCardsWhateverHadTheFocusBefore) {
  const KeyboardFocus& focus = Runtime::Current().System<KeyboardFocus>();
  const auto isOnPitch = [&] {
    return focus.Selected() && focus.Selected()->GetInParents<Canvas>()->Outermost().IsInWorld();
  };
  Do("key Right");
  // The focus has to be off the pitch here, or the test would prove nothing.
  ASSERT_TRUE(focus.Selected() && !isOnPitch());
  Ask("pick_card");
  Do("key Right");
  EXPECT_TRUE(isOnPitch()) << (focus.Selected() ? focus.Selected()->name : "none");
}

TEST_F(PitchTest, ByKeysATurnDoesNotBeginAtTheCardThatWasPlayedBefore) {
  Do("key Right");
  played = {5, 6, 7, 9, 10, 12};  // the defenders are left, who stand behind it
  // Card 14 is first told as the pick and only later counted among the played ones, as happens
  // when a round ends between two turns. The focus must not linger where it lay.
  mine["pick"] = ValueDictionary{{"slots", std::vector{14}}, {"aod", "A"}};
  Tell("Match.Classic.State", State());
  Do("wait 1");
  mine.Remove("pick");
  played.insert(14);
  Ask("pick_card");
  EXPECT_EQ(Runtime::Current().System<KeyboardFocus>().Selected(), &CardOn(Own(1))->GetObject());
}

TEST_F(PitchTest, ByKeysATurnLeavesTheFocusInTheDialogThatIsOpen) {
  KeyboardFocus& focus = Runtime::Current().System<KeyboardFocus>();
  Do("wait 1");
  focus.GoTo(*Scene::Current().Find("Say"));
  // Opens the emojis and moves to another one, so a focus that was merely reset would be noticed.
  Do("key Return", "key Right");
  const Object* const chosen = focus.Selected();
  Ask("pick_card");
  EXPECT_EQ(focus.Selected(), chosen);
  // Only when the dialog closes may the focus go to the cards.
  Do("key Escape");
  EXPECT_EQ(focus.Selected(), &CardOn(Own(12))->GetObject());
}

TEST_F(PitchTest, ByKeysScoutingBeginsAtTheFirstOfTheOpponentsCardsThatLieFaceDown) {
  Do("key Right");
  // Return is pressed without an arrow, so it clicks where the focus begins. Once 14 has been
  // scouted, the next one has to begin at 12.
  for (const int front : {14, 12}) {
    Ask("pick_opponent_card", {{"type", "scout"}});
    Do("wait 1", "key Return");
    EXPECT_EQ(Heard(), "PickOpponentCard {slot:" + std::to_string(front) + "}");
    scouted.insert(front);
    Tell("Match.Classic.State", State());
  }
}

TEST_F(PitchTest, TheKeeperTakesNoPenaltyAndAScoutClicks) {
  Ask("pick_penalty_shooter");
  // The keeper can be lifted, which sends a HoverSlot, but the zone doesn't take him. The same
  // drag with 12 goes through.
  Drag(Own(0), "PickZone");
  Drag(Own(12), "PickZone");
  EXPECT_EQ(Heard(), "HoverSlot {slot:0}; HoverSlot {slot:12}; PickPenaltyShooter {slot:12}");

  // A scout may look at the keeper, at the pitch and at the bench alike, so one slot of each is
  // clicked.
  for (int slot : {0, 12, 18}) {
    Ask("pick_opponent_card", {{"type", "scout"}});
    Step("click " + PointOf(At(Opposing(slot))));
    EXPECT_EQ(Heard(), "PickOpponentCard {slot:" + std::to_string(slot) + "}");
    Tell("Match.Classic.State", State());
  }
  for (int slot = 0; slot < Match::Stores::GameState::SlotCount; ++slot) scouted.insert(slot);
  Tell("Match.Classic.State", State());
  Ask("pick_opponent_card", {{"type", "scout"}});
  Step("click " + PointOf(At(Opposing(12))));
  EXPECT_EQ(Heard(), "PickOpponentCard {slot:12}") << "none lies face down, but the server asks";
}

TEST_F(PitchTest, ACardThatIsTakenOutOfTheHandIsNotPlayed) {
  // Time runs out, and the server plays the very card that he holds, or another one.
  for (int played : {7, 6}) {
    // Clears the pick of the pass before, so that the player holds a card anew.
    mine.Remove("pick");
    Ask("pick_card");
    Hold(Own(7), "PickZone");
    // The button is still down when the time runs out. From here on no move and no release may
    // send anything, so the first HoverSlot stays the only message.
    Tell("Match.Classic.Timeout");
    mine["pick"] = ValueDictionary{{"slots", std::vector{played}}, {"aod", "A"}};
    Tell("Match.Classic.State", State());
    Step("wait 0.7");
    MoveTo(Own(9));
    MoveTo("PickZone");
    Do("release");
    EXPECT_EQ(Heard(), "HoverSlot {slot:7}");
    // If the held card itself was played, its slot is empty. If it was 6, the held card is back in
    // its place. Either way a card lies in the zone.
    EXPECT_EQ(CardOn(Own(7)) == nullptr, played == 7);
    EXPECT_TRUE(CardOn("PickZone"));
  }

  mine.Remove("pick");
  Ask("pick_card");
  Hold(Own(7), "PickZone");
  Get<Qel::Notifications::INotifier>()->ShowError("lobby.error.join_match");
  Do("wait 0.5", "release");
  EXPECT_EQ(Heard(), "HoverSlot {slot:7}") << "a popup has covered it";
  EXPECT_TRUE(CardOn(Own(7)));
}

TEST_F(PitchTest, TheFirstTurnIsAnnouncedByAWaveAndEveryTurnByTheLine) {
  const auto isSwollen = [&](int slot) {
    return CardOn(Own(slot))->GetInChildren<Animator>()->IsCurrent("Highlight");
  };
  Ask("pick_card");
  Step("wait 0.2");
  // The wave runs from the keeper to the front: at 0.2 he is swollen and 14 isn't yet, and 0.4
  // later it has reached 14.
  EXPECT_TRUE(isSwollen(0));
  EXPECT_FALSE(isSwollen(14));
  EXPECT_FALSE(IsSeen("OwnHalf"));
  Step("wait 0.4");
  EXPECT_TRUE(isSwollen(14));
  EXPECT_TRUE(IsSeen("OwnHalf"));
  // A card in the hand hides the line, and it returns with the release. The wave doesn't come
  // again.
  Press(Own(14));
  Step("wait 0.4");
  EXPECT_FALSE(IsSeen("OwnHalf"));
  Do("release");
  EXPECT_FALSE(isSwollen(14));
  EXPECT_TRUE(IsSeen("OwnHalf"));
}

TEST_F(PitchTest, ACardCarriesItsBadgesAndAnUnknownOneHasAPicture) {
  const auto slot = [](int number, int card, int combo) {
    return ValueDictionary{
        {"slot", number}, {"card_id", card}, {"combo_indicator", combo}, {"revealed", number == 2}};
  };
  // Slot 1 has a kind of combo that exists, slot 2 one that doesn't but is revealed, and slot 4
  // has a card that nobody knows and no combo.
  const ValueList slots{slot(1, CardIn(1).id(), 2), slot(2, CardIn(2).id(), 3), slot(4, 987654, -1)};
  Tell("Match.Classic.State",
       {{"players", ValueList{ValueDictionary{{"user_uid", Uid()}, {"slots", slots}}}}});
  Step("wait 0.5");
  EXPECT_TRUE(CardOn(Own(1))->GetInChildren<Cards::ComboIndicatorView>());
  EXPECT_FALSE(CardOn(Own(1))->GetInChildren<Cards::RevealedView>());
  EXPECT_FALSE(CardOn(Own(2))->GetInChildren<Cards::ComboIndicatorView>()) << "there is no such kind";
  EXPECT_TRUE(CardOn(Own(2))->GetInChildren<Cards::RevealedView>());
  EXPECT_EQ(FaceOf(*CardOn(Own(4))), "DefaultPicture");
}

TEST_F(PitchTest, TheLeadShowsItsLetterItsPartnerAndAModification) {
  const auto& pick = *At("OtherField").Get<Playfield::FieldMapping>();
  // With help the opponent has played 7 together with 9 and a modification, without it 7 alone. So
  // slot 9 is empty and both marks are lit in the first pass only.
  for (const bool isHelped : {true, false}) {
    theirs["pick"] = ValueDictionary{
        {"slots", isHelped ? std::vector{7, 9} : std::vector{7}}, {"aod", "G"}, {"used_mod", isHelped}};
    Ask("pick_card", {{"restricted_aod", "G"}});
    EXPECT_FALSE(CardOn(Opposing(7)));
    EXPECT_EQ(!CardOn(Opposing(9)), isHelped);
    EXPECT_TRUE(pick.CardValueType->TypeGameControl->ActiveInHierarchy());
    EXPECT_EQ(pick.CardValueType->UsedCombo->ActiveInHierarchy(), isHelped);
    EXPECT_EQ(pick.CardValueType->UsedModification->ActiveInHierarchy(), isHelped);
    Tell("Match.Classic.State", State());
  }
}

TEST_F(PitchTest, NoCardBlinksWithANewState) {
  Tell("Match.Classic.State", State());
  for (int frame = 0; frame < 10; ++frame) {
    // Goes frame by frame, because a face that is wrong for a single frame would be missed by a
    // wait.
    program->journey.Frame();
    for (const std::string& place : {Own(7), Opposing(7)})
      ASSERT_EQ(FaceOf(*CardOn(place)), "PitchFace") << place;
  }
}

TEST_F(PitchTest, AllThatIsTouchedIsInViewAtEveryShape) {
  const auto expectInView = [&](std::initializer_list<std::string> places) {
    // The widths give 4:3, 16:9 and 20:9 at the same height.
    for (const Vector2 size : {Vector2{1200, 900}, {1600, 900}, {2000, 900}}) {
      Step("size " + std::to_string(size.x) + " 900");
      for (const std::string& place : places) {
        const Vector2 point = Journey::CentreOf(At(place));
        // Leaves a margin of 40 at each edge, so at a width of 1200 the point has to lie between
        // 40 and 1160.
        EXPECT_TRUE((Rect{40, 40, size.x - 80, size.y - 80}).Contains(point)) << place << " at " << size.x;
        // The topmost object at the point must belong to the world. If it is part of a canvas on
        // the screen, that canvas covers the place and would take the press.
        const Object* hit = program->runtime.System<HitTest>().At(point).object;
        EXPECT_TRUE(hit && hit->GetInParents<Canvas>()->Outermost().IsInWorld())
            << place << " is covered at " << size.x;
      }
    }
  };
  Ask("pick_card");
  expectInView({Own(0), Own(1), Own(5), Own(14), Own(16), "PickZone"});
  OfferAddons();
  expectInView({"Abort", "ChooseD", "ChooseG", "BonusTab", "Prev", "Offer1", "ComboSlot"});
}

}  // namespace
