// A row of `buildInfoPanel`: one of the building's values, such as its production.
#pragma once

#include <optional>

#include "app/common/panels/baseView.h"
#include "app/constdef/ids.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class buildInfoSingle : public baseView {
 public:
  void ctor(const Args& row) override {
    if (row[0].isTable()) initData(row[0].table(), row[1]);
  }
  // {title, value, plusValue, moreInfoType, infoDesType, key}
  void initData(const Table& row, BuildingId bid);
  void setIndex(int index) { bg_->setVisible(index % 2 == 0); }
  // The position of the label with the added value; nothing while it is hidden.
  std::optional<double> getPlusX() const;
  void setPlusX(double x);

 private:
  void showPlus(const Value& plusValue);
  void help() const;

  Child<Node> bg_{this, "imgBg"};
  Child<Image> icon_{this, "Image_icon"};
  Child<Text> des_{this, "Text_des"}, value_{this, "Text_value"}, plus_{this, "Text_plus"};
  Child<Button> help_{this, "Button_help"};
  Table row_;
};
