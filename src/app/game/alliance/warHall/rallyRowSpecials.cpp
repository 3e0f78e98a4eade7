// How sides of a rally that aren't a player's city are shown, by the kind of object on the map.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/mapDef.h"
#include "app/game/alliance/warHall/allianceWarListRallySingle.h"
#include "app/state/contests/cloudPeakRead.h"
#include "app/state/contests/placeNames.h"
#include "app/state/contests/remainsWarRead.h"
#include "app/state/world/worldMapDefine.h"

using namespace gMapObjTypeDef;

namespace {

// Shared by the two kinds that have this frame in every edition, whereas castles and fortresses
// get theirs only when gzym() holds.
constexpr const char* kBeastFrame = "zym_zhujiemian_txkd.png";

// Whether a target of this kind is shown as a place on either side of a rally, even after a player
// has captured it.
bool isAlwaysSpecial(int objType) {
  // This list matters for a side that isn't held by itself: showKingdomWarBuild lets such a side
  // through just for these kinds. A kind added here also needs a case in specialOf, or it still
  // gets no special look.
  constexpr int kTypes[] = {mapObjTypeRemainsWar,        mapObjTypeAllianceBuild,
                            mapObjTypeBattlefieldSite,   mapTypeFamousCity,
                            mapTypeCloudPeakWarBuilding, mapObjNewTrialCity};
  return std::ranges::find(kTypes, objType) != std::end(kTypes);
}

}  // namespace

// Chooses the look by the record's objType and returns nothing for kinds without a case, so that
// callers can fall back to another display. The landmarks in warTargets.cpp come from here too,
// but take just the name.
std::optional<allianceWarListRallySingle::Special> allianceWarListRallySingle::specialOf(
    const Table& record) {
  const Value id = record["objId"], type = record["bossType"], lv = record["lv"];
  // This lookup and the ones below run before the kind is known, so records without a bossType or
  // objId pass through them as well.
  const Table boss = warTargets::bossShow(type);
  const std::string bossIcon = boss["icon"].text();
  const std::string place = warTargets::siteName(record);
  const std::string ground = gzym() ? "zym_lianmeng_jzbj.png" : "";
  const int mapType = record["objType"].integer();
  const std::string picture = placePicture(mapType, id, record["subMapType"].integer());
  switch (mapType) {
    case mapObjTypeCastale:
      return Special{.name = place, .icon = picture, .frame = ground};
    case mapObjTypeBattery:
    case mapTypeFamousCity:
    case mapTypeNeutralBuild:
      return Special{.name = place, .icon = picture};
    case mapObjNewTrialCity:
      return Special{.name = place, .icon = "junshitandingbao_touxibudui.png"};
    case mapObjTypeBoss:
    case mapTypeWorshipBull:
      return Special{.name = warTargets::bossNameWithLv(type, lv), .icon = bossIcon};
    case mapTypeWildCattleRider: {
      // The boss looked up above belongs to the bare type, so both name and icon are looked up
      // again with the rider's id. Type 12 at level 5 gives 1205.
      const Value rider = warTargets::riderId(type, lv);
      return Special{.name = warTargets::bossNameWithLv(rider, lv),
                     .icon = warTargets::bossShow(rider)["icon"].text()};
    }
    case mapTypeHeroBattleBoss1:
    case mapTypeHeroBattleBoss2:
    case mapTypeBossRandomPos:
      return Special{.name = i18n(boss["name"].text()), .icon = bossIcon};
    case mapTypeBossCapture:
      return Special{
          .name = i18n("ZYM_arrest_003", {{"level", worldMapDefine::getJinakangmoBossLv(type)}}),
          .icon = bossIcon};
    case mapObjTypeLegendLord:
      // Without an icon, showKingdomWarBuild writes the name and the count and leaves the picture
      // alone.
      return Special{.name = place, .hasCount = true};
    case mapObjTypeRemainsWar:
      // Without an objId there is no building to look an icon up for, so only the number of
      // members is filled in.
      if (!record.has("objId")) return Special{.hasCount = true};
      return Special{
          .name = place, .icon = remainsWarRead::getBuildMailIcon(id.integer()), .hasCount = true};
    case mapObjTypeFortress:
      return Special{.name = place, .icon = "Map_build_fort.png", .frame = ground};
    case mapObjTypeBattlefieldSite:
      // With hasHeads, the upper half of the row also shows the members' heads and updates the
      // join button.
      return Special{
          .name = warTargets::taggedName(record, place), .hasCount = true, .hasHeads = true};
    case mapObjTypeAllianceBuild:
      return Special{
          .name = warTargets::taggedName(record, place), .hasCount = true, .hasHeads = true};
    case mapObjTypeTory:
      return Special{
          .name = warTargets::taggedName(record, place), .hasCount = true, .hasHeads = true};
    case mapTypeGodBeast:
      return Special{.name = i18n(boss["name"].text()), .icon = bossIcon, .frame = kBeastFrame};
    case mapTypeRomeAncientRuins:
      return Special{.name = place, .icon = "lmzh_gudaiyiji.png", .frame = kBeastFrame};
    case mapTypeCloudPeakWarBuilding:
      return Special{.name = place,
                     .icon = cloudPeakRead::getCloudPeakBuildingMailIcon(id.integer())};
    default:
      return {};
  }
}

// Returns true once it has written the name and the count of this half, and false if the side has
// no special look. On false it has changed nothing in the row.
bool allianceWarListRallySingle::showKingdomWarBuild(const Side& side, bool isTop) {
  // A captured target counts as held by its captor. A captured fortress therefore returns false on
  // the next line, while a captured famous city goes on because isAlwaysSpecial accepts it.
  const bool isHeldByItself = side.viewType == gAWarViewMemberType::DEFENDER && !hasCapture;
  if (!isHeldByItself && !isAlwaysSpecial(side.record["objType"].integer())) return false;
  auto special = specialOf(side.record);
  if (!special) return false;
  if (special->hasHeads && isTop) {
    findSelf(side.members);
    setJoinBtnState();
    showHeads(side.members);
  }
  setChildText(node(), isTop ? "Text_ownName" : "Text_otherName", special->name);
  // With four members the text is "4" if the kind has hasCount, and "1" otherwise, since a place
  // such as a boss stands for itself.
  setChildText(node(), isTop ? "Text_ownMember" : "Text_otherMember",
               std::to_string(special->hasCount ? side.members.size() : 1));
  // Still true, because the texts above are already set.
  if (special->icon.empty()) return true;
  const Half half =
      isTop
          ? Half{.head = "Node_ownHead", .image = "Image_ownHead", .frame = "Image_ownFrame"}
          : Half{.head = "Node_otherHead", .image = "Image_otherHead", .frame = "Image_otherFrame"};
  addPicture(half, *special, {});
  return true;
}
