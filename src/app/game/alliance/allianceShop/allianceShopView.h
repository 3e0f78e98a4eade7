// The alliance's shop: what members buy with their honour, and what officers stock it with.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/ids.h"
#include "app/state/allianceWorks/allianceStore.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class allianceShopView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void endShow() override;

  // Scrolls to that item when the list is first built.
  void setJumpToItemId(ItemId itemID) { jumpTo_ = itemID; }
  // Shows the store, or the goods with which it can be stocked.
  void changeState(bool isStore);
  void updateScrollWithData();
  void updatePoint();
  // Adds the goods that are no longer in the store to the end of the list, as sold out.
  Table mergeOldShopItem(Table goods);

 private:
  struct Page {
    int type;  // the currency of the page
    const char *list, *button, *title, *icon;
    Ref<eventTable> goods = {};
    Handle<commonLayout> layout = {};
  };
  Page& page() { return pages_[curType == gIDDef::ALLIANCE_HONOR ? 0 : 1]; }
  Table stockingList() const;
  void makeLayout(Page& page);
  void showHelp();

  int curType = gIDDef::ALLIANCE_HONOR;
  Page pages_[2] = {{gIDDef::ALLIANCE_HONOR, "Bottom_Size_ScrollView_items1", "Button_shop",
                     "common_text_266", "Alliance_honor.png"},
                    {gIDDef::ALLIANCE_SCORE, "Bottom_Size_ScrollView_items2", "Button_list",
                     "common_text_032", "Alliance_points.png"}};
  Table allianceItems_;  // all goods that can ever be stocked
  Value remembered_;     // the store's goods as last shown
  Value jumpTo_;
  Child<Node> empty_{this, "Center_Text_notice"};
};
