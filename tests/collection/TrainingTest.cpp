/*
 * Plays the training screen as a user would, with clicks and waits, against a server whose next
 * answer a test can refuse, cut off or hold back. TrainingScreen grants training cards and offers
 * PickBoth, which fills both choices and must come before a click on StartTraining. The tests then
 * compare what is on screen with the controller's TrainingInfo and the player's card copies. Hours
 * of training pass by moving the program's wall clock.
 */
#include "backend/commands/match/Classic.h"
#include "collection/lineups/views/Field.h"
#include "collection/training/Views.h"
#include "core/tracking/Signals.h"
#include "tests/collection/LineupsTest.h"
#include "tests/game/Census.h"

namespace {

using Backend::Intervention;

class TrainingScreen : public LineupsTest {
 protected:
  void SetUp() override {
    LineupsTest::SetUp();
    // Two copies of the same card, since a training costs one and the first test starts two.
    Me().Grant({.cards = {trainingCard, trainingCard}, .quiet = true});
  }
  CardTraining::Models::TrainingInfo& Info() {
    return Get<CardTraining::Controllers::ITrainingController>()->Info();
  }
  // Only valid while the open view is on screen, because the found mapping is dereferenced
  // unchecked.
  bool CanStart() { return Find<CardTraining::Views::OpenMapping>()->StartTrainingButton->Interactable(); }
  // Gives the player.
  int PickBoth() {
    // The button is held for 0.3 seconds instead of being clicked, and the picker must still open
    // for Pick.
    Step("press ChoosePlayer", "wait 0.3");
    Do("release");
    const int player = Pick();
    Do("click ChooseTraining");
    // Kept in the member because the return value already carries the player.
    usedCard = Pick();
    return player;
  }

  const int trainingCard = Backend::CardsOfType(Core::Models::CardType::Training).front()->id();
  int usedCard = -1;
};

}  // namespace

TEST_F(TrainingScreen, ATrainingOutlastsARestartAndEndsInHistoryAndEditor) {
  std::string tracked;
  Get<Tracking::Signals::EventSignals>()->TrainingStartEventSignal.AddListener(
      lifetime, [&](const Tracking::Models::TrainingPayload& payload) { tracked = payload.TrainingId; });
  Do("click Training");
  EXPECT_FALSE(CanStart());
  EXPECT_FALSE(Shows("training.history"));
  const int player = PickBoth();
  Do("click StartTraining");
  EXPECT_EQ(tracked, std::to_string(usedCard));
  EXPECT_TRUE(Shows("training.in_progress.title"));
  EXPECT_FALSE(Shows("training.open.start"));

  // The clock jumps 3580 seconds, so the training is still running after the restart, and the wait
  // of 20 below completes 3600.
  SetWall(*program->time, program->time->Wall() + std::chrono::seconds(3600 - 20));
  Start();
  ToTheList();
  Do("click Training");
  EXPECT_EQ(Info().in_progress()->player_card(), player);
  Do("wait 20");
  ASSERT_TRUE(Shows("training.history"));
  EXPECT_FALSE(Shows("training.in_progress.title"));
  EXPECT_FALSE(CanStart());

  PickBoth();
  Do("click StartTraining");
  SetWall(*program->time, program->time->Wall() + std::chrono::hours(2));
  Do("click Back", "click Training");
  // Stops here on failure, as index 1 is read below.
  ASSERT_EQ(Info().history().Count(), 2);
  std::map<float, std::string, std::greater<>> dates;  // from the top
  // Items without a date are skipped, and two items at the same height would overwrite each other
  // and fail the size check of 2.
  for (auto* item : All<CardTraining::Views::HistoryItemMapping>())
    if (!item->Date->Text().empty()) dates[item->GetTransform().Position().y] = item->Date->Text();
  ASSERT_EQ(dates.size(), 2u);
  // The list shows the history in reverse: the last of the two entries, index 1, is on top.
  EXPECT_EQ(dates.begin()->second, Info().history()[1]->pretty_date());

  Do("click Back", "click Edit");
  const auto card = Get<Core::Services::ICardRepository>()->Get(player);
  const auto boost = Get<Core::Services::ICardBoostResolver>()->ResolveCardBoost("", card.get());
  ASSERT_TRUE(boost);
  EXPECT_TRUE(boost->trained());
  EXPECT_TRUE(Find<Shared::Views::TrainedCardMapping>());
}

