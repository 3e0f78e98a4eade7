#include "app/facade/items/rewardEventItem.h"

#include "app/common/dialogs/tipPlacement.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/facade/items/itemEffects.h"
#include "app/state/items/resDesRead.h"
#include "app/state/overall/publicRead.h"
#include "engine/layout/layout.h"
#include "engine/scene/touch.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(rewardEventItem);
VIEW_OPERATION(rewardEventItem, initData);
VIEW_OPERATION(rewardEventItem, setItemInfo);
VIEW_OPERATION(rewardEventItem, hideItemCount);
VIEW_OPERATION(rewardEventItem, hideItemBottomName);
VIEW_SAMPLE(rewardEventItem, [] { return Args{Table{{"itemID", 200101}, {"num", 24}}}; });

Ref<Node> rewardEventItem::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("rewardEventItem");
}

void rewardEventItem::ctor(const Args& params) {
  worth_ = VornDShowNumForItem(*icon_, {0, 0});
  button_->setSwallowsTouches(false);
  button_->onTouch([this](const Touch& touch) { touched(touch); });
  if (params[0].isTable()) initData(params[0].table());
}

void rewardEventItem::initData(const Table& reward, PackId packId) {
  itemId_ = reward["itemID"];
  if (!packId.isNothing()) logParam_.set("itemID", packId);
  bool isBigResource = usesBigImage_ && resDesRead::has(itemId_);
  icon_->setFrame(isBigResource ? resDesRead::getBIcon(itemId_) : publicRead::getIcon(itemId_));
  background_->setFrame(publicRead::getBg(itemId_));
  VornDShowItemeQualityEffect(itemId_, background_.get());
  worth_->call("initWithData", {reward});
  name_->setText(publicRead::getName(itemId_));

  Value count = reward["num"].isNothing() ? reward["count"] : reward["num"];
  count_->setText(count.isNothing() ? "" : itemCountText(count));
  hideItemCount(hidesCount_);
}

void rewardEventItem::setItemInfo(ThingId itemId, const Value& count) {
  initData({{"itemID", itemId}, {"num", count}});
}

void rewardEventItem::hideItemCount(bool isHidden) {
  hidesCount_ = isHidden;
  count_->setVisible(!isHidden);
  countGround_->setVisible(!isHidden && !count_->text().empty());
}

void rewardEventItem::hideItemBottomName(bool isHidden) { name_->setVisible(!isHidden); }

void rewardEventItem::setItemStyle(int style) {
  hideItemBottomName(style != Named);
  background_->setVisible(style != Bare);
}

void rewardEventItem::setDark(bool isDark) {
  icon_->setGray(isDark);
  background_->setGray(isDark);
  worth_->call("setGray", {isDark});
}

void rewardEventItem::setScroll(ScrollView* scroll) { scroll_ = scroll; }
void rewardEventItem::setParentScorll(ScrollView* scroll) { parentScroll_ = scroll; }

void rewardEventItem::touched(const Touch& touch) {
  if (touch.phase == TouchPhase::Moved && !touch.isDragged) return;
  if (touch.phase != TouchPhase::Began) hideTip();
  for (Node* scroll : {scroll_.get(), parentScroll_.get()})
    if (scroll && !VornDIsNodeVisibleOnScroll(*button_, scroll, touch)) return;
  if (touch.phase == TouchPhase::Began && !showsContent_) showTip();
  if (touch.phase == TouchPhase::Ended && touch.isTap() && showsContent_) showContent();
}

void rewardEventItem::showTip() {
  hideTip();
  Handle<basePanel> tip = VornDCreatePanel("commonItemTips");
  tip->initData({itemId_});
  tip_ = tip.node().get();
  VornDFAutoAlignCommonItemTipsEx(&node(), *button_, *tip);
}

void rewardEventItem::hideTip() {
  if (tip_) tip_->removeFromParent();
  tip_ = nullptr;
}

void rewardEventItem::showContent() {
  VornDPlaySound();
  Handle<basePanel> detail = VornDCreatePanel("itemDetailView");
  if (!logParam_.isEmpty() && detail->has("setLogParam")) detail->call("setLogParam", {logParam_});
  detail->initData({itemId_});
  detail->show();
}
