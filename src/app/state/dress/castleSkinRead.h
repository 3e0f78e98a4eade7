// What dresses look like, and where they can be had. Every id may be a dress's or its skin's.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace castleSkinRead {

std::string getName(const Value& id);
std::string getDes(const Value& id);
std::string getIcon(const Value& id);  // a frame
int getDegree(const Value& id);        // rarity: 1 limited, 2 epic, 3 ordinary, 0 none
int getDressDegreeDes(const Value& id);
// {timeType, lifetime}: two lists, an element for each length of time that is offered. Nothing for
// an unknown skin.
Value getDressTime(const Value& id);
Table getCastleList(const Value& id);  // the ids of the dresses that look the same

// ---- the look itself
int getCastleType(const Value& id);     // the castle's model
double getZoomValue(const Value& id);   // of the preview, per mille; 0 for the usual
bool isWorldDress(const Value& id);     // seen on the world map
bool isOnlyOnMap(const Value& id);      // and not in the city
int getMarchType(const Value& id);      // gDressSubType
int getChatFrameType(const Value& id);  // gAvatarFrameId
std::string getSenceImage(const Value& id);
// "RGB", a text's colour {r, g, b}; "chatbubble" and "chatbubble_flip", the bubble's frame.
Value getValueByKey(const Value& id, Key key);
Table getScenesDress();  // by skin, a record {dressID} of each scene

// ---- where it can be had. The lists of one dress belong together; elements may be missing.
std::string getConditionTrigger(const Value& id);  // how it is earned, or ""
Table getDressSource(const Value& id);             // keys of texts
Table getDressJumpType(const Value& id);
Table getDressJumpActivity(const Value& id);
Table getDressJumpRewardType(const Value& id);
Table getDressJumpActivityIcon(const Value& id);
Table getDisplayProps(const Value& id);  // the items that are shown for it
bool isSkinProp(const Value& itemId);    // an item that gives a dress

}  // namespace castleSkinRead
