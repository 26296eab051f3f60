/*
 * Plays a whole match through pointer gestures. PlayToTheEnd loops: AwaitQuestion waits until the
 * stores show a pick for the player or the result is up, and Answer turns the pending Question
 * into drags and clicks. Each helper reads Mine() and Theirs() afresh, and a subclass changes the
 * play by overriding ChooseCard.
 */
#pragma once

#include "backend/commands/match/Classic.h"
#include "tests/match/Gestures.h"
#include "tests/match/MatchTest.h"

// A player who finds his way through a real match with the pointer, whatever he is asked.
class PlayedMatchTest : public Gestures<MatchTest> {
 protected:
  enum class Question { None, Card, Letter, Shooter, Scout };

  // The first flag that is set wins. The stores are read only while a match is being played.
  Question Asked() {
    if (!IsPlaying()) return Question::None;
    if (Mine().PickCard.IsPicking) return Question::Card;
    if (Mine().PickAod.IsPicking) return Question::Letter;
    if (Mine().PickPenaltyShooter.IsPicking) return Question::Shooter;
    return Theirs().PickOpponentCard.IsPicking ? Question::Scout : Question::None;
  }
  // False when the match is over instead.
  bool AwaitQuestion() {
    EXPECT_TRUE(Until([&] { return Asked() != Question::None || Place() == Result; }, 70))
        << "the match hangs";
    Step("wait 0.6");  // for the camera
    return Asked() != Question::None;
  }

  // The letter that he has to play, or an attack if he may choose.
  std::string Letter() {
    // The two restrictions are joined, so at most one may be set: "D" and nothing give "D", but
    // "A" and "D" would give "AD".
    const std::string letter =
        Mine().PickCard.RestrictedCardValueType + Mine().PickAod.RestrictedCardValueType;
    return letter.empty() ? "A" : letter;
  }
  virtual int ChooseCard() { return BestFor(Letter()); }
  int BestFor(const std::string& letter, int sign = 1) {
    // A tie keeps the lower slot: values 3, 5, 5 in slots 1, 2, 4 give 2. A sign of -1 finds the
    // weakest card instead. 0 comes back when slots 1 to 15 are empty.
    int best = 0, most = std::numeric_limits<int>::min();
    for (int slot = 1; slot < 16; ++slot) {
      const auto card = Mine().Slots[slot].Card;
      if (!card || sign * card->Card->card_values().ForType(letter) <= most) continue;
      best = slot;
      most = sign * card->Card->card_values().ForType(letter);
    }
    return best;
  }

  int FirstHidden() {
    // Searches 16 to 19; 20 means that none of them is face down.
    int slot = 16;
    while (slot < 20 && (!Theirs().Slots[slot].Card || Theirs().Slots[slot].Card->Revealed)) ++slot;
    return slot;
  }

  void Answer() {
    switch (Asked()) {
      case Question::Card:
        return Drag(Own(ChooseCard()), "PickZone");
      case Question::Shooter:
        return Drag(Own(BestFor("A")), "PickZone");
      case Question::Scout:
        return Step("click " + PointOf(At(Opposing(FirstHidden()))));
      case Question::Letter:
        // While a required bonus is missing, the first click doesn't finish the pick, so the
        // letter is clicked again below.
        if (!Mine().PickAod.Addons.NotFulfilledType().empty()) {
          Step("click Choose" + Letter());  // which opens the page of the bonus cards
          Step("wait 0.3");
          Drag("Offer1", "BonusSlot");
        }
        return Step("click Choose" + Letter());
      case Question::None:
        ADD_FAILURE() << "nobody has asked";
    }
  }
  void PlayToTheEnd(const std::function<void()>& beforeAnswer = {}) {
    // The limit ends a match that would go on asking forever.
    for (int answers = 0; answers < 30 && !HasFailure() && AwaitQuestion(); ++answers) {
      if (beforeAnswer) beforeAnswer();
      // beforeAnswer may have let time pass or changed the question, so it is awaited anew; if the
      // match has ended meanwhile, nothing is answered.
      if (AwaitQuestion()) Answer();
    }
    ASSERT_EQ(Place(), Result);
  }
  void GoHome() {
    Do("wait 1", "click Continue");
    EXPECT_EQ(Place(), Home);
    EXPECT_EQ(Server().Feature<Backend::Matches>().Count(), 0);
  }
};
