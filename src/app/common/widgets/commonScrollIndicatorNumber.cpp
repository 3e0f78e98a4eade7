/*
 * Lays out a row of page dots by cloning a hidden template, and moves a single light onto the dot
 * of the current page. `initData` replaces the clones of an earlier call and fills `dots_`, from
 * which `setCurLight` takes its positions. A page outside 1 to the number of dots hides the light.
 */
#include "app/common/widgets/commonScrollIndicatorNumber.h"

#include "app/common/language/mirroring.h"
#include "app/common/panels/panelFactory.h"

VIEW_CLASS(commonScrollIndicatorNumber);
VIEW_OPERATION(commonScrollIndicatorNumber, setCurLight);
VIEW_SAMPLE(commonScrollIndicatorNumber, [] { return Args{Table{{"count", 5}, {"begin", 2}}}; });

void commonScrollIndicatorNumber::initData(const Args& data) {
  const Value& record = data[0];
  initData(ScrollIndicatorData{record["count"].integer(), record["intervalWidth"].num(20),
                               record["begin"].integer(1)});
}

void commonScrollIndicatorNumber::initData(const ScrollIndicatorData& data) {
  for (const Ref<Node>& old : dots_) old->removeFromParent();
  dots_.clear();
  dot_->setVisible(false);
  Node& row = *node().at("Image_bg").parent();
  // Centres the row on the template: 5 dots spaced 20 apart start 40 to its left and end 40 to its
  // right.
  double first = dot_->x() - data.intervalWidth * (data.count - 1) / 2;
  for (int i = 0; i < data.count; ++i) {
    // In a mirrored row the first page takes the last place, but `dots_` stays in page order, so
    // `setCurLight` needs no special case.
    int place = VornDFIsRA() ? data.count - 1 - i : i;
    Ref<Node> dot = dot_->clone();
    dot->setVisible(true);
    dot->setPosition(first + data.intervalWidth * place, dot_->y());
    row.addChild(dot, dot_->z());
    dots_.push_back(dot);
  }
  light_->setZ(dot_->z() + 1);
  setCurLight(data.begin);
}

void commonScrollIndicatorNumber::setCurLight(int page) {
  bool isThere = page >= 1 && page <= int(dots_.size());
  light_->setVisible(isThere);
  if (isThere) light_->setPosition(dots_[std::size_t(page - 1)]->position());
}

Handle<basePanel> VornDGreateScrollIndicator(int count, double intervalWidth, int begin) {
  Handle<basePanel> dots = VornDCreatePanel("commonScrollIndicatorNumber");
  dots->initData({Table{{"count", count}, {"intervalWidth", intervalWidth}, {"begin", begin}}});
  return dots;
}
