/*
 * Holds the names under which the messages of a classic match are described, and declares the
 * provider that describes them. The provider's constructor goes through these constants and
 * registers a request and a response schema for each. A new constant therefore needs a call there
 * too, or this provider has no description for it.
 */
#pragma once

#include "framework/remote/smartfox/schema/base/SchemaProviderAdapter.h"

// A request, its answer and a push share one name. All of them travel in the match's scope.
namespace Message::Classic {

inline constexpr const char* Initialize = "Match.Classic.Initialize";
inline constexpr const char* Ready = "Match.Classic.Ready";
inline constexpr const char* Surrender = "Match.Classic.Surrender";
inline constexpr const char* PickSubstitute = "Match.Classic.PickSubstitute";
inline constexpr const char* PickCard = "Match.Classic.PickCard";
inline constexpr const char* PickOpponentCard = "Match.Classic.PickOpponentCard";
inline constexpr const char* PickAod = "Match.Classic.PickAod";
inline constexpr const char* PreviewPickEffect = "Match.Classic.PreviewPickEffect";
inline constexpr const char* AbortPickAod = "Match.Classic.AbortPickAod";
inline constexpr const char* PickPenaltyShooter = "Match.Classic.PickPenaltyShooter";
inline constexpr const char* RoundEvalReady = "Match.Classic.RoundEvalReady";
inline constexpr const char* CoinFlip = "Match.Classic.CoinFlip";
inline constexpr const char* RevealCard = "Match.Classic.RevealCard";
inline constexpr const char* State = "Match.Classic.State";
inline constexpr const char* Timeout = "Match.Classic.Timeout";
inline constexpr const char* RoundEval = "Match.Classic.RoundEval";
inline constexpr const char* HoverSlot = "Match.Classic.HoverSlot";
// In the four chat messages the text has one more dot than the constant's name suggests. It is the
// text that gets registered.
inline constexpr const char* PublicChatSend = "Match.Classic.PublicChat.Send";
inline constexpr const char* TeamChatSend = "Match.Classic.TeamChat.Send";
inline constexpr const char* PublicChatReceive = "Match.Classic.PublicChat.Receive";
inline constexpr const char* TeamChatReceive = "Match.Classic.TeamChat.Receive";

}  // namespace Message::Classic

namespace Match::Schemas {

// Keeps no data of its own: the constructor fills the descriptions through the base class, so an
// instance is complete once it is built.
struct MatchClassicSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  MatchClassicSchemas();
};

}  // namespace Match::Schemas
