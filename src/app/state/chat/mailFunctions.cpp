/*
 * Turns the raw data of mails into names, results and lists of heroes. Written texts pass through
 * getTold, which calls itself for nested values and hands map objects to getMapBuildName. The
 * battle functions work on a report's `battleInfo`, which keeps attackers and defenders in
 * separate lists, so a player's side is found by searching for their id.
 */
#include "app/state/chat/mailFunctions.h"

#include "app/common/language/i18n.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/battles/reportedArmy.h"
#include "app/state/contests/placeNames.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/worldMapDefine.h"

namespace {

// An unset `uid` reads as -1, which keeps it apart from an army whose id is 0.
bool isAmong(const Value& armies, PlayerId uid) {
  for (const Value& army : armies.table().values())
    if (army["uinfo"]["id"].num() == uid.num(-1)) return true;
  return false;
}

}  // namespace

std::string mailFunctions::getWrappedName(const Value& abbr, const Value& nickName, KingdomId kid) {
  std::string name = nickName.text();
  // The kingdom joins the name before the abbreviation is added, so both fill the one placeholder
  // `name`. "Ann" of kingdom 12 becomes "Ann#12"; kingdom 0 adds nothing.
  if (kid.num() != 0) name += "#" + kid.text();
  return abbr.text().empty() ? name : i18n("common_text_186", {{"abbr", abbr}, {"name", name}});
}

std::string mailFunctions::getTold(const Value& told) {
  if (!told.isTable()) return told.isNumber() ? thousandsText(told) : told.text();
  // Monsters must be caught before the general test for `mapType`, because getMapBuildName only
  // names buildings.
  if (told["mapType"] == gMapObjTypeDef::mapObjTypeNpc)
    return worldMapDefine::getMonsterName(told["objId"]);
  if (!told["mapType"].isNothing()) return getMapBuildName(told);
  // Values are resolved from the inside out, so a placeholder may itself be a number, a map object
  // or another text with its own values. The entry `key` lands in `filling` too, as plain text.
  Table filling;
  for (const Table::Entry& e : told.table()) filling.set(e.key, getTold(e.value));
  return i18n(told["key"].text(), filling);
}

std::string mailFunctions::getFighterName(const Value& uinfo) {
  return uinfo["told"].isTable() ? getTold(uinfo["told"]) : uinfo["nickName"].text();
}

// ---- the target

std::string mailFunctions::getMapBuildName(const Value& target, const Value& subMapType,
                                           ObjId objId) {
  // The record form is unpacked into the three arguments and goes through this function once more,
  // then with a plain `mapType`.
  if (target.isTable())
    return getMapBuildName(target["mapType"], target["subMapType"], target["objId"]);
  // Names of alliance buildings are looked up by kind, all others by id.
  const bool isAlliances = target == gMapObjTypeDef::mapObjTypeAllianceBuild;
  return placeName(target, isAlliances ? subMapType : Value(objId), subMapType);
}

std::string mailFunctions::getHoldHeroName(const Value& mail) {
  // Whoever holds the stronghold is the defender, and the first hero of the first army that has
  // one gives the name. Lists count from 1.
  const Table heroes = getHeroDatas(mail, "enemy");
  return heroes.isEmpty() ? "" : heroRead::getHeroName(heroes[1]["id"]);
}

std::string mailFunctions::getPveLevelName(const Value& mail) {
  // For these reports the field `defenderUid` holds the id of a set of levels, not of a player.
  const Value set = mail["property"]["data"]["defenderUid"];
  return askModule("islandltCtrl", "getNameBySetId", {set}).text();
}

// ---- the fighters

bool mailFunctions::getIsPlayerAttack(PlayerId uid, const Value& battleInfo) {
  return isAmong(battleInfo["attackArmyInfo"], uid);
}

// Without `defAid`, a player who is in neither army counts as a defender. With it, the alliance
// decides: if `defAid` is 7 and the player's alliance is 9, the player sides with the attackers.
bool mailFunctions::isOwnSuccess(const Value& mail) {
  const Value data = mail["property"]["data"], battle = data["battleInfo"];
  bool isAttack = isAmong(battle["attackArmyInfo"], ownUid());
  // In a league duel between other players, the player sides with their own alliance.
  if (!data["defAid"].isNothing() && !isAttack && !isAmong(battle["defenceArmyInfo"], ownUid()))
    isAttack = data["defAid"].num() != module<allianceMgr>().getOwnAid();
  // A `result` of 0 means that the attackers won. Attacker and 0 are a success, and so are
  // defender and 1; defender and 0 are a defeat.
  return isAttack == (data["result"] == 0);
}

// Gathers the heroes of all armies on one side into a single list, skipping other troops. "own"
// means the attackers even when the player defended, and any other `side` means the defenders. A
// hero without a level or star gets 1; `isOther` marks heroes from armies of other players.
Table mailFunctions::getHeroDatas(const Value& mail, std::string_view side) {
  const Value battle = mail["property"]["data"]["battleInfo"];
  const List<ReportedArmy> armies = battle[side == "own" ? "attackArmyInfo" : "defenceArmyInfo"];
  Table heroes;
  for (const ReportedArmy& army : armies)
    for (const ReportedTroop& troop : army.detailInfo())
      if (troop.isHero())
        heroes.push(Table{{"id", troop.battleItemId()},
                          {"lv", troop.lv().value_or(1)},
                          {"star", troop.star().value_or(1)},
                          {"stage", troop.stage()},
                          {"isOther", army.uinfo()["id"].num() != double(ownUid())}});
  return heroes;
}

// Keeps order and duplicates of getHeroDatas, but only the ids.
Table mailFunctions::getHeros(const Value& mail, std::string_view side) {
  Table heroes;
  for (const Value& hero : getHeroDatas(mail, side).values())
    heroes.push(Table{{"id", hero["id"]}});
  return heroes;
}

// ---- requests

// Nothing to request: the realm's mails are all here already.
void mailFunctions::doRequestSingleMail(MailId) {}
