/*
 * Fills one row at an alliance mine and carries out its taps: joining the work or calling a march
 * back. The row's frame comes from memberSlotSingle, whose hooks are overridden here. Nearly all
 * of them turn on isBuilding(), because members first build the mine and later dig in it, with
 * other texts, checks and march types.
 */
#include "app/game/alliance/allianceSites/allianceBuildInfoSingle.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/secondTap.h"
#include "engine/widgets/button.h"

VIEW_CLASS(allianceBuildInfoSingle, .isPart = true);

void allianceBuildInfoSingle::initCfg() {
  look_ = {.lockPicture = "common_build_block.png",
           .lockSize = {62, 72},
           .openPicture = "common_plus.png",
           .openSize = {39, 42},
           .headSize = 90};
}

void allianceBuildInfoSingle::ctor(const Args& params) {
  memberSlotSingle::ctor(params);
  bindCellTap(node().at("Button_repatriate"), own([this] {
                if (!isSecondTap()) recall();  // the first tap may have moved another row here
              }));
}

void allianceBuildInfoSingle::showMember() {
  // The label is fetched with an empty "cur", and the number is appended to it.
  showText("Text_troops", i18n("common_text_297", {{"cur", ""}}) + thousandsText(soldiers()));
  showText("Text_state", i18n(isBuilding() ? "common_text_043" : "common_text_830"));
}

void allianceBuildInfoSingle::fillTroops(commonTroopsPanel& troops, TroopsData data) {
  data.width(600);
  troops.initData(data);
  // Puts the troops above the captain's area by half the member margin.
  troops.node().setPosition(20, captainArea() + look_.memberMargin / 2);
}

// The button for calling back appears only while the row is launched and only in the captain's
// row.
void allianceBuildInfoSingle::setState(bool isLaunched) {
  memberSlotSingle::setState(isLaunched);
  node().at("Node_repatriate").setVisible(isLaunched && isCaptain_);
}

void allianceBuildInfoSingle::turnArrow() {
  arrow_->setRotation(isLaunched_ ? VornDFPosX(90, 0) : 0);
}

std::string allianceBuildInfoSingle::openText() const {
  return isBuilding() ? i18n("common_text_2138", {{"build", site_.name}})
                      : i18n("common_text_2143");
}

// Goes through the checks in order and stops at the first that fails, so dispatch is reached only
// when all have passed.
void allianceBuildInfoSingle::join() {
  // A building site with no room left ignores the tap without a tip. An unset maxCount_ does not
  // stop the player.
  if (isBuilding() && maxCount_ && *maxCount_ <= 0) return;
  const int needed = allianceBuild::castleLvToDig(site_.bid);
  // The castle level matters only for digging. If 10 is needed, 9 is refused and 10 passes.
  if (!isBuilding() && gGetCastleLv() < needed) {
    VornDShowMsgTip(i18n("common_text_2225", {{"lv", needed}, {"build", site_.name}}), {}, &node());
    return;
  }
  // Allows one march per player at a mine, whether building or digging.
  if (module<kingdomMapCtrl>().hasQueue2AllianceBuild(site_.iid)) {
    VornDShowMsgTip(i18n("common_text_2223"), {}, &node());
    return;
  }
  if (!VornDEnoughTroops()) return;
  // Room is limited only while building, so a digging march is sent without a maximum.
  dispatch(isBuilding() ? worldMapDefine::worldMapTipButtonType_jianzao
                        : worldMapDefine::worldMapTipButtonType_caiji,
           gMapObjTypeDef::mapObjTypeSuperResource, isBuilding() ? maxCount_ : std::nullopt,
           Table{{"resourceType", allianceBuild::resourceOf(site_.bid)}});
}

void allianceBuildInfoSingle::recall() {
  // The id is read at the moment of the tap, so it belongs to the member now in this row.
  module<kingdomMapCtrl>().reqBackQueueById(tableMemberData_["queueId"]);
}
