/*
 * Turns a plain list of rewards into rows of an eventTable and lets a commonLayout draw them. The
 * layout calls makeCell for a new cell and fillCell to put a row's data into one, so what differs
 * from row to row belongs in fillCell. Both get the same parameters, which the callbacks hold as
 * copies. The caller receives the table and the layout.
 */
#include "app/facade/rewards/rewardScroll.h"

#include "app/common/language/mirroring.h"
#include "app/facade/items/rewardEventItem.h"
#include "engine/widgets/scrollView.h"

namespace {

// Creates a box with the reward in its middle. The list positions the box.
Ref<Node> makeCell(ScrollView* scroll, Size size, const RewardScrollParam& param) {
  // The template itself stays untouched. The copy is made visible because a template may be hidden
  // in its layout; without a template, createView gets null.
  Ref<Node> copy = param.item ? param.item->clone() : nullptr;
  if (copy) copy->setVisible(true);
  Handle<rewardEventItem> reward = createView<rewardEventItem>(copy);
  reward->setScroll(scroll);
  if (param.parentscroll) reward->setParentScorll(param.parentscroll);
  // Half the cell's size is its middle: the default 95 by 80 gives (47.5, 40).
  reward->node().setPosition(size.width / 2, size.height / 2);
  reward->node().setScale(param.scale * param.ccsScale);
  Ref<Node> cell = make<Node>();
  cell->setSize(size);
  cell->addChild(reward.node());
  return cell;
}

void fillCell(const CellInfo& info, const RewardScrollParam& param) {
  // Relies on makeCell having added the reward's node as the first child; anything put in front of
  // it would break this cast.
  auto* reward = &info.cell->children().front()->as<rewardEventItem>();
  if (param.nameColor) reward->setNameColor(*param.nameColor);
  reward->hideItemBottomName(!param.showName);
  reward->setResUseBigImg(param.resUseBigImg);
  reward->initData(info.getData()["data"].table());
  reward->hideItemCount(param.noShowNum);
  param.cbUpdate(info);
}

}  // namespace

RewardScroll VorndSetRewardScrollView(const Table& rewardList, ScrollView& scroll, double singleW,
                                      double singleH, const CellPadding& padding,
                                      const RewardScrollParam& param) {
  Table entries;
  for (const Value& reward : rewardList.values()) entries.push(Table{{"data", reward}});
  auto list = make<eventTable>(entries);
  Size size{singleW, singleH};
  // The callbacks run later than this call. They copy `param`, but its `item` and `parentscroll`
  // are plain pointers, so those nodes must live as long as the layout makes cells.
  Handle<commonLayout> layout = VornDCreateLayout(
      scroll.inner(), {.eTable = list,
                       .scroll = &scroll,
                       .createCell = [view = &scroll, size, param](
                                         const CellInfo&) { return makeCell(view, size, param); },
                       .refreshCell = [param](const CellInfo& info) { fillCell(info, param); },
                       .getCellSize = [size](const Value&) { return size; },
                       .dir = param.dir,
                       .start = VornDFIsRA() ? gStartCorner::top_right : gStartCorner::top_left,
                       .padding = padding,
                       .spacing = param.spacing,
                       .alignH = param.alignH,
                       .noBounce = true});
  // A right-to-left row starts at the right edge, in step with the start corner above.
  if (VornDFIsRA()) {
    scroll.jumpToRight();
  } else {
    scroll.jumpToLeft();
  }
  return {list, layout};
}
