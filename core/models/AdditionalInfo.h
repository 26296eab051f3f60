/*
 * Gives typed access to the facts printed on a card, which stay as attributes in the base model
 * and are looked up by name at each call. Years, sizes and counts are texts as well, so a caller
 * that wants to calculate with them has to parse them first; captain is the one flag and is false
 * when the card doesn't tell.
 */
#pragma once

#include "framework/models/Model.h"

namespace Core::Models {

// The facts that are printed on a card. What a card doesn't tell is an empty text.
class AdditionalInfo : public Qel::Models::Model {
 public:
  std::string name() const { return Val("name", ""); }
  std::string surname() const { return Val("surname", ""); }
  std::string nationality() const { return Val("nationality", ""); }
  std::string year_of_birth() const { return Val("year_of_birth", ""); }
  std::string height() const { return Val("height", ""); }
  std::string weight() const { return Val("weight", ""); }
  std::string debut() const { return Val("debut", ""); }
  std::string matches_played() const { return Val("matches_played", ""); }
  std::string goals() const { return Val("goals", ""); }
  std::string founding_year() const { return Val("founding_year", ""); }
  std::string team_mate_since() const { return Val("team_mate_since", ""); }
  std::string membership_since() const { return Val("membership_since", ""); }
  std::string bonus_position() const { return Val("bonus_position", ""); }
  std::string statistics() const { return Val("statistics", ""); }
  std::string statistics_label() const { return Val("statistics_label", ""); }
  bool captain() const { return Val("captain", false); }
  std::string trainer_tactic() const { return Val("trainer_tactic", ""); }
  std::string miscellaneous() const { return Val("miscellaneous", ""); }

  // One object, made at the first call, serves every card without facts. Updating it would change
  // what all those cards show.
  static const std::shared_ptr<AdditionalInfo>& Empty() {
    static const auto empty = Make<AdditionalInfo>();
    return empty;
  }
};

}  // namespace Core::Models
