/*
 * Changes the shop cell's name colour, centres its price and handles the separate text of the hot
 * mark.
 */
#include "app/common/language/mirroring.h"
#include "app/common/nodes/rowCentering.h"
#include "app/game/items/bag/shopSingleItem.h"

class zym_shopSingleItem : public shopSingleItem {
 public:
  void setHotVisible(bool isVisible) override {
    shopSingleItem::setHotVisible(isVisible);
    hotText_->setVisible(isVisible);
  }

 protected:
  Color nameColor() const override { return {41, 23, 8}; }
  // `showPrice` calls this last, when the texts have their final widths.
  void arrangePrice() override { VornDToCenter(priceRow_.get(), 10, VornDFIsRA(), false, true); }
  // Redraws from the stored goods, without asking the shop for new ones.
  void timeOutUpdate() override { updateView(); }

 private:
  Child<Text> hotText_{this, "Text_hot"};
};

VIEW_OVERLAY(shopSingleItem);
