// The contents of a pack: the items that are always in it, and those that may be.
#pragma once

#include <vector>

#include "app/common/panels/touchBaseView.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class itemDetailView : public touchBaseView {
 public:
  void initData(const Args& data) override;  // the pack's id
  // Shows contents from the caller: {icon, name, des, itemList, randomItemList}. The lists contain
  // {itemID, num}.
  void initFakeData(const Table& param);
  // Sets the analytics record that each cell hands to the screen it opens. Must be called before
  // `initData`.
  void setLogParam(const Table& record) { logParam_ = record; }

  void setItemImg(const std::string& frame) { icon_->setFrame(frame); }
  void setItemName(const std::string& text);
  void setItemDes(const std::string& text) { des_->setText(text); }
  void setItemDesColor(Color color) { des_->setTextColor(color); }
  virtual void setItemBg(const std::string& frame) {}
  virtual void setCloseBtnCallback(const Function& callback) {}

 protected:
  static constexpr double kWidth = 547;
  static constexpr int kColumns = 5;

  struct Grid {
    Size cell;
    double beginY;  // how far each cell is above the middle of its row
  };
  virtual Grid grid() const { return {{105, 105}, 7}; }
  // Returns the x of a column's middle in the last row, which has `cells` cells.
  virtual double lastRowToCenter(int column, int cells) const;
  // The width to which names and titles shrink; 0: no limit.
  virtual double nameWidth() const { return 0; }
  // Called with the height that the contents leave empty.
  virtual void shrink(double height) {}

  struct Section {
    std::string title;         // text key
    std::vector<Table> cells;  // {itemID, num}
  };
  // Shows the sections that aren't empty.
  void showSections(const std::vector<Section>& sections);
  // Returns the cells for the entries. An entry with a list of counts has a cell for each count.
  static std::vector<Table> cellsOf(const Table& entries);

  void ctor(const Args& params) override;
  double columnX(double left, int column) const;

  Child<ScrollView> scroll_{this, "ScrollView_content"};
  Child<Button> close_{this, "Button_close"};

 private:
  Ref<Node> createTopTitle(const std::string& title) const;
  Ref<Node> createContent(const std::vector<Table>& cells);

  Child<Image> icon_{this, "Top_item_image"};
  Child<Text> name_{this, "Text_name"};
  Child<Text> des_{this, "Text_des"};
  Child<Node> titleTemplate_{this, "clone_top_panel"};
  Table logParam_;
  Value packId_;
};
