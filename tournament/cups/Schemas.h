/*
 * Describes the fields of the messages about cups, with their types. Shapes that several messages
 * need are constants in CupObjects, built from the common ones of the core. The constructors of
 * the three providers then attach shapes to message names, one provider for the running cup, one
 * for summaries and reminders, and one for the lobby. The boot command of the module lists all
 * three.
 */
#pragma once

#include "core/schemas/SchemaObjects.h"
#include "tournament/cups/Message.h"

namespace Tournament::Schemas {

using namespace Core::Schemas::SchemaObjects;
using Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter;
namespace Objects = Core::Schemas::SchemaObjects;

namespace CupObjects {

// Has to stand above Cup, whose initializer uses it, just as Team has to stand above CupMatchInfo.
inline const BasicSchema CupConfig{
    {"cup_type", String},  {"cup_brand", String},        {"label", String},
    {"friendly", Boolean}, {"restriction", Restriction}, {"max_users", Integer}};
// Start and join times come twice, as a text for display and as milliseconds to count with.
inline const BasicSchema Cup{{"uid", String},
                             {"config", CupConfig},
                             {"num_users", Integer},
                             {"open", Boolean},
                             {"pretty_start_date", String},
                             {"millis_until_start", Integer},
                             {"pretty_join_date", String},
                             {"millis_until_join", Integer},
                             {"restriction_fulfillment", RestrictionFulFillment}};
// Serves the list of matches as it is and the tree with a slot added.
inline const BasicSchema Team{
    {"users", ArrayOf(User)}, {"score", Integer}, {"won", Boolean}, {"lost", Boolean}};
inline const BasicSchema CupMatchInfo{
    {"uid", String}, {"phase", Integer}, {"running", Boolean}, {"teams", ArrayOf(Team)}};
inline const BasicSchema CupsLobbyStart{{"room_name", String}, {"next_in_sec", Integer}};

}  // namespace CupObjects

struct CupSchemas : SchemaProviderAdapter {
  CupSchemas() {
    using namespace Message::Cup;
    // The kinds of state have a block each, with fields of their own. Both waiting blocks carry
    // the milliseconds left.
    const BasicSchema state{
        {"require_surrender_to_leave", Boolean},
        {"cup_finished", BasicSchema{{"firsts", ArrayOf(User)},
                                     {"seconds", ArrayOf(User)},
                                     {"first_score", Integer},
                                     {"second_score", Integer}}},
        {"dropped_out", BasicSchema{{"type", String}, {"phase", Integer}}},
        {"wait_for_match", BasicSchema{{"opponents", ArrayOf(User)}, {"millis_left", Integer}}},
        {"wait", BasicSchema{{"type", String}, {"args", StringArray}, {"millis_left", Integer}}}};
    const BasicSchema stats{{"config", CupObjects::CupConfig},
                            {"current_phase", Integer},
                            {"total_phases", Integer},
                            {"num_players_started", Integer},
                            {"num_players_left", Integer}};
    // The sum is a new schema with the fields of both, so Team itself stays without a slot.
    const BasicSchema slot = CupObjects::Team + BasicSchema{{"slot", Integer}};
    DescriptionFor(State).Response(Scoped + state);
    DescriptionFor(Stats).Response(Scoped + stats);
    DescriptionFor(Tree).Response(Scoped + BasicSchema{{"tree", ArrayOf(slot)}});
    DescriptionFor(Matches).Response(Objects::List(CupObjects::CupMatchInfo));
    // The one message of this provider whose request is described too.
    DescriptionFor(Surrender).Request(Scoped).Response(Scoped + Error);
    // Carries the whole cup beside its uid, as the listener checks the cup's type before it opens
    // the screen.
    DescriptionFor(Continue).Response({{"cup_uid", String}, {"cup", CupObjects::Cup}});
  }
};

struct CupsSchemas : SchemaProviderAdapter {
  CupsSchemas() {
    using namespace Message::Cups;
    // A list, as each lobby room has a next cup of its own.
    DescriptionFor(Summary).Response({{"next_cup_starts", ArrayOf(CupObjects::CupsLobbyStart)}});
    DescriptionFor(Reminder::Summary).Response({{"cups", ArrayOf(CupObjects::Cup)}});
    // Adding and removing take the same uid and answer alike, so one loop describes both.
    for (const char* change : {Reminder::Add, Reminder::Remove})
      DescriptionFor(change).Request({{"cup_uid", String}}).Response(Error);
  }
};

struct CupsLobbySchemas : SchemaProviderAdapter {
  CupsLobbySchemas() {
    DescriptionFor(Message::CupsLobby::Cups).Response(Objects::List(CupObjects::Cup));
    DescriptionFor(Message::CupsLobby::UserRelatedInfo).Response(LobbyUserRelatedInfo);
  }
};

}  // namespace Tournament::Schemas
