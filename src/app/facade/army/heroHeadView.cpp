/*
 * Switches a formation place between a hero's head and the add button. It starts with both hidden;
 * setHeroData then controls the head, and showAddHero the button, independently of each other.
 */
#include "app/facade/army/heroHeadView.h"

#include "app/common/nodes/nodeLookup.h"
#include "engine/layout/layout.h"

VIEW_CLASS(heroHeadView);

Ref<Node> heroHeadView::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("heroHeadView");
}

void heroHeadView::ctor(const Args&) {
  heroItem = extendedChild<rewardHeroItem>(*this, "CCS_rewardHeroItem_hero");
  // Needs heroItem, so it has to follow the line above.
  hideAll();
}

void heroHeadView::hideAll() {
  heroItem->node().setVisible(false);
  showAddHero(false);
}

void heroHeadView::setHeroData(const Table& hero) {
  // Accepts both namings, `heroId` and `level` or `id` and `lv`; the first pair wins.
  Value id = hero["heroId"].isNothing() ? hero["id"] : hero["heroId"];
  // Outside lists, a record without an id counts as 0 and hides the head.
  heroItem->node().setVisible(isListMode_ || id.num() > 0);
  if (isListMode_) heroItem->uiForSimple();
  Value level = hero["level"].isNothing() ? hero["lv"] : hero["level"];
  heroItem->initDataOther({{"heroId", id}, {"level", level}, {"star", hero["star"]}});
}

// A hero's head without level, stars and class, as battles show it.
class simpleHeadItem : public rewardHeroItem {
 public:
  void initData(const Table& hero) override {  // {id = heroId}
    initDataOther({{"heroId", hero["id"]}});
    uiForSimple();
    hideHeroName();
    setHeroUnTouch();
  }
};
VIEW_CLASS(simpleHeadItem);
