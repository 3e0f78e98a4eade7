/*
 * Fills one row of a choice list with an item's picture, name and count, and passes taps to the
 * callback that its owner sets. A tap doesn't mark the row; the owner does that with select and
 * unSelect.
 */
#include "app/game/items/itemUses/optionalPropsSingleView.h"

#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/state/overall/publicRead.h"

VIEW_CLASS(optionalPropsSingleView, .isPart = true);

namespace {

constexpr const char* kLetterMark = "\u061C";  // the following text reads from right to left

}  // namespace

void optionalPropsSingleView::ctor(const Args&) {
  picture_ = extendedChild<rewardEventItem>(*this, "CCS_rewardEventItem_item");
  unSelect();
  // Reads the callback at the tap, so it can be set after the row is created.
  bindCellTap(node().at("FLIP_Panel_bg"), [this] { chosen_(*this); });
}

void optionalPropsSingleView::initData(const Table& entry) {
  entry_ = entry;
  picture_->initData({{"itemID", getItemId()}});
  // The count stands in the text after the name instead.
  picture_->hideItemCount();
  setChildText(node(), "Text_name",
               publicRead::getName(getItemId()) + " x" + (VornDFIsRA() ? kLetterMark : "") +
                   thousandsText(getItemCount()));
}
