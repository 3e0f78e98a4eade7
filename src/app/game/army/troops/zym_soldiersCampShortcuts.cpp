// The training screen's shortcuts to promotion.
#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/msgNotice.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/game/army/troops/zym_soldiersCampView.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/zym_cityCtrl.h"

namespace {

// With the two buttons of initArmyButtonState, the column's background becomes 75 * 2 + 25 = 175
// high.
constexpr double kStep = 75, kPadding = 25;
constexpr double kFortressColumnY = -40;

// Each question has a key of its own, so turning one off leaves the other one on.
std::string_view reminderKey(bool isPromotion) {
  return isPromotion ? "SoldiersCampView:goPromotionHandle~integer"
                     : "SoldiersCampView:toPromotionAddSpeed~integer";
}

// The panels go first and the guide starts after that. Callers must have read all they need from
// the screen by then and do nothing with it afterwards.
void jumpTo(int errand, const Table& parameters) {
  VornDRemoveAllPanelFromManager();
  mildGuideManager::starMildByNewPlayerQuestID(errand, parameters);
}

// Assumes that countAtHome() has found nobody. The count of all includes the wounded, so anything
// above the wounded is soldiers who are away: with 50 in all and 20 wounded, the player is told to
// recall them. With 20 in all and 20 wounded, the advice is to heal them.
const char* whyNoneAtHome(int armyId) {
  const armyCtrl& army = module<armyCtrl>();
  const double wounded = army.getArmyCount(armyId, gArmyOpType::wounded);
  if (army.getArmyCount(armyId, gArmyOpType::all) > wounded) return "train_promote_recall";
  if (wounded > 0) return "train_promote_heal";
  // Soldiers who are being healed aren't included in the counts above.
  const auto healing = module<queueCtrl>().queryQueue(gQueueTypeDef::hostpital_queue);
  // Without a healing queue the test is false, and the answer is that there are no such soldiers.
  const bool isHealed = healing && healing->data()["army"].table().byId(armyId).num() > 0;
  return isHealed ? "common_text_768" : "train_promote_prompt02";
}

}  // namespace

void zym_soldiersCampView::bindShortcuts() {
  bindClick(*promotion_, [this] { btnPromotionClickCallBack(); });
  bindClick(promotionTip_->at("Image_promotion"), [this] { onToPromotionIndex(); });
  bindClick(node().at("Button_unLock"), [this] { onUnLockClick(); });
}

// ---- the column of buttons

void zym_soldiersCampView::initArmyButtonState() {
  Node* shown[] = {&node().at("Button_info"), promotion_.get()};
  node().at("Button_special").setVisible(false);
  // The column has to be moved before its y is read below, because the buttons are placed relative
  // to it.
  if (tableCurSoldier.bid() == ZYM_BUILDID::FORTRESS) columnBg_->setY(kFortressColumnY);
  columnBg_->setSize(columnBg_->width(), kStep * double(std::size(shown)) + kPadding);
  // The buttons follow the order of the array, each 75 below the one before. With the fortress's y
  // of -40 the start is -15, so the buttons land at -90 and -165.
  double y = columnBg_->y() + kPadding;
  for (Node* button : shown) {
    button->setVisible(true);
    button->setY(y -= kStep);
  }
  // Greys the button out but leaves it in view. btnPromotionClickCallBack repeats both tests and
  // tells the player which one failed.
  const bool canPromote = countAtHome() > 0 && armyLogic::isCanPromotion(armyId());
  promotion_->setBright(canPromote);
  VornDSetNodeGray(&promotion_->at("Image_promotion"), !canPromote);
}

// The first check that fails decides what the player sees: no drill ground, a drill ground under
// work, a kind that can't be promoted, or nobody at home. Only after these does it choose between
// speeding up the running work and going to the promotion.
void zym_soldiersCampView::btnPromotionClickCallBack() {
  const int drillGround = ZYM_BUILDID::DRILL_GROUDS;
  const auto building = module<zym_cityCtrl>().getBuildDataByBuildId(drillGround);
  if (!building)
    return void(
        VornDShowMsgTip(i18n("quest_unlockland_49", {{"name", gGetBuildName(drillGround)}})));
  const int state = building->state();
  if (state == ZYM_BUILD_STATE::BUILDING || state == ZYM_BUILD_STATE::UPGRADEING ||
      state == ZYM_BUILD_STATE::DEMOLISHING)
    return msgNotice::notice(i18n("common_text_1132"));
  if (!armyLogic::isCanPromotion(armyId()))
    return void(VornDShowMsgTip(i18n("train_promote_prompt01")));
  if (countAtHome() <= 0) return void(VornDShowMsgTip(i18n(whyNoneAtHome(armyId()))));
  const auto qtype = buildDescribeRead::getQueueType(drillGround);
  // A building without a queue type, or without a queue, counts as not busy.
  const auto queue = qtype ? module<queueCtrl>().queryQueue(*qtype) : std::nullopt;
  const bool isBusy = queue && queue->getRemainTime() > 0;
  if (isBusy || !tableCurSoldier.armyData().iscantrain()) return promotionAddSpeedHandle();
  goPromotionHandle(armyId());
}

