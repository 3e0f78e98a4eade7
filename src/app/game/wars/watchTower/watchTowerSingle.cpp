/*
 * Fills one row of the watch tower with a march: its sender, its target, its aim and one of three
 * blocks of countdowns. initData first resets what an earlier march may have changed, then fills
 * the common parts, and finally lets the form given by aimOf show its block and override some of
 * them. The tap handlers are bound once in ctor and read march_ when tapped, so they follow
 * whatever march the row shows at that moment.
 */
#include "app/game/wars/watchTower/watchTowerSingle.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/mapDef.h"
#include "app/game/wars/watchTower/marchKinds.h"
#include "app/game/wars/watchTower/watchTowerView.h"
#include "app/state/world/escortAssistCtrl.h"
#include "app/state/world/escortCtrl.h"
#include "app/state/world/escortDesRead.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(watchTowerSingle, .isPart = true);

namespace {

constexpr double kPlaceY = 18, kRallyPlaceY = 50;  // the target's position within its block
// Widths that the aim's text is fitted to. An escort's row hides the target and the arrow, so its
// text may be twice as wide.
constexpr double kAimWidth = 170, kEscortWidth = 340;

}  // namespace

void watchTowerSingle::ctor(const Args&) {
  single_ = extendedChild<watchTowerProgressBar>(*this, "CCS_watchTowerProgressBar_single");
  partyTime_ = extendedChild<watchTowerProgressBar>(*this, "CCS_watchTowerProgressBar_partyTime");
  attackTime_ = extendedChild<watchTowerProgressBar>(*this, "CCS_watchTowerProgressBar_attackTime");
  yayun_ = extendedChild<watchTowerProgressBar>(*this, "CCS_watchTowerProgressBar_yayun");
  bindCellTap(node().at("panelTouch"), [this] { singleClick(); });
  makeLink(*targetPos_, [this] {
    // The target can be empty, in which case the tap does nothing.
    const Table to = march_.getTo();
    if (!to.isEmpty()) goToPlace(to["x"], to["y"], to["kingdomId"]);
  });
  setYayunBtns();
}

void watchTowerSingle::initData(const MarchQueue::Shown& march) {
  march_ = march;
  // The order matters: defaultView clears the traces of the previous form, fillTarget sets the
  // target's text and position, and the switch below changes these again for rallies and escorts.
  defaultView();
  fillBaseInfo();
  fillTarget();
  const MarchAim aim = aimOf(march);
  const std::string car = i18n(escortDesRead::getCarName(march.getData()["cartLv"]));
  // An aim without a text leaves the label empty, which also removes the text of the march shown
  // before.
  aim_->setText(aim.text ? i18n(aim.text, {{"car", car}}) : "");
  VornDAutoScaleLabel(aim_.get(), aim.form == MarchAim::Escort ? kEscortWidth : kAimWidth);
  aim_->setTextColor(aimColor(aim.isFriendly));
  switch (aim.form) {
    case MarchAim::Single:
      nodeSingle_->setVisible(true);
      single_->initData(march.getStatusRemainTime(), march.getOrgStatusTotalTime());
      if (aim.isHelpBar) single_->setProgressBarTexture();
      break;
    case MarchAim::Rally:
      nodeParty_->setVisible(true);
      // Drops the place's name that fillTarget has just set; a rally's row shows only the
      // coordinates.
      target_->setText("");
      runPartyAttack();
      break;
    case MarchAim::Escort:
      nodeSingle_->setVisible(true);
      nodeYayun_->setVisible(true);
      nodeTarget_->setVisible(false);
      arrow_->setVisible(false);
      yayun_->initData(march.getStatusRemainTime(), march.getOrgStatusTotalTime());
      // The change counts from the layout's width, so an escort filled several times stays 140
      // narrower rather than shrinking each time.
      yayun_->setMeSize(-140, VornDFLabelR());
      single_->node().setVisible(false);
      // Makes singleClick ignore taps, so an escort's row never opens the detail view.
      opensDetail_ = false;
      break;
    case MarchAim::None:
      break;
  }
}

