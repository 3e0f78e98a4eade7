/*
 * Supplies the look of a war target's city picture: lookOf maps the target's objType to a name, a
 * picture and, for some kinds, a scale. Names come from warTargets, so they mostly match those in
 * the rally rows, while the pictures are chosen here. Alliance buildings take a separate path
 * because a flag may have to be added to their picture. Kinds without a case end in unknown().
 */
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/famousCityDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/game/alliance/warHall/allianceWarCitySingle.h"
#include "app/game/alliance/warHall/warTargets.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/world/worldMapDefine.h"

using namespace gMapObjTypeDef;

class zym_allianceWarCitySingle : public allianceWarCitySingle {
 protected:
  void initUi() override {
    if (VornDFIsRA()) node().at("FNoChange_IncludeSel_Image_8").setRotation(266);
  }

  double cityScale() const override { return 0.5; }

  Look lookOf(const Table& target) override {
    const Value id = target["objId"], type = target["bossType"], lv = target["lv"];
    // Looked up for each target, but used only by the boss kinds below. Riders need another record
    // and look it up themselves.
    const Table boss = warTargets::bossShow(type);
    // This name has no level; kinds that show one use warTargets::bossNameWithLv instead.
    const std::string name = i18n(boss["name"].text()), site = warTargets::siteName(target);
    const bool isFirstKind = target["subMapType"].integer() == 1;
    switch (target["objType"].integer()) {
      case mapObjTypeBattery:
        return {site, pictureOf("paotai_base.png")};
      case mapObjTypeBoss: {
        // Types not listed keep their picture's normal scale. The conditions are checked one after
        // another, so a later match would replace an earlier one.
        double scale = 1;
        if (type == 2) scale = 1.5;
        if (type == 3) scale = 1.2;
        if (type == gBossType::pirateStronghold) scale = 0.8;
        return {warTargets::bossNameWithLv(type, lv), pictureOf(boss["BuildUpIcon"].text()), scale};
      }
      case mapTypeHeroBattleBoss1:
      case mapTypeHeroBattleBoss2:
      case mapTypeBossRandomPos:
        return {name, pictureOf(boss["micon"].text()), 0.5};
      case mapTypeBossCapture:
        // The level in this name is derived from the boss type, not taken from the record's lv.
        return {i18n("ZYM_arrest_003", {{"level", worldMapDefine::getJinakangmoBossLv(type)}}),
                pictureOf(boss["BuildUpIcon"].text())};
      case mapTypeGodBeast:
        return {name, pictureOf("heibangruqinBoss1.png")};
      case mapObjTypeBattlefieldSite: {
        // The building's id leads to its kind, and the kind to the picture, so buildings of one
        // kind look the same.
        const Value kind = worldMapDefine::getPyramidbuildingType(id);
        return {site, pictureOf(worldMapDefine::getPyramidbuildingImageToWar(kind))};
      }
      case mapObjTypeAllianceBuild:
        return building(target);
      case mapObjNewTrialCity:
        // Only the picture depends on the subMapType; the name already takes it into account
        // through siteName.
        return {site, pictureOf(isFirstKind ? "junshitandingbao_chengchi_war.png"
                                            : "jijinyaosai_paota_war.png")};
      case mapTypeFamousCity: {
        const bool isSpecial = target["subMapType"].integer() == gFamousCityType::special;
        return {site,
                pictureOf(isSpecial ? "famous_city_high_war.png" : "famous_city_low_war.png")};
      }
      case mapTypeNeutralBuild:
        return {site, pictureOf(worldMapDefine::getNeutralBuildingModel(id)), 0.6};
      case mapObjAncientRemains:
        return {site, pictureOf("junshitandingbao_chengchi_war.png")};
      case mapObjTypeTory: {
        const std::string abbr = target["allianceAbb"].text();
        // The tag is put together here and not by taggedName: "ABC" gives "(ABC)" directly
        // followed by the site's name. Without an abbreviation the brackets are left out too.
        return {abbr.empty() ? site : "(" + abbr + ")" + site,
                pictureOf("Pyramid_build_treasure_war.png")};
      }
      case mapTypeWildCattleRider: {
        // As in the rally rows, name and picture must both use the combined id: type 4 at level 12
        // becomes 412.
        const Value rider = warTargets::riderId(type, lv);
        return {warTargets::bossNameWithLv(rider, lv),
                pictureOf(warTargets::bossShow(rider)["BuildUpIcon"].text())};
      }
      case mapTypeWorshipBull:
        return {warTargets::bossNameWithLv(type, lv), pictureOf(boss["BuildUpIcon"].text())};
      default:
        return unknown();
    }
  }

 private:
  // Builds the look first and then adds to its picture, so the flag becomes part of what lookOf
  // returns.
  Look building(const Table& target) {
    const Value id = target["objId"];
    Look look{warTargets::taggedName(target, warTargets::siteName(target)),
              pictureOf(allianceDesRead::getBuildIcon(id, true)), 0.5};
    // Here the flag is added to the building's picture, whereas in warTargets.cpp it replaces the
    // picture. A record without allianceFlag keeps the plain building, since there is no design to
    // draw.
    if (id.integer() == gAllianceBuilding::FLAG && target.has("allianceFlag"))
      addFlag(*look.picture,
              allianceDesRead::createFlagNode(
                  {target["allianceFlag"].integer(), target["allianceColour"].integer()}),
              0.75);
    return look;
  }
};

VIEW_OVERLAY(allianceWarCitySingle);
