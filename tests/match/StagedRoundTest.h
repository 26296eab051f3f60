/*
 * Builds the server's messages as nested dictionaries, so that a test names only the numbers that
 * matter to it. Sums and Changed make steps and Won a result for Round. Round, Penalty and Reveal
 * send through Open, which puts a fresh state before the message, so a match must have been
 * staged. Outcome sends nothing: it returns a payload that the test can extend first.
 */
#pragma once

#include "tests/match/StagedMatchTest.h"

// What a server says about rounds, penalties and results, for a staged match in which the player is team A.
class StagedRoundTest : public StagedMatchTest {
 protected:
  using Ints = std::vector<int>;

  static ValueDictionary Sums(Ints a, Ints b) {
    return {{"sums_up_to", ValueDictionary{{"team_a", std::move(a)}, {"team_b", std::move(b)}}}};
  }
  // Adds the change to the given step and returns it, so that calls can be nested:
  // Changed(Sums({3}, {5}), ...) carries both the sums and the change.
  static ValueDictionary Changed(ValueDictionary step, const std::string& uid, const char* type, Ints values,
                                 const char* letter, int changer = -1) {
    step["change"] = ValueDictionary{{"belongs_to", ValueDictionary{{"user_uid", uid}}},
                                     {"dsa", std::move(values)},
                                     {"hl", letter},
                                     {"type", type},
                                     {"changer_card_id", changer}};
    return step;
  }
  // Two flags, so that a round without a winner can be told as well: Won(false, false).
  static ValueDictionary Won(bool a, bool b) { return {{"team_a_won", a}, {"team_b_won", b}}; }
  static int CardWithEffect(int strength) {
    for (const auto* card : Backend::CardsOfType(Core::Models::CardType::Player))
      if (card->eval_sfx_strength() == strength) return card->id();
    // Throwing names the missing strength, where an invented id would only fail later on.
    throw std::runtime_error("no card has the effect " + std::to_string(strength));
  }

  // Sends a state and then this message, which has arrived when the call returns.
  void Open(const char* message, ValueDictionary content) {
    // Built from played and scouted as they are now, so a test has to set those before it calls.
    Tell("Match.Classic.State", State());
    Tell(std::string("Match.Classic.") + message, std::move(content));
    Step("wait 0.05");
  }
  // The rival's default card comes from CardIn too, because State puts the same cards on both
  // boards.
  void Round(ValueList steps, ValueDictionary result, Ints a = {CardIn(12).id()}, Ints b = {CardIn(2).id()}) {
    const ValueList cards{ValueDictionary{{"user_uid", Uid()}, {"card_ids", a}},
                          ValueDictionary{{"user_uid", rival.uid}, {"card_ids", b}}};
    const ValueDictionary setup{{"team_a_used_aod", "A"}, {"team_b_used_aod", "D"}, {"cards", cards}};
    Open("RoundEval",
         {{"regular", ValueDictionary{{"setup", setup}, {"reveal", steps}, {"result", result}}}});
  }
  void Penalty(bool isGoal, bool isMine = true) {
    const std::string me = Uid();
    // The taker stands under "team_a" whoever he is: with isMine false, the rival's uid is there.
    // Exactly one of the two has won.
    const ValueDictionary taker{
        {"user_uid", isMine ? me : rival.uid}, {"card_id", CardIn(12).id()}, {"won", isGoal}};
    const ValueDictionary keeper{
        {"user_uid", isMine ? rival.uid : me}, {"card_id", CardIn(0).id()}, {"won", !isGoal}};
    Open("RoundEval",
         {{"foul", ValueDictionary{{"was_goal", isGoal}, {"team_a", taker}, {"team_b", keeper}}}});
  }
  void Reveal(const char* type, int card, Ints boost, const std::string& owner = "") {
    Open("RevealCard", {{"reveal_type", type},
                        {"card_id", card},
                        {"boost", ValueDictionary{{"boost", boost}}},
                        {"user_uid", owner}});
  }

  // The crown goes to the winner.
  ValueDictionary Outcome(int mine, int theirs) {
    // Outcome(1, 3) gives the player's crown away and lets the rival receive one. On equal scores
    // all these flags are false, and so are "self_won" and "self_lost". The parameters mine and
    // theirs hide the members of those names here.
    const auto team = [](const std::string& uid, int score, int other) {
      const ValueDictionary crown{{"received", score > other}, {"given", score < other}};
      return ValueDictionary{{"won", score > other},
                             {"score", score},
                             {"users", ValueList{ValueDictionary{{"user_uid", uid}, {"crown", crown}}}}};
    };
    const ValueList seats{ValueDictionary{{"user", Me().User()}}, ValueDictionary{{"user", rival.User()}}};
    return {{"match", ValueDictionary{{"seats", seats}}},
            {"self_won", mine > theirs},
            {"self_lost", mine < theirs},
            {"teams", ValueList{team(Uid(), mine, theirs), team(rival.uid, theirs, mine)}}};
  }
};
