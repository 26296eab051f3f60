/*
 * Runs a match of this mode: requests and timers drive a `Game`, and its state goes back to the
 * clients. AddClassicMatch routes each request to a handler of ClassicTable, which acts on it,
 * ignores it or answers with the unchanged state. Moves meet in Make, and from there Proceed sends
 * the state and starts either a turn or a playback. When a playback ends, EndShowing lets the game
 * go on and returns to Proceed, until the game is over or a player forfeits and End closes the
 * table. A turn and its clock wait while a player is away.
 */
#include "backend/commands/match/Classic.h"

#include "backend/GameServer.h"
#include "backend/commands/Lineups.h"
#include "backend/commands/Training.h"
#include "backend/commands/match/ClassicMessages.h"
#include "backend/rules/ClassicComputer.h"
#include "backend/rules/Restriction.h"

namespace Backend {

using namespace Rules;
using namespace Rules::Classic;

namespace {

const std::string Prefix = "Match.Classic.";
// The late acknowledgement is added only to playbacks that clients acknowledge. A duel with a
// single step takes 0.5 + 1.5 * 2 = 3.5 seconds, so the server waits 8.5 at most.
constexpr double TurnSeconds = 30, AbsenceSeconds = 60, SecondsForLateAcknowledgement = 5, ChatSeconds = 9;
constexpr const char* Crown = "crown";  // a fact
constexpr int MostTimeouts = 3, ChatMessages = 12, Wave = 0;

// Anything but an integer becomes -1. OnChat rejects that, OnHover reads it as "no slot", and the
// other handlers leave the refusal to the checks of the game.
int Number(const ValueDictionary& request, std::string_view key) {
  return request.Get(key).If<int>().value_or(-1);
}

// A countdown that can be paused.
class Allowance {
 public:
  explicit Allowance(double seconds = 0) : total(seconds), left(seconds) {}

  // Does nothing while the countdown runs, so Proceed may call it after each change without giving
  // more time. After a pause it resumes with what was left, not with the total.
  void Run(Timers& timers, Timers::Work whenUsedUp) {
    if (!timer.IsRunning()) timer = timers.After(left, std::move(whenUsedUp));
  }
  // The rest has to be read before the timer stops, since Left() then falls back to `left`. Of 30
  // seconds, a pause after 12 leaves 18. A second pause changes nothing.
  void Pause() {
    left = Left();
    timer.Stop();
  }
  ValueDictionary Told() const { return CountdownOf(total, Left(), !timer.IsRunning()); }

 private:
  // While the timer runs, `left` still holds the value from its start, so only the timer knows the
  // rest.
  double Left() const { return timer.IsRunning() ? timer.SecondsLeft() : left; }

  double total, left;
  Timer timer;
};

// The clocks and connections around a `Game`. Messages of a match can't carry an error, so a request that is against
// the rules is answered with the unchanged state.
class ClassicTable : public MatchTable {
 public:
  // The winner of the coin is the first draw from `random`. The same seed therefore gives the same
  // start.
  ClassicTable(MatchSetup match, const std::array<Team, 2>& teams, std::optional<Strength> strength,
               std::uint32_t seed)
      : MatchTable(Mode::Classic, std::move(match)), random(seed), whim(~seed), game(teams, random.Below(2)) {
    for (const int seat : {0, 1}) {
      // Only computer players get a strength here, so an empty `computer` marks a person
      // everywhere below.
      if (const ComputerPlayer* computer = At(seat).Computer())
        seats[seat].computer = strength.value_or(computer->strength);
      seats[seat].boosts = BoostsOf(teams[seat].training);
    }
  }

  // A client that loads the match, even again in the middle of it, counts as away until it sends
  // "Ready". That is why this state carries no question.
  void OnInitialize(int seat, const ValueDictionary&) {
    OnAway(seat);
    Tell(seat, "Initialize");
    Tell(seat, "State", Boards(seat));
  }

  void OnReady(int seat, const ValueDictionary&) {
    Tell(seat, "Ready");
    if (std::exchange(seats[seat].isPresent, true)) return Repeat(seat);
    seats[seat].absence.Pause();
    // The end of the playback calls Proceed, which sends him the state. Sending it now would cut
    // the playback short for the other player.
    if (showing.IsRunning()) return;
    Proceed();
    // He may have left with a card in hand, and his client needs its values again.
    OfferPreview(seat);
  }

