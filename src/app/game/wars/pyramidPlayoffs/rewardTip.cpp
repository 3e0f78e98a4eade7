/*
 * Creates one item tip on the first show() and places it inside that list; later calls only
 * refill, move or hide it, so a rewardTip belongs to a single list.
 */
#include "app/game/wars/pyramidPlayoffs/rewardTip.h"

#include <algorithm>

#include "app/common/language/mirroring.h"

namespace {

constexpr double kScale = 0.8, kAside = 110;
constexpr int kAboveRows = 2;

}  // namespace

void rewardTip::show(ScrollView& list, const Node& item, const Value& id, double above,
                     bool isAtItem) {
  if (!tip_) {
    tip_ = createView<commonItemTips>();
    tip_->node().setScale(kScale);
    tip_->node().setX(list.width() / 2 + VornDFSign(kAside));
    list.inner().addChild(tip_.node(), kAboveRows);
  }
  tip_->initData({id});
  Node& tip = tip_->node();
  tip.setVisible(true);
  const Point at = list.inner().toNode(item.parent()->toWorld(item.position()));
  if (isAtItem) {
    const double half = tip.box().width / 2;
    tip.setX(std::clamp(at.x, half, list.width() - half));
  }
  // The visible top edge in the content's coordinates: with a height of 900 and an offset of 200
  // it is 700.
  const double top = list.innerSize().height - list.offset().y;
  tip.setY(at.y + above);
  if (tip.box().top() > top) tip.setY(at.y - above);
}

void rewardTip::hide() {
  if (tip_) tip_->node().setVisible(false);
}
