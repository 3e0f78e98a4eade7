// Rules about mails, about those who write them, and about the battles that mails report. The
// report is in the mail's `property.data`.
#pragma once

#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace mailFunctions {

// A player's name, with the abbreviation of their alliance before it if they have one, and their
// kingdom after it if it is given.
std::string getWrappedName(const Value& abbr, const Value& nickName, KingdomId kid = {});

// What the realm has written into a mail, in the reader's language. `told` is {key} of a text with
// the values to fill in, an object on the map as {mapType, subMapType, objId}, or plain text.
std::string getTold(const Value& told);
// The name of a player, or for other fighters the text in `uinfo.told`.
std::string getFighterName(const Value& uinfo);

// ---- what was attacked

// The name of a building on the map, given as a gMapObjTypeDef with its kind and id, or as one
// record {mapType, subMapType, objId}. Empty for anything that isn't a building.
std::string getMapBuildName(const Value& target, const Value& subMapType = {}, ObjId objId = {});
// The name of the hero who holds the stronghold that the mail reports about.
std::string getHoldHeroName(const Value& mail);
// The name of the island's level that the mail reports about.
std::string getPveLevelName(const Value& mail);

// ---- who fought

// Whether the player was on the attacking side. `battleInfo` is {attackArmyInfo, defenceArmyInfo}.
bool getIsPlayerAttack(PlayerId uid, const Value& battleInfo);
// Whether the player's own side won.
bool isOwnSuccess(const Value& mail);
// The heroes of the attacker ("own") or the defender ("enemy"): {id, lv, star, stage, isOther}.
Table getHeroDatas(const Value& mail, std::string_view side);
Table getHeros(const Value& mail, std::string_view side);  // [{id}]

// ---- requests

// Meant to request a report's mail from a server. Does nothing: the realm's mails are here already.
void doRequestSingleMail(MailId mailId);

}  // namespace mailFunctions
