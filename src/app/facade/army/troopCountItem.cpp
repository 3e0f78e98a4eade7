#include "app/facade/army/troopCountItem.h"

#include "app/common/nodes/labels/labelFit.h"
#include "app/common/strings/numberText.h"
#include "app/state/city/armyDesRead.h"
#include "engine/layout/layout.h"
#include "engine/text/textFit.h"

VIEW_CLASS(troopCountItem);
VIEW_OPERATION(troopCountItem, initData);
VIEW_SAMPLE(troopCountItem, [] { return Args{405}; });

namespace {

constexpr double kTextWidth = 104, kNameHeight = 40;

}  // namespace

Ref<Node> troopCountItem::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("troopCountItem");
}

void troopCountItem::ctor(const Args& params) {
  if (params[0].isNumber()) initData(params[0]);
}

void troopCountItem::initData(const Value& troopId) {
  picture_->setFrame(armyDesRead::getIcon(troopId));
  name_->setText(armyDesRead::getName(troopId));
  fitText(*name_, {kTextWidth, kNameHeight});
  num_->setText("");
}

void troopCountItem::setNum(const Value& count) {
  num_->setText(count == -1 ? "???" : thousandsText(count));
  VornDAutoScaleLabel(num_.get(), kTextWidth);
}

void troopCountItem::setTextColors(Color name, Color num) {
  name_->setTextColor(name);
  num_->setTextColor(num);
  num_->clearEffects();  // the outline is made for light letters
}
