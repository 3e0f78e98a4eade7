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
#include "app/state/overall/thingUse.h"
#include "app/state/warGems/warGemltCtrl.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/pictures/sprite.h"

namespace {

enum class Kind { Resource, Item, Army, Build, WarGem };

Kind kindOf(ThingId id) {
  if (resDesRead::has(ResourceId(id))) return Kind::Resource;
  if (serviceFunctions::isArmyID(ArmyId(id)) || serviceFunctions::isTrapID(ArmyId(id)))
    return Kind::Army;
  if (serviceFunctions::getIDType(id) == gIDType::BUILD) return Kind::Build;
  if (warGemltCtrl::getGemCfg(GemId(id))) return Kind::WarGem;
  return Kind::Item;
}

Ref<Node> shine(const char* prefix, ThingId id) {
  int quality = publicRead::getQuality(id);
  if (quality < gQualityDef::ORANGE) return nullptr;
  return make<Sprite>(prefix + std::to_string(quality) + ".png");
}

}  // namespace

std::string publicRead::getName(ThingId id) {
  switch (kindOf(id)) {
    case Kind::Resource:
      return resDesRead::getName(ResourceId(id));
    case Kind::Army:
      return armyDesRead::getName(ArmyId(id));
    case Kind::Build:
      return buildDescribeRead::getName(BuildingId(id));
    case Kind::WarGem:
      return wargemResRead::getName(id.integer()) + " " +
             levelText(wargemResRead::getLevel(id.integer()));
    case Kind::Item:
      break;
  }
  return itemDesRead::getName(ItemId(id));
}

std::string publicRead::getDes(ThingId id) {
  switch (kindOf(id)) {
    case Kind::Resource:
      return resDesRead::getDes(ResourceId(id));
    case Kind::Army:
      return armyDesRead::getDes(ArmyId(id));
    case Kind::Build:
      return buildDescribeRead::getDes(BuildingId(id));
    case Kind::WarGem:
      return wargemResRead::getAttrByID(id.integer());
    case Kind::Item:
      break;
  }
  return itemDesRead::getDes(ItemId(id));
}

std::string publicRead::getIcon(ThingId id) {
  switch (kindOf(id)) {
    case Kind::Resource:
      return resDesRead::getIcon(ResourceId(id));
    case Kind::Army:
      return armyDesRead::getIcon(ArmyId(id));
    case Kind::Build:
      return buildDescribeRead::getIcon(BuildingId(id));
    case Kind::WarGem:
      return wargemResRead::getIcon(id.integer());
    case Kind::Item:
      break;
  }
  return itemDesRead::getIcon(ItemId(id));
}

std::string publicRead::getSIcon(ThingId id) {
  return resDesRead::has(ResourceId(id)) ? resDesRead::getSIcon(ResourceId(id)) : getIcon(id);
}

std::string publicRead::getBg(ThingId id) { return itemDesRead::getBgByLv(getQuality(id)); }

int publicRead::getQuality(ThingId id) {
  if (resDesRead::has(ResourceId(id))) return resDesRead::getQuality(ResourceId(id));
  if (auto gem = warGemltCtrl::getGemCfg(GemId(id))) return gem->quality();
  return backpackltCtrl::getItemQuality(ItemId(id));
}

Color publicRead::getQualityColor(ThingId id) {
  const QualityColor* color = gQualityTextColorDef.find(getQuality(id));
  return color ? Color{color->r, color->g, color->b} : Color();
}

bool publicRead::checkLevelCondition(ThingId id) {
  return thingUse::castleLevel(ItemId(id)) > playerCity().getCastleLv();
}

Ref<Node> publicRead::getQualityEf(ThingId id) { return shine("effect_quality_", id); }
Ref<Node> publicRead::getQualityEfFrame(ThingId id) { return shine("effect_quality_frame_", id); }