// The callback captures nothing of the screen, as jumpTo removes the panels while it runs.
void zym_soldiersCampView::promotionAddSpeedHandle() {
  askOnceADay(false, "train_promote_speed_up", [] {
    jumpTo(gNewPLayerTaskType::TRAIN_SOLDIERS,
           {{"bid", ZYM_BUILDID::DRILL_GROUDS}, {"speedUp", true}});
  });
}

// The kind is captured by value, since the answer may come long after this call has returned.
void zym_soldiersCampView::goPromotionHandle(int armyId) {
  askOnceADay(true, "train_promote_notice", [armyId] {
    jumpTo(gNewPLayerTaskType::GOTO_PROMOTION_ARMY, {{"armyId", armyId}});
  });
}

// Asks the player before `jump` runs. The player can turn the question off until the server's next
// day.
void zym_soldiersCampView::askOnceADay(bool isPromotion, const char* question, Fn<void()> jump) {
  // With the question turned off, the jump happens at once and no box is made.
  if (isNoMoreTipToday(isPromotion)) return jump();
  // The answer comes later, when the screen may already be gone. The weak reference then turns the
  // answer into nothing.
  const auto answered = [screen = Weak<View>(this), isPromotion, jump](int answer,
                                                                       commonPromptBox& box) {
    if (!screen || answer != MSGBOX_CALLBACK_YES) return;
    // The tick counts only together with a yes; a no leaves the question on. It is read before the
    // jump, which removes the panels.
    if (box.getIsNoMoreTipOptionChecked()) setNoMoreTipConfig(isPromotion);
    jump();
  };
  auto box = VornDShowMsgBox(i18n(question), i18n("common_text_204"), i18n("common_text_185"),
                             answered, {.isShowNoMoreTip = true, .isRichText = true});
  box->setNoMoreTipText(i18n("common_text_4452"));
}

// A stored time of 0 means that the question was never turned off. Turned off at 23:50 by the
// server's clock, it is back ten minutes later, because the day is compared and not the hours
// passed.
bool zym_soldiersCampView::isNoMoreTipToday(bool isPromotion) {
  const double time = VornDConfigGet(reminderKey(isPromotion), {.byUID = true}).num();
  return time != 0 && serviceFunctions::isSameDayByServerTimeZone(time);
}

// Stores the moment rather than a flag, so the setting runs out by itself. Key and byUID must
// match those in isNoMoreTipToday, or the time won't be found again.
void zym_soldiersCampView::setNoMoreTipConfig(bool isPromotion) {
  VornDConfigSet(reminderKey(isPromotion), serviceFunctions::systemTime(), {.byUID = true});
}

// ---- the tip: a lower kind could be promoted, too

void zym_soldiersCampView::initPromotionButton() {
  // Starts hidden, because the loop can end without a find. The search stops at the chosen kind,
  // so only kinds listed before it are offered, and the first that can be promoted wins.
  promotionTip_->setVisible(false);
  for (const TrainKind& kind : tableSoldierList.list) {
    if (kind.armyid() == armyId()) return;
    if (!soldiersTrainScrollSingle::canPromotion(kind.armyid())) continue;
    // The tag carries the kind to onToPromotionIndex, so it must be set whenever the tip is shown.
    promotionTip_->at("Image_promotion").setTag(kind.armyid());
    promotionTip_->setVisible(true);
    return setChildText(
        *promotionTip_, "Text_promotion",
        i18n("train_promote_tips", {{"level", armyLogic::getArmyOrTrapLv(kind.armyid())}}));
  }
}

void zym_soldiersCampView::onToPromotionIndex() {
  scrollTo(placeOf(promotionTip_->at("Image_promotion").tag()) - 1);
}

// ---- a locked kind

// Leads to the upgrade that unlocks the kind.
void zym_soldiersCampView::onUnLockClick() {
  // Built before the panels are removed, since armyId() reads this screen's state.
  const Table parameters{{"bid", armyDesRead::getBuildID(armyId())},
                         {"lv", armyltCtrl::armyAttr(armyId(), ARMY_ATTR::BARRACK_LEVEL)}};
  VornDRemoveAllPanelFromManager();
  mildGuideManager::starMildByNewPlayerQuestID(gNewPLayerTaskType::BUILD_UPGRADE, parameters);
}
