/*
 * Describes the shape of the requests and responses behind the names in Message.h, with one
 * provider for each group of messages. The constructors fill in the descriptions, joining shared
 * pieces such as `Error` and `Scoped` to a message's own keys with `+`, so a provider is complete
 * once it exists. Controllers read the same keys as plain strings, so a key renamed here has to be
 * renamed there as well.
 */
#pragma once

#include "core/schemas/SchemaObjects.h"
#include "headtohead/lobbies/Message.h"

namespace Lobbies::Schemas {

using namespace Core::Schemas::SchemaObjects;
using Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter;
namespace Objects = Core::Schemas::SchemaObjects;

struct GameLobbiesSchema : SchemaProviderAdapter {
  GameLobbiesSchema() {
    using namespace Message::GameLobbies;
    const BasicSchema lobby{{"lobby_uid", String}, {"room_name", String}, {"game_type", String}};
    DescriptionFor(Get).Response({{"game_lobbies", ArrayOf(lobby)}});
    DescriptionFor(CanEnter)
        .Request({{"lobby_uid", String}})
        .Response(Error + BasicSchema{{"can_enter", Boolean}});
  }
};

struct LobbySchemas : SchemaProviderAdapter {
  LobbySchemas() {
    using namespace Message::Lobby;
    DescriptionFor(Matches).Response(Objects::List(Objects::Match));
    DescriptionFor(Users).Response(Objects::List(User));
    DescriptionFor(UserRelatedInfo).Response(LobbyUserRelatedInfo);
  }
};

struct MatchPreSchemas : SchemaProviderAdapter {
  MatchPreSchemas() {
    using namespace Message::Match::Pre;
    DescriptionFor(Create).Request(MatchConfig).Response(Objects::Match + Error);
    DescriptionFor(Update).Response(Scoped + Objects::Match);
    DescriptionFor(Sit).Request(Scoped + BasicSchema{{"seat", Integer}}).Response(Scoped);
    DescriptionFor(Kick).Request(Scoped + BasicSchema{{"user_uid", String}}).Response(Scoped);
    // These three carry nothing beyond the scope, so one loop gives them the same form in both
    // directions.
    for (const char* bare : {ToggleReady, GotKicked, Cancelled})
      DescriptionFor(bare).Request(Scoped).Response(Scoped);
    DescriptionFor(AvailableAis).Request({{"game_type", String}}).Response({{"ais", ArrayOf(AI)}});
    DescriptionFor(CreateVsAi).Request({{"game_type", String}, {"ai_uid", String}}).Response(Error);
  }
};

struct MatchmakingSchemas : SchemaProviderAdapter {
  MatchmakingSchemas() {
    using namespace Message::Lobby::Matchmaking;
    // No parameters are described, as the controller sends these three with the bare message name.
    for (const char* bare : {Request, Abort, ConfirmMatch}) DescriptionFor(bare);
    // The matchmaking machine looks at `searching_match` first, then at `match_found`; with
    // neither, the player counts as not taking part.
    const BasicSchema participation{
        {"searching_match", BasicSchema{{"message", String}}},
        {"match_found", BasicSchema{{"requires_confirmation", Boolean}, {"cd", Countdown}}}};
    const BasicSchema period{{"competitive", Boolean}, {"info", String}};
    // Needs the keys of `Error`, or a failure would look like "not taking part".
    DescriptionFor(State).Response(Error + BasicSchema{{"participation", participation}, {"period", period}});
  }
};

}  // namespace Lobbies::Schemas
