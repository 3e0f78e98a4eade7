// What lies in the bag, by kinds, in rows of four. A tap on a thing opens its information below its
// row. Its origin is its upper left corner.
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
  // Shows what companions use instead; call it before the view enters the scene.
  void setIsBeautyBag(bool flag);
  // "btnAll", "btnRes", "btnWar", "btnBuf" or "btnOther".
  void jumpToTab(const std::string& btnName);
  // Opens the information of that item. False when it isn't in the bag.
  bool jumpToItem(ItemId itemID);
  // What the player has looked through is new no more.
  void removeRedPoint();

  void onMessageListener() override;
  void onEnterPanel() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

 protected:
  struct Look {
    double tipH;          // of the information
    double singleH;       // of a cell with the gap below
    double offsetHeight;  // more between two rows
    double scrollHeight;  // of the screen, beside the list
    double columnStep;
    double columnEnd;    // of the last column, from the end of the row
    double columnWidth;  // with what is free beside the row
    Color light, dark;   // the titles of the chosen tab and of the others
    int guideItem;
  };
  virtual const Look& look() const;
  virtual void initUi() {}
  // What lies on the chosen cell.
  virtual Ref<Node> createLineLight() const;
  virtual void refreshBtnTextColor(Button& chosen);
  // Below a row, whose first cell it is.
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
  int placeOf(ItemId itemID) const;

  Child<ScrollView> scroll_{this, "Size_ScrollView_bag"};
  Child<Node> line_{this, "Node_line"};
  Handle<itemSingleInfo> info_;
  Ref<Node> lineLight_;
  std::vector<BagItem> items_;
  std::vector<Handle<itemSingleView>> cells_;
  int tab_ = 0;
  std::set<int> visitedTabs_;  // their gItemClassifyType
  int selected_ = -1;          // the place of a cell
  Value selectedItem_;
  std::optional<double> newItemTop_;  // the first new thing, from the upper end of the content
  TimerId jumpTimer_ = 0;             // to the new things of a kind
  bool isUsing_ = false;              // the effect runs, after which all is filled anew
  bool isBeautyBag_ = false;
};
