/*
 * Answers what the player's alliance is to others, from the relations kept in the records. Simple
 * questions read the record directly. getAR instead makes a copy and adds a current summary of
 * each alliance, so the screens need no lookups of their own.
 */
#include "app/state/alliance/allianceRelationCtrl.h"

#include "app/constdef/alliance/allianceDef.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceRelationCtrl);

namespace {

// What the lists of relations show of an alliance; nothing if the alliance no longer exists.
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

// Writes into the caller's entries, since a Table passed by value still refers to the same
// contents. An alliance that is gone gets an empty aInfo but keeps its entry.
void describe(Table entries) {
  for (const Table::Entry& e : entries) e.value.table().set("aInfo", summaryOf(e.key));
}

AllianceRelations told() { return records("allianceRelations"); }

}  // namespace

int AllianceRelations::getRelationNum(int type) const {
  int count = 0;
  // The comparison adds 1 for a match and 0 otherwise.
  for (const Table::Entry& e : data().relationMap()) count += e.value["type"].num() == type;
  return count;
}

AllianceRelations allianceRelationCtrl::getAR() const {
  // The copy must come before describe, which would otherwise write the summaries into the record
  // itself.
  const AllianceRelations relations = told().table.deepCopy();
  describe(relations.data().relationMap());
  for (const char* direction : {"send", "recv"}) describe(relations.invites(direction));
  return relations;
}

std::optional<int> allianceRelationCtrl::getRelationTypeWith(long long aid) const {
  // No entry means no relation, which is told apart from any relation type by an empty optional.
  const Value relation = told().data().relationMap().byId(aid);
  return relation.isTable() ? std::optional(relation["type"].integer()) : std::nullopt;
}

bool allianceRelationCtrl::isAlly(long long aid) const {
  // An empty optional never equals ALLY, so an alliance without a relation isn't an ally.
  return getRelationTypeWith(aid) == gAllianceRelationType::ALLY;
}

int allianceRelationCtrl::getAllyInviteNum() const {
  // Without an alliance the count is 0, whatever invitations the record still has.
  return module<realmWorld>().own().minfo().aid() ? told().getRecvInviteNum() : 0;
}
