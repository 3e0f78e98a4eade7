// The items in the bag, by category, in rows of four. A tap on an item opens its information below
// the row. The view's origin is its upper left corner.
#pragma once

#include <optional>
#include <set>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/facade/items/itemSingleView.h"
#include "app/game/items/bag/itemSingleInfo.h"
#include "engine/widgets/scrollView.h"

class bagItemsView : public basePanel {
 public:
  // Shows only the presents for companions. Must be called before the view enters the scene.
  void setIsBeautyBag(bool flag);
  // `btnName` is "btnAll", "btnRes", "btnWar", "btnBuf" or "btnOther".
  void jumpToTab(const std::string& btnName);
  // Opens the item's information. Returns false when the item isn't in the bag.
  bool jumpToItem(ItemId itemID);
  // Removes the marks of new items in all categories that the player has opened.
  void removeRedPoint();

  void onMessageListener() override;
  void onEnterPanel() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

 protected:
  struct Look {
    double tipH;          // height of the item information
    double singleH;       // height of a cell and the gap below it
    double offsetHeight;  // an additional gap between two rows
    double scrollHeight;  // the height of all that is above and below the list
    double columnStep;
    double columnEnd;  // the distance from the last column to the end of the row
    // The width of a column. If `columnEnd` is 0, this includes the margin at the end of the row.
    double columnWidth;
    Color light, dark;  // title colours of the selected tab and the others
    int guideItem;
  };
  virtual const Look& look() const;
  virtual void initUi() {}
  // Creates the mark for the selected cell.
  virtual Ref<Node> createLineLight() const;
  virtual void refreshBtnTextColor(Button& chosen);
  // Adds the line below a row to the row's first cell.
  virtual void setItemFGX(Node& cell) {}
  void ctor(const Args& params) override;

  std::vector<Button*> tabs_;

 private:
  int category() const { return tabs_[std::size_t(tab_)]->tag(); }
  void updateCurBtn(int tab);
  void initTabNew();

  void updateData();
  void itemListSort();
  void uiForBeauty();
  static std::size_t getShowUnitNumWithNun(std::size_t count);
  void addScrollView();
  Handle<itemSingleView> newCell();
  void fillCells();
  Table newItems() const;
  void unmarkSeen();
  void keepSelection();
  void placeCells(int openRow);
  double rowPitch() const { return look().singleH + look().offsetHeight; }
  double columnX(int column) const;
  void scrollJumpToNew();
  void scrollToCell(int place);

  void singleItemClick(int place);
  void select(int place);
  void unselect();
  void openItemInfo();
  void scrollToItemInfo();
  void closedItemInfo();
  void addItemUseEffect();
  bool isUpmost() const;
  int placeOf(ItemId itemID) const;

  Child<ScrollView> scroll_{this, "Size_ScrollView_bag"};
  Child<Node> line_{this, "Node_line"};
  Handle<itemSingleInfo> info_;
  Ref<Node> lineLight_;
  std::vector<BagItem> items_;
  std::vector<Handle<itemSingleView>> cells_;
  int tab_ = 0;
  std::set<int> visitedTabs_;  // the gItemClassifyType of each tab that the player has opened
  int selected_ = -1;
  Value selectedItem_;
  std::optional<double> newItemTop_;  // the top of the first new item, from the top of the content
  TimerId jumpTimer_ = 0;             // scrolls to the new items
  bool isUsing_ = false;              // an item's effect is playing; the bag is updated afterwards
  bool isBeautyBag_ = false;
};
