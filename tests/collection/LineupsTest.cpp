/*
 * Drives the line-up list and its editor with clicks, keys and server pushes, then compares the
 * screen with what the controllers hold. A test begins on the list, where the new guest has one
 * active line-up. Editor tests go on from there and check either the line-up being edited or,
 * after a save, the one in the list. Interventions make the server refuse, delay, alter or cut a
 * message, so they have to be set before the step that triggers it.
 */
#include "tests/collection/LineupsTest.h"

#include "backend/commands/Lineups.h"
#include "backend/commands/match/Classic.h"
#include "cards/shared/views/CardOverlay.h"
#include "collection/lineups/views/Editor.h"
#include "collection/lineups/views/ManageLineups.h"
#include "core/tracking/Signals.h"
#include "engine/ui/KeyboardFocus.h"
#include "tests/game/Census.h"

using Backend::Intervention;
using Lineups::Models::NoCard;
using Lineups::Views::ManageLineups::LineupItemMapping;
using testing::ElementsAre;

namespace {

class LineupList : public LineupsTest {
 protected:
  // Rows follow the order of Listed(), so Row(0) shows Listed()[0]. The list must be on screen. A
  // row can exist without a line-up: the one after the last line-up holds the add button.
  LineupItemMapping& Row(int index) {
    return *Find<Lineups::Views::ManageLineupsMapping>()
                ->LineupHolder->Children()
                .at(index)
                ->Get<LineupItemMapping>();
  }
};

// Derives from LineupList because many editor tests prepare or check rows as well.
class LineupEditor : public LineupList {
 protected:
  bool CanSave() { return Find<Lineups::Views::Edit::LineupInfoMapping>()->SaveButton->Interactable(); }
  // Counts card views, not slots: the guest's first line-up gives 16 although there are 21 slots,
  // and the list gives 0.
  int CardsOnThePitch() { return static_cast<int>(All<Lineups::Views::Edit::CardView>().size()); }
  void ForceLeave() { Me().Push("Lineup.ForceLeaveEdit"); }

  // Makes the server ask for a line-up built from one club's cards, with a time limit in seconds.
  // The answer arrives through the callback, which copies the slots.
  void AskForCupLineup(double seconds) {
    std::vector<int> lent;
    for (const Backend::Card* card : Backend::CardsOfClub("torvela")) lent.push_back(card->id());
    Backend::AskForLineup(Me(), lent, seconds, lifetime, [this](const auto& lineup) {
      handedIn.assign(lineup.slots.begin(), lineup.slots.end());
    });
  }
  // Empty until the server has received the requested line-up.
  std::vector<int> handedIn;
};

}  // namespace

TEST_F(LineupList, DuplicatesUpToTheMaximumActivatesAndDeletes) {
  std::vector<std::string> tracked;
  Get<Tracking::Signals::EventSignals>()->LineupDelete.AddListener(
      lifetime, [&](const Tracking::Models::LineupPayload& payload) { tracked.push_back(payload.LineupId); });
  ASSERT_EQ(Listed().Count(), 1);
  EXPECT_TRUE(Row(0).ActiveMarker->ActiveSelf());
  EXPECT_FALSE(Row(0).DeleteButton->Interactable());
  EXPECT_TRUE(Shows("lineups.add"));
  for (int slot = 0; slot < 21; ++slot)
    EXPECT_EQ(Row(0).Formation->PlayerCardSlots[slot]->ActiveSelf(), Listed()[0]->slots()[slot] != NoCard)
        << slot;

  // There is one line-up at first, so four clicks reach the maximum of five and the fifth must add
  // nothing.
  for (int copy = 0; copy < 5; ++copy) Do("click Duplicate");
  ASSERT_EQ(Listed().Count(), 5);
  EXPECT_FALSE(Row(4).DuplicateButton->Interactable());
  EXPECT_FALSE(Shows("lineups.add"));

  // The active line-up can't be deleted. Activating the last row frees the first one for the
  // deletions below.
  Click(Row(4).SetActiveButton->GetObject());
  EXPECT_TRUE(Row(4).ActiveMarker->ActiveSelf());
  EXPECT_FALSE(Row(0).ActiveMarker->ActiveSelf());

  const std::string first = Listed()[0]->lineup_uid();
  Do("click Delete", "click No");
  EXPECT_EQ(Listed().Count(), 5);
  Do("click Delete", "click Yes", "click Delete", "click Yes");
  EXPECT_EQ(Listed().Count(), 3);
  // The signal fires on the click on Delete, before the question is answered. The refused deletion
  // therefore counts too: the first line-up appears twice, then the one that moved up into its
  // place.
  EXPECT_THAT(tracked, ElementsAre(first, first, testing::Ne(first)));
  // Three line-ups fill rows 0 to 2, so row 3 offers the add button and row 4 is hidden.
  EXPECT_TRUE(Row(3).AddButton->GetObject().ActiveSelf());
  EXPECT_FALSE(Row(4).ActiveSelf());
}

