/*
 * Fills an item's picture, background and count from its id, and adds effects for its quality on
 * request. The effects are placed and scaled by the background's size.
 */
#include "app/facade/items/commonItems.h"

#include "app/common/nodes/labels/labelFit.h"
#include "app/facade/items/itemEffects.h"
#include "app/state/overall/publicRead.h"

VIEW_CLASS(commonItems);
VIEW_OPERATION(commonItems, initData);
VIEW_SAMPLE(commonItems, [] { return Args{Table{{"itemID", 200101}, {"itemCount", 24}}}; });

namespace {

void setGroup(Node* effect, int groupId) {
  // An item may have no effect, and a group of 0 means that none is wanted.
  if (!effect || !groupId) return;
  effect->setGroupID(groupId);
  effect->setGroupsChildren(true);
}

}  // namespace

void commonItems::ctor(const Args& params) {
  if (params[0].isTable()) initData(params[0].table());
}

void commonItems::initData(const Table& item) {
  icon_->showFrame(publicRead::getIcon(item["itemID"]));
  background_->showFrame(publicRead::getBg(item["itemID"]));
  Value count = item["itemCount"];
  // The node may lack a count text; the pictures are set before this, so they show regardless.
  if (!count_) return;
  count_->setText(count.isNothing() ? "" : itemCountText(count));
  // Long counts shrink to leave 12 units of the background's width free.
  VornDAutoScaleLabel(count_.get(), background_->width() - 12);
}

void commonItems::addBgEffect(ThingId itemID, int groupId) {
  Point middle{background_->width() / 2, background_->height() / 2};
  setGroup(placeItemEffect(*background_, publicRead::getQualityEf(itemID), middle), groupId);
}

void commonItems::addFrameEffect(ThingId itemID, int groupId) {
  Point middle{background_->width() / 2, background_->height() / 2};
  Node* effect = placeItemEffect(node(), publicRead::getQualityEfFrame(itemID), middle);
  // Fits the effect, whose own side is kQualityFrameSide, to the background's width.
  if (effect) effect->setScale(background_->width() / kQualityFrameSide);
  setGroup(effect, groupId);
}
