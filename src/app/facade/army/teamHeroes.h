// Choosing the heroes of a team, which has two slots.
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"

// A slot of a team, and the heroes who may take it.
struct TeamPlace {
  int slot;              // 1 or 2
  int current;           // the hero in the slot, or 0
  int other;             // the hero in the other slot, or 0
  Table heroes;          // ids of the player's heroes, the best first
  const char* title;     // text key for the title of the selection
  const char* noneLeft;  // text key of the message if there is no other hero
  Value pet = {};        // the team's companion, passed on to the view of a hero's details
};
// Lets the player choose a hero for the slot. Calls `taken` with the hero's id, unless that hero
// already has the slot.
void chooseTeamHero(basePanel& team, const TeamPlace& place, Fn<void(int heroId)> taken);

// Tells the player that no hero is left, and offers to go to the hero draw screen if there is one.
void offerHeroDraw(basePanel& panel, const std::string& message);
