/*
 * Names the messages of the game and gives typed access to their data. Each model is a set of
 * keyed values: a getter looks its key up when called, and those built on `Val` return the given
 * fallback if the key is absent. Models that contain other models override `Update` to convert the
 * nested data first, so that getters can hand out finished objects.
 */
#pragma once

#include <optional>

#include "core/models/CardImage.h"
#include "core/models/CardValues.h"

namespace HeadToHead::Game {

namespace Message {
inline constexpr const char *Initialize = "HeadToHead.Game.Initialize",
                            *Initialized = "HeadToHead.Game.Initialized", *Ready = "HeadToHead.Game.Ready",
                            *Table = "HeadToHead.Game.Table", *Gamer = "HeadToHead.Game.Gamer",
                            *RoundStart = "HeadToHead.Game.RoundStart", *Phase = "HeadToHead.Game.Phase",
                            *Timeout = "HeadToHead.Game.Timeout", *PlayCard = "HeadToHead.Game.PlayCard",
                            *Surrender = "HeadToHead.Game.Surrender",
                            *InteractWithHand = "HeadToHead.Game.InteractWithHand";
namespace PublicChat {
inline constexpr const char *Send = "HeadToHead.Game.PublicChat.Send",
                            *Receive = "HeadToHead.Game.PublicChat.Receive";
}
}  // namespace Message

namespace Models {

using Qel::Models::Model;

namespace Interaction {
// Sent as text and compared by content. Letting go has no word of its own: it is a `Follow` with
// an empty card iuid.
inline constexpr const char *Hover = "hover", *Follow = "follow";
}

struct Table : Model {
  int round() const { return Val("round", 0); }
  int num_rounds() const { return Val("num_rounds", 0); }
};

struct GameCard : Model {
  std::string iuid() const { return Val("iuid", ""); }
  int card_id() const { return Val("card_id", -1); }
  auto back() const { return Val<std::shared_ptr<Core::Models::CardImage>>("back", nullptr); }
  // A card without an id reads as -1 and counts as face down, as does 0; from 1 on the face is
  // known.
  bool IsFaceDown() const { return card_id() <= 0; }
  void Update(ApiObject data) override {
    // Has to happen before `data` is moved away in the next line. Otherwise the raw value would be
    // stored, while `back()` asks for a `CardImage`.
    Nest<Core::Models::CardImage>(data, "back");
    Model::Update(std::move(data));
  }
};
using CardPtr = std::shared_ptr<GameCard>;

// Two ids are in play: `iuid` names the gamer within the game, and gestures and reveals refer to
// it, while `user_uid` leads to his user in the start data.
struct Gamer : Model {
  std::string iuid() const { return Val("iuid", ""); }
  std::string user_uid() const { return Val("user_uid", ""); }
  int goals() const { return Val("goals", 0); }
  std::string card_value_type() const { return Val("card_value_type", ""); }
  // Returns a reference into the model and has no fallback, unlike the getters around it. Copy the
  // list if it must outlast the model or its next update.
  const List<CardPtr>& hand() const { return Get<List<CardPtr>>("hand"); }
  CardPtr field() const { return Val<CardPtr>("field", nullptr); }
  void Update(ApiObject data) override {
    NestAll<GameCard>(data, "hand");
    Nest<GameCard>(data, "field");
    Model::Update(std::move(data));
  }
};

struct RoundStart : Model {
  int round() const { return Val("round", 0); }
};

struct Timeout : Model {
  std::string message() const { return Val("message", ""); }
};

struct Reveal : Model {
  std::string gamer() const { return Val("gamer", ""); }
  std::string card_value_type() const { return Val("card_value_type", ""); }
  int card_id() const { return Val("card_id", -1); }
  Core::Models::CardValues card_values() const {
    return Core::Models::CardValues(Get<std::vector<int>>("card_values"));
  }
  bool fallback_used() const { return Val("fallback_used", false); }
  // Test for a value before reading it: an empty result is not the same as `false`, which means a
  // loss.
  std::optional<bool> won() const { return (*this)["won"].If<bool>(); }  // none in a draw
  bool draw() const { return Val("draw", false); }
};

struct PhaseRevealCardValueType : Model {
  std::string card_value_type() const { return Val("card_value_type", ""); }
};

struct PhaseRevealCards : Model {
  const List<std::shared_ptr<Reveal>>& reveals() const {
    return Get<List<std::shared_ptr<Reveal>>>("reveals");
  }
  void Update(ApiObject data) override {
    // The same object serves each reveal phase of the game. Emptying it first keeps values of an
    // earlier round from surviving under keys that the new message lacks.
    Clear();
    NestAll<Reveal>(data, "reveals");
    Model::Update(std::move(data));
  }
};

struct InteractWithHand : Model {
  std::string gamer() const { return Val("gamer", ""); }
  std::string interaction() const { return Val("interaction", ""); }
  // Empty when the gamer has put the card back.
  std::string card_iuid() const { return Val("card_iuid", ""); }
};

struct ChatMessage : Model {
  int msg() const { return Val("msg", -1); }
  std::string gamer() const { return Val("gamer", ""); }
};

}  // namespace Models
}  // namespace HeadToHead::Game
