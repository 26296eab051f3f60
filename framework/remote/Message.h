#pragma once

// The names of the messages about connections and rooms, which the APIs themselves make.
namespace Qel::Remote::Message {

namespace Connection {
inline constexpr const char* Ready = "Connection.Ready";
inline constexpr const char* Establish = "Connection.Establish";
inline constexpr const char* Disconnect = "Connection.Disconnect";
inline constexpr const char* Error = "Connection.Error";  // after any failed HTTP action: {"error": reason}
// After a message that doesn't fit its schema and reaches nobody: {"message": its name}
inline constexpr const char* Unreadable = "Connection.Unreadable";
// Before the answer to an HTTP action that the server has refused because it no longer knows the session.
inline constexpr const char* SessionEnded = "Connection.SessionEnded";
inline constexpr const char* AnyMessage = "__AnyMessage__";  // each received message once more
}  // namespace Connection

namespace Room {
inline constexpr const char* Join = "Room.Join";            // {"name": room}
inline constexpr const char* JoinError = "Room.JoinError";  // {"error": what the server says}
inline constexpr const char* Leave = "Room.Leave";          // {"name": room}
inline constexpr const char* LeaveError = "Room.LeaveError";
}  // namespace Room

}  // namespace Qel::Remote::Message
