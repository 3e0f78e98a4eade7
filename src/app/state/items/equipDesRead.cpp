#include "app/state/items/equipDesRead.h"

#include "app/constdef/wholeDefine.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(equipDesRead, getName);
READER_OPERATION(equipDesRead, getAttrColor);
READER_OPERATION(equipDesRead, getQualityName);

namespace {
const ConfigTable equipment("equipment");
const ConfigTable materials("workshopMaterial");
}  // namespace

std::string equipDesRead::getName(EquipId equipId) {
  return equipment.has(equipId) ? configText("equip_name_", equipId) : "";
}

Table equipDesRead::getAttrColor(const Value& quality) {
  const QualityColor* color = gQualityTextColorDef.find(quality.integer());
  if (!color) color = gQualityTextColorDef.find(gQualityDef::WHITE);
  return {{"r", color->r}, {"g", color->g}, {"b", color->b}};
}

std::string equipDesRead::getQualityName(const Value& quality) {
  return configText("equip_quality_", quality);
}

Table equipDesRead::getFactoryList(const Value& quality) {
  return materials.value(quality, "list").table().deepCopy();
}
