/*
 * Draws one place at a rose garden on top of memberSlotSingle and lets the player join there.
 * While the garden is being built the place shows a state text; after that it shows a counter, and
 * for a member who picks, the tab update_pick works the number out again from the start time. A
 * tap passes the checks for room, for a march of one's own, for the waiting time and for troops
 * before the march is dispatched. The box about the waiting time has a tab of its own,
 * rose_cd_time, which renews the text while box_ is on the stage.
 */
#include "app/game/alliance/allianceSites/allianceRoseGardenBuildInfoSingle.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/constantRead.h"
#include "app/state/overall/publicRead.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/text/text.h"

VIEW_CLASS(allianceRoseGardenBuildInfoSingle, .isPart = true);

namespace {

constexpr double kHour = 3600;
constexpr Color kTroopsText{40, 40, 40};

allianceRoseGardenCtrl& gardens() { return module<allianceRoseGardenCtrl>(); }

}  // namespace

void allianceRoseGardenBuildInfoSingle::initCfg() {
  look_ = {.lockPicture = "zym_common_chengjian_lock.png",
           .lockSize = {58, 58},
           .openPicture = "zym_common_cjjh.png",
           .openSize = {64, 64},
           .headSize = 72,
           .memberMargin = 20};
}

void allianceRoseGardenBuildInfoSingle::ctor(const Args& params) {
  useController = true;
  memberSlotSingle::ctor(params);
  node()
      .at<Image>("Image_rose")
      .setFrame(publicRead::getIcon(allianceRoseGardenltCtrl::getShowInfo().itemID()));
}

void allianceRoseGardenBuildInfoSingle::showMember() {
  showText("Text_troops", thousandsText(soldiers()));
  showText("Text_state", isBuilding() ? i18n("common_text_043") : "");
  counter_->setVisible(!isBuilding());
  if (isPicking()) showPicked();
  // showMember can run again for the same place, so the tab is started only if none of that name
  // is running. The number has already been drawn once above, without waiting for the tab.
  if (isPicking() && c() && !c()->hasSub("update_pick")) c()->call(tabUpdatePick(), "update_pick");
}

bool allianceRoseGardenBuildInfoSingle::isPicking() const {
  return type_ == gAWarRallyMemberType::FULL && site_.status == gAllianceBuildingStatus::COMPLETE;
}

Tab allianceRoseGardenBuildInfoSingle::tabUpdatePick() {
  return {{"s1", [this](Context&) { showPicked(); }},
          {"tick", [this](Context& c) { isPicking() ? showPicked() : c.stop(); }}};
}

void allianceRoseGardenBuildInfoSingle::showPicked() {
  const auto garden = gardens().getBuildingByIID(site_.iid);
  // If the garden can't be found, the last number stays on show.
  if (!garden) return;
  const double seconds = serviceFunctions::systemTime() - tableMemberData_["startTime"].num();
  // The reward's number is a divisor below, so it is kept at 1 or more; a missing or zero value
  // can't cause a division by zero.
  const double each = std::max(1.0, garden->property()["pickReward"][2].num());
  Text& count = node().at<Text>("Text_pick");
  // Worked out from the whole time and not added up, so missed ticks lose nothing. With a speed of
  // 2, 90 seconds and 40 for each rose, 180 / 40 = 4.5 shows as +4. A start time that still lies
  // ahead counts as 0 seconds.
  count.setText("+" + thousandsText(std::floor(tableMemberData_["buildSpeed"].num() *
                                               std::max(0.0, seconds) / each)));
  // Measured after the new text is set, because more digits make it wider: at a width of 60 the
  // rose stands 65 from the text's position, on the side that VornDFIsRA() decides.
  const double way = count.width() + 5;
  node().at("Image_rose").setX(count.x() + (VornDFIsRA() ? way : -way));
}

void allianceRoseGardenBuildInfoSingle::fillTroops(commonTroopsPanel& troops, TroopsData data) {
  troops.setParam({.picturnPath = "zym_common_zhanlidi01.png",
                   .armyNameColor = kTroopsText,
                   .armyNumColor = kTroopsText,
                   .bgOpacity = 127.5});
  data.width(557);
  troops.initData(data);
  troops.node().setPosition(40, captainArea() + 15);
}

