#include "app/state/items/itemDesRead.h"

#include <algorithm>

#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/configTable.h"
#include "app/state/items/backpackltCtrl.h"

namespace {

const ConfigTable items("item");

}  // namespace

std::string itemDesRead::getName(ItemId itemId) { return configText("item_name_", itemId); }
std::string itemDesRead::getDes(ItemId itemId) { return configText("item_des_", itemId); }

std::string itemDesRead::getIcon(ItemId itemId, bool forTip) {
  Table row = items.row(itemId);
  std::string icon = row.isEmpty()     ? std::string(gDefaultPNG::ITEM)
                     : row.has("icon") ? row["icon"].text()
                                       : itemId.text() + ".png";
  return forTip ? "#" + icon : icon;
}

std::string itemDesRead::getBg(ItemId itemId) {
  return getBgByLv(backpackltCtrl::getItemQuality(itemId));
}

std::string itemDesRead::getBgByLv(int quality) {
  int lv = std::clamp(quality, BG_MIN_QUALITY, BG_MAX_QUALITY);
  return "frame_item_base_0" + std::to_string(lv) + ".png";
}

std::optional<std::string> itemDesRead::getNumByID(ItemId itemId) {
  Value number = items.value(itemId, "numByID");
  return number.isNothing() ? std::nullopt : std::optional(number.text());
}

bool itemDesRead::getIsAllUse(ItemId itemId) { return !(items.value(itemId, "allUse") == false); }

int itemDesRead::getHeroIdByHeroFragmentId(ItemId itemId) {
  bool isFragment = backpackltCtrl::getResultType(itemId) == gItemEffectDef::HERO_FRAGMENT;
  return isFragment ? items.value(itemId, "heroId").integer() : 0;
}

std::optional<Table> itemDesRead::getHeroIdByItemId(ItemId itemId) {
  if (getHeroIdByHeroFragmentId(itemId)) return {};
  Value hero = items.value(itemId, "heroId");
  return hero.isNothing() ? std::nullopt : std::optional(Table::list({hero}));
}

std::optional<int> itemDesRead::getItemIdByBuff(int buffId) {
  const bool isOfItem = backpackltCtrl::getResultType(buffId) == gItemEffectDef::BUFF;
  return isOfItem ? std::optional(buffId) : std::nullopt;
}

std::string itemDesRead::getJokeDes(JokeId jokeId) { return configText("joke_des_", jokeId); }
