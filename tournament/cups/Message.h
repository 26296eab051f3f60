/*
 * Names the messages about cups, grouped in namespaces that mirror their prefixes, as
 * "Cups.Reminder.Add" stands in Cups::Reminder. Schemas and listeners share these constants, so
 * both sides of the app use the same spelling.
 */
#pragma once

namespace Tournament::Message {

namespace CupsLobby {
inline constexpr const char *Cups = "CupsLobby.Cups", *UserRelatedInfo = "CupsLobby.UserRelatedInfo";
}

namespace Cup {
inline constexpr const char *State = "Cup.State", *Stats = "Cup.Stats", *Tree = "Cup.Tree",
                            *Matches = "Cup.Matches", *Surrender = "Cup.Surrender",
                            *Continue = "Cup.Continue";
}

namespace Cups {
inline constexpr const char* Summary = "Cups.Summary";
namespace Reminder {
inline constexpr const char *Summary = "Cups.Reminder.Summary", *Add = "Cups.Reminder.Add",
                            *Remove = "Cups.Reminder.Remove";
}
}  // namespace Cups

}  // namespace Tournament::Message