void allianceRoseGardenBuildInfoSingle::turnArrow() {
  arrow_->setRotation(isLaunched_ ? 0 : VornDFPosX(90, 0));
}

std::string allianceRoseGardenBuildInfoSingle::openText() const {
  if (isBuilding()) return i18n("common_text_2138", {{"build", site_.name}});
  return i18n(allianceRoseGardenltCtrl::getShowInfo().act_join().value_or("RoseGarden_text_22"));
}

void allianceRoseGardenBuildInfoSingle::join() {
  // Stops a tap without a message if the garden has no room for builders. This holds only during
  // building and only if the maximum is known.
  if (isBuilding() && maxCount_ && *maxCount_ <= 0) return;
  if (module<kingdomMapCtrl>().hasQueue2RoseGarden(site_.iid)) {
    VornDShowMsgTip(i18n("common_text_2223"));
    return;
  }
  const auto garden = gardens().getBuildingByIID(site_.iid);
  if (!garden) return;
  // Read from the garden's own map data and not from site_, and used for both decisions below:
  // whether the waiting time counts and whether the soldiers are limited.
  const bool isWorking = garden->property()["buildInfo"]["mapData"]["status"] ==
                         gMapObjStateTypeDef::gMapObjStateTypeWorking;
  // coolDown() has a value only if there is time left, so testing the optional is enough. Builders
  // don't have to wait.
  if (!isWorking && coolDown()) return showCoolDown();
  if (!VornDEnoughTroops()) return;
  // Builders are limited to the soldiers the garden can still take; for pickers no number is
  // passed.
  dispatch(
      worldMapDefine::worldMapTipButtonType_jianzaohuayuan, gMapObjTypeDef::mapTypeRoseGarden,
      isWorking ? std::optional(gardens().canBuildingMarch(site_.iid).soldiers) : std::nullopt);
}

// ---- players who are new in the alliance

namespace {

double coolDownHours() { return constantRead::getValueByKey("ROSE_GARDEN_CD_TIME").num(); }

double coolDownLeft() {
  const double since =
      serviceFunctions::systemTime() - module<memberMgr>().getOwnMember().minfo().joinTime();
  // The setting is in hours, the times are in seconds. With 24 hours and a player who joined 20
  // hours ago, 86400 - 72000 leaves 14400 seconds. The result turns negative once the time is
  // over.
  return coolDownHours() * kHour - since;
}

}  // namespace

std::optional<double> allianceRoseGardenBuildInfoSingle::coolDown() const {
  const double left = coolDownLeft();
  // Players who are in an alliance for the first time don't wait at all.
  if (left <= 0 || module<memberMgr>().checkIsFirstJoinAlliance()) return {};
  return left;
}

std::string allianceRoseGardenBuildInfoSingle::coolDownText() const {
  // The box can stay open after the time has run out, so the rest is held at 0 instead of going
  // negative.
  return i18n_html("RoseGarden_text_15",
                   {{"num", coolDownHours()},
                    {"time", VornDConvertSecondToString(std::max(0.0, coolDownLeft()))}},
                   {{"time", Table{{"color", "#28BE00"}}}});
}

void allianceRoseGardenBuildInfoSingle::showCoolDown() {
  // Closing the box by its button stops the tab and drops the handle. If the box goes away by
  // other means, the tab notices it by itself.
  box_ = VornDShowMsgBox(coolDownText(), i18n("common_text_204"), "", own([this](int) {
                           if (c()) c()->stop("rose_cd_time");
                           box_ = {};
                         }),
                         {.isRichText = true});
  // Started after box_ is set, because the tab stops at its first tick if there is no box.
  if (c()) c()->call(tabRoseCdTime(), "rose_cd_time");
}

Tab allianceRoseGardenBuildInfoSingle::tabRoseCdTime() {
  return {{"s1", [](Context&) {}}, {"tick", [this](Context& c) {
                                      if (!box_ || !box_->isOnStage()) return c.stop();
                                      setChildText(box_->node(), "Text_msg", coolDownText());
                                    }}};
}
