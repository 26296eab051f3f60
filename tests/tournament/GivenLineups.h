#pragma once

#include "backend/GameServer.h"
#include "backend/catalogue/Clubs.h"
#include "backend/rules/Restriction.h"

// Gives the player a line-up and its cards. It replaces his active one, whose club was drawn by lot.
inline void GiveLineup(const Backend::Player& player, const Backend::Rules::Lineup& lineup) {
  player.Grant({.cards = lineup.Players(), .quiet = true});
  ValueList slots;
  for (const int card : lineup.slots) slots.Add(card);
  player.Server().database.Run("UPDATE lineups SET slots = ? WHERE player = ?", {slots, player.uid});
}

// Too strong for the saga's fourth level by less than a substitute, and good for all other levels.
inline Backend::Rules::Lineup JustTooStrongForLevelFour() {
  return Backend::Rules::LineupFor(
      Backend::Catalogue::Clubs[0].uid, 3000,
      {.deniedSubTypes = {"legend", "master", "top_master", "rising_star", "impact_signing"}});
}
