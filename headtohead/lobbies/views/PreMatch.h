#pragma once

class Context;

// The screen "PreMatch", the waiting room of one match. Its data is that match's `MatchInfo`.
namespace Lobbies::Views::PreMatch {

void Bind(Context& context);
void NameTypes();

}  // namespace Lobbies::Views::PreMatch
