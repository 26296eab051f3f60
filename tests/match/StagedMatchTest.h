#pragma once

#include "backend/catalogue/Cards.h"
#include "base/Json.h"
#include "tests/match/MatchTest.h"

// A match without rules, in which the test sends the server's messages: for cases that a real match never or rarely
// produces.
//
//   Stage();                                       // the pitch is up, with both boards
//   Ask("pick_card", {{"can_substitute", true}});  // a state with this required action
//   Tell("Match.Classic.Timeout");
//   EXPECT_EQ(Heard(), "HoverSlot {slot:7}");
class StagedMatchTest : public MatchTest {
 protected:
  static constexpr int Slots[] = {0, 1, 2, 4, 5, 6, 7, 9, 10, 12, 14, 16, 17, 18};

  void SetUp() override {
    MatchTest::SetUp();
    rival = Server().players.Create();
    for (const std::string name :
         {"Initialize", "Ready", "Surrender", "HoverSlot", "PickCard", "PickAod", "AbortPickAod",
          "PreviewPickEffect", "PickSubstitute", "PickPenaltyShooter", "PickOpponentCard", "RoundEvalReady",
          "PublicChat.Send"}) {
      Server().On("Match.Classic." + name, [this, name](Backend::Call& call) {
        if (name == "Initialize" || name == "Ready") Tell("Match.Classic." + name);
        if (name == "Initialize") Tell("Match.Classic.State", State());
        ValueDictionary request = call.request;
        request.Remove("scope");
        std::string keys = request.IsEmpty() ? "" : " " + Json::Write(request);
        std::erase(keys, '"');
        heard += (heard.empty() ? "" : "; ") + name + keys;
      });
    }
  }

  void Announce() {
    match = "staged-" + std::to_string(++matches);
    const Backend::Player a = isTeamB ? rival : Me(), b = isTeamB ? Me() : rival;
    const ValueList seats{ValueDictionary{{"user", a.User()}}, ValueDictionary{{"user", b.User()}}};
    Server().rooms.Open(match);
    Me().Push("Match.GameStart",
              {{"match", ValueDictionary{{"uid", match}, {"seats", seats}}},
               {"classic", ValueDictionary{{"team_a", std::vector{a.uid}}, {"team_b", std::vector{b.uid}}}}});
  }
  void Stage() {
    Announce();
    ASSERT_TRUE(Until([&] { return IsPlaying() && Game().Match->uid() == match; }));
    Heard();
  }

  void Tell(const std::string& command, ValueDictionary message = {}) {
    message["scope"] = "match_" + match;
    Me().Push(command, std::move(message));
  }
  void Ask(const std::string& action, ValueDictionary details = {}) {
    if (!details.Has("cd")) details["cd"] = ValueDictionary{{"total", 30000}, {"left", 30000}};
    ValueDictionary state = State();
    state["required_action"] = ValueDictionary{{"user_uid", Uid()}, {action, details}};
    Tell("Match.Classic.State", state);
    Step("wait 0.7");
  }
  // The requests since the last call, with "; " between them.
  std::string Heard() {
    Step("wait 0.1");
    return std::exchange(heard, "");
  }

  // The player's own card in a slot. All cards on the bench are midfielders.
  static const Backend::Card& CardIn(int slot) {
    const auto letter = Core::Models::PositionType::FromSlotNumber(slot > 15 ? 6 : slot);
    auto cards = Backend::CardsOfType(Core::Models::CardType::Player);
    std::erase_if(cards,
                  [&](const Backend::Card* card) { return card->pos() != std::vector{std::string(letter)}; });
    return *cards.at(slot);
  }
  ValueDictionary State() {
    ValueList open, hidden;
    for (int slot : Slots) {
      const ValueDictionary back = CardIn(slot).back()->ToDictionary();
      const ValueDictionary faceDown{{"slot", slot}, {"back", back}};
      ValueDictionary faceUp = faceDown;
      faceUp["card_id"] = CardIn(slot).id();
      if (!played.contains(slot)) open.Add(faceUp);
      hidden.Add(scouted.contains(slot) ? faceUp : faceDown);
    }
    mine["user_uid"] = Uid();
    mine["slots"] = open;
    theirs["user_uid"] = rival.uid;
    theirs["slots"] = hidden;
    return {{"players", ValueList{mine, theirs}}, {"can_surrender", true}};
  }

  bool isTeamB = false;
  std::set<int> played;          // the player's slots that are empty
  std::set<int> scouted;         // the opponent's that are open
  ValueDictionary mine, theirs;  // more keys for the players of each state: "pick", "busy", "trainer_id"
  Backend::Player rival;
  std::string match;

 private:
  std::string heard;
  int matches = 0;
};
