/*
 * Opens and closes a list by showing and hiding the scroll view together with the touch panel
 * behind it. `initBox` connects the touches, and until it has run `expand` does nothing. A tap on
 * a visible row closes the list first and then reports the row.
 */
#include "app/common/widgets/commonDropDownBox.h"

#include "app/common/services/sound.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(commonDropDownBox);

void commonDropDownBox::initBox(ScrollView& scroll, Node* touchPanel) {
  scroll_ = &scroll;
  touchPanel_ = touchPanel;
  // Starts as open because `shrinkEx` returns at once for a closed box, and the list would then
  // stay visible.
  isExpanded_ = true;
  shrinkEx();
  node().onClick([this] {
    VornDPlaySound();
    isExpanded_ ? shrinkEx() : expand();
  });
  scroll.onTouch([this](const Touch& touch) {
    if (touch.phase == TouchPhase::Ended && touch.isTap()) choose(touch.at);
  });
  if (touchPanel) asCloser(*touchPanel).onClick(own([this] { shrinkEx(); }));
}

void commonDropDownBox::choose(Point at) {
  std::vector<Ref<Node>> rows = scroll_->inner().children();
  for (const Ref<Node>& row : rows) {
    if (!row->isVisible() || !row->hits(at)) continue;
    VornDPlaySound();
    shrinkEx();
    return selected_(*row);
  }
}

void commonDropDownBox::expand() {
  if (isExpanded_ || !scroll_) return;
  isExpanded_ = true;
  scroll_->setVisible(true);
  if (touchPanel_) touchPanel_->setVisible(true);
  expanded_();
}

void commonDropDownBox::shrinkEx() {
  if (!isExpanded_) return;
  isExpanded_ = false;
  if (scroll_) scroll_->setVisible(false);
  if (touchPanel_) touchPanel_->setVisible(false);
  noteOldScreen();  // so that a quick second tap doesn't hit what lay below the list
  shrunk_();
}
