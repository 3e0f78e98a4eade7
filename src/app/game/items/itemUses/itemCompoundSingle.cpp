/*
 * Shows one material's picture with its held and needed counts, and a tip while the cell is held
 * down. setMaterial() must come first, because the counting functions and the touch handler read
 * what it stores. getMergeCount() refreshes the label as well as returning a number, so asking a
 * cell for its count also redraws it. The screen and the list are held weakly.
 */
#include "app/game/items/itemUses/itemCompoundSingle.h"

#include <cmath>

#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/HtmlRichText.h"
#include "app/constdef/edition.h"
#include "app/state/items/backpackCtrl.h"
#include "engine/scene/touch.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(itemCompoundSingle);

namespace {

constexpr double kHoldSeconds = 0.2;

}  // namespace

void itemCompoundSingle::ctor(const Args&) {
  picture_ = extendedChild<commonItems>(*this, "CCS_commonItems_item");
  if (gzym()) VornDChangeTextToHtml(node().at<Text>("Text_needCount"));
  frame_->setSwallowsTouches(false);
  frame_->onTouch([this](const Touch& touch) { touched(touch); });
}

void itemCompoundSingle::setMaterial(const Value& material, View& screen, ScrollView& scroll) {
  material_ = material;
  screen_ = &screen;
  scroll_ = &scroll;
  picture_->initData({{"itemID", material["id"]}});
  updateCount();
}

void itemCompoundSingle::updateCount() {
  const double held = module<backpackCtrl>().getItemCount(material_["id"]);
  const double needed = material_["count"].num();
  const Table counts{{"member", thousandsText(held)}, {"total", thousandsText(needed)}};
  Text& label = node().at<Text>("Text_needCount");
  if (gzym()) {
    label.setText(i18n_html("common_text_155", counts,
                            {{"member", inColor(held >= needed ? "#FFFAC8" : "#FF191C")},
                             {"total", inColor("#FFFFFF")}}));
  } else {
    label.setText(i18n("common_text_155", counts));
    label.setTextColor(held >= needed ? Color{255, 255, 255} : Color{255, 0, 0});
  }
}

double itemCompoundSingle::getMergeCount() {
  updateCount();
  const double held = module<backpackCtrl>().getItemCount(material_["id"]);
  // Rounds down: 7 held and 3 needed give 2. The minimum of 1 avoids dividing by zero.
  return std::floor(held / std::max(1.0, material_["count"].num()));
}

// Shows what the item is while a finger rests on it.
void itemCompoundSingle::touched(const Touch& touch) {
  // Movement neither cancels the wait nor hides the tip.
  if (touch.phase == TouchPhase::Moved) return;
  // A new touch or the end of one stops the pending tip; hold_ goes back to 0 so that the same
  // timer isn't cancelled twice.
  node().cancel(std::exchange(hold_, 0));
  if (touch.phase != TouchPhase::Began) return tip_.hide();
  if (!VornDIsNodeVisibleOnScroll(*frame_, scroll_.get(), touch)) return;
  hold_ = node().after(kHoldSeconds, [this] {
    // The screen may close during the wait.
    if (screen_) tip_.show(*screen_.get(), *frame_, material_["id"]);
  });
}
