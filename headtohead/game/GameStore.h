/*
 * Holds the state of one game and the actions that can change it. Views read `State()` and redraw
 * on `ChangeSignal`; they change nothing directly but hand an `Action` to `Dispatch`. What has to
 * reach the server goes through the `Tellers`, so the store doesn't depend on the controller.
 */
#pragma once

#include <variant>

#include "base/signals/Signal.h"
#include "core/models/GameStart.h"
#include "framework/logging/Logger.h"
#include "headtohead/game/Protocol.h"

namespace HeadToHead::Game::Stores {

using Models::CardPtr;

struct GamerInfo {
  std::string Iuid;  // empty until the server has described him
  bool IsMe = false;
  std::shared_ptr<Core::Models::User> User;
  int Goals = 0;
  std::string CardValueType;
  List<CardPtr> Cards;
  // A card being looked at and one being dragged exclude each other. `Field` is the card laid on
  // the field, null while there is none.
  CardPtr FocusedCard, FollowingCard, Field;

  CardPtr Touched() const { return FocusedCard ? FocusedCard : FollowingCard; }
};

// `None` is the gap between two phases, and also the time after the player has played his card.
enum class Phase { None, RevealCardValueType, PlayCard, RevealCards, Wait };

struct GameState {
  int CurrentRound = 0, TotalRounds = 0;
  GamerInfo Me, Opponent;
  Phase Current = Phase::None;
  std::string CardValueType;                      // empty unless the letter is being revealed
  List<std::shared_ptr<Models::Reveal>> Reveals;  // empty unless the cards are being revealed

  const Models::Reveal* GetRevealFor(const GamerInfo& gamer) const;
};

namespace Actions {
struct PhaseChange {
  Phase Current = Phase::None;
  std::string CardValueType;
  List<std::shared_ptr<Models::Reveal>> Reveals;
};
// `Card` must not be null here, nor in `CardFollow` and `CardPlay`, because the store reads its
// iuid. To let go of a card, use `CardReturn`.
struct CardFocus {
  CardPtr Card;
};
struct CardFollow {
  CardPtr Card;
};
struct CardReturn {};
struct CardPlay {
  CardPtr Card;
};
struct Surrender {};
}  // namespace Actions

// What the server has pushed, or what the player does.
using Action =
    std::variant<std::shared_ptr<Models::Table>, std::shared_ptr<Models::Gamer>,
                 std::shared_ptr<Models::InteractWithHand>, Actions::PhaseChange, Actions::CardFocus,
                 Actions::CardFollow, Actions::CardReturn, Actions::CardPlay, Actions::Surrender>;

// All that the screen draws. When `Dispatch` returns, it has been drawn.
class GameStore {
 public:
  // Called in the middle of a `Dispatch`, while `ChangeSignal` is still to come.
  struct Tellers {
    std::function<void(const std::string& cardIuid)> PlayCard;
    std::function<void()> Surrender;
    std::function<void(const std::string& cardIuid, const std::string& interaction)> InteractWithHand;
  };
  GameStore(std::shared_ptr<Core::Models::HeadToHeadGameStart> start, Tellers tell)
      : start(std::move(start)), tell(std::move(tell)) {}

  Signal<> ChangeSignal;
  // Refers to the live state and not to a snapshot, so values read through it can differ after the
  // next `Dispatch`.
  const GameState& State() const { return state; }
  void Dispatch(const Action& action);

 private:
  // Each alternative of `Action` needs its overload here, because `std::visit` compiles the call
  // for all of them.
  void Reduce(const std::shared_ptr<Models::Table>& table);
  void Reduce(const std::shared_ptr<Models::Gamer>& gamer);
  void Reduce(const std::shared_ptr<Models::InteractWithHand>& gesture);
  void Reduce(const Actions::PhaseChange& change);
  void Reduce(const Actions::CardFocus& focus);
  void Reduce(const Actions::CardFollow& follow);
  void Reduce(const Actions::CardReturn&);
  void Reduce(const Actions::CardPlay& play);
  // Leaves the state as it is; the end of the game comes from the server.
  void Reduce(const Actions::Surrender&) { tell.Surrender(); }

  const std::shared_ptr<Core::Models::HeadToHeadGameStart> start;
  const Tellers tell;
  GameState state;
  const Qel::Logging::Logger logger{"GameStore"};
};

}  // namespace HeadToHead::Game::Stores
