// The rewards for collecting permanent castles: a row for each number of castles that is rewarded.
#include <algorithm>
#include <vector>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/dressDef.h"
#include "app/game/items/dress/collection/castleRewardSingle.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kMargin = 40;    // above and below the rows, together
constexpr double kFirstRow = 50;  // from the top
constexpr double kTipTop = 12;    // from the top to the text above the rows

int permanentCastles() {
  int count = 0;
  for (const Value& entry : module<dressCtrl>().getWardrobeOf(gDressType::CASTLE).values()) {
    const DressRecord dress(entry.table());
    count += dressltCtrl::isForever(dress.dressID()) && dress.dressID() != DEFAULT_CASTLE &&
             !dress.itemID();
  }
  return count;
}

}  // namespace

class castleRewardInfo : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_978"));
    VornDAutoScaleLabel(tip_.get(), list_->width() - 20);
    fill();
  }

  // Castles that were bought before this view was opened may arrive only now.
  void onMessageListener() override {
    VornDAddMessages(this, {"MESSAGE_CASTLE_REWARD", "MESSAGE_ITEM_CASTLE_DRESS_CHANGE"},
                     [this](const Table&) { fill(); });
  }

 private:
  struct Row {
    Table tier;
    Handle<castleRewardSingle> cell;
  };

  void fill() {
    const int owned = permanentCastles();
    const Table claimed = module<dressCtrl>().getGatherReward();
    const Table tiers = dressltCtrl::getHaveCastleBuff();
    const double rowHeight = gzym() ? 101 : 105;
    const double wanted = tiers.size() * rowHeight + kMargin;
    list_->setInnerSize({list_->width(), std::max(wanted, list_->height())});
    const double height = list_->innerSize().height;
    tip_->setY(height - kTipTop - (gzym() ? 0 : 10));

    std::vector<Row> rows;
    for (int i = 1; i <= tiers.size(); ++i) {
      if (int(cells_.size()) < i) {
        cells_.push_back(createView<castleRewardSingle>());
        list_->addChild(cells_.back().node());
      }
      cells_[i - 1]->initData(i, tiers[i].table(), owned, claimed);
      rows.push_back({tiers[i].table(), cells_[i - 1]});
    }
    std::ranges::stable_sort(rows, [](const Row& a, const Row& b) {
      return std::pair(a.cell->state(), a.cell->num()) < std::pair(b.cell->state(), b.cell->num());
    });
    for (int i = 0; i < int(rows.size()); ++i) {
      rows[i].cell.node()->setPosition(list_->width() / 2, height - kFirstRow - i * rowHeight);
      rows[i].cell->initData(i + 1, rows[i].tier, owned, claimed);
    }
  }

  std::vector<Handle<castleRewardSingle>> cells_;
  Child<ScrollView> list_{this, "ScrollView_list"};
  Child<Text> tip_{this, "Text_tip"};
};

VIEW_CLASS(castleRewardInfo);
VIEW_SAMPLE(castleRewardInfo, [] { return Args{}; });
