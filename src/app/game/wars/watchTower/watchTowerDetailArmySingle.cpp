/*
 * Shows one rally member's name, level, head and soldier count, with a background that is sized
 * separately. The sender's table is kept in between, so initData must run before
 * setImgArmyBgContentsize.
 */
#include "app/game/wars/watchTower/watchTowerDetailArmySingle.h"

#include "app/common/language/i18n.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/game/wars/watchTower/marchKinds.h"

VIEW_CLASS(watchTowerDetailArmySingle, .isPart = true);

void watchTowerDetailArmySingle::initData(const Table& origin) {
  origin_ = origin;
  name_->setText(origin["name"].text());
  const Value level = origin["level"];
  level_->setText(level.isNothing() ? neededLevelText(WATCH_TOWER_VIEW_LORD_LV)
                                    : i18n("common_text_2485", {{"lv", level}}));
  // Without a head id the picture from the layout stays.
  if (origin.has("headid"))
    VornDGetHeadFromManager(&node().at("imgHead"), origin["headid"], origin["avatar"], false,
                            origin["uid"]);
  // A missing count hides the text instead of showing a needed tower level.
  power_->setVisible(origin.has("totalCount"));
  power_->setText(origin["totalCount"].text());
}

void watchTowerDetailArmySingle::setImgArmyBgContentsize(Size size) {
  ground_->setSize(size);
  ground_->setVisible(gzym() && origin_.has("totalCount"));
}
