/*
 * Gives the item's background the size of its new picture, at a scale of 1.
 */
#include "app/game/items/bag/shrinkingDetailView.h"

class zym_itemDetailView : public shrinkingDetailView {
 public:
  void setItemBg(const std::string& frame) override {
    auto* background = &node().at<Image>("Image_3");
    background->setFrame(frame);
    // Without a frame there is no size to take, so the old one stays.
    if (background->frame()) background->setSize(background->frame()->size);
    background->setScale(1);
  }
};

VIEW_OVERLAY(itemDetailView);
