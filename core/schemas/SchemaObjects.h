/*
 * Builds message shapes from the basic types upwards: small objects are nested in larger ones, as
 * `EmblemOption` is in `EmblemLayer`, that in `Emblem`, and that in `User`. The objects are
 * globals that are set up from top to bottom, so each has to stand below those it uses. Being
 * `inline`, each exists once in the program, however many source files include it. Code that runs
 * before `main` can't count on them being ready, so tables should be built after that.
 */
#pragma once

#include "framework/remote/smartfox/schema/base/SchemaProviderAdapter.h"

// What messages have in common, each object once. The tables of all modules, and of the local server, are built from
// these.
namespace Core::Schemas::SchemaObjects {

using Qel::Remote::Smartfox::Schema::Base::ArrayOf;
using Qel::Remote::Smartfox::Schema::Base::BasicSchema;
using enum Qel::Remote::Smartfox::Schema::Base::BasicTypes;

// A bare array has no field names, so what a number means depends on its place in the array.
inline constexpr auto CardValues = IntegerArray;  // see Core::Models::CardValues
// Another name for plain text, so that a table can say what the text stands for.
inline constexpr auto CardValueType = String;

inline const BasicSchema Empty;
inline const BasicSchema Scoped{{"scope", String}};
// Part of every answer that can be a refusal.
inline const BasicSchema Error{{"error", String}, {"error_arg", String}};
inline const BasicSchema CardImage{
    {"slice_uid", String}, {"slice_x_index", Integer}, {"slice_y_index", Integer}};
inline const BasicSchema Countdown{{"total", Integer}, {"left", Integer}, {"paused", Boolean}};

inline const BasicSchema EmblemOption{{"uid", String}, {"colors", IntegerArray}, {"url", String}};
// The lock is kept around the option and not in it, so an `EmblemOption` in a finished emblem
// carries no lock.
inline const BasicSchema EditEmblemLayerItem{
    {"option", EmblemOption}, {"locked", Boolean}, {"locked_reason", String}};
// Many items for one layer, to choose from; `EmblemLayer` below holds the one option chosen.
inline const BasicSchema EditEmblemLayer{{"uid", String}, {"items", ArrayOf(EditEmblemLayerItem)}};
inline const BasicSchema EmblemLayer{{"uid", String}, {"option", EmblemOption}};
inline const BasicSchema Emblem{{"layers", ArrayOf(EmblemLayer)}};

inline const BasicSchema AI{{"ai_uid", String}, {"name", String}, {"emblem", Emblem}};
// The emblem comes along in full, so a list of users, or of matches with their seats, repeats all
// layers for every user.
inline const BasicSchema User{{"uid", String},
                              {"label", String},
                              {"level_evo", Integer},
                              {"level_classic", Integer},
                              {"level_h2h", Integer},
                              {"level_reality", Integer},
                              {"division_icon_classic", String},
                              {"emblem", Emblem},
                              {"country_iso3", String},
                              {"admin", Boolean},
                              {"ai", Boolean},
                              {"guest", Boolean}};
// For messages in which the uid is enough; the key is the same as in `User`.
inline const BasicSchema UserUid{{"uid", String}};

inline const BasicSchema CardBoost{{"card_id", Integer}, {"boost", IntegerArray}, {"trained", Boolean}};
// Groups boosts by player: {"user_uid": "u1", "boosts": [{"card_id": 5, ...}]} says that the boost
// on card 5 is that of u1.
inline const BasicSchema UserBoost{{"user_uid", String}, {"boosts", ArrayOf(CardBoost)}};

inline const BasicSchema MatchConfig{
    {"game_type", String}, {"friendly", Boolean}, {"elo_range", IntegerArray}, {"max_card_sum", Integer}};
inline const BasicSchema MatchSeat{{"seat", Integer}, {"user", User}, {"ready", Boolean}};
// The creator is given by uid alone, while the seats hold whole users.
inline const BasicSchema Match{{"uid", String},
                               {"config", MatchConfig},
                               {"creator_uid", String},
                               {"seats", ArrayOf(MatchSeat)},
                               {"activated_in_sec", Integer},
                               {"auto_cancelled_in_sec", Integer}};
// The match's own fields stay at the top level, so code that reads a `Match` finds them under the
// same keys here.
inline const BasicSchema MatchChallengeItem = Match + BasicSchema{{"challenger", User}};
inline const BasicSchema LobbyUserRelatedInfo{
    {"lineup_card_sum", Integer}, {"elo_score", Integer}, {"can_challenge", Boolean}};

// The schema of a list that the server keeps in step: see Core::Controllers::Base::ListController.
inline BasicSchema List(const BasicSchema& item) {
  // New and changed items are sent whole, removed ones only by a text, as in {"remove": ["m1"]}.
  // So the items of such a list need a text key by which they can be found.
  return {{"init", ArrayOf(item)}, {"update", ArrayOf(item)}, {"remove", StringArray}};
}

inline const BasicSchema GameSectionRestriction{{"can_play", Boolean}, {"cant_play_reason", String}};
// The switch is wrapped in an object: {"divisions": {"enabled": true}}, not {"divisions": true}.
inline const BasicSchema EnableFeatureFlag{{"enabled", Boolean}};
inline const BasicSchema CupsLobbyConfig{
    {"room_name", String}, {"game_type", String}, {"can_play", Boolean}, {"cant_play_reason", String},
    {"title", String},     {"info", String},      {"style", String}};

// Only the types of the limits are described. That a minimum isn't above its maximum, or that no
// edition is both allowed and denied, isn't checked here.
inline const BasicSchema Restriction{{"min_elo", Integer},
                                     {"max_elo", Integer},
                                     {"max_card_sum", Integer},
                                     {"min_card_sum", Integer},
                                     {"max_transfer_value_sum", Integer},
                                     {"min_transfer_value_sum", Integer},
                                     {"description", String},
                                     {"num_different_teams", Integer},
                                     {"allowed_card_sub_types", StringArray},
                                     {"denied_card_sub_types", StringArray},
                                     {"allowed_card_editions", StringArray},
                                     {"denied_card_editions", StringArray}};
inline const BasicSchema RestrictionFulFillment{{"fulfilled", Boolean}, {"violation", String}};

}  // namespace Core::Schemas::SchemaObjects
