/*
 * Keeps a progress bar over a building in step with that building's queue. The calls come in
 * order: initData picks text and icon through lookOf, beginCooling starts a timer that runs
 * updateTime, and endCooling clears the bar and lets go of the entity. updateTime redraws from
 * shown_ and sends messages when the need for alliance help changes or an offer to finish for free
 * lapses. work_ and doing_ remember what the bar was set up for, so that later steps can compare
 * against it.
 */
#include "app/facade/city/cityBuildCoolingTip.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/items/equipDesRead.h"
#include "app/state/items/itemDesRead.h"

VIEW_CLASS(buildingProgressTip, .layout = "cityCoolingTip");
VIEW_CLASS(cityBuildCoolingTip, .layout = "cityCoolingTip");
VIEW_OPERATION(cityBuildCoolingTip, initData);
VIEW_SAMPLE(cityBuildCoolingTip, [] { return Args{}; });

namespace {

struct Barracks {
  int bid;
  const char* icon;
};
// Buildings that share one text, the name and number of the troops. A building listed here never
// reaches the switch in lookOfWork.
constexpr Barracks kBarracks[] = {
    {BUILDID::STABLES, "icon_main_build_04.png"},
    {BUILDID::RANGE, "icon_main_build_01.png"},
    {BUILDID::FORTRESS, "icon_main_build_06.png"},
    {BUILDID::BARRACKS, "icon_main_build_07.png"},
    {BUILDID::CHARIOT_PLANT, "icon_main_build_02.png"},
    {BUILDID::ELITE_PALACE, "icon_Elite_train.png"},
    {BUILDID::DRILL_GROUDS, "icon_main_build_03.png"},  // promotes soldiers
};

std::string nameOf(const technologyCtrl::Studying& studied) {
  return studied.technology ? collegeDesRead::getName(studied.technology->technologyID()) : "";
}

}  // namespace

void buildingProgressTip::update(const Progress& data) {
  tip_->setText(data.tip);
  // An empty name keeps the picture that is already there.
  if (!data.icon.empty()) icon_->setFrame(data.icon);
  bar_->setFrame(data.loadingBarTexture);
  bar_->setPercent(data.progress * 100);
  time_->setText(VornDConvertSecondToString(data.remainTime));
  level_->setVisible(!data.armyLv.empty());
  if (!data.armyLv.empty()) level_->setFrame(data.armyLv);
}

cityBuildCoolingTip::Look cityBuildCoolingTip::lookOf(const Table& record) const {
  // Work on the building itself comes before what it produces. In other states the switch falls
  // through to lookOfWork.
  switch (buildEntity->getBuildState()) {
    case BUILD_STATE::BUILDING:
      return {i18n("common_text_043"), "icon_main_build_09.png", true};
    case BUILD_STATE::UPGRADEING:
      return {i18n("common_text_056"), "icon_main_build_03.png", true};
    case BUILD_STATE::DEMOLISHING:
      return {i18n("common_text_038"), "icon_main_build_09.png", true};
  }
  return lookOfWork(record);
}

cityBuildCoolingTip::Look cityBuildCoolingTip::lookOfWork(const Table& record) const {
  const int bid = buildEntity->getBuildBid();
  const buildingEntity::Trained made = buildEntity->getTrainingAidAndCount();
  if (auto found = std::ranges::find(kBarracks, bid, &Barracks::bid);
      found != std::end(kBarracks)) {
    // getName needs to know whether the troops are special. The elite palace counts as not special
    // without asking armyCtrl.
    const bool isSpecial =
        bid != BUILDID::ELITE_PALACE && module<armyCtrl>().getArmySpecialInfo(made.id).has_value();
    // The final false means that updateTime neither asks for alliance help nor withdraws free
    // offers while troops are made here.
    return {i18n("common_text_036", {{"name", armyDesRead::getName(made.id, isSpecial)},
                                     {"num", thousandsText(made.count)}}),
            found->icon, false};
  }
  technologyCtrl& research = module<technologyCtrl>();
  switch (bid) {
    case BUILDID::BLACK_SMITH:
      return {equipDesRead::getName(made.id), "icon_main_build_08.png", true};
    case BUILDID::HOSTPITAL: {
      const Value healed = module<armyCtrl>().getCuringArmyCount().value_or(0);
      return {i18n("common_text_064") + " " + VornDConvertNumberWithUnit(healed).text(),
              "icon_main_build_10.png", true};
    }
    case BUILDID::COLLEGE:
      return {nameOf(research.studyingTechnology()), "icon_main_build_05.png", true};
    case BUILDID::MIRACLE:
      return {nameOf(research.studyingTechnology(gQueueTypeDef::war_tech_research)),
              "icon_main_build_05.png", true};
    case BUILDID::MATERIAL_WORKSHOP:
      return {itemDesRead::getName(made.id), "icon_workshop_working.png", true};
  }
  // Other buildings show what the caller passed in the record, also without help or free
  // finishing.
  return {record["tip"].text(), record["icon"].text(), false};
}

