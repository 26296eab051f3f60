/*
 * Describes what the messages of a classic match carry in both directions. The functions in the
 * unnamed namespace build the nested parts, and the constructor combines them with flat field
 * lists into one description for each message name. Schemas are joined with +, and both directions
 * of a message begin with Scoped, so a call lists only the fields that come on top. Field names
 * are plain strings, so a misspelt one still compiles.
 */
#include "match/schemas/MatchClassicSchemas.h"

#include "core/schemas/SchemaObjects.h"

namespace Match::Schemas {

using namespace Core::Schemas::SchemaObjects;

namespace GameClassicSchemaObjects {
namespace {

// One element of players in the State message. The slot schema is built first because ArrayOf
// takes the schema of a single element, and such an element carries its own slot number.
BasicSchema Player() {
  const BasicSchema slot{{"slot", Integer},
                         {"back", CardImage},
                         {"card_id", Integer},
                         {"combo_indicator", Integer},
                         {"revealed", Boolean}};
  return {{"user_uid", String},
          {"trainer_id", Integer},
          {"slots", ArrayOf(slot)},
          {"busy", BasicSchema{{"cd", Countdown}, {"type", String}}},
          {"pick", BasicSchema{{"slots", IntegerArray}, {"aod", String}, {"used_mod", Boolean}}}};
}

// Returns a schema with a single field, so that it can be added to others with +. PickAod and
// PreviewPickEffect send it and RequiredAction receives it, so a change here alters both
// directions.
BasicSchema WithAdditionals() {
  return {{"additionals", ArrayOf({{"type", String},
                                   {"card_id", Integer},
                                   {"required", Boolean},
                                   {"possible_card_ids", IntegerArray}})}};
}

BasicSchema RequiredAction() {
  // The countdown is shared by the four pick parts. Adding to it merges the fields:
  // pick_opponent_card ends up with cd and type, while pick_penalty_shooter is the countdown
  // alone.
  const BasicSchema timed{{"cd", Countdown}};
  return {
      {"user_uid", String},
      {"pick_card",
       timed +
           BasicSchema{{"requires_combo", Boolean}, {"restricted_aod", String}, {"can_substitute", Boolean}}},
      {"pick_aod", timed + BasicSchema{{"card_id", Integer}, {"slot", Integer}, {"restricted_aod", String}} +
                       WithAdditionals()},
      {"pick_penalty_shooter", timed},
      {"pick_opponent_card", timed + BasicSchema{{"type", String}}}};
}

// Becomes the regular part of RoundEval. An element of reveal pairs one change with the values of
// both teams.
BasicSchema RegularTurnEval() {
  const BasicSchema change{{"belongs_to", BasicSchema{{"user_uid", String}, {"card_id", Integer}}},
                           {"dsa", CardValues},
                           {"hl", String},
                           {"type", String},
                           {"changer_card_id", Integer}};
  const BasicSchema foul{{"committer_uid", String}, {"victim_uid", String}, {"both_fouled", Boolean}};
  return {{"setup", BasicSchema{{"team_a_used_aod", String},
                                {"team_b_used_aod", String},
                                {"cards", ArrayOf({{"user_uid", String}, {"card_ids", IntegerArray}})}}},
          {"reveal", ArrayOf({{"change", change},
                              {"sums_up_to", BasicSchema{{"team_a", CardValues}, {"team_b", CardValues}}}})},
          {"result", BasicSchema{{"team_a_won", Boolean},
                                 {"team_b_won", Boolean},
                                 {"was_draw", Boolean},
                                 {"star_value_used", Boolean},
                                 {"tactical_foul", foul}}}};
}

// Becomes the foul part of RoundEval. Both teams share one schema, so each has its own won flag
// beside the common was_goal.
BasicSchema FoulEval() {
  const BasicSchema team{{"user_uid", String}, {"card_id", Integer}, {"won", Boolean}};
  return {{"was_goal", Boolean}, {"team_a", team}, {"team_b", team}};
}

}  // namespace
}  // namespace GameClassicSchemaObjects

MatchClassicSchemas::MatchClassicSchemas() {
  namespace Name = Message::Classic;
  namespace Objects = GameClassicSchemaObjects;
  // Both schemas default to empty, so add(Name::Ready) describes a message with nothing but the
  // scope's fields either way. A message that brings fields only in the response passes {} for the
  // sent part, as CoinFlip does.
  const auto add = [this](const char* name, const BasicSchema& sent = {}, const BasicSchema& received = {}) {
    DescriptionFor(name).Request(Scoped + sent).Response(Scoped + received);
  };
  // Building blocks for the calls below. The chat's msg is a number, not text.
  const BasicSchema slot{{"slot", Integer}}, chat{{"msg", Integer}}, user{{"user_uid", String}};

  add(Name::Initialize);
  add(Name::Ready);
  add(Name::Surrender);
  add(Name::PickSubstitute, {{"out_slot", Integer}, {"from_slot", Integer}, {"to_slot", Integer}});
  add(Name::PickCard, slot);
  add(Name::PickOpponentCard, slot);
  // The type is written out because a bare braced list can't be an operand of +.
  add(Name::PickAod, BasicSchema{{"aod", String}} + Objects::WithAdditionals());
  add(Name::PreviewPickEffect, BasicSchema{{"card_id", Integer}} + Objects::WithAdditionals(),
      {{"estimated_effect", CardValues}});
  add(Name::AbortPickAod);
  add(Name::PickPenaltyShooter, slot);
  add(Name::RoundEvalReady);
  add(Name::CoinFlip, {}, {{"team_a_won", Boolean}, {"team_b_won", Boolean}, {"type", String}});
  add(Name::RevealCard, {},
      {{"reveal_type", String},
       {"card_id", Integer},
       {"boost", CardBoost},
       {"user_uid", String},
       {"helped", Integer}});
  add(Name::State, {},
      {{"round_number", Integer},
       {"num_rounds", Integer},
       {"team_a_score", Integer},
       {"team_b_score", Integer},
       {"players", ArrayOf(Objects::Player())},
       {"required_action", Objects::RequiredAction()},
       {"can_surrender", Boolean}});
  add(Name::Timeout);
  add(Name::RoundEval, {}, {{"regular", Objects::RegularTurnEval()}, {"foul", Objects::FoulEval()}});
  // The request gives only the slot, while the response must also say whose it is: user + slot
  // yields user_uid and slot.
  add(Name::HoverSlot, slot, user + slot);
  add(Name::PublicChatSend, chat);
  add(Name::TeamChatSend, chat);
  // Chat has separate names for the two directions, so the sent part stays empty here and the
  // sender's uid joins the message.
  add(Name::PublicChatReceive, {}, chat + user);
  add(Name::TeamChatReceive, {}, chat + user);
}

}  // namespace Match::Schemas
