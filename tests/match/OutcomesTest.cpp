/*
 * Plays matches through the backend's own rules until a wanted outcome comes about. KickOff has to
 * run first, as it fills the rival, the uid and the board that the other helpers use. Round and
 * Penalty try moves on copies of the board, make the first that fits in the real match as well,
 * and wait for the text that announces it. The player's moves go through the pointer and hers
 * through messages, so both ends of the game are exercised.
 */
#include "backend/commands/match/Classic.h"
#include "backend/rules/Classic.h"
#include "backend/rules/Restriction.h"
#include "match/chat/views/ChatViews.h"
#include "match/views/classic/dialogs/Announcements.h"
#include "tests/match/Gestures.h"
#include "tests/match/MatchTest.h"

namespace {

namespace Rules = Backend::Rules;
using namespace Rules::Classic;

// A real match against a second person. The test knows both line-ups and follows on a board of its own, so it can
// choose the moves that lead to each outcome. The player makes his with the pointer.
class OutcomesTest : public Gestures<MatchTest> {
 protected:
  // Seats on the board, in the order in which KickOff hands over the teams. Within this class the
  // name Mine hides the method of MatchTest.
  static constexpr int Mine = 0, Hers = 1;

  void KickOff() {
    const auto lineup = Rules::LineupFor("norrhamn", 2680);  // for both, so that there are level cards
    rival = &NewPerson();
    // Line-up and seed are fixed, so that a run can be repeated.
    uid = Backend::StartClassicMatch({.players = {Me(), rival->player}},
                                     {.lineups = {lineup, lineup}, .seed = 5});
    ASSERT_EQ(rival->Join(uid), "");
    rival->onMessage = [this](const Person::Message& message) {
      // She reports ready as soon as an evaluation comes, so the round doesn't wait for her.
      if (message.command == "Match.Classic.RoundEval") Send("RoundEvalReady");
      // Each state sets the flag anew, and one without a request for her clears it.
      if (message.command == "Match.Classic.State") isSheAsked = message.content.Has("required_action");
    };
    Send("Initialize");
    Send("Ready");
    // Who begins is learnt from the match: either she is asked or the player can pick. Only then
    // can the board be made with the right side to move.
    ASSERT_TRUE(Until([&] { return isSheAsked || (IsPlaying() && States().IsIn(States().OwnPickCard)); }));
    board.emplace(std::array{Team{lineup}, Team{lineup}}, isSheAsked ? Hers : Mine);
    GoOn();
  }
  void Send(const std::string& name, ValueDictionary request = {}) {
    request["scope"] = "match_" + uid;
    rival->Send("Match.Classic." + name, request);
  }
  // Passes over the phases in which the board only shows something, so that it stands at the next
  // move.
  void GoOn() {
    while (board->IsShowing()) board->GoOn();
  }
  void AwaitMine(const Qel::States::StatePtr& state) {
    ASSERT_TRUE(Until([&] { return States().IsIn(state); }, 15));
    Step("wait 0.8");  // for the camera
  }
  void AwaitHers() {
    ASSERT_TRUE(Until([&] { return isSheAsked; }, 15));
    // Cleared here so that the next call waits for a new state and doesn't pass on the old one.
    isSheAsked = false;
  }
  bool ComesToRead(const std::string& key, int lead = 0) {
    const std::string text = Get<Qel::I18n::IBabel>()->Get("match.classic." + key, "lead", lead);
    return Until([&] { return Shows(text); }, 10);
  }

  void Make(const Play& play) {
    // The letter's number is its place in "AGD", so 1 gives "G".
    const std::string letter(1, "AGD"[static_cast<int>(play.letter)]);
    if (board->actor == Mine) {
      AwaitMine(States().OwnPickCard);
      Drag(Own(play.slot), "PickZone");
      AwaitMine(States().OwnPickAoD);
      Step("click Choose" + letter);
    } else {
      AwaitHers();
      Send("PickCard", {{"slot", play.slot}});
      AwaitHers();
      Send("PickAod", {{"aod", letter}});
    }
    // The board follows last, because until then its actor has to name the one who is making the
    // real move.
    ASSERT_TRUE(board->Make(board->actor, play));
  }
  // Plays a round that ends like this, and expects the player to be told so.
  void Round(Verdict::Kind kind, std::optional<int> better, const std::string& text) {
    // Tries pairs of moves on a copy of the board until one gives the wanted verdict, so a failed
    // trial leaves no trace. Slot 0, the keeper, is left out. The answer's letter isn't searched,
    // since AnswerTo derives it from the first.
    for (int lead = 1; lead < Rules::FieldSlots; ++lead) {
      for (int answer = 1; answer < Rules::FieldSlots; ++answer) {
        for (const auto letter : Rules::Letters) {
          const Play first{lead, letter}, second{answer, AnswerTo(letter)};
          auto trial = *board;
          // Make returns false for a move that the rules refuse, such a pair is passed over.
          if (!trial.Make(trial.actor, first) || !trial.Make(trial.actor, second)) continue;
          // An empty `better` takes either side as the winner, which suits a draw or two fouls.
          if (trial.Judged().kind != kind || (better && trial.Judged().better != better)) continue;
          Make(first);
          Make(second);
          // Reads the value from the trial, where both picks still lie. The text names the lead
          // without a sign, so 11 against 14 is a lead of 3.
          const auto played = [&](int seat) {
            const Play& play = *trial.sides[seat].pick;
            return trial.sides[seat].ValuesOf(play.slot).For(play.letter);
          };
          EXPECT_TRUE(ComesToRead("eval.regular.result." + text, std::abs(played(Mine) - played(Hers))));
          return GoOn();
        }
      }
    }
    FAIL() << "these line-ups allow no round of " << text;
  }
  void Penalty(bool isGoal) {
    for (int slot = 1; slot < Rules::FieldSlots; ++slot) {
      auto trial = *board;
      if (!trial.Make(Mine, Shoot{slot}) || trial.IsGoal() != isGoal) continue;
      AwaitMine(States().OwnPickPenaltyShooter);
      Drag(Own(slot), "PickZone");
      EXPECT_TRUE(ComesToRead(isGoal ? "eval.foul.goal" : "eval.foul.saved"));
      // The trial already holds the shot and how it ended, so it replaces the board and the shot
      // isn't made on it again.
      board = trial;
      return GoOn();
    }
    FAIL() << "no taker is left for this penalty";
  }
  bool ScoreComesTo(int mine, int hers) {
    const auto& teams = MatchTest::Game().Teams;
    // The score counts only once both evaluations are left, before that it could still be the old
    // one. If that takes too long, the answer is false.
    const auto isOver = [&] {
      return !States().IsIn(States().RegularEval) && !States().IsIn(States().FoulEval);
    };
    return Until(isOver, 10) && teams.TeamA->score() == mine && teams.TeamB->score() == hers;
  }

