// The bonuses that a dress gives while it is worn and while it is owned, on a small panel beside a
// screen.
#pragma once

#include "app/constdef/ids.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/view.h"

class castleBuffInfoSingle : public View {
 public:
  void initData(DressId dressId);

 private:
  Child<Image> bg_{this, "Image_bg"};
};