TEST_F(TrainingScreen, NothingStartsWithoutBothCardsOrAfterARefusal) {
  Do("click Training");
  PickBoth();
  Do("key Return");  // a second one in the picker would use up the card
  ASSERT_TRUE(Info().IsOpen());
  // Applies to the next Training.Train request, so it has to be set before the click that sends
  // it.
  Server().interventions.Next("Training.Train", {.error = "training_running"});
  Do("click StartTraining");
  EXPECT_TRUE(Shows("errors.training_running"));
  Do("click Ok");
  // The refusal leaves both choices in place, so the same start can be tried again.
  EXPECT_TRUE(CanStart());
  Do("click ChoosePlayer", "click NoCard");
  EXPECT_FALSE(CanStart());

  Server().interventions.Next("Training.Update", {.error = "training_running"});
  Do("click Back", "click Training", "click Ok");
  EXPECT_TRUE(Info().IsOpen());

  // Iterates over a copy of the ids, as the loop takes away the very cards they stand for. A card
  // held twice with id 7 is taken as {7, 7}.
  for (const int id : std::vector(Info().open()->available_training_cards()))
    Me().Take({.cards = std::vector(Me().Copies(id), id)});
  Do("click Back", "click Training", "click ChooseTraining");
  EXPECT_TRUE(Shows("training.need_training_cards"));
  EXPECT_FALSE(Find<Picker>());
}

TEST_F(TrainingScreen, ATrainingWhoseAnswerIsLostRunsAndHasCostOneCard) {
  Do("click Training");
  // The declarators run from left to right, so usedCard is set before its copies are counted.
  const int player = PickBoth(), copies = Me().Copies(usedCard);
  Server().interventions.Next("Training.Train", {.cut = true});
  Do("click StartTraining", "click Ok", "wait 3");
  ToTheList();
  Do("click Training");
  EXPECT_EQ(Info().in_progress()->player_card(), player);
  // Exactly one less shows that the server carried out the request once, though its answer never
  // arrived.
  EXPECT_EQ(Me().Copies(usedCard), copies - 1);
}

TEST_F(TrainingScreen, AStartThatIsHeldBackIsNotSentTwice) {
  Do("click Training");
  PickBoth();
  Server().interventions.Next("Training.Train", {.delay = Intervention::UntilReleased});
  Step("click StartTraining", "wait 2");
  // The button can't be clicked while the first request is pending, which Step reports by
  // throwing.
  EXPECT_THROW(Step("click StartTraining"), JourneyError);
  Server().interventions.Release("Training.Train");
  Do("wait 0");
  EXPECT_TRUE(Shows("training.in_progress.title"));
}

TEST_F(TrainingScreen, AMatchThatStartsTakesThePickerAway) {
  Do("click Training", "click ChoosePlayer");
  ASSERT_TRUE(Find<Picker>());
  // The match starts on the server's side while the picker is open, without any click in the
  // client.
  Backend::StartClassicMatch({.players = {Me(), Server().players.ComputerByLot(Backend::Strength::Rookie)}});
  Step("wait 3");
  EXPECT_EQ(Place(), "Dashboard, Game");
  EXPECT_FALSE(Find<Picker>());
}

TEST_F(TrainingScreen, VisitsLeaveNothingBehind) {
  // Each visit leaves with a player chosen but no training started, so the half-made choice has to
  // go too.
  ExpectNothingLeftBehind(10, [&] {
    Do("click Training", "click ChoosePlayer");
    Pick();
    Do("click Back");
  });
}
