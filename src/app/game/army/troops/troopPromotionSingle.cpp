/*
 * Shows one kind with its picture and count, and reports when it is chosen. A tap and the screen's
 * own first choice both go through `defaultSelection`, which marks the cell and calls the
 * callback, so the callback must be set before. The cell stays marked until the screen passes its
 * kind to `getBtnTag`.
 */
#include "app/game/army/troops/troopPromotionSingle.h"

#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/armyDef.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyLogic.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

VIEW_CLASS(troopPromotionSingle);

void troopPromotionSingle::ctor(const Args&) {
  item_ = extendedChild<soldierItem>(*this, "CCS_soldierItem");
  select_->setVisible(false);
  bindCellTap(*button_, [this] { defaultSelection(); });
}

void troopPromotionSingle::initData(int id) {
  id_ = id;
  button_->setTag(id);
  const auto special = module<armyCtrl>().getArmySpecialInfo(id);
  // A level without a background of its own gets the first one.
  const std::string_view* background = gArmySpeicalBg6.find(armyLogic::getArmyOrTrapLv(id));
  node().at("spriteBg").showFrame(background ? *background : gArmySpeicalBg6[1]);
  node().at("Sprite_frame").setVisible(special.has_value());
  item_->initData(id, special);
  Text& name = node().at<Text>("TextName");
  name.setText(armyDesRead::getName(id, special.has_value()));
  if (gzym()) {
    Sprite& picture = node().at<Sprite>("imageArmy");
    picture.setFrame(armyDesRead::getPortrait(id));
    // The factor multiplies the present scale, so a cell is filled only once; a second time would
    // give 1.28 * 1.28. The list makes new cells instead of refilling old ones.
    if (armyDesRead::getBuildID(id) == BUILDID::FORTRESS) picture.setScale(picture.scale() * 1.28);
  } else {
    armyDesRead::changePromotionImgDisplay(id, node().at<Sprite>("Sprite_army"), 0.5);
  }
  updateCount();
}

void troopPromotionSingle::updateCount() {
  setChildText(node(), "TextHave",
               thousandsText(module<armyCtrl>().getArmyCount(id_, gArmyOpType::normal)));
  VornDToCenter(&node().at("Node_have"), 10, VornDFIsRA());
}

void troopPromotionSingle::defaultSelection() {
  select_->setVisible(true);
  // A chosen cell takes no more taps, so the choice isn't reported twice. `getBtnTag` turns them
  // on again.
  button_->setTouchEnabled(false);
  chosenId_ = id_;
  callBack_(id_);
}

void troopPromotionSingle::getBtnTag(int id) {
  if (id != id_) return;
  select_->setVisible(false);
  button_->setTouchEnabled(true);
}
