// Names and heads of defenders who aren't players: a level of the island, a stronghold's hero, a
// robot, a monster.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/scene/node.h"

// Shows a player's head on an image, or the picture of a monster, which isn't square.
void showFighterHead(Node& image, const Value& lord);
// Shows the defender's head on an image. `mail` is the report of the battle, if there is one.
void showDefenderHead(Node& image, const Value& battleInfo, const Value& mail);
// The defender's name; empty if the name in the lord's record applies.
std::string defenderName(const Value& battleInfo, const Value& mail);
// "Hydra Lv.12"
std::string conquestMonsterName(ObjId monsterId);
// Whether the defender is a level of the island, a city event, a stronghold's garrison or a drill's
// robot; false for other monsters and garrisons.
bool isNpcBattle(const Value& battleInfo);
