/*
 * Shows a title and a description and sizes itself to them. The texts come from an item's id or
 * straight from the caller, and each way ends in arrange(), which measures the visible lines,
 * resizes the tip and stacks the lines from the top.
 */
#include "app/facade/items/commonItemTips.h"

#include <algorithm>

#include "app/state/overall/publicRead.h"

VIEW_CLASS(commonItemTips);
VIEW_OPERATION(commonItemTips, customName);
VIEW_OPERATION(commonItemTips, customDes);
VIEW_OPERATION(commonItemTips, initAllianceGift);
VIEW_OPERATION(commonItemTips, getBgWidth);
VIEW_OPERATION(commonItemTips, getBgHeight);
VIEW_SAMPLE(commonItemTips, [] { return Args{200101}; });

namespace {

constexpr double kMargin = 16;
constexpr double kGap = 8;

}  // namespace

// The tip lies above its screen and lets all touches through.
void commonItemTips::construct() {
  basePanel::construct();
  notAddToManager = true;
  node().setTouchEnabled(false);
  // Hidden lines take no room in arrange().
  castleLv_->setVisible(false);
  lordLv_->setVisible(false);
}

void commonItemTips::initData(const Args& data) {
  customData(publicRead::getName(data[0]), publicRead::getDes(data[0]));
}

void commonItemTips::customName(const std::string& text) {
  name_->setText(text);
  arrange();
}

void commonItemTips::customDes(const std::string& text) {
  des_->setText(text);
  arrange();
}

void commonItemTips::customData(const std::string& title, const std::string& text) {
  // Sets the name directly and not through customName(), so that the layout runs once, with both
  // texts in place.
  name_->setText(title);
  customDes(text);
}

void commonItemTips::initAllianceGift(const std::string& title, const std::string& text) {
  customData(title, text);
}

void commonItemTips::setDesAlign(int align) { des_->setAlign(Align(align)); }

void commonItemTips::setBgHeight(double height) {
  leastHeight_ = height;
  arrange();
}

// Makes the tip as tall as its texts, which are lined up from the top edge.
void commonItemTips::arrange() {
  // An empty name is hidden, so it costs neither its height nor a gap.
  name_->setVisible(!name_->text().empty());
  // A description 40 high and a name 20 high give 40 + 32 + 20 + 8 = 100.
  double text = des_->height() + 2 * kMargin;
  if (name_->isVisible()) text += name_->height() + kGap;
  for (Text* line : {castleLv_.get(), lordLv_.get()})
    if (line && line->isVisible()) text += line->height() + kGap;
  double height = std::max(text, leastHeight_), width = background_->width();
  node().setSize(width, height);
  if (Node* root = node().child("ccsView")) root->setSize(width, height);
  background_->setSize(width, height);
  background_->setPosition(width / 2, height / 2);
  double y = height - kMargin;
  // In that example y starts at 84: the name is placed at 74, the description at 36, and its lower
  // edge at 16 leaves the bottom margin. Extra height from setBgHeight() stays empty below the
  // texts.
  for (Text* line : {name_.get(), castleLv_.get(), lordLv_.get(), des_.get()}) {
    if (!line || !line->isVisible()) continue;
    line->setY(y - line->height() / 2);
    y -= line->height() + kGap;
  }
}
