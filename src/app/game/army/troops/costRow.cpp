#include "app/game/army/troops/costRow.h"

#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/costs/costChecks.h"

namespace {

// For `alignOnScreen`: positions in a right-to-left layout.
constexpr double kFirstX = 580, kFirstOfManyX = 633.335, kPitch = 160;
constexpr int kMany = 5;
// For `alignAround`.
constexpr double kRowWidth = 500, kCellWidth = 107;

}  // namespace

void costRow::create(Node& parent, bool sellsPoints) {
  sellsPoints_ = sellsPoints;
  parent_ = Ref<Node>(&parent);
  for (int resid : {gIDDef::FOOD, gIDDef::WOOD, gIDDef::IRON, gIDDef::MITHRIL})
    if (VornDResIsLock(resid)) addCell();
}

void costRow::addCell() {
  auto cell = createView<newBuildCreateResBuySingle>();
  cell->node().setVisible(false);
  dress(*cell);
  parent_->addChild(cell.node());
  cells_.push_back(cell);
}

void costRow::setColors(Color tooFew, Color plain) {
  colors_ = {tooFew, plain};
  for (const auto& cell : cells_) dress(*cell);
}

// Applies the colours of `setColors`. They are meant for paper, so the cell gets a paper
// background.
void costRow::dress(newBuildCreateResBuySingle& cell) const {
  if (!colors_) return;
  cell.setTextValueColor(colors_->first, colors_->second);
  cell.node().at("Image_bg").showFrame("common_paper_plate.png");
}

void costRow::clear() {
  for (const auto& cell : cells_) cell->node().setVisible(false);
  needs_ = Table();
  missing_ = Table();
  gold_ = 0;
  costs_ = 0;
  isElitePointShort_ = false;
}

newBuildCreateResBuySingle& costRow::show(const TrainingCost& cost, bool isShort) {
  const std::size_t place = std::size_t(costs_++);
  if (place >= cells_.size()) addCell();
  newBuildCreateResBuySingle& cell = *cells_[place];
  cell.initData({{"resid", cost.resid},
                 {"rescount", cost.rescount},
                 {"rescountWithoutLuckyBless", cost.beforeBless.value_or(cost.rescount)}},
                isShort);
  cell.setBtnJump([resid = cost.resid, needs = needs_, sellsPoints = sellsPoints_](const Args&) {
    VornDPlaySound();
    if (sellsPoints || resid != gIDDef::ELITE_POINT) openPanel("resourceBuyView", {resid, needs});
    return Value();
  });
  cell.node().setVisible(true);
  return cell;
}

void costRow::add(const TrainingCost& cost, bool isLucky) {
  const double lucky = show(cost, cost.curcount < cost.rescount).luckOpen(isLucky, cost.curcount);
  const double price = isLucky ? lucky : cost.rescount;
  const double missing = std::max(0.0, price - cost.curcount);
  gold_ += serviceFunctions::resConvertToGold(cost.resid, missing);
  if (missing > 0)
    missing_.push(Table{{"resid", cost.resid}, {"rescount", missing}, {"isreach", false}});
  Table need{{"resid", cost.resid}, {"curcount", cost.curcount}, {"rescount", price}};
  if (cost.beforeBless) need.set("rescountWithoutLuckyBless", *cost.beforeBless);
  needs_.push(need);
}

void costRow::addElitePoint(const TrainingCost& cost) {
  isElitePointShort_ = cost.curcount < cost.rescount;
  show(cost, isElitePointShort_).luckOpen(false);
}

void costRow::closeLuck() const {
  for (const auto& cell : cells_) cell->luckOpen(false);
}

void costRow::alignOnScreen(double y) const {
  const double first = costs_ >= kMany ? kFirstOfManyX : kFirstX;
  for (std::size_t i = 0; i < cells_.size(); ++i) {
    cells_[i]->node().setAnchor(0.5, 0.5);
    cells_[i]->node().setPosition(VornDFPosX(first - kPitch * double(i)), y);
  }
}

void costRow::alignAround(double y) const {
  const int shown = std::min(costs_, int(cells_.size()));
  const double gap = (kRowWidth - kCellWidth * shown) / (shown + 1);
  for (int i = 0; i < shown; ++i) {
    const double right = kRowWidth / 2 - gap - (kCellWidth + gap) * i;
    cells_[std::size_t(i)]->node().setAnchor(0.5, 0.5);
    cells_[std::size_t(i)]->node().setPosition(VornDFPosX(right - kCellWidth / 2, 0), y);
  }
}

void buyMissingResources(const costRow& costs, int viewType, commonSlider& slider,
                         Fn<void()> bought) {
  auto shop = VornDCreatePanel("buildCreateResBuy");
  shop->initData({Table{{"resToGold", costs.gold()}, {"retCostRes", costs.missing()}}, viewType});
  // Restores the count, because a late answer to an earlier order may have reset the slider.
  shop->call("setBuyResCallBack",
             {Value([count = slider.getSliderCurValue(), slider = Weak<commonSlider>(&slider),
                     bought = std::move(bought)](const Args&) {
               if (!slider) return Value();
               slider->updateSlier(count);
               bought();
               return Value();
             })});
  shop->show();
}
