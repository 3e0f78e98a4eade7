// Promotes a number of soldiers or traps of one kind. Shows them next to what they become, and the
// cost.
#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgNotice.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/commonSlider.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/armyDef.h"
#include "app/game/army/troops/promotionCosts.h"
#include "app/game/army/troops/soldierPromotionInfo.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyltCtrl.h"

// Lets the player choose a count on the slider and sends the promotion in one of three modes. A
// change of the slider, the resources or the bonuses leads to `computing`, which updates the
// costs, the time and the gold that the buttons then use. `tableCurSoldier` carries the count and
// is shared with the screen that opened this one. After the reply to an immediate promotion the
// panel either refreshes or, when no soldiers are left, closes. A timer notices other changes of
// the number at home.
class soldiersPromotion : public touchBaseView {
 public:
  // `data`: the kind, its army type, two kinds that it may become, and the CurSoldier of the screen
  // that opened this one. The CurSoldier's count follows the slider here.
  void initData(const Args& data) override {
    armyId_ = data[0].integer();
    tableCurSoldier = data[4].table();
    const armyLogic::PromotionTargets targets{data[2].integer(), data[3].integer()};
    // A target of 0 means that there is none for this army type, and `promotionId_` then keeps its
    // value.
    if (int target = targets.of(data[1])) promotionId_ = target;
    refresh();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_RESOURCE_UPDATE", [this](const Table&) { computing(); });
    followBonuses(*this, [this] { computing(); });
    VornDAddMessage(this, "MESSAGE_ARMY_TRAIN_IMM_BACK", [this](const Table&) {
      // The loading sign goes first, so that it is gone whether the panel closes or refreshes.
      VornDCloseLoading(btnNow_.get());
      if (have(armyId_) <= 0) return closePanel();
      refresh();
    });
  }

 protected:
  void ctor(const Args&) override {
    left_ = extendedChild<soldierPromotionInfo>(*this, "CCS_soldierPromotionInfo_left");
    right_ = extendedChild<soldierPromotionInfo>(*this, "CCS_soldierPromotionInfo_right");
    // `adaptLayout` runs again on each refresh and calculates from these first values. Taking the
    // current ones instead would add up the shifts.
    blocksY_ = left_->node().y();
    touchHeight_ = touch_->height();
    slider_ = extendedChild<commonSlider>(*this, "CCS_commonSlider_promotion");
    slider_->setSliderCallBack([this](double count) {
      tableCurSoldier.armyCount(count);
      computing();
    });
    costs_.create(node().at("Node_bottom"));
    if (gzym()) costs_.setColors({190, 20, 0}, {60, 20, 0});
    for (const char* above : {"FLIP_sprite_arr", "imgPromotionBg", "textSoldierPromotion"})
      node().at(above).setZ(10);
    bindBtnClose();
    bindClick(*btnPromotion_, [this] { promote(); });
    bindClick(*btnNow_, [this] { promoteNow(); });
    node().every(1, [this](double) { followCount(); });
  }

 private:
  // Reads the current number each time. `have_` is the number at the last setup of the slider, and
  // the difference between the two tells `followCount` that something changed.
  static double have(int armyId) {
    return module<armyCtrl>().getArmyCount(armyId, gArmyOpType::normal);
  }
  bool isPromotion() const { return tableCurSoldier.type() == TRAIN_TYPE::PROMOTION; }

  // Both blocks are filled before the layout is adapted, because the larger height and the larger
  // `subTop` of the two decide it. This keeps the blocks level with each other.
  void refresh() {
    const auto left = left_->initData(armyId_), right = right_->initData(promotionId_);
    initSlier();
    adaptLayout(std::max(left.attributes, right.attributes), std::max(left.subTop, right.subTop));
  }

  // Adapts the layout to the height of the two blocks, which depends on their attributes.
  void adaptLayout(double height, double subTop) {
    // For example, a height of 300 with a base height of 260 and a `subTop` of 20 gives 60: the
    // blocks go down by 20, the touch area grows by 60, and `all_` goes down by 30.
    const double more = height - left_->getBaseAttrHeight() + subTop;
    for (const auto& block : {left_, right_}) block->node().setY(blocksY_ - subTop);
    node().at("nodeInfo").setY(more);
    touch_->setSize(touch_->width(), touchHeight_ + more);
    // Moves `all_` only by the difference, because fitting the screen may have moved it, too.
    const double down = more / 2;
    // `std::exchange` returns the previous shift and stores the new one. When the shift goes from
    // 30 to 20, the node moves by 30 - 20, which is 10 up.
    all_->setY(all_->y() + std::exchange(lowered_, down) - down);
    node().at("Panel_2").setSize(574, 400 + subTop);
    node().at("FLIP_sprite_arr").setY(710 - subTop / 2);
  }

  // Updates the slider when the number of soldiers or traps at home changes.
  void followCount() {
    // While the count is too low, the slider is left alone. `have_` stays old in that case, so a
    // later tick still finds the difference and catches up.
    if (have_ != have(armyId_) && !slider_->isTooLow()) initSlier();
  }

