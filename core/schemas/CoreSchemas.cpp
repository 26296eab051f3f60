/*
 * Describes by name and type which fields the shared commands carry. Each constructor enters its
 * commands in the table that it inherits: `DescriptionFor` opens the entry for a command name, and
 * the chained `Request` and `Response` say what goes out and what comes back. Objects that several
 * messages need come from SchemaObjects and are nested under a key or joined with `+`. A field
 * that is added to one of those changes each command built from it.
 */
#include "core/schemas/CoreSchemas.h"

#include "core/schemas/SchemaObjects.h"

namespace Core::Schemas {

using namespace SchemaObjects;

BasicSchemas::BasicSchemas() {
  // The two connection commands have neither a request nor a response, so no fields are described
  // for them; the name alone makes the entry.
  DescriptionFor("Connection.Disconnect");
  DescriptionFor("Connection.Establish");
  DescriptionFor("ClientReady").Response(Error);
  DescriptionFor("KeepAlive").Response({{"next_in", Integer}});
  // Joining describes just what is sent, and leaving just what comes back. Refusals of either
  // arrive as commands of their own, with the fields of `Error`.
  DescriptionFor("Room.Join").Request({{"name", String}});
  DescriptionFor("Room.Leave").Response({{"name", String}});
  DescriptionFor("Room.JoinError").Response(Error);
  DescriptionFor("Room.LeaveError").Response(Error);
  DescriptionFor("StartupMessage").Response({{"message", BasicSchema{{"type", String}}}});
}

ServerSchema::ServerSchema() { DescriptionFor("Server.Message").Response({{"msg", String}}); }

GameStartSchemas::GameStartSchemas() {
  // Evolution and head-to-head start with the same list, so it is built once and used under both
  // keys below.
  const BasicSchema gamers{{"gamers", ArrayOf({{"user", User}, {"is_self", Boolean}})}};
  // One command serves all game modes: `match` is common to them, and each mode has a key of its
  // own for what it adds. `Empty` keeps the key of a mode for which no fields are described.
  DescriptionFor("Match.GameStart")
      .Response(
          {{"match", Match},
           {"classic",
            BasicSchema{
                {"team_a", StringArray}, {"team_b", StringArray}, {"user_boosts", ArrayOf(UserBoost)}}},
           {"tikitaka", Empty},
           {"penalty", Empty},
           {"evolution", gamers},
           {"head_to_head", gamers},
           {"tracking", BasicSchema{{"cup_type", String}, {"cup_phase", Integer}, {"match_type", String}}}});
}

MeSchemas::MeSchemas() {
  // The sum keeps the user's fields at the top level, beside `tracking`: the uid is read as "uid",
  // not as "user" and then "uid".
  DescriptionFor("Me.User").Response(
      User + BasicSchema{{"tracking", BasicSchema{{"rank", Integer}, {"percentage", Integer}}}});
  // `emblem` is the emblem as it is put together, while `editable_layers` lists for each layer the
  // options to choose from, with their locks.
  DescriptionFor("Me.EditEmblem")
      .Response(Error + BasicSchema{{"emblem", Emblem}, {"editable_layers", ArrayOf(EditEmblemLayer)}});
  // The request sends layers in the same form that `Emblem` holds them, one option for each, and
  // not in the form of the editor's lists.
  DescriptionFor("Me.SaveEmblem")
      .Request({{"layers", ArrayOf(EmblemLayer)}})
      .Response(Error + BasicSchema{{"emblem", Emblem}});
}

GameConfigSchema::GameConfigSchema() {
  // Settings for a single part of the game are grouped under its key. A part that needs no more
  // than a switch uses `EnableFeatureFlag`; one with further settings, such as `evolution` or
  // `vips`, spells out its own object and has `enabled` among its fields. `matchmaking` and
  // `challenge` have a reason to show beside `can_play` instead.
  DescriptionFor("GameConfig")
      .Response(
          Error +
          BasicSchema{
              {"initial_lineup_cards", Integer},
              {"cards_necessary_for_valid_lineup", Integer},
              {"max_lineups", Integer},
              {"tutorial_video_url", String},
              {"online_store_url", String},
              {"card_sum_restrictions", IntegerArray},
              {"can_logout", Boolean},
              {"can_scan_codes", Boolean},
              {"relevant_card_sub_types", StringArray},
              {"relevant_team_uids", StringArray},
              {"relevant_card_editions", StringArray},
              {"relevant_card_collections", StringArray},
              {"relevant_card_categories", StringArray},
              {"completion_percentage", BasicSchema{{"multiple_markets", Boolean},
                                                    {"varies_per_market", Boolean},
                                                    {"card_amount_will_change", Boolean}}},
              {"cups", ArrayOf(CupsLobbyConfig)},
              {"cup_join_minutes", Integer},
              {"evolution",
               BasicSchema{{"enabled", Boolean}, {"max_decks", Integer}, {"tutorial_video_url", String}}},
              {"matchmaking", GameSectionRestriction},
              {"challenge", GameSectionRestriction},
              {"iap", BasicSchema{{"can_purchase", Boolean},
                                  {"cant_purchase_reason", String},
                                  {"requires_parental_consent", Boolean},
                                  {"can_purchase_coins", Boolean}}},
              {"pro_league", EnableFeatureFlag},
              {"youtubers", EnableFeatureFlag},
              {"beginners_mode", EnableFeatureFlag},
              {"lite_mode", EnableFeatureFlag},
              {"geoq_tracking", EnableFeatureFlag},
              {"codes", BasicSchema{{"brivantor_token", String}}},
              {"brivantor_maps", EnableFeatureFlag},
              {"head_to_head", EnableFeatureFlag},
              {"reality",
               BasicSchema{{"enabled", Boolean}, {"last_update", String}, {"next_update", String}}},
              {"divisions", EnableFeatureFlag},
              {"vips", BasicSchema{{"enabled", Boolean}, {"promoted", Boolean}, {"can_challenge", Boolean}}},
              {"sponsoring", BasicSchema{{"world_main", String},
                                         {"world_evolution", String},
                                         {"world_classic", String},
                                         {"youtuber", String},
                                         {"ranking_classic", String},
                                         {"ranking_evolution", String}}}});
}

}  // namespace Core::Schemas
