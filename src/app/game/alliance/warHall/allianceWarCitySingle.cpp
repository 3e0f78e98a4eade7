/*
 * Turns the target record of a march into a name, a picture and coordinates. initData picks the
 * source of the look: the king's picture, a city drawn by castle level, or a look chosen by
 * objType. For the last it asks commonLook first and falls back on the virtual lookOf, so a
 * subclass can replace the latter without touching the shared kinds. The chosen look goes through
 * showPicture, which fits it into the panel and remembers the picture for the next initData to
 * remove. The record itself is kept for the jump button.
 */
#include "app/game/alliance/warHall/allianceWarCitySingle.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/famousCityDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/ruinsWarDef.h"
#include "app/facade/world/navigation.h"
#include "app/game/alliance/warHall/warTargets.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/contests/cloudPeakRead.h"
#include "app/state/contests/remainsWarRead.h"
#include "app/state/world/KWKingdomCtrl.h"
#include "app/state/world/palaceInfoRead.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/pictures/sprite.h"

VIEW_CLASS(allianceWarCitySingle);

using namespace gMapObjTypeDef;

namespace {

constexpr double kHighest = 200;  // greatest height of a picture at scale 1, in points
constexpr double kLine = 3;

}  // namespace

void allianceWarCitySingle::ctor(const Args&) {
  // The handler reads target_ at the time of the tap, so this one binding also serves targets set
  // later by initData.
  bindCellTap(*jump_, [this] {
    const Table point{{"x", target_["x"]}, {"y", target_["y"]}};
    VornDGotoWorldMapPoint(point, true, target_["kingdomId"]);
    VornDRemoveAllPanelFromManager();
  });
  // A hook for subclasses, run once the button is bound. As ctor is an ordinary method and not the
  // C++ constructor, the call reaches the subclass's override.
  initUi();
}

void allianceWarCitySingle::initData(const Table& target) {
  target_ = target;
  // The view can be given a new target, so the former picture has to go before another is added.
  // The weak reference is empty on the first call and after a look without a picture.
  if (picture_) picture_->removeFromParent();
  // The order of the tests decides: a king's record gets the king's picture even if it also has a
  // castleLv, and castleLv in turn goes before objType.
  if (target["isKing"].isTrue()) {
    showPicture({target["name"].text(), pictureOf("Castle_guowanzhuanban.png")});
  } else if (target.has("castleLv")) {
    showPicture({target["name"].text(),
                 worldMapDefine::createCityImageWithLevel(target["castleLv"].integer()),
                 cityScale()});
  } else if (target.has("objType")) {
    // An empty result means that the kind isn't a shared one, not that the target is unknown;
    // lookOf decides that.
    const std::optional<Look> common = commonLook(target);
    showPicture(common ? *common : lookOf(target));
  }
  name_->setDirectionMark(TextDirectionMark::None);
  Text& place = node().at<Text>("Text_pos");
  place.setText(target["x"].text() + "," + target["y"].text());
  VornDDrawTextUnderLine(place, place.textColor(), kLine);
}

void allianceWarCitySingle::showPicture(const Look& look) {
  name_->setText(look.name);
  VornDSingleLineScale(*name_, cut_->width(), true);
  // effectOf can yield no picture. The name is already set by then, so such a target is shown by
  // name alone.
  if (!look.picture) return;
  // A sprite without a frame may measure 0, and the floor of 1 keeps the divisions below from
  // dividing by zero.
  const double width = std::max(1.0, look.picture->width());
  const double height = std::max(1.0, look.picture->height());
  // The largest scale at which the picture still fits the panel in both directions.
  const double most = std::min(cut_->width() / width, cut_->height() / height);
  // Tall pictures are first brought down to kHighest, small ones aren't enlarged, then the look's
  // own scale applies, and the panel has the last word. A picture of 300 x 400 with scale 1.5 in a
  // panel of 240 x 240 gets 1.5 * 0.5 = 0.75, but only 0.6 fits, so it is shown at 0.6.
  look.picture->setScale(std::min(look.scale * std::min(1.0, kHighest / height), most));
  look.picture->setAnchor(0.5, 0.5);
  look.picture->setPosition(cut_->width() / 2, cut_->height() / 2);
  cut_->addChild(look.picture);
  // Only a weak reference: the panel holds the picture as its child.
  picture_ = look.picture;
}

Ref<Node> allianceWarCitySingle::pictureOf(const std::string& frame) { return make<Sprite>(frame); }

// Returns null if the boss has no "effects" text. The boss case of lookOf then chooses another
// picture, while the other cases pass the null on to showPicture.
Ref<Node> allianceWarCitySingle::effectOf(const Table& boss) {
  const std::string effects = boss["effects"].text();
  return effects.empty() ? Ref<Node>() : pictureOf(effects + "_sw_ws_01.png");
}

// The flag becomes a child of the picture, so its scale is relative: at 0.5 on a picture that
// showPicture sets to 0.6, it appears at 0.3.
void allianceWarCitySingle::addFlag(Node& picture, const Ref<Node>& flag, double scale) {
  flag->setScale(scale);
  flag->setPosition(picture.width() / 2, picture.height() / 2);
  picture.addChild(flag);
}

allianceWarCitySingle::Look allianceWarCitySingle::unknown() { return {"999", make<Sprite>()}; }