TEST_F(LineupList, LeftAndRightStayInTheirRowWhereTheActiveOneLacksAButton) {
  Do("click Duplicate");
  Click(Row(1).SetActiveButton->GetObject());
  KeyboardFocus& focus = program->runtime.System<KeyboardFocus>();
  for (const std::string key : {"Left", "Right"}) {
    // Each direction starts from Edit again, because the presses before have moved the focus.
    focus.GoTo(Row(1).EditButton->GetObject());
    for (int presses = 0; presses < 3; ++presses) Do("key " + key);
    EXPECT_TRUE(focus.Selected()->IsBelow(Row(1).GetObject())) << key;
  }
}

TEST_F(LineupEditor, ANewLineupIsBuiltNamedAndActivatedAndOutlastsARestart) {
  Do("click AddLineup");
  ASSERT_EQ(Place(), Editor);
  EXPECT_EQ(Edited()->label(), "My line-up");
  EXPECT_TRUE(Shows("errors.lineup_no_keeper"));
  EXPECT_FALSE(CanSave());

  Do("click 0");
  const int keeper = Pick();
  EXPECT_TRUE(Shows("errors.lineup_too_few"));
  EXPECT_TRUE(Shows("1 / 11"));
  // With only the keeper set, autocomplete fills the rest without a question and leaves slot 0
  // alone.
  Do("click Autocomplete", "click Highest card sum, for Head-to-head");
  EXPECT_FALSE(Shows("errors.lineup_too_few"));
  EXPECT_EQ(CardsOnThePitch(), 16);
  const auto slots = Edited()->slots();
  EXPECT_EQ(slots[0], keeper);

  // Count gives a reference into the fixture's map, so the number keeps rising as messages come.
  // It starts here, after the validations that the picks caused.
  const int& validations = Count("Lineup.Validate");
  // The tag in the name must later appear in the list as typed, not be taken as formatting.
  Do("click Name", "key Control+A", "key Backspace", "type Sunday <b>Eleven");
  EXPECT_EQ(validations, 0);
  Do("click Save");
  ASSERT_EQ(Place(), TheList);
  EXPECT_EQ(Edited(), nullptr);
  Click(Row(1).SetActiveButton->GetObject());

  // Starting again drops what the client held, so what the list shows next has come from the
  // server.
  Start();
  ToTheList();
  ASSERT_EQ(Listed().Count(), 2);
  EXPECT_TRUE(Shows("Sunday <b>Eleven"));
  EXPECT_TRUE(Listed()[1]->is_active());
  EXPECT_EQ(Listed()[1]->slots(), slots);
}