  // Only lays the card out in `turn`; the game learns of it when the letter arrives. Until then
  // OnAbort can take it back without a trace.
  void OnPickCard(int seat, const ValueDictionary& request) {
    const int slot = Number(request, "slot");
    if (!MayAct(seat) || game.phase != Phase::PickCard || turn.held || !game.sides[seat].Holds(slot))
      return Repeat(seat);
    turn.held = slot;
    turn.addOns = NoAddOns;
    SendState(seat);
    OfferPreview(seat);
  }

  void OnPreview(int seat, const ValueDictionary& request) {
    const Side& side = game.sides[seat];
    const auto addOns = ClassicMessages::ReadAddOns(request.Get("additionals"));
    // An invalid preview gets no answer. Repeat would offer the bare card again and so clear the
    // add-ons he has laid out.
    if (!game.Asks(seat) || !turn.held || !addOns || !side.MayAdd(*turn.held, *addOns)) return;
    // Kept for TimeOut, which plays the held card with the add-ons of the last valid preview.
    turn.addOns = *addOns;
    Tell(seat, "PreviewPickEffect", {{"estimated_effect", side.ValuesOf(*turn.held, *addOns).List()}});
  }

  void OnAbort(int seat, const ValueDictionary&) {
    // `turn` belongs to the player whom the game asks, so a request from the other must not drop
    // his card.
    if (game.Asks(seat)) turn.held.reset();
    Repeat(seat);
  }

  void OnPickLetter(int seat, const ValueDictionary& request) {
    const auto letter = ClassicMessages::ReadLetter(request.Get("aod"));
    const auto addOns = ClassicMessages::ReadAddOns(request.Get("additionals"));
    if (!turn.held || !letter || !addOns) return Repeat(seat);
    // The add-ons of this request count, not those of the last preview. Try checks that it is his
    // turn.
    Try(seat, Play{*turn.held, *letter, *addOns});
  }

  void OnSubstitute(int seat, const ValueDictionary& request) {
    // A card in hand has to be put back with an abort before he can substitute.
    if (turn.held) return Repeat(seat);
    Try(seat,
        Substitute{Number(request, "out_slot"), Number(request, "from_slot"), Number(request, "to_slot")});
  }

  void OnShoot(int seat, const ValueDictionary& request) { Try(seat, Shoot{Number(request, "slot")}); }

  void OnScout(int seat, const ValueDictionary& request) { Try(seat, Scout{Number(request, "slot")}); }

  void OnAcknowledge(int seat, const ValueDictionary&) {
    // The last one to acknowledge ends the playback early. The exchange makes a repeated or stray
    // acknowledgement do nothing. A computer player is never watching, so his opponent ends it
    // alone.
    if (std::exchange(seats[seat].isWatching, false) && !seats[1 - seat].isWatching) EndShowing();
  }

  void OnHover(int seat, const ValueDictionary& request) {
    const int slot = Number(request, "slot");
    if (MayAct(seat) && (slot == -1 || game.sides[seat].Holds(slot, 0, SlotCount))) Hover(seat, slot);
  }

  void OnSurrender(int seat, const ValueDictionary&) {
    // The same condition as "can_surrender" in the state: before the first round there is nothing
    // to give up.
    if (game.round == 0) return;
    Tell(seat, "Surrender");
    Forfeit(seat, "match.surrendered");
  }

  void OnChat(int seat, const ValueDictionary& request) {
    const int message = Number(request, "msg");
    if (message < 0 || message >= ChatMessages || !Say(seat, message)) return;
    // The computer answers one accepted message in three, after a pause of one to three seconds.
    // Its answer is subject to its own silence in Say.
    if (seats[1 - seat].computer && whim.Below(3) == 0)
      reply = server.timers.After(whim.Between(1, 3), [=, this] { Say(1 - seat, whim.Below(ChatMessages)); });
  }

