/*
 * Gives the item's info its own text colours and positions, and opens a hero's details in a panel
 * of its own.
 */
#include "app/common/panels/panelFactory.h"
#include "app/game/items/bag/itemSingleInfo.h"

class zym_itemSingleInfo : public itemSingleInfo {
 protected:
  const Look& look() const override {
    static constexpr Look kLook{.title = {88, 29, 0},
                                .usable = {375, 100},
                                .usableWithTime = {375, 70},
                                .findable = {375, 100},
                                .plain = {533, 70},
                                .time = "#bf1402",
                                .aroundTime = "#000000"};
    return kLook;
  }

  void showHero(const Value& hero) override {
    Handle<basePanel> panel = VornDCreatePanel("heroDetailView");
    // The panel gets a list with just this hero, then the hero as its data, and is shown last,
    // when both are set.
    panel->call("setHeroIdList", {Table::list({hero})});
    panel->initData({hero});
    panel->show();
  }
};

VIEW_OVERLAY(itemSingleInfo);
