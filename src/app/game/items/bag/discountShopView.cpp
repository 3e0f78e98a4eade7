// The discount shop. It sells a few goods at a lower price until the server's day ends.
#include <algorithm>
#include <cmath>
#include <optional>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/game/items/bag/shopFloor.h"
#include "app/state/shop/limitTimeDiscountShopAPI.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kWidth = 620, kFloorHeight = 212, kFoot = 5;
constexpr double kBesideCaption = 15, kBesideClock = 20;

// "cur" is what is left of the good; goodsInOrder uses this test to move sold-out goods behind the
// others.
bool isSoldOut(const Value& good) { return good["cur"].num() <= 0; }

}  // namespace

class discountShopView : public basePanel {
 public:
  void ctor(const Args&) override {
    const auto title = extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_discount");
    title->setTitleWidthHeight({450, 100});
    title->setTitle(i18n("common_text_3172"));
    VornDGetExtendChildFromCCSByName(&node(), "CCS_commonGoldTop_gold");
    setChildText(node(), "Text_notice", i18n("common_text_3171", {{"h", 0}}));
    Text& caption = node().at<Text>("Text_activityTime");
    caption.setText(i18n("common_text_3173"));
    // The clock goes beside the caption and the time beside the clock, so both depend on the width
    // of the translated caption, and its text must be set first.
    clock_->setX(caption.x() + VornDFSign(-caption.width() - kBesideCaption));
    time_->setX(clock_->x() + VornDFSign(-kBesideClock));
    updateScroll();
    list_->jumpToTop();
    node().every(1, [this](double) { openTimeUp(); });
    // The direct call fills in the time without waiting for the timer's first tick.
    openTimeUp();
  }

  void onMessageListener() override {
    // Both messages rebuild the list through updateScroll, which keeps the scroll position; only
    // ctor jumps to the top.
    VornDAddMessages(this, {"MESSAGE_ITEM_DISCOUNT_BUY_BACK", "MESSAGE_GLOBAL_ZERO_REFRESH"},
                     [this](const Table&) { updateScroll(); });
  }

 private:
  // Closes the shop when its sale is over, even if another sale has started while the device was
  // asleep.
  void openTimeUp() {
    const auto left = module<limitTimeDiscountShopAPI>().getActivityInfo();
    const double end = serviceFunctions::systemTime() + left.value_or(0);
    // The first call fixes the end of the sale, and later calls must arrive at the same end within
    // a second. With 60 s left at time 1000 the end is 1060, and 50 s left at 1010 gives 1060
    // again. A new sale with 3600 s left at 2000 ends at 5600, so the shop closes.
    if (!end_) end_ = end;
    if (left && std::abs(end - *end_) < 1) return time_->setText(VornDConvertSecondToString(*left));
    if (isAddToPanelManager) VornDRemoveAllAfterPanelFromManager(this);
  }

  // Returns the goods as displayed. Sold-out goods come last, in reverse order.
  static std::vector<Value> goodsInOrder() {
    std::vector<Value> goods = module<limitTimeDiscountShopAPI>().getShopItemList().values();
    // The partition keeps the order within both groups, and only the sold-out group is then
    // reversed: A, b, C, d with b and d sold out becomes A, C, d, b.
    const auto gone = std::stable_partition(goods.begin(), goods.end(), std::not_fn(isSoldOut));
    std::reverse(gone, goods.end());
    return goods;
  }

  void updateScroll() {
    const std::vector<Value> goods = goodsInOrder();
    // A floor holds two goods, so the count is rounded up: five goods need three floors.
    const size_t count = (goods.size() + 1) / 2;
    // Read before the resize and put back at the end, so that a refresh doesn't lose the player's
    // place.
    const double y = list_->innerPosition().y;
    list_->setInnerSize({kWidth, double(count) * kFloorHeight + kFoot});
    const double height = list_->innerSize().height;
    // Floors are kept and filled again on the next update; new ones are made only when there are
    // too few.
    while (floors_.size() < count) {
      floors_.push_back(createView<shopFloor>());
      list_->addChild(floors_.back().node(), int(count - floors_.size()));
    }
    for (size_t i = 0; i < floors_.size(); ++i) {
      // Floors beyond the count are hidden rather than removed, and must be skipped below because
      // they have no goods to index.
      floors_[i]->node().setVisible(i < count);
      if (i >= count) continue;
      Table pair = Table::list({goods[2 * i]});
      if (2 * i + 1 < goods.size()) pair.push(goods[2 * i + 1]);
      floors_[i]->node().setPosition(0, height - double(i) * kFloorHeight);
      floors_[i]->initData(pair, list_.get());
    }
    list_->setInnerPosition({0, y});
  }

  std::optional<double> end_;  // when the sale that is shown ends
  std::vector<Handle<shopFloor>> floors_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_item"};
  Child<Node> clock_{this, "Image_time"};
  Child<Text> time_{this, "Text_time"};
};

VIEW_CLASS(discountShopView);
VIEW_SAMPLE(discountShopView, [] { return Args{}; });
