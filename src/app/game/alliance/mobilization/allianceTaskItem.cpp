/*
 * Shows one mobilization task as a card in one of three forms: the player's own task, a deleted
 * task that waits for its replacement, or a task on offer. A call of init stops the old timer,
 * resets the nodes the forms share, and then picks the form from the entry's type and deltime, so
 * a reused card can pass from any form to another. The own and the deleted form can start a timer
 * that rewrites the time left, while an offer shows a fixed duration. Taps open the detail panel
 * or send requests to playerMobilizationCtrl.
 */
#include "app/game/alliance/mobilization/allianceTaskItem.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(allianceTaskItem, .isPart = true);

using namespace gMobilizationTaskStatus;

namespace {

constexpr Color kNoTask{225, 65, 25}, kGood{35, 255, 15}, kOver{208, 46, 28},
    kPoints{255, 226, 122};
constexpr double kFullRing = 1800;  // seconds until a deleted task is replaced
// The same span as kFullRing in another unit: 30 minutes are 1800 seconds. The ring uses one and
// the question before a deletion the other, so they have to change together.
constexpr double kMinutesToReplace = 30;

}  // namespace

void allianceTaskItem::ctor(const Args&) {
  Image& place = node().at<Image>("barNewQuest");
  // The ring borrows the picture, width and position of the image placed in the layout, which is
  // then hidden. The scale is skipped for a ring without width, which would otherwise divide by
  // zero.
  ring_ = make<ProgressTimer>(place.frameName());
  if (ring_->width() > 0) ring_->setScale(place.width() / ring_->width());
  ring_->setPosition(place.position());
  ring_->setReversed(true);
  ring_->setPercentage(100);
  place.parent()->addChild(ring_, 1);
  place.setVisible(false);

  bindClick(*accept_, [this] { getQuest(); });
  accept_->setTitle(i18n("common_text_3093"));
  bindCellTap(node().at("btn"), [this] { onClick_btn(); });
  // Reacts at the end of a touch, and only if it still counts as a tap, so a drag that begins on
  // the button deletes nothing.
  delete_->onTouch([this](const Touch& touch) {
    if (touch.phase == TouchPhase::Ended && touch.isTap()) onClick_button_delete();
  });
}

void allianceTaskItem::init(const TaskEntry& entry) {
  // Must come first: an offer starts no timer of its own, so the timer of the card's previous task
  // would go on and write into the new form.
  endTime();
  itemData = entry;
  hideCommon();
  const MobilizationTask mission = entry.mission();
  if (entry.taskType() == gMobilizationTaskType::USER) return showOwn(mission);
  // Tested after the own type, so deltime has no influence on how the player's own task looks.
  if (mission.deltime() > 0) return showDeleted(mission);
  showOffer(mission);
}

void allianceTaskItem::hideCommon() {
  // A reused card may still carry the loading sign that getQuest put on the button.
  VornDCloseLoading(accept_.get());
  // Hides what only some of the forms use; the show methods then turn on what they need. A node
  // added for one form belongs in this list too, or it stays visible when the card is reused. The
  // title is absent because all three forms set it.
  VornDSetNodeArrayVisible({&*stateGround_, &*state_, &*tip_, &*score_, &*ownGround_, &*waiting_,
                            &*tipGround_, &*left_, &*right_, &*delete_, ring_.get(), &*time_},
                           false);
  VornDSetNodeArrayVisible({&*icon_, &*iconGround_}, true);
  const bool isOwn = itemData.taskType() == gMobilizationTaskType::USER;
  accept_->setVisible(!isOwn);
  // Undoes showOffer, which switches the button's touch off when no accepts are left.
  accept_->setTouchEnabled(true);
  ground_->setFrame(isOwn ? "frame_alliance_mobilization_base_01.png"
                          : "frame_alliance_mobilization_base_02.png");
  setGray(false);
}

// Also sets the colour of the points, which showScore leaves alone. hideCommon calls this with
// false, so the grey of a timed-out task does not pass to the next one.
void allianceTaskItem::setGray(bool isGray) {
  VornDSetArrayGray({&*left_, &*right_, &*ownGround_, &*iconGround_, &*icon_, &*ground_}, isGray);
  score_->setTextColor(isGray ? Color{193, 193, 193} : kPoints);
}

void allianceTaskItem::showScore(double point) {
  score_->setVisible(true);
  score_->setText(taskScoreText(point));
}

void allianceTaskItem::showState(const std::string& text, Color color) {
  VornDSetNodeArrayVisible({&*state_, &*stateGround_, &*ownGround_}, true);
  state_->setText(text);
  state_->setTextColor(color);
}

