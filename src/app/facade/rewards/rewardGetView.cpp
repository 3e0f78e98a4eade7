/*
 * Lays out received rewards in a grid of cells that pop up one after another, and scrolls if they
 * don't fit. `showRewards` asks `fitting` for columns and scale, then builds the cells. The
 * windows at the end only turn their own arguments into {itemID, num} rows and pass them to it.
 */
#include "app/facade/rewards/rewardGetView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/overall/publicRead.h"
#include "engine/scene/action.h"
#include "engine/scene/secondTap.h"

namespace {

constexpr int kColumns = 5;  // at most
constexpr double kCellWidth = 106, kCellHeight = 162;
constexpr double kLargest = 1.7, kLoosest = 1.5;
constexpr double kPop = 0.3, kNextPop = 0.07;  // seconds

struct Grid {
  int columns;
  double scale;
};

// Chooses the grid in which the rewards are largest.
Grid fitting(int count, Size room) {
  // Stays in force if no grid gets above scale 1: the cells then keep their normal size and the
  // rows may exceed the room.
  Grid best{kColumns, 1};
  for (int columns = 1; columns <= kColumns; ++columns) {
    // Rounds up, so a started row counts. No rewards give 0 rows, hence the `max` in the division
    // below.
    const int rows = (count + columns - 1) / columns;
    const double scale = std::min({room.width / (columns * kCellWidth),
                                   room.height / (std::max(rows, 1) * kCellHeight), kLargest});
    if (scale > best.scale) best = {columns, scale};
  }
  return best;
}

}  // namespace

void rewardGetView::ctor(const Args&) {
  asCloser(*ok_).onClick([this] {
    VornDPlaySound();
    closePanel();
  });
}

void rewardGetView::onEnterPanel() {
  touchBaseView::onEnterPanel();
  box_->setScale(0.6);
  box_->run(scaleTo(0.25, 1).eased(curve::easeOutBack));
}

void rewardGetView::showRewards(const Table& rewards, const std::string& title,
                                const std::string& des) {
  showTitle(*this, title);
  des_->setText(des);
  const int count = rewards.size();
  const auto [columns, scale] = fitting(count, scroll_->size());
  const int rows = (count + columns - 1) / columns;
  const double cellHeight = kCellHeight * scale, width = scroll_->width();
  // Spreads the columns over the width, but no wider than 1.5 cells apart, so that a few rewards
  // stay together.
  const double pitch = std::min(width / columns, kCellWidth * scale * kLoosest);
  // At least as high as the visible part, so that few rows can be centred in it.
  const double height = std::max(rows * cellHeight, scroll_->height());
  // Clears the cells of an earlier call.
  scroll_->inner().removeAllChildren();
  scroll_->setInnerSize({width, height});
  scroll_->setBounces(rows * cellHeight > scroll_->height());
  // Centres the rows if they don't fill the height.
  const double top = height - (height - rows * cellHeight) / 2;
  for (int i = 0; i < count; ++i) {
    // The last row may be shorter and is centred by its own length. With 7 rewards in 5 columns it
    // holds min(5, 7 - 5) = 2, which stand half a pitch left and right of the middle.
    const int row = i / columns, inRow = std::min(columns, count - row * columns);
    const double x = width / 2 + (i % columns - (inRow - 1) / 2.0) * pitch;
    Handle<rewardEventItem> cell = createView<rewardEventItem>();
    cell->setScroll(scroll_.get());
    cell->initData(rewards[i + 1].table());
    cell->hideItemBottomName(false);
    // The x is mirrored for languages read from the right. The cell sits 30% down its row, which
    // leaves more room below it for the name.
    cell->node().setPosition(VornDFPosXForRight(x, width), top - (row + 0.3) * cellHeight);
    cell->node().setScale(0);
    // Each cell starts 0.07 seconds after the one before. The delay stops growing at the eleventh,
    // so even a long list has started after 0.7 seconds.
    cell->node().run(sequence({delay(std::min(i, 2 * kColumns) * kNextPop),
                               scaleTo(kPop, scale).eased(curve::easeOutBack)}));
    scroll_->addChild(cell.node());
  }
  scroll_->jumpToTop();
}

// ---- the windows

// Shows the contents of packs: [{itemID, itemCount}].
class commonOpenGiftView : public rewardGetView {
 public:
  void initData(const Args& data) override {
    Table rewards;
    for (const Value& row : data[0].table().values())
      rewards.push(Table{{"itemID", row["itemID"]}, {"num", row["itemCount"]}});
    showRewards(rewards, i18n("common_text_you_got"));
  }
};
VIEW_CLASS(commonOpenGiftView, .layout = "rewardGetView");
VIEW_SAMPLE(commonOpenGiftView, [] {
  auto row = [](int id, int count) { return Value(Table{{"itemID", id}, {"itemCount", count}}); };
  return Args{Table::list({row(100002, 12), row(200104, 3), row(1001, 500), row(300202, 1),
                           row(5800103, 10), row(301101, 25), row(700103, 1)})};
});

// Shows rare items by their ids. A single one comes with its description.
class specialItemBox : public rewardGetView {
 public:
  void initData(const Args& data) override {
    Table rewards;
    for (const Value& id : data[0].table().values()) rewards.push(Table{{"itemID", id}});
    // Tables count from 1, so `data[0][1]` is the only id. Several ids, or none, leave the
    // description empty.
    std::string des = rewards.size() == 1 ? publicRead::getDes(data[0][1]) : "";
    showRewards(rewards, i18n("common_text_you_got"), des);
  }
};
VIEW_CLASS(specialItemBox, .layout = "rewardGetView");
VIEW_SAMPLE(specialItemBox, [] { return Args{Table::list({820201})}; });
