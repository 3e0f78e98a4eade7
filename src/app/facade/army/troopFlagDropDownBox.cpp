/*
 * Lists the formations in a drop-down box, with rows cloned from a template and a last row about
 * the next unlock. placeRows lays the rows out and sets rows_, from which initData takes the
 * scroll view's height before initDropBox hands that view to the widget. A choice passes through
 * onSelected to the owner's handler and doesn't itself change the title.
 */
#include "app/facade/army/troopFlagDropDownBox.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/player/vipCtrl.h"

VIEW_CLASS(troopFlagDropDownBox, .isPart = true);

void troopFlagDropDownBox::ctor(const Args&) {
  title_->setText(i18n("troop_flag_text_01"));
  template_->setVisible(false);
  afterInitUi();
  initData(Args{});
}

void troopFlagDropDownBox::initData(const Args&) {
  placeRows(0);
  scroll_->setSize(scroll_->width(), rows_ * template_->height());
  initDropBox();
}

void troopFlagDropDownBox::placeRows(int above) {
  const int count = module<armyCtrl>().getTroopCompileLimit();
  const std::optional<int> next = module<vipCtrl>().getNextArmyCompileUnlockLv(count);
  // With 3 formations, a further one to unlock and nothing above, rows_ is 4: formation 1 is
  // centred at 3.5 heights, formation 3 at 1.5, and the unlock row fills the lowest height.
  rows_ = above + count + (next ? 1 : 0);
  if (next) setChildText(*unlock_, "textUnlockTip", i18n("common_text_4605", {{"lv", *next}}));
  unlock_->setVisible(next.has_value());
  unlock_->setY(0);
  // Rows are added but never removed; if the limit falls, the loop below hides the surplus ones.
  while (int(btns_.size()) < count) {
    btns_.push_back(template_->clone());
    scroll_->addChild(btns_.back());
  }
  const double height = template_->height();
  for (int i = 1; i <= int(btns_.size()); ++i) {
    Node& row = *btns_[i - 1];
    row.setVisible(i <= count);
    row.setTag(i);
    row.setAnchor(0.5, 0.5);
    row.setPosition(scroll_->width() / 2, (rows_ - above - i + 0.5) * height);
    // The lowest row has no separator. The unlock row counts, so the last formation keeps its line
    // while that row is there.
    row.at("imgSeg").setVisible(i < rows_ - above);
    setChildText(row, "textName", nameOf(i));
  }
  if (titled_) setTitleByArmyIndex(titled_);  // the formation may have been renamed
}

void troopFlagDropDownBox::initDropBox() {
  scroll_->setInnerSize(scroll_->size());
  // initData can run repeatedly, but the widget and its callback are set up once.
  if (!box_) {
    box_ = createView<commonDropDownBox>(&node().at("btnFormation"));
    box_->setSelectedCallback([this](Node& row) { onSelected(row); });
  }
  box_->initBox(*scroll_, touchPanel_.get());
}

std::string troopFlagDropDownBox::nameOf(int number) const {
  return module<armyCtrl>().getArmyCompileName(number).value_or(i18n("chuzheng_text_01") +
                                                                std::to_string(number));
}

void troopFlagDropDownBox::onSelected(Node& btn) {
  optionSelectedHandler_(btn.tag(), &btn == &*unlock_);
}

void troopFlagDropDownBox::setTitleByArmyIndex(std::optional<int> index) {
  titled_ = index;
  title_->setText(!index       ? i18n("troop_flag_text_01")
                  : *index > 0 ? nameOf(*index)
                               : i18n("accelerate_text_04"));
  if (index && *index > 0) title_->setTextColor(formatColor());
}
