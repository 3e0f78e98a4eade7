/*
 * Builds the scene on which dresses are tried on: a castle on a tiled ground, and sample troops
 * that march along a line. The castle is a child of the ground, while the army is a separate node
 * on the screen, drawn above the ground. Both start hidden, and show chooses which of them can be
 * seen. wear hands a dress to the castle or to the troops, so build and buildArmy have to run
 * before show or wear, which use those nodes directly.
 */
#include "app/game/dress/dressStage.h"

#include "app/constdef/dressDef.h"
#include "app/constdef/mapDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"

namespace {

// Behind the layout, and behind the dark around the castle.
constexpr int kGroundZ = -3, kArmyZ = -2;
constexpr double kNameBelow = 82, kEffectSize = 0.5;

// Gives the preview one army of four groups, 7000 troops in all (three times 2000 and once 1000).
// The player's real troops play no part in it.
Table troops() {
  auto group = [](int id, double num) { return Table{{"id", id}, {"num", num}}; };
  return Table::list({Table{{"armyList", Table::list({group(401, 2000), group(501, 2000),
                                                      group(601, 2000), group(710, 1000)})}}});
}

}  // namespace

void dressStage::build(Node& screen, const Ground& how) {
  // The old castle hangs on the old ground, so removing the ground takes both off the screen
  // before new ones are made.
  if (ground_) ground_->removeFromParent();
  ground_ = make<Image>(how.frame);
  ground_->setFill(Image::Fill::Tile);
  ground_->setAnchor(0, 0);
  ground_->setPosition(how.area.corner());
  ground_->setSize({how.area.width, how.area.height});
  ground_->setOpacity(0);
  screen.addChild(ground_, kGroundZ);

  castle_ = make<worldMapBuilding>();
  castle_->initCityData(
      {{"isSafe", false},
       {"playerID", ownUid()},
       {"cityLevel", gGetCastleLv()},
       {"leagueFlag", module<allianceMgr>().getAllianceProperty("flag")},
       {"leagueID", module<allianceMgr>().getOwnAid()},
       {"nameBox", module<dressCtrl>().getCurDressID(gDressType::CASTLE_NAMEPLATE)},
       {"castleSkin", how.castleSkin},
       {"official", module<lordInfoCtrl>().getLordInfo().official()}});
  if (castle_->image_crown) castle_->image_crown->setVisible(false);
  for (const Ref<Node>& part :
       {Ref<Node>(castle_->image_name), Ref<Node>(castle_->image_nameBgSkin)})
    part->setY(-kNameBelow);
  castle_->image_level->setVisible(false);
  castle_->setPosition(how.castle);
  castle_->setVisible(false);
  ground_->addChild(castle_);
}

void dressStage::buildArmy(Node& screen, const March& how) {
  army_ = make<Node>("armyNode");
  army_->setPosition(how.middle);
  army_->setVisible(false);
  screen.addChild(army_, kArmyZ);
  Ref<worldMapMoveLine> line = make<worldMapMoveLine>(how.begin, how.end);
  line->setMoveLineColor(gMapMoveLineColor::moveLineColorGreen);
  line->showMoveline(0);
  army_->addChild(line);
  troops_ = make<troopsMatrixPreview>();
  troops_->initData(how.begin, how.end, troops());
  troops_->setMoveLine(line);
  troops_->setMoveTimeData({{"currentMoveTime", how.time}, {"moveTimeSpan", how.spans}});
  troops_->beginMove(0);
  army_->addChild(troops_);
}

void dressStage::show(bool castle, bool army) {
  castle_->setVisible(castle);
  army_->setVisible(army);
}

// The type of the dress decides which node changes. A type without a branch changes no dress, but
// the crown is still hidden at the end, so the castle must exist even for a march dress.
void dressStage::wear(const Value& dressId) {
  const std::string type = dressltCtrl::getDressType(dressId);
  if (type == gDressType::CASTLE_NAMEPLATE) {
    castle_->updateCityData({{"nameBox", dressId}});
  } else if (type == gDressType::MARCH) {
    // A classic dress is passed as effect 0, and others by their subtype.
    troops_->marchEffect(dressltCtrl::isClassic(dressId) ? 0 : dressltCtrl::getSubType(dressId),
                         true, kEffectSize);
  } else if (type == gDressType::CASTLE_EFFECT) {
    // The effect is shown on the default castle, so that a skin tried on before doesn't stay
    // beneath it.
    castle_->updateCityData(
        {{"castleSkin", DEFAULT_CASTLE}, {"castleRuneEffect", dressId}, {"fromChangeView", true}});
  } else if (type == gDressType::CASTLE) {
    castle_->updateCityData({{"castleSkin", dressId}});
  }
  if (castle_->image_crown) castle_->image_crown->setVisible(false);
}
