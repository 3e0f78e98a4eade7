#include "app/state/overall/publicRead.h"

#include "app/common/language/valueTexts.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/items/resDesRead.h"
#include "app/state/warGems/warGemltCtrl.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/pictures/sprite.h"

namespace {

enum class Kind { Resource, Item, Army, Build, WarGem };

Kind kindOf(const Value& id) {
  if (resDesRead::has(id)) return Kind::Resource;
  if (serviceFunctions::isArmyID(id) || serviceFunctions::isTrapID(id)) return Kind::Army;
  if (serviceFunctions::getIDType(id) == gIDType::BUILD) return Kind::Build;
  if (warGemltCtrl::getGemCfg(id)) return Kind::WarGem;
  return Kind::Item;
}

Ref<Node> shine(const char* prefix, const Value& id) {
  int quality = publicRead::getQuality(id);
  if (quality < gQualityDef::ORANGE) return nullptr;
  return make<Sprite>(prefix + std::to_string(quality) + ".png");
}

}  // namespace

std::string publicRead::getName(const Value& id) {
  switch (kindOf(id)) {
    case Kind::Resource:
      return resDesRead::getName(id);
    case Kind::Army:
      return armyDesRead::getName(id);
    case Kind::Build:
      return buildDescribeRead::getName(id);
    case Kind::WarGem:
      return wargemResRead::getName(id.integer()) + " " +
             levelText(wargemResRead::getLevel(id.integer()));
    case Kind::Item:
      break;
  }
  return itemDesRead::getName(id);
}

std::string publicRead::getDes(const Value& id) {
  switch (kindOf(id)) {
    case Kind::Resource:
      return resDesRead::getDes(id);
    case Kind::Army:
      return armyDesRead::getDes(id);
    case Kind::Build:
      return buildDescribeRead::getDes(id);
    case Kind::WarGem:
      return wargemResRead::getAttrByID(id.integer());
    case Kind::Item:
      break;
  }
  return itemDesRead::getDes(id);
}

std::string publicRead::getIcon(const Value& id) {
  switch (kindOf(id)) {
    case Kind::Resource:
      return resDesRead::getIcon(id);
    case Kind::Army:
      return armyDesRead::getIcon(id);
    case Kind::Build:
      return buildDescribeRead::getIcon(id);
    case Kind::WarGem:
      return wargemResRead::getIcon(id.integer());
    case Kind::Item:
      break;
  }
  return itemDesRead::getIcon(id);
}

std::string publicRead::getSIcon(const Value& id) {
  return resDesRead::has(id) ? resDesRead::getSIcon(id) : getIcon(id);
}

std::string publicRead::getBg(const Value& id) { return itemDesRead::getBgByLv(getQuality(id)); }

int publicRead::getQuality(const Value& id) {
  if (resDesRead::has(id)) return resDesRead::getQuality(id);
  if (auto gem = warGemltCtrl::getGemCfg(id)) return gem->quality();
  return backpackltCtrl::getItemQuality(id);
}

Color publicRead::getQualityColor(const Value& id) {
  const QualityColor* color = gQualityTextColorDef.find(getQuality(id));
  return color ? Color{color->r, color->g, color->b} : Color();
}

bool publicRead::checkLevelCondition(const Value& id) {
  return backpackltCtrl::getCastleLevelCond(id) > playerCity().getCastleLv();
}

Ref<Node> publicRead::getQualityEf(const Value& id) { return shine("effect_quality_", id); }
Ref<Node> publicRead::getQualityEfFrame(const Value& id) {
  return shine("effect_quality_frame_", id);
}
