// Choosing the heroes of a team, who has two places.
#pragma once

#include <string>

#include "app/common/panels/basePanel.h"

// A place of a team, and who may take it.
struct TeamPlace {
  int slot;              // 1 or 2
  int current;           // the hero who has the place, or 0
  int other;             // the hero of the other place, or 0
  Table heroes;          // ids of the player's heroes, the best first
  const char* title;     // the text key of the choice's title
  const char* noneLeft;  // the text key for a player who has nobody else
  Value pet = {};        // the team's pet, which shows in a hero's details
};
// Opens the choice of a hero for the place; `taken` hears his id when he isn't there already.
void chooseTeamHero(basePanel& team, const TeamPlace& place, Fn<void(int heroId)> taken);

// Tells a player that he has no hero left, and offers to leave the panel for the drawing of heroes
// where there is one.
void offerHeroDraw(basePanel& panel, const std::string& message);
