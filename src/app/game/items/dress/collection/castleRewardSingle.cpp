#include "app/game/items/dress/collection/castleRewardSingle.h"

#include "app/common/dialogs/tipPlacement.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/facade/items/commonItemTips.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/overall/publicRead.h"

VIEW_CLASS(castleRewardSingle, .isPart = true);

namespace {

constexpr double kPressedZoom = 1.4;

}  // namespace

void castleRewardSingle::ctor(const Args&) {
  worth_ = VornDShowNumForItem(*frame_);
  bindCellTap(*receive_, own([this] { module<dressCtrl>().receiveAward(num_); }));
  frame_->setSwallowsTouches(false);
  frame_->onTouch([this](const Touch& touch) { showTip(touch); });
}

void castleRewardSingle::initData(int index, const Table& tier, int permanentCount,
                                  const Table& claimedTiers) {
  num_ = tier["num"].integer();
  node().at("Image_stripe").setVisible(index % 2 == 1);
  setChildText(node(), "Text_need", i18n("dressup_text_28", {{"num", num_}}));
  showReward(tier["rewards"][1], tier["rewards"][2]);
  const bool isReached = permanentCount >= num_;
  state_ = !isReached ? Locked : claimedTiers.byId(num_).isNothing() ? Receivable : Received;
  showState();
}

void castleRewardSingle::showReward(ItemId itemId, const Value& count) {
  itemId_ = itemId;
  icon_->setFrame(itemDesRead::getIcon(itemId));
  frame_->setFrame(publicRead::getBg(itemId));
  worth_->call("initWithData", {Table{{"iid", itemId}}});
  setChildText(node(), "Text_count", thousandsText(count));
}

void castleRewardSingle::showState() {
  const bool isReceived = state_ == Received;
  receive_->setVisible(!isReceived);
  receive_->setEnabled(state_ == Receivable);
  receive_->setTitle(i18n(state_ == Locked ? "common_text_2139" : "common_text_1146"));
  received_->setVisible(isReceived);
  received_->setText(i18n("common_text_1892"));
  if (!gzym()) received_->setTextColor({170, 170, 170});
  if (Node* picture = node().find("Image_received")) picture->setVisible(isReceived);
  node().at("Sprite_have").setVisible(isReceived);
  VornDSetNodeGray(icon_.get(), isReceived, true);
}

void castleRewardSingle::showTip(const Touch& touch) {
  if (touch.phase == TouchPhase::Began) {
    VornDPlaySound();
    Handle<commonItemTips> tip = createView<commonItemTips>();
    tip->initData({itemId_});
    VornDFAutoAlignCommonItemTipsEx(&node(), *frame_, *tip, {}, kPressedZoom);
    tip_ = tip.node().get();
  } else if (touch.phase != TouchPhase::Moved && tip_) {
    tip_->removeFromParent();
    tip_ = {};
  }
}
