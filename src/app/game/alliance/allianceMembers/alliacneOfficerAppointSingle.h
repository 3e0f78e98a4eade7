// The head of a group of candidates for a post. The candidates are rows of their own.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/pictures/sprite.h"

class alliacneOfficerAppointSingle : public basePanel {
 public:
  using Callback = Fn<void(int group, bool isExpanded)>;

  void ctor(const Args& params) override;
  // {1 for the members or 2 for the applicants, whether they are shown}
  void initData(const Args& args) override;
  void setClickCallBack(Callback callback) { callback_ = std::move(callback); }
  void setState(bool isExpanded);

 private:
  int index = 0;
  bool isExpanded_ = false;
  Callback callback_;
  Child<Sprite> arrow_{this, "Sprite_FLIP_arr"};
};
