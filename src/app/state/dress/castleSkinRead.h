// The looks of dresses, and where to get them. Every id may be that of a dress or of its skin.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace castleSkinRead {

std::string getName(DressId id);
std::string getDes(DressId id);
std::string getIcon(DressId id);  // a sprite frame
int getDegree(DressId id);        // rarity: 1 limited, 2 epic, 3 ordinary, 0 none
int getDressDegreeDes(DressId id);
// {timeType, lifetime}: two lists with an element for each duration on offer. Nothing for an
// unknown skin.
Value getDressTime(DressId id);
Table getCastleList(DressId id);  // the ids of the dresses that look the same

// ---- what a dress looks like
int getCastleType(DressId id);     // the castle's model
double getZoomValue(DressId id);   // zoom of the preview, per mille; 0 for the default
bool isWorldDress(DressId id);     // whether the dress is seen on the world map
bool isOnlyOnMap(DressId id);      // whether the dress is shown on the map but not in the city
int getMarchType(DressId id);      // gDressSubType
int getChatFrameType(DressId id);  // gAvatarFrameId
std::string getSenceImage(DressId id);
// "RGB" gives the text colour {r, g, b}, "chatbubble" and "chatbubble_flip" the sprite frame of the
// chat bubble.
Value getValueByKey(DressId id, Key key);
Table getScenesDress();  // {dressID} of each scene, by skin

// ---- where the player can get a dress. The n-th elements of these lists belong together; some may
// be missing
std::string getConditionTrigger(DressId id);  // how the dress is earned, or ""
Table getDressSource(DressId id);             // text keys
Table getDressJumpType(DressId id);
Table getDressJumpActivity(DressId id);
Table getDressJumpRewardType(DressId id);
Table getDressJumpActivityIcon(DressId id);
Table getDisplayProps(DressId id);  // the items shown as sources of the dress
bool isSkinProp(ItemId itemId);     // whether the item gives a dress

}  // namespace castleSkinRead
