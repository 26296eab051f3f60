/*
 * Reads the conditions for entering or playing something, and the verdict on them, from data that
 * the server sends. Nothing is judged here: the limits are only handed out, and the verdict
 * arrives ready-made in a model of its own. Each condition has a getter, whose fallback stands for
 * "not asked", and a matching `Has` method that tests for it. `IsRelevant` joins these tests, so a
 * new condition needs all three places.
 */
#pragma once

#include <string>
#include <vector>

#include "framework/models/Model.h"

namespace Core::Models {

// Who may enter a cup or play a level. A number of -1 and an empty text or array ask for nothing.
class Restriction : public Qel::Models::Model {
 public:
  int min_elo() const { return Val("min_elo", -1); }
  int max_elo() const { return Val("max_elo", -1); }
  int max_card_sum() const { return Val("max_card_sum", -1); }
  int min_card_sum() const { return Val("min_card_sum", -1); }
  int max_transfer_value_sum() const { return Val("max_transfer_value_sum", -1); }
  int min_transfer_value_sum() const { return Val("min_transfer_value_sum", -1); }
  std::string description() const { return Val("description", ""); }
  int num_different_teams() const { return Val("num_different_teams", -1); }
  const std::vector<std::string>& allowed_card_sub_types() const { return Texts("allowed_card_sub_types"); }
  const std::vector<std::string>& denied_card_sub_types() const { return Texts("denied_card_sub_types"); }
  const std::vector<std::string>& allowed_card_editions() const { return Texts("allowed_card_editions"); }
  const std::vector<std::string>& denied_card_editions() const { return Texts("denied_card_editions"); }

  // Zero is a real limit here and in the other number tests: a `min_elo` of 0 counts as set, while
  // -1 or any other negative number doesn't.
  bool HasMinElo() const { return min_elo() >= 0; }
  bool HasMaxElo() const { return max_elo() >= 0; }
  bool HasMaxCardSum() const { return max_card_sum() >= 0; }
  bool HasMinCardSum() const { return min_card_sum() >= 0; }
  bool HasMaxTransferValueSum() const { return max_transfer_value_sum() >= 0; }
  bool HasMinTransferValueSum() const { return min_transfer_value_sum() >= 0; }
  // A description counts as a condition of its own, so a restriction with nothing but text is
  // still relevant.
  bool HasDescription() const { return !description().empty(); }
  bool HasNumDifferentTeams() const { return num_different_teams() >= 0; }
  bool HasAllowedCardSubTypes() const { return !allowed_card_sub_types().empty(); }
  bool HasDeniedCardSubTypes() const { return !denied_card_sub_types().empty(); }
  bool HasAllowedCardEditions() const { return !allowed_card_editions().empty(); }
  bool HasDeniedCardEditions() const { return !denied_card_editions().empty(); }
  // True as soon as one condition is set; a restriction without data has only fallbacks and gives
  // false.
  bool IsRelevant() const {
    return HasMinElo() || HasMaxElo() || HasMaxCardSum() || HasMinCardSum() || HasMaxTransferValueSum() ||
           HasMinTransferValueSum() || HasDescription() || HasNumDifferentTeams() ||
           HasAllowedCardSubTypes() || HasDeniedCardSubTypes() || HasAllowedCardEditions() ||
           HasDeniedCardEditions();
  }

 private:
  // Passes the reference on, so that testing a list for emptiness copies no strings.
  const std::vector<std::string>& Texts(TextKey name) const { return Get<std::vector<std::string>>(name); }
};

// Whether the own player meets a restriction, and the server's words when he doesn't.
class RestrictionFulfillment : public Qel::Models::Model {
 public:
  // A missing answer counts as not fulfilled.
  bool fulfilled() const { return Val("fulfilled", false); }
  std::string violation() const { return Val("violation", ""); }
  // Looks at the text alone, so it can be false although `fulfilled` is false too.
  bool HasViolation() const { return !violation().empty(); }
};

}  // namespace Core::Models