std::optional<allianceWarCitySingle::Look> allianceWarCitySingle::commonLook(const Table& target) {
  const Value id = target["objId"];
  const std::string site = warTargets::siteName(target);
  switch (target["objType"].integer()) {
    case mapObjTypeCastale:
      return Look{site, pictureOf(palaceInfoRead::getIcon(
                            module<KWKingdomCtrl>().getKingdomCastaleModel(), true))};
    case mapObjTypeFortress:
      return Look{site, pictureOf("Map_build_fort.png")};
    case mapObjTypeLegendLord:
      return Look{site, pictureOf("icon_world_legendaryking.png")};
    case mapObjTypeRemainsWar:
      return Look{site, pictureOf(remainsWarRead::getBuildMediumPic(id.integer()))};
    case mapTypeRomeAncientRuins:
      return Look{site, pictureOf("Map_build_gudaiyiji.png")};
    case mapTypeCloudPeakWarBuilding:
      return Look{site, pictureOf(cloudPeakRead::getCloudPeakBuildingIcon(id.integer())), 0.7};
    default:
      // Leaves the kind to lookOf. A kind handled above never gets there, so an override of lookOf
      // can't change it.
      return {};
  }
}

allianceWarCitySingle::Look allianceWarCitySingle::lookOf(const Table& target) {
  const Value id = target["objId"], type = target["bossType"], lv = target["lv"];
  const Table boss = warTargets::bossShow(type);
  const std::string name = i18n(boss["name"].text()), site = warTargets::siteName(target);
  const bool isFirstKind = target["subMapType"].integer() == 1;
  switch (target["objType"].integer()) {
    case mapObjTypeBattery:
      return {site, pictureOf("icon_paotai_dj.png")};
    case mapObjTypeBoss: {
      Look look{warTargets::bossNameWithLv(type, lv), effectOf(boss)};
      const int kind = type.integer();
      // The effect picture goes first. The enlarged ancient dragon applies only to that picture;
      // without one, the nightmare dragon has a fixed picture and other kinds use the icon from
      // their boss data.
      if (look.picture) {
        if (kind == RUNINS_MONSTER_BATTLE_TYPE::ANCIENT_DRAGON) look.scale = 1.8;
      } else if (kind == RUNINS_MONSTER_BATTLE_TYPE::NIGHTMARE_DRAGON) {
        look.picture = pictureOf("dragon_nightmare_bigavatar.png");
      } else {
        look.picture = pictureOf(boss["icon"].text());
      }
      // Drops the picture chosen above and keeps only the name, which already includes the level.
      if (kind == 13) return {look.name, pictureOf("xiaochou_mail_show.png"), 0.7};
      // These assignments replace the scale instead of multiplying it, and showPicture still
      // limits the result to what fits.
      if (kind == 2) look.scale = 1.5;
      if (kind == 3) look.scale = 1.2;
      if (kind == gBossType::pirateStronghold) look.scale = 0.8;
      return look;
    }
    case mapTypeHeroBattleBoss1:
    case mapTypeBossRandomPos:
      return {name, effectOf(boss), type.integer() == 5 ? 1.2 : 1};
    case mapTypeHeroBattleBoss2:
      return {name, effectOf(boss), type.integer() == 6 ? 1.2 : 1};
    case mapTypeGodBeast:
      return {name, effectOf(boss), 2};
    case mapObjTypeBattlefieldSite: {
      // Takes two steps: the building's id gives its type, and the type gives the image.
      const Value kind = worldMapDefine::getPyramidbuildingType(id);
      return {site, pictureOf(worldMapDefine::getPyramidbuildingImage(kind))};
    }
    case mapObjTypeAllianceBuild: {
      const int build = id.integer();
      const bool isCannon =
          build == gAllianceBuilding::CANNON || build == gAllianceBuilding::HEIGHT_CANNON;
      Look look{warTargets::taggedName(target, site),
                pictureOf(allianceDesRead::getBuildIcon(id, true)), isCannon ? 0.7 : 1};
      // The alliance's flag is laid over the flag building only if the record brings one. The
      // picture can be dereferenced because pictureOf makes a sprite in any case.
      if (build == gAllianceBuilding::FLAG && target.has("allianceFlag"))
        addFlag(*look.picture,
                pictureOf(allianceDesRead::getFlagIcon(target["allianceFlag"].integer(), true)),
                0.5);
      return look;
    }
    case mapObjNewTrialCity:
      if (isFirstKind) return {site, pictureOf("junshitandingbao_chengchi.png")};
      return {site, pictureOf("icon_paotai_dj.png"), 0.8};
    case mapTypeFamousCity: {
      const bool isSpecial = target["subMapType"].integer() == gFamousCityType::special;
      return {site,
              pictureOf(isSpecial ? "icon_famous_city_build_high.png"
                                  : "icon_famous_city_build_low.png"),
              0.7};
    }
    case mapTypeNeutralBuild:
      return {site, pictureOf(worldMapDefine::getNeutralBuildingModel(id)), 0.7};
    case mapObjAncientRemains:
      return {site, pictureOf("junshitandingbao_chengchi.png")};
    case mapObjTypeTory:
      return {target["allianceAbb"].text() + site, pictureOf("Map_build_troy.png")};
    case mapTypeWorshipBull:
      return {warTargets::bossNameWithLv(type, lv), effectOf(boss), 1.2};
    case mapTypeWildCattleRider: {
      // The type and the level together determine the rider, and both name and picture are looked
      // up by that id instead of by the type.
      const Value rider = warTargets::riderId(type, lv);
      return {warTargets::bossNameWithLv(rider, lv),
              pictureOf(warTargets::bossShow(rider)["BuildUpIcon"].text()), 0.85};
    }
    default:
      return unknown();
  }
}