TEST_F(LineupEditor, CardsAreHeldMovedAndClearedAndCancelKeepsNothing) {
  const auto stored = Listed()[0]->slots();
  Do("click Edit");
  const int& validations = Count("Lineup.Validate");

  // Holding a card shows it large. Letting go must not count as a click as well, which would open
  // the picker.
  Do("press 0");
  EXPECT_TRUE(Find<Shared::Views::CardOverlayMapping>());
  Do("release");
  EXPECT_FALSE(Find<Picker>());
  Do("click 0", "click ClosePicker");
  EXPECT_EQ(validations, 0);

  const auto views = All<Lineups::Views::Edit::CardView>();
  // The search skips the keeper's slot but the index still counts from slot 0: if slot 16 is the
  // first empty one, free is 16.
  const int free = static_cast<int>(std::find(stored.begin() + 1, stored.end(), NoCard) - stored.begin());
  Do("click " + std::to_string(free));
  // Dimmed cards are those already in the line-up, so this pick moves a card instead of adding
  // one.
  const int moved = Pick(true);
  auto expected = stored;
  // The old slot has to be emptied before the new one is set; the other way round, the replacement
  // would wipe the moved card from both.
  std::ranges::replace(expected, moved, NoCard);
  expected[free] = moved;
  EXPECT_EQ(Edited()->slots(), expected);
  // Compares the view pointers themselves: the moved card keeps its view, and the others keep
  // theirs.
  EXPECT_EQ(All<Lineups::Views::Edit::CardView>(), views) << "no card may be composed again";
  EXPECT_EQ(validations, 1);

  Do("click 0", "click NoCard");
  EXPECT_EQ(CardsOnThePitch(), 15);
  EXPECT_TRUE(Shows("errors.lineup_no_keeper"));
  EXPECT_FALSE(CanSave());

  // The first Escape must not leave the editor yet; only the second does, and the list still has
  // the slots from before.
  Do("key Escape");
  ASSERT_NE(Place(), TheList) << "one key too many would lose his changes";
  Do("key Escape");
  ASSERT_EQ(Place(), TheList);
  EXPECT_EQ(Listed()[0]->slots(), stored);
}

TEST_F(LineupEditor, ArrowsLeadFromTheLastDefenderToSave) {
  Do("click Edit");
  KeyboardFocus& focus = program->runtime.System<KeyboardFocus>();
  // The same three presses must reach Save in a wide window and in one taller than it is wide.
  for (const std::string size : {"1920 1440", "960 1060"}) {
    Do("size " + size);
    focus.GoTo(*Scene::Current().Find("5"));
    Do("key Down", "key Down", "key Down");
    EXPECT_EQ(focus.Selected()->name, "Save") << size;
  }
}

TEST_F(LineupEditor, KeysThatEndTypingTheNameKeepIt) {
  for (const std::string key : {"Return", "Escape"}) {
    // The name typed is the key's own name, so the label shows which round stored it. The first
    // press only ends typing; the later Return saves.
    Do("click Edit", "click Name", "key Control+A", "type " + key, "key " + key, "wait 1", "key Return",
       "wait 1");
    ASSERT_EQ(Place(), TheList) << key;
    EXPECT_EQ(Listed()[0]->label(), key);
  }
}

TEST_F(LineupEditor, ByKeysTheCardPickerBeginsAtACardThatTheLineupLacks) {
  GrantAllCards();
  Do("click Edit");
  KeyboardFocus& focus = program->runtime.System<KeyboardFocus>();
  focus.GoTo(*Scene::Current().Find("5"));
  // The first Return opens the picker, the second takes the card that has the focus at once.
  Do("key Return", "wait 0.5", "key Return", "wait 0.5");
  EXPECT_TRUE(focus.HasKeyboard());
  EXPECT_FALSE(Find<Shared::Views::CardPicker::PickCardExplorerMapping>()) << "it has taken the card";

  focus.GoTo(*Scene::Current().Find("5"));
  Do("key Return", "wait 0.5");
  EXPECT_FALSE(focus.Selected()
                   ->GetInParents<Shared::Views::CardPicker::CardMapping>()
                   ->SilentBackground->ActiveSelf())
      << "he is in the line-up already";
  const std::string card = focus.Selected()->name;
  // Forty steps to the right must end on the card where they began, with the keyboard focus kept
  // on the way, even on a shorter page.
  for (int steps = 0; steps < 40; ++steps) {
    Do("key Right", "wait 0.5");
    EXPECT_TRUE(focus.HasKeyboard()) << "the last page has fewer cards";
  }
  EXPECT_EQ(focus.Selected()->name, card);
}

