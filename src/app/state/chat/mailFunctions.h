// Rules about mails and those who write them, and about the battles that mails report. Such a mail
// has its report in `property.data`.
#pragma once

#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace mailFunctions {

// A player's name with the abbreviation of his alliance before it, if he has one, and his kingdom
// behind it, if one is given.
std::string getWrappedName(const Value& abbr, const Value& nickName, KingdomId kid = {});

// What the realm writes into a mail, in the reader's language: {key} of a text with what fills it
// in, a thing on the map as {mapType, subMapType, objId}, or a text that stands as it is.
std::string getTold(const Value& told);
// A player's name, or what is `told` of those who are none.
std::string getFighterName(const Value& uinfo);

// ---- what was attacked

// The name of a building on the map: a gMapObjTypeDef with its kind and id, or one record
// {mapType, subMapType, objId}. Empty for what is no building.
std::string getMapBuildName(const Value& target, const Value& subMapType = {}, ObjId objId = {});
// The hero who holds the stronghold.
std::string getHoldHeroName(const Value& mail);
// The island's level.
std::string getPveLevelName(const Value& mail);

// ---- who fought

// Whether the player was on the attacking side; {attackArmyInfo, defenceArmyInfo}.
bool getIsPlayerAttack(PlayerId uid, const Value& battleInfo);
// Whether the player's own side won.
bool isOwnSuccess(const Value& mail);
// The heroes of the attacker ("own") or the defender ("enemy"): {id, lv, star, stage, isOther}.
Table getHeroDatas(const Value& mail, std::string_view side);
Table getHeros(const Value& mail, std::string_view side);  // {id}

// ---- requests

// Has the mail sent that a report is in: then mailMgr has it.
void doRequestSingleMail(MailId mailId);

}  // namespace mailFunctions
