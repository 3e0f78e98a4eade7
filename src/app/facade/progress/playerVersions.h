// Which stage of the game's growth this player has: constants, guide, city, chapters.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/state/city/cityBase.h"

class zym_cityCtrl;

// The server's constant of that key, a text; nothing for a key that is no text.
Value VornDGetConstantValue(const Value& key);
Value VrnDGetConstValue(const Value& key);

int VornDGetSourceKid();                                        // the kingdom the player comes from
int VornDGuideVersion_zym();                                    // gGuideVersionDef_zym
int VornDEventVersion_zym(const zym_cityCtrl* city = nullptr);  // by default the player's own
int VornDGetChapterVersion_zym();                               // gChapterVersion
bool VornDIsHeroRedPointOpenZYM();
// The account's id at the publisher, "" when it isn't known.
std::string VornDGetTalvoID();
// The tile of the alliance's main building; nothing before it has been placed.
std::optional<CityTile> VornDhaveAllianceMainBuilding();

// What a hero's bonuses make of a value; that of an unknown gHeroType stays as it is.
double VorndCalHeroAttr4ConversionAttr(double baseValue, int heroType);
double VorndCalHeroAwakenSkill4ConversionAttr(double baseValue, int heroType);

// Leads the player to work for a builder who has none.
void VornDJumpToRandomBuildingForBuilder();
// Adds the running activities to a list of the activity centre, and gives that.
Table VornDAddEventToList(Table eventList, bool isRechagre = false);

// ---- troops that an upgrade unlocks; the second edition tells of them once
void VornDSetArmyBuildingInQueue(BuildingId bid, int targetLv);
void VornDShowArmyUnlockView(BuildingId bid);
