/*
 * Names the messages exchanged with the server, grouped in namespaces so that a controller can
 * alias one group and write short names. The schemas and the controllers both use these constants,
 * so the client stays consistent when a string changes here, but the server has to know the same
 * string.
 */
#pragma once

namespace Lobbies::Message {

namespace GameLobbies {
inline constexpr const char *Get = "GameLobbies.Get", *CanEnter = "GameLobbies.CanEnter";
}

namespace Lobby {
inline constexpr const char *Matches = "Lobby.Matches", *Users = "Lobby.Users",
                            *UserRelatedInfo = "Lobby.UserRelatedInfo";
}

namespace Lobby::Matchmaking {
inline constexpr const char *Request = "Lobby.Matchmaking.Request", *Abort = "Lobby.Matchmaking.Abort",
                            *State = "Lobby.Matchmaking.State",
                            *ConfirmMatch = "Lobby.Matchmaking.ConfirmMatch";
}

namespace Match::Pre {
inline constexpr const char *Create = "Match.Pre.Create", *Update = "Match.Pre.Update",
                            *Sit = "Match.Pre.Sit", *ToggleReady = "Match.Pre.ToggleReady",
                            *Kick = "Match.Pre.Kick", *GotKicked = "Match.Pre.GotKicked",
                            *Cancelled = "Match.Pre.Cancelled", *AvailableAis = "Match.Pre.AvailableAis",
                            *CreateVsAi = "Match.Pre.CreateVsAi";
}

}  // namespace Lobbies::Message
