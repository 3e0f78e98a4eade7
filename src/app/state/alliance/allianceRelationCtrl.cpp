#include "app/state/alliance/allianceRelationCtrl.h"

#include "app/constdef/alliance/allianceDef.h"
#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceRelationCtrl);

namespace {

// What the lists show of an alliance; nothing for one that is gone.
Value summaryOf(AllianceId aid) {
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

AllianceRelations told() { return records("allianceRelations"); }

}  // namespace

int AllianceRelations::getRelationNum(int type) const {
  int count = 0;
  for (const Table::Entry& e : data().relationMap()) count += e.value["type"].num() == type;
  return count;
}

AllianceRelations allianceRelationCtrl::getAR() const {
  const AllianceRelations relations = told().table.deepCopy();
  describe(relations.data().relationMap());
  for (const char* direction : {"send", "recv"}) describe(relations.invites(direction));
  return relations;
}

std::optional<int> allianceRelationCtrl::getRelationTypeWith(long long aid) const {
  const Value relation = told().data().relationMap().byId(aid);
  return relation.isTable() ? std::optional(relation["type"].integer()) : std::nullopt;
}

bool allianceRelationCtrl::isAlly(long long aid) const {
  return getRelationTypeWith(aid) == gAllianceRelationType::ALLY;
}

int allianceRelationCtrl::getAllyInviteNum() const {
  return module<realmWorld>().own().minfo().aid() ? told().getRecvInviteNum() : 0;
}

// ---- requests

Request allianceRelationCtrl::reqGetRelations() {
  return ask("allianceRelationCtrl.reqGetRelations");
}
Request allianceRelationCtrl::reqGetRelationInvites() {
  return ask("allianceRelationCtrl.reqGetRelationInvites");
}
Request allianceRelationCtrl::reqInviteAllyAlliance(long long aid) {
  return tellLoss(ask("allianceRelationCtrl.reqInviteAllyAlliance", {aid}),
                  "MESSAGE_ALLIANCE_RELATION_DATA_CHANGE");
}
Request allianceRelationCtrl::reqCancelInviteAllyAlliance(long long aid) {
  return tellLoss(ask("allianceRelationCtrl.reqCancelInviteAllyAlliance", {aid}),
                  "MESSAGE_ALLIANCE_RELATION_DATA_CHANGE");
}
Request allianceRelationCtrl::reqAcceptAllyAllianceInvite(long long aid) {
  return tellLoss(ask("allianceRelationCtrl.reqAcceptAllyAllianceInvite", {aid}),
                  "MESSAGE_ALLIANCE_RELATION_DATA_CHANGE");
}
Request allianceRelationCtrl::reqRejectAllyAllianceInvite() {
  return tellLoss(ask("allianceRelationCtrl.reqRejectAllyAllianceInvite"),
                  "MESSAGE_ALLIANCE_RELATION_DATA_CHANGE");
}
Request allianceRelationCtrl::reqAddFriendlyAlliance(long long aid) {
  return tellLoss(ask("allianceRelationCtrl.reqAddFriendlyAlliance", {aid}),
                  "MESSAGE_ALLIANCE_RELATION_DATA_CHANGE");
}
Request allianceRelationCtrl::reqAddEnemyAlliance(long long aid) {
  return tellLoss(ask("allianceRelationCtrl.reqAddEnemyAlliance", {aid}),
                  "MESSAGE_ALLIANCE_RELATION_DATA_CHANGE");
}
Request allianceRelationCtrl::reqDelRelation(long long aid) {
  return tellLoss(ask("allianceRelationCtrl.reqDelRelation", {aid}),
                  "MESSAGE_ALLIANCE_RELATION_DATA_CHANGE");
}
