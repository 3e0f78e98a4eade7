// What dresses look like, and where they can be had. Every id may be a dress's or its skin's.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace castleSkinRead {

std::string getName(DressId id);
std::string getDes(DressId id);
std::string getIcon(DressId id);  // a frame
int getDegree(DressId id);        // rarity: 1 limited, 2 epic, 3 ordinary, 0 none
int getDressDegreeDes(DressId id);
// {timeType, lifetime}: two lists, an element for each length of time that is offered. Nothing for
// an unknown skin.
Value getDressTime(DressId id);
Table getCastleList(DressId id);  // the ids of the dresses that look the same

// ---- the look itself
int getCastleType(DressId id);     // the castle's model
double getZoomValue(DressId id);   // of the preview, per mille; 0 for the usual
bool isWorldDress(DressId id);     // seen on the world map
bool isOnlyOnMap(DressId id);      // and not in the city
int getMarchType(DressId id);      // gDressSubType
int getChatFrameType(DressId id);  // gAvatarFrameId
std::string getSenceImage(DressId id);
// "RGB", a text's colour {r, g, b}; "chatbubble" and "chatbubble_flip", the bubble's frame.
Value getValueByKey(DressId id, Key key);
Table getScenesDress();  // by skin, a record {dressID} of each scene

// ---- where it can be had. The lists of one dress belong together; elements may be missing.
std::string getConditionTrigger(DressId id);  // how it is earned, or ""
Table getDressSource(DressId id);             // keys of texts
Table getDressJumpType(DressId id);
Table getDressJumpActivity(DressId id);
Table getDressJumpRewardType(DressId id);
Table getDressJumpActivityIcon(DressId id);
Table getDisplayProps(DressId id);  // the items that are shown for it
bool isSkinProp(ItemId itemId);     // an item that gives a dress

}  // namespace castleSkinRead
