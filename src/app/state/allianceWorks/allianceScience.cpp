#include "app/state/allianceWorks/allianceScience.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceltCtrl.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "engine/system/digest.h"

PLAYER_MODULE(allianceScience);

static const FeatureEntry<AllianceChange> allianceChange(
    {.founded = [] { module<allianceScience>().clear(); },
     .getOwned = [] { return module<allianceScience>().getOwned(); }});

namespace {

constexpr int kDonations = 20;
constexpr int kRecommended = 2;
constexpr int kPoints = 1, kHonour = 2, kBoth = 3;  // what a donation doubles

constexpr BonusId kTechnologies[] = {
    {PlayerBonus::FoodOutput, 31001},     {PlayerBonus::WoodOutput, 31001},
    {PlayerBonus::IronOutput, 31001},     {PlayerBonus::MithrilOutput, 31001},
    {PlayerBonus::CrystalOutput, 31001},  {PlayerBonus::TimeSavedByAllies, 31002},
    {PlayerBonus::Gathering, 31003},      {PlayerBonus::March, 32009},
    {PlayerBonus::Load, 32010},           {PlayerBonus::RallyMarch, 32011},
    {PlayerBonus::Training, 32012},       {PlayerBonus::RallySize, 34001},
    {PlayerBonus::Reinforcements, 34003}, {PlayerBonus::Healing, 34004},
};
const FeatureEntry<BonusSource> ofScience({[](PlayerBonus bonus) {
  return addedBy(kTechnologies, bonus, [](int id) {
    const auto technology = module<allianceScience>().getScienceData(id);
    return technology ? allianceltCtrl::getScienceValue(id, technology->lv()).value : 0;
  });
}});

bool isInAlliance() { return module<realmWorld>().own().minfo().aid() != 0; }

}  // namespace

allianceScience::allianceScience() : state_(realm("allianceScience")) {
  Table known = state_["technologies"].table();
  for (int group = 1; group <= allianceltCtrl::getGroupCount(); ++group)
    for (const Value& id : allianceltCtrl::getScienceIds(group).values()) {
      Table technology = known.byId(id).table();
      technology.merge({{"id", id}, {"group", group}});
      technologies_.set(Key::of(id), technology);
    }
  VornDAddMessage(this, "MESSAGE_GLOBAL_ZERO_REFRESH", [this](const Table&) { beginDay(); });
  timer_ = Scheduler::main().every(1, [this](double) {
    endResearch();
    tellRegained();
  });
}

allianceScience::~allianceScience() { Scheduler::main().cancel(timer_); }

// Gold donations are cheap again, and the rankings of the day, and of the week, begin anew.
void allianceScience::beginDay() {
  DonateInfo(state_["donation"]).donateGlodCount(0);
  const bool isNewWeek = serviceFunctions::getWeekDay(serviceFunctions::systemTime()) == 1;
  for (const Member& lord : module<realmWorld>().lords()) {
    Table donor = lord.minfo().table;
    donor.merge({{"sciPointDay", 0}, {"honorDay", 0}});
    if (isNewWeek) donor.merge({{"sciPointWeek", 0}, {"honorWeek", 0}});
  }
  announce("MESSAGE_ALLIANCE_DONATE_INIT_BACK");
}

void allianceScience::clear() {
  state_.set("research", {});
  for (const Table::Entry& e : technologies_)
    e.value.table().merge({{"lv", 0}, {"star", 0}, {"point", 0}, {"recommend", false}});
}

bool allianceScience::isOpen(int group) const {
  return getCurSciTotalLv() >= allianceltCtrl::getGroupOpenLv(group);
}

std::optional<AllianceTechnology> allianceScience::getScienceData(const Value& id) const {
  Value technology = technologies_.byId(id);
  if (!isInAlliance() || !technology.isTable() || !isOpen(technology["group"].integer())) return {};
  return AllianceTechnology(technology);
}

Table allianceScience::getScienceGroup() const {
  Table groups;
  if (!isInAlliance()) return groups;
  for (const Table::Entry& e : technologies_) {
    int group = e.value["group"].integer();
    if (!isOpen(group)) continue;
    if (!groups.has(group)) groups.set(group, Table());
    groups[group].table().push(e.value);
  }
  return groups;
}

List<AllianceTechnology> allianceScience::getRecommendList() const {
  List<AllianceTechnology> list;
  for (const Table::Entry& e : technologies_)
    if (AllianceTechnology(e.value).recommend()) list.push(e.value);
  return list;
}

List<AllianceTechnology> allianceScience::getReadyResearchItemList() const {
  List<AllianceTechnology> ready;
  for (const Table::Entry& e : technologies_) {
    AllianceTechnology technology = e.value;
    if (technology.star() >=
        allianceltCtrl::scienceAttr(technology.id(), gAScienceInfo::MAXSTAR).num())
      ready.push(technology);
  }
  return ready;
}