 private:
  struct Seat {
    std::optional<Strength> computer;
    ValueList boosts;
    bool isPresent = false;
    bool isWatching = false;  // a playback that he hasn't acknowledged
    int timeouts = 0;         // in a row
    Allowance absence{AbsenceSeconds};
    Timer silence;  // after a chat message
  };
  // What belongs to the current turn of `game.actor`. Make replaces it as a whole after each move
  // except a substitution, which thus shares the same 30 seconds with the card that follows.
  struct Turn {
    Allowance clock{TurnSeconds};
    std::optional<int> held;   // the slot of the card for which he is choosing a letter
    AddOns addOns = NoAddOns;  // that lie beside it
    bool hasSubstituted = false;
    int hovered = -1;
    Timer thinking;
  };

  // Computer players are present at once. A person has his absence allowance to send "Ready", or
  // he forfeits before the match has started.
  void Begin() override {
    for (const int seat : {0, 1}) {
      seats[seat].isPresent = seats[seat].computer.has_value();
      if (!seats[seat].isPresent) AwaitReturn(seat);
    }
    if (AreBothPresent()) Proceed();
  }

  // Names the seat itself as "team_a", the same view that Tell produces, and lists only this
  // player's own boosts.
  ValueDictionary StartFor(int seat) const override {
    const ValueDictionary boosts{{"user_uid", At(seat).uid}, {"boosts", seats[seat].boosts}};
    return {{"team_a", std::vector{At(seat).uid}},
            {"team_b", std::vector{At(1 - seat).uid}},
            {"user_boosts", ValueList{Value(boosts)}}};
  }

  // Nothing happens if he is away already, so a lost connection followed by "Initialize" counts
  // once.
  void OnAway(int seat) override {
    if (!std::exchange(seats[seat].isPresent, false)) return;
    AwaitReturn(seat);
    if (showing.IsRunning()) return OnAcknowledge(seat, {});  // the other sees it to its end
    turn.clock.Pause();
    // The computer's pending move is dropped. RunTurn chooses again when both are back.
    turn.thinking.Stop();
    // Tells the other player that he is waiting, with the countdown of the absence.
    Proceed();
  }

  // The allowance is never refilled, so absences add up over the match: after 20 seconds away, the
  // next absence may last 40.
  void AwaitReturn(int seat) {
    seats[seat].absence.Run(server.timers, [=, this] { Forfeit(seat, "match.stayed_away"); });
  }

  std::array<int, 2> Goals() const { return {game.sides[0].score, game.sides[1].score}; }
  bool AreBothPresent() const { return seats[0].isPresent && seats[1].isPresent; }
  bool MayAct(int seat) const { return seats[seat].isPresent && game.Asks(seat); }

  // The course of the match.

  // Sends both players the state, and starts whatever comes next. While one is away, the other may play his card, but
  // no clock runs, and what follows waits.
  void Proceed() {
    if (game.phase == Phase::Over) return End({});
    const bool goesOn = AreBothPresent();
    // The clock must start before the states are sent, or they would tell of a paused countdown.
    if (goesOn && !game.IsShowing()) RunTurn();
    for (const int seat : {0, 1}) SendState(seat);
    // The playback comes after the states, because a state would cut it short.
    if (goesOn && game.IsShowing()) Show();
  }

  void RunTurn() {
    turn.clock.Run(server.timers, [this] { TimeOut(); });
    if (!seats[game.actor].computer) return;
    // The move is settled now from what the computer may see, and only played later. Two equal
    // pauses of 0.5 to 1 second make it seem to think for one to two seconds.
    const Move move = ChooseMove(game.SeenBy(game.actor), *seats[game.actor].computer, random);
    const double half = whim.Between(0.5f, 1);
    turn.thinking = server.timers.After(half, [=, this] {
      const int slot = whim.Below(FieldSlots);
      // It hovers over a random slot if it holds a card there, otherwise over the one that it will
      // play. Other moves show no hover.
      if (const Play* play = std::get_if<Play>(&move))
        Hover(game.actor, game.sides[game.actor].Holds(slot) ? slot : play->slot);
      turn.thinking = server.timers.After(half, [=, this] { Make(game.actor, move); });
    });
  }

