/*
 * Runs a two-player card match in real time: it opens a table with two decks, turns client
 * requests into moves of a `Game`, and sends each player his own view of the result. One clock
 * drives a round through announcement, letter and choice. When both cards are down or the time is
 * up, the reveal follows, and its clock starts the next round. `Game` holds the cards and goals,
 * while the table holds stage, presence and timers. Surrender, forfeit and the last round all meet
 * in `End`, which hands over to `Finish`.
 */
#include "backend/commands/match/HeadToHead.h"

#include "backend/GameServer.h"
#include "backend/Secrets.h"
#include "backend/commands/Lineups.h"
#include "backend/rules/HeadToHead.h"

namespace Backend {

using namespace Rules;
using namespace Rules::Duels;

namespace {

const std::string Prefix = "HeadToHead.Game.";
// The notice of a round fades in and out for 0.3 s each, and would cover the next one.
constexpr double RoundSeconds = 2.6;
constexpr double StartSeconds = 30, NoticeSeconds = 2, PlaySeconds = 20, RevealSeconds = 4, TotalsSeconds = 1;
constexpr double ChatSeconds = 9;
constexpr int ChatMessages = 12, Cool = 9, Oops = 3;

// A string of one character, picked by the letter's numeric value: 1 gives "G". `Letter` must keep
// its values in the order of this literal.
std::string TextOf(Letter letter) { return {"AGD"[static_cast<int>(letter)]}; }

// The clocks and connections around a `Game`. It doesn't wait for a player who is away. His turns time out.
class HeadToHeadTable : public MatchTable {
 public:
  // `random` is declared before `game`, so it is seeded by the time the game's constructor gets
  // it.
  HeadToHeadTable(MatchSetup match, const std::array<std::vector<int>, 2>& decks, std::uint32_t seed)
      : MatchTable(Mode::HeadToHead, std::move(match)), random(seed), whim(~seed), game(decks, random) {
    // A value other than 0 makes `CloseRoom` keep a room under this uid for that long.
    secondsOfRoomAfterEnd = 60;
    // A card's instance number is its index here. Clients see only the random text, and
    // `InstanceOf` turns it back into the index.
    for (std::string& iuid : iuids) iuid = RandomText(12);
  }

  // Counts the player as away, so `Tell` sends him nothing more until `OnReady` brings the whole
  // state.
  void OnInitialize(int seat, const ValueDictionary&) { OnAway(seat); }

  void OnReady(int seat, const ValueDictionary&) {
    seats[seat].isPresent = true;
    SendTable(seat);
    SendPhase(seat);
    // Only the first round starts here. Later the phase is no longer `Before`, so a player who
    // comes back doesn't skip a round.
    if (game.phase == Phase::Before && IsSeated(1 - seat)) NextRound();
  }

  void OnPlayCard(int seat, const ValueDictionary& request) {
    // After a refused move the client gets its actual hand and phase again, in case it already
    // shows the card as played.
    if (Play(seat, InstanceOf(request))) return;
    SendGamer(seat, seat);
    SendPhase(seat);
  }

  void OnSurrender(int seat, const ValueDictionary&) { End({seat == 0, seat == 1}, "match.surrendered"); }

  void OnInteract(int seat, const ValueDictionary& request) {
    const std::string interaction = request.Get("interaction").TextOr("");
    const bool isKnown = interaction == "hover" || interaction == "follow";
    const int instance = InstanceOf(request);
    // A gesture without a card goes on as instance -1. One that names a card outside the player's
    // own hand is dropped.
    if (request.Has("card_iuid") &&
        !std::ranges::count(game.sides[seat].hand, instance, &DealtCard::instance))
      return;
    Gesture(seat, instance, isKnown ? interaction : "");
  }

  void OnChat(int seat, const ValueDictionary& request) {
    const int message = request.Get("msg").If<int>().value_or(-1);
    // A missing `msg` becomes -1 and fails the range check. The computer may reply only to a
    // message that `Say` has let through.
    if (message >= 0 && message < ChatMessages && Say(seat, message))
      MayRemark(1 - seat, whim.Below(ChatMessages));
  }

 private:
  enum class Stage { Announcement, Letter, Choice };  // of the game's play phase
  // `End` replaces both seats with new ones, which clears presence and timers together.
  struct Seat {
    std::string iuid = RandomText(12);
    bool isPresent = false;
    Timer silence;  // after a chat message
    Timer thinking, remark;
  };

