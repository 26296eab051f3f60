/*
 * Defines the data that travels with tracking signals from the features to analytics. Most
 * payloads are plain structs, filled by position and passed by value. Those built on `Model` read
 * their values by key from data and fall back to a default where a key is missing. Kinds and types
 * kept as text take their words from `Words.h`.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/models/MatchInfo.h"
#include "framework/models/Model.h"

// What the events of `Signals.h` carry. Listeners share a payload and don't change it.
namespace Tracking::Models {

// The three parts combine freely: Registration, Gigya and Success together report a finished
// registration through that provider.
struct AccountPayload {
  enum class TrackingCategory { Login, Registration };
  enum class TrackingProvider { Guest, Gigya };
  enum class TrackingState { Start, Success };
  TrackingCategory Category;
  TrackingProvider Provider;
  TrackingState State;
};

struct AchievementPayload {
  std::string Type;
  // Empty means that no coins were stated, which is not the same as 0.
  std::optional<int> Coins;
};

struct CodeActivatePayload {
  std::string ActivationType;  // a `CodeActivationType`
  std::string CardIdOrCode;
  std::string CardType;
  std::string Source;
};

// Has many neighbours of the same type, so keep the order of the fields when filling it by
// position.
struct CoinsBoughtPayload {
  std::int64_t CoinsBought;
  std::string ProductName, ProductSku;
  double ProductPrice;
  std::int64_t ProductQuantity;
  std::string Currency, OrderId, OrderAffiliation;
  double OrderTotal, OrderTax, OrderShippingCost;
};

struct DeckPayload {
  std::string DeckUid;
  bool IsNew;
};

struct FriendshipSearchPayload {
  std::string Term;
};

struct ItemPurchasedPayload {
  std::string ItemName;
  // Tells which of the two prices counts. The factories below keep the other one neutral.
  bool ViaMoney;
  int CoinPrice;
  std::string RealMoneyPrice;
  // `WithCoins("pack", 50)` gives a coin price of 50 and an empty money price; `WithMoney("pack",
  // "4.99")` gives 0 coins and the text "4.99".
  static ItemPurchasedPayload WithCoins(std::string item, int coins) {
    return {std::move(item), false, coins, ""};
  }
  static ItemPurchasedPayload WithMoney(std::string item, std::string price) {
    return {std::move(item), true, 0, std::move(price)};
  }
};

struct LineupPayload {
  std::string LineupId;
  bool IsNew;
  bool IsTournament;
};

struct MarketplacePayload {
  std::vector<std::string> ItemTypes;
};

struct MatchStartPayload {
  struct TrackingInfo : Qel::Models::Model {
    // The default is the same text as `CupType::Unknown`, and that of `match_type` the same as
    // `MatchType::Unknown`. They are written out here, so change them together.
    std::string cup_type() const { return Val("cup_type", "unknown"); }
    // -1 marks a missing phase, so that a phase of 0 stays distinguishable.
    int cup_phase() const { return Val("cup_phase", -1); }
    std::string match_type() const { return Val("match_type", "unknown"); }  // a `MatchType`
  };
  std::shared_ptr<Core::Models::MatchInfo> Match;
  std::shared_ptr<TrackingInfo> Tracking;
};

struct MatchResultPayload {
  // Inherits the facts about cup and match type, so that a result can be reported with the same
  // details as the start.
  struct TrackingInfo : MatchStartPayload::TrackingInfo {
    bool cup_won() const { return Val("cup_won", false); }
    int match_duration() const { return Val("match_duration", -1); }
    // A missing score reads as -1, while 0 is a real score. Check for it before calculating with
    // scores.
    int my_score() const { return Val("my_score", -1); }
    int opponent_score() const { return Val("opponent_score", -1); }
    int total_score() const { return Val("total_score", -1); }
  };
  std::shared_ptr<Core::Models::MatchInfo> Match;
  // Two separate values, so that a match with neither a winner nor a loser can be expressed. Empty
  // means not stated.
  std::optional<bool> SelfWon, SelfLost;
  std::shared_ptr<TrackingInfo> Tracking;
};

struct OcrPayload {
  enum class OcrState { Predicted, Confirmed, Cancelled, Closed };
  OcrState State;
  std::string Prediction, Confirmation;
};

struct QrPayload {
  enum class QrState { Detected, Cancelled };
  QrState State;
  std::string Detection;
};

struct SagaPayload {
  bool Locked;
};

struct ShopPurchasePayload {
  std::string ItemType;  // a `ShopItemType`
  std::string SubType;   // a `ShopItemSubType`
};

struct SwapRequestPayload {
  bool IsNew;
};

enum class TournamentTrackingState { Join, InBetween, Ended };

struct TournamentPayload {
  TournamentTrackingState State;
  std::string TournamentType;  // a `CupType`
  int TournamentPhase;
  // Stays empty where there is no outcome to state, such as on joining.
  std::optional<bool> Win;
};

struct TrainingPayload {
  std::string TrainingId;
};

// An event that the server wants reported.
struct ServerInvokedCallPayload : Qel::Models::Model {
  // Gives an empty text when the server named no event, so listeners have to expect one.
  std::string Event() const { return Val("event", ""); }  // a `ServerInvokedCallEventType`
};

// These two need no further data, so the enum itself is the payload.
enum class WebviewPayload { News, ClassicRules, HeadToHeadRules, RealityRules, EvolutionRules, Survey };
enum class FriendsPayload { List, Search };

}  // namespace Tracking::Models
