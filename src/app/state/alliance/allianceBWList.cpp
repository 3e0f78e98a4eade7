#include "app/state/alliance/allianceBWList.h"

#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceBWList);

namespace {

constexpr double kBlackScore = 5000, kWhiteScore = 2000;

}  // namespace

allianceBWList::allianceBWList() : lists_(realm("allianceBWList")) {}

std::optional<int> allianceBWList::isInBWList(const Value& aid) const {
  Value type = lists_.byId(aid);
  return type.isNothing() ? std::nullopt : std::optional(type.integer());
}

double allianceBWList::getScoreCost(int bwType) const {
  return bwType == gAllianceBWListType::BLACK ? kBlackScore : kWhiteScore;
}

Table allianceBWList::details(int bwType) const {
  Table list;
  for (const Table::Entry& e : lists_) {
    auto alliance = module<realmWorld>().alliance(e.key);
    if (!alliance || e.value.num() != bwType) continue;
    AllianceProperty property = alliance->property();
    list.push(Table{{"aid", property.aid()},
                    {"name", property.name()},
                    {"abbr", property.abbr()},
                    {"flag", property.flag()},
                    {"allianceColour", property.allianceColour()}});
  }
  return list;
}

Request allianceBWList::getAllianceBWDetailList() {
  return putOff("allianceBWList.getAllianceBWDetailList", [this] {
    bwDetailList = Table{{"blackList", details(gAllianceBWListType::BLACK)},
                         {"whiteList", details(gAllianceBWListType::WHITE)}};
    answer("MESSAGE_ALLIACNE_GET_BWLIST_SUCCESS");
  });
}

Request allianceBWList::addAllianceBWList(const Value& aid, int bwType) {
  return putOff("allianceBWList.addAllianceBWList", std::tie(aid, bwType),
                [this](const Value& aid, int bwType) {
                  if (!module<realmWorld>().alliance(aid) || isInBWList(aid) ||
                      !module<permissionCtrl>().hasPlayerPermission(gAPermission::BWLIST))
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  if (!playerGoods::pay(gIDDef::ALLIANCE_SCORE, getScoreCost(bwType)))
                    return refuse(gErrDef::Err_RESOUCH_NOT_REACH);
                  lists_.setById(aid, bwType);
                  log(gALogType::ADD_ALLIANCE_BWLIST, aid, bwType);
                  answer("MESSAGE_ALLIACNE_ADD_BWLIST_SUCCESS", {{"aid", aid}, {"bwtype", bwType}});
                });
}

Request allianceBWList::delAllianceBWList(const Value& aid, int bwType) {
  return putOff("allianceBWList.delAllianceBWList", std::tie(aid, bwType),
                [this](const Value& aid, int bwType) {
                  if (isInBWList(aid) != bwType ||
                      !module<permissionCtrl>().hasPlayerPermission(gAPermission::BWLIST))
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  lists_.setById(aid, {});
                  log(gALogType::DEL_ALLIANE_BWLIST, aid, bwType);
                  answer("MESSAGE_ALLIACNE_DEL_BWLIST_SUCCESS", {{"aid", aid}, {"bwtype", bwType}});
                });
}

void allianceBWList::log(int logType, const Value& aid, int bwType) {
  AllianceProperty property = module<realmWorld>().alliance(aid)->property();
  module<allianceLog>().add(logType, {{"user", module<realmWorld>().own().uinfo().nickName()},
                                      {"score", getScoreCost(bwType)},
                                      {"aname", property.name()},
                                      {"abbr", property.abbr()},
                                      {"bwtype", bwType}});
}