  void Try(int seat, const Move& move) {
    // The move is tried on a copy first, since Make takes an illegal one for an error of the
    // computer and throws.
    if (!MayAct(seat) || !Game(game).Make(seat, move)) return Repeat(seat);
    // A substitution doesn't end a run of timeouts; otherwise a player could put off the forfeit
    // without playing a card.
    if (!std::holds_alternative<Substitute>(move)) seats[seat].timeouts = 0;
    Make(seat, move);
  }

  void Make(int seat, const Move& move) {
    if (!game.Make(seat, move)) throw std::logic_error("The computer's move is against the rules.");
    // This has to come before `turn` is replaced: a new turn has nothing hovered, so the opponent
    // would not be told that the hover ended.
    Hover(seat, -1);
    if (std::holds_alternative<Substitute>(move))
      turn.hasSubstituted = true;
    else
      turn = {};
    Proceed();
  }

  void TimeOut() {
    const int seat = game.actor;
    Tell(seat, "Timeout");
    // Only Try resets the count. The moves made below go straight to Make, so the third timeout in
    // a row forfeits.
    if (++seats[seat].timeouts == MostTimeouts) return Forfeit(seat, "match.timed_out");
    // Only this copy loses its substitutions, to steer the choice. Those of the real game remain.
    Game view = game.SeenBy(seat);
    view.sides[seat].substitutionsLeft = 0;  // he has to play a card now, so no substitution
    Make(seat,
         turn.held ? PlayCard(view, *turn.held, turn.addOns) : ChooseMove(view, Strength::Rookie, random));
  }

  // Sends each player his own playback and sets the timer that ends it. The duration doesn't
  // depend on the viewer, so the value of the last seat holds for both.
  void Show() {
    double seconds = 0;
    for (const int seat : {0, 1}) {
      const auto shown = ClassicMessages::Shown(game, {At(0).uid, At(1).uid}, seat);
      Tell(seat, shown.command, shown.message);
      seats[seat].isWatching = shown.isAcknowledged && !seats[seat].computer;
      seconds = shown.seconds + (shown.isAcknowledged ? SecondsForLateAcknowledgement : 0);
    }
    for (const int seat : {0, 1})
      if (game.phase == Phase::Coin && seats[seat].computer) Say(seat, Wave);
    showing = server.timers.After(seconds, [this] { EndShowing(); });
  }

  // Reached by the timer or by the last acknowledgement, whichever is first. Stopping the timer
  // keeps it from ending the next playback, and clearing the watchers makes late acknowledgements
  // harmless.
  void EndShowing() {
    showing.Stop();
    for (Seat& seat : seats) seat.isWatching = false;
    // The score changes in GoOn, so a goal is announced only after the players have seen it.
    const std::array before = Goals();
    game.GoOn();
    if (Goals() != before) TellGoals(Goals());
    Proceed();
  }

  void Forfeit(int seat, const char* message) {
    // A match that ends before its first round doesn't pay.
    Ending ending{.message = message, .pays = game.round > 0};
    ending.gaveUp[seat] = true;
    End(ending);
  }

  // Sends those present a last state without a question or surrender, then halts absences, turn
  // and playback before Finish, so that none of them can forfeit or move a finished game.
  void End(Ending ending) {
    ending.goals = Goals();
    for (const int seat : {0, 1}) {
      ValueDictionary state = Boards(seat);
      state["can_surrender"] = false;
      if (seats[seat].isPresent) Tell(seat, "State", std::move(state));
      seats[seat].absence.Pause();
    }
    turn = {};
    showing.Stop();
    Finish(ending);
  }

  // A winner without a crown takes over the loser's.
  std::array<ValueDictionary, 2> Settle(const MatchResult& result) override {
    // Both are read before any fact changes, or the first seat's new crown would distort the
    // second seat's result. If both wore one, neither receives and both keep theirs.
    const bool wore[] = {WearsCrown(At(0)), WearsCrown(At(1))};
    const auto takes = [&](int seat) {
      return result.sides[seat].outcome == Outcome::Win && !wore[seat] && wore[1 - seat];
    };
    std::array<ValueDictionary, 2> users;
    for (const int seat : {0, 1}) {
      const bool received = takes(seat), given = takes(1 - seat);
      users[seat]["crown"] =
          ValueDictionary{{"received", received}, {"given", given}, {"kept", wore[seat] && !given}};
      // A computer player's crown follows from his strength and not from a fact, so he still wears
      // it after a person has won it from him.
      if (seats[seat].computer || (!received && !given)) continue;
      At(seat).SetFact(Crown, received ? true : Value());
      At(seat).PushUser();
      server.events.Tell(LooksChanged{At(seat)});
    }
    return users;
  }