TEST_F(LineupEditor, AnAddOnIsSetAndRemoved) {
  GrantAllCards();
  // Reads the stored line-up, not the edited one, so it shows a change only after Save.
  const auto stadium = [this] { return Listed()[0]->addon_cards.GetAddonForType("stadium")->card_id(); };
  Do("click Edit", "click AddonStadium");
  EXPECT_EQ(All<Lineups::Views::Edit::AddonCardView>().size(), 4u);
  EXPECT_FALSE(Shows("edit_lineup.addon.helps_nobody"));
  const int picked = Pick();
  // The warning doesn't prevent saving: the stadium is stored all the same.
  EXPECT_TRUE(Shows("edit_lineup.addon.helps_nobody")) << "it is another club's";
  Do("click Save");
  EXPECT_EQ(stadium(), picked);
  Do("click Edit", "click AddonStadium", "click NoCard");
  EXPECT_FALSE(Shows("edit_lineup.addon.helps_nobody"));
  Do("click Save");
  EXPECT_EQ(stadium(), NoCard);
  Do("click Edit");
  Click(Find<Lineups::Views::Edit::AddonCardsMapping>()->AddonStadium->Tooltip->GetObject());
  EXPECT_TRUE(std::ranges::any_of(All<Label>(), [](const Label* label) {
    return label->Text().find("A stadium helps its club's players") != std::string::npos;
  }));
}

TEST_F(LineupEditor, AFullTeamIsFilledAfreshOnlyAfterAQuestion) {
  GrantAllCards();
  Do("click Edit");
  const auto starters = Edited()->slots();
  Do("click Autocomplete", "click Highest card sum, for Head-to-head", "click No");
  EXPECT_EQ(Edited()->slots(), starters);
  Do("click Autocomplete", "click Highest card sum, for Head-to-head", "click Yes");
  // Without a limit the sum exceeds 3100, which gives the limited fills below something to bring
  // down.
  EXPECT_GT(Edited()->card_sum(), 3100);
  for (const char* limit : {"click Card sum up to 2,950", "click Card sum up to 3,100"})
    Do("click Autocomplete", limit, "click Yes");
  EXPECT_LE(Edited()->card_sum(), 3100);
  EXPECT_TRUE(CanSave());
}

TEST_F(LineupEditor, ShortSlotsAndUnknownCardsLookEmpty) {
  GrantAllCards();
  constexpr int Unknown = 987654;
  const int keeper = Listed()[0]->slots()[0];
  // The reply has two slots instead of 21, and the second holds an id that is in no catalogue.
  Server().interventions.Next("Lineup.EditOrCreate", {.change = [&](ValueDictionary& lineup) {
                                lineup["slots"] = std::vector{keeper, Unknown};
                              }});
  Do("click Edit");
  EXPECT_EQ(CardsOnThePitch(), 1);
  Do("click 20");
  const int picked = Pick();
  auto expected = Lineups::Models::EditLineup::EmptySlots();
  // The missing slots are filled up with NoCard, and the unknown id stays in the data though no
  // card is drawn for it. The result is keeper, 987654, eighteen empty slots, then the picked
  // card.
  expected[0] = keeper, expected[1] = Unknown, expected[20] = picked;
  EXPECT_EQ(Edited()->slots(), expected);
}

