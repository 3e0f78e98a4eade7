#include "app/state/overall/publicRead.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/configTable.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/items/resDesRead.h"
#include "app/state/overall/cityEffectInfoRead.h"
#include "app/state/warGems/warGemltCtrl.h"
#include "app/state/warGems/wargemResRead.h"
#include "engine/pictures/sprite.h"

namespace {

const ConfigTable items("item");

enum class Kind { Resource, Item, Army, Build, WarGem };

Kind kindOf(ThingId id) {
  if (resDesRead::has(ResourceId(id))) return Kind::Resource;
  if (serviceFunctions::isArmyID(ArmyId(id)) || serviceFunctions::isTrapID(ArmyId(id)))
    return Kind::Army;
  if (serviceFunctions::getIDType(id) == gIDType::BUILD) return Kind::Build;
  if (warGemltCtrl::getGemCfg(GemId(id))) return Kind::WarGem;
  return Kind::Item;
}

// Of the castle: before it there is nothing that the item would be good for.
int levelOfUse(ItemId id) {
  const Table item = items.row(id);
  const bool isOwnLevel = gzym() && item.has("zym_useFrom");
  const bool isPack = backpackltCtrl::getResultType(id) == gItemEffectDef::ITEM;
  return std::max(
      {item[isOwnLevel ? "zym_useFrom" : "useFrom"].integer(),
       backpackltCtrl::getCastleLevelCond(id),
       isPack ? resDesRead::getUnLockLevel(backpackltCtrl::getResult(id)[1]["id"]) : 0});
}

// Companions take presents only from those whom they know well; until then they show none.
double loveForPresents() {
  double least = 0;
  const BeautyMgr companions = module<beautyCtrl>().getBeautyMgr();
  for (const Value& id : companions.getAllbeautyId().values()) {
    const Beauty companion = companions.getBeauty(id);
    const double needed = companion.getStage1Love();
    if (companion.getLove() >= needed) return 0;
    least = least > 0 ? std::min(least, needed) : needed;
  }
  return least;
}

// Why it is of no use to the player now; empty when it is.
std::string obstacleOf(ItemId id) {
  const int type = backpackltCtrl::getItemType(id);
  const bool isShield = type == gItemType::PEACE_SHIELD;
  if (publicRead::checkLevelCondition(id)) {
    const bool isProtected = isShield || type == gItemType::ANTI_SCOUT;
    return i18n(isProtected ? "beginner_protected" : "build_newadd_04", {{"num", levelOfUse(id)}});
  }
  if (isShield && module<buffCtrl>().getShieldCd() > 0)
    return cityEffectInfoRead::getDes(gBuffEffect::SHIELD_CD);
  const double love =
      backpackltCtrl::getResultType(id) == gItemEffectDef::BEAUTY_GIFT ? loveForPresents() : 0;
  return love > 0 ? i18n("beauty_presents_later", {{"favor", love}}) : "";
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
  const std::string about = itemDesRead::getDes(ItemId(id)), obstacle = obstacleOf(ItemId(id));
  return obstacle.empty() ? about : about + "\n" + obstacle;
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
  return levelOfUse(ItemId(id)) > playerCity().getCastleLv();
}

Ref<Node> publicRead::getQualityEf(ThingId id) { return shine("effect_quality_", id); }
Ref<Node> publicRead::getQualityEfFrame(ThingId id) { return shine("effect_quality_frame_", id); }
