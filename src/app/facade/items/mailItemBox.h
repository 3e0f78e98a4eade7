// An item's picture on the background of its quality, which can fade in and out. The origin is the
// middle.
#pragma once

#include "engine/pictures/sprite.h"
#include "engine/scene/view.h"

class mailItemBox : public View {
 public:
  void initWithData(const Table& item);  // {id}
  double getItemWidth() const { return background_->width(); }
  double getItemHeight() const { return background_->height(); }

  void setNodeOpacity(double opacity) { node().setOpacity(opacity); }
  void runAnimFadeIn(double seconds);
  void runAnimFadeOut(double seconds);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  Child<Image> background_{this, "Image_bg"};
  Child<Image> icon_{this, "Image_item"};
};
