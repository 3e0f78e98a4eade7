// A dress in the strip of a dress-up screen.
#pragma once

#include "app/state/dress/dressCtrl.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class castleChangeScrollSingle : public View {
 public:
  // `tag` is the dress's gDressType as a number.
  void initData(const DressRecord& record, int tag = 1);
  void updateRed();
  Text* getName() const { return &*name_; }
  const DressRecord& getClassData() const { return data_; }
  Sprite* getIcon() const { return &*icon_; }
  Image* getBg() const { return &*bg_; }

 private:
  DressRecord data_;
  Child<Image> bg_{this, "Image_bg"};
  Child<Sprite> icon_{this, "Sprite_icon"};
  Child<Text> name_{this, "Text_name"};
  Child<Node> new_{this, "Sprite_new"};
  Child<Node> worn_{this, "Sprite_gou"};
};