  void Begin() override {
    // The longest wait for the players. If both are seated earlier, `OnReady` starts the round and
    // `NextRound` sets the clock anew.
    clock = server.timers.After(StartSeconds, [this] { NextRound(); });
  }
  void OnAway(int seat) override { seats[seat].isPresent = false; }
  ValueDictionary StartFor(int viewer) const override {
    ValueList gamers;
    for (const int seat : {0, 1})
      gamers.Add(ValueDictionary{{"user", At(seat).User()}, {"is_self", seat == viewer}});
    return {{"gamers", gamers}};
  }
  // A computer sends no `Ready`, so it has to be counted separately. Against it, the first round
  // starts as soon as the person is ready.
  bool IsSeated(int seat) const { return seats[seat].isPresent || At(seat).Computer(); }
  bool IsChoosing() const { return game.phase == Phase::Play && stage == Stage::Choice; }
  int InstanceOf(const ValueDictionary& request) const {
    const auto* iuid = request.Get("card_iuid").If<std::string>();
    const auto found = iuid ? std::ranges::find(iuids, *iuid) : iuids.end();
    return found == iuids.end() ? -1 : static_cast<int>(found - iuids.begin());
  }

  // The course of the game.

  void NextRound() {
    // The game moves on first, since its phase tells whether there is another round. A round then
    // allows 2.6 + 2 + 20 = 24.6 s until `TimeOut`.
    game.GoOn();
    if (game.phase == Phase::Over) return End({}, "");
    stage = Stage::Announcement;
    for (const int seat : {0, 1}) {
      SendPhase(seat);
      SendTable(seat);
      Tell(seat, "RoundStart", {{"round", game.round}});
    }
    clock = server.timers.After(RoundSeconds, [this] {
      Enter(Stage::Letter, NoticeSeconds, [this] {
        // Computers start to think only after `Enter` has set `Choice`, because `Play` refuses
        // cards in other stages.
        Enter(Stage::Choice, PlaySeconds, [this] { TimeOut(); });
        for (const int seat : {0, 1})
          if (At(seat).Computer()) Think(seat);
      });
    });
  }

  void Enter(Stage next, double seconds, Timers::Work then) {
    stage = next;
    // The clock has to be set before the phase is sent, because `SendPhase` takes the countdown
    // from it.
    clock = server.timers.After(seconds, std::move(then));
    for (const int seat : {0, 1}) SendPhase(seat);
  }

  // Returns false outside the choice stage or if the game refuses the card. After the first card
  // of a round the clock runs on for the other player. The card that brings the game to `Reveal`
  // replaces the clock.
  bool Play(int seat, int instance) {
    if (!IsChoosing() || !game.Play(seat, instance)) return false;
    if (game.phase == Phase::Reveal) {
      SendGamer(1 - seat, seat, true);
      Reveal();
    } else {
      for (const int viewer : {0, 1}) SendGamer(viewer, seat);
      SendPhase(seat);
    }
    return true;
  }

  void TimeOut() {
    // Noted beforehand, because the game's `TimeOut` ends the choice, and with it the question of
    // who still owes a card.
    const std::array late{game.Asks(0), game.Asks(1)};
    game.TimeOut();
    if (game.phase == Phase::Over)
      return End({game.sides[0].HasForfeited(), game.sides[1].HasForfeited()}, "match.timed_out");
    for (const int seat : {0, 1}) {
      if (!late[seat]) continue;
      // If both are late and only seat 1 is present, seat 1 reads his own notice, and nothing is
      // sent about seat 0.
      if (seats[seat].isPresent)
        Tell(seat, "Timeout", {{"message", At(seat).Text("match.weakest_played")}});
      else if (!late[1 - seat])  // an opponent who was late himself reads the text above
        Tell(1 - seat, "Timeout",
             {{"message", At(1 - seat).Text("match.other_away", {{"name", At(seat).Name()}})}});
      SendGamer(1 - seat, seat, true);
    }
    Reveal();
  }

  void Reveal() {
    for (const int viewer : {0, 1}) {
      for (const int seat : {0, 1}) SendGamer(viewer, seat);
      SendPhase(viewer);
      if (game.verdict.scorer) MayRemark(viewer, game.verdict.scorer == viewer ? Cool : Oops);
    }
    // 4 s, or 5 s if the totals decided.
    clock =
        server.timers.After(RevealSeconds + game.verdict.byTotals * TotalsSeconds, [this] { NextRound(); });
  }

