/*
 * Describes the data of the message that ends a match, so that the request and the response can be
 * declared by field name and type. The constructor builds the description from the inside out:
 * changes and crown go into a user, users into a team, and teams into the result.
 */
#pragma once

#include "meta/xpprogress/XpProgressInfo.h"

namespace Match::Schemas {

// The end of a match of any kind; `Models::Finished` reads it.
struct GameFinishedSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  static constexpr const char* Message = "Match.GameFinished";

  GameFinishedSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    // One value before and after the match, named by its type; a user has a list of these.
    const BasicSchema change{{"type", String}, {"before", Integer}, {"now", Integer}};
    const BasicSchema crown{{"received", Boolean}, {"given", Boolean}, {"kept", Boolean}};
    const BasicSchema user{{"user_uid", String}, {"changes", ArrayOf(change)}, {"crown", crown}};
    const BasicSchema team{{"won", Boolean}, {"score", Integer}, {"users", ArrayOf(user)}};
    const BasicSchema tracking{{"cup_type", String},        {"cup_phase", Integer},  {"cup_won", Boolean},
                               {"match_duration", Integer}, {"match_type", String},  {"my_score", Integer},
                               {"opponent_score", Integer}, {"total_score", Integer}};
    // Written in full because a plain `Match` would clash with the namespace around this struct.
    const BasicSchema result{{"match", Core::Schemas::SchemaObjects::Match},
                             {"message", String},
                             {"self_won", Boolean},
                             {"self_lost", Boolean},
                             {"teams", ArrayOf(team)},
                             {"back_to_cup_room_uid", String},
                             {"for_saga_level", BasicSchema{{"level_uid", String}}},
                             {"xp_progress", XpProgress::SchemaObjects::XpProgress},
                             {"tracking", tracking}};
    // The request carries only the scope fields; the response has the same ones plus the result.
    DescriptionFor(Message).Request(Scoped).Response(Scoped + result);
  }
};

}  // namespace Match::Schemas