TEST_F(LineupEditor, ARefusalIsReadAndChangesNothing) {
  Do("click Duplicate");
  // The cases build on each other: a refused autocomplete leaves the editor open for Save, and a
  // refused Save leaves it open for Cancel.
  const struct {
    const char* request;
    std::vector<const char*> steps;
    const char* endsAt;
  } cases[] = {
      {"Lineup.Duplicate", {"click Duplicate"}, TheList},
      {"Lineup.SetActive", {"click Second Activate"}, TheList},
      {"Lineup.Delete", {"click Second Delete", "click Yes"}, TheList},
      {"Lineup.EditOrCreate", {"click Edit"}, TheList},
      {"Lineup.Autocomplete",
       {"click Edit", "click Autocomplete", "click Highest card sum, for Head-to-head", "click Yes"},
       Editor},
      {"Lineup.Save", {"click Save"}, Editor},
      {"Lineup.List", {"click Cancel"}, TheList},
  };
  // The rows' buttons share their names, so those of the second row get their own for the click
  // steps.
  Row(1).SetActiveButton->GetObject().name = "Second Activate";
  Row(1).DeleteButton->GetObject().name = "Second Delete";
  for (const auto& [request, steps, endsAt] : cases) {
    SCOPED_TRACE(request);
    // Only the next request of this name is refused, so the Edit click in the autocomplete case
    // gets through.
    Server().interventions.Next(request, {.error = "lineup_unknown"});
    for (const char* step : steps) Do(step);
    EXPECT_TRUE(Shows("errors.lineup_unknown"));
    Do("click Ok");
    ASSERT_EQ(Place(), endsAt);
    ASSERT_EQ(Listed().Count(), 2);
    EXPECT_TRUE(Listed()[0]->is_active());
    // The refused fill and save must leave the 16 cards as they were; on the list there are no
    // card views.
    EXPECT_EQ(CardsOnThePitch(), Place() == Editor ? 16 : 0);
  }
}

TEST_F(LineupEditor, InputWaitsForAnAnswerThatIsHeldBack) {
  // The order matters here too. Activating the second line-up allows the first to be deleted, and
  // clearing the keeper means that autocomplete asks no question.
  const std::pair<const char*, std::vector<const char*>> cases[] = {
      {"Lineup.Duplicate", {"click Duplicate"}},
      {"Lineup.SetActive", {"click Second Activate"}},
      {"Lineup.Delete", {"click Delete", "click Yes"}},
      {"Lineup.EditOrCreate", {"click Edit"}},
      {"Lineup.Validate", {"click 0", "click NoCard"}},
      {"Lineup.Autocomplete", {"click Autocomplete", "click Highest card sum, for Head-to-head"}},
      {"Lineup.Save", {"click Save"}},
      {"Lineup.List", {"click Edit", "click Cancel"}},
      {"Training.Update", {"click Training"}},
  };
  // Row 1 holds no line-up yet, but its button already exists; the first case puts the duplicate
  // into that row.
  Row(1).SetActiveButton->GetObject().name = "Second Activate";
  for (const auto& [request, steps] : cases) {
    SCOPED_TRACE(request);
    Server().interventions.Next(request, {.delay = Intervention::UntilReleased});
    // Two seconds after each step the answer is still held back, so the blocking view must be up.
    for (const char* step : steps) Step(step, "wait 2");
    EXPECT_TRUE(Find<Qel::Suspending::BlockPopupView>());
    Server().interventions.Release(request);
    Do("wait 0");
  }
}

TEST_F(LineupEditor, ARefusedValidationIsNoPopupAndTheNextOneCounts) {
  // A known error code is shown as its translation, while a text without one is shown as it came.
  const std::pair<std::string, std::string> refusals[] = {
      {"lineup_unsound", Get<Qel::I18n::IBabel>()->Get("errors.lineup_unsound")}, {"Not now", "Not now"}};
  Do("click AddLineup");
  for (int slot = 0; const auto& [error, text] : refusals) {
    Do("click " + std::to_string(slot++));
    Server().interventions.Next("Lineup.Validate", {.error = error});
    Pick();
    EXPECT_EQ(Find<Lineups::Views::Edit::ValidationMessageMapping>()->Label->Text(), text);
    EXPECT_FALSE(CanSave());
  }
  // An accepted validation after the fill replaces the refusal, so saving is possible again.
  Do("click Autocomplete", "click Highest card sum, for Head-to-head");
  EXPECT_TRUE(CanSave());
}