void cityBuildCoolingTip::initData(const Table& record) {
  // A record without an index keeps the old one. A record without an entity changes nothing else,
  // so the bar goes on showing its previous building.
  if (!record["index"].isNothing()) buildIndex = record["index"].integer();
  const Ref<buildingEntity> entity = record["buildEntity"].object<buildingEntity>();
  if (!entity) return;
  buildEntity = entity;
  record_ = record;
  work_ = entity->getTrainingAidAndCount().id;
  const Look look = lookOf(record);
  isBuildCooling_ = look.isCooling;
  // Starts from a fresh Progress, so the bar reads empty with no time left until updateTime fills
  // in both.
  shown_ = {.tip = look.tip, .icon = look.icon};
  buildingProgressTip::update(shown_);
  // Only ever shows the bar; hiding it is left to endCooling.
  if (auto queue = entity->getQueue(); queue && queue->getRemainTime() > 0) node().setVisible(true);
}

void cityBuildCoolingTip::beginCooling() {
  if (!buildEntity || !buildEntity->getQueue()) return;
  qtype_ = buildEntity->getQueueType();
  // Kept from the start of the work, because endCooling has to know what was being done and the
  // entity's state may have changed by then.
  doing_ = buildEntity->getState();
  time_->setVisible(true);
  // A second call replaces the timer, so that two of them don't update the same bar.
  if (timeHandler_) VornDManagerRemoveTimer(this, timeHandler_);
  timeHandler_ = VorndCreateTimer(this, own([this](double) { updateTime(); }));
  updateTime();
}

// Stops the timer, as the city may close while its buildings are still working.
void cityBuildCoolingTip::onExit() {
  if (timeHandler_) VornDManagerRemoveTimer(this, std::exchange(timeHandler_, 0));
}

void cityBuildCoolingTip::updateTime() {
  const auto queue = buildEntity ? buildEntity->getQueue() : std::nullopt;
  if (!queue) return;
  // The building has gone on to make something else, so text and icon are picked again from the
  // stored record. This comes before the progress is set, as initData resets shown_.
  if (!(buildEntity->getTrainingAidAndCount().id == work_)) initData(record_);
  const double left = queue->getRemainTime(), total = queue->totaltime();
  // With a total of 200 and 50 left this is 0.75, drawn as 75 percent. A total of 0 counts as
  // finished, which avoids dividing by zero.
  shown_.progress = total > 0 ? (total - left) / total : 1;
  shown_.remainTime = left;
  buildingProgressTip::update(shown_);
  // If the need for help has just changed, a message about the badge has already gone out, so a
  // free offer is looked at on the next call at the earliest.
  if (!isBuildCooling_ || checkAllianceHelp(buildEntity->getBuildIndex())) return;
  if (buildEntity->getBuildQueue()) {
    withdraw(isFree, *queue);
  } else if (buildEntity->getBuildBid() == BUILDID::COLLEGE) {
    withdraw(isResearchFree, *queue);
  }
}

void cityBuildCoolingTip::withdraw(bool& offer, const Queue& queue) {
  // The time is tested first, so a finished queue leaves the offer standing. The exchange clears
  // the flag, so the message goes out once per offer and not at each timer call.
  if (queue.getRemainTime() > 0 && std::exchange(offer, false))
    sendTopTip("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_TOP_TIP");
}

void cityBuildCoolingTip::sendTopTip(MessageName message) const {
  VornDSendMessage(message,
                   {{"buildIndex", buildEntity->getBuildIndex()}, {"buildEntity", buildEntity}});
}

bool cityBuildCoolingTip::checkAllianceHelp(int index) {
  const bool isNeeded = buildEntity->getIsNeedReqHelp();
  // Acts on changes only. The flag starts as false, so a building that needs no help sends nothing
  // at first.
  if (isNeeded == isNeedReqHelp_) return false;
  isNeedReqHelp_ = isNeeded;
  if (isNeeded) {
    VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_TIP", {{"buildIndex", index}});
    sendTopTip("MESSAGE_MAINCITYVIEW_ADD_BUILD_TOP_TIP");
  } else {
    sendTopTip("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_TOP_TIP");
  }
  return true;
}

void cityBuildCoolingTip::endCooling(const std::optional<Table>& returned) {
  if (timeHandler_) VornDManagerRemoveTimer(this, std::exchange(timeHandler_, 0));
  time_->setText("");
  bar_->setPercent(0);
  node().setVisible(false);
  // Empties the member but keeps the entity alive for the messages below. A second call then stops
  // at the check, and a late updateTime finds no building; a new one must be set before
  // beginCooling works again.
  const Ref<buildingEntity> entity = std::exchange(buildEntity, nullptr);
  if (!entity) return;
  const int index = entity->getBuildIndex();
  if (doing_ == "demolishing") {
    // With no cell left, the view is told to remove the building; otherwise only its badge has to
    // go. A refund isn't shown in either case.
    if (!entity->getBuildCell())
      return VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD", {{"index", index}});
    VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_TOP_TIP", {{"buildIndex", index}});
  } else if (returned && (doing_ != "working" || entity->getBuildBid() != BUILDID::HOSTPITAL)) {
    VornDSendMessage("MESSAGE_MAINCITYVIEW_ADD_HARVEST_FLOATING", {{"index", index},
                                                                   {"buildEntity", entity},
                                                                   {"isResReturnBack", true},
                                                                   {"returned", *returned}});
  }
}