  // Messages.

  void Tell(int seat, const std::string& command, ValueDictionary message = {}) const {
    // Messages are composed with seat 0 as "team_a". Seat 1 gets them turned round, so each player
    // finds himself there: a score of 2 to 1 reaches seat 1 as 1 to 2.
    if (seat == 1) message = ClassicMessages::WithTeamsExchanged(message).As<ValueDictionary>();
    Push(seat, Prefix + command, std::move(message));
  }

  // A state that asks for nothing. It needn't say that it is the viewer's own turn, because a question tells him.
  ValueDictionary Boards(int viewer, bool tellsWhoIsAwaited = false) const {
    const Game view = game.SeenBy(viewer);
    ValueList players;
    for (const int seat : {0, 1}) {
      ValueDictionary board = ClassicMessages::Board(view, seat, viewer);
      board["user_uid"] = At(seat).uid;
      // An absence takes precedence over a pending move, because the clock of the turn is paused
      // then anyway.
      if (tellsWhoIsAwaited && !seats[seat].isPresent)
        board["busy"] = ValueDictionary{{"type", "reconnect"}, {"cd", seats[seat].absence.Told()}};
      else if (tellsWhoIsAwaited && seat != viewer && game.Asks(seat))
        board["busy"] = ValueDictionary{{"type", turn.hasSubstituted ? "substitute" : "pick_card"},
                                        {"cd", turn.clock.Told()}};
      players.Add(std::move(board));
    }
    return {{"round_number", game.round},          {"num_rounds", Rounds},
            {"team_a_score", game.sides[0].score}, {"team_b_score", game.sides[1].score},
            {"can_surrender", game.round > 0},     {"players", std::move(players)}};
  }

  // Valid only while the game asks `game.actor`, which SendState checks. In the phase of picking a
  // card, `turn.held` decides whether card or letter is asked for.
  ValueDictionary RequiredAction() const {
    const auto asking = [this](const char* name, ValueDictionary action) {
      action["cd"] = turn.clock.Told();
      return ValueDictionary{{"user_uid", At(game.actor).uid}, {name, std::move(action)}};
    };
    if (game.phase == Phase::PickShooter) return asking("pick_penalty_shooter", {});
    if (game.phase == Phase::PickScouted) return asking("pick_opponent_card", {{"type", "scout"}});
    const Game view = game.SeenBy(game.actor);
    return turn.held ? asking("pick_aod", ClassicMessages::PickLetter(view, *turn.held))
                     : asking("pick_card", ClassicMessages::PickCard(view));
  }

  void SendState(int seat) const {
    if (!seats[seat].isPresent || seats[seat].computer) return;
    ValueDictionary state = Boards(seat, true);
    if (game.Asks(seat)) state["required_action"] = RequiredAction();
    Tell(seat, "State", std::move(state));
  }

  // Makes the client ask for the values of the bare card. Call this only when a choice starts again, because the player
  // loses the add-ons that he has laid out. A state that only stops his clock mustn't do that.
  void OfferPreview(int seat) const {
    if (game.Asks(seat) && turn.held) Tell(seat, "PickCard");
  }

  // Repeats the question after an illegal request. "pick_card" is the only question that a client accepts twice in a
  // row, so a state without a question comes before the others. During a playback nothing is sent, because a state
  // would cut it short.
  void Repeat(int seat) const {
    if (showing.IsRunning() || !seats[seat].isPresent) return;
    if (game.Asks(seat) && (game.phase != Phase::PickCard || turn.held))
      Tell(seat, "State", Boards(seat, true));
    SendState(seat);
    OfferPreview(seat);
  }

  void Hover(int seat, int slot) {
    // Only changes are sent, and only to the opponent.
    if (std::exchange(turn.hovered, slot) != slot)
      Tell(1 - seat, "HoverSlot", {{"user_uid", At(seat).uid}, {"slot", slot}});
  }

