#pragma once

#include "backend/club/Player.h"

// Keeps popups from covering each other. The client doesn't report when one has closed, so popups that can wait look
// for a quiet moment:
//
//   server.events.On<CameHome>([](const CameHome& event) {
//     if (HasHadQuiet(event.player, BetweenNotices)) event.player.Post(…);
//   });
namespace Backend {

// The least number of seconds between two popups, and before a popup that has nothing to do with what the player has
// just done.
inline constexpr int BetweenPopups = 3, BetweenNotices = 60;

struct CameHome {  // the home screen has faded in
  Player player;
};

void NotePopup(const Player& player);     // for a popup that doesn't go through the outbox
void NoteQuestion(const Player& player);  // for a popup that stays until `NoteAnswer`
void NoteAnswer(const Player& player);
// Whether he is ready and free, with no result or question on his screen, no popup waiting, and none opened for so many
// seconds.
bool HasHadQuiet(const Player& player, int seconds);

}  // namespace Backend