  void End(std::array<bool, 2> gaveUp, const char* message) {
    clock.Stop();
    // Also drops a computer's pending moves and remarks. With nobody present, `Tell` falls silent.
    for (Seat& seat : seats) seat = {};
    // A match given up before the first round doesn't pay, because `round` is still 0.
    Finish({{game.sides[0].goals, game.sides[1].goals}, gaveUp, message, game.round > 0});
  }

  // The computer.

  void Think(int seat) {
    // The computer judges from its own seat's view, not from the full game. A rookie takes one of
    // its three best cards at random, others take the best. This choice draws from `random`, since
    // it shapes the game. The hand mustn't be empty.
    const auto cards = game.SeenBy(seat)[seat].BestFirst();
    const int count = static_cast<int>(cards.size());
    const bool isRookie = At(seat).Computer()->strength == Strength::Rookie;
    const int chosen = cards[isRookie ? random.Below(std::min(count, 3)) : 0].instance;
    const int touched = cards[whim.Below(count)].instance;
    // Hover, follow and play each wait this long, at most 6 s together, well within the 20 s of
    // the choice.
    const double third = whim.Between(2, 6) / 3;
    seats[seat].thinking = server.timers.After(third, [=, this] {
      Gesture(seat, touched, "hover");
      seats[seat].thinking = server.timers.After(third, [=, this] {
        Gesture(seat, chosen, "follow");
        seats[seat].thinking = server.timers.After(third, [=, this] { Play(seat, chosen); });
      });
    });
  }

  void MayRemark(int seat, int message) {
    if (At(seat).Computer() && whim.Below(4) == 0)
      seats[seat].remark = server.timers.After(whim.Between(1, 3), [=, this] { Say(seat, message); });
  }

  // Messages.

  void Tell(int seat, const std::string& command, ValueDictionary message) const {
    if (seats[seat].isPresent) Push(seat, Prefix + command, std::move(message));
  }

  void SendTable(int viewer) const {
    Tell(viewer, "Table", {{"round", game.round}, {"num_rounds", Rounds}});
    for (const int seat : {0, 1}) SendGamer(viewer, seat);
  }

  // The card that is played last is sent face down first, so that the client can turn it over.
  void SendGamer(int viewer, int seat, bool beforeReveal = false) const {
    // A copy, so blanking the card below leaves the game as it is. `beforeReveal` requires a card
    // on the field.
    Side side = game.SeenBy(viewer)[seat];
    if (beforeReveal) side.field->card = NoCard;
    ValueList hand;
    for (const DealtCard& dealt : side.hand) hand.Add(Describe(dealt));
    ValueDictionary gamer{
        {"iuid", seats[seat].iuid}, {"user_uid", At(seat).uid}, {"goals", side.goals}, {"hand", hand}};
    if (game.round > 0) gamer["card_value_type"] = TextOf(side.letter);
    if (side.field) gamer["field"] = Describe(*side.field);
    Tell(viewer, "Gamer", std::move(gamer));
  }

  ValueDictionary Describe(const DealtCard& dealt) const {
    // All have the same back, which therefore gives nothing away.
    static const ValueDictionary back =
        CardsOfType(std::string(AllPlayers().front()->type)).front()->back()->ToDictionary();
    ValueDictionary card{{"iuid", iuids[dealt.instance]}, {"back", back}};
    if (dealt.card != NoCard) card["card_id"] = dealt.card;
    return card;
  }

  // Exactly one of four keys tells the client what is going on. The reveal is checked first,
  // because `stage` stays `Choice` until the next round.
  void SendPhase(int seat) const {
    ValueDictionary phase;
    if (game.phase == Phase::Reveal)
      phase["reveal_cards"] = ValueDictionary{{"reveals", ValueList{Value(RevealOf(0)), Value(RevealOf(1))}}};
    else if (stage == Stage::Letter)
      phase["reveal_card_value_type"] = ValueDictionary{{"card_value_type", TextOf(game.sides[seat].letter)}};
    else
      phase[IsChoosing() && game.Asks(seat) ? "play_card" : "wait"] = ValueDictionary();
    // The time left, not the full 20 s, so a player who comes back after 12 s sees 8.
    if (IsChoosing()) phase["countdown"] = CountdownOf(PlaySeconds, clock.SecondsLeft());
    Tell(seat, "Phase", std::move(phase));
  }