TEST_F(LineupEditor, AForcedLeaveSavesWhatStandsAndClosesWhatIsOpen) {
  Do("click AddLineup", "click 0");
  const int keeper = Pick();
  // Leaves a picker open for the forced leave to close.
  Do("click 1");
  ForceLeave();
  Do("wait 1");
  EXPECT_FALSE(Find<Picker>());
  EXPECT_TRUE(Shows("edit_or_create_lineup.force_leave_message"));
  Do("click Ok");
  ASSERT_EQ(Place(), TheList);
  ASSERT_EQ(Listed().Count(), 2);
  // A single card is enough here: the forced leave stores the unfinished line-up.
  EXPECT_EQ(Listed()[1]->slots()[0], keeper);

  const int& filled = Count("Lineup.Autocomplete");
  Do("click Edit", "click Autocomplete", "click Highest card sum, for Head-to-head");
  ForceLeave();
  // The question is still open when the leave comes. Answering Yes then must not send an
  // autocomplete request.
  Do("wait 1", "click Yes", "click Ok");
  EXPECT_EQ(Place(), TheList);
  EXPECT_EQ(filled, 0);

  // This time the menu of fill options is open, and it must be gone after the leave.
  Do("click Edit", "click Autocomplete");
  ForceLeave();
  Do("wait 1", "click Ok");
  EXPECT_FALSE(Shows("edit_lineup.autocomplete.max_cardsum.none"));
}

TEST_F(LineupEditor, AForcedLeaveBeforeTheLineupHasComeSavesNothingAndTheLateReplyOpensNothing) {
  // The push goes out before the answer, which is then held for three seconds, so the order to
  // leave reaches a client that has no line-up yet.
  Server().On("Lineup.EditOrCreate", [](Backend::Call& call) {
    call.player.Push("Lineup.ForceLeaveEdit");
    call.Answer({{"slots", Lineups::Models::EditLineup::EmptySlots()}});
  });
  Server().interventions.Next("Lineup.EditOrCreate", {.delay = 3});
  Do("click AddLineup", "wait 4");
  EXPECT_EQ(Place(), TheList);
  EXPECT_EQ(Listed().Count(), 1);
  EXPECT_FALSE(Shows("edit_or_create_lineup.force_leave_message"));
}

TEST_F(LineupEditor, AForcedLeaveWhileSavingStoresANewLineupOnce) {
  Do("click AddLineup", "click Autocomplete", "click Highest card sum, for Head-to-head");
  // Delays the push by half a second, so that it arrives after the click on Save.
  Server().interventions.Next("Lineup.ForceLeaveEdit", {.delay = 0.5});
  ForceLeave();
  Do("click Save", "click Ok");
  EXPECT_EQ(Place(), TheList);
  // One line-up from the start and one new: a third would mean that both the save and the leave
  // had stored it.
  EXPECT_EQ(Listed().Count(), 2);
}

TEST_F(LineupEditor, ACupLineupIsSaved) {
  int screenEvents = 0;
  // Adds one for each signal whose payload is marked as a tournament's, and nothing for others.
  Get<Tracking::Signals::ScreenSignals>()->LineupScreenSignal.AddListener(
      lifetime,
      [&](const Tracking::Models::LineupPayload& payload) { screenEvents += payload.IsTournament; });
  AskForCupLineup(60);
  Do("wait 2");
  ASSERT_EQ(Place(), Editor);
  EXPECT_EQ(screenEvents, 2);
  // A requested line-up can't be cancelled or renamed, and it shows the time left.
  EXPECT_FALSE(Shows("gen.cancel"));
  EXPECT_FALSE(Find<InputField>());
  EXPECT_TRUE(Find<Core::Views::Countdown::CountdownHolder>());
  Do("click 20", "click NoCard");
  const auto slots = Edited()->slots();
  Do("click Save");
  EXPECT_EQ(handedIn, slots);
  EXPECT_EQ(Place(), TheList);
  // The line-up goes to whoever asked for it and is not added to the guest's own list.
  EXPECT_EQ(Listed().Count(), 1);
}

