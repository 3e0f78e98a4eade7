// Members help to speed up each other's queues.

#include <algorithm>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/alliance/presence.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/queues.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "engine/system/digest.h"

namespace {

constexpr double kHonorOfHelp = 20;
constexpr int kHelpers = 10;
// Every `kHelpPause` seconds an ally helps the player. This saves a share of the work's total time,
// at least `kLeastHelp` seconds.
constexpr double kHelpPause = 15, kHelpShare = 0.01, kLeastHelp = 60;

List<HelpRequest> requests() { return records("allianceHelp")["requests"]; }

int helpTypeOf(int qtype) {
  switch (qtype) {
    case gQueueTypeDef::hostpital_queue:
      return gAHelpType::CURE_ARMY;
    case gQueueTypeDef::technology_upgrade_queue:
    case gQueueTypeDef::war_tech_research:
      return gAHelpType::TECH_RESEARCH;
    case gQueueTypeDef::forge_equipment:
      return gAHelpType::FORGING_EQUIP;
    default:
      return gAHelpType::BUILD_UPGRADE;
  }
}

void tellBadge() {
  push("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_HELP}});
}

Answer list() {
  tellBadge();
  return Answer("MESSAGE_ALLIACNE_GET_ALLIANCE_HELP_LIST_SUCCESS");
}

// Helps with those requests of allies for which `isMeant` returns true, and removes them, because
// nobody can help twice.
template <class F>
Answer helpWith(F isMeant) {
  allianceHelp& help = module<allianceHelp>();
  const double most = constantRead::getValueByKey("ALLIANCE_HELP_REWARD_DAYMAX").num();
  for (int i = requests().size(); i > 0; --i) {
    if (requests()[i].uid() == ownUid() || !isMeant(requests()[i])) continue;
    requests().table.remove(i);
    const double honor = std::clamp(most - help.getHonorData(), 0.0, kHonorOfHelp);
    records("allianceHelp")
        .merge({{"honor", help.getHonorData() + honor},
                {"honorTime", serviceFunctions::systemTime()}});
    playerGoods::gain(gIDDef::ALLIANCE_HONOR, honor);
    tellDeed(PlayerDeed::Help);
  }
  return list();
}

const Rule look(allianceHelp::reqAllianceHelpData, [] { return list(); });

const Rule helpAll(allianceHelp::reqHelpAll,
                   [] { return helpWith([](const HelpRequest&) { return true; }); });

const Rule helpOne(allianceHelp::reqHelpOne, [](PlayerId uid, int queueTp) {
  return helpWith([=](const HelpRequest& request) {
    return request.uid() == uid && request.queueTp() == queueTp;
  });
});

const Rule askForQueue(allianceHelp::reqHelpQueue, [](int qtype) -> Answer {
  auto queue = module<queueCtrl>().queryQueue(qtype);
  if (!queue || !module<queueCtrl>().isNeedReqHelp(qtype))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  queue->isHelpAsked(true);
  for (int i = requests().size(); i > 0; --i)  // removes requests for earlier work
    if (requests()[i].uid() == ownUid() && requests()[i].queueTp() == qtype)
      requests().table.remove(i);
  Table data = queue->data().deepCopy();
  data.set("techid", data["technologyID"]);
  requests().push(Table{{"uid", ownUid()},
                        {"helpTp", helpTypeOf(qtype)},
                        {"queueTp", qtype},
                        {"data", data},
                        {"curHp", 0},
                        {"totalHp", kHelpers},
                        {"totalReduceTime", 0}});
  return list();
});

int countAllies() {
  const auto alliance = ownAlliance();
  return alliance ? alliance->getMemberCount() - 1 : 0;
}

// Lets `allies` members help with the player's request. Returns false if nobody can help any more.
bool isHelpedBy(int allies, HelpRequest request) {
  for (int i = 0; i < allies; ++i) {
    const auto queue = module<queueCtrl>().queryQueue(request.queueTp());
    if (!queue || !queue->isHelpAsked()) return false;  // the work has ended
    if (request.curHp() >= countAllies()) return true;  // new members can help later
    const double saved = std::max(kLeastHelp, queue->totaltime() * kHelpShare) *
                         (1 + bonusOf(PlayerBonus::TimeSavedByAllies));
    request.curHp(request.curHp() + 1);
    request.totalReduceTime(request.totalReduceTime() + saved);
    queues::shorten(request.queueTp(), saved);
    if (request.curHp() >= request.totalHp()) return false;
  }
  return true;
}

// Allies respond to the player's requests one after another.
const FeatureEntry<Clockwork> allies({[](double before, double now) {
  const int count = std::min(kHelpers, timesBetween(before, now, kHelpPause));
  if (count < 1 || !module<realmWorld>().own().minfo().aid()) return;
  bool hasEnded = false;
  double saved = 0;
  for (int i = requests().size(); i > 0; --i) {
    const HelpRequest request = requests()[i];
    if (request.uid() != ownUid()) continue;
    saved -= request.totalReduceTime();
    const bool isOver = !isHelpedBy(count, request);
    if (isOver) requests().table.remove(i);
    hasEnded |= isOver;
    saved += request.totalReduceTime();
  }
  if (saved <= 0 && !hasEnded) return;
  push("MESSAGE_ALLIACNE_GET_ALLIANCE_HELP_LIST_SUCCESS");
  tellBadge();
}});

// Random work of an ally that the player can help with.
Table workOf(const Member& ally) {
  constexpr int kBuildings[] = {BUILDID::FARM,      BUILDID::SAWMILL, BUILDID::COLLEGE,
                                BUILDID::HOSTPITAL, BUILDID::WALLS,   BUILDID::EMBASSY};
  constexpr int kTechnologies[] = {22001, 22002, 22003, 22004};
  const auto any = [](const auto& kinds) {
    return kinds[Random::whole(0, (long long)std::size(kinds) - 1)];
  };
  switch (Random::whole(1, 4)) {
    case 1:
      return {{"helpTp", gAHelpType::CURE_ARMY},
              {"queueTp", gQueueTypeDef::hostpital_queue},
              {"data", Table()}};
    case 2:
      return {{"helpTp", gAHelpType::TECH_RESEARCH},
              {"queueTp", gQueueTypeDef::technology_upgrade_queue},
              {"data", Table{{"techid", any(kTechnologies)}}}};
    default:
      return {{"helpTp", gAHelpType::BUILD_UPGRADE},
              {"queueTp", gQueueTypeDef::free_build_queue},
              {"data", Table{{"bid", any(kBuildings)}, {"blv", ally.uinfo().cityLevel()}}}};
  }
}

// Removes the requests of allies whose work has ended. It ends after some time, with or without
// help.
void dropEnded(double now) {
  constexpr double kWork = 8 * 3600;
  for (int i = requests().size(); i > 0; --i) {
    if (requests()[i].uid() == ownUid()) continue;
    Table request = requests()[i].table;
    if (!request.has("until")) request.set("until", now + kWork);
    if (request["until"].num() <= now) requests().table.remove(i);
  }
}

// Allies ask for help, too. At most `kWaiting` requests wait for the player.
const FeatureEntry<Clockwork> others({[](double before, double now) {
  constexpr double kAskPause = 600;
  constexpr int kWaiting = 20;
  const realmWorld& world = module<realmWorld>();
  const auto alliance = world.alliance(world.own().minfo().aid());
  int count = std::min(kWaiting, timesBetween(before, now, kAskPause));
  if (count < 1 || !alliance) return;
  dropEnded(now);
  const std::vector<Member> members = world.members(*alliance);
  if (members.empty()) return;
  for (; count > 0 && requests().size() < kWaiting; --count) {
    const Member& ally = members[Random::whole(0, members.size() - 1)];
    const long long uid = ally.minfo().uid();
    const bool hasAsked = std::ranges::any_of(requests().table.values(), [=](const Value& asked) {
      return HelpRequest(asked).uid() == uid;
    });
    if (uid == ownUid() || hasAsked) continue;
    Table request{{"uid", uid}, {"curHp", 0}, {"totalHp", kHelpers}, {"totalReduceTime", 0}};
    request.merge(workOf(ally));
    requests().push(request);
  }
  push("MESSAGE_ALLIACNE_GET_ALLIANCE_HELP_LIST_SUCCESS");
  tellBadge();
}});

}  // namespace