void watchTowerSingle::defaultView() {
  for (Node* block : {nodeSingle_.get(), nodeParty_.get(), nodeYayun_.get()})
    block->setVisible(false);
  // An escort hides this bar and setProgressBarTexture recolours it, so both are restored before
  // the next march is shown.
  single_->node().setVisible(true);
  single_->setDefaultTexture();
  nodeTarget_->setVisible(true);
  arrow_->setVisible(true);
  target_->setText("");
  opensDetail_ = true;
}

void watchTowerSingle::fillBaseInfo() {
  Node& head = node().at("imgHead");
  // If nobodysArmy supplies a head, its name and picture stand in for the sender's; otherwise both
  // come from the march's `from` record.
  if (const ArmySender army = nobodysArmy(march_); army.head) {
    name_->setText(army.name);
    head.showFrame(army.head);
  } else {
    const Table from = march_.getFrom();
    name_->setText(senderName(from));
    VornDGetHeadFromManager(&head, from["headid"], from["avatar"], false, from["uid"]);
  }
}

void watchTowerSingle::fillTarget() {
  const Table to = march_.getTo();
  // An escort hides this block again afterwards, whatever is decided here.
  nodeTarget_->setVisible(!to.isEmpty());
  if (to.isEmpty()) return;
  // A rally shown in this row before has moved the coordinates to kRallyPlaceY.
  targetPos_->setY(kPlaceY);
  showLink(*targetPos_, placeText(to["x"], to["y"]));
  if (to.has("mapType"))
    target_->setText(watchTowerView::reOutDoor(to["mapType"], to["subMapType"], to["objId"]));
}

// Shows two countdowns: to the rally's departure and to its arrival.
void watchTowerSingle::runPartyAttack() {
  if (!gzym())
    for (const auto& bar : {partyTime_, attackTime_}) bar->setMeSize(-119, VornDFLabelL());
  // Both countdowns must stop here, because setTitle and setPercent below don't stop a timer: one
  // left from an earlier march would overwrite the fixed text at its next tick.
  partyTime_->endTime();
  attackTime_->endTime();
  const std::optional<double> left = march_.getStatusRemainTime();
  const double total = march_.getOrgStatusTotalTime();
  // Without a remaining time, both bars name the tower level that is needed.
  if (!left) {
    partyTime_->tipLevelLimit();
    attackTime_->tipLevelLimit();
  } else if (march_.getStatus() == gMapMoveLineStatusType::moveLineStatusTypeRally) {
    // While the rally gathers, only its departure counts down. With 90 seconds left and a march of
    // 300, the first bar runs down from 90 and the second stays full at the fixed 300.
    partyTime_->initData(left, total);
    attackTime_->setPercent(1, 1);
    attackTime_->setTitle(VornDConvertSecondToString(march_.getTotalMoveTime()));
  } else if (march_.getStatus() == gMapMoveLineStatusType::moveLineStatusTypeMoving) {
    // The rally has left, so its first bar stays empty at zero and the second counts down to the
    // arrival.
    partyTime_->setPercent(0, 1);
    partyTime_->setTitle("00:00:00");
    attackTime_->initData(left, total);
  }
  // Overrides the height set by fillTarget, which therefore has to run first.
  targetPos_->setY(kRallyPlaceY);
}

void watchTowerSingle::singleClick() {
  if (opensDetail_ && !isSecondTap()) openPanel("watchTowerDetailView", {march_.getId()});
}

void watchTowerSingle::setYayunBtns() {
  bindCellTap(node().at("btnAgree"), [this] {
    // The limit is checked before anything is sent: at the limit the player gets a tip and no
    // request goes out.
    if (module<escortCtrl>().isReachAssistLimit())
      return void(VornDShowMsgTip(i18n("common_text_2488"), "#icon_escort_convey.png"));
    module<escortAssistCtrl>().reqAcceptAssist(march_.getFromUid());
  });
  bindCellTap(node().at("btnRefuse"), [this] {
    if (isSecondTap()) return;  // the next row has moved under the finger
    module<escortAssistCtrl>().reqRejectAssist(march_.getFromUid());
  });
}
