#include "app/realm/battles/battleNews.h"

#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/realm/shared/allianceNews.h"
#include "app/state/contests/placeNames.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"

static Table sideOf(const Alliance& alliance) {
  const AllianceProperty property = alliance.property();
  return {{"aid", property.aid()},
          {"abbr", property.abbr()},
          {"flag", property.flag()},
          {"allianceColour", property.allianceColour()}};
}

Table battleNews::sideOf(const Member& lord) {
  const PlayerInfo info = lord.uinfo();
  Table side{{"uid", info.uid()},
             {"nname", info.nickName()},
             {"iconID", info.iconID()},
             {"avatar", info.avatar()},
             {"abbr", info.allianceAbbr()},
             {"sourcekid",
              info.sourceKid() ? info.sourceKid() : module<lordInfoCtrl>().getMapSourceKid()}};
  if (const auto alliance = module<realmWorld>().alliance(lord.minfo().aid()))
    side.merge(::sideOf(*alliance));
  return side;
}

void battleNews::tellSiege(const MarchQueue& attack, const Member& attacker,
                           const std::optional<Alliance>& holder, bool isWon) {
  const long long own = module<realmWorld>().own().minfo().aid();
  const bool isOurs = own && holder && holder->property().aid() == own;
  if (!own || (!isOurs && attacker.minfo().aid() != own)) return;
  const Table place = attack.to();
  Table defender = holder ? ::sideOf(*holder) : Table();
  defender.merge({{"uid", 0},
                  {"sourcekid", attack.farKingdom() ? attack.farKingdom()
                                                    : module<lordInfoCtrl>().getMapSourceKid()}});
  if (place["objType"] == gMapObjTypeDef::mapObjTypeAllianceBuild)
    defender.set("objId", place["objId"]);
  else
    defender.set("nname", placeName(place["objType"], place["objId"], place["subMapType"]));
  allianceNews::addBattle({{"atk", sideOf(attacker)},
                           {"def", defender},
                           {"winner", isWon ? attacker.minfo().uid() : 0}});
  if (!isOurs) return;
  allianceNews::add(
      marchKind::isRally(attack.queueType()) ? gALogType::ALLIANCE_BUILD_BE_MASSED
                                             : gALogType::ALLIANCE_BUILD_BE_ATTACKED,
      {{"pos", Table{{"x", place["x"]}, {"y", place["y"]}, {"kingdomId", place["kingdomId"]}}},
       {"defAbbr", holder->property().abbr()},
       {"objType", place["objType"]},
       {"objId", place["objId"]},
       {"atkAbbr", attacker.uinfo().allianceAbbr()},
       {"atkUser", attacker.uinfo().nickName()},
       {"isAtkWin", isWon}});
}
