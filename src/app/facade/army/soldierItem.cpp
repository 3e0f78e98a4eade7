#include "app/facade/army/soldierItem.h"

#include "app/common/nodes/labels/labelFit.h"
#include "app/common/strings/numberText.h"
#include "app/state/city/armyDesRead.h"
#include "engine/layout/layout.h"

VIEW_CLASS(soldierItem);
VIEW_OPERATION(soldierItem, initData);
VIEW_SAMPLE(soldierItem, [] { return Args{405}; });

namespace {

constexpr double kTextWidth = 100;

}  // namespace

Ref<Node> soldierItem::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("soldierItem");
}

void soldierItem::ctor(const Args& params) {
  if (params[0].isNumber()) initData(params[0]);
}

void soldierItem::initData(const Value& troopId) {
  picture_->setFrame(armyDesRead::getIcon(troopId));
  name_->setText(armyDesRead::getName(troopId));
  VornDAutoScaleLabel(name_.get(), kTextWidth);
  num_->setText("");
}

void soldierItem::setNum(const Value& count) {
  num_->setText(thousandsText(count));
  VornDAutoScaleLabel(num_.get(), kTextWidth);
}

void soldierItem::setTextColors(Color name, Color num) {
  name_->setTextColor(name);
  num_->setTextColor(num);
}
