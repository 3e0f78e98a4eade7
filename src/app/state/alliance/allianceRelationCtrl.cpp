#include "app/state/alliance/allianceRelationCtrl.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/panelDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/base/putOff.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceRelationCtrl);

namespace {

constexpr int kInvitation = 4;  // the screens' group of invitations

// What the lists show of an alliance; nothing for one that is gone.
Value summaryOf(const Value& aid) {
  auto alliance = module<realmWorld>().alliance(aid);
  if (!alliance) return {};
  AllianceProperty property = alliance->property();
  return Table{{"aid", property.aid()},
               {"abbr", property.abbr()},
               {"name", property.name()},
               {"leaderName", property.leaderName()},
               {"memberCount", alliance->getMemberCount()},
               {"limitCount", property.limitCount()},
               {"totalPower", property.totalBattle()},
               {"language", property.language()},
               {"flag", property.flag()},
               {"allianceColour", property.allianceColour()}};
}

void describe(Table entries) {
  for (const Table::Entry& e : entries) e.value.table().set("aInfo", summaryOf(e.key));
}

}  // namespace

int AllianceRelations::getRelationNum(int type) const {
  int count = 0;
  for (const Table::Entry& e : data().relationMap()) count += e.value["type"].num() == type;
  return count;
}

allianceRelationCtrl::allianceRelationCtrl() : relations_(realm("allianceRelations")) {
  describe(relations_.data().relationMap());
  describe(relations_.invites("send"));
  describe(relations_.invites("recv"));
  VornDAddMessage(this, "MESSAGE_GLOBAL_ZERO_REFRESH",
                  [this](const Table&) { relations_.table.set("alterCount", 0); });
}

void allianceRelationCtrl::clear() {
  for (Table entries :
       {relations_.data().relationMap(), relations_.invites("send"), relations_.invites("recv")})
    entries.clear();
  relations_.table.set("alterCount", 0);
}

std::optional<int> allianceRelationCtrl::getRelationTypeWith(const Value& aid) const {
  Value relation = relations_.data().relationMap().byId(aid);
  return relation.isTable() ? std::optional(relation["type"].integer()) : std::nullopt;
}

int allianceRelationCtrl::getAllyInviteNum() const {
  return module<realmWorld>().own().minfo().aid() ? relations_.getRecvInviteNum() : 0;
}

bool allianceRelationCtrl::canChange() const {
  return allianceDesRead::checkRank(gAllianceRank::R4);
}

void allianceRelationCtrl::changed(int type, std::string_view error) {
  const Table reply{{"err", error}, {"curType", type}};
  if (error != gErrDef::Err_None) {
    refuse(error);
    return announce("MESSAGE_ALLIANCE_RELATION_DATA_CHANGE", reply);
  }
  answer("MESSAGE_ALLIANCE_RELATION_DATA_CHANGE", reply);
  announce("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE}});
}

void allianceRelationCtrl::set(const Value& aid, int type) {
  bool isAlly = type == gAllianceRelationType::ALLY;
  bool isFull = isAlly ? relations_.getRelationNum(type) >= ALLIANCE_RELATION_ALLY_MAX
                       : relations_.getAlterCount() >= ALLIANCE_RELATION_TOTAL_ALTER_DAY_MAX;
  Value summary = summaryOf(aid);
  if (!canChange() || isFull || summary.isNothing())
    return changed(type, gErrDef::Err_CONDITION_NOT_REACH);
  relations_.data().relationMap().setById(aid, Table{{"type", type}, {"aInfo", summary}});
  if (!isAlly) relations_.table.set("alterCount", relations_.getAlterCount() + 1);
  changed(type);
}

Request allianceRelationCtrl::reqGetRelations() {
  return putOff("allianceRelationCtrl.reqGetRelations",
                [this] { answer("MESSAGE_ALLIANCE_RELATION_GET_SUCCESS"); });
}
Request allianceRelationCtrl::reqGetRelationInvites() {
  return putOff("allianceRelationCtrl.reqGetRelationInvites",
                [this] { answer("MESSAGE_ALLIANCE_RELATION_INVITES_GET_SUCCESS"); });
}

Request allianceRelationCtrl::reqInviteAllyAlliance(const Value& aid) {
  return putOff("allianceRelationCtrl.reqInviteAllyAlliance", std::tie(aid),
                [this](const Value& aid) {
                  Value summary = summaryOf(aid);
                  if (!canChange() || summary.isNothing() ||
                      relations_.getSendInviteNum() >= ALLIANCE_RELATION_ALLY_INVITE_SEND_MAX)
                    return changed(gAllianceRelationType::ALLY, gErrDef::Err_CONDITION_NOT_REACH);
                  relations_.invites("send").setById(
                      aid, Table{{"t", serviceFunctions::systemTime()}, {"aInfo", summary}});
                  changed(gAllianceRelationType::ALLY);
                });
}

Request allianceRelationCtrl::reqCancelInviteAllyAlliance(const Value& aid) {
  return putOff("allianceRelationCtrl.reqCancelInviteAllyAlliance", std::tie(aid),
                [this](const Value& aid) {
                  relations_.invites("send").setById(aid, {});
                  changed(kInvitation);
                });
}

Request allianceRelationCtrl::reqAcceptAllyAllianceInvite(const Value& aid) {
  return putOff("allianceRelationCtrl.reqAcceptAllyAllianceInvite", std::tie(aid),
                [this](const Value& aid) {
                  if (!relations_.invites("recv").byId(aid).isTable())
                    return changed(kInvitation, gErrDef::Err_ILLEGAL_PARAMS);
                  set(aid, gAllianceRelationType::ALLY);
                  if (getRelationTypeWith(aid) != gAllianceRelationType::ALLY) return;
                  for (const char* direction : {"recv", "send"})
                    relations_.invites(direction).setById(aid, {});
                });
}

Request allianceRelationCtrl::reqRejectAllyAllianceInvite() {
  return putOff("allianceRelationCtrl.reqRejectAllyAllianceInvite", [this] {
    relations_.invites("recv").clear();
    changed(kInvitation);
  });
}

Request allianceRelationCtrl::reqAddFriendlyAlliance(const Value& aid) {
  return putOff("allianceRelationCtrl.reqAddFriendlyAlliance", std::tie(aid),
                [this](const Value& aid) { set(aid, gAllianceRelationType::FRIENDLY); });
}
Request allianceRelationCtrl::reqAddEnemyAlliance(const Value& aid) {
  return putOff("allianceRelationCtrl.reqAddEnemyAlliance", std::tie(aid),
                [this](const Value& aid) { set(aid, gAllianceRelationType::ENEMY); });
}

Request allianceRelationCtrl::reqDelRelation(const Value& aid) {
  return putOff("allianceRelationCtrl.reqDelRelation", std::tie(aid), [this](const Value& aid) {
    int type = getRelationTypeWith(aid).value_or(0);
    if (!canChange() || !type) return changed(type, gErrDef::Err_CONDITION_NOT_REACH);
    relations_.data().relationMap().setById(aid, {});
    changed(type);
  });
}
