/*
 * Turns a map object's type, id and subtype into a display name or an icon file. `placeName` first
 * handles the types that have a fixed text or need the subtype, then hands the rest to `numbered`,
 * which asks the reader for that type. A type that neither knows gives an empty string. Nothing is
 * stored here.
 */
#include "app/state/contests/placeNames.h"

#include "app/common/language/i18n.h"
#include "app/constdef/world/famousCityDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/contests/cloudPeakRead.h"
#include "app/state/contests/hegemonRead.h"
#include "app/state/contests/remainsWarRead.h"
#include "app/state/world/KWKingdomCtrl.h"
#include "app/state/world/famousCityRead.h"
#include "app/state/world/palaceInfoRead.h"
#include "app/state/world/worldMapDefine.h"

using namespace gMapObjTypeDef;

namespace {

// The name of a place of a kind in which each place has its own name, found by `id`, such as the
// famous cities. Empty for all other kinds.
std::string numbered(int mapType, const Value& id) {
  switch (mapType) {
    case mapObjTypeRemainsWar:
      return remainsWarRead::getBuildName(id.integer());
    case mapTypeFamousCity:
      return famousCityRead::getFamousCityName(id.integer());
    case mapTypeCloudPeakWarBuilding:
      return cloudPeakRead::getCloudPeakBuildingName(id.integer());
    case mapTypeNeutralBuild:
      return worldMapDefine::getNeutralBuildingName(id);
    default:
      return "";
  }
}

}  // namespace

std::string placeName(const Value& mapType, const Value& id, const Value& kind) {
  switch (mapType.integer()) {
    case mapObjTypeCastale:
      return i18n("common_text_839");
    case mapObjTypeBattery:
      return i18n("common_text_840");
    case mapObjTypeFortress:
      return i18n("common_text_2859");
    case mapObjTypeAllianceBuild:
      return allianceDesRead::getBuildName(id);
    case mapObjTypeBattlefieldSite:
      // The site's type decides its name. A caller that has only the id may leave out `kind`, and
      // the type is then found from the id.
      return worldMapDefine::getPyramidbuildingName(
          kind.isNothing() ? Value(worldMapDefine::getPyramidbuildingType(id)) : kind);
    // A lord without a subtype, or with one that has no name of its own, gets the general text, so
    // the result doesn't stay empty.
    case mapObjTypeLegendLord: {
      const std::string name =
          kind.isNothing() ? "" : hegemonRead::getNameBySubMaptype(kind.integer());
      return name.empty() ? i18n("common_text_4242") : name;
    }
    case mapObjNewTrialCity:
      return i18n(kind == gMapNewTrialBuildType::subMapTypeDVWBattery ? "common_text_840"
                                                                      : "devilvalley_text_48");
    case mapObjTypeTory:
      return i18n("Treasure_title_01");
    case mapTypeRomeAncientRuins:
    case mapObjAncientRemains:
      return i18n("Trial_text_01");
    default:
      // Without an id there is no single place to look up, so `numbered` isn't asked and the name
      // stays empty.
      return id.isNothing() ? "" : numbered(mapType.integer(), id);
  }
}

// `kind` matters only for famous cities and `id` only for neutral buildings; the other types
// ignore them. A type without a picture gives an empty string.
std::string placePicture(int mapType, const Value& id, int kind) {
  switch (mapType) {
    case mapObjTypeCastale:
      return palaceInfoRead::getIcon(module<KWKingdomCtrl>().getKingdomCastaleModel());
    case mapObjTypeBattery:
      return "icon_paotai_dj.png";
    case mapTypeFamousCity:
      return kind == gFamousCityType::special ? "icon_zhanbao_gaoji.png" : "icon_zhanbao_diji.png";
    case mapTypeNeutralBuild:
      return worldMapDefine::getNeutralBuildingModel(id);
    default:
      return "";
  }
}
