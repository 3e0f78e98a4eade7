// The alliance's black and white lists of other alliances.

#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/allianceNews.h"
#include "app/realm/shared/goods.h"
#include "app/state/alliance/allianceBWList.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/others/realmWorld.h"

namespace {

// One table serves both lists: it holds the list type under the alliance's id, so an alliance can
// be on one list at most.
Table lists() { return records("allianceBWList"); }
// On quitting, estates::keep copies the table through getOwned before `left` clears it. On a
// return, estates::bringOut clears it through `founded` and then refills it from that copy.
const FeatureEntry<AllianceChange> change({.left = [] { lists().clear(); },
                                           .founded = [] { lists().clear(); },
                                           .getOwned = lists,
                                           .topic = "blackWhiteLists"});

void log(int logType, const AllianceProperty& listed, int bwType) {
  allianceNews::add(logType, {{"user", ownMember().uinfo().nickName()},
                              {"score", module<allianceBWList>().getScoreCost(bwType)},
                              {"aname", listed.name()},
                              {"abbr", listed.abbr()},
                              {"bwtype", bwType}});
}

Table details(int bwType) {
  Table list;
  for (const Alliance& alliance : module<realmWorld>().alliances()) {
    const AllianceProperty property = alliance.property();
    // The loop goes through the world's alliances rather than the table, so an entry whose
    // alliance is no longer in the world isn't shown.
    if (module<allianceBWList>().isInBWList(property.aid()) != bwType) continue;
    list.push(Table{{"aid", property.aid()},
                    {"name", property.name()},
                    {"abbr", property.abbr()},
                    {"flag", property.flag()},
                    {"allianceColour", property.allianceColour()}});
  }
  return list;
}

const Rule look(allianceBWList::readDetails, []() -> Answer {
  return {"MESSAGE_ALLIACNE_GET_BWLIST_SUCCESS",
          {{"blackList", details(gAllianceBWListType::BLACK)},
           {"whiteList", details(gAllianceBWListType::WHITE)}}};
});

const Rule add(allianceBWList::addAllianceBWList, [](AllianceId aid, int bwType) -> Answer {
  if (!mayOwn(gAPermission::BWLIST)) return notAllowed();
  const allianceBWList& known = module<allianceBWList>();
  const auto alliance = module<realmWorld>().alliance(aid);
  // Being on either list is enough for a refusal, so moving an alliance from black to white takes
  // a removal first.
  if (!alliance || known.isInBWList(aid)) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  // Payment is the last check, so that a refusal for any other reason costs nothing.
  if (!playerGoods::pay(gIDDef::ALLIANCE_SCORE, known.getScoreCost(bwType)))
    return refusal("common_text_273");
  lists().setById(aid, bwType);
  log(gALogType::ADD_ALLIANCE_BWLIST, alliance->property(), bwType);
  return {"MESSAGE_ALLIACNE_ADD_BWLIST_SUCCESS", {{"aid", aid}, {"bwtype", bwType}}};
});

const Rule remove(allianceBWList::remove, [](AllianceId aid, int bwType) -> Answer {
  if (!mayOwn(gAPermission::BWLIST)) return notAllowed();
  // The type must match too: asking to take a blacklisted alliance off the white list is refused.
  if (module<allianceBWList>().isInBWList(aid) != bwType)
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  // Clears the entry before looking the alliance up, so that one that is gone from the world can
  // still be taken off. Only the log entry, which needs its name, is then left out.
  lists().setById(aid, {});
  if (const auto alliance = module<realmWorld>().alliance(aid))
    log(gALogType::DEL_ALLIANE_BWLIST, alliance->property(), bwType);
  return {"MESSAGE_ALLIACNE_DEL_BWLIST_SUCCESS", {{"aid", aid}, {"bwtype", bwType}}};
});

}  // namespace
