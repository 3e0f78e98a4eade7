#include "app/state/overall/cityEffectInfoRead.h"

#include "app/common/language/i18n.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable effects("cityEffect");

}  // namespace

Table cityEffectInfoRead::getList() { return effects.row("list")["effects"].table(); }
Table cityEffectInfoRead::getKingBattleInfoInfo() {
  return effects.row("conquestWar")["effects"].table();
}

std::string cityEffectInfoRead::getName(int effectId) {
  return configText("buff_title_", effectId);
}
std::string cityEffectInfoRead::getDes(int effectId) {
  return configText("city_effect_des_", effectId);
}
std::string cityEffectInfoRead::getTip(int effectId) {
  return getDes(effectId) + " " + i18n("city_effect_tip");
}
std::string cityEffectInfoRead::getIcon(int effectId) {
  return "icon_city_effect_" + std::to_string(effectId) + ".png";
}
