#include "app/state/allianceWorks/allianceHelp.h"

#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/base/putOff.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "engine/base/scheduler.h"

PLAYER_MODULE(allianceHelp);

namespace {

constexpr double kHonorOfHelp = 20;
constexpr int kHelpers = 10;
// Each ally who helps the player takes a share of the whole time off.
constexpr double kHelpPause = 15, kHelpShare = 0.01, kLeastHelp = 60;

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

}  // namespace

allianceHelp::allianceHelp() {
  for (const Value& value : realm("allianceHelp")["requests"].table().values()) {
    HelpRequest request = value;
    if (auto lord = module<realmWorld>().lord(request.uid())) {
      request.nickName(lord->uinfo().nickName());
      request.iconID(lord->uinfo().iconID());
      requests_.push(request);
    }
  }
  timer_ = Scheduler::main().every(kHelpPause, [this](double) { follow(); });
}

allianceHelp::~allianceHelp() { Scheduler::main().cancel(timer_); }

double allianceHelp::getHonorData() const {
  const double utc = 0;
  return serviceFunctions::isSameDayByServerTimeZone(honorTime_, {}, utc) ? honor_ : 0;
}

void allianceHelp::setHonorData(double honor) {
  honor_ = honor;
  honorTime_ = serviceFunctions::systemTime();
}

allianceHelp::HelpList allianceHelp::getHelpList() const {
  List<HelpRequest> total, others;
  for (const HelpRequest& request : requests_) {
    total.push(request);
    if (request.uid() != ownUid()) others.push(request);
  }
  return Table{{"totalhelplist", total}, {"otherhelplist", others}};
}

// What the player has asked for, his next allies help with.
void allianceHelp::clear() {
  for (int i = requests_.size(); i > 0; --i)
    if (requests_[i].uid() != ownUid()) requests_.table.remove(i);
}

void allianceHelp::tellList() {
  answer("MESSAGE_ALLIACNE_GET_ALLIANCE_HELP_LIST_SUCCESS");
  announce("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_HELP}});
}

Request allianceHelp::reqAllianceHelpData() {
  return putOff("allianceHelp.reqAllianceHelpData", [this] { tellList(); });
}

// Everybody helps once, so that the player's help ends the request for him.
void allianceHelp::help(HelpRequest request) {
  if (request.uid() == ownUid() || request.table["isHelped"].isTrue()) return;
  request.curHp(request.curHp() + 1);
  request.table.set("isHelped", true);
  double most = constantRead::getValueByKey("ALLIANCE_HELP_REWARD_DAYMAX").num();
  double honor = std::clamp(most - getHonorData(), 0.0, kHonorOfHelp);
  setHonorData(getHonorData() + honor);
  playerGoods::gain(gIDDef::ALLIANCE_HONOR, honor);
  tellDeed(PlayerDeed::Help);
}

// Allies see what the player asks for, one after another.
void allianceHelp::follow() {
  if (!module<realmWorld>().own().minfo().aid()) return;
  queueCtrl& queues = module<queueCtrl>();
  bool hasChanged = false;
  for (HelpRequest request : requests_) {
    if (request.uid() != ownUid()) continue;
    hasChanged = true;
    const auto queue = queues.queryQueue(request.queueTp());
    if (!queue || !queue->isHelpAsked()) {  // that work is over
      request.curHp(request.totalHp());
      continue;
    }
    const double saved = std::max(kLeastHelp, queue->totaltime() * kHelpShare) *
                         (1 + bonusOf(PlayerBonus::TimeSavedByAllies));
    request.curHp(request.curHp() + 1);
    request.totalReduceTime(request.totalReduceTime() + saved);
    queues.shorten(request.queueTp(), saved);
  }
  if (!hasChanged) return;
  removeDone();
  announce("MESSAGE_ALLIACNE_GET_ALLIANCE_HELP_LIST_SUCCESS");
  announce("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_HELP}});
}

void allianceHelp::removeDone() {
  for (int i = requests_.size(); i > 0; --i)
    if (requests_[i].table["isHelped"].isTrue() || requests_[i].curHp() >= requests_[i].totalHp())
      requests_.table.remove(i);
}

Request allianceHelp::reqHelpAll(const Table& list) {
  return putOff("allianceHelp.reqHelpAll", std::tie(list), [this](const Table& list) {
    for (const HelpRequest& request : requests_) help(request);
    removeDone();
    tellList();
  });
}

Request allianceHelp::reqHelpOne(const Value& uid, int queueTp) {
  return putOff("allianceHelp.reqHelpOne", std::tie(uid, queueTp),
                [this](const Value& uid, int queueTp) {
                  for (const HelpRequest& request : requests_)
                    if (request.uid() == uid.num() && request.queueTp() == queueTp) help(request);
                  removeDone();
                  tellList();
                });
}

Request allianceHelp::reqHelpQueue(int qtype) {
  return putOff("allianceHelp.reqHelpQueue", std::tie(qtype), [this](int qtype) {
    queueCtrl& queues = module<queueCtrl>();
    auto queue = queues.queryQueue(qtype);
    if (!queue || !queues.isNeedReqHelp(qtype)) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    queues.setHelpAsked(qtype);
    PlayerInfo player = module<realmWorld>().own().uinfo();
    requests_.push(Table{{"uid", player.uid()},
                         {"nickName", player.nickName()},
                         {"iconID", player.iconID()},
                         {"helpTp", helpTypeOf(qtype)},
                         {"queueTp", qtype},
                         {"data", queue->data()},
                         {"curHp", 0},
                         {"totalHp", kHelpers},
                         {"totalReduceTime", 0}});
    tellList();
  });
}

Request allianceHelp::reqHelpBuild(const Value& buildingId, const Value& recordId) {
  return putOff("allianceHelp.reqHelpBuild", std::tie(buildingId, recordId),
                [this](const Value& buildingId, const Value& recordId) {
                  VornDConfigSet("Game:AllianceBuildMainArmyView:initReqHelpNode()~integer",
                                 serviceFunctions::systemTime(), {.byUID = true});
                  answer("MESSAGE_ALLIANCE_REQ_HELP", {{"bid", buildingId}, {"id", recordId}});
                });
}
