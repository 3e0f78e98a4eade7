// Allies, friends and enemies of the player's alliance.

#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/panelDef.h"
#include "app/realm/alliance/estates.h"
#include "app/realm/alliance/members.h"
#include "app/realm/base/rule.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceRelationCtrl.h"
#include "app/state/others/realmWorld.h"
#include "engine/system/digest.h"

namespace {

// Keeps the relations of the player's alliance and plays the part of the other alliances in them.
// `relationMap` holds one type for each alliance id, and offers to become allies wait in the
// `recv` and `send` lists until becomeAlly() turns them into a relation. The rules serve the
// player's requests and answer through changed() or refused(), whose `curType` names the list
// concerned. Two clockworks let other alliances accept the player's offers and make their own.
constexpr int kInvitation = 4;  // the `curType` of the list of invitations
constexpr const char* kTopic = "relations";

AllianceRelations relations() { return records("allianceRelations"); }
Table relationMap() { return relations().data().relationMap(); }

bool canChange() { return allianceDesRead::checkRank(gAllianceRank::R4); }

// Serves both leaving and founding an alliance, so that nothing from the former one carries over.
void forget() {
  relationMap().clear();
  for (const char* direction : {"recv", "send"}) relations().invites(direction).clear();
  relations().table.set("alterCount", 0);
}

bool exists(long long aid) { return module<realmWorld>().alliance(aid).has_value(); }

void pushInvitations() {
  push("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE}});
}

Answer changed(int type) {
  pushInvitations();
  return {"MESSAGE_ALLIANCE_RELATION_DATA_CHANGE", {{"curType", type}}};
}

// The pushed message tells the screen which list is concerned, which the refusal itself doesn't
// say.
Answer refused(int type, std::string_view error = gErrDef::Err_CONDITION_NOT_REACH) {
  push("MESSAGE_ALLIANCE_RELATION_DATA_CHANGE", {{"err", error}, {"curType", type}});
  return refusal(error);
}

// Allies are limited by how many there are at once, other types by the changes made today. Forming
// an alliance with an ally therefore doesn't use up `alterCount`.
bool hasRoomFor(int type) {
  return type == gAllianceRelationType::ALLY
             ? relations().getRelationNum(type) < ALLIANCE_RELATION_ALLY_MAX
             : relations().getAlterCount() < ALLIANCE_RELATION_TOTAL_ALTER_DAY_MAX;
}

// Replaces any earlier relation, as an alliance has one entry in the map. Offers in both
// directions are emptied, so none is left to be accepted later. The limit on allies isn't tested
// here; that is up to the callers.
void becomeAlly(long long aid) {
  relationMap().setById(aid, Table{{"type", gAllianceRelationType::ALLY}});
  for (const char* direction : {"recv", "send"}) relations().invites(direction).setById(aid, {});
}

// Being allied is mutual: if a former alliance of the player lists the new one as an ally, the new
// one lists the former one, too.
void meetAllies() {
  const long long own = module<realmWorld>().own().minfo().aid();
  // These are the records that `getOwned` below supplied under the same topic, hence the
  // `relationMap` key. Former alliances that no longer exist are skipped.
  for (const Table::Entry& former : estates::left(kTopic)) {
    const long long aid = Value(former.key).integer();
    const Value relation = former.value["relationMap"].table().byId(own);
    if (exists(aid) && relation["type"] == gAllianceRelationType::ALLY) becomeAlly(aid);
  }
}
const FeatureEntry<AllianceChange> change({.left = forget,
                                           .founded = forget,
                                           .getOwned = [] { return relations().data().table; },
                                           .met = meetAllies,
                                           .topic = kTopic});

// Each successful call counts towards the daily limit, even if the alliance already had this type.
Answer declare(long long aid, int type) {
  if (!canChange() || !hasRoomFor(type) || !exists(aid)) return refused(type);
  relationMap().setById(aid, Table{{"type", type}});
  // Otherwise the clockwork `days` would accept the pending offer some hours later and turn the
  // new enemy into an ally.
  if (type == gAllianceRelationType::ENEMY) relations().invites("send").setById(aid, {});
  relations().table.set("alterCount", relations().getAlterCount() + 1);
  return changed(type);
}

const Rule look(allianceRelationCtrl::reqGetRelations,
                [] { return Answer("MESSAGE_ALLIANCE_RELATION_GET_SUCCESS"); });
const Rule lookAtInvitations(allianceRelationCtrl::reqGetRelationInvites, [] {
  return Answer("MESSAGE_ALLIANCE_RELATION_INVITES_GET_SUCCESS");
});

const Rule offer(allianceRelationCtrl::reqInviteAllyAlliance, [](long long aid) -> Answer {
  // The limit on sent offers applies even when the other alliance has already made its own offer.
  if (!canChange() || !exists(aid) ||
      relations().getSendInviteNum() >= ALLIANCE_RELATION_ALLY_INVITE_SEND_MAX)
    return refused(gAllianceRelationType::ALLY);
  if (relations().invites("recv").byId(aid).isTable() && hasRoomFor(gAllianceRelationType::ALLY))
    becomeAlly(aid);  // both alliances have offered to become allies
  else
    relations().invites("send").setById(aid, Table{{"t", serviceFunctions::systemTime()}});
  return changed(gAllianceRelationType::ALLY);
});

const Rule takeBack(allianceRelationCtrl::reqCancelInviteAllyAlliance, [](long long aid) {
  relations().invites("send").setById(aid, {});
  return changed(kInvitation);
});

const Rule accept(allianceRelationCtrl::reqAcceptAllyAllianceInvite, [](long long aid) -> Answer {
  // Each obstacle has its own answer: a missing invitation concerns the list of invitations, while
  // the later refusals concern the list of allies.
  if (!relations().invites("recv").byId(aid).isTable())
    return refused(kInvitation, gErrDef::Err_ILLEGAL_PARAMS);
  if (!canChange() || !exists(aid)) return refused(gAllianceRelationType::ALLY);
  if (!hasRoomFor(gAllianceRelationType::ALLY))
    return refused(gAllianceRelationType::ALLY, "common_text_3086");
  becomeAlly(aid);
  return changed(gAllianceRelationType::ALLY);
});

const Rule ignoreAll(allianceRelationCtrl::reqRejectAllyAllianceInvite, [] {
  relations().invites("recv").clear();
  return changed(kInvitation);
});

const Rule befriend(allianceRelationCtrl::reqAddFriendlyAlliance,
                    [](long long aid) { return declare(aid, gAllianceRelationType::FRIENDLY); });
const Rule oppose(allianceRelationCtrl::reqAddEnemyAlliance,
                  [](long long aid) { return declare(aid, gAllianceRelationType::ENEMY); });

const Rule end(allianceRelationCtrl::reqDelRelation, [](long long aid) -> Answer {
  // 0 stands for no relation and is refused. The type is read before the entry is emptied, because
  // the answer needs it to name the list that changed.
  const int type = module<allianceRelationCtrl>().getRelationTypeWith(aid).value_or(0);
  if (!canChange() || !type) return refused(type);
  relationMap().setById(aid, {});
  return changed(type);
});

// Other alliances accept the player's offer to become allies after some hours. Each day, the number
// of relations that the player has changed starts again at 0, as there is a daily limit.
const FeatureEntry<Clockwork> days({[](double before, double now) {
  constexpr double kCouncil = 6 * 3600;
  if (!serviceFunctions::isSameDayByServerTimeZone(before, now))
    relations().table.set("alterCount", 0);
  // Goes through a copy, because becomeAlly() and the removal below change the list itself.
  for (const Table::Entry& offer : relations().invites("send").copy()) {
    const long long aid = Value(offer.key).integer();
    // An offer made at 10:00 is accepted at the first tick from 16:00 on. Room is tested again for
    // each offer, as every new ally takes a place; offers beyond the limit stay in the list and
    // wait.
    if (offer.value["t"].num() + kCouncil > now || !hasRoomFor(gAllianceRelationType::ALLY))
      continue;
    // The alliance may have vanished since the offer was made, so its offer is dropped instead of
    // accepted.
    if (!exists(aid)) {
      relations().invites("send").setById(aid, {});
      continue;
    }
    becomeAlly(aid);
    push("MESSAGE_ALLIANCE_RELATION_DATA_CHANGE", {{"curType", gAllianceRelationType::ALLY}});
    pushInvitations();
  }
}});

// Other alliances offer to become allies, too: one a day, unless `kWaiting` offers are still
// unanswered.
const FeatureEntry<Clockwork> offers({[](double before, double now) {
  constexpr int kWaiting = 3;
  const realmWorld& world = module<realmWorld>();
  // Runs when the day changes. If several days pass in one step, there is still just one new
  // offer.
  if (serviceFunctions::isSameDayByServerTimeZone(before, now) || !world.own().minfo().aid() ||
      relations().getRecvInviteNum() >= kWaiting || !hasRoomFor(gAllianceRelationType::ALLY))
    return;
  std::vector<long long> free;
  for (const Alliance& alliance : world.alliances()) {
    const long long aid = alliance.property().aid();
    // An alliance with any relation, enemies included, or with an offer pending in either
    // direction isn't a candidate.
    const bool isKnown = relationMap().byId(aid).isTable() ||
                         relations().invites("recv").byId(aid).isTable() ||
                         relations().invites("send").byId(aid).isTable();
    if (aid != world.own().minfo().aid() && !isKnown && isOfOwnKingdom(alliance))
      free.push_back(aid);
  }
  // Needed before the draw, whose range would otherwise run from 0 to -1.
  if (free.empty()) return;
  const long long aid = free[std::size_t(Random::whole(0, (long long)free.size() - 1))];
  relations().invites("recv").setById(aid, Table{{"t", now}});
  push("MESSAGE_ALLIANCE_RELATION_DATA_CHANGE", {{"curType", kInvitation}});
  pushInvitations();
}});

}  // namespace
