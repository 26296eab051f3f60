/*
 * Drives the match event through its screens, from the box at home by way of the offer to the
 * match and back, while the test sets the calendar and decides the score. The expected countdowns
 * follow a ten-minute beat: an offer that opens at 10:00 closes at 10:07, and the next one opens
 * at 10:10.
 */
#include "engine/ui/KeyboardFocus.h"
#include "tests/tournament/SagaTest.h"
#include "tournament/matchevent/views/Popup.h"
#include "tournament/matchevent/views/WorldBox.h"

using namespace MatchEvent::Views::MatchEventPopup;
using testing::StartsWith;

namespace {

class MatchEventTest : public SagaTest {
 protected:
  // Exactly one of the two holders may be active; the text comes from the label of that one.
  std::string Box() {
    const auto& ui = *Find<MatchEvent::Views::WorldBox::MatchEventWorldBoxMapping>();
    EXPECT_NE(ui.CurrentEventHolder->ActiveSelf(), ui.NextEventHolder->ActiveSelf());
    return (ui.CurrentEventHolder->ActiveSelf() ? ui.CurrentCountdownLabel : ui.NextCountdownLabel)->Text();
  }
  MatchEventMapping& Popup() { return *Find<MatchEventMapping>(); }
  static int CardsOf(const TeamMapping& team) {
    return static_cast<int>(team.Formation->GetObject().GetAllInChildren<EngineUICardImage>().size());
  }
};

TEST_F(MatchEventTest, AnOfferIsWonAndUsedUpAndTheNextOneComesByItself) {
  Do("click Classic", "wait 1");
  EXPECT_THAT(Box(), StartsWith("On offer for another 00:06:"));
  Do("click BigMatch");
  ASSERT_EQ(Place(), Offer);
  EXPECT_EQ(Popup().Own->Username->Text(), Me().Name());
  EXPECT_EQ(CardsOf(*Popup().Opponent), 11);
  EXPECT_EQ(Popup().Rewards->Coins->CoinsText->Text(), "150");
  // The prize is noted while the offer is still on screen, since the later comparison needs the
  // card and his count before the win.
  const int prize = Popup().Rewards->Cards->RewardCards[0]->CardImage->Card()->id(),
            copies = Me().Copies(prize);
  Do("click Participate");
  Decide(2, 1);
  EXPECT_EQ(Me().Copies(prize), copies + 1);

  SetCalendar("2026-03-11 10:09");
  Do("click Continue", "click Classic", "click BigMatch");
  EXPECT_EQ(Place(), Home);
  EXPECT_THAT(Box(), StartsWith("The next one comes in 00:00:5"));
  Do("wait 60");
  EXPECT_THAT(Box(), StartsWith("On offer for another 00:06:5"));
}

TEST_F(MatchEventTest, AReturnTooManyOpensNothingInTheHeader) {
  Do("click Classic", "key Tab");
  program->runtime.System<KeyboardFocus>().GoTo(*Scene::Current().Find("BigMatch"));
  Do("key Return", "wait 1", "key Return", "wait 1");
  EXPECT_EQ(Place(), Offer);
}

TEST_F(MatchEventTest, AnOfferExpiresUnderItsOpenScreen) {
  SetCalendar("2026-03-11 10:06");
  ToTheOffer();
  Do("wait 60");
  EXPECT_TRUE(Shows("00:00:00"));
  Do("click Participate");
  EXPECT_TRUE(Shows(Me().Text("solo.event_over")));
  EXPECT_EQ(Place(), Offer);
  EXPECT_FALSE(Popup().Rewards->Coins->ActiveSelf());
  EXPECT_EQ(CardsOf(*Popup().Own), 11);
  // Little more than a minute has passed since 10:06, which leaves between two and three minutes
  // until 10:10.
  Do("click Ok", "click Back", "click Classic", "wait 1");
  EXPECT_THAT(Box(), StartsWith("The next one comes in 00:02:"));
}

TEST_F(MatchEventTest, PlacesThatThePitchLacksAreSkippedAndWhatIsMissingIsEmpty) {
  ToTheOffer();
  // One entry lacks a slot number and four carry one, yet a single card may appear. The match also
  // comes without opponent and reward, which has to empty the other pitch and hide the prize
  // cards.
  ValueList slots{ValueDictionary()};
  for (const int slot : {-7, 15, 16, 9000}) slots.Add(ValueDictionary{{"slot", slot}});
  Me().Push("MatchEvent.Get",
            {{"match", ValueDictionary{{"own", ValueDictionary{{"slots", slots}}}, {"expires_in_sec", 30}}}});
  Do("wait 0");
  EXPECT_EQ(CardsOf(*Popup().Own), 1);
  EXPECT_EQ(CardsOf(*Popup().Opponent), 0);
  EXPECT_FALSE(Popup().Rewards->Cards->ActiveSelf());
}

}  // namespace