void allianceTaskItem::showOwn(const MobilizationTask& mission) {
  VornDAutoFitLabel(*title_)->setAutoFitString(i18n("common_text_3563"));
  VornDSetNodeArrayVisible({&*left_, &*right_}, true);
  const int status = mission.taskstatus();
  if (status == TASK_STATUS_TASK_NIL) {
    VornDSetNodeArrayVisible({&*tip_, &*tipGround_}, true);
    tip_->setText(i18n("common_text_3625"));
    tip_->setTextColor(kNoTask);
    icon_->setFrame("icon_saleRoom_symbol.png");
    return;
  }
  // With any other status the card keeps its title and side pieces but gets no points, state or
  // timer.
  if (status != TASK_STATUS_DOING && status != TASK_STATUS_TIME_OUT &&
      status != TASK_STATUS_COMPLETE)
    return;
  showScore(mission.point());
  updateIcon(mission.tasktypeid());
  if (status == TASK_STATUS_TIME_OUT) {
    showState(i18n("common_text_3627"), kOver);
    setGray(true);
  } else if (status == TASK_STATUS_COMPLETE) {
    showState(i18n("common_text_3636"), kGood);
  } else {
    // Written here as well as in updateTime, so the text is right before the timer first runs.
    showState(taskTimeLeft(mission.endtime()), kGood);
    beginTime();
  }
}

void allianceTaskItem::showDeleted(const MobilizationTask& mission) {
  accept_->setVisible(false);
  iconGround_->setVisible(false);
  icon_->setFrame("huodong_wenhao.png");
  VornDSetNodeArrayVisible({&*waiting_, &*tip_, &*tipGround_, ring_.get()}, true);
  showScore(0);
  VornDAutoFitLabel(*title_)->setAutoFitString(i18n("common_text_3564"));
  tip_->setTextColor(kGood);
  // Set before updateTime, which returns without touching the tip or the ring once no time
  // remains.
  tip_->setText(taskTimeLeft(mission.generatetime()));
  updateTime();
  beginTime();
}

void allianceTaskItem::showOffer(const MobilizationTask& mission) {
  // Without accepts left the button stays visible but takes no touch.
  accept_->setTouchEnabled(acceptsLeft() != 0);
  tipGround_->setVisible(true);
  showScore(mission.point());
  VornDAutoFitLabel(*title_)->setAutoFitString(taskDescription(mission.tasktypeid()));
  updateIcon(mission.tasktypeid());
  time_->setVisible(true);
  time_->setText(VornDConvertSecondToString(mission.lasttime()));
  delete_->setVisible(
      module<permissionCtrl>().hasPlayerPermission(gAPermission::ALLIANCE_MOLIBITION_QUEST));
}

void allianceTaskItem::updateIcon(int tasktypeid) {
  // A kind without an icon leaves the picture that the card had before.
  if (auto icon = mobilizationltCtrl::getTaskIcon(tasktypeid)) icon_->setFrame(*icon);
}

// ---- the countdown

void allianceTaskItem::beginTime() {
  endTime();
  timeHandler = VorndCreateTimer(this, [this](double) { updateTime(); });
}

void allianceTaskItem::endTime() {
  // The id is set to 0 as the timer is removed, so calling this twice, or without a timer, does
  // nothing.
  if (timeHandler) VornDManagerRemoveTimer(this, std::exchange(timeHandler, 0));
}

void allianceTaskItem::updateTime() {
  const MobilizationTask mission = itemData.mission();
  // The own form has just the state line to rewrite; the tip and the ring below belong to the
  // deleted form.
  if (itemData.taskType() == gMobilizationTaskType::USER)
    return state_->setText(taskTimeLeft(mission.endtime()));
  const double left = mission.generatetime() ? mission.generatetime()->getRemainTime() : 0;
  if (left <= 0) return;
  tip_->setText(VornDConvertSecondToString(left));
  // With 900 of the 1800 seconds left the ring stands at 50 percent, and it shrinks towards 0.
  ring_->setPercentage(left / kFullRing * 100);
}

// ---- taps

void allianceTaskItem::getQuest() {
  if (isSecondTap()) return;  // another task may have replaced the accepted one
  const MobilizationTask mission = itemData.mission();
  if (mission.deltime() <= 0) showTaskLoading(*accept_);
  module<playerMobilizationCtrl>().reqMissionAccept(mission.index());
}

void allianceTaskItem::onClick_btn() { openTaskDetail(itemData); }

void allianceTaskItem::onClick_button_delete() {
  // The kind is noted when the question opens and compared on yes with what the task then reports;
  // a difference drops the request.
  VornDShowMsgBox(i18n("common_text_3562", {{"time", kMinutesToReplace}}), i18n("common_text_204"),
                  i18n("common_text_185"),
                  onYes([task = itemData.mission(), kind = itemData.mission().tasktypeid()] {
                    // The player may have accepted the task just before, so that another task is in
                    // its place.
                    if (task.tasktypeid() != kind) return;
                    VornDCreatrNewLoading();
                    module<playerMobilizationCtrl>().reqMissionDelete(task.index(), kind);
                  }));
}
