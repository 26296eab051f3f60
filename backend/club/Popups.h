#pragma once

#include "backend/club/Player.h"

// One thing at a time. No client tells when a popup has closed, so what can wait looks for a quiet moment instead:
//
//   server.events.On<CameHome>([](const CameHome& event) {
//     if (HasHadQuiet(event.player, BetweenNotices)) event.player.Post(…);
//   });
namespace Backend {

// Seconds. Popups closer together than the first belong to one click, and would lie over each other. The second is
// left to a player before he is told something that he has done nothing for.
inline constexpr int BetweenPopups = 3, BetweenNotices = 60;

struct CameHome {  // the home screen has faded in
  Player player;
};

void NotePopup(const Player& player);     // for one that doesn't go through the outbox
void NoteQuestion(const Player& player);  // it stays on show until `NoteAnswer`
void NoteAnswer(const Player& player);
// He is ready and free, reads no result and is asked nothing; nothing is about to pop up, nor has for that long.
bool HasHadQuiet(const Player& player, int seconds);

}  // namespace Backend