  bool Say(int seat, int message) {
    if (seats[seat].silence.IsRunning()) return false;
    // The timer has no work; that it runs is what keeps the player silent for nine seconds.
    seats[seat].silence = server.timers.After(ChatSeconds, [] {});
    for (const int hearer : {0, 1})
      Tell(hearer, "PublicChat.Receive", {{"msg", message}, {"user_uid", At(seat).uid}});
    return true;
  }

  // Must stay declared before `game`, whose initializer already draws from it.
  Random random;
  Random whim;  // for pauses, hovers and chat, which must not change the course of a seeded match
  Game game;
  std::array<Seat, 2> seats;
  Turn turn;
  // While `showing` runs, a playback is on, and OnReady, OnAway and Repeat behave differently.
  Timer showing, reply;
};

Lineup ComputersLineup(const Player& computer, const std::optional<Lineup>& others) {
  constexpr int UsualCardSum = 3000;
  return others ? LineupAgainst(*others, computer.HomeClub()) : LineupFor(computer.HomeClub(), UsualCardSum);
}

Team TeamOf(const Player& player, const Lineup& lineup) {
  Team team{lineup, TrainingOf(player), player.Cards()};
  if (player.Computer())  // his club has none of these
    for (const char* type : {"modification", "action"})
      for (const Card* card : CardsOfType(type)) team.cards[card->id()] = 1;
  return team;
}

}  // namespace

// A strength set for one match in ClassicSetup has no influence here; the computer player's own
// one counts.
bool WearsCrown(const Player& player) {
  const ComputerPlayer* computer = player.Computer();
  return computer ? computer->strength == Strength::Champion : !player.Fact(Crown).IsNull();
}

std::string StartClassicMatch(MatchSetup match, const ClassicSetup& classic) {
  const auto players = match.players;
  GameServer& server = players[0].Server();
  auto lineups = classic.lineups;
  // People's line-ups are settled first. A refusal then comes before a table exists, and a
  // computer player on seat 0 can be matched to a person on seat 1.
  for (const int seat : {0, 1}) {
    if (lineups[seat] || players[seat].Computer()) continue;
    lineups[seat] = PlayedLineup(players[seat]);
    if (!lineups[seat]) Refuse("lineups.none_valid");
  }
  std::array<Team, 2> teams;
  for (const int seat : {0, 1}) {
    // Of two computer players, seat 0 gets a line-up of the usual sum and seat 1 one that is
    // matched to it.
    if (!lineups[seat]) lineups[seat] = ComputersLineup(players[seat], lineups[1 - seat]);
    teams[seat] = TeamOf(players[seat], *lineups[seat]);
  }
  const std::uint32_t seed = classic.seed ? *classic.seed : server.random.Below(1 << 30);
  const auto table = std::make_shared<ClassicTable>(std::move(match), teams, classic.strength, seed);
  server.Feature<Matches>().Open(table);
  return table->Uid();
}

void AddClassicMatch(GameServer& server) {
  using Table = ClassicTable;
  constexpr std::pair<const char*, void (Table::*)(int, const ValueDictionary&)> Requests[] = {
      {"Initialize", &Table::OnInitialize},     {"Ready", &Table::OnReady},
      {"PickCard", &Table::OnPickCard},         {"PreviewPickEffect", &Table::OnPreview},
      {"AbortPickAod", &Table::OnAbort},        {"PickAod", &Table::OnPickLetter},
      {"PickSubstitute", &Table::OnSubstitute}, {"PickPenaltyShooter", &Table::OnShoot},
      {"PickOpponentCard", &Table::OnScout},    {"RoundEvalReady", &Table::OnAcknowledge},
      {"HoverSlot", &Table::OnHover},           {"Surrender", &Table::OnSurrender},
      {"PublicChat.Send", &Table::OnChat}};
  Matches& matches = server.Feature<Matches>();
  for (const auto& [name, handler] : Requests) {
    // `handler` is copied because it has to outlive this function. A request for which no table is
    // found is dropped.
    server.On(Prefix + name, [&matches, handler](Call& call) {
      if (Table* table = matches.Addressed<Table>(call))
        (table->*handler)(table->SeatOf(call.player), call.request);
    });
  }
}

}  // namespace Backend
