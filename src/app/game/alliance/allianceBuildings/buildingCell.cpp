/*
 * Fills the parts that the cells for the alliance's buildings share and leaves the rest to
 * subclasses. initData stores the building, draws its picture and name, hides the place link and
 * the build button, and then calls showEntry, where a subclass can use showHP, showPlace and
 * setBuildEnabled. askToBuild leads from the question about the cost to placing the building on
 * the map.
 */
#include "app/game/alliance/allianceBuildings/buildingCell.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/world/alliancePlacing.h"
#include "app/game/alliance/allianceBuildings/buildingPicture.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/world/worldMapDefine.h"

namespace {

constexpr Size kPicture{250, 180}, kSmallPicture{190, 98};
constexpr Color kTitle{255, 255, 255}, kDimTitle{200, 200, 200};
constexpr Color kLink{0, 138, 235};

}  // namespace

void buildingCell::construct() {
  basePanel::construct();
  node().setAnchor(0.5, 1);
  node().setTouchEnabled(false);
}

void buildingCell::ctor(const Args&) {
  // The handler reads entry_ when the tap comes, so it is bound once and still fits after initData
  // has stored another building.
  bindCellTap(*pos_, [this] { alliancePlacing::lookAt(entry_.bid(), entry_.getPos()); });
  bindCellTap(node().at("Button_info"),
              [this] { openPanel("allianceBuildMainInfoView", {entry_}); });
}

void buildingCell::initData(const Args& data) {
  entry_ = data[0];
  showBuildingPicture(*picture_, worldMapDefine::getAllianceBuildModel(entry_.bid()),
                      gzym() ? kSmallPicture : kPicture);
  Text& name = node().at<Text>("Text_name");
  name.setText(allianceDesRead::getBuildName(entry_.bid()));
  // Both start hidden, because a cell that is filled again may still show those of its previous
  // building.
  pos_->setVisible(false);
  build_->setVisible(false);
  showEntry();
}

void buildingCell::showHP(double points) {
  hp_->setText(i18n("common_text_2996") + " " +
               i18n("common_text_155",
                    {{"member", thousandsText(points)}, {"total", thousandsText(entry_.HPMax())}}));
}

void buildingCell::showPlace() {
  const CityTile pos = entry_.getPos();
  place_->setText(i18n("common_text_2155", {{"x", pos.x}, {"y", pos.y}}));
  VornDDrawTextUnderLine(*place_, kLink);
  pos_->setVisible(true);
}

void buildingCell::setBuildEnabled(bool isEnabled) {
  build_->setBright(isEnabled);
  build_->setTitleColor(isEnabled ? kTitle : kDimTitle);
}

void buildingCell::askToBuild(const Placing& how) {
  alliancePlacing::askCost(entry_.bid(), how.order, own([this, how] {
                             const auto start = alliancePlacing::startTile();
                             // The tile is looked up only after the question about the cost.
                             // Without one, a tip gives the caller's noPlace text and nothing is
                             // placed.
                             if (!start)
                               return void(VornDShowMsgTip(i18n(how.noPlace), {}, &*build_));
                             // Works on a copy, so that `order` doesn't end up in the table that
                             // the caller passed.
                             Table data = how.layInstanceData.copy();
                             data.set("order", how.order);
                             alliancePlacing::place(
                                 *start, worldMapLayInstanceTypeDef::layInstanceAllianceManor, data,
                                 how.toScale);
                           }));
}
