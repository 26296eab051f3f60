#pragma once

class Context;

// The screen "CupsLobby", which lists the coming cups of one lobby. Its data is that lobby's `CupsLobbyConfig`.
namespace Tournament::Views::CupsLobby {

void Bind(Context& context);
void NameTypes();

}  // namespace Tournament::Views::CupsLobby