  Person* rival = nullptr;
  std::string uid;
  bool isSheAsked = false;
  std::optional<Rules::Classic::Game> board;
};

TEST_F(OutcomesTest, DrawStarsFoulsPenaltiesAndScouting) {
  // A failed assertion leaves only the helper it stands in. The wrapper ends the test as well,
  // since later rounds build on this one.
  ASSERT_NO_FATAL_FAILURE(KickOff());
  ASSERT_NO_FATAL_FAILURE(Round(Verdict::Draw, {}, "draw"));
  EXPECT_TRUE(ScoreComesTo(0, 0));
  ASSERT_NO_FATAL_FAILURE(Round(Verdict::MoreStars, Hers, "stars"));
  EXPECT_TRUE(ScoreComesTo(0, 1));
  ASSERT_NO_FATAL_FAILURE(Round(Verdict::BothFoul, {}, "foul.both"));
  ASSERT_NO_FATAL_FAILURE(Round(Verdict::Foul, Mine, "foul.victim"));
  ASSERT_NO_FATAL_FAILURE(Penalty(false));
  EXPECT_TRUE(ScoreComesTo(0, 1));

  // He is behind at half time.
  AwaitMine(States().OwnPickOpponentCard);
  Step("click " + PointOf(At(Opposing(0))));
  Step("wait 2");
  EXPECT_TRUE(States().IsIn(States().OwnPickOpponentCard)) << "her keeper lies open since the penalty";
  Step("click " + PointOf(At(Opposing(16))));
  EXPECT_TRUE(ComesToRead("reveal_card.scout"));
  Step("wait 2");
  const auto scouted = Find<Match::Views::Classic::Dialogs::RevealCardMapping>()->Texture->Card();
  // Without a card the id is taken as 0, so a missing picture fails the comparison instead of
  // crashing.
  EXPECT_EQ(scouted ? scouted->id() : 0, board->sides[Hers].slots[16].card);
  // The click made this move in the real match only. The board has to be told, or the next search
  // would start from a stale position.
  ASSERT_TRUE(board->Make(Mine, Scout{16}));
  GoOn();

  ASSERT_NO_FATAL_FAILURE(Round(Verdict::Foul, Mine, "foul.victim"));
  ASSERT_NO_FATAL_FAILURE(Penalty(true));
  EXPECT_TRUE(ScoreComesTo(1, 1));
}

TEST_F(OutcomesTest, EmojisGoBothWaysUntilSheIsMuted) {
  ASSERT_NO_FATAL_FAILURE(KickOff());
  const auto bubbles = [&] {
    // Counts by the widget's own active flag, because a mapping can be found while its bubble is
    // hidden.
    return std::ranges::count_if(Scene::Current().FindAll<Chat::Views::BubbleMapping>(),
                                 [](const auto* bubble) { return bubble->Widget->GetObject().ActiveSelf(); });
  };
  Do("wait 0", "click Say", "click Emoji9");
  EXPECT_EQ(rival->Await("Match.Classic.PublicChat.Receive").Get("msg"), Value(9));
  Send("PublicChat.Send", {{"msg", 6}});
  // Her message is sent before the mute, and still only his own bubble may be left.
  Do("click Mute");
  EXPECT_EQ(bubbles(), 1) << "his own";
  // The long wait lets his bubble go, so the one that is counted after the mute is lifted can only
  // be hers.
  Do("wait 9", "click Mute");
  Send("PublicChat.Send", {{"msg", 7}});
  Do("wait 0");
  EXPECT_EQ(bubbles(), 1) << "hers";
}

}  // namespace
