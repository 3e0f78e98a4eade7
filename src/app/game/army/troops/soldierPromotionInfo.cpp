#include "app/game/army/troops/soldierPromotionInfo.h"

#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/facade/army/soldierItem.h"
#include "app/game/army/troops/soldierAttributes.h"
#include "app/state/city/armyDesRead.h"

VIEW_CLASS(soldierPromotionInfo);

void soldierPromotionInfo::ctor(const Args &) { baseAttrHeight_ = node().at("Image_1").height(); }

soldierPromotionInfo::Heights soldierPromotionInfo::initData(int armyId) {
  const auto special = module<armyCtrl>().getArmySpecialInfo(armyId);
  const bool isTrap = serviceFunctions::isTrapID(armyId);
  constexpr AttributeRows kRows{-75, "Image_1_0_1", 7, "textValue"};
  const double height = -showSoldierAttributes(node(), armyId, kRows) - 6;
  Node &plate = node().at("Image_1"), &inner = node().at("Image_167");
  plate.setSize(plate.width(), height);
  inner.setSize(inner.width(), height - 1);

  Node &picture = node().at("Image_Soldier"), &icon = node().at("CCS_soldierItem");
  picture.showFrame(armyDesRead::getPortrait(armyId));
  picture.setY(isTrap ? 40 : -25);
  icon.setY(isTrap ? 170 : 277);
  auto *item = icon.view<soldierItem>();
  if (!item) item = extendedChild<soldierItem>(*this, "CCS_soldierItem").get();
  item->initData(armyId, special);
  setChildText(node(), "textSoldierName", armyDesRead::getName(armyId, special.has_value()));
  node().at("spriteSoldierLv").showFrame(armyDesRead::getLvImg(armyId));
  return {height, isTrap ? -107.0 : 0};
}