allianceScience::NextGroup allianceScience::getNextGroupSciIDList() const {
  for (int group = 1; group <= allianceltCtrl::getGroupCount(); ++group)
    if (!isOpen(group))
      return {allianceltCtrl::getScienceIds(group), allianceltCtrl::getGroupOpenLv(group)};
  return {};
}

int allianceScience::getCurSciTotalLv() const {
  int total = 0;
  for (const Table::Entry& e : technologies_) total += AllianceTechnology(e.value).lv();
  return total;
}

allianceScience::GroupLv allianceScience::getCurSciTotalGroupLv(int group) const {
  GroupLv total;
  for (const Table::Entry& e : technologies_) {
    if (e.value["group"].num() != group) continue;
    total.lv += AllianceTechnology(e.value).lv();
    total.max += allianceltCtrl::scienceAttr(e.key, gAScienceInfo::MAXLV).integer();
  }
  return total;
}

void allianceScience::regainDonations() const {
  DonateInfo info = state_["donation"].table();
  double now = serviceFunctions::systemTime();
  int regained = int((now - info.donateResCountCheckTime()) / ALLIACE_DANTE_POINT_TIME);
  if (regained < 1) return;
  info.donateCount(std::min(kDonations, info.donateCount() + regained));
  info.donateResCountCheckTime(info.donateResCountCheckTime() +
                               regained * ALLIACE_DANTE_POINT_TIME);
}

void allianceScience::tellRegained() {
  const auto info = getDonateInfo();
  const int count = info ? info->donateCount() : 0;
  if (count <= std::exchange(toldDonations_, count)) return;
  announce("MESSAGE_ALLIANCE_DONATE_INIT_BACK");
  announce("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_SCIENCE}});
}

std::optional<DonateInfo> allianceScience::getDonateInfo() const {
  if (!isInAlliance()) return {};
  regainDonations();
  return DonateInfo(state_["donation"]);
}

allianceScience::Times allianceScience::getScienceTechTime(const Value& id) const {
  auto technology = getScienceData(id);
  double time = allianceltCtrl::getResearchTime(id, technology ? technology->lv() : 0);
  return {time, time};
}

std::optional<Queue> allianceScience::queryQueue(int queue) const {
  Value running = state_["research"];
  if (queue != SCIENCE_RESEARCH_QUEUE || !running.isTable()) return {};
  return Queue(running);
}

Request allianceScience::reqGetAllianceScience(const Value& uid) {
  return putOff("allianceScience.reqGetAllianceScience", std::tie(uid), [this](const Value& uid) {
    auto info = getDonateInfo();
    Table content;
    if (info) content.set("retdata", info->table.copy());
    answer("MESSAGE_ALLIANCE_DONATE_INIT_BACK", {{"content", content}});
  });
}

// A donation may strike lucky: then it counts double or fivefold. Now and then the points, what the
// donor earns, or both are doubled besides.
Request allianceScience::reqDonateSci(const Value& id, int type) {
  return putOff(
      "allianceScience.reqDonateSci", std::tie(id, type), [this](const Value& id, int type) {
        auto technology = getScienceData(id);
        auto info = getDonateInfo();
        if (!technology || !info) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
        int lv = technology->lv();
        if (lv >= allianceltCtrl::scienceAttr(id, gAScienceInfo::MAXLV).num() ||
            technology->star() >= allianceltCtrl::scienceAttr(id, gAScienceInfo::MAXSTAR).num())
          return refuse(gErrDef::Err_CONDITION_NOT_REACH);
        if (type == gAScienceDonateNewType::Gold) {
          double gold =
              allianceDesRead::getGoldDante(info->donateGlodCount() + 1)["Goldprice"].num();
          if (!playerGoods::pay(gIDDef::GOLD, gold)) return refuse(gErrDef::Err_GOLD_NOT_REACH);
          info->donateGlodCount(info->donateGlodCount() + 1);
        } else {
          int tier = gAScienceDonateType::Junior;
          int resource = module<realmWorld>().own().getDonateData(id, lv, tier);
          if (info->donateCount() < 1) return refuse(gErrDef::Err_LIMIT_USE_TIMES);
          if (!playerGoods::pay(resource, allianceltCtrl::getDonateCost(id, lv, tier, resource)))
            return refuse(gErrDef::Err_RESOUCH_NOT_REACH);
          if (info->donateCount() == kDonations)
            info->donateResCountCheckTime(serviceFunctions::systemTime());
          info->donateCount(info->donateCount() - 1);
        }
        Table amounts = allianceltCtrl::scienceLvInfo(id, lv, gAScienceLv::JUNIOR_SCI_POINT);
        long long luck = Random::whole(1, 100);
        int crit = luck > 98 ? 3 : luck > 88 ? 2 : 1;
        double points = amounts[crit].num();
        double honor = allianceltCtrl::scienceLvInfo(id, lv, gAScienceLv::JUNIOR_HONOR)[1].num();
        const int doubled = Random::whole(1, 100) > 95 ? int(Random::whole(kPoints, kBoth)) : 0;
        if (doubled == kPoints || doubled == kBoth) points *= 2;
        if (doubled == kHonour || doubled == kBoth) honor *= 2;
        addPoints(*technology, points);
        playerGoods::gain(gIDDef::ALLIANCE_HONOR, wholeBelow(honor * (1 + getDonateHonorAdd())));
        playerGoods::gain(gIDDef::ALLIANCE_SCORE, wholeBelow(honor * (1 + getDonateScoreAdd())));
        Table member = module<realmWorld>().own().minfo().table;
        for (const char* period : {"Day", "Week", "Total"}) {
          std::string given = std::string("sciPoint") + period,
                      earned = std::string("honor") + period;
          member.set(given, member[given].num() + points);
          member.set(earned, member[earned].num() + honor);
        }
        tellDeed(PlayerDeed::Donate);
        answer("MESSAGE_ALLIACNE_DONATE_SUCCESS", {{"sciid", id}});
        if (crit > 1) announce("MESSAGE_ALLIANCE_DONATE_CRIT", {{"crit", crit}});
        if (doubled) announce("MESSAGE_ALLIANCE_CONTRIBUTE_DOUBLE", {{"bType", doubled}});
        announce("MESSAGE_GREEN_POINT_UPDATE",
                 {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE_SCIENCE}});
      });
}

