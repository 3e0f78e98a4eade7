/*
 * Fills a small view with the picture, name and number of one kind of soldier. initData chooses
 * the kind and empties the number, so setNum has to follow it.
 */
#include "app/facade/army/troopCountItem.h"

#include "app/common/strings/numberText.h"
#include "app/state/city/armyDesRead.h"
#include "engine/layout/layout.h"

VIEW_CLASS(troopCountItem);
VIEW_OPERATION(troopCountItem, initData);
VIEW_SAMPLE(troopCountItem, [] { return Args{405}; });

Ref<Node> troopCountItem::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("troopCountItem");
}

void troopCountItem::ctor(const Args& params) {
  // Without a number as the first parameter, the view stays as its layout has it until initData is
  // called.
  if (params[0].isNumber()) initData(params[0]);
}

void troopCountItem::initData(ArmyId troopId, bool isSpecial) {
  picture_->setFrame(armyDesRead::getIcon(troopId));
  name_->setText(armyDesRead::getName(troopId, isSpecial));
  num_->setText("");
}

void troopCountItem::setNum(const Value& count) {
  // -1 stands for a number that isn't known.
  num_->setText(count == -1 ? "???" : thousandsText(count));
}

void troopCountItem::setTextColors(Color name, Color num) {
  name_->setTextColor(name);
  num_->setTextColor(num);
  num_->clearEffects();  // the outline only suits light text
}