  void initSlier() {
    // Recording the number here is what stops `followCount` from setting up the slider again each
    // second.
    have_ = have(armyId_);
    // Neither the limit for one promotion nor the number at home may be exceeded: a limit of 500
    // with 320 at home gives 320.
    const double most = std::min(armyLogic::getPromotionCount(), have_);
    slider_->initData({.maxValue = isPromotion() ? most : 0,
                       .minValue = 1,
                       .curValue = std::max(most, tableCurSoldier.armyCount()),
                       .editBoxData = {.color = gzym() ? Color{255, 234, 0} : Color{175, 175, 175}},
                       .keepsChoice = true});
  }

  void computing() {
    // The count has to be stored before the costs are shown, because `showPromotionCosts` gets it
    // through `tableCurSoldier`.
    tableCurSoldier.armyCount(
        slider_->getSliderCurValue());  // the screen that opened this one uses the count, too
    const auto [seconds, gold] = showPromotionCosts(costs_, tableCurSoldier, promotionId_, armyId_);
    costs_.alignAround(slider_->node().y() + 55);
    trainGold_ = gold;
    time_->setText(VornDConvertSecondToString(seconds));
    gold_->setText(thousandsText(gold));
    constexpr double kMiddle = 106;
    for (const NodeArray& row : {NodeArray{&node().at("Image_hourglass"), time_.get()},
                                 NodeArray{&node().at("common_jinbi_11"), gold_.get()}})
      VornDAlignNodeArrayOnCenterX(kMiddle, row, VornDFIsRA(), {5});
  }

  // Tells the player when none are left and returns true, so that the caller stops.
  bool hasNone() {
    if (have(tableCurSoldier.armyId()) > 0) return false;
    msgNotice::notice(i18n("soldier_text_2"));
    return true;
  }

  // Calculates again before deciding, so that the checks fit the count on the slider. Missing
  // elite points end the order before resources are looked at. With enough resources the order is
  // normal; otherwise gold replaces what is missing, after the player has been asked.
  void promote() {
    if (hasNone() || slider_->isTooLow()) return;
    computing();
    if (!btnPromotion_->isBright()) return void(VornDShowMsgTip(i18n("common_text_3232")));
    if (tableCurSoldier.needElite()) return tellElitePointsShort();
    if (!tableCurSoldier.needRes()) return send(OPERATE_MODE::NORMAL);
    // During the guide the order goes out without the question about buying resources.
    if (VornDIsGameGuide()) return send(OPERATE_MODE::GOLD_REPLACE);
    buyMissingResources(costs_,
                        isPromotion() ? RESBUYVIEW_TYPE::TRAIN_ARMY : RESBUYVIEW_TYPE::TRAIN_TRAP,
                        *slider_, own([this] { send(OPERATE_MODE::GOLD_REPLACE); }));
  }

  void promoteNow() {
    if (hasNone() || slider_->isTooLow()) return;
    computing();
    // The price is passed as a function, not as a number, so that a later call gets the value of
    // the latest `computing`.
    promoteAtOnce(*this, *btnNow_, own([this] { return trainGold_; }),
                  [this] { send(OPERATE_MODE::IMMEDIATELY); });
  }

  // Reads the slider at the moment of sending, so an order confirmed in a dialog uses the count
  // that is shown by then.
  void send(int mode) {
    sendPromotion(*this, promotionId_, slider_->getSliderCurValue(), mode, armyId_);
  }

  int armyId_ = 0, promotionId_ = 0;
  CurSoldier tableCurSoldier = noSoldier();
  double trainGold_ = 0, have_ = 0;
  // Place of the blocks and height of the touch area in the layout.
  double blocksY_ = 0, touchHeight_ = 0;
  // How far `adaptLayout` has lowered `all_` so far.
  double lowered_ = 0;
  costRow costs_;
  Handle<soldierPromotionInfo> left_ = {}, right_ = {};
  Handle<commonSlider> slider_ = {};
  Child<Node> all_{this, "Center_Node_all"}, touch_{this, "Size_panelTouch"};
  Child<Button> btnPromotion_{this, "btnPromotion"}, btnNow_{this, "btnNowPromotion"};
  Child<Text> time_{this, "textTime"}, gold_{this, "textGoldNow"};
};

VIEW_CLASS(soldiersPromotion);

namespace {
// Builds the same five values that a training screen passes. The type must be set, since
// `isPromotion` reads it and the slider's maximum would otherwise be 0.
Args promotionOf(int armyId) {
  CurSoldier current = noSoldier();
  current.bid(armyDesRead::getBuildID(armyId));
  current.type(TRAIN_TYPE::PROMOTION);
  current.armyData(Table{{"armyid", armyId}});
  current.armyCount(armyLogic::getPromotionCount());
  const auto targets = armyLogic::getPromotionTargets(armyId);
  return {armyId, armyltCtrl::getArmyTypr(armyId).value_or(0), targets.first, targets.second,
          current};
}
}  // namespace
VIEW_SAMPLE(soldiersPromotion, [] { return promotionOf(402); });
VIEW_PHASE(soldiersPromotion, trap, [] { return promotionOf(801); });