void allianceScience::addPoints(AllianceTechnology technology, double points) {
  double stars = allianceltCtrl::scienceAttr(technology.id(), gAScienceInfo::MAXSTAR).num();
  auto whole = allianceltCtrl::getSciStarLvUpTotalPoint(technology.id(), technology.lv());
  if (!whole || stars <= 0 || technology.star() >= stars) return;
  double ofStar = *whole / stars;
  technology.point(technology.point() + points);
  while (technology.point() >= ofStar && technology.star() < stars) {
    technology.point(technology.point() - ofStar);
    technology.star(technology.star() + 1);
  }
  if (technology.star() >= stars) technology.point(0);
}

Request allianceScience::reqCleanDonateSciCD() {
  return putOff("allianceScience.reqCleanDonateSciCD", [this] {
    if (!playerGoods::pay(gIDDef::GOLD, constantRead::getValueByKey("DONATE_PRICE").num()))
      return refuse(gErrDef::Err_GOLD_NOT_REACH);
    DonateInfo(state_["donation"]).donateCount(kDonations);
    answer("MESSAGE_ALLIACNE_DONATE_CD_CLEAN_SUCCESS");
  });
}

Request allianceScience::reqSetRecommend(const Value& id, bool isCancel) {
  return putOff(
      "allianceScience.reqSetRecommend", std::tie(id, isCancel),
      [this](const Value& id, bool isCancel) {
        auto technology = getScienceData(id);
        if (!technology ||
            !module<permissionCtrl>().hasPlayerPermission(gAPermission::RECOMMENT_SCIENCE) ||
            (!isCancel && getRecommendList().size() >= kRecommended))
          return refuse(gErrDef::Err_CONDITION_NOT_REACH);
        technology->recommend(!isCancel);
        answer("MESSAGE_ALLIACNE_REMMOND_SCIENCE", {{"id", id}});
      });
}

Request allianceScience::reqResearchSci(const Value& id) {
  return putOff("allianceScience.reqResearchSci", std::tie(id), [this](const Value& id) {
    auto technology = getScienceData(id);
    bool isReady = technology && technology->star() >=
                                     allianceltCtrl::scienceAttr(id, gAScienceInfo::MAXSTAR).num();
    if (!isReady || queryQueue(SCIENCE_RESEARCH_QUEUE) ||
        !module<permissionCtrl>().hasPlayerPermission(gAPermission::RESEARCH_TECH))
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    double seconds = getScienceTechTime(id).activityTime;
    state_.set("research", Table{{"qtype", SCIENCE_RESEARCH_QUEUE},
                                 {"totaltime", seconds},
                                 {"finishTime", serviceFunctions::systemTime() + seconds},
                                 {"data", Table{{"sciid", technology->id()}}}});
    answer("MESSAGE_ALLIANCE_STUDY_BACK", {{"sciid", id}});
  });
}

void allianceScience::endResearch() {
  auto research = queryQueue(SCIENCE_RESEARCH_QUEUE);
  if (!research || research->getRemainTime() > 0) return;
  state_.set("research", {});
  AllianceTechnology technology = technologies_.byId(research->data()["sciid"]).table();
  technology.lv(technology.lv() + 1);
  technology.star(0);
  technology.recommend(false);
  module<allianceLog>().add(
      gALogType::TECHNOLOGY_REACH,
      {{"user", module<realmWorld>().own().uinfo().nickName()}, {"tech", technology.id()}});
  announce("MESSAGE_ALLIANCE_SCIENCE_NOTIFY", {{"sciid", technology.id()}});
}
