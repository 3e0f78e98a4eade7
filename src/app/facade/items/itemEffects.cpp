#include "app/facade/items/itemEffects.h"

#include "app/common/strings/numberText.h"
#include "app/state/overall/publicRead.h"

namespace {

constexpr double kWrittenOut = 100000;  // from this count on, numbers are shortened

// Cells are square, so the width is used for both directions.
Point middleOf(const Node& square) { return {square.width() / 2, square.width() / 2}; }

}  // namespace

Node* placeItemEffect(Node& holder, const Ref<Node>& effect, Point middle) {
  if (Node* old = holder.child("ef_node")) old->removeFromParent();
  if (!effect) return nullptr;
  effect->setName("ef_node");
  effect->setPosition(middle);
  effect->setTouchEnabled(false);
  return holder.add(effect, 1);
}

void VornDShowItemeQualityEffect(ThingId itemID, Node* bg, Node* frame) {
  if (bg) placeItemEffect(*bg, publicRead::getQualityEf(itemID), middleOf(*bg));
  if (frame) placeItemEffect(*frame, publicRead::getQualityEfFrame(itemID), middleOf(*frame));
}

std::string itemCountText(const Value& count) {
  return count.num() < kWrittenOut ? thousandsText(count)
                                   : VornDConvertNumberWithUnit(count).text();
}
