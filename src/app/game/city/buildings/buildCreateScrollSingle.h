// A building in the list for a free plot.
#pragma once

#include "app/common/panels/baseView.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class buildCreateScrollSingle : public baseView {
 public:
  void ctor(const Args& entry) override {
    if (entry[0].isTable()) initData(entry[0].table());
  }
  void initData(const Table& entry);  // {bid, iscanbuild}
  const Table& entry() const { return entry_; }
  void setIndex(int index) { index_ = index; }
  int getIndex() const { return index_; }

 private:
  Child<Image> icon_{this, "Image_icon"};
  Child<Node> lock_{this, "Image_lock"};
  Child<Text> name_{this, "Text_name"};
  Table entry_;
  int index_ = 0;
};
