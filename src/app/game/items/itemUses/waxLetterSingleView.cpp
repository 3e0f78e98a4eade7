/*
 * Tells a tap on a cell from a hold. Each new touch sets the used-up flag afresh and, if it is
 * inside the cell, starts a timer. If the timer fires before the finger drags or lifts, the press
 * callback gets the cell, and the flag keeps the same touch from also choosing the item.
 */
#include "app/game/items/itemUses/waxLetterSingleView.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/textFields.h"
#include "app/state/items/backpackltCtrl.h"
#include "engine/scene/touch.h"

VIEW_CLASS(waxLetterSingleView, .isPart = true);

namespace {

constexpr double kHoldSeconds = 0.2;
constexpr Color kWhite{255, 255, 255}, kNotGiven{127, 127, 127};

}  // namespace

void waxLetterSingleView::ctor(const Args&) {
  itemSingleView::ctor({});
  setItemClickDelegate(
      [this](itemSingleView&, const Touch& touch, bool isInside) { touched(touch, isInside); });
}

// Ignores the touch that closes the keyboard: it isn't meant to choose an item.
void waxLetterSingleView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UI_COMMON_EDITBOX_CLOSE",
                  [this](const Table&) { isUsedUp_ = true; });
}

void waxLetterSingleView::setData(const Table& record) {
  initData(record);
  const Value id = record["itemData"]["id"];
  if (!id.isNothing())
    for (const char* part : {"Image_bg", "Image_item"})
      item->at(part).setColor(backpackltCtrl::canGive(id) ? kWhite : kNotGiven);
  setNewVisible(false);
}

void waxLetterSingleView::setChosen(Fn<void(waxLetterSingleView&)> chosen) {
  setItemDelegate([this, chosen = std::move(chosen)](itemSingleView&) {
    if (!isUsedUp_) chosen(*this);
  });
}

void waxLetterSingleView::touched(const Touch& touch, bool isInside) {
  if (touch.phase == TouchPhase::Moved) {
    // Dragging cancels the hold. A small move that doesn't count as a drag leaves the timer
    // running.
    if (touch.isDragged) node().cancel(std::exchange(hold_, 0));
    return;
  }
  node().cancel(std::exchange(hold_, 0));
  if (touch.phase != TouchPhase::Began) return pressed_(nullptr);
  // Without this new start, one hold would keep later taps from choosing the item.
  isUsedUp_ = endsWriting();
  if (!isInside) return;
  hold_ = node().after(kHoldSeconds, [this] {
    isUsedUp_ = true;
    pressed_(this);
  });
}
