/*
 * Fills a block with entries in two columns, or with a notice if there are none or the tower hides
 * them. The base class does the layout, while the two derived classes supply the names, the text
 * for an empty list and the needed tower level. A caller picks either initData or unlock and then
 * reads the height.
 */
#include "app/game/wars/watchTower/watchTowerDetailSkills.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/game/wars/watchTower/marchKinds.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/player/lordSkillDesRead.h"
#include "engine/layout/layout.h"

VIEW_CLASS(watchTowerDetailScience, .isPart = true);
VIEW_CLASS(watchTowerDetailTalent, .isPart = true);

namespace {
constexpr double kRow = 40, kMargin = 10;
}

void watchTowerDetailSkills::initData(const Table& entries) {
  if (entries.isEmpty()) return setChildText(node(), "Text_notice", i18n(emptyText()));
  Node& ground = node().at("Image_bgMiddle");
  // Two entries share a row, and the whole-number division rounds up: five entries give 3 rows and
  // 3 * 40 + 20 = 140.
  ground.setSize({ground.width(), (entries.size() + 1) / 2 * kRow + 2 * kMargin});
  for (int i = 1; i <= entries.size(); ++i) addEntry(i, entries[i]);
}

void watchTowerDetailSkills::addEntry(int number, const Value& entry) {
  Ref<Node> cell = loadLayout("watchTowerDetailEntry");
  // Entries count from 1. If VornDFPosX leaves x as it is, entry 1 stands at (35, -30), entry 2 at
  // (-270, -30) and entry 3 at (35, -70).
  cell->setPosition(VornDFPosX(305 * (number % 2) + 50) - 320,
                    -kRow * ((number + 1) / 2) + kMargin);
  Text& level = cell->at<Text>("textLv");
  level.setText("Lv" + entry.table()[2].text());
  level.setTextColor(gzym() ? Color{200, 200, 200} : Color{190, 30, 0});
  Text& name = cell->at<Text>("textName");
  name.setText(nameOf(entry.table()[1]));
  VornDSingleLineScale(name);
  name.setTextColor(gzym() ? Color{200, 200, 200} : Color{215, 195, 155});
  node().addChild(cell);
}

void watchTowerDetailSkills::unlock() {
  constexpr int kLetters = 20;
  // The background keeps its size from the layout, which returnHeigh then reports.
  setChildText(node(), "Text_notice", neededLevelText(neededLevel()));
  node().at<Text>("Text_notice").setFontSize(kLetters);
}

std::string watchTowerDetailScience::nameOf(const Value& id) const {
  return collegeDesRead::getName(id);
}
int watchTowerDetailScience::neededLevel() const { return WATCH_TOWER_VIEW_SCIENCE; }

std::string watchTowerDetailTalent::nameOf(const Value& id) const {
  return lordSkillDesRead::getName(id);
}
int watchTowerDetailTalent::neededLevel() const { return WATCH_TOWER_VIEW_TALENT; }