TEST_F(LineupEditor, ACupLineupRunsOutWithAPickerOpen) {
  AskForCupLineup(10);
  Do("wait 2", "click 20", "click NoCard", "click 0");
  // Copied while the editor is open, since Edited() gives null once it has closed. Nobody clicks
  // Save: the end of the time hands the slots in, including the one just cleared.
  const auto slots = Edited()->slots();
  Do("wait 7");
  EXPECT_EQ(handedIn, slots);
  EXPECT_EQ(Place(), TheList);
  EXPECT_FALSE(Find<Picker>());
  EXPECT_FALSE(Shows("edit_or_create_lineup.force_leave_message"));
}

TEST_F(LineupEditor, ACupLineupThatComesWhileTheEditorComesOrGoesIsEdited) {
  for (const char* step : {"click Edit", "click Cancel"}) {
    SCOPED_TRACE(step);
    Step(step, "wait 0.1");
    // The step's text serves as the line-up's id, which proves that this push, and not the guest's
    // own line-up, is being edited. It is sent 0.1 seconds into the change of screens.
    Me().Push("Lineup.EditOrCreate",
              {{"lineup_uid", step}, {"slots", Listed()[0]->slots()}, {"cd", Backend::CountdownOf(60, 60)}});
    Do("wait 1");
    ASSERT_EQ(Place(), Editor);
    ASSERT_TRUE(Edited());
    EXPECT_EQ(Edited()->lineup_uid(), step);
    EXPECT_EQ(CardsOnThePitch(), 16);
  }
}

TEST_F(LineupEditor, ACupLineupThatCrossesHisOwnRequestStays) {
  const auto slots = Listed()[0]->slots();
  Server().On("Lineup.EditOrCreate", [&](Backend::Call& call) {
    call.player.Push("Lineup.EditOrCreate",
                     {{"lineup_uid", "cup"}, {"slots", slots}, {"cd", Backend::CountdownOf(60, 60)}});
    // The answer to the guest's own request follows the push and is empty. Were it to win, the
    // pitch would show 0 cards instead of 16.
    call.Answer({{"slots", Lineups::Models::EditLineup::EmptySlots()}});
  });
  Do("click AddLineup");
  ASSERT_EQ(Place(), Editor);
  EXPECT_EQ(Edited()->lineup_uid(), "cup");
  EXPECT_EQ(CardsOnThePitch(), 16);
}

TEST_F(LineupEditor, OnlyALineupThatHeHasNotAskedForOpensTheEditorByItself) {
  // The reply takes 25 seconds. Ok closes the message that comes before it, and the reply must not
  // open the editor afterwards.
  Server().interventions.Next("Lineup.EditOrCreate", {.delay = 25});
  Do("click Edit", "click Ok", "wait 10");
  EXPECT_EQ(Place(), TheList) << "the answer was late";

  // Some servers give every line-up a countdown, others none.
  Server().interventions.Next("Lineup.EditOrCreate", {.change = [](ValueDictionary& lineup) {
                                lineup["cd"] = Backend::CountdownOf(60, 60);
                              }});
  Do("click Edit", "click Cancel");
  // This one has no countdown and still opens the editor, while the late answer above did not:
  // what decides is whether the guest had asked for it.
  Me().Push("Lineup.EditOrCreate", {{"lineup_uid", "cup"}, {"slots", Listed()[0]->slots()}});
  Do("wait 1");
  EXPECT_EQ(Place(), Editor);
}

TEST_F(LineupEditor, ASecondLineupReplacesTheFirstInTheOpenEditor) {
  AskForCupLineup(60);
  Do("wait 2", "click AddonLogo");
  Backend::AskForLineupAgain(Me());
  Do("wait 0");
  EXPECT_FALSE(Find<Picker>());

  // Counting starts after the replacement. One message for each action shows that the first
  // line-up's editor no longer reacts alongside the second's.
  const int &validations = Count("Lineup.Validate"), &filled = Count("Lineup.Autocomplete");
  Do("click AddonLogo");
  EXPECT_EQ(All<Picker>().size(), 1u);
  Do("click NoCard");
  EXPECT_EQ(validations, 1);
  Do("click Autocomplete", "click Highest card sum, for Head-to-head", "click Yes");
  EXPECT_EQ(filled, 1);
  Do("click Save");
  EXPECT_EQ(Place(), TheList);
}

