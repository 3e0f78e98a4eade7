/*
 * Answers how a dress looks and where it comes from, mostly out of the "dress" table, which has
 * one row per skin. Ids are first reduced to the skin by dressltCtrl::skinOf, so dresses that
 * differ only in duration share their looks and sources. Durations come from dressltCtrl and the
 * items that give a dress from backpackltCtrl. No player data is read here; only the edition
 * changes some answers.
 */
#include "app/state/dress/castleSkinRead.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/dressDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/items/backpackltCtrl.h"

READER_OPERATION(castleSkinRead, getName);
READER_OPERATION(castleSkinRead, isSkinProp);

namespace {

const ConfigTable skins("dress");

// Castles that are shown only on the map and not in the city. The second list applies only in the
// second edition.
constexpr int kOnlyOnMap[] = {8051010, 8051011, 8051012, 8051037};
constexpr int kOnlyOnMapToo[] = {8051021, 8051039, 8051040, 8051043, 8051047, 8051048};

Value valueOf(DressId id, Key column) { return skins.value(dressltCtrl::skinOf(id), column); }

// Keeps each value at the number of its source instead of pushing it, so that the lists made from
// different columns stay aligned. If the second of three sources has no such column, places 1 and
// 3 are still those of the first and third source.
Table sourceColumn(DressId id, Key column) {
  Table values;
  const Table sources = valueOf(id, "sources").table();
  for (int i = 1; i <= sources.size(); ++i) values.set(i, sources[i][column]);
  return values;
}

}  // namespace

std::string castleSkinRead::getName(DressId id) {
  const int skin = dressltCtrl::skinOf(id);
  return skins.has(skin) ? configText("dress_name_", skin) : "";
}
std::string castleSkinRead::getDes(DressId id) {
  const int skin = dressltCtrl::skinOf(id);
  return skins.has(skin) ? configText("dress_des_", skin) : "";
}
// The classic castle has a different picture in each edition.
std::string castleSkinRead::getIcon(DressId id) {
  const std::string picture = valueOf(id, "picture").text();
  // Classic dresses exist for other types too, so the type is tested as well; those keep their
  // picture in both editions.
  const bool isOther =
      gzym() && dressltCtrl::isClassic(id) && dressltCtrl::getDressType(id) == gDressType::CASTLE;
  return isOther ? VornDConverToZYMName(picture) : picture;
}
int castleSkinRead::getDegree(DressId id) { return valueOf(id, "degree").integer(); }
int castleSkinRead::getDressDegreeDes(DressId id) { return getDegree(id); }

Value castleSkinRead::getDressTime(DressId id) {
  const int skin = dressltCtrl::skinOf(id);
  // This check has to come first: for an unknown skin, getSameDressList still makes up one lasting
  // dress, which would then be reported as on offer.
  if (!skins.has(skin)) return {};
  Table types, lifetimes;
  // Both lists grow in the same pass, so equal places describe the same dress. Durations of 0 and
  // 86400 give the types FOREVER and TIMING with the lifetimes 0 and 86400.
  for (const Value& dress : dressltCtrl::getSameDressList(skin).values()) {
    const double lifetime = dressltCtrl::getDressLifetime(dress).value_or(0);
    types.push(lifetime == 0 ? gDressLifeType::FOREVER : gDressLifeType::TIMING);
    lifetimes.push(lifetime);
  }
  return Table{{"timeType", types}, {"lifetime", lifetimes}};
}

Table castleSkinRead::getCastleList(DressId id) { return dressltCtrl::getSameDressList(id); }

// ---- what a dress looks like

int castleSkinRead::getCastleType(DressId id) { return valueOf(id, "castleType").integer(); }
double castleSkinRead::getZoomValue(DressId id) { return valueOf(id, "zoom").num(); }
bool castleSkinRead::isWorldDress(DressId id) {
  return dressltCtrl::getDressType(id) == gDressType::CASTLE;
}
int castleSkinRead::getMarchType(DressId id) { return dressltCtrl::getSubType(id); }
int castleSkinRead::getChatFrameType(DressId id) { return valueOf(id, "frame").integer(); }
// The icon is "dress_scene_2.png", and the large picture "dress_land_2.png".
std::string castleSkinRead::getSenceImage(DressId id) {
  std::string image = getIcon(id);
  // A picture name without "scene" is returned unchanged. The 5 below is the length of that word.
  if (const std::size_t at = image.find("scene"); at != std::string::npos)
    image.replace(at, 5, "land");
  return image;
}
bool castleSkinRead::isOnlyOnMap(DressId id) {
  // The lambda is generic because the two arrays differ in length. It compares skins, so the
  // arrays must hold skin ids and not dress ids.
  auto isIn = [skin = dressltCtrl::skinOf(id)](const auto& skins) {
    return std::ranges::find(skins, skin) != std::end(skins);
  };
  return isIn(kOnlyOnMap) || (gzym() && isIn(kOnlyOnMapToo));
}

Value castleSkinRead::getValueByKey(DressId id, Key key) {
  // Any key other than "RGB" gives the bubble, so both bubble keys share one column.
  if (key == Key("RGB")) return valueOf(id, "color");
  return valueOf(id, "bubble");
}

Table castleSkinRead::getScenesDress() {
  Table scenes;
  // Only the first dress of each skin is kept, so a scene offered for several durations appears
  // once, with the duration offered first.
  for (const Table::Entry& e : dressltCtrl::getDressByType(gDressType::SCENE))
    scenes.set(e.key, Table{{"dressID", e.value[1]["dressID"]}});
  return scenes;
}

// ---- sources of a dress

std::string castleSkinRead::getConditionTrigger(DressId id) {
  const Value key = valueOf(id, "trigger");
  return key.isText() ? i18n(key.text()) : "";
}
Table castleSkinRead::getDressSource(DressId id) { return sourceColumn(id, "text"); }
Table castleSkinRead::getDressJumpType(DressId id) { return sourceColumn(id, "jump"); }
Table castleSkinRead::getDressJumpActivity(DressId id) { return sourceColumn(id, "activity"); }
Table castleSkinRead::getDressJumpRewardType(DressId id) { return sourceColumn(id, "reward"); }
Table castleSkinRead::getDressJumpActivityIcon(DressId id) { return sourceColumn(id, "icon"); }

Table castleSkinRead::getDisplayProps(DressId id) {
  Table items;
  // Dresses that no item gives are left out, so places in this list don't match those in
  // getCastleList.
  for (const Value& dress : dressltCtrl::getSameDressList(id).values())
    if (auto item = backpackltCtrl::getDressItemID(dress)) items.push(*item);
  return items;
}

bool castleSkinRead::isSkinProp(ItemId itemId) {
  return backpackltCtrl::getResultType(itemId) == gItemEffectDef::DRESS;
}
