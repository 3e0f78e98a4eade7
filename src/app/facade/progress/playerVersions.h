// Which version of the game this player has: server constants, guide, city and chapters.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/constdef/tile.h"
#include "app/state/city/cityBase.h"

class zym_cityCtrl;

// The server's constant with that key, as a text. Nothing if `key` isn't a text.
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

// Returns the value with the heroes' bonuses applied, or unchanged for an unknown gHeroType.
double VorndCalHeroAttr4ConversionAttr(double baseValue, int heroType);
double VorndCalHeroAwakenSkill4ConversionAttr(double baseValue, int heroType);

// Leads the player to a building on which an idle builder could work.
void VornDJumpToRandomBuildingForBuilder();
// Returns the list with the running activities added, for the activity centre.
Table VornDAddEventToList(Table eventList, bool isRechagre = false);

// ---- troops that an upgrade unlocks; the second edition tells of them once
void VornDSetArmyBuildingInQueue(BuildingId bid, int targetLv);
void VornDShowArmyUnlockView(BuildingId bid);