  // Needs a card on the seat's field, so it is called only during the reveal.
  ValueDictionary RevealOf(int seat) const {
    const Side& side = game.sides[seat];
    ValueDictionary reveal{{"gamer", seats[seat].iuid},
                           {"card_value_type", TextOf(side.letter)},
                           {"card_id", side.field->card},
                           {"card_values", FactsOf(side.field->card).values.List()},
                           {"fallback_used", game.verdict.byTotals}};
    if (game.verdict.scorer)
      reveal["won"] = game.verdict.scorer == seat;
    else
      reveal["draw"] = true;
    return reveal;
  }

  // Hides which open card he has touched, because that would tell which one he plays face down.
  void Gesture(int seat, int instance, const std::string& interaction) const {
    const auto& hand = game.sides[seat].hand;
    const auto touched = std::ranges::find(hand, instance, &DealtCard::instance);
    // A card that isn't in the hand ends up here as well. The gesture is still sent, but names no
    // card.
    if (touched == hand.end() || touched->isOpen) instance = -1;
    ValueDictionary gesture{{"gamer", seats[seat].iuid}, {"interaction", interaction}};
    if (instance >= 0) gesture["card_iuid"] = iuids[instance];
    Tell(1 - seat, "InteractWithHand", std::move(gesture));
  }

  bool Say(int seat, int message) {
    if (seats[seat].silence.IsRunning()) return false;
    // Nothing happens when this timer fires. It only marks the 9 s in which the seat can't speak
    // again.
    seats[seat].silence = server.timers.After(ChatSeconds, [] {});
    for (const int hearer : {0, 1})
      Tell(hearer, "PublicChat.Receive", {{"gamer", seats[seat].iuid}, {"msg", message}});
    return true;
  }

  Random random;
  Random whim;  // for pauses, gestures and chat, which must not change the course of a seeded game
  Game game;
  Stage stage = Stage::Announcement;
  std::array<Seat, 2> seats;
  std::array<std::string, FaceDown + 1> iuids;
  Timer clock;
};

}  // namespace

void StartHeadToHead(MatchSetup match) {
  constexpr int FullTeam = Eleven + LargestBench, ChampionsEdge = 30;
  GameServer& server = match.players[0].Server();
  match.gameType = "head_to_head";
  std::array<std::vector<int>, 2> decks;
  // Stays only if both players are computers. Otherwise a person's line-up sets it.
  int cardSum = 3000;
  for (const int seat : {0, 1}) {
    if (match.players[seat].Computer()) continue;
    const auto lineup = PlayedLineup(match.players[seat]);
    if (!lineup) Refuse("lineups.none_valid");
    // Half of `FullTeam` cards with a sum of 1500 make a `cardSum` of 3000.
    decks[seat] = lineup->Players();
    // Only some of the cards are dealt, so their average counts, which a smaller bench raises.
    cardSum = lineup->CardSum() * FullTeam / static_cast<int>(decks[seat].size());
  }
  // A second loop, because a computer in seat 0 needs the sum of the person in seat 1. A champion
  // gets 3030 where others get 3000.
  for (const int seat : {0, 1}) {
    const Player& player = match.players[seat];
    if (!player.Computer()) continue;
    const bool isChampion = player.Computer()->strength == Strength::Champion;
    decks[seat] = LineupFor(player.HomeClub(), cardSum + isChampion * ChampionsEdge).Players();
  }
  server.Feature<Matches>().Open(
      std::make_shared<HeadToHeadTable>(std::move(match), decks, server.random.Below(1 << 30)));
}

void AddHeadToHead(GameServer& server) {
  using Table = HeadToHeadTable;
  struct Request {
    const char* name;
    void (Table::*handler)(int, const ValueDictionary&);
    bool isAnswered = true;  // even if the game is gone, because the client blocks input until the answer
  };
  constexpr Request Requests[] = {{"Initialize", &Table::OnInitialize},
                                  {"Initialized", nullptr},
                                  {"Ready", &Table::OnReady},
                                  {"PlayCard", &Table::OnPlayCard},
                                  {"Surrender", &Table::OnSurrender},
                                  {"PublicChat.Send", &Table::OnChat},
                                  {"InteractWithHand", &Table::OnInteract, false}};
  Matches& matches = server.Feature<Matches>();
  for (const Request& request : Requests) {
    // `request` is captured by value, because the array is local and gone when the calls arrive.
    server.On(Prefix + request.name, [&matches, request](Call& call) {
      if (request.isAnswered) call.Answer();
      if (Table* table = matches.Addressed<Table>(call); table && request.handler)
        (table->*request.handler)(table->SeatOf(call.player), call.request);
    });
  }
}

}  // namespace Backend