TEST_F(LineupEditor, ClearsOnlyItsOwnBoostsAndGivesWayToAMatch) {
  const auto provider = Get<Core::Services::ICardBoostContextProvider>();
  Do("click Edit", "click Cancel");
  EXPECT_NE(provider->CurrentContext(), EditController()->CardBoosts());
  Do("click Edit");
  // Another context takes the place of the editor's own. Leaving the editor must not clear it.
  const auto foreign = std::make_shared<Core::Models::CardBoostContext>();
  provider->Register(foreign);
  Do("click Cancel");
  EXPECT_EQ(provider->CurrentContext(), foreign);

  Do("click Edit", "click 0");
  // The match begins while the picker is open, which has to close along with the editor.
  Backend::StartClassicMatch({.players = {Me(), Server().players.ComputerByLot(Backend::Strength::Rookie)}});
  Step("wait 3");
  EXPECT_EQ(Place(), "Dashboard, Game");
  EXPECT_FALSE(Find<Picker>());
}

TEST_F(LineupEditor, ASaveWhoseAnswerIsLostIsThereWhole) {
  Do("click AddLineup", "click Autocomplete", "click Highest card sum, for Head-to-head");
  const auto slots = Edited()->slots();
  // The server handles the save but its answer never arrives. The guest ends up at home, and the
  // list fetched afterwards must hold the complete line-up.
  Server().interventions.Next("Lineup.Save", {.cut = true});
  Do("click Save", "click Ok", "wait 3");
  ASSERT_EQ(Place(), Home);
  ToTheList();
  ASSERT_EQ(Listed().Count(), 2);
  EXPECT_EQ(Listed()[1]->slots(), slots);
}

TEST_F(LineupEditor, OffersTheOtherWorldWhereThereIsOne) {
  // Looks the view up on each call, because the second Start and each visit to the editor bring a
  // new one.
  const auto ui = [this] { return Find<Lineups::Views::EditOrCreateMapping>(); };
  Do("click Edit");
  EXPECT_FALSE(ui()->WorldSwitchHolder->ActiveSelf());
  Start({{"GameConfig", {.change = [](ValueDictionary& config) {
            config["reality"] = ValueDictionary{{"enabled", true}};
          }}}});
  ToTheList();
  Do("click Edit", "click ToReality");
  EXPECT_TRUE(Get<Core::Services::IWorldResolver>()->InReality());
  // The button for the world he is in is hidden, leaving only the way back.
  EXPECT_FALSE(ui()->ToRealityWorldButton->GetObject().ActiveSelf());
  Do("click ToClassic");
  EXPECT_TRUE(Get<Core::Services::IWorldResolver>()->InClassic());
}

TEST_F(LineupEditor, TheGameEndsWithoutAnErrorWhileCardsLoad) {
  Step("click Edit");
  // Advances frame by frame to catch the moment the cards appear, for at most 600 frames so that a
  // failure can't hang the test.
  for (int frame = 0; frame < 600 && CardsOnThePitch() == 0; ++frame) program->journey.Frame();
  ASSERT_EQ(CardsOnThePitch(), 16);
  program->journey.Frame();
  // Ends the game one frame after the cards have appeared; whatever is still loading must cope
  // with that.
  program.reset();
  EXPECT_FALSE(HasErrorLines());
}

TEST_F(LineupEditor, VisitsLeaveNothingBehind) {
  // Cancel discards the cleared slot, so each visit starts from the same stored line-up.
  ExpectNothingLeftBehind(10, [&] { Do("click Edit", "click 0", "click NoCard", "click Cancel"); });
}
