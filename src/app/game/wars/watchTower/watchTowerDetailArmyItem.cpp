#include "app/game/wars/watchTower/watchTowerDetailArmyItem.h"

#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/state/city/armyDesRead.h"

VIEW_CLASS(watchTowerDetailArmyItem, .isPart = true);

void watchTowerDetailArmyItem::ctor(const Args&) {
  soldier_ = extendedChild<soldierItem>(*this, "CCS_soldierItem");
}

void watchTowerDetailArmyItem::initData(const Table& troop) {
  soldier_->initData(troop["id"]);
  setChildText(node(), "textName", armyDesRead::getName(troop["id"]));
  setChildText(node(), "textCount", troop["num"] == -1 ? "???" : thousandsText(troop["num"]));
}
